/*
 * Shows one large figure with a plate for each of its motions. Page hands SkeletonsDemo the
 * skeleton on the stage and a cast of others to choose from; the plates call the demo's Play,
 * while the knobs change either the demo or the skeleton directly.
 */
using Velquin.Content.Figures;

namespace Velquin.Content.Gallery;

/// <summary>One figure, large, with a button for each of its motions.</summary>
internal static class SkeletonsPage
{
    private const float MotionWidth = 114, MotionHeight = 46;

    [Page(Chapter.Engine, "Skeletons",
        "Figures are paper parts on bones. Choose one and let it act; it returns to its breathing by itself.")]
    private static void Page(RectTransform page)
    {
        var stage = page.HeroStage("Stage").Scaled(0.98f).Around(265, 301);
        var skeleton = stage.Find<RectTransform>("Feet").Actor("Figure", Figure.Lancer, 1.3f).GetBelow<Engine.Skeletons.SkeletonGraphic>()!;
        var demo = page.Add<SkeletonsDemo>();
        demo.Skeleton = skeleton;
        demo.Cast = Array.ConvertAll(FigureBuilder.OfCommonSize, FigureBuilder.SkeletonOf);

        var motions = page.Card("Motions", 2, 0, rows: 2).InGrid(MotionWidth, MotionHeight, spacing: 7, padding: 0);
        // The plates are made once, from the first figure's animations, and pass the motion by
        // name. Figures in the cast therefore need to share these names.
        foreach (var motion in skeleton.Data!.Animations)
        {
            var cell = motions.Plate(motion.Name, brass: false);
            cell.Label("Name", motion.Name, TextStyle.Strong).Centered();
            cell.Pressable().Calls(demo, nameof(demo.Play), motion.Name);
        }

        var knobs = page.Knobs();
        // The names come from the same array as Cast, in the same order, so a choice's position
        // fits both.
        knobs.Pick("Figure", [.. FigureBuilder.OfCommonSize.Select(figure => $"{figure}")]).Drives(cast => cast.Chosen, demo);
        knobs.Dial("Speed", 0, 2, 1).Drives(figure => figure.TimeScale, skeleton);
        knobs.Dial("Alpha", 0, 1, 1).Drives(figure => figure.Color.A, skeleton);
        knobs.Flag("Face left").Drives(figure => figure.FlipX, skeleton);
        knobs.Flag("Repeat the motion").Drives(cast => cast.Repeats, demo);
    }
}
