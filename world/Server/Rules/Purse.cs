using Pbdef;

namespace Velquin.Server;

/// <summary>A player's currencies, which stand in a list by their type. Each change is pushed, with all that follows from it.</summary>
internal static class Purse
{
    public static long Amount(UserData data, ITEM_TYPE currency) => data.AssetsValues.ElementAtOrDefault((int)currency);

    public static void Set(UserData data, ITEM_TYPE currency, long amount)
    {
        while (data.AssetsValues.Count <= (int)currency)
            data.AssetsValues.Add(0);
        data.AssetsValues[(int)currency] = amount;
    }

    /// <summary>The refusal for the first part of a price that the player cannot pay; success when there is none.</summary>
    public static ErrorCode Check(UserData data, IEnumerable<DeductItem> price) =>
        price.FirstOrDefault(part => Amount(data, (ITEM_TYPE)part.Data1) < part.Data2) is { } lacking
            ? Enum.Parse<ErrorCode>($"EAssetNotEnough{(ITEM_TYPE)lacking.Data1}")
            : ErrorCode.ESuccess;

    public static void Pay(RequestContext context, IEnumerable<DeductItem> price)
    {
        foreach (DeductItem part in price)
            Change(context, (ITEM_TYPE)part.Data1, -part.Data2);
    }

    public static void Earn(RequestContext context, Tables tables, ITEM_TYPE currency, long amount)
    {
        if (currency == ITEM_TYPE.PlayerExperience)
            amount -= SpendOnLevels(context, tables, Amount(context.Player.Data, currency) + amount);
        Change(context, currency, amount);
    }

    private static void Change(RequestContext context, ITEM_TYPE currency, long by)
    {
        long amount = Amount(context.Player.Data, currency) + by;
        Set(context.Player.Data, currency, amount);
        context.Push(new AssetUpdateNotify { UpdateItems = { new AssetUpdateItem { Type = (uint)currency, CurrentValue = amount } } });
    }

    /// <summary>Raises the player as far as the experience reaches, and answers how much that took.</summary>
    private static long SpendOnLevels(RequestContext context, Tables tables, long experience)
    {
        UserPropertyInfo profile = context.Player.Data.PropertyInfo!;
        uint before = profile.Base!.Level, level = before;
        long spent = 0;
        while (tables.PlayerLevels.ContainsKey(level + 1) && experience - spent >= tables.PlayerLevels[level].UpgradeNeedExp)
            spent += tables.PlayerLevels[level++].UpgradeNeedExp;

        profile.Level = level;
        profile.Base.Level = level;
        if (level != before)
            context.Push(new PlayerLevelUpNotify { OldLevel = before, CurrentLevel = level });
        return spent;
    }
}
