/*
 * Plays the movements that events start, each as a routine that StartMovement launches. A routine
 * first takes its holds on input, camera, role or landing cell, then yields to Fly for one
 * straight flight or to Drift for a path of cells, and writes the result through LandRole,
 * LandTile and MoveWalkability before SaveProgress. Except for the role's flight, a routine that
 * has run to its end raises TILE_POS_CHANGE after its holds are released, so the triggers find
 * input free and the map up to date.
 */
using System.Collections;
using System.Numerics;
using Engine;
using Engine.Animation;
using Engine.Routines;
using Engine.Scene;
using Engine.Tweening;
using static DungeonAnimatorNames;

// Flights, pushes, rides and bullets. Each plays first and changes the map only at its end, all at once, so that a map which is
// left meanwhile is saved as it was before. What a movement takes from the player it holds in a `using`, which ends however it ends.
public partial class DungeonMapController
{
    /// <summary>
    /// Seconds for each cell where an event or a caller gives none.
    /// </summary>
    private const float StepSeconds = 0.35f;
    private const float BulletStepSeconds = 0.2f;
    private const float BulletHitSeconds = 1.5f;
    private const float BulletSortingOffset = -1_000_000;
    /// <summary>
    /// HitsTiles and HitsNpcs are bits of clearMode: 3 hits both, 0 hits nothing.
    /// </summary>
    private const long HitsTiles = 1;
    private const long HitsNpcs = 2;

    public Vector3 GetWorldPosByCellPos(CellPos cellPos) => _mapAssetsHolder?.TerrainLayer?.CellToWorld(cellPos) ?? default;

    public void CarryRoleAndFlyToDest(
        DungeonTile sourceTile, CellPos sourcePos, CellPos destPos, DungeonTileEvent evt,
        bool cameraFollow, bool hideAfterComplete, bool hideRoleOnDrifting, float time, float fadeOutTime) =>
        StartMovement(DoCarryRoleAndFlyToDest(sourceTile, destPos, cameraFollow, hideAfterComplete, hideRoleOnDrifting, time));

    public void CarryTileAndFlyToDest(
        DungeonTile sourceTile, CellPos sourcePos, CellPos destPos, DungeonTileEvent evt,
        bool cameraFollow, bool hideAfterComplete, bool hideRoleOnDrifting, float time, float waitTime) =>
        StartMovement(
            DoCarryTileAndFlyToDest(sourceTile, sourcePos, destPos, cameraFollow, hideAfterComplete, hideRoleOnDrifting, time, waitTime));

    public void PushCellToDest(
        GTileMap tileMap, string? mapName, DungeonTile sourceTile, List<CellPos> resultPath, DungeonTileEvent evt,
        bool cameraFollow, bool removeAfterComplete, bool hideRoleOnDrifting, int direction) =>
        StartMovement(
            DoPushCellToDest(tileMap, mapName, sourceTile, resultPath, evt, cameraFollow, removeAfterComplete, hideRoleOnDrifting));

    public void CarryRoleAndDriftTo(
        DungeonTile sourceTile, List<CellPos> resultPath, DungeonTileEvent evt,
        bool cameraFollow, bool removeAfterComplete, bool hideRoleOnDrifting, int direction) =>
        StartMovement(DoCarryRoleAndDriftTo(sourceTile, resultPath, evt, cameraFollow, removeAfterComplete, hideRoleOnDrifting));

    /// <summary>
    /// Shares its routine with CarryRoleAndDriftTo, so a change there alters both movements.
    /// </summary>
    public void CarryRoleAndWalkTo(
        DungeonTile sourceTile, List<CellPos> resultPath, DungeonTileEvent evt,
        bool cameraFollow, bool removeAfterComplete, bool hideRoleOnDrifting, int direction) =>
        StartMovement(DoCarryRoleAndDriftTo(sourceTile, resultPath, evt, cameraFollow, removeAfterComplete, hideRoleOnDrifting));

