/*
 * Keeps the stored player data in step with pushed changes. Listen hooks up the currency handler
 * at once, and the hero and item handlers at each login. Those two edit the stored lists in place
 * through Merge and then call InvokeActive on the key, as the stored object itself is not
 * replaced.
 */
using Protocol;

/// <summary>Applies to the player's data the pushes that the client leaves to the scripts: currencies, heroes and items.</summary>
public static class PlayerPushes
{
    /// <summary>Raised with the list of <see cref="RewardData"/> that came with a change of the backpack.</summary>
    public const string Received = "PlayerReceived";

    private static GDataSystem Store => G.S.DataSystem;

    internal static void Listen()
    {
        EventCenter.AddListener(EventNames.OnAssetsValuesChanged, ApplyCurrencies);

        // The link forgets its listeners at every logout.
        EventCenter.AddListener(EventNames.LoginSuccess, _ =>
        {
            G.S.CommunicationSystem.AddMsgListener((uint)CmdId.CHeroDataChangeNotify, ApplyHeroes);
            G.S.CommunicationSystem.AddMsgListener((uint)CmdId.CBackpackDiffChangeNotify, ApplyItems);
        });
    }

    private static void ApplyCurrencies(object? updates)
    {
        foreach (AssetUpdateItem update in updates as IEnumerable<AssetUpdateItem> ?? [])
        {
            if (UserData.sItemTypeToDataCenterKeyMap.TryGetValue((ITEM_TYPE)update.Type, out string? key))
                Store.Set(key, update.CurrentValue);
        }
        // Raised once after the whole batch, even if no update had a known key.
        EventCenter.Invoke(EventNames.OnAssetsValuesChangeComplete);
    }

    private static void ApplyHeroes(IMessage? message)
    {
        if (message is not HeroDataChangeNotify change || Store.Get(UserDataKey.serverheroInfo) is not HeroInfo own)
            return;

        // Updates follow additions, so an update wins if both carry the same serial; a missing
        // part counts as empty.
        HeroItem[] changed = [.. change.AddHeroData?.Heros ?? [], .. change.UpdateHeroData?.Heros ?? []];
        Merge(own.Heros, changed, change.DeleteHeroData, hero => hero.BasePartData?.Sid ?? 0);
        Store.InvokeActive(UserDataKey.serverheroInfo);
        // Summed over the whole list, so it has to come after the merge.
        Store.Set(UserDataKey.fighting_power, (uint)own.Heros.Sum(hero => (long)hero.PowerCache));
    }

    private static void ApplyItems(IMessage? message)
    {
        if (message is not BackpackDiffChangeNotify change || Store.Get(UserDataKey.serverItemPackage) is not ItemPackage own)
            return;

        ItemPackageItem[] changed = [.. change.BackPackAddItems, .. change.BackPackUpdateItems];
        Merge(own.Items, changed, change.BackPackRemoveItems, item => item.BaseInfo?.Sid ?? 0);
        Store.InvokeActive(UserDataKey.serverItemPackage);
        EventCenter.Invoke(Received, change.UserBaseItems);
    }

    /// <summary>What has changed keeps its place in the list.</summary>
    private static void Merge<T>(IList<T> own, T[] changed, IList<ulong> removed, Func<T, ulong> serialOf)
    {
        // The copy is needed because removing from the list while the lazy query still walks it
        // would throw.
        foreach (T gone in own.Where(entry => removed.Contains(serialOf(entry))).ToArray())
            own.Remove(gone);
        foreach (T fresh in changed)
        {
            // With serials 5, 7, 9 in the list, a changed 7 replaces the entry at index 1, and an
            // 8 goes to the end. Serials are read again for each entry, so a repeated new one
            // replaces the entry just added.
            if (own.Select(serialOf).ToList().IndexOf(serialOf(fresh)) is >= 0 and var place)
                own[place] = fresh;
            else
                own.Add(fresh);
        }
    }
}
