/*
 * Runs the events of dungeon tiles, such as calculations, state changes, triggers, removal,
 * conversion and fog, and checks what they do to the map. A test first prepares the template, then
 * calls Open, and from then on works with the live tiles from Map.GetTileByPos. Run executes
 * events as a list on one cell and tells whether the list went through to its end. Notes collects
 * in order what the Note events have written, which shows which triggers ran. Where a result has
 * to last, Reenter leaves the map and enters it again before the check.
 */
using Engine.Animation;
using Engine.Graphics;
using Engine.Scene;
using glib;
using Pbdef;
using static DungeonTileEventType;
using Trigger = DungeonTileTriggerType;

namespace Client.Tests;

/// <summary>The actions that move nothing.</summary>
public sealed class ActionTests : DungeonTest
{
    /// <summary>
    /// Five neighbouring cells in the order in which they are listed; tests on splitting and on
    /// triggers rely on this order.
    /// </summary>
    private const string Row = "1,4 2,4 3,4 4,4 5,4";

    /// <summary>
    /// Lies outside the row, so an effect on the running tile can be told from one on the listed
    /// cells.
    /// </summary>
    private static readonly CellPos Source = new(3, 3);

    /// <summary>
    /// The tile of the template. Changes to it count only before Open; afterwards the live tile has
    /// to be fetched from the map.
    /// </summary>
    private readonly DungeonTile _source;

    public ActionTests()
    {
        // Gives the source the states 0 to 2 without triggers, and each cell of the row a note of
        // its own position on CUSTOM_3.
        _source = WithStates(Put(Source), null, null, null);
        Cells(Row).ForEach(cell => Put(cell, On(Trigger.CUSTOM_3, Note($"{cell}"))));
    }

    [Fact]
    public void Every_type_of_event_has_a_class_of_its_own()
    {
        DungeonTileEventType[] types = Enum.GetValues<DungeonTileEventType>();
        Type?[] classes = [.. types.Select(type => DungeonMapController.CreateEventProcessorByType(Event(type))?.GetType())];
        // Types without a processor drop out, and a shared class counts once. A new type with a
        // class of its own raises the number, so it has to be adjusted here.
        Assert.Equal(47, classes.OfType<Type>().Distinct().Count());
        Assert.Null(classes[0]);
    }

    [Fact]
    public void Script_events_call_the_function_of_their_name_and_end_the_list_without_one()
    {
        DungeonTileEventType[] types =
        [
            TILE_PREVIEW, HERO_RECRUIT, BATTLE, RELIC_SELECT, HERO_ATTR_MODIFY, HERO_AWARD, ITEM_AWARD, NPC_ATTR_MODIFY, PLAY_SCENARIO,
            RECORD_SYS_LOG, USER_ATTR_MODIFY, CONFIRM, OPTION_SELECT, HELP, COMMON_MECHANISM_TRIGGER, CHANGE_ENCOUNTER_STATE,
        ];
        _source.Owner.Add<DungeonNpcEntity>().EntityType = "Keeper";
        Open();

        Assert.All(types, type =>
        {
            // Turns the type into the name of its function: HERO_RECRUIT becomes "HeroRecruit".
            string name = string.Concat($"{type}".Split('_').Select(word => word[0] + word[1..].ToLowerInvariant()));
            // The event names "Note" as its script, but these types go by their own name, so
            // without that function the list ends here.
            Assert.False(Run(Source, Event(type, "Note")));
            Map.RegisterRtFunction(name, (_, tile, evt) => tile.Pos == Source && evt.EventType == type);
            Assert.True(Run(Source, Event(type, "Note")));
        });
        // A call that names no function lets the list go on, and so does a call to an NPC on a
        // cell without one. Only an NPC that lacks the named function ends it.
        Assert.True(Run(Source, Event(CALL_RT_FUNCTION)));
        Assert.True(Run(At(1, 4), Event(CALL_RT_NPC_ENTITY_FUNCTION, "Greet")));
        Assert.False(Run(Source, Event(CALL_RT_NPC_ENTITY_FUNCTION, "Greet")));
        Map.RegisterNpcEntityFunction("Keeper", "Greet", (_, tile, npc) => npc.Tile == tile);
        Assert.True(Run(Source, Event(CALL_RT_NPC_ENTITY_FUNCTION, "Greet")));
    }

