/*
 * Drives the dungeon with taps, clicks and map events, and checks the map, the coins and the
 * windows afterwards. Each test first reaches the lobby and opens the dungeon, since Map, Grid and
 * Thing speak of the floor that is loaded. Tests of lasting progress compare two Snapshot strings,
 * one taken before a restart and one after Launch, Enter and EnterDungeon, which must run in that
 * order. Some tests replace the server's answer to a request or drop the request, and do so before
 * the step that sends it.
 */
using Engine.Input;
using Engine.Scene;
using Pbdef;
using Protocol;
using Velquin.Server;

namespace World.Tests;

/// <summary>The two floors, played as a player would.</summary>
public sealed class FloorTests : DungeonTest
{
    /// <summary>
    /// Follows one fixed route, in which later steps rest on earlier ones: the first portal is
    /// touched after the lamps and the gate, the second after the lever, the crane and the
    /// monsters. Moving a step can leave a thing unreachable and make the test fail far from the
    /// cause.
    /// </summary>
    [Fact]
    public void A_new_player_plays_both_floors_to_their_end()
    {
        ReachLobby();
        EnterDungeon();
        Touch(Thing("keeper"));
        Click("Page");
        Click("Answer2");
        AwaitWords("Wounds");
        Settle();
        Use("chest", 1);
        Use("lamp", 2);
        Fight(Thing("monster"));
        Use("lamp", 0);
        Use("chest", 0);
        Use("raft");
        Use("raft");
        Use("raft");
        Use("gate");
        // The gate was used just now and must still be in state 0, as the millstone has not been
        // pushed yet.
        Assert.Equal(0, Thing("gate").CurrentState);
        for (int push = 0; push < 3; push++)
            Use("millstone");
        Use("chest", 2);
        Use("portal");
        AwaitWords("sleeps until");
        Use("lamp", 1);
        // Splitting gives one piece more than there are separators: "a 3/3 b 3/3 c" falls into
        // three pieces, so 3 - 1 = 2 means the words stand on the screen exactly twice.
        Assert.Equal(2, Words.Split("3/3").Length - 1);
        Touch(Thing("portal"));

        AwaitFloor("Second floor");
        Use("lever");
        Fight(Thing("monster", 1));
        Use("chest", 2);
        Touch(Thing("crossbow"));
        // The camera is measured a few frames after the touch and before Settle, so that its
        // movement is seen while the shot is under way and not after things have come to rest.
        float beforeShot = Map.MapCamera.CurrentLookAtPosition.X;
        Step(11, Frame);
        Assert.True(Map.MapCamera.CurrentLookAtPosition.X > beforeShot + 100, "The camera does not follow the bolt.");
        Settle();
        Use("chest", 0);
        Use("crane", 0);
        Use("crane", 1);
        Use("crane", 0);
        Use("lamp");
        Use("spring");
        Touch(Thing("shrine"));
        Click("Charm2");
        Settle();
        Assert.Equal(1, Thing("shrine").CurrentState);
        Fight(Thing("monster", 0));
        Use("chest", 1);
        Touch(Thing("portal"));
        AwaitWayOut();
        Click("Ok");

        EnterDungeon();
        AwaitWords("First floor");
    }

    [Fact]
    public void What_was_done_outlasts_a_kill_and_a_floor_begun_anew_pays_no_chest_twice()
    {
        ReachLobby();
        EnterDungeon();
        // Taken before anything is touched, as the yardstick for the floor begun anew; the coins
        // are counted here too, before the chest pays for the first time.
        string untouched = Snapshot();
        long coins = Coins();
        Use("chest", 1);
        Use("lamp", 2);
        string left = Snapshot();

        Launch();
        Enter();
        EnterDungeon();
        Assert.Equal(left, Snapshot());

        // The old map is kept so that the wait can tell it from its successor. The variable is not
        // assigned again, so it equals null only once the engine counts the object as destroyed.
        DungeonMapController old = Map;
        Click("Back");
        Click("BeginAnew");
        Await(() => old == null);
        AwaitFloor();
        Assert.Equal(untouched, Snapshot());
        Touch(Thing("chest", 1));
        AwaitWords("You have taken what was here");
        // The chest has been touched on the old floor and on the new one, yet the sum since the
        // start is a single 8,000.
        Assert.Equal(coins + 8_000, Coins());
    }

