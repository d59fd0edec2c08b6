/*
 * Paints 36 lantern pictures in code and shows twelve image places that load from them into one
 * runtime atlas. AddLanterns registers the pictures in the catalog under paths that contain the
 * family name and a number, and the page gives the same family name to its images as their bundle.
 * Page then hands the images, the number of kinds, the note and the sheet to AtlasesDemo, whose
 * Shuffle the button calls.
 */
using Engine.Graphics;

namespace Velquin.Content.Gallery;

/// <summary>A runtime atlas at work, on a family of small lanterns that exists for this page alone.</summary>
internal static class AtlasesPage
{
    public const string Family = "Lanterns";
    public const int Side = 64;

    /// <summary>
    /// Kinds is six dyes times six shapes, so it has to change together with the 6 in AddLanterns.
    /// </summary>
    private const int Kinds = 36, Shown = 12;

    [Page(Chapter.Client, "Runtime atlases",
        "Single pictures are loaded on demand into one texture, which grows and reuses the cells it can.")]
    private static void Page(RectTransform page)
    {
        var demo = page.Add<AtlasesDemo>();
        var images = page.Card("Twelve images", 0, 0, rows: 2).InGrid(96, 80, spacing: 8, padding: 14);
        demo.Images = [.. Enumerable.Range(0, Shown).Select(i => images.Child($"{i}").Block("Lantern", Color.White).Sized(Side, Side)
            .Add<DynamicAtlasImage>().With(image => image.DefaultBundle = Family))];
        var card = page.Card("The texture that they share", 1, 0, 2, 2);
        demo.Kinds = Kinds;
        demo.Facts = card.Note("");
        demo.Sheet = card.Inset("Well").At(4, 6, 498, 498).Child("Sheet").Fill(10).Add<RawImage>().With(sheet => sheet.IsEnabled = false);
        page.Knobs().Push("Show other lanterns", ButtonKind.Lit).Calls(demo, nameof(demo.Shuffle));
    }

    [Assets]
    private static void AddLanterns()
    {
        Color[] dyes = [Palette.Cinnabar, Palette.Gold, Palette.Jade, Palette.Azure, Palette.Plum, Palette.Coral];
        for (int kind = 0; kind < Kinds; kind++)
        {
            var picture = new Texture(Side, Side);
            for (int i = 0; i < Side * Side; i++)
            {
                var (y, x) = Math.DivRem(i, Side);
                // Maps pixels 0 to 63 onto -1 to 1, so both borders are hit exactly. Kind 8 takes
                // dye 2, jade, and shape 1.
                picture.SetPixel(x, y, Paint(new Vector2(x, y) * 2 / (Side - 1) - Vector2.One, dyes[kind % 6], kind / 6));
            }
            Catalog.AddPicture($"DynAtlases/{Family}/{kind}", picture.EncodePng());
        }
    }

    /// <summary>A ribbed paper ball between two brass caps; the point runs from -1 to 1.</summary>
    private static Color Paint(Vector2 point, Color dye, int shape)
    {
        // Shape widens the ball from 0.55 to 0.95 of the half width, which keeps the widest one
        // inside the picture.
        var onBall = point / new Vector2(0.55f + shape * 0.08f, 0.8f);
        if (MathF.Abs(point.X) < 0.28f && MathF.Abs(point.Y) is > 0.72f and < 0.92f)
            return Palette.Brass;

        // The floor of 0.05 keeps the root real and above zero at the poles and beyond them.
        float rib = MathF.Cos(onBall.X / MathF.Sqrt(Math.Max(0.05f, 1 - onBall.Y * onBall.Y)) * (6 + shape));
        var lit = Color.Lerp(Palette.Glow, dye, Math.Min(1, onBall.Length() * 1.3f));
        // Alpha falls from 1 to 0 over the last twentieth of the radius, which smooths the edge;
        // outside the ball the clamp holds it at 0.
        return Color.Lerp(lit, Palette.Ink, Math.Max(0, rib - 0.7f)).WithAlpha(Math.Clamp((1 - onBall.Length()) * 20, 0, 1));
    }
}