    /// <summary>
    /// In these rows K is the constant operand, r is 3 and the upper limit of Clamp is 5. Overflow
    /// wraps, so SetValue keeps the low 32 bits and Inc turns the largest int into the smallest.
    /// Division by 0 gives 0, while Mod by 0 leaves 7 as it is. Least divided by -1 must not throw.
    /// Clamp tests the lower limit first: with 10 and 5, 9 becomes 10 but 10 becomes 5. A shift by
    /// 33 counts as 1, and an unknown script changes nothing.
    /// </summary>
    [Fact]
    public void Int_operations()
    {
        const int Least = int.MinValue;
        (string Script, int X, long K, int Result)[] cases =
        [
            ("SetValue", 1, (1L << 32) + 5, 5), ("Inc", int.MaxValue, 0, Least), ("Dec", 7, 0, 6), ("Add", 7, 2, 9), ("Sub", 7, 2, 5),
            ("Mul", 7, 2, 14), ("Div", -7, 2, -3), ("Div", 7, 0, 0), ("Div", Least, -1, Least), ("Mod", -7, 2, -1), ("Mod", 7, 0, 7),
            ("Mod", Least, -1, 0), ("AddRt", 7, 0, 10), ("SubRt", 7, 0, 4), ("MulRt", 7, 0, 21), ("DivRt", 7, 0, 2), ("ModRt", 7, 0, 1),
            ("Min", 7, 2, 2), ("Max", 7, 2, 7), ("Clamp", 9, 10, 10), ("Clamp", 10, 10, 5), ("Clamp", 3, 1, 3), ("Abs", -7, 0, 7),
            ("Abs", Least, 0, Least), ("Neg", 7, 0, -7), ("Sign", -7, 0, -1), ("BitwiseAnd", 6, 3, 2), ("BitwiseOr", 6, 3, 7),
            ("BitwiseXor", 6, 3, 5), ("BitwiseNot", 6, 0, -7), ("BitwiseShiftLeft", 3, 33, 6), ("BitwiseShiftRight", -8, 1, -4),
            ("?", 7, 2, 7),
        ];
        Open();
        Map.PushIntValue("r", 3);
        // Reads x and writes to another variable, so x itself has to come out unchanged.
        int Calculate(string script, int x, long k)
        {
            Map.PushIntValue("x", x);
            Run(Source, Event(RUNTIME_INT_MODIFY, script, "x", "r", "P/result", l0: k, l1: 5));
            Assert.Equal(x, Map.GetIntValue("x"));
            return Map.GetIntValue("result");
        }

        Assert.All(cases, row => Assert.Equal(row.Result, Calculate(row.Script, row.X, row.K)));
        // The draws run from 0 to sides - 1. With uniform draws, the largest of 60 falls below the
        // middle with a chance of only 1 in 2^60. The x of -1 would show a script that did
        // nothing.
        Assert.All([2, 10, 100, 1000, 10000], sides =>
            Assert.InRange(Enumerable.Range(0, 60).Max(_ => Calculate($"Random{sides}", -1, 0)), sides / 2, sides - 1));
    }

