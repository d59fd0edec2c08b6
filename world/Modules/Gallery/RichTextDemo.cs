/*
 * Wires two text components to their pictures and clicks. Rich gets its sprites through the static
 * Load, which is registered by name, and Emoji gets them by a search through Faces; clicks in
 * either end up as a scrolling tip.
 */
using Engine.Graphics;

/// <summary>Supplies the pictures of both texts, and tells what was clicked.</summary>
public sealed class RichTextDemo : ScriptComponent
{
    public RichText Rich = null!;
    public NewEmojiText Emoji = null!;
    public Sprite[] Faces = [];
    public InputField Field = null!;

    public static void Load(RichTextResourceManager pool, string path, Action<Sprite?> show) => show(GameAssets.Load<Sprite>(path));

    public override void OnCreate()
    {
        // GetMethod is called without flags, so Load must stay public and keep a single overload
        // to be found.
        Hotfixer.FixRaw(nameof(RichTextResourceManager), "__Hotfix_LoadSprite_1", typeof(RichTextDemo).GetMethod(nameof(Load)));
        Rich.SetListener((name, parameter) => GlobalScrollingTips.Instance.ShowTips($"{name}: {parameter}"));
        Emoji.HyperLinkClick = address => GlobalScrollingTips.Instance.ShowTips(address);
        // A name that no face bears leaves the image without a sprite.
        Emoji.EmojiFillHandler = (image, name, _) => image.Sprite = Array.Find(Faces, face => face.Name == name);
    }

    public void ShowTyped() => Emoji.Content = Field.Content;
}
