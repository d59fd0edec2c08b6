using Engine.Graphics;

/// <summary>A line through points, drawn as a close row of its sprite. 0,0 and 1,1 are the corners of its rectangle.</summary>
public sealed class GalleryPlot : Image
{
    private const float Radius = 1.7f;

    [Authored]
    public Vector2[] Points { get; set => SetShape(ref field, value); } = [];

    /// <summary>That many points of a function of 0 to 1.</summary>
    public static Vector2[] Trace(Func<float, float> function, int count = 120) =>
        [.. Enumerable.Range(0, count).Select(i => i / (count - 1f)).Select(x => new Vector2(x, function(x)))];

    public override void FillMesh(MeshBuilder mesh)
    {
        mesh.Clear();
        var (rect, uv, reach) = (RectTransform.Rect, Sprite!.OuterUv, new Vector2(Radius));
        for (int i = 1; i < Points.Length; i++)
        {
            Vector2 from = rect.Min + Points[i - 1] * rect.Size, to = rect.Min + Points[i] * rect.Size;
            for (float done = 0, length = Vector2.Distance(from, to); done < length; done += Radius / 3)
            {
                var point = Vector2.Lerp(from, to, done / length);
                mesh.AddQuad(point - reach, point + reach, Color, new Vector2(uv.X, uv.Y), new Vector2(uv.Z, uv.W));
            }
        }
    }
}