    /// <summary>
    /// For the Lerp rows X is the position between A and B: 2 is cut to 1 and gives 6, while
    /// unclamped it gives 4 + 2 * 2 = 8. LerpAngle takes the short way across 0, so halfway from
    /// 350 to 10 is 360. Halves are rounded to the even number. SmoothStep at 0.25 is 3 * 0.0625 -
    /// 2 * 0.015625 = 0.15625, times 32 gives 5. An empty range in InverseLerp gives 0.
    /// </summary>
    [Fact]
    public void Float_operations()
    {
        (string Script, float X, float A, float B, float Result)[] cases =
        [
            ("SetValue", 1, 4, 0, 4), ("Add", 1, 4, 0, 5), ("Sub", 1, 4, 0, -3), ("Mul", 2, 4, 0, 8), ("Div", 1, 4, 0, 0.25f),
            ("Mod", -5.5f, 4, 0, -1.5f), ("Min", 1, 4, 0, 1), ("Max", 1, 4, 0, 4), ("Clamp", 9, 4, 6, 6), ("Clamp", 1, 4, 6, 4),
            ("Clamp01", 2, 0, 0, 1), ("Abs", -2, 0, 0, 2), ("Neg", 2, 0, 0, -2), ("Sign", -0.1f, 0, 0, -1), ("Floor", -1.5f, 0, 0, -2),
            ("Ceil", 1.2f, 0, 0, 2), ("Round", 2.5f, 0, 0, 2), ("Round", 3.5f, 0, 0, 4), ("Lerp", 2, 4, 6, 6),
            ("LerpUnclamped", 2, 4, 6, 8), ("LerpAngle", 0.5f, 350, 10, 360), ("LerpAngle", 0.5f, 10, 350, 0),
            ("InverseLerp", 5, 4, 8, 0.25f), ("InverseLerp", 5, 4, 4, 0), ("SmoothStep", 0.25f, 0, 32, 5), ("?", 3, 4, 0, 3),
        ];
        Open();
        // No target is named here, so the result goes back into x.
        float Calculate(string script, float x, float a, float b)
        {
            Map.PushFloatValue("x", x);
            Run(Source, Event(RUNTIME_FLOAT_MODIFY, script, "x", f0: a, f1: b));
            return Map.GetFloatValue("x");
        }

        Assert.All(cases, row => Assert.Equal(row.Result, Calculate(row.Script, row.X, row.A, row.B), 0.0001f));
        Assert.InRange(Calculate("Random01", 5, 0, 0), 0, 1);
    }

    /// <summary>
    /// Each row starts from "aba". Assign copies that text and ignores the operand, while SetValue
    /// takes the operand. UniqueAdd leaves a text that already contains the operand alone, and
    /// UniqueRemove takes out both "a".
    /// </summary>
    [Fact]
    public void Text_operations()
    {
        (string Script, string Operand, string Result)[] cases =
        [
            ("Assign", "c", "aba"), ("SetValue", "c", "c"), ("Append", "c", "abac"), ("Prepend", "c", "caba"), ("Replace", "a", "+b+"),
            ("UniqueAdd", "b", "aba"), ("UniqueAdd", "c", "abac"), ("UniqueRemove", "a", "b"),
        ];
        Open();
        Map.PushStringValue("x", "aba");

        Assert.All(cases, row =>
        {
            // The arrow reads from x and writes to y, so x stays "aba" for the next row. Without
            // an arrow, as below, the result replaces x.
            Run(Source, Event(RUNTIME_STRING_MODIFY, row.Script, "x->y", row.Operand, "+"));
            Assert.Equal(row.Result, Map.GetStringValue("y"));
        });
        Run(Source, Event(RUNTIME_STRING_MODIFY, "Append", "x", "!"));
        Assert.Equal("aba!", Map.GetStringValue("x"));
    }

    /// <summary>
    /// The expected text is the state of the source, then those of the row. In a split, the digits
    /// of 41 are the states for left and right, and the position counts from 1. At 2 the second
    /// cell goes left, which gives 44111; with RightInclude it goes right, which gives 41111. The
    /// selector "four" takes the position from that variable. An unknown script changes nothing,
    /// not even with "[Self]".
    /// </summary>
    [Theory]
    [InlineData("", "[Self]", "", "2 22222")]
    [InlineData("Change", "", "", "0 22222")]
    [InlineData("SplitListLR", "", "", "0 44111")]
    [InlineData("SplitListLR", "", "RightInclude", "0 41111")]
    [InlineData("SplitListLR", "four", "LeftInclude", "0 44441")]
    [InlineData("Other", "[Self]", "", "0 00000")]
    public void States_go_to_the_selected_cells(string script, string selector, string splitMode, string states)
    {
        Open();
        Map.PushIntValue("four", 4);
        Run(Source, Event(CHANGE_TILE_STATE, script, selector, s2: splitMode, l0: 2, l1: 41, cells: Row));

        int StateOf(CellPos cell) => Map.GetTileByPos(cell)!.CurrentState;
        Assert.Equal(states, $"{StateOf(Source)} {string.Concat(Cells(Row).Select(StateOf))}");
        // The state is also the index of the variant that is shown, so number and picture must
        // agree.
        Assert.Equal(StateOf(Source), Map.GetTileByPos(Source)!.SubTiles.FindIndex(variant => variant!.Owner.Active));
    }

