/*
 * Shows one card for each way of drawing a sprite, and one for a raw image. The images are kept in
 * variables while the cards are built, so that the knobs can then drive several of them at once.
 */
namespace Velquin.Content.Gallery;

/// <summary>The types of image, and the raw one.</summary>
internal static class ImagesPage
{
    [Page(Chapter.Engine, "Images", "One sprite can be stretched, sliced, tiled or filled; a raw image shows any part of a texture.")]
    private static void Page(RectTransform page)
    {
        // The box is wider than it is high, which makes the effect of Keep aspect visible.
        var simple = page.Card("Simple", 0, 0).Inset("Bounds").Sized(210, 130).Icon("Icon", "lantern").Fill();
        var sliced = page.Card("Sliced", 1, 0).Skin("Panel", "panel").Sized(210, 170);
        var tiled = page.Card("Tiled", 2, 0).Icon("Coins", "coin").Sized(216, 168).With(image => image.Type = ImageType.Tiled);

        var fills = page.Card("Filled", 0, 1, columns: 2);
        // ToArray matters: Select is lazy, and the three knobs that take this list would otherwise
        // build the cells anew each time they went through it. Each cell lies 100 from the last
        // and has an empty slot behind the fill, to show what is missing.
        var filled = Enum.GetValues<FillMethod>().Select((method, i) =>
        {
            var place = fills.Child($"{method}").At(10 + i * 100, 50, 86, 86);
            place.Picture("Empty", Sprites.Widget("slot-empty")).Fill();
            place.Label("Name", $"{method}", TextStyle.Muted).At(0, 100, 86, 22).Centered();
            return place.Picture("Fill", Sprites.Widget("slot-5")).Fill()
                .With(image => (image.Type, image.FillMethod) = (ImageType.Filled, method));
        }).ToArray();

        var raw = page.Card("Raw", 2, 1).Child("Sheet").Sized(220, 220).Add<RawImage>();
        raw.Texture = Sprites.Icon("coin").Texture;
        raw.UvRect = new Rect(0, 0, 1, 1);

        var knobs = page.Knobs();
        knobs.Flag("Keep aspect", true).Drives(image => image.KeepAspect, simple);
        knobs.Dial("Alpha", 0, 1, 1).Drives(image => image.Color.A, simple, sliced, tiled);
        knobs.Dial("Height", 40, 220, 168).Drives(area => area.SizeDelta.Y, sliced.Area(), tiled.Area());
        knobs.Dial("Fill amount", 0, 1, 0.65f).Drives(image => image.FillAmount, filled);
        // The four choices are plain numbers because what an origin means depends on the fill
        // method.
        knobs.Pick("Fill origin", "0", "1", "2", "3").Drives(image => image.FillOrigin, filled);
        knobs.Flag("Clockwise", true).Drives(image => image.FillClockwise, filled);
        // Width and height change together, so the part that is shown stays square.
        knobs.Dial("Part of the texture", 0.1f, 1, 0.6f).Drives(image => image.UvRect.Width, raw).Drives(image => image.UvRect.Height, raw);
    }
}
