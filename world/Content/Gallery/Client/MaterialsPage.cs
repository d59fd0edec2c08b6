/*
 * Builds a gallery page with two cards: one image for each EffectType, and five components that
 * move shader or overlay values. Page makes the images first, because it hands the same component
 * instances to the dials at the end. Effect builds an image of the first card and the local
 * function Shaded one of the second, and both are captioned and placed by Captioned.
 */
using Engine.Graphics;
using static ShaderForUI;

namespace Velquin.Content.Gallery;

/// <summary>The seven ready-made effects for an image, and the helpers that move a material's values.</summary>
internal static class MaterialsPage
{
    /// <summary>
    /// Captioned divides the card's width by these counts. Helpers covers the indices 0 to 4 used
    /// below; a sixth helper at index 5 would start at the right edge of the card unless the count
    /// grew with it.
    /// </summary>
    private const int Effects = 7, Helpers = 5;

    [Page(Chapter.Client, "Materials",
        "Ready-made shaders for images, and components that keep a material at values which clips can move.")]
    private static void Page(RectTransform page)
    {
        var row = page.Card("Seven effects", 0, 0, columns: 3);
        // The spread runs the query at once, so the images exist before any dial is bound to them.
        // The enum value also picks the column, so the values have to run from 0 to 6 to fill the
        // row.
        ShaderForUI[] effects = [.. Enum.GetValues<EffectType>().Select(type => Effect(row, type))];

        var helpers = page.Card("Helpers", 0, 1, columns: 3);
        var sweep = Shaded(0, "Sweep", Sprites.Icon("ingot"), UiShaders.AdditiveMask).Add<CommonGlowAnimator>();
        sweep._offsetFrom = new Vector2(1, 0);
        sweep._offsetTo = new Vector2(-1, 0);
        var light = Shaded(1, "Added light", Sprites.Icon("armour"), UiShaders.AdditiveMask).Add<CustomAdditiveMaskParamHelper>();
        var dissolve = Shaded(2, "Dissolve", Sprites.Icon("scroll"), UiShaders.Dissolve).Add<UIDissolveEffectAssistant>();
        dissolve._FadeOutWidth = 0.15f;
        Shaded(3, "Scrolling", Patterns.Waves, UiShaders.Scrolling).Add<UISimpleUvAnimation>()._uSpeed = 0.25f;
        var overlay = Captioned(helpers.Block("Overlay", Palette.Line), "Centre glow", 4, Helpers).Add<UICenterGlowOverlay>();
        overlay._GradientColor1 = Palette.Lamp;
        overlay._GradientColor2 = Palette.Wine;

        var knobs = page.Knobs();
        // The dial writes the field on all seven effects, not only on the one that shows an
        // outline, and names Init as the step that follows the write.
        knobs.Dial("Outline", 0, 8, 4).Drives(effect => effect.OutLine_Size, effects).Then(nameof(ShaderForUI.Init));
        knobs.Dial("Grey", 0, 1, 1).Drives(effect => effect.Gray_Offset, effects).Then(nameof(ShaderForUI.Init));
        knobs.Dial("Blur", 0, 20, 12).Drives(effect => effect.Blur_Size, effects).Then(nameof(ShaderForUI.Init));
        // One dial feeds two targets: the single helper in the second card and the whole array in
        // the first. Only the effects have Init named after the write.
        knobs.Dial("Dissolve", 0, 1, 0.5f).Drives(helper => helper._Dissolve, dissolve)
            .Drives(effect => effect.Dissolve_Rate, effects).Then(nameof(ShaderForUI.Init));
        knobs.Dial("Turn the light", -90, 90, 30).Drives(helper => helper._rotation, light);
        knobs.Dial("Fade all", 0, 1, 1).Drives(group => group.Alpha, row.Add<CanvasGroup>(), helpers.Add<CanvasGroup>());

        // Gives each picture its own call to NewMaterial and sets the same textures, colour and
        // vector whichever shader was asked for. It returns the image so that the caller can add
        // the helper that moves the values.
        Image Shaded(int index, string name, Sprite sprite, string shader)
        {
            Image image = Captioned(helpers.Picture(name, sprite), name, index, Helpers);
            image.Material = Patterns.NewMaterial(name, shader);
            image.Material.SetTexture("_MaskTex", Patterns.Streak.Texture);
            image.Material.SetTexture("_NoiseTex", Patterns.Noise.Texture);
            image.Material.SetColor("_MaskColor", Palette.Glow.WithAlpha(0.7f));
            image.Material.SetVector("_ScaleOffset", new Vector4(1, 1, 0, 0));
            image.Add<CustomAtlasUvShaderAssistant>().SetEnginePackMode(true);
            return image;
        }
    }

    private static ShaderForUI Effect(RectTransform row, EffectType type)
    {
        var effect = Captioned(row.Picture($"{type}", Sprites.Icon("gourd")), $"{type}", (int)type, Effects).Add<ShaderForUI>();
        // Only the type differs between the seven; the settings below are given to all of them,
        // whatever type they show.
        effect.MyEffectType = type;
        effect.OutLine_LineColor = Palette.Mint;
        effect.Dissolve_Noise = Patterns.Noise.Texture;
        effect.Blur_Direction = Vector2.UnitX;
        effect.ImageFlash_Tex = Patterns.Streak.Texture;
        effect.ImageFlash_Color = Palette.Glow;
        effect.ImageFlash_Factor = 0.8f;
        effect.ImageFlash_SpeedX = 0.6f;
        return effect;
    }

    private static Image Captioned(Image image, string caption, int index, int of)
    {
        // With five images, index 2 is centred at 2.5 widths, the middle of the card. The side of
        // width - 20 leaves 10 free on the left and right of each image.
        float width = PageKit.WidthOf(columns: 3) / of;
        // The caption becomes a sibling of the image, so the image must already have a parent.
        image.Transform.Parent!.Label("Caption", caption, TextStyle.Muted).At(index * width, 190, width, 24).Centered();
        return image.Sized(width - 20, width - 20).Around((index + 0.5f) * width, 100);
    }
}
