using Pbdef;
using Protocol;

namespace Velquin.Server;

/// <summary>
/// The floors of the dungeon. The client plays a floor and reports its progress; what is worth something is a spot, which the server
/// settles. Asking twice for a spot does no harm, and what it has paid it never pays again, not even on a floor that is begun anew.
/// That is why it need not ask whether the walker has reached a spot, which only the client's own report could tell it anyway.
/// </summary>
internal sealed class Dungeons
{
    private const string MemoKey = "dungeon";
    private const uint FirstFloor = 1, FullHealth = 10_000;

    /// <summary>The state of the tile of a spot that is done.</summary>
    private const int DoneState = 1;

    private readonly Tables _tables;
    private readonly RequestRouter _requests;

    public Dungeons(GameServer server)
    {
        _tables = server.Tables;
        _requests = server.Requests;
        Handle<UserDungeonListReq>((_, dungeon, _) => new UserDungeonListRsp { CurDungeonId = dungeon.CurDgId });
        Handle<UserDungeonItemDetailReq>(Describe);
        Handle<UserDungeonClientExtraDataChangeReq>(Record);
        Handle<UserDungeonDoResetReq>(Reset);
        HandleSpot<UserDungeonSplotTakeRewardReq>(SpotKind.Chest, request => request.SplotsId, OpenChest);
        HandleSpot<UserDungeonChoiseRelicReq>(SpotKind.Shrine, request => request.SplotsId, GiveCharm);
        HandleSpot<UserDungeonHeroAttrChangeReq>(SpotKind.Spring, request => request.SplotsId, Heal);
        HandleSpot<UserDungeonSplotBattleSpecialReq>(SpotKind.Monster, request => request.SplotsId, Battle);
        HandleSpot<UserDungeonCommonSplotReq>(SpotKind.Portal, request => request.SplotsId, Descend);
    }

    private static DungeonITemDetail FloorOf(DungeonMSgNew dungeon)
    {
        dungeon.DungeonInfo.TryAdd(dungeon.CurDgId, new DungeonITemDetail());
        return dungeon.DungeonInfo[dungeon.CurDgId];
    }

    private static void BeginAnew(DungeonITemDetail floor)
    {
        floor.RecordsInfo = null;
        floor.SplotItem.Clear();
        floor.CurHeroHp.Clear();
    }

    private static void Merge(UserDungeonClientExtraData batch, UserDungeonClientExtraData record)
    {
        // As on the wire, entries of maps are overwritten and numbers that are set replace the old ones. Only the layers are a list.
        record.MergeFrom(batch.ToByteArray());
        var layers = record.ExtraNavMapChanges.ToLookup(changes => changes.NavMapName);
        record.ExtraNavMapChanges.Clear();
        foreach (var layer in layers)
        {
            var merged = new UserDungeonClientExtraDataNavMapChange();
            foreach (UserDungeonClientExtraDataNavMapChange changes in layer)
                merged.MergeFrom(changes.ToByteArray());
            record.ExtraNavMapChanges.Add(merged);
        }
    }

    private static IMessage? Record(RequestContext context, DungeonMSgNew dungeon, UserDungeonClientExtraDataChangeReq request)
    {
        if (request.Itemid != dungeon.CurDgId || request.ExtraData is not { } batch)
            return context.Refuse(ErrorCode.EUserdungeonItemNil);

        DungeonITemDetail floor = FloorOf(dungeon);
        uint version = floor.RecordsInfo?.SyncVersion ?? 0;
        if (request.IsFullData)
        {
            floor.RecordsInfo = batch;
        }
        else if (batch.SyncVersion <= version)
        {
            return new UserDungeonClientExtraDataChangeRsp { Ret = (int)ErrorCode.EUserdungeonClientVersionTooLow, AckVersion = version };
        }
        else
        {
            floor.RecordsInfo ??= new();
            Merge(batch, floor.RecordsInfo);
        }
        return new UserDungeonClientExtraDataChangeRsp { AckVersion = batch.SyncVersion };
    }

    private static IMessage? Reset(RequestContext context, DungeonMSgNew dungeon, UserDungeonDoResetReq request)
    {
        if (request.ItemId != dungeon.CurDgId)
            return context.Refuse(ErrorCode.EUserdungeonItemNil);

        BeginAnew(FloorOf(dungeon));
        return context.Succeed();
    }

    private static IMessage? Heal(Visit visit, UserDungeonHeroAttrChangeReq request)
    {
        if (!visit.IsDone)
            visit.Floor.CurHeroHp.Clear();
        visit.Finish();

        var answer = new UserDungeonHeroAttrChangeRsp();
        Copy(visit.Floor.CurHeroHp, answer.CurHeroHp);
        return answer;
    }

    /// <summary>Health is in ten-thousandths, by a hero's serial number; who is not named is unhurt.</summary>
    private static void Copy(IDictionary<ulong, uint> health, IDictionary<ulong, uint> into)
    {
        foreach (var (hero, share) in health)
            into[hero] = share;
    }

    private IMessage? Describe(RequestContext context, DungeonMSgNew dungeon, UserDungeonItemDetailReq request)
    {
        if (request.ItemId != dungeon.CurDgId)
            return context.Refuse(ErrorCode.EUserdungeonItemNil);

        // The client may have ended before it heard that a spot was done.
        DungeonITemDetail floor = FloorOf(dungeon);
        floor.RecordsInfo ??= new();
        foreach (DUNGEON_MECHANISM_CONF spot in _tables.DungeonSpots.Values.Where(spot => floor.SplotItem.ContainsKey(spot.Id)))
            floor.RecordsInfo.StateShift[(int)spot.NavData] = DoneState;

        var answer = new UserDungeonItemDetailRsp { RecordsInfo = floor.RecordsInfo, OnceDone = floor.OnceDone };
        Copy(floor.CurHeroHp, answer.CurHp);
        answer.RelicsIds.AddRange(floor.Collection1);
        return answer;
    }

