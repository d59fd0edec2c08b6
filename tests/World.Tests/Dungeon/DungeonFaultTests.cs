/*
 * Breaks one thing at a time, such as a package file, a script, an answer from the server or the
 * moment of a tap, and checks that the dungeon can still be played and that progress is right. The
 * steps come from DungeonTest: enter, use things by kind and number, leave. Disturb takes a
 * function that chooses a fault for each request, and a later call replaces it, so many tests
 * disturb first and then let requests through. Errors that a fault is bound to log are claimed
 * with TakeErrors or ExpectError.
 */
using Engine.Input;
using Engine.Platform;
using glib;
using Pbdef;
using Velquin.Server;

namespace World.Tests;

/// <summary>Damaged files, failing scripts and unlucky moments: the player is told, loses nothing and is never locked out.</summary>
public sealed class DungeonFaultTests : DungeonTest
{
    [Theory]
    [InlineData(true, true)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    [InlineData(false, false)]
    public void A_floor_whose_file_is_missing_or_cut_short_is_told_and_keeps_its_progress(bool isTemplate, bool isMissing)
    {
        string package = CopyPackage();
        // Single makes the test fail if the package holds no such file or more than one.
        string file = Directory.GetFiles(package, isTemplate ? "floor1" : "1.bytes", SearchOption.AllDirectories).Single();
        byte[] whole = File.ReadAllBytes(file);
        ReachLobby();
        EnterDungeon();
        // Numbers count from 0, so this is the third lamp. Its state is the progress that must
        // outlast the damaged file.
        Use("lamp", 2);

        Launch(() => App.PackagePath = package);
        Enter();
        File.Delete(file);
        // The cut file keeps its first 101 bytes. The range throws on a shorter file, so the
        // chosen files have to be longer than that.
        if (!isMissing)
            File.WriteAllBytes(file, whole[..101]);
        Click("Dungeon");
        AwaitWords("cannot be read");
        Click("Ok");
        Await(() => !IsOpen(Dungeon));
        ExpectError("cannot be played");
        TakeErrors("");

        // With the file whole again, the same client must open the floor without a new launch.
        File.WriteAllBytes(file, whole);
        EnterDungeon();
        Assert.Equal(1, Thing("lamp", 2).CurrentState);
    }

    [Fact]
    public void The_map_takes_taps_when_the_windows_of_story_and_battle_cannot_be_loaded()
    {
        string package = CopyPackage();
        string bundles = Directory.GetDirectories(Path.Combine(package, "AssetBundles")).Single();
        // The keeper needs the story bundle and the monster the battle bundle. Both go before the
        // launch, so the client never has them loaded.
        File.Delete(Path.Combine(bundles, "dungeon", "story"));
        File.Delete(Path.Combine(bundles, "battle", "screen"));
        ReachLobby();
        Launch(() => App.PackagePath = package);
        Enter();
        EnterDungeon();
        Use("keeper");
        Use("monster");

        Assert.NotEqual(0, TakeErrors("Could not find file"));
        // The monster counts as beaten although its battle could not be shown.
        Assert.Equal(1, Thing("monster").CurrentState);
    }

    [Fact]
    public void The_map_takes_taps_after_a_script_function_has_thrown()
    {
        ReachLobby();
        EnterDungeon();
        // From here on a call of CountGoals throws. Use waits until the map is free again, so a
        // map that stayed locked would fail there.
        Map.RegisterRtFunction("CountGoals", (_, _, _) => throw new InvalidOperationException("out of order"));
        Use("chest", 1);
        Use("lamp", 2);

        Assert.Equal(2, TakeErrors("out of order"));
        Assert.Equal(1, Thing("lamp", 2).CurrentState);
    }

    [Fact]
    public void The_map_takes_taps_after_a_script_has_thrown_over_the_servers_answer()
    {
        ReachLobby();
        // The server only reports success, so the chest's answer does reach the client's script,
        // which then runs into the throwing ShowTips.
        World.Server.Requests.Handle<UserDungeonSplotTakeRewardReq>((context, _) => context.Succeed());
        EnterDungeon();
        Hotfixer.FixMethod(nameof(GlobalScrollingTips), nameof(GlobalScrollingTips.ShowTips), ((Delegate)Throw).Method);
        try
        {
            Use("chest", 1);
        }
        finally
        {
            // Passing null takes the replacement out again. It has to happen even if the tap
            // fails, or ShowTips would go on throwing in whatever runs next.
            Hotfixer.FixMethod(nameof(GlobalScrollingTips), nameof(GlobalScrollingTips.ShowTips), null);
            TakeErrors("HotFix");
        }
        Use("lamp", 2);

        Assert.NotEqual(0, TakeErrors("out of order"));
        Assert.Equal(1, Thing("lamp", 2).CurrentState);

        static void Throw(object tips, string? message) => throw new InvalidOperationException("out of order");
    }

    [Fact]
    public void A_shrine_whose_answer_is_lost_is_spent_at_the_next_touch()
    {
        ReachLobby();
        EnterDungeon();
        Run(Thing("portal"), DungeonTileEventType.COMMON_MECHANISM_TRIGGER);
        AwaitFloor("Second floor");

        // Only the first choice goes without an answer; a repeated request gets through.
        DisturbOnce<UserDungeonChoiseRelicReq>(RequestFault.Unanswered);
        Run(Thing("shrine"), DungeonTileEventType.RELIC_SELECT);
        Click("Charm2");
        Settle();
        Assert.Equal(0, Thing("shrine").CurrentState);

        // No charm is clicked this time: the touch alone has to bring the shrine to the state the
        // server already has.
        Run(Thing("shrine"), DungeonTileEventType.RELIC_SELECT);
        Settle();
        Assert.Equal(1, Thing("shrine").CurrentState);
    }

    [Fact]
    public void A_chest_whose_answer_is_lost_frees_the_map_again_and_pays_once()
    {
        ReachLobby();
        EnterDungeon();
        long coins = Coins();
        // Holds for repeated requests as well, until the next Disturb, so the chest stays closed
        // for the client.
        Disturb(request => request is UserDungeonSplotTakeRewardReq ? RequestFault.Unanswered : RequestFault.None);
        Use("chest", 1);
        Assert.Equal(0, Thing("chest", 1).CurrentState);

        Disturb(_ => RequestFault.None);
        Use("chest", 1);
        Assert.Equal(1, Thing("chest", 1).CurrentState);
        // The reward counts once although the chest was asked for more than once: from 500 coins,
        // 8,500 is right and 16,500 would be a double payment.
        Assert.Equal(coins + 8_000, Coins());
    }

    [Theory]
    [InlineData(RequestFault.Dropped)]
    [InlineData(RequestFault.Unanswered)]
    [InlineData(RequestFault.Late)]
    [InlineData(RequestFault.LinkLost)]
    public void A_reset_or_descent_without_an_answer_ends_on_the_floor_that_the_server_has(RequestFault fault)
    {
        ReachLobby();
        EnterDungeon();
        Use("lamp", 2);

        DungeonMapController old = Map;
        DisturbOnce<UserDungeonDoResetReq>(fault);
        Click("Back");
        Click("BeginAnew");
        // The variable is not assigned again; the comparison turns true because the engine treats
        // a destroyed object as null. Without this wait, AwaitFloor could be content with the old
        // floor, which has the same name.
        Await(() => old == null);
        AwaitFloor("First floor");
        Assert.Equal(0, Thing("lamp", 2).CurrentState);

        Descend();
        AwaitFloor("Second floor");
        Descend();
        AwaitWayOut();
        TakeErrors("Connection");

        void Descend()
        {
            // Splits the descent in two: requests pass until the portal's own request, which gets
            // the fault, and after that only a full record meets a lost link.
            bool hasAsked = false;
            Disturb(request =>
            {
                // If the old floor's record were sent now, the question which floor the server has would be lost with the link.
                if (hasAsked)
                    return request is UserDungeonClientExtraDataChangeReq { IsFullData: true } ? RequestFault.LinkLost : RequestFault.None;
                hasAsked = request is UserDungeonCommonSplotReq;
                return hasAsked ? fault : RequestFault.None;
            });
            Run(Thing("portal"), DungeonTileEventType.COMMON_MECHANISM_TRIGGER);
        }
    }

    [Theory]
    [InlineData(RequestFault.Unanswered)]
    [InlineData(RequestFault.Late)]
    public void A_floor_that_the_server_has_begun_anew_stays_so_when_the_player_does_not_wait_for_the_answer(RequestFault fault)
    {
        ReachLobby();
        EnterDungeon();
        Use("lamp", 2);
        // Stays in force to the end of the test, so the client does not get a prompt answer to a
        // reset at any point.
        Disturb(request => request is UserDungeonDoResetReq ? fault : RequestFault.None);
        Click("Back");
        Click("BeginAnew");
        Pass(2, Frame);
        LeaveDungeon();

        EnterDungeon();
        // The server's reset wins over the lit lamp that the client had recorded.
        Assert.Equal(0, Thing("lamp", 2).CurrentState);
    }

    [Fact]
    public void A_last_record_that_a_logout_overtakes_is_saved_after_the_next_login()
    {
        ReachLobby();
        EnterDungeon();
        // The server gets no record of the lamp, so only the client knows of it when the logout
        // comes.
        Disturb(request => request is UserDungeonClientExtraDataChangeReq ? RequestFault.Dropped : RequestFault.None);
        Use("lamp", 2);
        LeaveDungeon();
        EventCenter.Invoke(EventNames.Logout);
        AwaitWindow(WinID.UILoginMainPage);

        bool isSaved = false;
        // Lets requests pass and only watches. It is set before Enter so that a record sent during
        // the login is not missed, and |= keeps the result true once a full record has been seen.
        Disturb(request =>
        {
            isSaved |= request is UserDungeonClientExtraDataChangeReq { IsFullData: true };
            return RequestFault.None;
        });
        Enter();
        Await(() => isSaved);
    }

    [Fact]
    public void A_last_record_that_gets_through_while_the_floor_opens_again_is_not_lost()
    {
        ReachLobby();
        EnterDungeon();
        // Refused requests are answered with an error, which is why ErrorCode messages are claimed
        // at the end.
        Disturb(request => request is UserDungeonClientExtraDataChangeReq ? RequestFault.Refused : RequestFault.None);
        Use("lamp", 2);
        LeaveDungeon();

        // Until the floor's bundle is gone, and takes some frames to load again.
        Pass(90, longestFrame: 0.5);

        bool isDescribed = false;
        Disturb(request =>
        {
            isDescribed |= request is UserDungeonItemDetailReq;
            // Records are refused until the client has asked for the floor's detail. The first
            // record to get through therefore comes after that request, when the answer may still
            // describe the floor without the lamp.
            return request is UserDungeonClientExtraDataChangeReq && !isDescribed ? RequestFault.Refused : RequestFault.None;
        });
        Await(() => Reachable("Dungeon") != null);
        Press(Reachable("Dungeon")!.Value);
        Await(() => IsOpen(Dungeon));

        // In frames this long the record is sent again right behind the request for the detail.
        Step(2, seconds: 31);
        AwaitFloor();
        Assert.Equal(1, Thing("lamp", 2).CurrentState);
        TakeErrors("ErrorCode");
    }

    [Fact]
    public void A_floor_that_the_server_will_not_begin_anew_stays_as_it_was()
    {
        ReachLobby();
        EnterDungeon();
        // With records refused too, the lamp is still unsaved when the reset is turned down.
        Disturb(request =>
            request is UserDungeonClientExtraDataChangeReq or UserDungeonDoResetReq ? RequestFault.Refused : RequestFault.None);
        Use("lamp", 2);
        Click("Back");
        Click("BeginAnew");
        Pass(2, Frame);
        // Records may pass now while the reset is still refused. The dungeon then has to close
        // without another click, and the lamp must come back lit.
        Disturb(request => request is UserDungeonDoResetReq ? RequestFault.Refused : RequestFault.None);
        Await(() => !IsOpen(Dungeon));

        EnterDungeon();
        Assert.Equal(1, Thing("lamp", 2).CurrentState);
        TakeErrors("ErrorCode");
    }

    [Fact]
    public void A_signpost_that_is_read_as_the_server_says_farewell_keeps_nobody_in_the_game()
    {
        ReachLobby();
        // With -1 the signpost is read before the kick; the other values are the frames between
        // the noticed loss of the connection and the reading. The sweep meets the logout at
        // different stages.
        foreach (int framesAfterFarewell in (int[])[-1, 0, 1, 2, 4, 8])
        {
            EnterDungeon();
            if (framesAfterFarewell < 0)
                Read();
            World.Server.Kick(Uid);
            Await(() => !G.S.CommunicationSystem.NetworkConnected());
            if (framesAfterFarewell >= 0)
            {
                Step(framesAfterFarewell, Frame);
                Read();
            }

            // The order matters: an Ok that can be reached is clicked and the check fails for that
            // frame, so the login page counts only once no such message is left.
            Await(() => !ClickFirstOf("Ok") && IsOpen(WinID.UILoginMainPage), $"{framesAfterFarewell}: he has not been logged out");
            Enter();
        }
        TakeErrors("Connection");

        static void Read() => Run(Thing("signpost"), DungeonTileEventType.HELP);
    }

    [Theory]
    [InlineData("monster")]
    [InlineData("keeper")]
    public void A_battle_or_dialogue_that_opens_while_the_way_back_is_offered_locks_nobody_out(string kind)
    {
        ReachLobby();
        EnterDungeon();
        // Taken before the way back is offered. The walk is then started on the map directly,
        // since the open window lies between the taps and the map.
        CellPos thing = Thing(kind).Pos;
        Click("Back");
        Map.NavigateRoleToCell(thing, null);
        Await(() => Grid.IsNeighbor(Walker.x, Walker.y, thing.x, thing.y));
        Pass(3, Frame);

        // Clicks at most one control per check, preferring Leave, until the lobby's Dungeon button
        // can be reached. A battle or dialogue on top is thus closed in whatever order the windows
        // come.
        Await(() =>
        {
            ClickFirstOf("Leave", "Onward", "Skip");
            return Reachable("Dungeon") != null;
        }, "the lobby has not come back");
        Pass(1, Frame);
        // Nothing of the story or the battle may remain over the lobby, and the floor must open
        // again.
        Assert.Null(Reachable("Skip"));
        EnterDungeon();
    }

    [Fact]
    public void The_back_key_does_not_offer_the_way_back_when_the_keeper_is_about_to_speak()
    {
        ReachLobby();
        EnterDungeon();
        // Holds the story window back, so Escape falls between the start of the keeper's event and
        // the opening of the window.
        using (new LateAssets(Story))
        {
            Run(Thing("keeper"), DungeonTileEventType.OPTION_SELECT);
            InputFeed.KeyPress(Key.Escape);
            Pass(1, Frame);
        }
        AwaitWindow(Story);
        Pass(1, Frame);
        // Looked at only after the story has opened, so an offer that was merely delayed would be
        // noticed too.
        Assert.False(IsOpen("Dungeon/Screen/UIWayBack"));
        ExpectError(nameof(GameAssetRequest));
    }

    private void DisturbOnce<TRequest>(RequestFault fault)
    {
        // The first TRequest takes the fault from the queue, and later ones find it empty: two
        // resets get the fault and then None. The type is tested first, so other requests do not
        // use the fault up.
        var left = new Queue<RequestFault>([fault]);
        Disturb(request => request is TRequest && left.Count > 0 ? left.Dequeue() : RequestFault.None);
    }
}