    public void MoveTileToDestByPath(
        DungeonTile sourceTile, List<CellPos> resultPath, float unitTime,
        bool cameraFollow, bool removeAfterComplete, Action? onComplete) =>
        StartMovement(DoMoveTileToDestByPath(sourceTile, resultPath, unitTime, cameraFollow, removeAfterComplete, onComplete));

    public void LaunchBulletAndClear(
        DungeonTile sourceTile, List<CellPos> resultPath, DungeonTileEvent evt, long clearMode, string? clearTag, bool cameraFollow) =>
        StartMovement(DoLaunchBulletAndClear(sourceTile, resultPath, evt, clearMode, clearTag, cameraFollow));

    /// <summary>
    /// Zero, negative and NaN all fall back to the usual time: a Float0 of 0 gives a drift 0.35
    /// seconds for each cell.
    /// </summary>
    private static float SecondsOr(float seconds, float usual) => seconds > float.Epsilon ? seconds : usual;

    private static bool IsTarget(DungeonTile? tile, long clearMode, string? clearTag)
    {
        bool isTile = (clearMode & HitsTiles) != 0 && tile != null && Fits(tile.StringTag);
        bool isNpc = (clearMode & HitsNpcs) != 0 && tile?.NpcEntity is { } npc && Fits(npc.StringTag);
        return isTile || isNpc;

        // An empty clearTag hits everything, and what carries no tags is hit by any clearTag.
        // Otherwise the tag must be closed by a semicolon: the tags "a;b" fit a, but not b.
        bool Fits(string tags) => string.IsNullOrEmpty(clearTag) || string.IsNullOrEmpty(tags) || tags.Contains(clearTag + ";");
    }

    /// <summary>
    /// The bullet hangs below the shooter itself or beside it, in a parent whose name has the "x|y"
    /// form of a cell. Null means that nothing can be shot.
    /// </summary>
    private static Transform? BulletOf(DungeonTile shooter) =>
        shooter.Transform.FindChild("Bullet")
            ?? (shooter.Transform.Parent is { } cell && cell.Name.Contains('|') ? cell.FindChild("Bullet") : null);

    private void StartMovement(IEnumerator movement)
    {
        // On a closed map the movement is dropped whole. An iterator runs nothing before its first
        // step, so no hold has been taken yet and no completion callback is called.
        if (!IsOpen)
            return;
        // The dip writes the places of tile and role in every frame and would fight with the
        // movement.
        KillLastSinkTween(complete: true);
        StartRoutine(movement);
    }

    private IEnumerator DoCarryRoleAndFlyToDest(
        DungeonTile source, CellPos destination, bool cameraFollow, bool hideAfterComplete, bool hideRole, float seconds)
    {
        // A using accepts null, so the optional holds need no branches. They end in reverse order,
        // input last.
        using (HoldInput(cameraFollow))
        using (_roleController.HoldCarried())
        using (hideRole ? _roleController.HoldHidden() : null)
        {
            // Fly needs the animator of the source. Without one the role is set down at the
            // destination at once, with no flight.
            if (source.GetMainStateChangeControl() != null)
            {
                _roleController.TriggerRoleLeave();
                yield return Fly(source, _roleController.CurrentCellPos, destination, seconds, hideAfterComplete, CarryRole);
                LandRole(destination);
                SaveProgress(sync: true);
            }
            else
            {
                _roleController.MoveToDirectly(destination);
                _mapWarFogManager?.DoOnRoleWalkThrough(destination);
                if (cameraFollow)
                    _dungeonMapCamera.WaitFollowRoleOnce();
            }
        }
        // Comes after the holds, when the role is neither carried nor hidden any more.
        _roleController.PlayIdleAnimation();
    }