    private IMessage? OpenChest(Visit visit, UserDungeonSplotTakeRewardReq request) =>
        new UserDungeonSplotTakeRewardRsp { Reward = Pay(visit, visit.Spot.Param1) };

    private IMessage? GiveCharm(Visit visit, UserDungeonChoiseRelicReq request)
    {
        uint[] offered = [visit.Spot.Param1, visit.Spot.Param2, visit.Spot.Param3];
        if (!offered.Contains(request.RelicsId))
            return visit.Context.Refuse(ErrorCode.EUserdunsplotsHasnotSplotgood);

        RewardInfo? paid = Pay(visit, request.RelicsId);
        return paid != null ? visit.Context.Succeed() : visit.Context.Refuse(ErrorCode.EUserdunsplotsSplotDone);
    }

    private RewardInfo? Pay(Visit visit, uint rewardId)
    {
        visit.Finish();
        if (visit.Floor.Collection1.Contains(visit.Spot.Id))
            return null;

        visit.Floor.Collection1.Add(visit.Spot.Id);
        RewardInfo reward = Prizes.Of(_tables.DungeonRewards[rewardId].Reward);
        Prizes.Give(visit.Context, _tables, reward);
        return reward;
    }

    /// <summary>A party that wins keeps its wounds. One that loses draws back as it came, so that no defeat ends a floor.</summary>
    private IMessage? Battle(Visit visit, UserDungeonSplotBattleSpecialReq request)
    {
        var answer = new UserDungeonSplotBattleSpecialRsp { IsWin = true };
        var health = visit.Floor.CurHeroHp;
        if (!visit.IsDone)
        {
            UserData data = visit.Context.Player.Data;
            var places = data.FullFormationInfo!.FullFormationInfo[(uint)FORMATION_TYPE.Main].FormationItems;
            var party = Team.Of(data, _tables);
            foreach (Fighter hero in party.Fighters)
            {
                uint share = health.GetValueOrDefault(places[hero.Place].HeroSid, FullHealth);
                hero.Hp = (int)Math.Ceiling((double)hero.MaxHp * share / FullHealth);
            }

            var monsters = Team.Of(_tables.DungeonMonsters[visit.Spot.Param1].DungeonList, _tables);
            var record = Fight.Play(_tables, party, monsters, Campaign.NextSeed(visit.Context.Player));
            record.Resource = new() { ReskeyBackground = (uint)_tables.DungeonFloors[visit.Spot.DungeonId].ChapterId };
            answer.Data = record.ToByteArray();
            answer.IsWin = record.Result == NormalBattleRecordResult.Win;
            if (answer.IsWin)
            {
                visit.Finish();
                foreach (Fighter hero in party.Fighters)
                    health[places[hero.Place].HeroSid] = (uint)Math.Ceiling((double)hero.Hp * FullHealth / hero.MaxHp);
            }
        }
        Copy(health, answer.CurHeroHp);
        return answer;
    }

    /// <summary>The last floor leads back to the first.</summary>
    private IMessage? Descend(Visit visit, UserDungeonCommonSplotReq request)
    {
        BeginAnew(visit.Floor);
        visit.Floor.OnceDone = true;
        uint next = visit.Dungeon.CurDgId + 1;
        visit.Dungeon.CurDgId = _tables.DungeonFloors.ContainsKey(next) ? next : FirstFloor;
        return visit.Context.Succeed();
    }

    private void HandleSpot<TRequest>(SpotKind kind, Func<TRequest, uint> idOf, Func<Visit, TRequest, IMessage?> handler)
        where TRequest : IMessage =>
        Handle<TRequest>((context, dungeon, request) =>
        {
            DUNGEON_MECHANISM_CONF? spot = _tables.DungeonSpots.GetValueOrDefault(idOf(request));
            if (spot == null || spot.DungeonId != dungeon.CurDgId || spot.EventId != (uint)kind)
                return context.Refuse(ErrorCode.EUserdunsplotsEventNotmatch);

            return handler(new Visit(context, dungeon, spot), request);
        });

    /// <summary>What the handler changes in the player's dungeon is saved with the player.</summary>
    private void Handle<TRequest>(Func<RequestContext, DungeonMSgNew, TRequest, IMessage?> handler) where TRequest : IMessage =>
        _requests.Handle<TRequest>((context, request) =>
        {
            var dungeon = DungeonMSgNew.Parser.ParseFrom(Convert.FromBase64String(context.Player.Data.Memo(MemoKey) ?? ""));
            dungeon.CurDgId = Math.Max(dungeon.CurDgId, FirstFloor);
            IMessage? answer = handler(context, dungeon, request);
            context.Player.Data.SetMemo(MemoKey, Convert.ToBase64String(dungeon.ToByteArray()));
            return answer;
        });

    /// <summary>A player at a spot of the floor that is being played.</summary>
    private sealed record Visit(RequestContext Context, DungeonMSgNew Dungeon, DUNGEON_MECHANISM_CONF Spot)
    {
        public DungeonITemDetail Floor => FloorOf(Dungeon);

        public bool IsDone => Floor.SplotItem.ContainsKey(Spot.Id);

        public void Finish() => Floor.SplotItem[Spot.Id] = new DungeonSplotItem { HasTrigger = true };
    }
}
