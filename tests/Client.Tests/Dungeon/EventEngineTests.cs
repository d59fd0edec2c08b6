/*
 * Checks how a dungeon map runs the triggers and events of its tiles. A test lays out tiles with
 * their trigger lists, opens the map, raises a trigger and compares the Notes left by the events,
 * which show what ran and in which order. Tiles go in before the map is opened, while npc
 * functions are registered on the open map.
 */
using static DungeonTileEventType;
using Trigger = DungeonTileTriggerType;

namespace Client.Tests;

public sealed class EventEngineTests : DungeonTest
{
    private int RunningType => Map.GetIntValue(DungeonMapCommonVariableNames.CURRENT_TRIGGER_TYPE);

    /// <summary>
    /// NONE stops nothing. Calling a function on nobody ends just its own list: a1 is missing, a2
    /// of the same tile runs. STOP_EVENT_EXECUTION lets its list finish but skips the tile's
    /// further triggers, so a2 is missing. STOP_TURN_EVENT_EXECUTION lets the tile finish and skips
    /// the other tiles, the virtual one too, yet the npc is still told.
    /// </summary>
    [Theory]
    [InlineData(NONE, "a1 a2 b virtual npc101")]
    [InlineData(CALL_RT_FUNCTION, "a2 b virtual npc101")]
    [InlineData(STOP_EVENT_EXECUTION, "a1 b virtual npc101")]
    [InlineData(STOP_TURN_EVENT_EXECUTION, "a1 a2 npc101")]
    public void A_pass_stops_at_three_depths(DungeonTileEventType stop, string ran)
    {
        Put(At(3, 3), On(Trigger.CUSTOM_1, Event(stop, "Nobody"), Note("a1")), On(Trigger.CUSTOM_1, Note("a2")));
        Put(At(2, 3), On(Trigger.CUSTOM_2, Note("other")), On(Trigger.CUSTOM_1, Note("b")));
        PutVirtual(On(Trigger.CUSTOM_1, Note("virtual")));
        OpenWithNpc(At(5, 5));

        Map.TriggerEvent(Trigger.CUSTOM_1);
        Assert.Equal(ran, string.Join(' ', Notes));
        Assert.Equal(0, RunningType);
    }

    [Fact]
    public void A_cell_event_takes_the_triggers_of_the_state_that_shows()
    {
        WithStates(Put(At(3, 3)), On(Trigger.CUSTOM_1, Note("shut")), On(Trigger.CUSTOM_1, Note("open"), Event(STOP_EVENT_EXECUTION)));
        OpenWithNpc(At(5, 5));

        Assert.True(Map.TriggerCellEvent(At(3, 3), Trigger.CUSTOM_1));
        Map.ChangeTileState(At(3, 3), 1, "");
        // State 1 carries the stop event, so the call returns false although its note is written.
        Assert.False(Map.TriggerCellEvent(At(3, 3), Trigger.CUSTOM_1));
        Assert.True(Map.TriggerCellEvent(At(5, 5), Trigger.CUSTOM_1));
        Assert.Equal(["shut", "open", "npc101"], Notes);
    }

    [Theory]
    [InlineData(0, -1, "a b")]
    [InlineData(1, 1, "b")]
    [InlineData(0, 0, "")]
    [InlineData(3, 5, "c")]
    public void An_interrupted_list_is_taken_up_again(int start, int count, string ran)
    {
        // Counting starts behind the given event, CONFIRM: start 0 is a, start 3 is c. A count of
        // -1 sets no limit, but BATTLE interrupts the list before c. A count beyond the end, such
        // as 5, is allowed.
        Put(At(3, 3), On(Trigger.CUSTOM_1, Event(CONFIRM), Note("a"), Note("b"), Event(BATTLE), Note("c")));
        Open();
        DungeonTile tile = Map.GetTileByPos(At(3, 3))!;

        Map.TriggerCellEvent_SpecNext(tile, tile.Triggers[0].Events[0], start, count);
        Assert.Equal(ran, string.Join(' ', Notes));
    }

    [Fact]
    public void A_tile_that_moves_on_within_a_pass_runs_once_and_its_variant_moves_with_it()
    {
        WithStates(Put(At(2, 3)), On(Trigger.CUSTOM_1, Note("step"), Event(CHANGE_TILE_POS, s0: "[SelfPatrolNext]", cells: "2,3 3,3 4,3")));
        Open();

        foreach (CellPos expected in Cells("3,3 4,3 2,3 3,3"))
        {
            // The tile may land on a cell that the same pass has yet to visit, so four passes must
            // leave exactly four notes.
            Map.TriggerEvent(Trigger.CUSTOM_1);
            AssertMoved(At(2, 3), expected);
        }
        Assert.Equal(4, Notes.Count);
    }

    [Theory]
    [InlineData(false, "The script is broken")]
    [InlineData(true, "without end")]
    public void A_failure_ends_its_pass_but_not_the_walk(bool isEndless, string error)
    {
        Put(At(2, 2), On(Trigger.ROLE_WALK_THROUGH, Event(RUNTIME_VALUE_TRIGGER), Note("after the failure")));
        // The value trigger raises this one from within the walk, so the failure happens in a
        // nested pass.
        PutVirtual(On(Trigger.RUNTIME_VALUE_CHANGE, isEndless ? Event(RUNTIME_VALUE_TRIGGER) : Throw()));
        Open();

        Tap(At(4, 2));
        StepUntil(() => Role.CurrentCellPos == At(2, 2));
        Assert.Equal(0, RunningType);
        Settle();

        ExpectError(error);
        Assert.Empty(Notes);
        AssertRoleOn(At(4, 2));
    }

    [Fact]
    public void A_trigger_may_count_down_by_raising_itself()
    {
        var isLeft = new DungeonTileCondition { OperatorType = ComparisonOperatorType.INT_GT, VariableName = "left" };
        Put(At(3, 3), new DungeonTileTrigger
        {
            TriggerType = Trigger.RUNTIME_VALUE_CHANGE,
            Condition = isLeft,
            Events = [Event(RUNTIME_INT_MODIFY, "Dec", "left"), Event(RUNTIME_VALUE_TRIGGER)],
        });
        Open();

        // The condition is asked anew at each raise and ends the chain at 0. The limit that
        // catches endless raising must therefore leave room for 300 nested ones.
        Map.PushIntValue("left", 300);
        Map.TriggerEvent(Trigger.RUNTIME_VALUE_CHANGE);
        Assert.Equal(0, Map.GetIntValue("left"));
    }

    [Fact]
    public void No_batch_ends_within_a_list_of_events()
    {
        Put(At(3, 3));
        Open();
        Map.SaveProgress(false);
        Step(2);
        // Requests from the opening are dropped, so that the single one found below can come only
        // from the list.
        Server.Requests.Clear();

        Run(At(3, 3), [.. Enumerable.Range(0, 60).Select(i => Event(RUNTIME_INT_MODIFY, "Inc", $"v{i}"))]);
        Assert.Equal(60, Assert.Single(Server.Requests).ExtraData!.IntMap.Count);
    }

    private void OpenWithNpc(CellPos cell)
    {
        var npc = Put(cell).Owner.Add<DungeonNpcEntity>();
        npc.EntityType = "Guard";
        npc.SubscribeTriggerTypes = [Trigger.CUSTOM_1];
        Open();
        Map.RegisterNpcEntityFunction("Guard", "OnEventTrigger", (_, _, _) =>
        {
            Notes.Add($"npc{RunningType}");
            return true;
        });
    }
}