    private IEnumerator DoCarryTileAndFlyToDest(
        DungeonTile source, CellPos start, CellPos destination, bool cameraFollow, bool hideAfterComplete,
        bool hideTile, float seconds, float waitTime)
    {
        // Without a tile at the start nothing is held, moved or announced.
        if (GetTileByPos(start) is not { } tile)
            yield break;

        using (HoldInput(followsRole: false))
        using (HoldLanding(destination))
        using (_dungeonMapCamera.HoldDisabled())
        {
            // Read before the flight and handed to the destination later, when the start has
            // already been set walkable.
            bool sourceWalkable = _tileMap!.IsWalkable(start);
            _dungeonMapCamera.StopRoleFollowingTemp();
            if (hideTile)
                tile.Owner.Active = false;
            if (source.GetMainStateChangeControl() != null)
                yield return Fly(source, start, destination, seconds, hideAfterComplete, Carry);

            using (_clientExtraDataChangeManager.HoldBatch())
            {
                // Has to come before LandTile, because it takes the cell to be freed from
                // tile.Pos, which the landing changes.
                MoveWalkability(tile, DefaultLayer, destination, sourceWalkable, remove: false);
                LandTile(tile, destination, resetTransform: true, remove: false);
                _mapWarFogManager?.DoOnRoleWalkThrough(destination);
                SaveProgress(sync: true);
            }
            if (hideTile)
                tile.Owner.Active = true;
            // Still inside the holds, so the player cannot act until the wait is over.
            if (waitTime > float.Epsilon)
                yield return Wait.Seconds(waitTime);
        }
        // Only now is the camera no longer disabled and able to go back to the role.
        if (cameraFollow)
            _dungeonMapCamera.FollowRoleOnce();
        yield return null;
        TriggerEvent(DungeonTileTriggerType.TILE_POS_CHANGE);

        void Carry(Vector3 place)
        {
            tile.Transform.LocalPosition = place + Travel.InFront;
            // The camera's own following is off during the flight, so it is led along with the
            // tile from here.
            _dungeonMapCamera.LoopAtPositionOnce(place, animate: true, killLast: false);
        }
    }

    private IEnumerator DoPushCellToDest(
        GTileMap grid, string? layer, DungeonTile source, List<CellPos> path, DungeonTileEvent evt,
        bool cameraFollow, bool remove, bool hideRole)
    {
        using (HoldInput(cameraFollow))
        using (_roleController.HoldCarried())
        using (hideRole ? _roleController.HoldHidden() : null)
        {
            DungeonTile tile = source.Main;
            bool sourceWalkable = grid.IsWalkable(tile.Pos);
            // The path must begin with the role's cell, followed by the tile's. If the caller left
            // the role out, it is put in front, which changes the caller's list.
            if (path.Count == 0 || path[0] != _roleController.CurrentCellPos)
                path.Insert(0, _roleController.CurrentCellPos);
            // Two cells are only role and tile, with nowhere to push to.
            if (path.Count > 2)
            {
                using LandingHold landing = HoldLanding(path[^1]);
                _roleController.TriggerRoleLeave();
                // The role follows one cell behind. On the path A, B, C, D the tile goes from B to
                // D in two steps while the role goes from A to C, which is path[^2].
                yield return Drift(source.StateChangeControll, path[1], path[2..], SecondsOr(evt.Float0, StepSeconds), (step, share) =>
                {
                    tile.Transform.LocalPosition = Between(path[step + 1], path[step + 2], share);
                    _roleController.SetCurrentLocalPosition(Between(path[step], path[step + 1], share));
                });

                using IDisposable batch = _clientExtraDataChangeManager.HoldBatch();
                MoveWalkability(tile, layer, path[^1], sourceWalkable, remove);
                LandTile(tile, path[^1], resetTransform: false, remove);
                LandRole(path[^2]);
                SaveProgress(sync: true);
                _roleController.PlayIdleAnimation();
            }
        }
        TriggerEvent(DungeonTileTriggerType.TILE_POS_CHANGE);
    }

