using System.Numerics;

namespace Engine.Particles;

/// <summary>Cuts the texture into a grid of pictures, through which each particle goes during its life.</summary>
[Authored]
public sealed class TextureSheet
{
    public int Columns = 1;
    public int Rows = 1;
    public float Cycles = 1;

    /// <summary>The picture at an age from 0 to 1, counted in rows from the upper left of the area (left, bottom, right, top).</summary>
    internal Rect CellAt(float age, Vector4 area)
    {
        int picture = (int)(age * Cycles % 1 * Columns * Rows);
        Vector2 size = new Vector2(area.Z - area.X, area.W - area.Y) / new Vector2(Columns, Rows);
        return new Rect(new Vector2(area.X, area.W) + size * new Vector2(picture % Columns, -1 - picture / Columns), size);
    }
}
