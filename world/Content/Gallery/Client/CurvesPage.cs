/*
 * Draws the curves of the shipped record as small plots, and below them a Bezier curve with two
 * handles to move. The record keeps its window curves by type and the others by name, so both
 * lists are first brought to pairs of a name and a curve. The Bezier plots start empty and belong
 * to BezierDemo, whose handles the four dials drive.
 */
namespace Velquin.Content.Gallery;

/// <summary>The authored curves that windows move along, and Bezier curves.</summary>
internal static class CurvesPage
{
    [Page(Chapter.Client, "Curves", "The curves by which windows and panels move, as they are shipped, and a Bezier curve to bend.")]
    private static void Page(RectTransform page)
    {
        var record = Catalog.Get<SceneObject>("Preload/Common/Curves").Get<CurveRecord>()!;
        var curves = record._popCurve.Select(entry => (Name: $"{entry!.Type}", entry.Curve))
            .Concat(record._curves.Select(entry => (entry!.Name, entry.Curve)));
        var cells = page.Card("Curve record", 0, 0, columns: 3).InGrid(182, 112, spacing: 8, padding: 2);
        foreach (var (name, curve) in curves)
        {
            // Scaling by EndTime samples a curve over its own length: time 0.5 on a curve of 0.4
            // seconds reads it at 0.2.
            var points = GalleryPlot.Trace(time => curve.Evaluate(time * curve.EndTime));
            float least = points.Min(point => point.Y), most = points.Max(point => point.Y);
            var cell = cells.Inset(name).Sized(182, 112);
            cell.Label("Name", $"{name}", TextStyle.Small).At(0, 88, 182, 20).Centered();
            // Stretches the values to between 0 and 1, so that an overshoot stays within the cell.
            // If a curve runs from 0 to 1.25, its value 1 is drawn at 0.8.
            cell.Child("Room").Fill(16, 14, 16, 32)
                .Plot([.. points.Select(point => point with { Y = (point.Y - least) / (most - least) })]);
        }

        var room = page.Card("Bezier", 0, 1, columns: 3).Child("Room").Fill(30, 16);
        var demo = page.Add<BezierDemo>();
        demo.Hull = room.Plot([]).Tinted(Palette.Line);
        demo.Line = room.Plot([]);
        var knobs = page.Knobs();
        knobs.Dial("First handle, across", 0, 1, 0.2f).Drives(bezier => bezier.First.X, demo);
        knobs.Dial("First handle, up", 0, 1, 1).Drives(bezier => bezier.First.Y, demo);
        knobs.Dial("Second handle, across", 0, 1, 0.7f).Drives(bezier => bezier.Second.X, demo);
        knobs.Dial("Second handle, up", 0, 1, 0).Drives(bezier => bezier.Second.Y, demo);
    }
}
