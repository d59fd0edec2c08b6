/*
 * Answers a request to raise a hero: it finds the hero among the player's own, checks level and
 * price, pays, then raises the level and refreshes what depends on it. All checks come before the
 * first change, so a refusal leaves the level as it was.
 */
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

    /// <summary>
    /// The price stands in the current level's row; the next row only proves that a higher level
    /// exists. Going from 4 to 5 pays row 4.
    /// </summary>
    public static ErrorCode CheckRaise(UserData data, HeroItem hero, Tables tables) =>
        tables.HeroLevels.ContainsKey(hero.BasePartData!.Level + 1)
            ? Purse.Check(data, tables.HeroLevels[hero.BasePartData.Level].LevelConsume)
            : ErrorCode.EHeroUpLevelReachMax;

    private IMessage? Raise(RequestContext context, HeroUpgradeLevelReq request)
    {
        UserData data = context.Player.Data;
        Tables tables = _server.Tables;
        if (data.HeroInfo!.Heros.FirstOrDefault(own => own.BasePartData!.Sid == request.HeroSid) is not { BasePartData: { } basics } hero)
            return context.Refuse(ErrorCode.EHeroNotExist);
        if (CheckRaise(data, hero, tables) is not ErrorCode.ESuccess and var refusal)
            return context.Refuse(refusal);

        // Must come before the level rises, or the lookup would find the next level's price
        // instead of the one just checked.
        Purse.Pay(context, tables.HeroLevels[basics.Level].LevelConsume);
        basics.Level++;
        Strength.Recalculate(data, tables);
        context.Push(new HeroDataChangeNotify { UpdateHeroData = new HeroInfo { Heros = { hero } } });
        RedPoints.Update(context, tables);
        if (basics.Level % AnnouncedEvery == 0)
            _server.ChatRooms.Announce(context, "News.HeroLevel", tables.Heroes[basics.Hid].Name, basics.Level);
        return new HeroUpgradeLevelRsp { CurrLevel = basics.Level, Count = 1 };
    }
}
