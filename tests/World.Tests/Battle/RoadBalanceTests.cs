/*
 * Plays the whole campaign through real requests to check that the difficulty is fair. Each player
 * starts fresh, and DefeatsOnTheRoad alternates between Spend, which uses up items and raises
 * heroes, and a battle for the current level. Progress is read from the server's own player data,
 * while all changes go through the client. The count of defeats must lie within bounds for the
 * group and for each player.
 */
using Pbdef;
using Velquin.Server;

namespace World.Tests;

/// <summary>Whole games on the server, by players who spend all they have before each battle, on the weakest hero first.</summary>
public sealed class RoadBalanceTests : GameServerTest
{
    private const int Players = 6, MostDefeats = 5;

    [Fact]
    public void Who_raises_heroes_wins_the_whole_road_and_loses_a_battle_now_and_then()
    {
        // With 6 players the sum must lie between 2 and 12: fewer would mean a road without
        // setbacks, more a road that is too hard.
        int[] defeats = [.. Enumerable.Range(0, Players).Select(player => DefeatsOnTheRoad(LoggedIn($"player {player}")))];

        Assert.InRange(defeats.Sum(), Players / 3, 2 * Players);
        Assert.All(defeats, count => Assert.InRange(count, 0, MostDefeats));
    }

    private int DefeatsOnTheRoad(RawClient client)
    {
        Player player = Server.Players.Find(client.Uid)!;
        int defeats = 0;
        // The road is done once the current level passes the last one. The second condition stops
        // at the sixth defeat, so a player who is stuck fails the assertion instead of looping
        // forever.
        while (player.Data.PveLevelInfo!.CurrentLevelId <= Server.Tables.Levels.Count && defeats <= MostDefeats)
        {
            Spend(client, player.Data);
            if (!client.AskPastPushes<CampaignBossBattleRsp>(new CampaignBossBattleReq()).IsWin)
            {
                defeats++;
                client.AskPastPushes<GuildBossFightRsp>(new GuildBossFightReq());
            }
            // Sent after a defeat as well as after a win.
            client.AskPastPushes<CampaignConfirmBattleRsp>(new CampaignConfirmBattleReq { IsConfirm = true });
        }
        return defeats;
    }

    private void Spend(RawClient client, Pbdef.UserData data)
    {
        // Looks the bag up afresh after each use and ends when nothing usable is left, so it
        // relies on every use taking something out of the bag.
        while (data.ItemPackage!.Items.FirstOrDefault(item => Server.Tables.Items[item.BaseInfo!.Id].CanUse != 0) is { } item)
            client.AskPastPushes<BackpackItemUseRsp>(new BackpackItemUseReq { Sid = item.BaseInfo!.Sid });

        HeroUpgradeLevelRsp answer;
        do
        {
            // The weakest hero is chosen again after every raise, which keeps the levels close
            // together. The first refusal for that hero ends the spending, even if another could
            // still be raised.
            ulong weakest = data.HeroInfo!.Heros.MinBy(hero => hero.BasePartData!.Level)!.BasePartData!.Sid;
            answer = client.AskPastPushes<HeroUpgradeLevelRsp>(new HeroUpgradeLevelReq { HeroSid = weakest });
        }
        while (answer.Ret == 0);
    }
}
