using System.Globalization;
using Engine;

/// <summary>A cell of a hexagonal map: column and row. Odd rows lie half a cell further to the right.</summary>
[Authored]
public record struct CellPos(int x, int y)
{
    public int x = x;
    public int y = y;

    internal readonly bool IsInOddRow => (y & 1) != 0;

    /// <summary>The name of the objects that stand for this cell in a template.</summary>
    internal readonly string ObjectName => string.Create(CultureInfo.InvariantCulture, $"{x}|{y}");

    public static implicit operator Cell(CellPos pos) => new(pos.x, pos.y);

    public static implicit operator CellPos(Cell cell) => new(cell.X, cell.Y);

    /// <summary>"x,y", as conditions name a cell.</summary>
    public override readonly string ToString() => string.Create(CultureInfo.InvariantCulture, $"{x},{y}");

    /// <summary>Reads "x,y".</summary>
    internal static CellPos? Parse(string? text) =>
        text?.Split(',', 2) is [var column, var row] && Number(column) is { } x && Number(row) is { } y ? new CellPos(x, y) : null;

    /// <summary>Reads "x|y"; a part that is no number counts as 0.</summary>
    internal static CellPos? FromObjectName(string? name) =>
        name?.Split('|') is [var column, var row, ..] ? new CellPos(Number(column) ?? 0, Number(row) ?? 0) : null;

    /// <summary>The next cell in a direction: 1 is to the right, then counter-clockwise up to 6. Any other stays here.</summary>
    internal readonly CellPos Step(int direction)
    {
        int right = IsInOddRow ? x + 1 : x;
        return direction switch
        {
            1 => new CellPos(x + 1, y),
            2 => new CellPos(right, y + 1),
            3 => new CellPos(right - 1, y + 1),
            4 => new CellPos(x - 1, y),
            5 => new CellPos(right - 1, y - 1),
            6 => new CellPos(right, y - 1),
            _ => this,
        };
    }

    /// <summary>The direction in which a neighbour lies; 0 for any other cell.</summary>
    internal readonly int DirectionOf(CellPos neighbor)
    {
        int direction = 6;
        while (direction > 0 && Step(direction) != neighbor)
            direction--;
        return direction;
    }

    /// <summary>The six directions in the order of their cells, by column and then by row. This order settles ties between paths.</summary>
    internal readonly ReadOnlySpan<int> DirectionsByColumn => IsInOddRow ? [4, 5, 3, 6, 1, 2] : [5, 4, 3, 6, 2, 1];

    private static int? Number(string text) => int.TryParse(text, CultureInfo.InvariantCulture, out int value) ? value : null;
}
