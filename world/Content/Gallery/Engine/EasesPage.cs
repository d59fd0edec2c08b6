using Engine.Tweening;

namespace Velquin.Content.Gallery;

/// <summary>Every ease as a line, with a dot that a real tween moves along it.</summary>
internal static class EasesPage
{
    private const int Columns = 9;

    [Page(Chapter.Engine, "Eases", "The line is the formula; the dot is moved by a tween. They must never part.")]
    private static void Page(RectTransform page)
    {
        // Linear comes last, so that the three forms of each ease stand side by side.
        foreach (var (i, ease) in Enum.GetValues<Ease>().Where(ease => ease > Ease.Linear).Append(Ease.Linear).Index())
        {
            var cell = page.Skin($"{ease}", "row").At(i % Columns * 120, i / Columns * 152, 112, 144);
            cell.Label("Name", $"{ease}", TextStyle.Small).At(0, 120, 112, 20).Centered();
            cell.Child("Room").At(14, 30, 84, 64).Plot(GalleryPlot.Trace(time => ease.Evaluate(time)))
                .Picture("Dot", Sprites.Widget("disc")).Sized(9, 9).On(Anchor.LowerLeft).Tinted(Palette.Coral).Add<EaseDemo>().Ease = ease;
        }
    }
}
