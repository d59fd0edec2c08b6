/*
 * Ties the command numbers of the server's pushes to handlers that write into Global.userData or
 * the data store. OnLoginSuccess registers the whole table and Logout removes it, so a new push
 * needs just a row there. A level-up takes the longest way: its rewards and its level change are
 * gathered under two keys until a reader clears them.
 */
using Engine.Platform;
using glib;
using lorvansdk;
using Pbdef;
using Protocol;

// The pushes that change the player's data, listened to from each login until the next logout.
public sealed partial class GameController
{
    private const string LevelRewardKey = UserDataKey.CurrentLevelChangeReward;

    /// <summary>The new level in the high word; in the low one, the level at which a reader last cleared the key.</summary>
    private const string LevelChangeKey = UserDataKey.CurrentLevelChangeMsg;

    private const ulong OldLevelMask = (1 << 28) - 1;

    /// <summary>
    /// Built once, because On makes a new delegate at each call and a listener is removed with the
    /// same delegate that was added.
    /// </summary>
    private static readonly (uint Command, Action<IMessage?> Handler)[] Pushes =
    [
        On<UserDataChangeNotify>(100101, OnUserDataChangeNotify),
        On<FriendHireHeroDataDiffChangeNotify>(1013009, OnFriendHireHeroDataDiffChangeNotify),
        On<AssetUpdateNotify>(1004000, OnAssetUpdateNotify),
        On<PlayerLevelUpNotify>(100103, OnLevelUp),
        On<NewMsgHintInfoNotify>(1034000, OnNewMsgHintInfoNotify),
        On<UserFormationChangeNotify>(1006002, OnUserFormationChangeNotify),
        On<PortraitChangeNotify>(1012009, OnPortraitAttrNotify),
        On<CommonStartNotify>(100113, OnCommonStartNotify),
        On<CombineChangeNotify>(1035000, push => IfPresent(push.ChangedData, data => Store.Set(UserDataKey.userCombineData, data))),
    ];

    private static GDataSystem Store => G.S.DataSystem;

    /// <summary>
    /// A message of another type turns into null in the cast and is dropped, so a handler can rely
    /// on its argument.
    /// </summary>
    private static (uint, Action<IMessage?>) On<T>(uint command, Action<T> apply) where T : class, IMessage =>
        (command, message => IfPresent(message as T, apply));

    private static void IfPresent<T>(T? value, Action<T> apply) where T : class
    {
        if (value != null)
            apply(value);
    }

    private static void OnUserDataChangeNotify(UserDataChangeNotify push) => IfPresent(push.Data, Global.userData.ParseNotify);

    private static void OnFriendHireHeroDataDiffChangeNotify(FriendHireHeroDataDiffChangeNotify push) =>
        Global.userData.FriendHireHeroInfo(push);

    private static void OnAssetUpdateNotify(AssetUpdateNotify push) => Global.userData.ParseAssetNotify(push.UpdateItems);

    private static void OnNewMsgHintInfoNotify(NewMsgHintInfoNotify push) => Global.userData.ParseNewMsgHintInfoNotify(push);

    private static void OnUserFormationChangeNotify(UserFormationChangeNotify push) =>
        Global.userData.ParseUserFormationChangeNotify(push);

    private static void OnPortraitAttrNotify(PortraitChangeNotify push) => Global.userData.ParsePortraitAttrNotify(push.ProtraitAttrs);

    private static void OnCommonStartNotify(CommonStartNotify push)
    {
        // Module 7, for example, sets the key that ends in "7" to 1; module 0 is ignored.
        if (push.ModuleId != 0)
            Store.Set($"{UserDataKey.customNotifyKey}{push.ModuleId}", 1u);
    }

    private static void OnLevelUp(PlayerLevelUpNotify push)
    {
        Global.userData.ParsePlayerLevelUpNotify(push.CurrentLevel);
        // Gathered before the level key is announced, so that its listeners already find the
        // rewards.
        if (push.Reward?.PrizeDataAry is { Count: > 0 } prizes)
            GatherRewards(prizes);

        // Keeps the old level of a change nobody has read: 10 to 11, then 11 to 12, leaves 12 in
        // the high word and 10 in the low one, one step from 10 to 12. The mask removes the high
        // word of the unread value.
        ulong before = Store.Get(LevelChangeKey) is ulong unread ? unread & OldLevelMask : push.OldLevel;
        // The cast comes before the shift, as shifting a 32-bit number by 32 would leave it
        // unchanged.
        Store.SetDontInvoke(LevelChangeKey, (ulong)push.CurrentLevel << 32 | before);
        Store.InvokeActive(LevelChangeKey);

        if (GameSettings.Instance.IsQuickEnv)
            ChannelSdk.Instance.ReportLevel(push.CurrentLevel);
        if (GameSettings.Instance.IsCorvaneEnv)
            LorvanSdk.dumpUserInfoAndDo("reportGameRoleLevelUp");
    }

    private static void GatherRewards(IList<RewardData> prizes)
    {
        // Unread rewards grow in place; replacing the list would lose those of the level before.
        if (Store.Get(LevelRewardKey) is IList<RewardData> unread)
            prizes.ToList().ForEach(unread.Add);
        else
            Store.SetDontInvoke(LevelRewardKey, prizes);
    }
}
