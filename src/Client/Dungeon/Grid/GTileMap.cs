using System.Collections;
using Engine;
using Engine.Platform;
using glib;
using Pbdef;
using Protocol;

/// <summary>
/// One navigation layer of a map: which cells can be walked on, and paths, lines and rings over them. All outside is blocked.
/// </summary>
public sealed class GTileMap
{
    private const long MostCells = 4_000_000;

    public CommonEngineEventImpl<CellPos>? OnTileStateChange = new();

    private readonly GTileMapPathFinder _pathFinder = new();
    private readonly HashSet<CellPos> _dicCoverGrids = [];
    private NavMap? _navMapData;
    private BitArray? _runtimeMap;
    private int _offsetX, _offsetY;
    private int _totalWidth, _totalHeight;
    private bool _isDestroyed;

    public bool TileMapInitialized { get; private set; }

    internal bool HasCells => _runtimeMap is not null;

    /// <summary>Reads the current copy of a file of the package.</summary>
    /// <param name="onComplete">
    /// Gets false when the file is missing or damaged. Otherwise it sees the cells, and <see cref="TileMapInitialized"/> turns true
    /// after it.
    /// </param>
    public void LoadFromFile(string path, Action<bool>? onComplete) => RoutineProxy.StartWithoutStop(Load(path, onComplete));

    public void Destroy()
    {
        _isDestroyed = true;
        _navMapData = null;
        _runtimeMap = null;
        (_totalWidth, _totalHeight) = (0, 0);
        _pathFinder.Destroy();
    }

    public bool GetTileState(int x, int y) => GetNormalizedTileState(x - _offsetX, y - _offsetY);

    /// <summary>The state of a cell counted from the grid's lower left corner.</summary>
    public bool GetNormalizedTileState(int normalizedX, int normalizedY) =>
        IsInside(normalizedX, normalizedY) && _runtimeMap![ConvertToBitIndex(normalizedX, normalizedY)];

    public void SetTileState(int x, int y, bool walkable)
    {
        var cell = new CellPos(x, y);
        if (!Contains(cell))
            return;
        _runtimeMap![ConvertToBitIndexRaw(x, y)] = walkable;
        OnTileStateChange?.Invoke(cell);
    }

    /// <summary>The shortest walk with its start; where the end cannot be reached, the walk to the cell nearest to it.</summary>
    /// <param name="ignoreRoot">Whether the start may be a blocked cell.</param>
    public List<CellPos> FindPath(int startX, int startY, int endX, int endY, bool ignoreRoot)
    {
        if (_runtimeMap is null)
            return [];
        _pathFinder.Initialize(GetNormalizedTileState, _totalWidth, _totalHeight, _offsetX, _offsetY);
        return _pathFinder.FindPath(startX - _offsetX, startY - _offsetY, endX - _offsetX, endY - _offsetY, ignoreRoot);
    }

    /// <summary>Whether a path ends within so many steps of a cell.</summary>
    public bool IsPathReachable(List<CellPos>? pathNodes, int endX, int endY, int areaRadius) =>
        pathNodes is [.., var last] && GetVisibleTiles([new CellPos(endX, endY)], areaRadius).Contains(last);

    public bool IsNeighbor(int x1, int y1, int x2, int y2) => new CellPos(x1, y1).DirectionOf(new CellPos(x2, y2)) != 0;

    /// <summary>1 is to the right, then counter-clockwise up to 6. It is exact for neighbours.</summary>
    public int GetDirectionInt(CellPos sourcePos, CellPos dstPos)
    {
        if (dstPos.y == sourcePos.y)
            return dstPos.x > sourcePos.x ? 1 : 4;

        bool isRight = sourcePos.IsInOddRow == (dstPos.x != sourcePos.x);
        if (dstPos.y > sourcePos.y)
            return isRight ? 2 : 3;
        return isRight ? 6 : 5;
    }

    /// <summary>As <see cref="Drift"/>, with the carrier next to the source in that direction.</summary>
    public bool DriftByDir(
        CellPos sourcePos, int direction, List<CellPos>? result, bool positive, int maxDriftCells,
        bool addLastPos, bool checkCarrierPosValid) =>
        Drift(sourcePos, sourcePos.Step(direction), result, positive, maxDriftCells, addLastPos, checkCarrierPosValid);

    /// <summary>
    /// Lists the carrier and the straight line behind it, as seen from the source, while its cells are as walkable as
    /// <paramref name="positive"/>. False when the carrier is no neighbour or the line leaves the grid.
    /// </summary>
    /// <param name="maxDriftCells">The most cells after the carrier; no limit unless above 0.</param>
    /// <param name="addLastPos">Whether the cell that breaks the line is listed too.</param>
    public bool Drift(
        CellPos sourcePos, CellPos carrierPos, List<CellPos>? result, bool positive, int maxDriftCells,
        bool addLastPos, bool checkCarrierPosValid)
    {
        int direction = sourcePos.DirectionOf(carrierPos);
        if (result is null || direction == 0)
            return false;

        result.Clear();
        result.Add(carrierPos);
        CellPos cell = carrierPos;
        bool isBroken = checkCarrierPosValid && IsWalkable(cell) != positive;
        while (!isBroken)
        {
            if (maxDriftCells > 0 && result.Count > maxDriftCells)
                return true;
            cell = cell.Step(direction);
            if (!Contains(cell))
                return false;
            isBroken = IsWalkable(cell) != positive;
            if (!isBroken)
                result.Add(cell);
        }

        if (addLastPos)
            result.Add(cell);
        return true;
    }

