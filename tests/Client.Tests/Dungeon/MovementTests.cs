/*
 * Checks what moves on a dungeon map: pushed stones, rafts and rides that carry the role, flights,
 * bullets and walking npcs. A test places tiles, opens the map, starts a movement by a tap or by
 * running an event directly, and lets it settle. It then looks at positions, at blocked cells,
 * which have to travel with their tile, and at the Notes. The same look is taken after a return,
 * so a movement counts as done only when its result is also in the saved progress.
 */
using Engine.Animation;
using Engine.Scene;
using static DungeonTileEventType;
using Trigger = DungeonTileTriggerType;

namespace Client.Tests;

/// <summary>Each movement is checked when it has ended, and again after leaving the map and coming back.</summary>
public sealed class MovementTests : DungeonTest
{
    /// <summary>
    /// On the role's way to the right along row 2, so what is pushed from here slides along that
    /// row.
    /// </summary>
    private static readonly CellPos Ahead = new(2, 2);

    /// <summary>
    /// The virtual tile hears of each tile that has changed its place, which puts a "moved" into
    /// the Notes of the tests below. Steps of npcs do not raise this trigger.
    /// </summary>
    public MovementTests() => PutVirtual(On(Trigger.TILE_POS_CHANGE, Note("moved")));

    /// <summary>
    /// With 0 there is no limit, and the stone slides from column 2 until the blocked 6,2 stops it
    /// at 5. With 2 it ends at 4. The role follows to the cell behind it.
    /// </summary>
    [Theory]
    [InlineData(0, 5)]
    [InlineData(2, 4)]
    public void A_pushed_stone_takes_its_blocked_cell_along(int mostCells, int column)
    {
        PutBlocking(Ahead, On(Trigger.ROLE_REACH_NEIGHBOR, Event(PUSH_TILE_TO_DEST, l0: mostCells, l1: 11)));
        Block("6,2");
        Open();

        Tap(Ahead);
        // Taps are shut off at once, so no second walk can start while the stone slides.
        Assert.False(Map.ClickEnabled);
        AssertNowAndAfterReturning(() =>
        {
            AssertRoleOn(At(column - 1, 2));
            AssertMoved(Ahead, At(column, 2));
            // Just the stone's new cell and the wall are blocked: the cell it came from has
            // opened.
            Assert.Equal([At(column, 2), At(6, 2)], Yard.Where(cell => !Grid.IsWalkable(cell)));
            Assert.Equal(["moved"], Notes);
        });
    }

    [Fact]
    public void A_stone_that_is_pushed_away_for_good_leaves_no_wall()
    {
        // The stone is gone after two cells, and with it the block on its first and on its last
        // cell.
        PutBlocking(Ahead, On(Trigger.ROLE_REACH_NEIGHBOR, Event(PUSH_TILE_TO_DEST, s2: "RemoveAfterComplete", l0: 2, l1: 1)));
        Open();

        Tap(Ahead);
        AssertNowAndAfterReturning(() =>
        {
            AssertRoleOn(At(3, 2));
            Assert.DoesNotContain(Yard, cell => Map.GetTileByPos(cell) != null || !Grid.IsWalkable(cell));
        });
    }

    /// <summary>
    /// The raft drifts over blocked cells and stops before the ground changes: on 5,2, with the
    /// role put ashore on 6,2. Without water it cannot drift at all, but still sets the role over
    /// to 3,2.
    /// </summary>
    [Theory]
    [InlineData("3,2 4,2 5,2", 5, 6)]
    [InlineData("", 2, 3)]
    public void A_raft_carries_the_role_to_the_other_bank(string water, int raft, int bank)
    {
        PutBlocking(Ahead);
        Block(water);
        Open();

        Assert.True(Run(Ahead, Event(DRIFT_ROLE_TO_DEST, l1: 1)));
        // Half a second to get on, 0.35 for each cell and half a second to get off. Three cells
        // take 2.05 seconds, none takes 1.
        Assert.Equal(0.5 + 0.35 * (raft - 2) + 0.5, SecondsUntil(() => Map.ClickEnabled), 0.1);
        AssertNowAndAfterReturning(() =>
        {
            AssertRoleOn(At(bank, 2));
            AssertMoved(Ahead, At(raft, 2));
        });
    }

