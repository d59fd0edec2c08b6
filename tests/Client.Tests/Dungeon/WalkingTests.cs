/*
 * Drives an opened map as a player would, with taps, drags and touches, or by calling
 * NavigateRoleToCell, and checks where the role, the tiles and the view end up. Cells are set up
 * with Put, PutVirtual and Block before Open; their triggers write into Notes, whose order is what
 * many cases compare. Input and walks take effect only as frames pass, so Step, Pass or Settle
 * stands between an action and its check. Two cases stand apart: one sorts drawers without a map,
 * the other measures allocations.
 */
using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Input;
using Engine.Platform;
using Engine.Scene;
using static DungeonMapCommonVariableNames;
using static DungeonTileEventType;
using Trigger = DungeonTileTriggerType;

namespace Client.Tests;

/// <summary>Taps, walks and the view.</summary>
public sealed class WalkingTests : DungeonTest
{
    private static readonly Vector2 Middle = new(667, 375);

    private Vector2 View => Map.MapCamera.CurrentLookAtPosition.To2D();

    [Fact]
    public void A_walk_tells_of_every_cell_and_ends_next_to_a_blocked_target()
    {
        (Trigger Type, string Word)[] happenings =
        [
            (Trigger.USER_CLICK, "tap"), (Trigger.ROLE_LEAVE, "leave"), (Trigger.ROLE_WALK_THROUGH, "enter"),
            (Trigger.ROLE_REACH_NEIGHBOR, "beside"), (Trigger.ROLE_REACH_NEAREST_NODE, "reach"),
        ];
        // Cells 1 to 4 of the role's row note each happening with their own number, so a single
        // string shows both the order and the place.
        for (int x = 1; x <= 4; x++)
            Put(At(x, 2), [.. happenings.Select(what => On(what.Type, Note($"{what.Word}{x}")))]);
        PutVirtual(On(Trigger.ROLE_POS_CHANGE, Note("|")));
        Block("4,2");
        Open();

        Tap(At(4, 2));
        Assert.Equal(At(4, 2), At(Sys(TARGET_TILE_COORD_X), Sys(TARGET_TILE_COORD_Y)));
        Assert.Equal((1, 0, 1), (Sys(TARGET_TILE_CAN_ARRIVE), Sys(TARGET_TILE_IS_NEIGHBOR), Sys(ROLE_MARCHING)));
        Pass(0.25 - FrameSeconds);
        Assert.Equal(100, Figure.PlayerRoot!.LocalPosition.Y, 0.1);
        Settle();
        Tap(At(4, 2));

        // A bar marks a change of position. The role goes from 1 to 3, yet the blocked cell 4 is
        // told of enter and reach, as it was the target. Tapped again from next door, it gets
        // beside and reach without any leave or enter.
        Assert.Equal("| tap4 leave1 enter2 | leave2 enter3 enter4 reach4 | tap4 beside4 reach4 |", string.Join(' ', Notes));
        AssertRoleOn(At(3, 2));
        Assert.Equal(0, Sys(ROLE_MARCHING));
    }

    [Fact]
    public void Taps_that_lead_nowhere_leave_the_role_standing()
    {
        // From cell 1,2 a radius of 4 leaves 5,2 in sight and 7,2 under the fog. The wall in
        // column 3 then cuts off 5,2.
        Template.FogDispelRadius = 4;
        Put(At(2, 2), On(Trigger.USER_CLICK, Event(STOP_EVENT_EXECUTION)));
        Put(At(7, 2), On(Trigger.USER_CLICK, Note("under the fog")));
        Block("3,1 3,2 3,3 3,4 3,5");
        Open();

        // In this order 2,2 stops its own click, 7,2 brings the tip about fog, 5,2 the one about
        // no way, and 0,2 brings none.
        Cells("2,2 7,2 5,2 0,2").ForEach(Tap);
        // A pointer that moves 15.5 between press and release makes no tap; the 15 further down
        // still does.
        Click(PointOf(At(1, 3)), PointOf(At(1, 3)) + new Vector2(15.5f, 0));
        Map.ClickEnabled = true;
        // A tap 0.4 seconds after ClickEnabled was set is still ignored, although the same cell is
        // reached later on.
        Pass(0.4);
        Tap(At(1, 3));
        Settle();
        AssertRoleOn(Start);
        Assert.Equal(["fog", "no way"], Tips);
        Assert.Empty(Notes);

        // Whole coordinates keep the distance at exactly 15; fractions could round it to slightly
        // more and spoil the tap.
        Vector2 point = Vector2.Round(PointOf(At(1, 3)));
        Click(point, point + new Vector2(15, 0));
        Settle();
        AssertRoleOn(At(1, 3));
    }

