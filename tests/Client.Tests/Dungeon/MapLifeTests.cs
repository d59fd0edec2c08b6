/*
 * Follows a map from loading to closing and back, against a server whose record is all that may
 * outlive it. Open brings a map up in one go, while Load and Finish split the start so that a test
 * can step frames, hide the map or break something in between. Reenter leaves and opens again,
 * after which tiles run their create triggers once more and the saved record has to win over them.
 * Loops over two visits make sure that the first return did not itself spoil the record.
 */
using Engine;
using Engine.Scene;
using Pbdef;
using Protocol;
using static DungeonMapUtil;
using static DungeonTileEventType;
using Mood = Client.Tests.ProgressServer.Mood;
using Trigger = DungeonTileTriggerType;

namespace Client.Tests;

/// <summary>Starting, failing, leaving and coming back.</summary>
public sealed class MapLifeTests : DungeonTest
{
    /// <summary>
    /// With 0 frames the details from the server come while assets may still be loading; with 60
    /// they come last.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(60)]
    public void A_map_starts_once_whichever_input_comes_last_and_also_while_hidden(int framesBeforeDetail)
    {
        Put(At(3, 3), On(Trigger.TILE_CREATE, Note("created")), On(Trigger.MAP_INIT, Note("init")));
        Load();
        Map.Owner.Active = false;
        Map.OnMapInitComplete.Add(() => Notes.Add("complete"));
        Step(framesBeforeDetail);
        Finish();
        // Details that arrive a second time must not start the map again, nor may showing it: the
        // notes below hold one of each.
        Map.RefreshMapDetailData(null);
        Map.Owner.Active = true;
        Step(10);

        Assert.Equal(["created", "init", "complete"], Notes);
        Assert.Equal(Yard.Length, Fog.GetWarFogClearedCells().Count);
        AssertRoleOn(Start);
    }

    [Fact]
    public void What_was_saved_wins_over_what_tiles_set_when_they_are_created()
    {
        // The save sits inside the creation on purpose. On a return it runs after the tile has set
        // oil to 3, and must not put that 3 into the record in place of the player's 1.
        Put(At(3, 3), On(
            Trigger.TILE_CREATE, Event(RUNTIME_INT_MODIFY, "SetValue", "oil", l0: 3),
            Event(NAV_MAP_CELL_CHANGE, cells: "3,3 4,3"), Event(SAVE_PROGRESS)));
        Open();
        Map.PushIntValue("oil", 1);
        // The event has blocked 3,3 and 4,3; opening just one of them again shows that the layer
        // is restored cell by cell.
        Map.ChangeNavLayerState(null, At(3, 3), walkable: true);

        for (int visit = 0; visit < 2; visit++)
        {
            Reenter();
            Assert.Equal((1, true, false), (Map.GetIntValue("oil"), Grid.IsWalkable(At(3, 3)), Grid.IsWalkable(At(4, 3))));
        }
        // Variables that the engine keeps for itself, such as the running trigger type, have no
        // place in the record.
        Assert.Equal(["oil"], Server.Record.IntMap.Keys);
    }

    [Fact]
    public void Saved_states_and_places_outlast_those_that_tiles_take_when_they_are_created()
    {
        WithStates(Put(At(3, 3)), On(
            Trigger.TILE_CREATE, Event(CHANGE_TILE_STATE, s0: "[Self]", l0: 1), Event(CHANGE_TILE_POS, s0: "[Self]", cells: "5,5")), null);
        Open();
        AssertMoved(At(3, 3), At(5, 5));
        // Back to state 0, since l0 is left at its default. A saved 0 has to count as saved, or
        // the tile would keep the state 1 that its creation sets on the next visit.
        Run(At(5, 5), Event(CHANGE_TILE_STATE, s0: "[Self]"), Event(CHANGE_TILE_POS, s0: "[Self]", cells: "6,4"));

        for (int visit = 0; visit < 2; visit++)
        {
            Reenter();
            AssertMoved(At(3, 3), At(6, 4));
            Assert.Equal(0, Map.GetTileByPos(At(6, 4))!.CurrentState);
            Assert.Null(Map.GetTileByPos(At(5, 5)));
        }
    }

    [Fact]
    public void A_tile_that_an_event_has_moved_off_the_grid_does_not_close_the_map()
    {
        Put(At(3, 3));
        Open();
        Run(At(3, 3), Event(CHANGE_TILE_POS, s0: "[Self]", cells: "3,40"));
        Reenter();
        Assert.Null(Map.LoadFailure);
        AssertMoved(At(3, 3), At(3, 40));
    }

