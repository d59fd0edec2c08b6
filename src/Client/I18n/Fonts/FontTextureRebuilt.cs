using Engine.Scene;
using Engine.Text;
using Engine.UI;

/// <summary>Has all labels build their glyphs anew, once at the end of a frame in which any font got a new texture.</summary>
public sealed class FontTextureRebuilt : Component
{
    private bool isDirty;

    public override void Created() => Font.TextureRebuilt += OnTextureRebuilt;

    public override void LateFrame()
    {
        if (!isDirty)
            return;

        isDirty = false;
        foreach (Text text in SceneObject.FindAll<Text>())
            text.FontTextureChanged();
    }

    public override void Destroying() => Font.TextureRebuilt -= OnTextureRebuilt;

    private void OnTextureRebuilt(Font font) => isDirty = true;
}
