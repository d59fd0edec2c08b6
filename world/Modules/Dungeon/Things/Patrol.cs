/// <summary>Walks a monster to and fro along its cells. It never enters the fog, and stands its ground when the walker is near.</summary>
public sealed class Patrol
{
    public const string EntityType = nameof(Patrol);

    // A step is quicker than a hop of the walker, so from this distance the two never meet on one cell.
    private const int WaryWithin = 2;
    private const float StepSeconds = 0.4f, RestSeconds = 0.7f;

    private readonly DungeonTileActionExecContext _map;
    private readonly DungeonNpcEntity _monster;
    private readonly Func<bool> _isPaused;
    private int _direction = 1;

    private Patrol(DungeonTileActionExecContext map, DungeonNpcEntity monster, Func<bool> isPaused)
    {
        _map = map;
        _monster = monster;
        _isPaused = isPaused;
    }

    public static bool Start(DungeonTileActionExecContext map, DungeonNpcEntity monster, Func<bool> isPaused)
    {
        monster.SetWalkTimeUnit(StepSeconds);
        new Patrol(map, monster, isPaused).Rest();
        return true;
    }

    private void Rest() => _monster.CallLater(Step, RestSeconds);

    private void Step()
    {
        DungeonTile tile = _monster.Tile!;
        if (tile.CurrentState != 0)
            return;

        Cell[] beat = _monster.MemberCells0;
        int at = Array.IndexOf(beat, (Cell)tile.Pos);
        if (!MayEnter(at + _direction))
            _direction = -_direction;
        if (_isPaused() || !MayEnter(at + _direction) || IsWalkerNear(tile.Pos))
        {
            Rest();
            return;
        }

        CellPos next = beat[at + _direction];
        float way = _map.RoleController.ConvertCellToLocalPosition(next).X - tile.Transform.LocalPosition.X;
        tile.GetBelow<Watchful>(inactive: true)!.Transform.Face(way);
        _monster.MoveToByPath(next, [next], _ => Rest());

        bool MayEnter(int index) => index >= 0 && index < beat.Length && _map.WarFogManager.GetWarFogCellState(beat[index]);
    }

    private bool IsWalkerNear(CellPos cell) =>
        _map.NavMapDefault.GetVisibleTiles([cell], WaryWithin).Contains(_map.NextCell());
}
