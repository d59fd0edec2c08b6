using Engine.Skeletons;
using Velquin.Content.Figures;

namespace Velquin.Content.Gallery;

/// <summary>Every figure in every motion, each slowed or hurried so that all take one second.</summary>
internal static class PosesPage
{
    [Page(Chapter.Look, "Poses", "Every figure in every motion, all timed to take one second.", IsScreen = true)]
    private static void Sheet(RectTransform page)
    {
        page.Skin("Ground", "row-chosen");
        page.Glow("Lamp", Palette.Lamp.WithAlpha(0.4f));
        foreach (var (row, figure) in Cast.OfCommonSize.Index())
        {
            foreach (var (column, motion) in Figures.Cast.SkeletonOf(figure).Animations.Index())
            {
                float x = 67 + column * 133;
                var skeleton = page.Actor(motion.Name, figure, 0.27f).Around(x, 98 + row * 71).Part<SkeletonGraphic>("Skeleton");
                (skeleton.StartAnimation, skeleton.TimeScale) = (motion.Name, motion.Length);
                if (row == 0)
                    page.Label("Motion", motion.Name, TextStyle.Small).Sized(120, 20).Around(x, 17).Centered();
            }
        }
    }
}