    [Fact]
    public void A_player_who_left_on_a_cell_without_a_way_out_comes_back_to_the_portal_there()
    {
        CellPos portal = At(8, 5);
        Put(portal, On(Trigger.USER_CLICK, Event(ROLE_POS_CHANGE, "Fly", f0: 1, at: At(2, 2))));
        Open();
        // The role is put on the portal first; then its cell and those beside it are blocked, so
        // no step leads away.
        Run(portal, Event(ROLE_POS_CHANGE, "Fly", f0: 1, at: portal), Event(NAV_MAP_CELL_CHANGE, cells: "8,5 7,5 8,4 7,4"));
        Settle();

        Reenter();
        AssertRoleOn(portal);
        // The role taps the cell it stands on, which needs no path and still raises the click.
        Tap(portal);
        Settle();
        AssertRoleOn(At(2, 2));
    }

    [Fact]
    public void A_missing_variant_is_named_by_its_cell()
    {
        Put(At(3, 4)).SubTiles.Add(null);
        Open();
        // A null variant is reported as an error with map and cell, while the map opens all the
        // same.
        ExpectError($"null child tile:[{MapId}].3,4");
    }

    [Fact]
    public void A_cell_of_a_layer_that_the_server_names_twice_stays_as_the_player_left_it()
    {
        int cell = ConvertCoordToInt(At(4, 4));
        // Both entries name the same layer and cell. They are applied in order, so the later false
        // holds.
        Server.Record = new()
        {
            ExtraNavMapChanges =
            {
                new UserDungeonClientExtraDataNavMapChange { NavMapName = Water, NavMapChange = { [cell] = true } },
                new UserDungeonClientExtraDataNavMapChange { NavMapName = Water, NavMapChange = { [cell] = false } },
            },
        };
        Open();
        Assert.False(Map.GetTileMapByName(Water)!.IsWalkable(At(4, 4)));

        // The player's change must come back as true, which fails if one of the older entries
        // outlives the save and is applied after it.
        Map.ChangeNavLayerState(Water, At(4, 4), walkable: true);
        Reenter();
        Assert.True(Map.GetTileMapByName(Water)!.IsWalkable(At(4, 4)));
    }

    [Fact]
    public void Tiles_that_took_each_others_places_come_back_with_their_own_states()
    {
        Cells("3,3 4,3 5,3").ForEach(cell => WithStates(Put(cell), null, null));
        Put(At(8, 5), On(Trigger.TILE_CREATE, Note("created")));
        Open();
        // The tiles of 3,3 and 4,3 swap by way of 1,1, because a cell is looked up by the tile
        // standing on it. State 1 then goes to whichever tile is on 4,3 now, the one from 3,3.
        // With state -1 the acting tile removes itself.
        Run(At(8, 5),
            Event(CHANGE_TILE_POS, at: At(3, 3), cells: "1,1"), Event(CHANGE_TILE_POS, at: At(4, 3), cells: "3,3"),
            Event(CHANGE_TILE_POS, at: At(1, 1), cells: "4,3"), Event(CHANGE_TILE_STATE, l0: 1, cells: "4,3"),
            Event(CHANGE_TILE_STATE, s0: "[Self]", l0: -1));

        for (int visit = 0; visit < 2; visit++)
        {
            // Rebuilding the lookup of tiles by cell must not mix up tiles that stand on each
            // other's source cells.
            Map.RefineTileDic();
            AssertMoved(At(3, 3), At(4, 3));
            AssertMoved(At(4, 3), At(3, 3));
            Assert.Equal([0, 1, 0], Cells("3,3 4,3 5,3").Select(cell => Map.GetTileByPos(cell)!.CurrentState));
            Reenter();
        }
        Assert.Null(Map.GetTileByPos(At(8, 5)));
        // The removed tile stays away on a return, so its create trigger has run just once.
        Assert.Single(Notes);
    }

