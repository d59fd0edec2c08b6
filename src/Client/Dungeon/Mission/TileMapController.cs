using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.TileMaps;

/// <summary>A mission map: two layers of machines on a hexagonal grid, over which the player slides until a machine stops him.</summary>
public sealed class TileMapController : Component
{
    /// <summary>Its machines hide those of the back layer.</summary>
    public TileMapItem? m_frontGroundItem;
    public TileMapItem? m_backGroundItem;

    /// <summary>Converts between cells and places.</summary>
    public TileLayer? m_navMeshItem;
    public GTileMapMetaData? mTileMapMetaData;
    public TileMapInitMachineByObj[] m_initedMachinePoses = [];

    private TileMapEndDir? tileMapEndDir;

    /// <summary>The six directions of a step.</summary>
    public enum PointDir
    {
        NONE = -1,
        HOR_LEFT = 0,
        HOR_RIGHT = 1,
        VER_LEFT_TOP = 2,
        VER_RIGHT_TOP = 3,
        VER_LEFT_DOWN = 4,
        VER_RIGHT_DOWN = 5,
    }

    /// <summary>The grid's number of each <see cref="PointDir"/>.</summary>
    private static ReadOnlySpan<int> GridDirections => [4, 1, 3, 2, 5, 6];

    public override void Destroying()
    {
        tileMapEndDir?.Dispose();
        tileMapEndDir = null;
    }

    /// <summary>
    /// The slide that follows a step; null when the cells are no neighbours or it would leave the map. The next slide reuses the result.
    /// </summary>
    public TileMapEndDir? GetMoveEndPos(Cell start, Cell end)
    {
        tileMapEndDir ??= new TileMapEndDir();
        tileMapEndDir.Reset();
        tileMapEndDir.SetStartPos(end);
        return GetMachineItemByDir(end, (PointDir)GridDirections.IndexOf(((CellPos)start).DirectionOf(end)));
    }

    /// <param name="pos">A point of the screen.</param>
    public Cell GetCellPosByWorldPos(Vector3 pos) => m_navMeshItem!.WorldToCell(DungeonMapUtil.ScreenToWorld(Global.uiCamera, pos.To2D()));

    public Vector3 GetWorldPosByCellPos(Cell cell) => m_navMeshItem!.CellToWorld(cell);

    /// <summary>
    /// The cell's place on the layer that one would stand on; (-1, -1, -1) under a front machine that is not for landing.
    /// </summary>
    public Vector3 GetWorldPosBackByCellPos(Cell cell) => m_frontGroundItem?.GetMachineTileByPoint(cell) switch
    {
        null => m_backGroundItem!.m_tileMap!.CellToWorld(cell),
        { FirstItem.landing: true } => m_frontGroundItem.m_tileMap!.CellToWorld(cell),
        _ => -Vector3.One,
    };

    public TileItem? GetMachineTileByState(Cell cell, uint state) => GetMachineTileByPoint(cell)?.GetTileItem(state);

    public TileItem? GetMachineTIleCurrentItemByPoint(Cell cell) => GetMachineTileByPoint(cell)?.CurrentTileItem;

    public uint GetNextState(Cell cell) => GetMachineTileByPoint(cell)?.GetNextState() ?? TileItemProperty.FirstState + 1;

    public void Refresh(Cell cell, uint state) => GetMachineTileByPoint(cell)?.Refresh(state);

    public void RefreshColor(Cell cell, uint state, Color color) => GetMachineTileByPoint(cell)?.RefreshColor(state, color);

    private TileItemProperty? GetMachineTileByPoint(Cell cell) =>
        m_frontGroundItem?.GetMachineTileByPoint(cell) ?? m_backGroundItem?.GetMachineTileByPoint(cell);

    private TileMapEndDir? GetMachineItemByDir(CellPos cell, PointDir direction)
    {
        if (direction == PointDir.NONE || mTileMapMetaData == null)
            return null;

        int step = GridDirections[(int)direction];
        for (CellPos next = cell.Step(step); mTileMapMetaData.Contains(next); next = cell.Step(step))
        {
            if (GetMachineTileByPoint(next) is { FirstItem: null or { landing: true } })
            {
                tileMapEndDir!.SetLandPos(next);
                tileMapEndDir.SetParkPos(cell);
                return tileMapEndDir;
            }
            tileMapEndDir!.AddMovePos(next);
            cell = next;
        }
        return null;
    }
}