    /// <summary>
    /// FirstValid skips 9,9, to which no way leads. The role gets off on the target, while the
    /// carrier stops one cell before it: at 4 for a target at 5, and at 2, where it began, for 3.
    /// Without "Stay" the carrier is gone afterwards.
    /// </summary>
    [Theory]
    [InlineData("FirstValid", "9,9 5,2", "Stay", 5, 4)]
    [InlineData("Random", "5,2", "", 5, null)]
    [InlineData("", "3,2", "Stay", 3, 2)]
    public void A_ride_follows_a_path_and_shows_the_role_again(string script, string cells, string afterwards, int bank, int? carrier)
    {
        PutBlocking(Ahead);
        Open();

        Assert.True(Run(Ahead, Event(CARRY_ROLE_TO_RANDOM_DEST, script, Water, s2: afterwards, cells: cells)));
        AssertNowAndAfterReturning(() =>
        {
            AssertRoleOn(At(bank, 2));
            // SingleOrDefault also fails if a second tile turns up, such as a carrier left behind
            // at the start.
            Assert.Equal(carrier, Yard.Select(Map.GetTileByPos).SingleOrDefault(tile => tile != null)?.Pos.x);
        });
    }

    [Fact]
    public void A_movement_that_finds_no_way_ends_its_list_and_moves_nothing()
    {
        PutBlocking(Ahead);
        PutBlocking(At(5, 5));
        Open();

        // False tells the caller that the list ended here. The four attempts give one tip between
        // them and must leave taps enabled.
        Assert.False(Run(Ahead, Event(DRIFT_ROLE_TO_DEST, s0: "CustomMap", s1: "_nowhere")));
        Assert.False(Run(At(5, 5), Event(PUSH_TILE_TO_DEST, l1: 1)));
        Assert.False(Run(Ahead, Event(BULLET, at: At(5, 5))));
        Assert.False(Run(Ahead, Event(CARRY_ROLE_TO_RANDOM_DEST, "Random", Water, cells: "9,9")));
        Assert.Equal(["no ride"], Tips);
        Assert.True(Map.ClickEnabled);

        // An empty path is a ride to nowhere: the role has to stay where it is and become free
        // again.
        Map.CarryRoleAndDriftTo(Map.GetTileByPos(Ahead)!, [], Event(NONE), true, false, true, 1);
        AssertNowAndAfterReturning(() => AssertRoleOn(Start));
    }

    [Theory]
    [InlineData(ROLE_POS_CHANGE, "", "", false)]
    [InlineData(ROLE_POS_CHANGE, "Fly", "", false)]
    [InlineData(ROLE_POS_CHANGE, "Fly", "", true)]
    [InlineData(CHANGE_TILE_POS, "Directly", "[Role]", false)]
    [InlineData(CHANGE_TILE_POS, "Fly", "[Role]", true)]
    public void A_cell_that_sends_the_role_away_ends_its_walk(DungeonTileEventType type, string script, string who, bool hasCarrier)
    {
        Template.FogDispelRadius = 2;
        // The events share one set of arguments: a role event goes to the cell in "at", a tile
        // event takes its target from the list of cells.
        DungeonTile pad = Put(Ahead, On(Trigger.ROLE_WALK_THROUGH, Event(type, script, who, f0: 1, at: At(7, 4), cells: "2,2 7,4")));
        if (hasCarrier)
            WithAnimator(pad);
        Open();

        Tap(At(3, 2));
        StepUntil(() => Role.CurrentCellPos != Start);
        // A carrier with an animator shows the flight itself, so the figure is hidden for that
        // time; without one the figure stays visible.
        Assert.Equal(!hasCarrier, Figure.Owner.Active);
        AssertNowAndAfterReturning(() =>
        {
            AssertRoleOn(At(7, 4));
            // 8,5 is two steps from 7,4, within the radius of 2, so arriving by such a move clears
            // the fog as walking does.
            Assert.True(Fog.GetWarFogCellState(At(8, 5)));
        });
    }