    [Theory]
    [InlineData("no template", DungeonLoadFailure.Template)]
    [InlineData("garbled template", DungeonLoadFailure.Template)]
    [InlineData("no terrain", DungeonLoadFailure.Template)]
    [InlineData("null triggers", DungeonLoadFailure.Template)]
    [InlineData("no default layer", DungeonLoadFailure.Template)]
    [InlineData("climbing layer", DungeonLoadFailure.NavigationMap)]
    [InlineData("no file", DungeonLoadFailure.NavigationMap)]
    [InlineData("garbled file", DungeonLoadFailure.NavigationMap)]
    [InlineData("no bounds", DungeonLoadFailure.NavigationMap)]
    [InlineData("reversed bounds", DungeonLoadFailure.NavigationMap)]
    [InlineData("huge bounds", DungeonLoadFailure.NavigationMap)]
    [InlineData("role outside", DungeonLoadFailure.Progress)]
    public void A_map_that_cannot_be_played_says_so_once_and_saves_nothing(string damage, DungeonLoadFailure expected)
    {
        // Files are shipped in here, so this has to come before Load. The case without a template
        // damages nothing and asks for a path that does not exist.
        Damage(damage);
        List<DungeonLoadFailure> failures = [];
        Load(damage == "no template" ? "Dungeons/Yard/Other" : TemplatePath);
        Map.OnMapLoadFailed.Add(failures.Add);
        Map.OnMapInitComplete.Add(() => Notes.Add("complete"));
        Finish();
        // Tapping and leaving are tried on the failed map too: neither may raise a second failure
        // or send a save.
        Tap(At(2, 2));
        Leave();

        ExpectError("cannot be played");
        TakeErrors("");
        // The list holds one entry, so a failure is reported once and with its kind.
        Assert.Equal([expected], failures);
        Assert.Empty(Notes);
        Assert.Empty(Server.Requests);
    }

