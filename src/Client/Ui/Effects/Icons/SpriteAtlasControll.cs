using Engine.Graphics;
using Engine.Scene;

/// <summary>For finding faults: logs every atlas that the engine asks for or is given.</summary>
public sealed class SpriteAtlasControll : Component
{
    public override void Enabled()
    {
        SpriteAtlas.Requested += OnRequested;
        SpriteAtlas.Registered += OnRegistered;
    }

    public override void Disabled()
    {
        SpriteAtlas.Requested -= OnRequested;
        SpriteAtlas.Registered -= OnRegistered;
    }

    private void OnRequested(string tag, Action<SpriteAtlas> callback) => Debug.LogError($"{tag}-----{callback}");

    private void OnRegistered(SpriteAtlas atlas) => Debug.LogError(atlas.Name);
}