    [Fact]
    public void A_walk_is_redirected_after_its_jump_and_ends_before_a_cell_that_closes()
    {
        Open();
        List<CellPos> entered = [];
        Role.OnPosWalkThrough.Add(entered.Add);

        Map.NavigateRoleToCell(At(8, 2), () => Notes.Add("first"));
        // The role is still in its jump to 2,2. It has to land there before it turns, which is why
        // 2,2 heads the list of entered cells.
        Pass(0.2);
        Map.NavigateRoleToCell(At(3, 5), () => Notes.Add("second"));
        // The target closes after the walk has been ordered. The role stops at 3,4, one cell
        // short, and the second callback still runs, while that of the replaced walk does not.
        Map.ChangeNavLayerState("", At(3, 5), walkable: false);
        Settle();

        Assert.Equal(Cells("2,2 2,3 3,4"), entered);
        Assert.Equal(["second"], Notes);
        AssertRoleOn(At(3, 4));
    }

    [Fact]
    public void Triggers_and_callbacks_may_start_the_next_walk()
    {
        Put(At(2, 2), On(Trigger.ROLE_WALK_THROUGH, Event(CALL_RT_FUNCTION, "Turn")));
        Put(At(3, 4), On(Trigger.ROLE_REACH_NEAREST_NODE, Note("first")));
        Put(At(5, 4), On(Trigger.ROLE_REACH_NEAREST_NODE, Note("second")));
        Open();
        Map.RegisterRtFunction("Turn", (_, _, _) =>
        {
            // Called from within the walk to 6,2, as the role enters 2,2. The new walk replaces
            // that one, and its callback starts a third.
            Map.NavigateRoleToCell(At(3, 4), () => Map.NavigateRoleToCell(At(5, 4), () => Notes.Add("called")));
            return true;
        });
        List<CellPos> entered = [];
        Role.OnPosWalkThrough.Add(entered.Add);

        Tap(At(6, 2));
        Settle();

        Assert.Equal(Cells("2,2 2,3 3,4 4,4 5,4"), entered);
        // At 5,4 the callback comes before the cell's own trigger. So at 3,4 the next walk has
        // already been ordered when the trigger is due, and "first" must be noted all the same.
        Assert.Equal(["first", "called", "second"], Notes);
        AssertRoleOn(At(5, 4));
    }

    [Fact]
    public void A_stop_ends_the_walk_without_an_arrival()
    {
        Put(At(2, 2), On(Trigger.ROLE_WALK_THROUGH, Event(ROLE_STOP)));
        Open();

        Map.NavigateRoleToCell(At(5, 2), () => Notes.Add("arrived"));
        Settle();
        AssertRoleOn(At(2, 2));
        Assert.Empty(Notes);
    }

    [Fact]
    public void A_kill_never_leaves_the_role_on_a_plate_that_was_not_pressed()
    {
        Put(At(2, 2), On(Trigger.ROLE_WALK_THROUGH, Event(RUNTIME_INT_MODIFY, "SetValue", "pressed", l0: 1)));
        Open();
        Map.SaveProgress(true);
        // Fills the batch to its limit, so that the next change sends it. The step onto the plate
        // then falls on the border between two batches, where position and effect could be torn
        // apart.
        for (int change = 1; change <= DungeonMapClientExtraDataChangeManager.MAX_CHANGE_COUNT; change++)
            Map.PushIntValue("other", change);
        Map.NavigateRoleToCell(At(4, 2), null);
        Settle();

        int plate = DungeonMapUtil.ConvertCoordToInt(At(2, 2));
        // The first request that puts the role on the plate must also carry what the plate did.
        // Otherwise a game killed right after it would resume on the plate with "pressed" unset.
        Assert.Contains("pressed", Server.Requests.First(request => request.ExtraData!.RolePos == plate).ExtraData!.IntMap.Keys);
    }

