using Engine.Graphics;

/// <summary>Gives every <see cref="RichText"/> its icons: the name in a tag is the path of a sprite.</summary>
public static class RichTextSprites
{
    /// <summary>The slot of the loader that takes one sprite.</summary>
    private const string Slot = "__Hotfix_LoadSprite_1";

    public static void Supply() => Hotfixer.FixRaw(nameof(RichTextResourceManager), Slot, typeof(RichTextSprites).GetMethod(nameof(Load)));

    // The request is never given back: the pool may show the sprite again at any time.
    public static void Load(RichTextResourceManager pool, string path, Action<Sprite?> show) =>
        ObjectUtils.LoadSpriteRes(path, (_, sprite) => show(sprite), disposeActionClosure: false);
}
