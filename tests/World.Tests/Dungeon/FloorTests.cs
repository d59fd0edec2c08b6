using Engine.Scene;
using Pbdef;

namespace World.Tests;

/// <summary>The two floors, played as a player would.</summary>
public sealed class FloorTests : DungeonTest
{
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
        Assert.Equal(0, Thing("gate").CurrentState);
        for (int push = 0; push < 3; push++)
            Use("millstone");
        Use("chest", 2);
        Use("portal");
        AwaitWords("sleeps until");
        Use("lamp", 1);
        Assert.Equal(2, Words.Split("3/3").Length - 1);
        Touch(Thing("portal"));

        AwaitFloor("Second floor");
        Use("lever");
        Fight(Thing("monster", 1));
        Use("chest", 2);
        Touch(Thing("crossbow"));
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
        AwaitWords("found the way out");
        Click("Ok");

        EnterDungeon();
        AwaitWords("First floor");
    }

    [Fact]
    public void What_was_done_outlasts_a_kill_and_a_floor_begun_anew_pays_no_chest_twice()
    {
        ReachLobby();
        EnterDungeon();
        string untouched = Snapshot();
        long coins = Coins();
        Use("chest", 1);
        Use("lamp", 2);
        string left = Snapshot();

        Launch();
        Enter();
        EnterDungeon();
        Assert.Equal(left, Snapshot());

        DungeonMapController old = Map;
        Click("Back");
        Click("BeginAnew");
        Await(() => old == null);
        AwaitFloor();
        Assert.Equal(untouched, Snapshot());
        Touch(Thing("chest", 1));
        AwaitWords("You have taken what was here");
        Assert.Equal(coins + 8_000, Coins());
    }

    [Fact]
    public void A_refused_chest_stays_shut_and_a_logout_in_mid_walk_leaves_nothing_behind()
    {
        ReachLobby();
        World.Server.Requests.Handle<UserDungeonSplotTakeRewardReq>((call, _) => call.Refuse(ErrorCode.ESystemError));
        EnterDungeon();
        Use("chest", 1);
        Assert.Equal(0, Thing("chest", 1).CurrentState);

        Tap(Thing("start").Pos);
        EventCenter.Invoke(EventNames.Logout);
        AwaitWindow(WinID.UILoginMainPage);
        Assert.Empty(SceneObject.FindAll<DungeonMapController>());
        Enter();
        EnterDungeon();
    }

    [Fact]
    public void Progress_that_does_not_fit_is_told_and_can_be_given_up()
    {
        ReachLobby();
        bool isUnfit = true;
        var elsewhere =
            new UserDungeonClientExtraData { ClientSend = true, RolePos = DungeonMapUtil.ConvertCoordToInt(new CellPos(200, 200)) };
        World.Server.Requests.Handle<UserDungeonItemDetailReq>((_, _) =>
            new UserDungeonItemDetailRsp { RecordsInfo = isUnfit ? elsewhere : null });
        Click("Dungeon");
        AwaitWords("does not fit");
        ExpectError("cannot be played");

        isUnfit = false;
        Click("Ok");
        Click("BeginAnew");
        AwaitFloor("First floor");
        Assert.Equal(Thing("start").Pos, Walker);
    }

    private static string Snapshot() => string.Join('\n',
        Walker,
        string.Join(' ', Things.Select(thing => $"{thing.StringTag}{thing.Pos}={thing.CurrentState}")),
        string.Join(' ', Map.EventExecContext.WarFogManager.GetWarFogClearedCells()),
        string.Join(' ', Grid.GetCurrentWalkableTiles()));
}