    [Fact]
    public void A_long_stay_is_told_once_for_each_rest()
    {
        PutVirtual(On(Trigger.ROLE_LONG_STAY, Note("stay")));
        Open();
        Map.NavigateRoleToCell(At(2, 2), null);
        // Counted from the order to walk, so the step to 2,2 is included.
        Assert.Equal(3.5, SecondsUntil(() => Notes.Count > 0), 0.1);

        Pass(7, longestFrame: 0.25);
        // A new walk begins a new rest, but the map is left after one second. A timer that
        // outlived the map would add a second note in the 7 seconds that follow.
        Map.NavigateRoleToCell(Start, null);
        Pass(1);
        Leave();
        Pass(7, longestFrame: 0.25);
        Assert.Single(Notes);
    }

    [Fact]
    public void A_tapped_cell_dips_and_a_tile_that_leaves_it_meanwhile_is_not_pulled_back()
    {
        Put(At(2, 2), On(Trigger.USER_CLICK, Event(CHANGE_TILE_POS, s0: "[Self]", cells: "5,5")));
        Open();
        Transform ground = Map.MapAssetsHolder!.TerrainLayer!.Transform.FindChild("1|2")!;

        Tap(Start);
        Step(2);
        // Two frames after the tap the ground has sunk by 15 to 22, and the figure standing on it
        // has sunk just as far.
        Assert.InRange(PointOf(Start).Y - ground.Position.Y, 15, 22);
        Assert.Equal(ground.Position.Y, Figure.Transform.Position.Y, 0.1);
        // The click itself moves the tile to 5,5 while it is being tapped. A dip that returned its
        // tile to the remembered place would drag it back to 2,2.
        Tap(At(2, 2));
        Settle();

        AssertStandsOn(ground, Start);
        AssertMoved(At(2, 2), At(5, 5));
    }

    [Fact]
    public void The_view_follows_the_role_and_comes_back_from_a_tour()
    {
        Put(At(2, 2));
        Open();
        Tap(At(4, 4));
        Settle();
        // While following, the view keeps the role 50 below the middle; the stops of a tour are
        // shown exactly in the middle.
        Assert.InRange(Vector2.Distance(PointOf(At(4, 4)), Middle - new Vector2(0, 50)), 0, 1);

        Run(At(2, 2), Event(CAMERA_ANIMATION, l0: 1, f0: 0.5f, f1: 0.5f, cells: "8,5 1,1"));
        foreach (CellPos stop in Cells("8,5 1,1"))
        {
            // The looks come after about 0.9 and 1.8 seconds, when the view rests at the first and
            // then the second stop.
            Pass(0.9);
            Assert.InRange(Vector2.Distance(PointOf(stop), Middle), 0, 0.1f);
            // Taps during the tour must not start a walk, so the role is still on 4,4 at the end.
            Tap(At(5, 4));
        }
        Settle();
        AssertRoleOn(At(4, 4));
        Assert.InRange(Vector2.Distance(PointOf(At(4, 4)), Middle - new Vector2(0, 50)), 0, 1);
    }

    [Fact]
    public void A_drag_ends_the_following_and_stops_at_the_edge_of_the_area_in_any_window()
    {
        Open();
        Drag(new Vector2(-10, 0), frames: 10);
        Assert.False(Map.MapCamera.RoleFollowingMode);
        Vector2 before = View;
        // Eleven frames of 10 move the view by 100, not 110: the first movement only starts the
        // drag.
        Drag(new Vector2(0, 10), frames: 11);
        Assert.InRange(Vector2.Distance(View, before + new Vector2(0, 100)), 0, 0.1f);

        Screen.SetSize(2800, 2400, false);
        // The finger travels 400 to the left, but the view is held at -100, the edge of the area.
        Drag(new Vector2(-40, 0), frames: 10);
        Assert.InRange(Vector2.Distance(View, new Vector2(-100, 0)), 0, 0.1f);
        AssertRoleOn(Start);
    }

    [Fact]
    public void A_pinch_keeps_the_scale_and_follows_the_middle_of_the_fingers()
    {
        Open();
        Map.MapCamera.StopRoleFollowingMode();
        Vector2 before = View;
        InputFeed.TouchDown(1, Middle);
        InputFeed.TouchDown(2, Middle + new Vector2(100, 0));
        Step();
        // One finger moves by 200 and the other rests, so their middle shifts by 100. The view
        // follows that middle, and the wider spread leaves the scale alone.
        InputFeed.TouchMove(2, Middle + new Vector2(300, 0));
        Pass(0.5);

        Assert.Equal(new Vector3(100, 100, 1), Map.MapAssetsHolder!.MapRoot!.LocalScale);
        Assert.InRange(Vector2.Distance(View, before + new Vector2(100, 0)), 0, 0.1f);
    }

