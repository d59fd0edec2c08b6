using System.Numerics;
using Engine.Scene;

namespace Engine.TileMaps;

/// <summary>
/// Tiles on a grid of hexagons that stand on a point, with odd rows shifted half a cell to the right. The middle of cell (0, 0) is
/// the object's origin; a cell's z does not count. A <see cref="TileDrawer"/> beside it draws them.
/// </summary>
public sealed class TileLayer : Component
{
    private static readonly float RowPitch = MathF.Sqrt(3) / 2;

    [Authored]
    private List<PlacedTile> _tiles = [];

    /// <summary>The width of a regular hexagon in both; a smaller y flattens the grid, as if it were seen from the side.</summary>
    [Authored]
    public Vector2 CellSize
    {
        get;
        set
        {
            field = value;
            RefreshCell(default);
        }
    } = Vector2.One;

    public IEnumerable<(Cell Cell, TileAsset Tile)> Tiles =>
        _tiles.Where(placed => placed.Tile != null).Select(placed => (placed.Cell, placed.Tile!));

    private Dictionary<Cell, PlacedTile> ByCell =>
        field ??= _tiles.DistinctBy(placed => Flat(placed.Cell)).ToDictionary(placed => Flat(placed.Cell));

    public TileAsset? TileAt(Cell cell) => ByCell.GetValueOrDefault(Flat(cell))?.Tile;

    /// <summary>Null empties the cell.</summary>
    public void SetTile(Cell cell, TileAsset? tile)
    {
        if (!ByCell.TryGetValue(Flat(cell), out PlacedTile? placed))
        {
            placed = new PlacedTile { Cell = cell };
            ByCell.Add(Flat(cell), placed);
            _tiles.Add(placed);
        }

        TileAsset? old = placed.Tile;
        placed.Tile = tile;
        RefreshCell(cell);
        old?.Refresh(cell, this);
        tile?.Refresh(cell, this);
    }

    /// <summary>Has the tiles describe themselves again before the next picture.</summary>
    public void RefreshCell(Cell cell) => Owner?.Get<TileDrawer>()?.Refresh();

    public Vector3 CellToLocal(Cell cell) => (Middle(cell) * CellSize).To3D();

    public Vector3 CellToWorld(Cell cell) => Transform.PointToWorld(CellToLocal(cell));

    /// <summary>The cell whose hexagon holds the point.</summary>
    public Cell WorldToCell(Vector3 point)
    {
        Vector2 onGrid = Transform.PointToLocal(point).To2D() / CellSize;
        int row = (int)MathF.Floor(onGrid.Y / RowPitch);
        Cell below = NearestIn(row), above = NearestIn(row + 1);
        return Vector2.DistanceSquared(Middle(below), onGrid) <= Vector2.DistanceSquared(Middle(above), onGrid) ? below : above;

        Cell NearestIn(int y) => new((int)MathF.Round(onGrid.X - ShiftOf(y)), y);
    }

    private static Cell Flat(Cell cell) => cell with { Z = 0 };

    private static float ShiftOf(int row) => int.IsOddInteger(row) ? 0.5f : 0;

    private static Vector2 Middle(Cell cell) => new(cell.X + ShiftOf(cell.Y), cell.Y * RowPitch);

    [Authored]
    private sealed class PlacedTile
    {
        public Cell Cell;
        public TileAsset? Tile;
    }
}