    /// <summary>
    /// With "[Single]" the cell given by at is closed along with the list. A split at 2 closes the
    /// left two cells when l1 is 0 and the right three when it is 1. A layer that does not exist
    /// closes nothing on either map.
    /// </summary>
    [Theory]
    [InlineData("", "[Single]", "", 2, 0, "3,3 1,4 2,4 3,4 4,4 5,4", "")]
    [InlineData("", "", Water, 0, 0, "", Row)]
    [InlineData("", "", "_nowhere", 0, 0, "", "")]
    [InlineData("SplitListLR", "", "", 2, 0, "1,4 2,4", "")]
    [InlineData("SplitListLR", "", "", 2, 1, "3,4 4,4 5,4", "")]
    public void Closed_cells_stay_closed_on_their_layer(
        string script, string selector, string layer, int l0, int l1, string land, string water)
    {
        Open();
        Run(Source, Event(NAV_MAP_CELL_CHANGE, script, selector, layer, l0: l0, l1: l1, at: Source, cells: Row));
        // The closed cells have to survive leaving and entering, so they are checked only
        // afterwards.
        Reenter();

        // Compares in both directions: a cell that is closed but not expected fails as well.
        Assert.Equivalent(Cells(land), Yard.Where(cell => !Grid.IsWalkable(cell)), strict: true);
        Assert.Equivalent(Cells(water), Yard.Where(cell => !Map.GetTileMapByName(Water)!.IsWalkable(cell)), strict: true);
    }

    /// <summary>
    /// Number 3 raises CUSTOM_3. "[List]" follows the order of the list and not that of the map,
    /// "[Single]" takes the cell given by at, "[Self]" the running tile, and no aim reaches the
    /// whole map. Number 2 finds no trigger that listens.
    /// </summary>
    [Theory]
    [InlineData(3, "[List]", "2,4 1,4")]
    [InlineData(3, "[Single]", "5,4")]
    [InlineData(3, "[Self]", "3,4")]
    [InlineData(3, "", Row)]
    [InlineData(2, "", "")]
    public void A_custom_trigger_is_raised_where_it_is_aimed(int number, string aim, string ran)
    {
        Open();
        Run(At(3, 4), Event(CUSTOM_EVENT_TRIGGER, s0: aim, l0: number, at: At(5, 4), cells: "2,4 1,4"));
        Assert.Equal(ran, string.Join(' ', Notes));
    }

    [Fact]
    public void Triggers_are_made_from_text_and_removed_by_type()
    {
        // Types are given by name and by number, and there is a null target and an empty event;
        // none of these may keep the trigger from being made.
        const string Json = """
            { "TriggerType": "CUSTOM_3", "Condition": { "VariableName": "on", "OperatorType": 1, "IntValue": 1 },
              "TargetPosList": [{ "x": 6, "y": 1 }, null],
              "Events": [{ "EventType": "CALL_RT_FUNCTION", "Script": "Note", "String0": "made" }, { "EventType": 11 }, {}] }
            """;
        Put(At(6, 4));
        Open();
        string Raise()
        {
            Notes.Clear();
            Run(Source, Event(CUSTOM_EVENT_TRIGGER, s0: "[List]", l0: 3, cells: "1,4 2,4 6,4"));
            return string.Join(' ', Notes);
        }

        // The first event also names 8,1, and the second has no l0. As long as "on" is not 1, the
        // condition holds the new triggers back and only the notes of the row appear.
        Run(Source, Event(TRIGGER_CREATE, Json, l0: 1, cells: "1,4 6,4 8,1"), Event(TRIGGER_CREATE, Json, cells: "2,4"));
        Assert.Equal("1,4 2,4", Raise());
        Map.PushIntValue("on", 1);
        Assert.Equal("1,4 2,4 made made", Raise());
        Assert.False(Grid.IsWalkable(At(6, 1)));

        // Takes the row's own notes away, while the two "made" remain.
        Run(Source, Event(TRIGGER_REMOVE, "RemoveTrigger", l0: 103, cells: "1,4 2,4"));
        Assert.Equal("made made", Raise());
        // Text without a usable trigger ends the list and reports an error, which has to be
        // claimed here because reported errors otherwise count against the test.
        Assert.False(Run(Source, Event(TRIGGER_CREATE, "{}", cells: "1,4")));
        ExpectError("ArgumentException");
    }

