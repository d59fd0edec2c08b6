using Engine.Graphics;

namespace Velquin.Content;

/// <summary>Meshes for what is drawn outside canvases.</summary>
public static class Meshes
{
    /// <param name="uv">Left, bottom, right, top.</param>
    public static Mesh Quad(Rect area, Vector4 uv) => new()
    {
        Positions =
        [
            new(area.XMin, area.YMin, 0), new(area.XMin, area.YMax, 0),
            new(area.XMax, area.YMax, 0), new(area.XMax, area.YMin, 0),
        ],
        Uv0 = [new(uv.X, uv.Y), new(uv.X, uv.W), new(uv.Z, uv.W), new(uv.Z, uv.Y)],
        Indices = [0, 1, 2, 2, 3, 0],
    };
}