    private IEnumerator DoCarryRoleAndDriftTo(
        DungeonTile source, List<CellPos> path, DungeonTileEvent evt, bool cameraFollow, bool remove, bool hideRole)
    {
        using (HoldInput(cameraFollow))
        using (_roleController.HoldCarried())
        {
            DungeonTile tile = source.Main;
            // The role hops onto the tile first; it is the tile's cell, not the role's, from which
            // the drift starts.
            yield return _roleController.CreateJumpTweener(tile.Pos);

            Travel.DropStart(path, tile.Pos);
            // The last cell is for the role alone. On B, C, D the tile drifts to B and C, and the
            // role hops off to D. With D alone the tile stays where it is and the role only hops
            // across.
            if (path is [.. var stops, var lastPos])
            {
                using LandingHold landing = HoldLanding(stops.Count > 0 ? stops[^1] : tile.Pos);
                _roleController.TriggerRoleLeave();
                // The role is hidden for the drift only; both hops are seen.
                using (hideRole ? _roleController.HoldHidden() : null)
                    yield return Drift(source.StateChangeControll, tile.Pos, stops, SecondsOr(evt.Float0, StepSeconds), Carry);

                using (_clientExtraDataChangeManager.HoldBatch())
                {
                    if (stops.Count > 0)
                        LandTile(tile, stops[^1], resetTransform: false, remove);
                    // The role counts as arrived, and is saved so, before its last hop is played.
                    // Leaving the map during the hop loses nothing.
                    LandRole(lastPos);
                    SaveProgress(sync: true);
                }
                yield return _roleController.CreateJumpTweener(lastPos);

                void Carry(int step, float share)
                {
                    // tile.Pos keeps the starting cell during the whole drift, since only LandTile
                    // changes it. The first step can therefore begin from it.
                    tile.Transform.LocalPosition = Between(step == 0 ? tile.Pos : stops[step - 1], stops[step], share);
                    CarryRole(tile.Transform.LocalPosition);
                }
            }
        }
        TriggerEvent(DungeonTileTriggerType.TILE_POS_CHANGE);
    }

    private IEnumerator DoMoveTileToDestByPath(
        DungeonTile source, List<CellPos> path, float unitTime, bool cameraFollow, bool remove, Action? onComplete)
    {
        using (HoldInput(cameraFollow))
        {
            DungeonTile tile = source.Main;
            Travel.DropStart(path, tile.Pos);
            if (path.Count > 1)
            {
                using LandingHold landing = HoldLanding(path[^1]);
                yield return Drift(source.StateChangeControll, tile.Pos, path, SecondsOr(unitTime, StepSeconds), (step, share) =>
                    tile.Transform.LocalPosition = Between(step == 0 ? tile.Pos : path[step - 1], path[step], share));
                LandTile(tile, path[^1], resetTransform: false, remove);
                SaveProgress(sync: true);
            }
        }
        TriggerEvent(DungeonTileTriggerType.TILE_POS_CHANGE);
        // Called after the triggers have run, and also when the path was too short for a move.
        onComplete?.Invoke();
    }

    private IEnumerator DoLaunchBulletAndClear(
        DungeonTile source, List<CellPos> path, DungeonTileEvent evt, long clearMode, string? clearTag, bool cameraFollow)
    {
        using (HoldInput(followsRole: false))
        using (cameraFollow ? _dungeonMapCamera.HoldDisabled() : null)
        {
            Travel.DropStart(path, source.Pos);
            if (BulletOf(source) is { } template && path.Count > 0)
            {
                // The first target on the way stops the bullet. With a hit at index 2, the shot
                // gets the first three cells; without one it flies the whole path.
                int hit = path.FindIndex(cell => IsTarget(GetTileByPos(cell), clearMode, clearTag));
                DungeonTile? target = hit < 0 ? null : GetTileByPos(path[hit]);
                yield return Shoot(template.Owner, source.Pos, hit < 0 ? path : path[..(hit + 1)], evt);

                using IDisposable batch = _clientExtraDataChangeManager.HoldBatch();
                // The target was chosen before the shot and may have left the map while the bullet
                // flew.
                if (target is { IsOnMap: true })
                {
                    // Raised while the tile is still on the map, so that its own triggers can be
                    // found and run before it goes.
                    TriggerCellEvent(target, DungeonTileTriggerType.TILE_REMOVE);
                    ReplaceTile(target.Pos, target, null);
                    ChangeNavLayerState(DefaultLayer, target.Pos, walkable: true);
                }
                SaveProgress(sync: true);
            }
        }
        if (cameraFollow)
            _dungeonMapCamera.FollowRoleOnce();
        TriggerEvent(DungeonTileTriggerType.TILE_POS_CHANGE);
    }