    /// <summary>
    /// Only change requests with IsFullData set are dropped, so whatever the reopened floor shows
    /// has to come from the smaller batches sent during play.
    /// </summary>
    [Fact]
    public void Fog_that_was_lifted_last_stays_away_after_a_kill()
    {
        // A program that is killed sends no last record.
        Disturb(request =>
            request is UserDungeonClientExtraDataChangeReq { IsFullData: true } ? RequestFault.Dropped : RequestFault.None);
        ReachLobby();
        EnterDungeon();
        Touch(Thing("keeper"));
        Click("Page");
        Click("Answer2");
        Settle();
        AssertOutlastsKill();

        // Reaches the second floor by running the portal's own event, without the tasks of the
        // first floor. The lamp must be looked up after the new floor has loaded, as Thing
        // searches the current map.
        Run(Thing("portal"), DungeonTileEventType.COMMON_MECHANISM_TRIGGER);
        AwaitFloor("Second floor");
        DungeonTile beacon = Thing("lamp");
        Map.DoDungeonEvent(beacon, beacon.Current!.Triggers[0].Events);
        Settle();
        Assert.Equal(1, beacon.CurrentState);
        AssertOutlastsKill();

        // Leaves the test inside the restarted program, so things found before the call belong to
        // a map that is gone.
        void AssertOutlastsKill()
        {
            string left = Snapshot();
            Launch();
            Enter();
            EnterDungeon();
            Assert.Equal(left, Snapshot());
        }
    }

    [Fact]
    public void The_back_key_asks_before_it_leaves_and_only_closes_what_lies_above()
    {
        ReachLobby();
        EnterDungeon();
        // The second round shows that closing the question with the key does not keep it from
        // being asked again.
        for (int round = 0; round < 2; round++)
        {
            PressEscape();
            Await(() => Reachable("Leave") != null);
            PressEscape();
            Pass(1, Frame);
            Assert.Null(Reachable("Leave"));
            Assert.True(IsOpen(Dungeon));
        }

        static void PressEscape()
        {
            InputFeed.KeyPress(Key.Escape);
            Step(2, Frame);
        }
    }

