/*
 * Asks the server directly, without the game's screen, and checks what it pays and what it keeps.
 * A battle request only fights; the reward comes with a confirmation or with the next battle
 * request. StandingAfterRestart reads level and gold after a restart and a new login, so the
 * checks see what was stored and not what was held in memory. Chest rewards depend on Clock, which
 * the tests move by hand.
 */
using Pbdef;
using Protocol;

namespace World.Tests;

/// <summary>What the server pays for battles and from the chest.</summary>
public sealed class CampaignRequestTests : GameServerTest
{
    private const long StartingGold = 128_400, FirstLevelsGold = 10_200;

    /// <summary>
    /// Not readonly, because a restart ends the connection and each new login puts another client
    /// here.
    /// </summary>
    private RawClient _ann;

    public CampaignRequestTests() => _ann = LoggedIn("ann");

    [Fact]
    public void A_win_is_paid_once_and_leads_on_also_when_everything_ended_before_it_was_confirmed()
    {
        Assert.True(Ask<CampaignBossBattleRsp>(new CampaignBossBattleReq()).IsWin);
        // The battle is won but unconfirmed, so level and gold are unchanged. The restart must not
        // lose the win, as the confirmation below still has to find it.
        Assert.Equal((1u, StartingGold), StandingAfterRestart());

        Assert.Equal(2u, Confirm().CampaignId);
        Assert.Null(Confirm().Reward);
        Assert.Equal((2u, StartingGold + FirstLevelsGold), StandingAfterRestart());
    }

    [Fact]
    public void The_next_battle_pays_for_the_last_and_is_fought_at_the_stored_level_whatever_the_request_claims()
    {
        Ask<CampaignBossBattleRsp>(new CampaignBossBattleReq());
        byte[] second = Ask<CampaignBossBattleRsp>(new CampaignBossBattleReq { LevelId = 20, FmtaHids = { 20005 } }).Data;

        var foes = NormalBattleRecordData.Parser.ParseFrom(second).GamerB!.GamerFormation!.WarriorList;
        // The request claims level 20, but the foes must be those of level 2, which the
        // unconfirmed first win has just opened.
        Assert.Equal(Records.Tables.Levels[2].LevelNpcList.Select(monster => monster.Id), foes.Select(foe => foe.WarriorId));
        Assert.Equal((2u, StartingGold + FirstLevelsGold), StandingAfterRestart());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_last_level_stays_open_and_only_a_win_pays_and_is_remembered(bool isStrong)
    {
        Server.Change(_ann.Uid, data =>
        {
            data.PveLevelInfo = new() { CurrentChapterId = 4, CurrentLevelId = 20 };
            // For the weak party the filter lets no hero through, so the loop does nothing and the
            // heroes keep their strength.
            foreach (HeroItem hero in data.HeroInfo!.Heros.Where(_ => isStrong))
                hero.Attribute[(uint)ATTR_TYPE.Hp] = hero.Attribute[(uint)ATTR_TYPE.Attack] = 99_999;
        });

        long before = StartingGold;
        for (int battle = 0; battle < 2; battle++)
        {
            Assert.Equal(isStrong, Ask<CampaignBossBattleRsp>(new CampaignBossBattleReq()).IsWin);
            Assert.Equal(4u, Confirm().ChapterId);
            var (next, gold) = StandingAfterRestart();
            // A win stores 21, one past the last level, while the chapter stays 4. The second
            // round starts from 21 and must be fought, paid and stored in the same way.
            Assert.Equal((isStrong ? 21u : 20u, isStrong), (next, gold > before));
            before = gold;
        }
    }

    [Fact]
    public void The_boss_does_not_fall_and_gives_a_box_for_each_threshold_reached()
    {
        var record = NormalBattleRecordData.Parser.ParseFrom(Ask<GuildBossFightRsp>(new GuildBossFightReq()).Record);
        NormalBattleGamerFormationWarrior boss = Assert.Single(record.GamerB!.GamerFormation!.WarriorList);
        // A box is due when its damage is no more than the health the boss lost. The expected
        // number is worked out from the record and not taken from the answer.
        int boxes = Records.Tables.BossBoxes.Values.Count(box => box.Damage <= boss.MaxHp - boss.LastHp);

        Assert.InRange(boxes, 2, 4);
        Assert.Equal(boxes, Ask<GuildBossFightConfirmRsp>(new GuildBossFightConfirmReq()).Reward!.PrizeDataAry.Count);
        Assert.Null(Ask<GuildBossFightConfirmRsp>(new GuildBossFightConfirmReq()).Reward);
        Assert.Equal((1u, StartingGold + 3_000), StandingAfterRestart());
    }

    [Fact]
    public void The_chest_gathers_with_the_time_up_to_its_brim_and_a_look_takes_nothing()
    {
        const int PerDrop = 48;
        // The parts run from left to right: the look finds 30 × 48 = 1,440, the taking still gets
        // 1,440, and the next taking finds nothing.
        Assert.Equal((30 * PerDrop, 30 * PerDrop, 0), (Chest(take: false), Chest(), Chest()));
        Clock.Advance(TimeSpan.FromSeconds(15));
        Assert.Equal(PerDrop, Chest());
        // A drop takes 10 seconds. The first 15 seconds gave one and left 5, and these 5 complete
        // the second, so a taking must not throw the remainder away.
        Clock.Advance(TimeSpan.FromSeconds(5));
        Assert.Equal(PerDrop, Chest());

        Restart();
        Clock.Advance(TimeSpan.FromDays(3));
        _ann = LoggedIn("ann");
        // Three days would be 25,920 drops, but the chest stops at eight hours: 8 × 360 = 2,880
        // drops, or 138,240 gold.
        Assert.Equal(8 * 360 * PerDrop, Chest());

        // The machine's clock ran ahead and is set right.
        Clock.AdjustTime(Clock.GetUtcNow() - TimeSpan.FromDays(2));
        // The last taking now lies in the future. That must give nothing, not a negative sum, and
        // ten seconds later the chest must gather again instead of waiting two days.
        Assert.Equal(0, Chest(take: false));
        Clock.Advance(TimeSpan.FromSeconds(10));
        Assert.Equal(PerDrop, Chest());

        int Chest(bool take = true) => Ask<GetCampaignHandUpRewardRsp>(new GetCampaignHandUpRewardReq { RealTake = take })
            .Reward!.PrizeDataAry.Where(prize => prize.Data1 == (int)ITEM_TYPE.Gold).Sum(prize => prize.Data2);
    }

    private CampaignConfirmBattleRsp Confirm() => Ask<CampaignConfirmBattleRsp>(new CampaignConfirmBattleReq { IsConfirm = true });

    private T Ask<T>(IMessage request) => _ann.AskPastPushes<T>(request);

    private (uint Level, long Gold) StandingAfterRestart()
    {
        Restart();
        _ann = Connect();
        Pbdef.UserData data = _ann.LogIn("ann").UserData!;
        return (data.PveLevelInfo!.CurrentLevelId, data.AssetsValues[(int)ITEM_TYPE.Gold]);
    }
}