    [Fact]
    public void A_removed_tile_frees_its_cell_and_stays_away()
    {
        Open();
        DungeonTileEvent removal = Event(TRIGGER_REMOVE, "RemoveObject", "[Self]");
        // The second event still runs on the tile that has just been removed and must not bring it
        // back.
        Run(At(1, 4), removal, Event(CHANGE_TILE_STATE, s0: "[Self]", l0: 1));
        // The cell 3,4 is taken, so the tile goes on to 1,4, which the removal has freed.
        Run(At(2, 4), Event(CHANGE_TILE_POS, s0: "[Self]", cells: "3,4 1,4"));
        Run(At(5, 4), removal);
        // Neither removal may be undone by a new visit, and the moved tile must not return to 2,4.
        Reenter();

        AssertMoved(At(2, 4), At(1, 4));
        Assert.Equal(Cells("1,4 3,4 4,4"), Cells(Row).Where(cell => Map.GetTileByPos(cell) != null));
    }

    /// <summary>
    /// The first three scripts find the cell without the list; the empty one takes it from the list
    /// and then does not let the event list go on.
    /// </summary>
    [Theory]
    [InlineData("[Self]", true)]
    [InlineData("Single", true)]
    [InlineData("Parse", true)]
    [InlineData("", false)]
    public void A_prepared_tile_takes_the_place_of_another(string script, bool goesOn)
    {
        Prepare("Stump").Triggers = [On(Trigger.TILE_CREATE, Note("created")), On(Trigger.CUSTOM_1, Note("visited"))];
        Open();
        DungeonTile old = Map.GetTileByPos(Source)!;

        Assert.Equal(goesOn, Run(Source, Event(TILE_CONVERT, script, "Stump", "3,3", at: Source, cells: goesOn ? "" : "3,3")));
        Map.TriggerEvent(Trigger.CUSTOM_1);
        Step();

        // Once each: the new tile is announced a single time, and its triggers are registered only
        // once.
        Assert.Equal(["created", "visited"], Notes);
        Assert.True(old == null);
        AssertMoved(Source, Source);
    }

    [Theory]
    [InlineData("Single", "2,4", "")]
    [InlineData("Parse", "2,4", "")]
    [InlineData("", "2,4", "2,4")]
    public void A_lever_converts_the_tile_on_another_cell_and_stays(string script, string cell, string cells)
    {
        Prepare("Stump").Triggers = [On(Trigger.CUSTOM_1, Note("stump"))];
        Open();
        // Here the running tile and the converted one differ, so the lever must remain the same
        // active object throughout.
        DungeonTile lever = Map.GetTileByPos(Source)!;

        // The second time, the stump is there already.
        for (int pull = 0; pull < 2; pull++)
        {
            Run(Source, Event(TILE_CONVERT, script, "Stump", cell, at: Cells(cell)[0], cells: cells));
            Step();
            Assert.Same(lever, Map.GetTileByPos(Source));
            Assert.True(lever.Owner.Active);
            AssertMoved(At(2, 4), At(2, 4));
        }

        // A prepared tile is one object: on the next cell it has left the first.
        Run(Source, Event(TILE_CONVERT, "Single", "Stump", at: At(4, 4)));
        // Triggers 2,4 and then the whole map. If the stump were still registered on its first
        // cell, "stump" would be noted twice.
        Map.TriggerCellEvent(At(2, 4), Trigger.CUSTOM_1);
        Map.TriggerEvent(Trigger.CUSTOM_1);
        Assert.Null(Map.GetTileByPos(At(2, 4)));
        Assert.Equal(["stump"], Notes);
        AssertStandsOn(Map.GetTileByPos(At(4, 4))!, At(4, 4));
    }