    [Theory]
    [InlineData("", false)]
    [InlineData("Fly", false)]
    [InlineData("Fly", true)]
    public void A_cell_may_send_away_whoever_leaves_it(string script, bool hasCarrier)
    {
        DungeonTile trap = Put(Start, On(Trigger.ROLE_LEAVE, Event(ROLE_POS_CHANGE, script, f0: 1, at: At(7, 4))));
        if (hasCarrier)
            WithAnimator(trap);
        Open();

        Tap(Ahead);
        Settle();
        // The walk to 2,2 was begun but is dropped: the leaving cell has the last word.
        AssertRoleOn(At(7, 4));
        Tap(At(6, 4));
        Settle();
        AssertRoleOn(At(6, 4));

        // A script that moves the role decides where it goes, whatever the cell wants.
        Role.MoveToDirectly(Start);
        Role.MoveToDirectly(At(4, 4));
        Settle();
        // The leave trigger fires here as well. An immediate move gives way to the script's
        // target, but a carrier's flight lasts a second and lands after the script's move.
        AssertRoleOn(hasCarrier ? At(7, 4) : At(4, 4));
    }

    [Fact]
    public void No_cell_is_entered_while_the_role_is_in_the_air()
    {
        WithAnimator(Put(At(4, 2), On(Trigger.USER_CLICK, Event(ROLE_POS_CHANGE, "Fly", f0: 2, at: At(7, 4)))));
        Open();
        // Added after opening, so entering the start cell is not noted. The empty list below
        // covers the cells flown over and the landing cell too.
        Role.OnPosWalkThrough.Add(cell => Notes.Add($"{cell}"));

        Tap(At(4, 2));
        Settle();
        AssertRoleOn(At(7, 4));
        Assert.Empty(Notes);
    }

    [Theory]
    [InlineData("[Self]")]
    [InlineData("[Auto]")]
    [InlineData("[SelfPatrolNext]")]
    public void A_flown_tile_takes_its_blocked_cell_along(string who)
    {
        WithAnimator(PutBlocking(Ahead));
        Open();

        // The list begins with the tile's own cell, so the three ways of choosing all lead to 6,4.
        Run(Ahead, Event(CHANGE_TILE_POS, "Fly", who, f0: 0.5f, f1: 1, at: Ahead, cells: "2,2 6,4"));
        // The trigger comes when the whole flight is over: f0 and f1 together, 0.5 + 1 seconds.
        Assert.Equal(1.5, SecondsUntil(() => Notes.Count > 0), 0.1);
        AssertNowAndAfterReturning(() =>
        {
            AssertMoved(Ahead, At(6, 4));
            // The visible object has to end up where the map says the tile is, not just the entry
            // in the map.
            AssertStandsOn(Map.GetTileByPos(At(6, 4))!.StateChangeControll!, At(6, 4));
            Assert.Equal([At(6, 4)], Yard.Where(cell => !Grid.IsWalkable(cell)));
        });
    }

    [Fact]
    public void What_looks_for_a_free_cell_leaves_out_those_that_others_are_bound_for()
    {
        WithAnimator(PutBlocking(Ahead));
        WithAnimator(Put(At(2, 3)));
        Put(At(2, 4));
        Put(At(5, 5));
        Open();

        // All four movements start before one of them has ended, so no target is occupied yet. The
        // walker claims 7,5; the first flight therefore takes 6,4, the second 7,4, and the tile
        // that moves at once is left with 8,4.
        Map.MoveTileToDestByPath(Map.GetTileByPos(At(5, 5))!, Cells("5,5 6,5 7,5"), 0, false, false, null);
        Run(Ahead, Event(CHANGE_TILE_POS, "Fly", "[Self]", f0: 0.5f, cells: "7,5 6,4 7,4"));
        Run(At(2, 3), Event(CHANGE_TILE_POS, "Fly", "[Self]", f0: 1, cells: "7,5 6,4 7,4"));
        Run(At(2, 4), Event(CHANGE_TILE_POS, "", "[Self]", cells: "7,5 6,4 7,4 8,4"));
        AssertNowAndAfterReturning(() =>
        {
            AssertMoved(At(5, 5), At(7, 5));
            AssertMoved(Ahead, At(6, 4));
            AssertMoved(At(2, 3), At(7, 4));
            AssertMoved(At(2, 4), At(8, 4));
        });
    }

