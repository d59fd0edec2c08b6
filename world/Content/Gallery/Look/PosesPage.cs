/*
 * Draws a grid with a row for each figure of the common size and a column for each motion name
 * found among them. Sheet gets the skeletons first, since the names of their motions set the
 * number and width of the columns, then labels the columns and places the actors. A figure without
 * a certain motion leaves that cell empty.
 */
using Engine.Skeletons;
using Velquin.Content.Figures;

namespace Velquin.Content.Gallery;

/// <summary>Every figure in every motion, each slowed or hurried so that all take one second.</summary>
internal static class PosesPage
{
    private const float Margin = 16, FirstFeet = 112, RowHeight = 69;

    [Page(Chapter.Look, "Poses", "Every figure in every motion, all timed to take one second.", IsScreen = true)]
    private static void Sheet(RectTransform page)
    {
        page.Skin("Ground", "row-chosen");
        page.Glow("Lamp", Palette.Lamp.WithAlpha(0.4f));
        // Runs parallel to OfCommonSize, so one row number serves for both.
        SkeletonData[] skeletons = Array.ConvertAll(FigureBuilder.OfCommonSize, FigureBuilder.SkeletonOf);
        string[] motions = [.. skeletons.SelectMany(skeleton => skeleton.Animations).Select(motion => motion.Name).Distinct()];
        float columnWidth = (Catalog.Screen.X - 2 * Margin) / motions.Length;
        foreach (string motion in motions)
            page.Label("Motion", motion, TextStyle.Small).Sized(columnWidth, 20).Around(MiddleOf(motion), 17).Centered().Shrinking();

        foreach (var (row, figure) in FigureBuilder.OfCommonSize.Index())
        {
            foreach (var motion in skeletons[row].Animations)
            {
                var actor = page.Actor(motion.Name, figure, 0.25f).Around(MiddleOf(motion.Name), FirstFeet + row * RowHeight);
                var skeleton = actor.Find<SkeletonGraphic>("Skeleton");
                skeleton.StartAnimation = motion.Name;
                // A motion of 2.5 seconds plays 2.5 times as fast, one of 0.5 at half speed.
                skeleton.TimeScale = motion.Length;
            }
        }

        float MiddleOf(string motion) => Margin + (Array.IndexOf(motions, motion) + 0.5f) * columnWidth;
    }
}