    /// <summary>
    /// Null means that nothing repeats the conversion. Otherwise a tile on 6,1 does it again while
    /// the map is being entered, either when tiles are created or when the map is set up.
    /// </summary>
    [Theory]
    [InlineData(null)]
    [InlineData(Trigger.TILE_CREATE)]
    [InlineData(Trigger.MAP_INIT)]
    public void A_conversion_lasts_for_one_visit_and_can_be_repeated_in_the_next(Trigger? repeatedAt)
    {
        WithStates(Prepare("Stump"), null, null);
        DungeonTileEvent convert = Event(TILE_CONVERT, "Single", "Stump", at: At(2, 4));
        if (repeatedAt is { } trigger)
            Put(At(6, 1), On(trigger, convert));
        Open();
        // The state is changed as well, so that there is progress on the converted cell when the
        // map is entered again.
        Run(Source, convert, Event(CHANGE_TILE_STATE, l0: 1, cells: "2,4"));
        Assert.Equal(1, Map.GetTileByPos(At(2, 4))!.CurrentState);

        Reenter();
        // Neither the stump nor the tile that it replaced is there: the conversion is not kept,
        // but the loss of the old tile is.
        if (repeatedAt is null)
            Assert.Null(Map.GetTileByPos(At(2, 4)));
        else
            AssertMoved(At(2, 4), At(2, 4));
    }

    /// <summary>
    /// The tile from 2,4 moves to 7,4 and a stump takes its old cell. The rows then remove,
    /// replace, move, fly or walk the stump. All of this starts from the cell where the first tile
    /// began, so it must not overwrite where that one has gone.
    /// </summary>
    [Theory]
    [InlineData(TRIGGER_REMOVE, "RemoveObject", "2,4")]
    [InlineData(TILE_CONVERT, "", "2,4")]
    [InlineData(CHANGE_TILE_POS, "", "8,5")]
    [InlineData(CHANGE_TILE_POS, "Fly", "8,5")]
    [InlineData(CALL_RT_FUNCTION, "Walk", "")]
    public void A_tile_that_has_moved_stays_there_whatever_becomes_of_the_one_on_its_old_cell(
        DungeonTileEventType type, string script, string cells)
    {
        Prepare("Stump").Owner.Add<DungeonNpcEntity>();
        Prepare("Rock");
        Open(() => Map.RegisterRtFunction("Walk", (context, _, _) =>
        {
            DungeonNpcEntity npc = Map.GetTileByPos(At(2, 4))!.NpcEntity!;
            // A converted tile's entity needs the context before it can be told to move.
            npc.Init(context);
            npc.MoveToTarget(At(2, 5), null, ignoreRoot: true);
            return true;
        }));

        Run(Source, Event(CHANGE_TILE_POS, at: At(2, 4), cells: "7,4"), Event(TILE_CONVERT, "Single", "Stump", at: At(2, 4)));
        Run(Source, Event(type, script, s0: type == TILE_CONVERT ? "Rock" : "", at: At(2, 4), cells: cells));
        // Flying and walking take time and have to be over before the map is left.
        Settle();
        Reenter();
        AssertMoved(At(2, 4), At(7, 4));
    }

    [Fact]
    public void A_prepared_tile_that_is_gone_converts_nothing()
    {
        Prepare("Stump");
        Open();
        Run(Source, Event(TILE_CONVERT, "Single", "Stump", at: At(2, 4)));
        // Removes the only stump there is. A later conversion must then leave the tile on 4,4
        // alone and not clear the cell for nothing.
        Run(Source, Event(TRIGGER_REMOVE, "RemoveObject", cells: "2,4"));
        Step();

        Run(Source, Event(TILE_CONVERT, "Single", "Stump", at: At(4, 4)));
        Assert.NotNull(Map.GetTileByPos(At(4, 4)));
    }

    [Fact]
    public void A_list_that_waits_is_taken_up_again_also_on_a_prepared_tile_with_states()
    {
        WithStates(Prepare("Shrine"), On(Trigger.CUSTOM_1, Event(CONFIRM), Note("blessed")));
        Open();
        Action? answer = null;
        Map.RegisterRtFunction("Confirm", (_, tile, evt) =>
        {
            // Takes the list up behind the event that waited. Only "blessed" may follow; starting
            // over would ask for the confirmation again.
            answer = () => Map.TriggerCellEvent_SpecNext(tile, evt, start: 0, count: -1);
            // False ends the list for now, so the note does not run before the answer.
            return false;
        });

        Run(Source, Event(TILE_CONVERT, "[Self]", "Shrine"));
        Map.TriggerEvent(Trigger.CUSTOM_1);
        answer!();
        Assert.Equal(["blessed"], Notes);
    }

