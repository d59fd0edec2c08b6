using Engine.Scene;
using glib;
using Pbdef;
using Protocol;

namespace World.Tests;

/// <summary>Base of tests that watch battles in the game.</summary>
public abstract class BattleTest : GameTest
{
    protected const string BattleWindow = "Battle/Screen/UIBattle";
    protected const int Fastest = 4;

    protected static BattleRecordPlayerWarriorManager? Field => BattleRecordPlayerTimelineContext.WarriorManager;

    protected static BattleTimelineBuilder Timeline => (BattleTimelineBuilder)G.S.DataSystem.Get("__timeline__Fight")!;

    protected static bool HasResult => SceneObject.Find("Result") != null;

    protected static long Gold => (long)G.S.DataSystem.Get(UserDataKey.golds)!;

    /// <summary>Marches, and ends when the field has opened.</summary>
    protected void March(int speed = Fastest)
    {
        UserPrefs.SetInt(BattleDataSystemUtils.BattleSpeedKey, speed);
        Click("March");
        Await(() => Field != null, "no battle has begun");
    }

    /// <summary>Has the server answer every March with these bytes.</summary>
    protected void Serve(byte[] record) =>
        World.Server.Requests.Handle<CampaignBossBattleReq>((_, _) => new CampaignBossBattleRsp { Data = record });

    protected void Serve(NormalBattleRecordData record) => Serve(record.ToByteArray());

    protected static void WatchToTheEnd() => StepUntil(() => HasResult, mostFrames: 4000, Frame);

    /// <summary>Goes on from the result, and sees that the lobby is as it was.</summary>
    protected void GoOn()
    {
        Click("Onward");
        Await(() => !IsOpen(BattleWindow) && Reachable("March") != null, "the lobby is not back");
        AssertNothingIsLeft();
    }

    protected static void AssertNothingIsLeft()
    {
        Assert.True(Field is null && !BattleDataSystemUtils.IsBattleFight);
        Assert.DoesNotContain(BattleWindow, BattleDataSystemUtils.freezeDicts?.Keys.ToArray() ?? []);
        Assert.Equal(Global.uiCamera!.AuthoredSize, Global.uiCamera.OrthographicSize);
    }
}
