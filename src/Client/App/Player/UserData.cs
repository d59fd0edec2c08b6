using Engine.Time;
using glib;
using Pbdef;

/// <summary>
/// The logged-in player's data. It writes the login answer and the server's pushes into the session's store, under the keys of
/// <see cref="UserDataKey"/>, where screens read and watch them. The getters give zero or null before the login.
/// </summary>
public sealed partial class UserData
{
    public static readonly OrderedDictionary<ITEM_TYPE, string> sItemTypeToDataCenterKeyMap = new()
    {
        [ITEM_TYPE.HeroExperience] = UserDataKey.player_hero_exp,
        [ITEM_TYPE.CrystalCoin] = UserDataKey.essence,
        [ITEM_TYPE.Gold] = UserDataKey.golds,
        [ITEM_TYPE.Diamond] = UserDataKey.diamonds,
        [ITEM_TYPE.PlayerExperience] = UserDataKey.player_exp,
        [ITEM_TYPE.RewardIntelligence] = UserDataKey.level_reward_intelligence,
        [ITEM_TYPE.SportsCoin] = UserDataKey.sport_coin,
        [ITEM_TYPE.GuildCoin] = UserDataKey.guild_coin,
        [ITEM_TYPE.MazeCoin] = UserDataKey.maze_coin,
        [ITEM_TYPE.RuneFuzeValue] = UserDataKey.rune_fuze_value,
        [ITEM_TYPE.FriendshipValue] = UserDataKey.friendship_value,
        [ITEM_TYPE.CharmValue] = UserDataKey.charm,
        [ITEM_TYPE.VipExperience] = UserDataKey.vipexp,
        [ITEM_TYPE.FourProfessionPoint] = UserDataKey.four_coin,
        [ITEM_TYPE.SoulCrystal] = UserDataKey.sacrifice_coin,
    };

    /// <summary>The local clock at the last login.</summary>
    public long loginTicks;

    internal GDataSystem? dataSystem;

    public ulong Uid => Read<ulong>(UserDataKey.uid);

    public uint ServerId => Read<uint>(UserDataKey.serverId);

    public string? Head => Read<string>(UserDataKey.head);

    public uint Level => Read<uint>(UserDataKey.lv);

    public string? HeadUrl => Read<string>(UserDataKey.picture_url);

    /// <summary>The server's time at the login, in seconds since 1970-01-01 UTC.</summary>
    public long LoginTimeStamp => (long)Read<ulong>(UserDataKey.server_time_stamp);

    public string? Nick_name => Read<string>(UserDataKey.name);

    public string? Current_Province => Read<string>(UserDataKey.account_province);

    public long Money => Read<long>(UserDataKey.golds);

    private GDataSystem Store => dataSystem ??= G.S.DataSystem;

    public void Parse(LoginRsp loginRsp)
    {
        loginTicks = GameClock.LocalNow.Ticks;
        SetIfPresent(UserDataKey.last_login_time, loginRsp.UserData?.BaseInfo?.LastLoginTime);
        Store.Set(UserDataKey.server_time_stamp, loginRsp.ServerTimeStamp);
        ProcessUserData(loginRsp.UserData);
        InitUserData(loginRsp.UserData);
    }

    public void ParseNotify(Pbdef.UserData? userData) => ProcessUserData(userData);

    /// <summary>Writes what only a login brings.</summary>
    public void InitUserData(Pbdef.UserData? userData)
    {
        if (userData?.ProtraitAttrs.Count > 0)
            Store.Set(UserDataKey.portraitAttrs, userData.ProtraitAttrs);
    }

    /// <param name="assetValues">The amounts of all currencies, by item type.</param>
    public void UpdateAssetValues(IList<long>? assetValues)
    {
        foreach ((ITEM_TYPE type, string key) in sItemTypeToDataCenterKeyMap)
            SetItemByType(key, type, assetValues);
        EventCenter.Invoke(EventNames.OnAssetsValuesChangeComplete);
    }

    public void SetItemByType(string key, ITEM_TYPE type, IList<long>? assetValues) =>
        SetIfPresent(key, assetValues?.ElementAtOrDefault((int)type));

    public void FriendHireHeroInfo(FriendHireHeroDataDiffChangeNotify? notify)
    {
        SetIfPresent(UserDataKey.friendHireHeroDataDiffChangeNotify, notify);
        SetIfPresent(UserDataKey.userFriendHireHeroInfo, notify);
    }

    /// <summary>Only passes the changes on; scripts write them to the currency keys.</summary>
    public void ParseAssetNotify(IList<AssetUpdateItem>? updateItems) => EventCenter.Invoke(EventNames.OnAssetsValuesChanged, updateItems);

    public void ParsePortraitAttrNotify(IList<PortraitAttr>? portraitAttrs) => SetIfPresent(UserDataKey.portraitAttrs, portraitAttrs);

    public void ParsePlayerLevelUpNotify(uint level) => Store.Set(UserDataKey.lv, level);

    public void ParseNewMsgHintInfoNotify(NewMsgHintInfoNotify? notify)
    {
        if (notify == null)
            return;

        NewMsgHintDataPopulator.PopulateBoolHintToDataCenter(Store, notify.NewBoolHints);
        NewMsgHintDataPopulator.PopulateComplexHintToDataCenter(Store, notify.NewComplexHints);
    }

    public void ParseUserFormationChangeNotify(UserFormationChangeNotify? notify)
    {
        if (notify != null)
            Store.Set(UserDataKey.playerHeroBattleArray, notify.Data);
    }

    // A key that only has listeners so far holds no value either.
    private T? Read<T>(string key) => dataSystem?.Get(key) is { } value ? (T)value : default;

    private void SetIfPresent(string key, object? value)
    {
        if (value != null)
            Store.Set(key, value);
    }
}
