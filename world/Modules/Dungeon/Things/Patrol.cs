/// <summary>Walks a monster to and fro along its cells. It never enters the fog, and stands its ground when the walker is near.</summary>
public sealed class Patrol
{
    public const string EntityType = nameof(Patrol);

    private const int Forever = -1;
    private const float StepSeconds = 0.4f, RestSeconds = 0.7f;

    private readonly DungeonTileActionExecContext _map;
    private readonly DungeonNpcEntity _monster;
    private readonly Func<bool> _isPaused;
    private int _direction = 1;
    private bool _isStepping;

    private Patrol(DungeonTileActionExecContext map, DungeonNpcEntity monster, Func<bool> isPaused)
    {
        _map = map;
        _monster = monster;
        _isPaused = isPaused;
    }

    public static bool Start(DungeonTileActionExecContext map, DungeonNpcEntity monster, Func<bool> isPaused)
    {
        monster.SetWalkTimeUnit(StepSeconds);
        var patrol = new Patrol(map, monster, isPaused);
        // Calls Step every 1.1 seconds, 0.4 for the walk and 0.7 of rest, until the monster ends.
        Tween.After(StepSeconds + RestSeconds, null).Loops(Forever).OnLoop(patrol.Step).EndsWith(monster);
        return true;
    }

    private void Step()
    {
        DungeonTile tile = _monster.Tile!;
        // A step still under way, a tile no longer in state 0 or a monster that is not live leaves
        // everything as it is, the direction too.
        if (_isStepping || tile.CurrentState != 0 || !_monster.IsLive)
            return;

        Cell[] beat = _monster.MemberCells0;
        int at = Array.IndexOf(beat, (Cell)tile.Pos);
        // Turns at either end of the beat and at fog. On the last of three cells, index 2 going
        // up, index 3 is refused, so the direction becomes -1 and index 1 is next.
        if (!MayEnter(at + _direction))
            _direction = -_direction;
        // Asked again after the turn, for the way back may be closed as well; then the monster
        // stays, and no index outside the beat is read.
        if (_isPaused() || !MayEnter(at + _direction) || IsWalkerNear(tile.Pos))
            return;

        CellPos next = beat[at + _direction];
        float way = _map.RoleController.ConvertCellToLocalPosition(next).X - tile.Transform.LocalPosition.X;
        tile.GetBelow<FacesWalker>(inactive: true)!.Transform.Face(way);
        _isStepping = true;
        _monster.MoveToByPath(next, [next], _ => _isStepping = false);

        bool MayEnter(int index) => index >= 0 && index < beat.Length && _map.WarFogManager.GetWarFogCellState(beat[index]);
    }

    /// <summary>Within two cells. A step is quicker than a hop of the walker, so from further away the two never meet on one.</summary>
    private bool IsWalkerNear(CellPos cell)
    {
        GTileMap grid = _map.NavMapDefault;
        CellPos walker = _map.NextCell();
        for (int y = cell.y - 1; y <= cell.y + 1; y++)
        {
            for (int x = cell.x - 1; x <= cell.x + 1; x++)
            {
                // A cell that borders both means that they are at most two steps apart: from (3,
                // 3) to a walker at (5, 3) it is (4, 3).
                if (grid.IsNeighbor(cell.x, cell.y, x, y) && grid.IsNeighbor(x, y, walker.x, walker.y))
                    return true;
            }
        }
        return false;
    }
}