    [Fact]
    public void A_tile_walks_a_path_and_reports_after_the_map_has_heard_of_it()
    {
        Put(Ahead);
        Open();

        Map.MoveTileToDestByPath(Map.GetTileByPos(Ahead)!, Cells("2,2 2,3 3,3"), 0, false, false, () => Notes.Add("done"));
        AssertNowAndAfterReturning(() => AssertMoved(Ahead, At(3, 3)));
        // The trigger comes before the callback, so a callback already finds the map up to date.
        // Nothing is added by the return.
        Assert.Equal(["moved", "done"], Notes);
    }

    /// <summary>
    /// The aim gives the direction, not the end: aimed at 3,2 the bullet flies on to 6,2. Mode 1
    /// goes by the tiles' own tags, and an empty tag fits the first tile, 4. Mode 2 passes it and
    /// takes the npc on 5, and mode 3 finds that npc by its tag. A tag that nothing carries removes
    /// nothing.
    /// </summary>
    [Theory]
    [InlineData("Archer", 3, 1, "thorn", 6)]
    [InlineData("Archer", 3, 1, "", 4)]
    [InlineData("Archer", 3, 2, "", 5)]
    [InlineData("Archer", 3, 1, "ghost", 0)]
    [InlineData("TraceMissile", 5, 3, "rat", 5)]
    public void A_bullet_removes_the_first_target_on_its_way(string script, int aim, int mode, string tag, int hit)
    {
        // A hidden child of the shooting tile, which provides the look of the bullet.
        Child(PutBlocking(Ahead), "Bullet").Active = false;
        Put(At(4, 2), On(Trigger.TILE_REMOVE, Note("4"))).StringTag = "grass;";
        DungeonTile rat = Put(At(5, 2), On(Trigger.TILE_REMOVE, Note("5")));
        rat.StringTag = "beast;";
        rat.Owner.Add<DungeonNpcEntity>().StringTag = "rat;";
        PutBlocking(At(6, 2), On(Trigger.TILE_REMOVE, Note("6"))).StringTag = "bush;thorn;";
        Open();

        Run(Ahead, Event(BULLET, script, s2: tag, l0: mode, l1: 1, at: At(aim, 2)));
        // The bullet in flight hangs under a root of its own and must be gone from there
        // afterwards, hit or not.
        Assert.NotNull(Map.DynamicObjectRoot!.FindChild("Bullet"));
        AssertNowAndAfterReturning(() =>
        {
            // The removal is noted before "moved", which also comes when nothing was hit.
            Assert.Equal(hit == 0 ? ["moved"] : [$"{hit}", "moved"], Notes);
            Assert.All([4, 5, 6], x => Assert.Equal(x == hit, Map.GetTileByPos(At(x, 2)) == null));
            // The tile on 6,2 blocks its cell, so removing it has to open the ground.
            Assert.Equal(hit == 6, Grid.IsWalkable(At(6, 2)));
            Assert.Null(Map.DynamicObjectRoot!.FindChild("Bullet"));
        });
    }

