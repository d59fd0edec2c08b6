/// <summary>
/// A* over a hexagonal grid, in fixed point so that every machine finds the same path. Where the end cannot be reached, the path
/// leads to the cell nearest to it. A search allocates only its result.
/// </summary>
public sealed class GTileMapPathFinder
{
    public const int GBitLength = 20;

    /// <summary>The cost of one step.</summary>
    public const long G0 = 1L << GBitLength;

    /// <summary>The distance of two columns.</summary>
    public const long DX = G0;

    /// <summary>The distance of two rows: √3/2.</summary>
    public const long DY = 908093;

    /// <summary>The shift of odd rows.</summary>
    public const long OX = DX / 2;

    private const int NoParent = -1;

    private readonly PriorityQueue<int, Rank> _open = new();
    private Node[] _nodes = [];
    private GridStateDelegate? _gridStateCallback;
    private bool _initialized;
    private int _width, _height, _offsetX, _offsetY;
    private int _search;
    private int _openedCount;

    /// <summary>Only the first call counts.</summary>
    public void Initialize(GridStateDelegate gridStateCallback, int width, int height, int offsetX, int offsetY)
    {
        if (_initialized)
            return;
        _initialized = true;
        _gridStateCallback = gridStateCallback;
        (_width, _height) = (width, height);
        (_offsetX, _offsetY) = (offsetX, offsetY);
        _nodes = new Node[width * height];
    }

    public void Destroy()
    {
        _gridStateCallback = null;
        _nodes = [];
        _open.Clear();
    }

    /// <summary>Takes cells counted from the grid's corner, and answers cells of the map, the start included.</summary>
    /// <param name="ignoreRoot">Whether the start may be a blocked cell.</param>
    public List<CellPos> FindPath(int startX, int startY, int endX, int endY, bool ignoreRoot)
    {
        var start = new CellPos(startX, startY);
        if (_gridStateCallback is null || !Contains(start) || !(ignoreRoot || _gridStateCallback(startX, startY)))
            return [];
        return PathTo(Search(start, new CellPos(endX, endY)));
    }

    /// <summary>The straight distance between the centres of two cells.</summary>
    public long CalcH(int ix, int iy, int endX, int endY)
    {
        double dx = ((long)endX - ix) * DX + ((endY & 1) - (iy & 1)) * OX;
        double dy = ((long)endY - iy) * DY;
        return (long)Math.Sqrt(dx * dx + dy * dy);
    }

    /// <summary>Answers the key of the end, or of the nearest cell that can be reached.</summary>
    private int Search(CellPos start, CellPos end)
    {
        _search++;
        _openedCount = 0;
        _open.Clear();
        Reach(start, NoParent, 0, end);

        int nearest = GetGridKey(start);
        while (_open.TryDequeue(out int key, out _))
        {
            // A cell that was reached again on a shorter way stands in the queue twice.
            ref Node node = ref _nodes[key];
            if (node.IsClosed)
                continue;
            node.IsClosed = true;

            var cell = new CellPos(GetX(key), GetY(key));
            if (cell == end)
                return key;
            if (node.H + 1 < _nodes[nearest].H)
                nearest = key;

            foreach (int direction in cell.DirectionsByColumn)
            {
                CellPos next = cell.Step(direction);
                if (Contains(next) && IsShorter(next, node.G + G0) && _gridStateCallback!(next.x, next.y))
                    Reach(next, key, node.G + G0, end);
            }
        }
        return nearest;
    }

    private bool IsShorter(CellPos cell, long cost)
    {
        ref Node node = ref _nodes[GetGridKey(cell)];
        return node.Search != _search || !node.IsClosed && cost < node.G;
    }

    private void Reach(CellPos cell, int parent, long cost, CellPos end)
    {
        int key = GetGridKey(cell);
        ref Node node = ref _nodes[key];
        if (node.Search != _search)
        {
            node = new Node { Search = _search, Opened = _openedCount, H = CalcH(cell.x, cell.y, end.x, end.y) };
            _openedCount++;
        }
        node.G = cost;
        node.Parent = parent;
        _open.Enqueue(key, new Rank(cost + node.H, node.Opened));
    }

    // The corner cell, key 0, is never walkable in a map, and ends a path like a missing parent.
    private List<CellPos> PathTo(int key)
    {
        List<CellPos> path = new((int)(_nodes[key].G / G0) + 1);
        do
        {
            path.Add(new CellPos(GetX(key) + _offsetX, GetY(key) + _offsetY));
            key = _nodes[key].Parent;
        }
        while (key > 0);
        path.Reverse();
        return path;
    }

    private bool Contains(CellPos cell) => (uint)cell.x < (uint)_width && (uint)cell.y < (uint)_height;

    /// <summary>A cell's key is the index of its node.</summary>
    private int GetGridKey(CellPos cell) => cell.x + cell.y * _width;

    private int GetX(int key) => key % _width;

    private int GetY(int key) => key / _width;

    private struct Node
    {
        public long G, H;
        public int Parent, Opened;

        /// <summary>The search that wrote this node; to any other it is blank.</summary>
        public int Search;
        public bool IsClosed;
    }

    /// <summary>Of two cells with the same estimate, the one opened first goes first.</summary>
    private readonly record struct Rank(long F, int Opened) : IComparable<Rank>
    {
        public int CompareTo(Rank other) => F != other.F ? F.CompareTo(other.F) : Opened - other.Opened;
    }
}
