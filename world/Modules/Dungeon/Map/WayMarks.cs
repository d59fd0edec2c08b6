using Engine.TileMaps;
using static DungeonMapCommonVariableNames;

/// <summary>The mark on the tapped cell, and a dot on each cell of the way there, which goes out underfoot.</summary>
public sealed class WayMarks : ScriptComponent
{
    private const float PopScale = 1.3f, PopSeconds = 0.12f;

    public Transform target = null!;

    /// <summary>A pattern.</summary>
    public SceneObject dot = null!;

    private readonly List<SceneObject> _dots = [];
    private TileLayer? _ground;
    private (CellPos From, CellPos To)? _way;

    /// <summary>Makes the marks part of the map, between its ground and its things.</summary>
    public void LieOn(TileLayer ground)
    {
        _ground = ground;
        Transform.SetParent(ground.Transform.Parent, keepWorld: false);
        Transform.LocalScale = Vector3.One / ground.Transform.Parent!.LocalScale;
    }

    public void Show(DungeonMapController map)
    {
        CellPos from = map.EventExecContext.NextCell();
        var to = new CellPos(map.GetIntValue(TARGET_TILE_COORD_X), map.GetIntValue(TARGET_TILE_COORD_Y));
        if (_way == (from, to))
            return;

        List<CellPos> path = map.EventExecContext.WayTo(to);

        // A tap that leads nowhere leaves the walk as it is.
        if (map.GetIntValue(TARGET_TILE_CAN_ARRIVE) != 0)
        {
            if (_way?.To != to)
                Pop(to);
            path.Remove(to);
            Dot(path);
        }
        _way = (from, to);
    }

    public void Hide()
    {
        _way = null;
        target.Owner.Active = false;
        Dot([]);
    }

    private void Pop(CellPos cell)
    {
        target.Owner.Active = true;
        target.Position = _ground!.CellToWorld(cell);
        target.LocalScale = new Vector3(PopScale);
        target.TweenScale(1, PopSeconds);
    }

    private void Dot(List<CellPos> cells)
    {
        while (_dots.Count < cells.Count)
            _dots.Add(Copy(dot, Transform));
        foreach (var (index, mark) in _dots.Index())
        {
            mark.Active = index < cells.Count;
            if (mark.Active)
                mark.Transform.Position = _ground!.CellToWorld(cells[index]);
        }
    }
}