    [Theory]
    [InlineData(ROLE_POS_CHANGE, "Fly", "Flying=1 FlyStart=1 FlyAngle=90 > FlyStart=1 FlyAngle=90 FlyEnd=1 DoHide=1")]
    [InlineData(PUSH_TILE_TO_DEST, "", "Drifting=1 DriftDir=1 DriftInt=11 > DriftDir=1 DriftInt=11")]
    [InlineData(CARRY_ROLE_TO_RANDOM_DEST, "",
        "Drifting=1 DriftDir=1 DriftInt=11 > Drifting=1 DriftDir=2 DriftInt=21 > DriftDir=2 DriftInt=21")]
    [InlineData(BULLET, "TraceMissile",
        "Drifting=1 DriftDir=1 DriftInt=11 > Drifting=1 DriftDir=2 DriftInt=21 > DriftDir=2 DriftInt=21 BulletHit=1")]
    public void What_moves_tells_its_animator_how(DungeonTileEventType type, string script, string told)
    {
        string[] names = ["Flying", "FlyStart", "FlyAngle", "FlyEnd", "DoHide", "Drifting", "DriftDir", "DriftInt", "BulletHit"];
        WithAnimator(Put(Ahead)).StateChangeControll!.Name = "Bullet";
        // With these two blocked, the one shortest way from 2,2 to 4,4 is 3,2 3,3 4,4: one step in
        // direction 1, then two in direction 2. The push stops before 4,2 and so never turns.
        Block("2,3 4,2");
        Open();
        Animator animator = Map.GetTileByPos(Ahead)!.StateChangeControll!;
        // Declares the parameters by name, so that the values set during the movement can be read
        // back.
        animator.Plan = new() { Parameters = [.. names.Select(name => new AnimatorPlan.Parameter { Name = $"Sys.{name}" })] };

        Run(Ahead, Event(type, script, s2: "Stay", l1: 1, f0: 0.3f, at: At(4, 4), cells: "4,4"));
        // What flies is an object of its own, so its animator has to be watched instead of the one
        // on the tile.
        if (type == BULLET)
            animator = Map.DynamicObjectRoot!.FindChild("Bullet")!.Get<Animator>()!;
        List<string> seen = [];
        // Two seconds at most; it ends earlier when the watched object is destroyed.
        for (int frame = 0; frame < 40 && animator != null; frame++)
        {
            seen.Add(string.Join(' ', from name in names
                                      let value = animator.GetInt($"Sys.{name}")
                                      where value != 0
                                      select $"{name}={value}"));
            Step(1, 0.05);
        }
        // Repeated frames and those with all values at 0 are dropped, which leaves the sequence of
        // settings.
        Assert.Equal(told, string.Join(" > ", seen.Distinct().Where(values => values != "")));
    }

    [Fact]
    public void An_npc_steps_with_its_scripts_own_animation_and_reports_each_step()
    {
        PutBlocking(Ahead).Owner.Add<DungeonNpcEntity>();
        Open();
        DungeonNpcEntity npc = Map.GetTileByPos(Ahead)!.NpcEntity!;
        // One second for each step replaces the usual timing, so the two cells to 4,2 take 2
        // seconds.
        npc.SetFieldObj(DungeonNpcEntity.FIELD_KEY__MOVETWEENERCREATOR, (CellPos _) => Travel.Over(seconds: 1, _ => { }));
        npc.SetFieldObj(DungeonNpcEntity.FIELD_KEY__TILE_POS_CHANGE_CALLBACK, () => Notes.Add($"{npc.Tile!.Pos}"));

        // The npc's own cell is blocked, so without ignoreRoot there would be no path.
        npc.MoveToTarget(At(4, 2), _ => Notes.Add("arrived"), ignoreRoot: true);
        Assert.Equal(2, SecondsUntil(() => Notes.Contains("arrived")), 0.1);
        // When the step is reported, the tile already has its new cell. The last step comes before
        // the arrival.
        Assert.Equal(["3,2", "4,2", "arrived"], Notes);
    }

    [Fact]
    public void An_npc_patrols_leg_after_leg_and_comes_out_of_the_fog()
    {
        Template.FogDispelRadius = 3;
        DungeonTile guard = PutBlocking(At(6, 2));
        guard.InvisibleObjsOnMasking = [Child(guard, "Body")];
        guard.Owner.Add<DungeonNpcEntity>().EntityType = "Guard";
        // Registered through the callback of Open, so that the function is known when the npc is
        // initialized.
        Open(() => Map.RegisterNpcEntityFunction("Guard", "Init", (_, _, npc) =>
        {
            // The second leg starts from within the arrival of the first, when that movement has
            // to be fully closed.
            npc.MoveToTarget(At(5, 2), _ => npc.MoveToTarget(At(3, 2), _ => Notes.Add("arrived"), true), true);
            return true;
        }));

        AssertNowAndAfterReturning(() =>
        {
            Assert.Equal(["arrived"], Notes);
            AssertMoved(At(6, 2), At(3, 2));
            // The body belongs to the objects that fog hides; it must be shown once the guard
            // stands on a clear cell.
            Assert.True(Map.GetTileByPos(At(3, 2))!.InvisibleObjsOnMasking[0]!.Active);
            Assert.Equal([At(3, 2)], Yard.Where(cell => !Grid.IsWalkable(cell)));
        });
    }