    [Theory]
    [InlineData(2)]
    [InlineData(3)]
    public void Fingers_that_move_in_step_take_the_map_along_and_one_that_joins_does_not(int fingers)
    {
        Open();
        Map.MapCamera.StopRoleFollowingMode();
        Vector2 before = View;
        // The fingers come down two frames apart. With the second, the middle jumps from 60 to 90
        // and the view must not jump along.
        Feed(InputFeed.TouchDown, moved: 0, between: () => Step(2));
        Pass(0.5);
        Assert.InRange(Vector2.Distance(View, before), 0, 0.1f);

        // Ten steps of 10 count in full here, unlike in a drag with the mouse, where the first is
        // lost.
        for (int moved = 10; moved <= 100; moved += 10)
        {
            Feed(InputFeed.TouchMove, moved);
            Step();
        }
        Pass(0.5);
        Assert.InRange(Vector2.Distance(View, before + new Vector2(100, 0)), 0, 0.1f);

        void Feed(Action<int, Vector2> touch, float moved, Action? between = null)
        {
            for (int finger = 1; finger <= fingers; finger++)
            {
                touch(finger, Middle + new Vector2(60 * finger + moved, 0));
                between?.Invoke();
            }
        }
    }

    [Fact]
    public void A_finger_that_lifts_while_touch_is_off_still_ends_its_drag()
    {
        Open();
        MapMultiTouch touch = Map.MapCamera.TouchScript!;
        // Touch is switched off with the finger still down. If the release were then ignored,
        // IsTouching would stay true.
        Drag(new Vector2(10, 0), frames: 5, beforeLifting: () => touch.TouchEnable = false);
        Assert.False(touch.IsTouching);
    }

    [Fact]
    public void What_stands_lower_is_drawn_in_front_also_after_moves_and_removals()
    {
        var sorter = Make<AutoSetSortingOrderByYOffset>();
        sorter.SortingOrderBase = 1000;
        SpriteDrawer[] things = [.. Enumerable.Range(0, 3).Select(_ => Make<SpriteDrawer>(Make<RectTransform>(sorter.Transform)))];
        Array.ForEach([0, 1, 2], i => things[i].Transform.Parent!.LocalPosition = new Vector3(0, 10 * i, 0));
        things[0].Owner.Add<AutoSetSortingOrderOffsetHolder>().OffsetY = 15;
        int[] Orders()
        {
            Step(3);
            return [.. things.Where(thing => thing != null).Select(thing => thing.SortingOrder)];
        }

        // The heights are 0, 10 and 20, and the offset lifts the first to 15. Numbered from the
        // highest down, the third gets 1000, the first 1001 and the second 1002.
        Assert.Equal([1001, 1002, 1000], Orders());
        sorter.Freeze = true;
        // The second now stands at 10 + 20 = 30, above the others, but the old numbers hold until
        // Freeze is lifted.
        things[1].Transform.LocalPosition = new Vector3(0, 20, 0);
        Assert.Equal([1001, 1002, 1000], Orders());
        sorter.Freeze = false;
        Assert.Equal([1002, 1000, 1001], Orders());
        // Adding an object that is already sorted must not give it a second place in the count.
        sorter.AddObject(things[1].Owner);
        Assert.Equal([1002, 1000, 1001], Orders());
        EngineObject.Destroy(things[1].Owner);
        // The destroyed drawer is still in things but compares equal to null, so two numbers
        // remain, closed up without a gap.
        Assert.Equal([1001, 1000], Orders());
    }

    [Fact]
    public void Standing_allocates_nothing()
    {
        Template.FogDispelRadius = 2;
        Open();
        Tap(At(3, 2));
        // Long enough for the walk to end and for the long stay to be told, so that only plain
        // standing is measured.
        Pass(6);

        long before = GC.GetAllocatedBytesForCurrentThread();
        Step(100);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    /// <summary>
    /// Each position is reckoned from Middle and given a frame of its own, so the map sees every
    /// movement. beforeLifting runs while the button is still down.
    /// </summary>
    private static void Drag(Vector2 perFrame, int frames, Action? beforeLifting = null)
    {
        InputFeed.MouseDown(Middle);
        Step();
        for (int i = 1; i <= frames; i++)
        {
            InputFeed.MouseMove(Middle + perFrame * i);
            Step();
        }
        beforeLifting?.Invoke();
        InputFeed.MouseUp(Middle + perFrame * frames);
        Pass(0.3);
    }

    private int Sys(string name) => Map.GetIntValue(name);
}
