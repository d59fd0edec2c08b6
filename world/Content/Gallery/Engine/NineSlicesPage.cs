/*
 * Shows six skins on cards of their own and lets one set of knobs resize, turn and retype them
 * together. Size and rotation belong to each image's area, fill and type to the image itself, so
 * Page keeps an array of both.
 */
namespace Velquin.Content.Gallery;

/// <summary>The kit's sliced skins at any size.</summary>
internal static class NineSlicesPage
{
    [Page(Chapter.Engine, "Nine-slices",
        "Corners keep their size, edges stretch one way and the middle both. Too small, the corners shrink.")]
    private static void Page(RectTransform page)
    {
        string[] skins = ["panel", "button-lit", "title-plate", "plate", "row-chosen", "tab-chosen"];
        // Index 4, "row-chosen", lands in column 1, row 1. ToArray runs the query once;
        // enumerating it again would build the cards again.
        var images = skins.Select((skin, i) => page.Card(skin, i % 3, i / 3).Picture(skin, Sprites.Widget(skin))).ToArray();
        var areas = Array.ConvertAll(images, image => image.Area());

        var knobs = page.Knobs();
        knobs.Dial("Width", 16, 230, 200).Drives(area => area.SizeDelta.X, areas);
        knobs.Dial("Height", 16, 220, 120).Drives(area => area.SizeDelta.Y, areas);
        knobs.Dial("Turn", -45, 45, 0).Drives(area => area.LocalEulerAngles.Z, areas);
        knobs.Flag("Fill the middle", true).Drives(image => image.FillCenter, images);
        knobs.Pick("Type", ImageType.Sliced).Drives(image => image.Type, images);
    }
}
