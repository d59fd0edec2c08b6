using System.Numerics;
using Engine.Scene;
using Engine.Text;

namespace Engine.UI;

/// <summary>Puts its children into cells of one size: row by row, or column by column when only the rows are fixed.</summary>
public sealed class GridLayout : LayoutGroup
{
    [Authored]
    public Vector2 CellSize { get; set => Change(ref field, value); } = new(100);

    [Authored]
    public Vector2 Spacing { get; set => Change(ref field, value); }

    /// <summary>0 takes as many as fit the width.</summary>
    [Authored]
    public int Columns { get; set => Change(ref field, value); }

    /// <summary>Counts only while <see cref="Columns"/> is 0, and makes a grid that grows to the right.</summary>
    [Authored]
    public int Rows { get; set => Change(ref field, value); }

    private bool GrowsRight => Columns <= 0 && Rows > 0;

    /// <summary>Without a fixed number of columns it would like all in one line: what it fits now would never let it widen again.</summary>
    private protected override float Measure(ReadOnlySpan<RectTransform> children, int axis) =>
        Extent(children.Length, axis, axis == 0 && Columns <= 0 && Rows <= 0 ? Math.Max(1, children.Length) : CellsPerLine());

    private protected override void Arrange(ReadOnlySpan<RectTransform> children, int axis, float room)
    {
        int perLine = CellsPerLine();
        float start = (room - Extent(children.Length, axis, perLine)) * ChildAlignment.Share(axis);
        for (int i = 0; i < children.Length; i++)
        {
            int cell = RunsAlong(axis) ? i % perLine : i / perLine;
            Place(children[i], axis, start + cell * (CellSize[axis] + Spacing[axis]), CellSize[axis]);
        }
    }

    private float Extent(int count, int axis, int perLine)
    {
        int cells = RunsAlong(axis) ? Math.Min(perLine, count) : (count + perLine - 1) / perLine;
        return cells * CellSize[axis] + Math.Max(0, cells - 1) * Spacing[axis];
    }

    private bool RunsAlong(int axis) => axis == (GrowsRight ? 1 : 0);

    private int CellsPerLine()
    {
        if (Columns > 0 || Rows > 0)
            return GrowsRight ? Rows : Columns;
        float room = RectTransform.Size.X - Padding.Total(0) + Spacing.X + 0.001f;
        return Math.Clamp((int)(room / Math.Max(1, CellSize.X + Spacing.X)), 1, short.MaxValue);
    }
}
