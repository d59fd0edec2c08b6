/*
 * Draws the walk on the map with a popped target mark, a trail of dots and fading footprints.
 * LieOn must come first, since marks are placed through the ground layer that it stores. During a
 * walk the view calls Show in each frame, which compares the present step and target with the last
 * ones drawn and only works when they differ. It calls Hide when the walk ends, and Flash for a
 * tap that starts none.
 */
using Engine.Particles;
using Engine.TileMaps;
using static DungeonMapCommonVariableNames;

/// <summary>
/// The mark on the tapped cell, a dot on each cell of the way there, which goes out underfoot, and the footprints that stay behind.
/// </summary>
public sealed class WayMarks : ScriptComponent
{
    private const float PopScale = 1.3f, PopSeconds = 0.12f, DotInterval = 0.03f, PrintSeconds = 1.5f, FlashSeconds = 0.5f;
    private const int DustCount = 4;

    public Transform target = null!;
    public ParticleSystem dust = null!;

    /// <summary>Hidden. The marks on the map are copies.</summary>
    public SceneObject dot = null!, footprints = null!;

    /// <summary>
    /// The dots that still belong to the way. One that is shrinking has already left, so its cell
    /// can get a new dot meanwhile.
    /// </summary>
    private readonly Dictionary<CellPos, Transform> _dots = [];
    private TileLayer? _ground;
    /// <summary>
    /// What Show drew last. Null between walks, so the first call of the next walk always draws.
    /// </summary>
    private (CellPos From, CellPos To)? _way;

    /// <summary>Makes the marks part of the map, between its ground and its things.</summary>
    public void LieOn(TileLayer ground)
    {
        _ground = ground;
        Transform.SetParent(ground.Transform.Parent, keepWorld: false);
        // Cancels the parent's own scale: under a parent scaled to 2 this becomes 0.5.
        Transform.LocalScale = Vector3.One / ground.Transform.Parent!.LocalScale;
    }

    public void Show(DungeonMapController map)
    {
        CellPos from = map.EventExecContext.NextCell();
        var to = new CellPos(map.GetIntValue(TARGET_TILE_COORD_X), map.GetIntValue(TARGET_TILE_COORD_Y));
        if (_way == (from, to))
            return;

        // A null way differs too, so the first step of a walk also leaves a print.
        if (_way?.From != from)
            Print(map.EventExecContext.RoleController.CurrentCellPos, towards: from);

        // A tap that leads nowhere leaves the walk as it is.
        if (map.GetIntValue(TARGET_TILE_CAN_ARRIVE) != 0)
        {
            // Without this test the target mark would pop again at each hop.
            if (_way?.To != to)
                Pop(to);
            Dot([.. map.EventExecContext.WayTo(to).Where(cell => cell != to)]);
        }
        else
        {
            PutOut(map.EventExecContext.RoleController.CurrentCellPos);
        }
        _way = (from, to);
    }

    /// <summary>Marks a tap that leads to no walk.</summary>
    public void Flash(CellPos cell)
    {
        Pop(cell);
        // The id lets Pop cancel this, or the end of an earlier flash would hide a newer mark.
        Tween.After(FlashSeconds, Hide).Id(this).EndsWith(this);
    }

    public void Hide()
    {
        _way = null;
        target.Owner.Active = false;
        Dot([]);
    }

    public void RaiseDust(CellPos cell)
    {
        dust.Transform.Position = _ground!.CellToWorld(cell);
        dust.Emit(DustCount);
    }

    private void Pop(CellPos cell)
    {
        Tween.KillAllOn(this);
        target.Owner.Active = true;
        target.Position = _ground!.CellToWorld(cell);
        target.LocalScale = new Vector3(PopScale);
        target.TweenScale(1, PopSeconds);
    }

    private void Dot(List<CellPos> cells)
    {
        // Copied first, because PutOut removes from the dictionary that is being read.
        foreach (CellPos passed in _dots.Keys.Except(cells).ToArray())
            PutOut(passed);
        // The index counts new cells only, so the third new dot waits 0.06 seconds however many
        // lie there already.
        foreach (var (index, cell) in cells.Except(_dots.Keys).ToArray().Index())
        {
            Transform mark = Lay(dot, cell);
            mark.LocalScale = Vector3.Zero;
            mark.TweenScale(1, PopSeconds).Ease(Ease.OutBack).Delay(index * DotInterval);
            _dots[cell] = mark;
        }
    }

    private void PutOut(CellPos cell)
    {
        if (!_dots.Remove(cell, out Transform? mark))
            return;
        // Ends growth that is running or still delayed, which would otherwise work against the
        // shrinking.
        Tween.KillAllOn(mark);
        mark.TweenScale(0, PopSeconds).OnComplete(() => Destroy(mark.Owner));
    }

    private void Print(CellPos cell, CellPos towards)
    {
        Transform prints = Lay(footprints, cell);
        Vector3 way = _ground!.CellToLocal(towards) - _ground.CellToLocal(cell);
        // Angles count from the positive x axis, so a step straight up turns the prints by 90
        // degrees.
        prints.LocalEulerAngles = Vector3.UnitZ * float.RadiansToDegrees(MathF.Atan2(way.Y, way.X));
        prints.Get<Graphic>()!.TweenAlpha(0, PrintSeconds).Ease(Ease.InQuad).OnComplete(() => Destroy(prints.Owner));
    }

    private Transform Lay(SceneObject template, CellPos cell)
    {
        SceneObject mark = Copy(template, Transform);
        mark.Active = true;
        mark.Transform.Position = _ground!.CellToWorld(cell);
        return mark.Transform;
    }
}