    /// <summary>
    /// Flies a copy of the template, so that the shooter keeps its bullet for the next shot. The
    /// caller waits for the end of the hit animation before it clears the target.
    /// </summary>
    private IEnumerator Shoot(SceneObject template, CellPos start, List<CellPos> path, DungeonTileEvent evt)
    {
        SceneObject bullet = ObjectUtils.InstantiateObjectAndSetToRaw(template, DynamicObjectRoot);
        try
        {
            bullet.Name = template.Name;
            bullet.Transform.LocalScale = new Vector3(1 / MapScale);
            bullet.Transform.LocalPosition = _roleController.GetLocalPositionByCellPos(start);
            bullet.GetOrAdd<AutoSetSortingOrderOffsetHolder>().OffsetY = BulletSortingOffset;
            _sortingOrderScript?.AddObject(bullet);

            Animator? animator = bullet.GetBelow<Animator>(inactive: true);
            yield return Drift(animator, start, path, SecondsOr(evt.Float0, BulletStepSeconds), (step, share) =>
            {
                bullet.Transform.LocalPosition = Between(step == 0 ? start : path[step - 1], path[step], share);

                // A pan that is begun here takes its first step in the next frame, so it must not be killed before.
                if (step > 0)
                    _dungeonMapCamera.LoopAtPositionOnce(bullet.Transform.LocalPosition, animate: true, killLast: false);
            });
            // Played at the end of the path whether or not anything was hit.
            animator?.SetTrigger(BulletHit);
            yield return Wait.Seconds(SecondsOr(evt.Float1, BulletHitSeconds));
        }
        finally
        {
            // The copy must also go when the shot fails on its way, or it would stay on the map.
            Destroy(bullet);
        }
    }

    /// <summary>Flies the object of a tile's root animator from cell to cell, and reports its place on the way.</summary>
    private IEnumerator Fly(DungeonTile source, CellPos start, CellPos end, float seconds, bool hideAfterComplete, Action<Vector3> carry)
    {
        // Callers must have checked that the source has an animator; here it is taken for granted.
        Transform carrier = source.StateChangeControll!.Transform;
        Vector3 way = (Between(start, end, 1) - Between(start, end, 0)).Unit();
        // Rounding can push the product of two unit vectors just past 1, for which Acos gives NaN;
        // the clamp prevents that. The angle lies between 0 and 180 degrees and does not tell left
        // from right.
        float angle = MathF.Acos(Math.Clamp(Vector3.Dot(Transform.Forward, way), -1, 1));
        source.SetRootAnimatorFloat(FlyAngle, float.RadiansToDegrees(angle));
        source.SetRootAnimatorTrigger(FlyStart);
        source.SetRootAnimatorInteger(Flying, 1);
        yield return Travel.Over(seconds, share =>
        {
            // The carrier goes last, and by way of the world: it may hang anywhere, even below what it carries.
            carry(Between(start, end, share));
            carrier.Position = Vector3.Lerp(GetWorldPosByCellPos(start), GetWorldPosByCellPos(end), share);
        }).Id(this);

        source.SetRootAnimatorInteger(Flying, 0);
        // The animator is told to hide before it is told that the flight has ended.
        if (hideAfterComplete)
            source.SetRootAnimatorTrigger(DoHide);
        source.SetRootAnimatorTrigger(FlyEnd);
    }