    [Fact]
    public void A_story_waits_for_the_question_whether_to_leave()
    {
        ReachLobby();
        EnterDungeon();
        Use("keeper");
        Click("Back");
        Await(() => Reachable("Leave") != null);
        // Fires the trigger directly while the question is up. The pause after it matters: a check
        // made at once would also pass if the story were merely a frame late.
        Map.TriggerCellEvent(Thing("keeper"), DungeonTileTriggerType.ROLE_REACH_NEAREST_NODE);
        Pass(1, Frame);
        Assert.False(IsOpen(Story));

        Click("Close");
        AwaitWindow(Story);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Of_two_that_speak_in_the_same_frame_the_second_waits_for_the_first(bool isCovered)
    {
        ReachLobby();
        EnterDungeon();
        Use("keeper");
        if (isCovered)
        {
            Click("Back");
            Await(() => Reachable("Leave") != null);
        }
        var keeper = Thing("keeper");
        // The order of these two calls decides who speaks first. When covered, both must wait
        // behind the question, and closing it may release the help text but not yet the story.
        Map.DoDungeonEvent(keeper, [new() { EventType = DungeonTileEventType.HELP, String0 = "Dungeon.Out.Text" }]);
        Map.TriggerCellEvent(keeper, DungeonTileTriggerType.ROLE_REACH_NEAREST_NODE);
        if (isCovered)
            Click("Close");

        AwaitWords("found the way out");
        Pass(1, Frame);
        Assert.False(IsOpen(Story));
        Click("Ok");
        AwaitWindow(Story);
        Settle();
    }

    [Fact]
    public void The_question_whether_to_leave_is_there_again_after_a_battle_that_was_already_on_its_way()
    {
        ReachLobby();
        EnterDungeon();
        Await(() => Reachable("Back") != null);
        Press(Reachable("Back")!.Value);
        // A single frame lets the press on Back take effect, but the question is not awaited, so
        // the battle is asked for while the question is still opening.
        Step(1, Frame);
        Map.DoDungeonEvent(Thing("monster"), [new() { EventType = DungeonTileEventType.BATTLE, Long0 = 104 }]);
        AwaitWindow("Dungeon/Screen/UIWayBack");
        Assert.False(IsOpen("Battle/Screen/UIBattle"));

        Click("Skip");
        Click("Onward");

        Click("Leave");
        Await(() => !IsOpen(Dungeon));
    }

    [Fact]
    public void No_story_begins_on_a_floor_that_is_being_left()
    {
        ReachLobby();
        EnterDungeon();
        Use("keeper");
        Click("Back");
        Click("Leave");
        // Guards the meaning of the test: the trigger below must fire while the dungeon is closing
        // but still open.
        Assert.True(IsOpen(Dungeon));
        Map.TriggerCellEvent(Thing("keeper"), DungeonTileTriggerType.ROLE_REACH_NEAREST_NODE);
        Await(() => !IsOpen(Dungeon));
        Pass(2, Frame);
        Assert.NotNull(Reachable("March"));
    }

    [Fact]
    public void A_refused_chest_stays_shut_and_a_logout_in_mid_walk_leaves_nothing_behind()
    {
        ReachLobby();
        World.Server.Requests.Handle<UserDungeonSplotTakeRewardReq>((context, _) => context.Refuse(ErrorCode.ESystemError));
        EnterDungeon();
        Use("chest", 1);
        Assert.Equal(0, Thing("chest", 1).CurrentState);

        // The tap is not awaited, so the logout strikes while the walker is on his way back from
        // the chest.
        Tap(Thing("start").Pos);
        EventCenter.Invoke(EventNames.Logout);
        AwaitWindow(WinID.UILoginMainPage);
        Assert.Empty(SceneObject.FindAll<DungeonMapController>());
        Enter();
        EnterDungeon();
    }

    [Fact]
    public void A_lost_battle_leaves_the_monster_standing_and_the_party_as_it_came()
    {
        ReachLobby();
        Player? player = null;
        // Keeps the player of the first request that arrives. The local functions below rely on
        // it, so they may be called only after EnterDungeon has caused a request.
        World.Server.Requests.Received += context => player ??= context.Player;
        EnterDungeon();
        // One hero with a single point of health and the rest with none make the defeat certain
        // enough to test; 10,000 for each later turns the same fight into a victory.
        SetHealth(first: 1, others: 0);
        string wounded = Health();

        Fight(Thing("monster"));
        AwaitWords("draws back");
        Assert.Equal(0, Thing("monster").CurrentState);
        Assert.False(Grid.IsWalkable(Thing("monster").Pos));
        Assert.Equal(wounded, Health());

        SetHealth(first: 10_000, others: 10_000);
        Fight(Thing("monster"));
        Assert.Equal(1, Thing("monster").CurrentState);

        DungeonMSgNew Saved() => DungeonMSgNew.Parser.ParseFrom(Convert.FromBase64String(player!.Data.Memo("dungeon")!));

        string Health() => string.Join(' ', Saved().DungeonInfo[1].CurHeroHp);

        void SetHealth(uint first, uint others)
        {
            // Saved parses the memo afresh on each call, so a change to the result is lost unless
            // it is encoded and written back with SetMemo.
            DungeonMSgNew dungeon = Saved();
            var places = player!.Data.FullFormationInfo!.FullFormationInfo[(uint)FORMATION_TYPE.Main].FormationItems.Values;
            foreach (var (index, place) in places.Index())
                dungeon.DungeonInfo[1].CurHeroHp[place.HeroSid] = index == 0 ? first : others;
            player.Data.SetMemo("dungeon", Convert.ToBase64String(dungeon.ToByteArray()));
        }
    }

    [Fact]
    public void Progress_that_does_not_fit_is_told_and_can_be_given_up()
    {
        ReachLobby();
        bool isUnfit = true;
        int offTheMap = DungeonMapUtil.ConvertCoordToInt(new CellPos(200, 200));
        // Saved progress that puts the walker on cell (200, 200), which the floor does not have.
        var elsewhere = new UserDungeonClientExtraData { ClientSend = true, RolePos = offTheMap };
        World.Server.Requests.Handle<UserDungeonItemDetailReq>((_, _) =>
            new UserDungeonItemDetailRsp { RecordsInfo = isUnfit ? elsewhere : null });
        Click("Dungeon");
        AwaitWords("does not fit");
        ExpectError("cannot be played");

        // The handler reads this variable at each request, so it must change before BeginAnew is
        // clicked; from then on the answer holds no record and the floor starts fresh.
        isUnfit = false;
        Click("Ok");
        Click("BeginAnew");
        AwaitFloor("First floor");
        Assert.Equal(Thing("start").Pos, Walker);
    }

    /// <summary>
    /// Joins the walker's cell, the state of each thing, the cleared fog and the walkable cells
    /// into one string. Equal strings also need the cells listed in the same order.
    /// </summary>
    private static string Snapshot() => string.Join('\n',
        Walker,
        string.Join(' ', Things.Select(thing => $"{thing.StringTag}{thing.Pos}={thing.CurrentState}")),
        string.Join(' ', Map.EventExecContext.WarFogManager.GetWarFogClearedCells()),
        string.Join(' ', Grid.GetCurrentWalkableTiles()));
}
