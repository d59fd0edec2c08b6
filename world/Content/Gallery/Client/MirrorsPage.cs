/*
 * Builds a page with a card for each MirrorStyle and, below, sliced bars that show the difference
 * between cutting off and squeezing. The images are kept in locals so that two dials can drive
 * them: one sets the level of three bars, the other turns the mirrors.
 */
namespace Velquin.Content.Gallery;

/// <summary>Images that complete themselves by reflection, and sliced ones that are cut off at a level.</summary>
internal static class MirrorsPage
{
    [Page(Chapter.Client, "Mirrors and fills",
        "Symmetric art is stored once and reflected. A sliced bar is cut off at its level, not squeezed.")]
    private static void Page(RectTransform page)
    {
        // ToArray builds the cards now and once; a lazy query would build them again at each
        // enumeration. Index 0 is 200 by 100, index 1 is 100 by 200 and later ones are 200 by 200.
        var mirrors = Enum.GetValues<UIMirrorImage.MirrorStyle>().Select((style, i) =>
            page.Card($"{style}", i, 0).Picture<UIMirrorImage>("Mirror", Sprites.Icon("sabre"))
                .Sized(i == 1 ? 100 : 200, i == 0 ? 100 : 200).With(mirror => mirror.m_MirrorStyle = style)).ToArray();

        var bars = page.Card("Cut off, and squeezed", 0, 1, columns: 2);
        UIFillSlicedImage Fill(RectTransform card, float x, float y, float width, float height) =>
            card.Inset("Track").At(x, y, width, height).Picture<UIFillSlicedImage>("Fill", Sprites.Widget("button-jade")).Fill(5);
        var across = Fill(bars, 20, 30, 466, 66);
        // The Room child is already inset by 5, so an anchor of 0.6 puts the right edge at 60
        // percent of the inner width.
        var squeezed = bars.Inset("Squeezed").At(20, 130, 466, 66).Child("Room").Fill(5).Skin("Fill", "button-dark").Area();
        var upright = Fill(page.Card("Upwards", 2, 1), 72, 6, 90, 224);
        upright.m_SliceFillMethod = UIFillSlicedImage.SliceFillMethod.Vertical;

        var knobs = page.Knobs();
        // The cut bars take the level as a fill amount, the squeezed one as its right anchor.
        knobs.Dial("Level", 0, 1, 0.6f).Drives(fill => fill.sliceFillAmount, across, upright).Drives(area => area.AnchorMax.X, squeezed);
        knobs.Dial("Turn the mirrors", -90, 90, 0).Drives(mirror => mirror.Transform.LocalEulerAngles.Z, mirrors);
    }
}
