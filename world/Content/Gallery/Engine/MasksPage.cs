/*
 * Builds the gallery page for masks. Page makes clip and stencil masks, alone and nested, and a
 * clipped group with its own alpha. View then puts the same scenery into the innermost object of
 * each card, so that one set of knobs can switch the masks and move everything they cut.
 */
namespace Velquin.Content.Gallery;

/// <summary>The two masks, alone and inside one another, and a group that fades.</summary>
internal static class MasksPage
{
    [Page(Chapter.Engine, "Masks",
        "A clip mask cuts to a rectangle for free, a stencil mask to any shape. Both nest, and cut text and figures.")]
    private static void Page(RectTransform page)
    {
        var clip = page.Card("Clip mask", 0, 0).Child("Mask").Sized(200, 150).Add<ClipMask>();
        var round = Stencil(page.Card("Stencil mask", 1, 0), "moon");
        var blossom = Stencil(page.Card("Any shape", 2, 0), "blossom");
        var outer = Stencil(page.Card("Stencil in stencil", 0, 1), "moon");
        var inner = Stencil(outer, "rhomb").Drifting(60, 5);
        var band = Stencil(page.Card("Clip in stencil", 1, 1), "moon");
        var slit = band.Child("Mask").Sized(230, 90).Bobbing(50, 4).Add<ClipMask>();
        var group = page.Card("Group alpha", 2, 1).Child("Group").Sized(200, 200).Add<ClipMask>().Add<CanvasGroup>();
        // The type arguments are spelled out because the array mixes masks with a canvas group.
        // The masks outer and band are left out: what they hold is the mask nested in them, and
        // that one gets the view.
        var views = Array.ConvertAll<Component, RectTransform>([clip, round, blossom, inner, slit, group], View);

        var knobs = page.Knobs();
        StencilMask[] stencils = [round, blossom, outer, inner, band];
        knobs.Flag("Stencil masks", true).Drives(mask => mask.IsEnabled, stencils);
        knobs.Flag("Show their shapes", true).Drives(mask => mask.ShowsGraphic, stencils);
        knobs.Flag("Clip masks", true).Drives(mask => mask.IsEnabled, clip, slit);
        knobs.Dial("Move what is inside", -120, 120, 0).Drives(view => view.AnchoredPosition.X, views);
        knobs.Dial("Group alpha", 0, 1, 0.5f).Drives(faded => faded.Alpha, group);
    }

    private static StencilMask Stencil(Component parent, string shape) =>
        parent.Picture("Mask", PageKit.Shape(shape)).Tinted(Palette.Line).Add<StencilMask>();

    private static RectTransform View(Component mask)
    {
        // At 230 square the view is larger than the 200 by 150 clip mask, so there is something to
        // cut even before the dial moves it.
        var view = mask.Child("View").Sized(230, 230);
        view.Block("Sky", Palette.Azure).Glow("Moon", Palette.Lamp);
        view.Actor("Hero", Figure.Healer, 0.8f).Around(115, 222);
        view.Label("Words", "云裳 walks by", TextStyle.Caption).At(0, 130, 230, 24).Centered();
        return view;
    }
}
