/*
 * Shows one text effect or a few on each card and binds knobs to the effects once all of them
 * exist. Line places the large sample texts in rows, and its result is chained into the effect
 * that is wanted. The soft glow needs more than the others: a service with a template, an image to
 * draw into and a label, set up in that order on one card.
 */
namespace Velquin.Content.Gallery;

/// <summary>Outlines, gradients, an arc, a glow and a flash on texts.</summary>
internal static class TextEffectsPage
{
    private const string Glowing = "夜渡 Night ferry";

    private static readonly TextStyle Large = new(44, Palette.Glow, Bold: true, Serif: true);

    [Page(Chapter.Client, "Text effects",
        "Outlines cost no more vertices, and equal ones draw together. A glow is made once for each character.")]
    private static void Page(RectTransform page)
    {
        var outlines = page.Card("Outline", 0, 0);
        var outline = Line(outlines, "灯火 Ferry", 0).Edged(Palette.Cinnabar, 3);
        Line(outlines, "Thin, as in a list 小字", 1, 18).Edged(Palette.Azure, 1.5f);
        outlines.FloatingNumber("Number", "-5388", Palette.Gold, 36, critical: true).Around(PageKit.RoomMiddle, 190);

        var gradients = page.Card("Gradients", 1, 0);
        Line(gradients, "由上而下", 0).Graded(Palette.Glow, Palette.Ember);
        Line(gradients, "Along it", 1).Graded(Palette.Mint, Palette.Azure).direction = TextColorGradient.ColorDirection.horizontal;
        var keyed = Line(gradients, "三色 Keys", 2).Edged(Palette.Ink, 3).Add<TextGradient>();
        // Three colour keys at the start, the middle and the end; the empty second list leaves out
        // keys for alpha.
        keyed.gradientColor = new Gradient([new(0, Palette.Glow), new(0.5f, Palette.Coral), new(1, Palette.Plum)], []);

        var arc = Line(page.Card("Bent", 2, 0), "The lantern road", 1, 26).Graded(Palette.Lamp, Palette.Gold);

        var glowing = page.Card("Soft glow", 0, 1, columns: 2);
        glowing.Add<GalleryService>().Template = Catalog.Get<SceneObject>(EffectTemplates.GlowFactory);
        // The glow is drawn into this image. It is made before the label so that it lies behind
        // the words.
        var light = glowing.Block("Glow", Color.Clear);
        var glow = glowing.Label("Text", Glowing, Large with { Size = 56 }).Centered().Add<UITextSoftGlow>();
        glow._targetImage = light;
        glow._GlowColor = Palette.Coral;

        var flash = Line(page.Card("Flash", 2, 1), "传说 Epic", 1).Tinted(Palette.Ember).Add<TextFlashEffect>();
        flash.FlashTexture = Patterns.Streak.Texture;
        flash.FlashSize = new Vector2(110, 140);
        flash.FlashRotation = -20;
        flash.FlashOffset = 130;

        var knobs = page.Knobs();
        knobs.Dial("Outline", 0, 6, 3).Drives(effect => effect.OutlineWidth, outline);
        // Both axes follow the one dial, so the letters grow without being stretched.
        knobs.Dial("Enlarge it", 1, 4, 1).Drives(area => area.LocalScale.X, outline.Area())
            .Drives(area => area.LocalScale.Y, outline.Area());
        // The group sits on the card itself, so one alpha fades the outlined lines and the number
        // together.
        knobs.Dial("Fade the outlines", 0, 1, 1).Drives(group => group.Alpha, outlines.Add<ClipMask>().Add<CanvasGroup>());
        knobs.Dial("Bend", -1, 1, 0.6f).Drives(effect => effect.bend, arc);
        knobs.Dial("Reach of the glow", 0.05f, 0.45f, 0.35f).Drives(effect => effect._GlowEnd, glow).Then(nameof(glow.ResetMaterial));
        knobs.Dial("Speed of the flash", 0, 600, 180).Drives(effect => effect.FlashSpeed, flash);
        var words = knobs.Field("Words", "", PageKit.KnobWidth, 44);
        // Set before the field is bound, so that the field and the label start from the same words
        // and binding cannot blank the label.
        words.Content = Glowing;
        words.Drives(text => text.Content, glow.Get<Text>()!);
    }

    /// <summary>
    /// Rows are 72 apart and 60 high: row 0 starts at 14, row 1 at 86 and row 2 at 158, which ends
    /// at 218. Only the size differs from Large.
    /// </summary>
    private static OText Line(RectTransform card, string words, int row, int size = 44) =>
        card.Label("Text", words, Large with { Size = size }).At(0, 14 + row * 72, PageKit.RoomWidth, 60).Centered();
}