    [Fact]
    public void Fog_comes_and_goes_by_list_and_by_group()
    {
        SceneObject loot = Child(_source, "Loot");
        // Objects listed here are hidden while fog lies on the tile's cell.
        _source.InvisibleObjsOnMasking = [loot];
        Open();
        loot = Map.GetTileByPos(Source)!.InvisibleObjsOnMasking[0]!;
        string Covered()
        {
            // Leaves the fog time to appear or fade, so that there is one image for each covered
            // cell and none left over.
            Pass(1, longestFrame: 0.25);
            CellPos[] covered = [.. Yard.Except(Fog.GetWarFogClearedCells())];
            Assert.Equal(covered.Length, Map.MapAssetsHolder!.warFogManager!.GetAllBelow<Engine.UI.Image>().Length);
            Assert.Equal(!covered.Contains(Source), loot.Active);
            return string.Join(' ', covered);
        }

        Run(Source, Event(WAR_FOG_GROUP, s0: "a", cells: "3,3 6,1"), Event(WAR_FOG_GROUP, s0: "b", cells: "7,1"));
        // The empty part and the unknown group "c" are passed over. Group a covers 3,3 and 6,1,
        // group b covers 7,1.
        Run(Source, Event(WAR_FOG_CREATE, "[Group]", "a;;b;c"), Event(WAR_FOG_CREATE, cells: "8,1"));
        Assert.Equal("3,3 6,1 7,1 8,1", Covered());
        // Clearing 3,3 by list leaves 6,1 covered, although both came with the same group.
        Run(Source, Event(WAR_FOG_CLEAR, "[Group]", "b"), Event(WAR_FOG_CLEAR, "[List]", cells: "3,3"));
        Assert.Equal("6,1 8,1", Covered());
        Run(Source, Event(WAR_FOG_CLEAR, "[All]"));
        Assert.Equal("", Covered());
    }

    [Fact]
    public void Animator_scripts_reach_the_animator_that_they_name()
    {
        WithAnimator(_source).SubTiles.ForEach(variant => Child(variant!, "Lid").Add<Animator>());
        Open();
        DungeonTile tile = Map.GetTileByPos(Source)!;
        // Positions 0 to 2 are the lids of the three states, and 3 is the animator for changes of
        // state.
        Animator[] animators = [.. tile.SubTiles.Select(variant => variant!.GetBelow<Animator>(true)!), tile.StateChangeControll!];
        AnimatorPlan plan = new()
        {
            Parameters =
            [
                new() { Name = "n", Kind = AnimatorPlan.ParameterKind.Int },
                new() { Name = "Sys.CurState", Kind = AnimatorPlan.ParameterKind.Int },
                new() { Name = "f", Kind = AnimatorPlan.ParameterKind.Float },
                new() { Name = "b", Kind = AnimatorPlan.ParameterKind.Bool },
            ],
        };
        Array.ForEach(animators, animator => animator.Plan = plan);

        // Entries are separated by "||" and name the state, the child, the kind, the parameter and
        // the value. "New" is the state that is entered, here 1. The entry for "None" finds no
        // child and the last has no value, so n stays 4 and b stays false.
        const string OnChange = "New/Animator/Lid/Integer/n/4||New/Animator/None/Integer/n/5||New/Animator/Lid/Bool/b";
        const string Afterwards = "Current/Animator/[Default]/Float/f/0.5||StateControl/Animator/[Default]/Bool/b/true";
        Run(Source, Event(CHANGE_TILE_STATE, "", "[Self]", OnChange, l0: 1), Event(SET_ANIMATOR_VARIABLE, "", "[Self]", Afterwards));

        Assert.Equal((4, 0.5f, false), (animators[1].GetInt("n"), animators[1].GetFloat("f"), animators[1].GetBool("b")));
        Assert.Equal((1, true), (animators[3].GetInt("Sys.CurState"), animators[3].GetBool("b")));
    }