    /// <summary>Adds to the list every cell of the grid within so many steps of it, walkable or not, and answers the same list.</summary>
    public List<CellPos> GetVisibleTiles(List<CellPos> pathTiles, int areaRadius)
    {
        foreach (CellPos cell in pathTiles)
            _dicCoverGrids.Add(cell);

        int next = 0;
        for (int ring = 0; ring < areaRadius && next < pathTiles.Count; ring++)
        {
            for (int end = pathTiles.Count; next < end; next++)
            {
                foreach (int direction in pathTiles[next].DirectionsByColumn)
                {
                    CellPos neighbor = pathTiles[next].Step(direction);
                    if (Contains(neighbor) && _dicCoverGrids.Add(neighbor))
                        pathTiles.Add(neighbor);
                }
            }
        }
        _dicCoverGrids.Clear();
        return pathTiles;
    }

    /// <summary>These cells are counted from the grid's lower left corner.</summary>
    public List<CellPos> GetCurrentWalkableTiles() =>
    [
        .. from index in Enumerable.Range(0, _totalWidth * _totalHeight)
           where _runtimeMap![index]
           select new CellPos(index % _totalWidth, index / _totalWidth),
    ];

    /// <summary>The cells that the file names, walkable or not.</summary>
    public List<CellPos> GetNavMapTiles() => [.. _navMapData?.Tiles.Select(item => new CellPos(item.X, item.Y)) ?? []];

    /// <summary>Every cell of the grid, column by column; null before a file is loaded.</summary>
    public List<CellPos>? GetTotalMapPoints() => _runtimeMap is null ? null :
    [
        .. from x in Enumerable.Range(_offsetX, _totalWidth)
           from y in Enumerable.Range(_offsetY, _totalHeight)
           select new CellPos(x, y),
    ];

    internal bool Contains(CellPos cell) => IsInside(cell.x - _offsetX, cell.y - _offsetY);

    internal bool IsWalkable(CellPos cell) => GetTileState(cell.x, cell.y);

    internal List<CellPos> FindPathBetween(CellPos start, CellPos end, bool ignoreRoot) =>
        FindPath(start.x, start.y, end.x, end.y, ignoreRoot);

    /// <exception cref="InvalidDataException">The bounds are missing, reversed or too wide.</exception>
    internal void InitializeNavMap(NavMap map)
    {
        // An even corner gives a row the same parity in the grid as in the map, which the path finder relies on.
        NavMapBound bounds = map.Bounds ?? throw new InvalidDataException("It has no bounds.");
        bounds.LeftBottomX &= ~1;
        bounds.LeftBottomY &= ~1;
        bounds.RightTopX += bounds.RightTopX & 1;
        bounds.RightTopY += bounds.RightTopY & 1;

        long width = (long)bounds.RightTopX - bounds.LeftBottomX + 1;
        long height = (long)bounds.RightTopY - bounds.LeftBottomY + 1;
        if (width <= 0 || height <= 0 || width > MostCells / height)
            throw new InvalidDataException($"It measures {width} x {height} cells.");

        _navMapData = map;
        (_offsetX, _offsetY) = (bounds.LeftBottomX, bounds.LeftBottomY);
        (_totalWidth, _totalHeight) = ((int)width, (int)height);
        _runtimeMap = new BitArray(_totalWidth * _totalHeight);
        foreach (NavMapTileItem item in map.Tiles)
        {
            if (Contains(new CellPos(item.X, item.Y)) && ConvertToBitIndexRaw(item.X, item.Y) is > 0 and var index)
                _runtimeMap[index] = item.V != 0;
        }
    }

    private IEnumerator Load(string path, Action<bool>? onComplete)
    {
        // The caller finishes setting up before it hears of anything.
        yield return null;

        byte[]? bytes = null;
        if (App.IsSafeRelativePath(path))
            yield return VersionedFile.Read(path, read => bytes = read);
        else
            Debug.LogError($"The navigation map \"{path}\" lies outside the package.");
        if (_isDestroyed)
            yield break;

        bool isLoaded = bytes is not null && TryRead(path, bytes);
        Guarded.Run(onComplete, isLoaded);
        TileMapInitialized = isLoaded;
    }

    private bool TryRead(string path, byte[] bytes)
    {
        try
        {
            InitializeNavMap(NavMap.Parser.ParseFrom(bytes));
            return true;
        }
        catch (Exception failure) when (failure is InvalidDataException or WireFormatException)
        {
            Debug.LogError($"The navigation map \"{path}\" is damaged. {failure.Message}");
            return false;
        }
    }

    private bool IsInside(int normalizedX, int normalizedY) =>
        (uint)normalizedX < (uint)_totalWidth && (uint)normalizedY < (uint)_totalHeight;

    private int ConvertToBitIndexRaw(int x, int y) => ConvertToBitIndex(x - _offsetX, y - _offsetY);

    private int ConvertToBitIndex(int x, int y) => x + y * _totalWidth;
}
