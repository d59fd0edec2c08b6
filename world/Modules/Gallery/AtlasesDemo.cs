/// <summary>Asks a runtime atlas for ever other sprites, and shows its texture.</summary>
public sealed class AtlasesDemo : ScriptComponent
{
    public DynamicAtlasImage[] Images = [];
    public int Kinds;
    public RawImage Sheet = null!;
    public Text Facts = null!;

    private int _next;

    public override void OnStart()
    {
        DynamicAtlasImageManager.GetInstance().PreloadBundle(Images[0].DefaultBundle);
        Shuffle();
    }

    public override void OnFrame()
    {
        var sprite = Images[0].HostImage!.Sprite;
        // Until a real sprite has come there is nothing to show, and a texture that is already on
        // the sheet needs no second look.
        if (sprite == null || sprite == CommonTransparentTexture.GetTransparentSprite() || sprite.Texture == Sheet.Texture)
            return;

        Sheet.Texture = sprite.Texture;
        Sheet.IsEnabled = true;
        Facts.Content = $"{sprite.Texture.Width} x {sprite.Texture.Height} pixels";
    }

    /// <summary>
    /// Counts on from call to call. With 10 kinds the names run 0, 7, 4, 1, 8 and so on, and none
    /// repeats before all ten were asked for.
    /// </summary>
    public void Shuffle() => Array.ForEach(Images, image => image.ResetDynamicSprite($"{_next++ * 7 % Kinds}"));
}