    /// <summary>Plays one even step into each cell, clears the fog ahead, and tells an animator the direction.</summary>
    /// <param name="show">Gets the number of the step and its progress.</param>
    private IEnumerator Drift(Animator? animator, CellPos start, List<CellPos> cells, float stepSeconds, Action<int, float> show)
    {
        // The steps play one after the other: four cells at 0.35 seconds take 1.4 seconds. Each
        // closure keeps its own step and cell, as a foreach makes new variables in every round.
        // Without an animator the movement plays all the same.
        var steps = new TweenSequence();
        foreach ((int step, CellPos cell) in cells.Index())
        {
            steps.Append(Travel.Over(stepSeconds, share => show(step, share)).OnStart(() =>
            {
                // Done when the step begins, so the fog is gone before the traveller enters the
                // cell.
                _mapWarFogManager?.DoOnRoleWalkThrough(cell);
                Face(step);
            }));
        }

        // The first step begins a frame later, and the animator must not set off in the direction of its last movement.
        if (cells.Count > 0)
            Face(0);
        animator?.SetInt(Drifting, 1);
        yield return steps.Id(this);
        animator?.SetInt(Drifting, 0);

        void Face(int step)
        {
            int direction = _tileMap!.GetDirectionInt(step == 0 ? start : cells[step - 1], cells[step]);
            animator?.SetInt(DriftDir, direction);
            // Packs the direction and the drifting state into one number: direction 3 gives 31.
            animator?.SetInt(DriftInt, direction * 10 + 1);
        }
    }

    /// <summary>
    /// Works in the local places that the role controller gives for cells, and tiles and bullets
    /// use them too, so that all of them line up with the role.
    /// </summary>
    private Vector3 Between(CellPos from, CellPos to, float share) =>
        Vector3.Lerp(_roleController.GetLocalPositionByCellPos(from), _roleController.GetLocalPositionByCellPos(to), share);

    private void CarryRole(Vector3 carrier) => _roleController.SetCurrentLocalPosition(carrier + Travel.InFront);

    /// <summary>
    /// Keeps the role controller, the progress data and the fog in step. It does not save; the
    /// caller does so once everything has landed.
    /// </summary>
    private void LandRole(CellPos cell)
    {
        _roleController.CurrentCellPos = cell;
        _clientExtraDataChangeManager.PushRolePos(cell);
        _mapWarFogManager?.DoOnRoleWalkThrough(cell);
    }

    // A tile may have been removed on its way.
    private void LandTile(DungeonTile tile, CellPos cell, bool resetTransform, bool remove)
    {
        if (!tile.IsOnMap)
            return;
        // The tile is moved first and removed afterwards, so ReplaceTile finds it at the
        // destination.
        MoveTile(tile, cell, resetTransform);
        tile.SavePos(_clientExtraDataChangeManager);
        if (remove)
            ReplaceTile(cell, tile, null);
    }

    private void MoveWalkability(DungeonTile tile, string? layer, CellPos destination, bool sourceWalkable, bool remove)
    {
        if (!tile.IsOnMap)
            return;
        // The cell left behind opens, and the destination takes over what the start was: a
        // blocking tile pushed from A to B frees A and blocks B. A tile that vanishes on arrival
        // leaves the destination as it is.
        ChangeNavLayerState(layer, tile.Pos, walkable: true);
        if (!remove)
            ChangeNavLayerState(layer, destination, sourceWalkable);
    }

    private LandingHold HoldLanding(CellPos cell)
    {
        // Event actions can see through the context which cells are about to be taken while the
        // tile or role is still on its way.
        _eventExecContext.LandingCells.Add(cell);
        return new LandingHold(_eventExecContext.LandingCells, cell);
    }

    private InputHold HoldInput(bool followsRole) =>
        new(HoldClicks(), _touchOperator.HoldTouch(), followsRole ? _dungeonMapCamera.HoldFollowing() : null);

    private readonly record struct LandingHold(List<CellPos> Cells, CellPos Cell) : IDisposable
    {
        /// <summary>
        /// Takes out a single entry, so two movements that head for the same cell each keep their
        /// own.
        /// </summary>
        public void Dispose() => Cells.Remove(Cell);
    }

    private readonly record struct InputHold(IDisposable Clicks, IDisposable Touch, IDisposable? Following) : IDisposable
    {
        public void Dispose()
        {
            // Releases in the reverse order of HoldInput, so taps come back last, when touch and
            // camera are already restored.
            Following?.Dispose();
            Touch.Dispose();
            Clicks.Dispose();
        }
    }
}
