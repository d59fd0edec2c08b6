/// <summary>What the player has, read from the session's data.</summary>
public static class PlayerData
{
    public static IList<HeroItem> Heroes => Data<HeroInfo>(UserDataKey.serverheroInfo)?.Heros ?? [];

    public static IList<ItemPackageItem> Items => Data<ItemPackage>(UserDataKey.serverItemPackage)?.Items ?? [];

    public static T? Data<T>(string key) => G.S.DataSystem.Get(key) is T value ? value : default;

    public static long Amount(ITEM_TYPE currency) => Data<long>(UserData.sItemTypeToDataCenterKeyMap[currency]);

    /// <summary>The hero at a place of the main party, counted from 1.</summary>
    public static HeroItem? HeroAt(uint place)
    {
        var parties = Data<UserFormationInfo>(UserDataKey.playerHeroBattleArray)?.FullFormationInfo;
        ulong? serial = parties?.GetValueOrDefault((uint)FORMATION_TYPE.Main)?.FormationItems.GetValueOrDefault(place)?.HeroSid;
        return Heroes.FirstOrDefault(hero => hero.BasePartData?.Sid == serial);
    }
}
