using Pbdef;
using Protocol;

namespace Velquin.Server;

/// <summary>Raising a hero by a level. Every fifth level is announced to the whole world.</summary>
internal sealed class Heroes
{
    private const uint AnnouncedEvery = 5;

    private readonly GameServer _server;

    public Heroes(GameServer server)
    {
        _server = server;
        server.Requests.Handle<HeroUpgradeLevelReq>(Raise);
    }

    public static ErrorCode CheckRaise(UserData data, HeroItem hero, Tables tables) =>
        tables.HeroLevels.ContainsKey(hero.BasePartData!.Level + 1)
            ? Purse.Check(data, tables.HeroLevels[hero.BasePartData.Level].LevelConsume)
            : ErrorCode.EHeroUpLevelReachMax;

    private IMessage? Raise(Call call, HeroUpgradeLevelReq request)
    {
        UserData data = call.Player.Data;
        Tables tables = _server.Tables;
        if (data.HeroInfo!.Heros.FirstOrDefault(own => own.BasePartData!.Sid == request.HeroSid) is not { BasePartData: { } basics } hero)
            return call.Refuse(ErrorCode.EHeroNotExist);
        if (CheckRaise(data, hero, tables) is not ErrorCode.ESuccess and var refusal)
            return call.Refuse(refusal);

        Purse.Pay(call, tables.HeroLevels[basics.Level].LevelConsume);
        basics.Level++;
        Strength.Reckon(data, tables);
        call.Push(new HeroDataChangeNotify { UpdateHeroData = new HeroInfo { Heros = { hero } } });
        RedPoints.Update(call, tables);
        if (basics.Level % AnnouncedEvery == 0)
            _server.ChatRooms.Announce(call, "News.HeroLevel", tables.Heroes[basics.Hid].Name, basics.Level);
        return new HeroUpgradeLevelRsp { CurrLevel = basics.Level, Count = 1 };
    }
}