    /// <summary>
    /// A name that starts with "[OnceDone]" shows the entrance only if the player's record of this
    /// dungeon says so; without the prefix it is shown in any case.
    /// </summary>
    [Theory]
    [InlineData("Sparks", false, true)]
    [InlineData("[OnceDone]Sparks", false, false)]
    [InlineData("[OnceDone]Sparks", true, true)]
    public void A_state_may_keep_its_entrance_for_those_who_have_finished_the_dungeon(string name, bool isDone, bool shows)
    {
        DungeonTile variant = _source.SubTiles[1]!;
        variant.StateEnterAni = Child(variant, name);
        variant.StateEnterAni.Active = false;
        // The record is looked up under the current map, so both entries have to be there before
        // the state changes.
        G.S.DataSystem.Set(DungeonMapUtil.GetCurrentMapIdKey(), MapId);
        G.S.DataSystem.Set(DungeonMapUtil.FormatDungeonDetailDataKey(MapId), new UserDungeonItemDetailRsp { OnceDone = isDone });
        Open();

        Map.ChangeTileState(Source, 1, "");
        Assert.Equal(shows, Map.GetTileByPos(Source)!.Current!.StateEnterAni!.Active);
    }

    [Fact]
    public void An_effect_on_a_cell_is_sorted_with_the_map_and_ends_by_itself()
    {
        Open();
        // The last argument is the lifetime in seconds, which the check at the end measures.
        SceneObject effect = Map.GetTileByPos(Source)!.PlayAnimationOnCell(Make<SpriteDrawer>().Owner, 1)!;
        Step();
        Assert.InRange(effect.Get<SpriteDrawer>()!.SortingOrder, 1000, 1010);
        Assert.Equal(1, SecondsUntil(() => effect == null), 0.05);
    }

    [Fact]
    public void Tips_parts_and_saves_are_handed_on()
    {
        _source.SubObjects =
            [new() { name = "Flag", obj = Child(_source, "First") }, new() { name = "Flag", obj = Child(_source, "Last") }];
        PutVirtual(On(Trigger.TILE_POS_CHANGE, Note("moved")));
        Open();
        DungeonTile tile = Map.GetTileByPos(Source)!;
        // Drops the requests that opening the map has caused, so that only those of the events
        // below are compared.
        Server.Requests.Clear();

        // Two parts share the name "Flag", and only the last is switched off.
        new DungeonTileAction_ToggleChildActive().DoAction(Context, tile, Event(NONE, "Deactive", "Flag"));
        // The text in L[...] is translated and the spaces around it are kept. Without a closing
        // bracket the text is shown as it stands.
        Run(Source, Event(TEXT_TIPS, s0: " L[Mission.CantArrive] "), Event(TEXT_TIPS, s0: "L[as it is"), Event(TILE_POS_CHANGE_TRIGGER));
        Run(Source, Event(START_TRANSACTION), Event(SAVE_PROGRESS), Event(END_TRANSACTION), Event(SAVE_PROGRESS));
        Step(6);

        Assert.Equal([true, false], tile.SubObjects.Select(part => part.obj!.Active));
        Assert.Equal([" no way ", "L[as it is"], Tips);
        Assert.Equal(["moved"], Notes);
        // Four events give four requests. Only the save between the start and the end of the
        // transaction goes out without Sync.
        Assert.Equal([true, false, true, true], Server.Requests.Select(request => request.Sync));
    }

    /// <summary>
    /// An array cannot grow, so it has to remain the same object. Under a new name the first value
    /// creates a list: 2, then 2 and 3, and after the removal 3.
    /// </summary>
    [Fact]
    public void What_an_npc_holds_under_a_name_grows_only_if_it_is_a_list_that_can()
    {
        var npc = Make<DungeonNpcEntity>();
        int[] array = [1];
        npc.SetFieldObj("array", array);
        foreach (string name in (string[])["array", "new"])
        {
            npc.AddFieldObj(name, 2);
            npc.AddFieldObj(name, 3);
            npc.RemoveFieldObj(name, 2);
        }

        Assert.Same(array, npc.GetFieldObj("array"));
        Assert.Equal([3], Assert.IsType<List<object?>>(npc.GetFieldObj("new")));
    }

    /// <summary>
    /// Adds an inactive tile to the template under a name that TILE_CONVERT can ask for. It has to
    /// be called before Open, and it is one object, which can stand on only one cell at a time.
    /// </summary>
    private DungeonTile Prepare(string name)
    {
        var prepared = Child(Template.TileTemplateDic!, name).Add<DungeonTile>();
        prepared.Owner.Active = false;
        Template.TileTemplateDic!._dictionary!.Add(name, prepared.Owner);
        return prepared;
    }
}
