/// <summary>Draws a Bezier curve of the third degree, and the lines between its four points.</summary>
public sealed class BezierDemo : ScriptComponent
{
    private const int Pieces = 60;

    public GalleryPlot Line = null!, Hull = null!;

    public Vector3 First { get; set => Redraw(ref field, value); }

    public Vector3 Second { get; set => Redraw(ref field, value); }

    private void Redraw(ref Vector3 handle, Vector3 place)
    {
        handle = place;
        Vector3 from = Vector3.Zero, to = Vector3.One;
        Hull.Points = [from.AsVector2(), First.AsVector2(), Second.AsVector2(), to.AsVector2()];
        var points = Enumerable.Range(0, Pieces + 1).Select(i => Bezier.GetPoint(from, First, Second, to, (float)i / Pieces));
        Line.Points = [.. points.Select(point => point.AsVector2())];
    }
}
