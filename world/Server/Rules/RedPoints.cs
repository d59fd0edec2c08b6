using Pbdef;

namespace Velquin.Server;

/// <summary>The red points. They follow from the player's data alone, so a handler only asks for another look at them.</summary>
internal static class RedPoints
{
    /// <summary>Pushes them if they have changed.</summary>
    public static void Update(RequestContext context, Tables tables)
    {
        ulong before = context.Player.Data.NewMsgHint?.BoolHints ?? 0;
        if (Recalculate(context.Player.Data, tables) is var hints && hints != before)
            context.Push(new NewMsgHintInfoNotify { NewBoolHints = hints });
    }

    public static ulong Recalculate(UserData data, Tables tables)
    {
        bool canRaiseAHero = data.HeroInfo?.Heros.Any(hero => Heroes.CheckRaise(data, hero, tables) == ErrorCode.ESuccess) == true;
        bool hasNews = tables.Notices.Keys.Any(id => !NoticeBoard.HasRead(data, id));
        data.NewMsgHint ??= new();
        data.NewMsgHint.BoolHints = Bit(NEW_MSG_HINT_TYPE.Herolobbyhint, canRaiseAHero) | Bit(NEW_MSG_HINT_TYPE.Mail, hasNews);
        return data.NewMsgHint.BoolHints;
    }

    private static ulong Bit(NEW_MSG_HINT_TYPE hint, bool isSet) => isSet ? 1UL << (int)hint : 0;
}