    [Fact]
    public void A_map_that_is_closed_at_any_moment_of_its_start_leaves_nothing_behind()
    {
        Server.Record = new UserDungeonClientExtraData { IntMap = { ["kept"] = 1 } };
        // The number of frames sweeps over the start, so the map is closed at a different stage in
        // each round.
        for (int frames = 0; frames < 12; frames++)
        {
            Load();
            Map.RefreshMapDetailData(new UserDungeonItemDetailRsp { RecordsInfo = Server.Record });
            Step(frames);
            Leave();
            EngineObject.DestroyNow(Figure.Owner);
            // Loads still under way get time to end, and must then release what they fetched.
            Pass(12, longestFrame: 0.05);

            Assert.Empty(GameAssets.Requests);
            Assert.Empty(SceneObject.FindAll<DungeonMapAssetsHolder>());
            // A map closed before it has taken over the record must not save its own empty state
            // over it.
            Assert.Equal(1, Server.Record.IntMap["kept"]);
        }
        // At least one round got far enough to save, so the check on the kept value has had
        // something to catch.
        Assert.NotEmpty(Server.Requests);
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(60, false)]
    [InlineData(60, true)]
    public void A_map_that_is_closed_without_ever_having_been_shown_leaves_nothing_behind(int frames, bool hasStarted)
    {
        Load(isShown: false);
        Step(frames);
        if (hasStarted)
            Finish();
        // Destroyed directly, without Leave, since an object that was never shown may miss the
        // callbacks that normally clean up.
        EngineObject.DestroyNow(Map.Owner);
        Pass(12, longestFrame: 0.05);

        Assert.Empty(GameAssets.Requests);
        Assert.Empty(SceneObject.FindAll<DungeonMapAssetsHolder>());
        Assert.Null(SceneObject.Find("ObjectPool"));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Nothing_is_lost_to_a_bad_server_whenever_the_player_leaves(int seed)
    {
        // The seed fixes the server's moods, the taps and the waits, so a failing run can be
        // repeated.
        var random = new Random(seed);
        Template.FogDispelRadius = 1;
        // Stones that slide when the role comes near, which makes positions and blocked cells part
        // of what must survive.
        foreach (CellPos cell in Cells("3,2 3,4 6,3"))
            PutBlocking(cell, On(Trigger.ROLE_REACH_NEIGHBOR, Event(PUSH_TILE_TO_DEST, l0: 1, l1: 1)));
        // Levers: a click flips the variable between 0 and 1, and the state of the tile and a cell
        // of the water layer depend on it. The diary gets the lever's cell appended, so a click
        // that is lost, doubled or out of order shows in the text.
        foreach (CellPos cell in Cells("1,3 2,1 2,4"))
        {
            Put(cell, On(
                Trigger.USER_CLICK, Event(RUNTIME_INT_MODIFY, "BitwiseXor", "lever", l0: 1),
                Event(CHANGE_TILE_STATE, "SplitListLR", "lever", l1: 12, cells: $"{cell}"),
                Event(NAV_MAP_CELL_CHANGE, "SplitListLR", "lever", Water, cells: "5,5"),
                Event(RUNTIME_STRING_MODIFY, "Append", "diary", $"{cell};")));
        }
        Server.NextMood = () => (Mood)random.Next(5);
        Open();

        for (int visit = 0; visit < 8; visit++)
        {
            for (int i = 0; i < 12; i++)
            {
                List<CellPos> near = Grid.GetVisibleTiles([Role.CurrentCellPos], 1);
                Tap(near[random.Next(near.Count)]);
                // Between no frame and 19, so the next tap or the leaving often falls into a
                // movement.
                Step(random.Next(20), 0.1);
            }

            // Taken before leaving, perhaps in the middle of a movement: what the map reports now
            // has to be what it reports after the return.
            string before = Snapshot();
            Leave();
            // Waits 0, 100 or 200 frames, so the map is opened again both with saves still under
            // way and long after them.
            Step(random.Next(3) * 100, 0.1);
            Open();
            Assert.Equal(before, Snapshot());
        }

        // The program ends: only what the server has counts.
        Server.NextMood = () => Mood.Answers;
        Map.SaveProgress(true);
        // Gives saves that were refused earlier time to be repeated and movements time to end,
        // before the state is taken that must be on the server.
        Pass(120, longestFrame: 0.25);
        string saved = Snapshot();
        // No Leave here, so nothing more is handed over in an orderly way.
        EngineObject.DestroyNow(Map.Owner);
        Open();
        Assert.Equal(saved, Snapshot());
        // Stones did move in this run, so shifted positions were really put to the test.
        Assert.NotEmpty(Server.Record.PosShift);
        TakeErrors($"{Server.Refusal}");
    }

    /// <summary>
    /// One line for each cell of the yard with its fog, both layers and the tile on it, then one
    /// for role, lever and diary. The source cell is included because it tells apart tiles that
    /// have changed places.
    /// </summary>
    private string Snapshot() => string.Join('\n', Yard
        .Select(cell => $"{cell} {Fog.GetWarFogCellState(cell)} {Grid.IsWalkable(cell)} {Map.GetTileMapByName(Water)!.IsWalkable(cell)} "
            + (Map.GetTileByPos(cell) is { } tile ? $"{tile.SourcePos} {tile.CurrentState}" : ""))
        .Append($"{Role.CurrentCellPos} {Map.GetIntValue("lever")} {Map.GetStringValue("diary")}"));

    /// <summary>
    /// Works in two steps around ShipFiles. Changes to the template or the record come first so
    /// that they are shipped along, while broken files come afterwards, since shipping would
    /// overwrite them with good ones. A name that neither switch knows changes nothing.
    /// </summary>
    private void Damage(string damage)
    {
        string file = $"TileMaps/{MapId}{Water}.bytes";
        Action? beforeShipping = damage switch
        {
            "no terrain" => () => Template.TerrainLayer = null,
            "null triggers" => () => Put(At(3, 3)).Triggers = null!,
            "no default layer" => () => Template.NavigationLayers = Template.NavigationLayers[1..],
            "climbing layer" => () => Template.NavigationLayers[1].Name = "../TileMaps/7",
            "role outside" => () => Server.Record = new() { ClientSend = true, RolePos = ConvertCoordToInt(At(30, 2)) },
            _ => null,
        };
        beforeShipping?.Invoke();
        ShipFiles();

        Action? afterShipping = damage switch
        {
            "garbled template" => () => BundleTest.ShipBundle("dungeons/yard", new byte[100]),
            "no file" => () => File.Delete(Path.Combine(Engine.Platform.App.PackagePath, file)),
            "garbled file" => () => Ship(file, [18, 200, 1]),
            "no bounds" => () => Ship(file, new NavMap { Version = "1" }.ToByteArray()),
            "reversed bounds" => () => Ship(file, NavFile(8, 8, 0, 0, []).ToByteArray()),
            "huge bounds" => () => Ship(file, NavFile(int.MinValue, int.MinValue, int.MaxValue - 1, int.MaxValue - 1, []).ToByteArray()),
            _ => null,
        };
        afterShipping?.Invoke();
    }
}