    [Fact]
    public void After_any_overlap_the_map_takes_taps_and_the_role_is_seen()
    {
        // Removing the crane, leaving one of the first ten cells and one arrival below all throw,
        // so failures fall into the middle of movements.
        Child(WithAnimator(Put(At(8, 1), On(Trigger.TILE_REMOVE, Throw()))), "Bullet");
        Put(At(8, 5));
        Put(At(5, 5));
        Array.ForEach(Yard[..10], cell => Put(cell, On(Trigger.ROLE_LEAVE, Throw())));
        Open();
        var random = new Random(3);
        DungeonTile crane = Map.GetTileByPos(At(8, 1))!;
        DungeonTile raft = Map.GetTileByPos(At(5, 5))!;
        // Leaves out the last five cells of the yard.
        CellPos Anywhere() => Yard[random.Next(Yard.Length - 5)];
        float AWhile() => random.NextSingle() * 2;
        Action[] happenings =
        [
            () => Map.DoDungeonEvent(crane, [Event(ROLE_POS_CHANGE, "Fly", f0: AWhile(), at: Anywhere())]),
            () => Map.DoDungeonEvent(crane, [Event(CHANGE_TILE_POS, "Fly", f0: AWhile(), at: At(8, 5), cells: "8,4")]),
            () => Map.DoDungeonEvent(crane, [Event(CHANGE_TILE_POS, "Fly", f0: AWhile(), at: At(8, 4), cells: "8,5")]),
            () => Map.DoDungeonEvent(crane, [Event(BULLET, "TraceMissile", l1: 1, at: Anywhere())]),
            () => Map.DoDungeonEvent(crane, [Event(CAMERA_ANIMATION, f0: AWhile(), cells: "8,5 1,1"), Throw()]),
            () => Map.CarryRoleAndWalkTo(raft, Grid.FindPathBetween(raft.Pos, Anywhere(), true), Event(NONE), true, false, true, 1),
            () => Map.NavigateRoleToCell(Anywhere(), () => throw new InvalidOperationException("The script is broken.")),
            () => Engine.Tweening.Tween.After(AWhile(), Map.HoldClicks().Dispose),
            () =>
            {
                // Hides the map for a while in the middle of whatever is going on and shows it
                // again.
                Map.ClickEnabled = false;
                Map.Owner.Active = false;
                Pass(AWhile(), longestFrame: 0.1);
                Map.Owner.Active = true;
                Map.ClickEnabled = true;
            },
        ];

        for (int round = 0; round < 40; round++)
        {
            for (int i = 0; i < 4; i++)
            {
                happenings[random.Next(happenings.Length)]();
                // Up to 0.35 seconds, shorter than many of the movements, so the next happening
                // often falls into the last one.
                Step(random.Next(8), 0.05);
            }
            Settle();
            // Where the role ends is left to chance; its figure just has to be visible on the cell
            // the map names.
            AssertRoleOn(Role.CurrentCellPos);
            // The camera must be back under the player's control: no hold, pause or animation may
            // leave it switched off.
            Assert.True(Map.MapCamera is { Enable: true, RoleFollowingTemp: false, TouchScript.TouchEnable: true });

            // Picks a cell other than the current one, so that the tap needs a real walk.
            CellPos target = Role.CurrentCellPos == At(3, 3) ? At(4, 3) : At(3, 3);
            Tap(target);
            Settle();
            AssertRoleOn(target);
        }
        // Without a single error the scripts would never have failed, and the rounds would have
        // shown little.
        Assert.NotEqual(0, TakeErrors("The script is broken"));
    }

    /// <summary>
    /// Runs the same checks twice, before and after a return. They must hold unchanged both times,
    /// so Notes compared in them also prove that the return replays nothing.
    /// </summary>
    private void AssertNowAndAfterReturning(Action assert)
    {
        Settle();
        assert();
        Reenter();
        assert();
    }
}
