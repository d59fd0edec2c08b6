/*
 * Plays a sliding puzzle: the walker glides over ice until a rock stops it, and wins on the goal
 * cell. The start fills two layers with machine objects, picks the goal and calls Begin, which
 * also serves as a restart. A tap is turned into a neighbouring cell, and the Slide routine then
 * bumps, glides or falls off the ice. Meanwhile _isBusy turns further taps away, and _cell holds
 * the walker's place on the map apart from its animated position.
 */
using Engine.Particles;
using Engine.Routines;
using Engine.TileMaps;

/// <summary>Builds the machines of a mission map, and slides the walker towards each tap.</summary>
public sealed class MissionMapDemo : ScriptComponent, IPointerClick
{
    private const float SecondsPerCell = 0.12f, LeanDegrees = 8, Rebound = 0.06f;
    private const int FewestSlides = 6;

    public TileMapController Map = null!;
    public TileMapPlayer Walker = null!;
    public AutoSetSortingOrderByYOffset Sorter = null!;
    public ParticleSystem Sparks = null!;
    public Text Note = null!;
    public Cell Start;
    public int GoalOrder, FirstOrder;

    private Cell _cell;
    private Cell _goal;
    private int _slides;
    private bool _isBusy;
    /// <summary>
    /// Remembered at the start, because a fall shrinks the walker to zero and Begin may cut it
    /// short there.
    /// </summary>
    private Vector3 _walkerScale;

    private TileLayer Ice => Map.m_navMeshItem!;

    public override void OnStart()
    {
        // The machines have to exist before the sorter refreshes its cache and before Begin looks
        // up the one on the goal.
        BuildMachines(Map.m_backGroundItem!, GoalOrder);
        BuildMachines(Map.m_frontGroundItem!, FirstOrder);
        Sorter.SortingOrderBase = FirstOrder;
        Sorter.RefreshObjectCache();
        // The first tile of the background layer is the goal, so that layer needs at least one.
        _goal = Map.m_backGroundItem!.m_tileMap!.Tiles.First().Cell;
        _walkerScale = Walker.Transform.LocalScale;
        Begin();
    }

    public void Begin()
    {
        // Ends the routine before the tweens, as a slide still running would start new ones and
        // overwrite the state reset below.
        EndRoutines();
        Transform goal = MachineAt(_goal);
        Array.ForEach([Walker.Transform, Walker.PlayerRoot, goal], moving => Tween.KillAllOn(moving));
        goal.LocalScale = Vector3.One;
        Map.RefreshColor(_goal, 1, Color.White);
        Walker.Transform.LocalPosition = Ice.CellToLocal(Start);
        Walker.Transform.LocalScale = _walkerScale;
        Walker.PlayerRoot!.LocalEulerAngles = Vector3.Zero;
        _cell = Start;
        _slides = 0;
        _isBusy = false;
        Note.Content = $"It can be done in {FewestSlides} slides.";
    }

    public void PointerClick(PointerEvent pointer)
    {
        Cell tapped = Map.GetCellPosByWorldPos(pointer.Position.To3D());
        // A tap on the walker's own cell gives no direction: the vector below would have no
        // length.
        if (_isBusy || tapped == _cell)
            return;

        // The cell that lies one step along the line to the tap, measured on hexagons that are not flattened.
        Vector2 way = (Ice.CellToLocal(tapped) - Ice.CellToLocal(_cell)).To2D() / Ice.CellSize;
        // Only the direction of the tap counts: five cells to the right and one cell to the right
        // both give the right-hand neighbour.
        RunRoutine(Slide(CellAt(Ice.CellToLocal(_cell) + (way.Unit() * Ice.CellSize).To3D())));
    }

    private static void BuildMachines(TileMapItem layer, int order)
    {
        foreach ((Cell cell, _) in layer.m_tileMap!.Tiles)
        {
            var machine = new SceneObject($"{cell.X}|{cell.Y}").Add<TileItemProperty>();
            machine.Transform.SetParent(layer.Transform, keepWorld: false);
            machine.Transform.LocalPosition = layer.m_tileMap.CellToLocal(cell);
            machine.UpdatePropertyByItem(cell, layer.GetMachineTileByPointEditor(cell), order);
            layer.AddTileItemProperty(machine);
        }
    }

