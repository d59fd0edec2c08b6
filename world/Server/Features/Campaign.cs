using Pbdef;
using Protocol;

namespace Velquin.Server;

/// <summary>
/// The battles of the road and of the guild's boss, and the chest. What a battle has won is owed, and saved as such, until the player
/// confirms it or asks for the next battle. So it is paid once, whatever becomes of the client during the replay.
/// </summary>
internal sealed class Campaign
{
    private const string OwedKey = "battle.owed", CountKey = "battle.count", ChestKey = "chest.emptied";
    private const uint Boss = 20005, BossLevel = 40, BossPlace = 2, BossRounds = 3, BossRegion = 3;

    /// <summary>In seconds: how often the level's drops fall into the chest, and what a new player finds in it.</summary>
    private const long DropInterval = 10, FirstChest = 300;

    private readonly Tables _tables;

    public Campaign(GameServer server)
    {
        _tables = server.Tables;
        server.Requests.Handle<CampaignBossBattleReq>(March);
        server.Requests.Handle<CampaignConfirmBattleReq>((context, _) => Settle(context));
        server.Requests.Handle<GuildBossFightReq>(FightBoss);
        server.Requests.Handle<GuildBossFightConfirmReq>((context, _) => new GuildBossFightConfirmRsp { Reward = Settle(context).Reward });
        server.Requests.Handle<FightNpcReq>(Spar);
        server.Requests.Handle<GetCampaignHandUpRewardReq>(OpenChest);
    }

    /// <summary>Another one for each of a player's battles, and the same ones in every new world.</summary>
    public static int NextSeed(Player player)
    {
        int count = int.Parse(player.Data.Memo(CountKey) ?? "0") + 1;
        player.Data.SetMemo(CountKey, $"{count}");
        return unchecked((int)player.Uid * 7919 + count * 104_729);
    }

    /// <summary>
    /// Where the party stands. The stored id is that of the level to win next; when the last has been won it lies beyond the road, and
    /// the last stays open for another go.
    /// </summary>
    private LEVEL_CONF? LevelOf(UserData data)
    {
        uint next = data.PveLevelInfo!.CurrentLevelId;
        return _tables.Levels.GetValueOrDefault(next) ?? _tables.Levels.GetValueOrDefault(next - 1);
    }

    private IMessage? March(RequestContext context, CampaignBossBattleReq request)
    {
        Settle(context);
        UserData data = context.Player.Data;
        if (LevelOf(data) is not { } level)
            return context.Refuse(ErrorCode.ECampaignLevelConfNotFind);

        var record = Fight.Play(_tables, Team.Of(data, _tables), Team.Of(level.LevelNpcList, _tables), NextSeed(context.Player));
        record.Resource = new() { ReskeyBackground = level.ChapterId };
        bool isWin = record.Result == NormalBattleRecordResult.Win;
        if (isWin)
            Owe(data, record, level.LevelRewardList, leadsOn: level.Id == data.PveLevelInfo!.CurrentLevelId);
        return new CampaignBossBattleRsp { IsWin = isWin, Reward = record.RewardAndLost?.PrizeInfo, Data = record.ToByteArray() };
    }

    /// <summary>He can be fought any number of times: so a party that is stuck on the road can always earn its raising.</summary>
    private IMessage? FightBoss(RequestContext context, GuildBossFightReq request)
    {
        Settle(context);
        if (!_tables.Monsters.ContainsKey(Boss))
            return context.Refuse(ErrorCode.EGuildBossNilError);

        UserData data = context.Player.Data;
        var boss = Team.Of([new NpcStarLevel { Id = Boss, Level = BossLevel, Star = 1, Pos = BossPlace }], _tables);
        var record = Fight.Play(_tables, Team.Of(data, _tables), boss, NextSeed(context.Player), BossRounds);
        record.Resource = new() { ReskeyBackground = BossRegion };

        // He does not fall: every threshold that the harm has reached is a box.
        ulong harm = (ulong)(boss.Fighters[0].MaxHp - boss.Fighters[0].Hp);
        record.Result = NormalBattleRecordResult.Win;
        Owe(data, record, _tables.BossBoxes.Values.Where(box => box.Damage <= harm).SelectMany(box => box.Reward), leadsOn: false);
        return new GuildBossFightRsp { Record = record.ToByteArray() };
    }

    /// <summary>The party against itself, for nothing.</summary>
    private FightNpcRsp Spar(RequestContext context, FightNpcReq request)
    {
        UserData data = context.Player.Data;
        Team shadow = Team.Of(data, _tables);
        shadow.Gamer.GamerId = 0;
        var record = Fight.Play(_tables, Team.Of(data, _tables), shadow, NextSeed(context.Player));
        record.Resource = new() { ReskeyBackground = data.PveLevelInfo!.CurrentChapterId };
        return new FightNpcRsp { Data = new() { ByteAry = record.ToByteArray() } };
    }

    private static void Owe(UserData data, NormalBattleRecordData record, IEnumerable<RewardItem> prizes, bool leadsOn)
    {
        var owed = new CampaignConfirmBattleRsp { Reward = Prizes.Of(prizes), EnterNextLevel = leadsOn };
        record.RewardAndLost = new() { PrizeInfo = owed.Reward };
        data.SetMemo(OwedKey, Convert.ToBase64String(owed.ToByteArray()));
    }

    /// <summary>Pays what is owed, if anything is, and says where the party stands.</summary>
    private CampaignConfirmBattleRsp Settle(RequestContext context)
    {
        UserData data = context.Player.Data;
        var owed = CampaignConfirmBattleRsp.Parser.ParseFrom(Convert.FromBase64String(data.Memo(OwedKey) ?? ""));
        if (owed.Reward != null)
        {
            data.SetMemo(OwedKey, null);
            Prizes.Give(context, _tables, owed.Reward);
        }

        UserPveLevelInfo road = data.PveLevelInfo!;
        if (owed.EnterNextLevel)
        {
            road.CurrentLevelId++;
            road.CurrentChapterId = LevelOf(data)!.ChapterId;
        }
        owed.CampaignId = road.CurrentLevelId;
        owed.ChapterId = road.CurrentChapterId;
        return owed;
    }

    private IMessage? OpenChest(RequestContext context, GetCampaignHandUpRewardReq request)
    {
        UserData data = context.Player.Data;
        if (LevelOf(data) is not { } level)
            return context.Refuse(ErrorCode.ECampaignLevelConfNotFind);

        long now = context.Now.ToUnixTimeSeconds();
        long emptied = data.Memo(ChestKey) is { } time ? long.Parse(time) : data.BaseInfo!.CreateTime - FirstChest;
        if (emptied > now)
        {
            // The clock ran ahead then, and has been set right since.
            emptied = now;
            data.SetMemo(ChestKey, $"{now}");
        }

        long seconds = Math.Clamp(now - emptied, 0, _tables.Constant("HAND_UP_MAX_TIME"));
        RewardInfo reward = Prizes.Of(level.Leveldrop, seconds / DropInterval);
        if (request.RealTake && reward.PrizeDataAry.Count > 0)
        {
            data.SetMemo(ChestKey, $"{now - seconds % DropInterval}");
            Prizes.Give(context, _tables, reward);
        }
        return new GetCampaignHandUpRewardRsp { Reward = reward, HandUpTime = seconds };
    }
}