    private IEnumerator Slide(Cell next)
    {
        _isBusy = true;
        Vector3 step = Ice.CellToLocal(next) - Ice.CellToLocal(_cell);
        Transform figure = Walker.PlayerRoot!;
        figure.LocalScale = figure.LocalScale with { X = MathF.CopySign(figure.LocalScale.X, step.X) };

        // A rock next door costs no slide. Ice with a rock further on makes a slide, and all else,
        // no ice beside the walker or no rock ahead, ends in a fall.
        if (Map.GetMachineTIleCurrentItemByPoint(next) is { landing: true })
        {
            yield return Bump(next, step);
        }
        else if (Ice.TileAt(next) is not null && Map.GetMoveEndPos(_cell, next) is { } slide)
        {
            Cell rock = slide.GetLandPos();
            _cell = slide.GetParkPos();
            _slides++;
            // The step onto the next cell is counted by hand and the list adds the rest: three
            // entries give 4 cells, and null gives 1.
            yield return Glide(step, 1 + (slide.GetMovePos()?.Count ?? 0));
            yield return Bump(rock, step);
            Note.Content = $"Slides so far: {_slides}";
        }
        else
        {
            yield return FallOff(step);
        }

        // After a win _isBusy stays set, so taps do nothing until Begin clears it.
        if (_cell == _goal)
            Win();
        else
            _isBusy = false;
    }

    private IEnumerator Glide(Vector3 step, int cells)
    {
        Walker.PlayerRoot!.TweenLocalRotation(new Vector3(0, 0, MathF.CopySign(LeanDegrees, step.X)), SecondsPerCell);
        Vector3 end = Walker.Transform.LocalPosition + step * cells;
        // Only the movement is awaited; leaning and straightening run beside it. Time grows with
        // distance, so four cells take 0.48 seconds at an even pace.
        yield return Walker.Transform.TweenLocalPosition(end, SecondsPerCell * cells).Ease(Ease.Linear);
        Walker.PlayerRoot!.TweenLocalRotation(Vector3.Zero, SecondsPerCell);
    }

    private Tween Bump(Cell rock, Vector3 step)
    {
        MachineAt(rock).TweenShake(0.15f, new Vector3(0.03f, 0, 0), vibrations: 30);
        return Walker.Transform.TweenPunchPosition(step.Unit() * Rebound, 0.2f);
    }

    private IEnumerator FallOff(Vector3 step)
    {
        // Starts at one, so that even a walker with no ice beside it steps off the edge. Each ice
        // cell ahead adds one: two of them give 3, the first place without ice.
        int cells = 1;
        while (Ice.TileAt(CellAt(Ice.CellToLocal(_cell) + step * cells)) is not null)
            cells++;
        yield return Glide(step, cells);
        yield return Walker.Transform.TweenScale(Vector3.Zero, 0.25f).Ease(Ease.InBack);
        yield return Wait.Seconds(0.2f);

        _cell = Start;
        _slides = 0;
        Note.Content = "No rock that way. Once more from the start.";
        Walker.Transform.LocalPosition = Ice.CellToLocal(Start);
        yield return Walker.Transform.TweenScale(_walkerScale, 0.25f).Ease(Ease.OutBack);
    }

    private void Win()
    {
        Note.Content = _slides == FewestSlides ? $"Solved in {_slides} slides: there is no shorter way." : $"Solved in {_slides} slides.";
        Sparks.Play();
        Transform goal = MachineAt(_goal);
        goal.TweenScale(1.3f, 0.4f);
        // This tween animates a colour through a callback, so the id is what ties it to the goal,
        // whose tweens Begin kills.
        Tween.Value(() => 1f, alpha => Map.RefreshColor(_goal, 1, Color.White.WithAlpha(alpha)), 0f, 0.4f).Id(goal);
    }

    private Cell CellAt(Vector3 onIce) => Ice.WorldToCell(Ice.Transform.PointToWorld(onIce));

    private Transform MachineAt(Cell cell) => Map.GetMachineTIleCurrentItemByPoint(cell)!.Transform;
}
