/*
 * Spreads one server record over the keys of Store, so that listeners can follow single parts.
 * ProcessUserData runs five writers in a fixed order: account, belongings, profile, progress,
 * activities. Optional parts go through SetIfPresent or a check of their own, while a plain
 * Store.Set passes on whatever the record holds. Level tasks are the exception: they are merged
 * into the stored map instead of replacing it.
 */
using Pbdef;

// Which part of the server's record goes under which key. Listeners run inside each write and read the keys written before, so the
// order counts.
public sealed partial class UserData
{
    /// <summary>Stores the parts that the record has, by reference; the keys of the others keep their values.</summary>
    public void ProcessUserData(Pbdef.UserData? userData)
    {
        // Without a record no key is written and no listener runs.
        if (userData == null)
            return;

        WriteAccount(userData);
        WriteBelongings(userData);
        WriteProfile(userData.PropertyInfo?.Base);
        WriteProgress(userData);
        WriteActivities(userData);
    }

    private void WriteAccount(Pbdef.UserData data)
    {
        // The whole record goes first, so a listener on any later key can already read it here.
        Store.Set(UserDataKey.userData, data);
        Store.Set(UserDataKey.payment_info, data.PaymentInfo);
        Store.Set(UserDataKey.account_binding_info, data.AccountBindingInfo);
        Store.Set(UserDataKey.isSkipGuide, data.SkipGuide);
        Store.Set(UserDataKey.is_new_user, data.IsNewUsr);
        // Without login data these eight keys are left alone.
        if (data.LoginPlatformData is { } login)
        {
            Store.Set(UserDataKey.device_uuid, login.DeviceUuid);
            Store.Set(UserDataKey.guest_id, login.GuestId);
            Store.Set(UserDataKey.open_id, login.OpenId);
            Store.Set(UserDataKey.access_token, login.AccessToken);
            Store.Set(UserDataKey.pay_token, login.PayToken);
            // WriteProfile writes the same key later, so this value lasts only when the record has
            // no profile.
            Store.Set(UserDataKey.gender, login.Gender);
            Store.Set(UserDataKey.picture_url, login.PictureUrl);
            Store.Set(UserDataKey.phone_number, login.PhoneNumber);
        }

        SetIfPresent(UserDataKey.last_login_time, data.BaseInfo?.LastLoginTime);
        SetIfPresent(UserDataKey.ip_addr, data.BaseInfo?.IpAddr);
    }

    private void WriteBelongings(Pbdef.UserData data)
    {
        SetIfPresent(UserDataKey.serverheroInfo, data.HeroInfo);
        // A listener on campaign_Id runs before the next line and still reads the previous
        // chapter.
        SetIfPresent(UserDataKey.campaign_Id, data.PveLevelInfo?.CurrentLevelId);
        SetIfPresent(UserDataKey.chapter_Id, data.PveLevelInfo?.CurrentChapterId);
        SetIfPresent(UserDataKey.serverItemPackage, data.ItemPackage);
        SetIfPresent(UserDataKey.crystalslotinfo, data.CrystalSlotInfo);
        SetIfPresent(UserDataKey.account_province, data.LocationInfo?.CurrentProvince);
        SetIfPresent(UserDataKey.playerHeroBattleArray, data.FullFormationInfo);
        SetIfPresent(UserDataKey.userFriendHireHeroInfo, data.HeroHireInfo);
        SetIfPresent(UserDataKey.userGuideData, data.Guidedata);
        // An empty collection counts as nothing sent, and the stored assets stay as they are.
        if (data.AssetsValues.Count > 0)
            UpdateAssetValues(data.AssetsValues);
    }

    private void WriteProfile(UserPropertyBlockBase? profile)
    {
        if (profile == null)
            return;

        // A uid of 0 counts as not sent, so the known one is kept.
        if (profile.Uid != 0)
            Store.Set(UserDataKey.uid, profile.Uid);
        // From here to MaxHero there is no check for defaults, so a profile has to come complete:
        // a Level of 0 would replace a stored 12.
        Store.Set(UserDataKey.name, profile.Name);
        Store.Set(UserDataKey.gender, profile.Gender); // A number, in place of the login platform's text.
        Store.Set(UserDataKey.lv, profile.Level);
        Store.Set(UserDataKey.tribe, profile.Tribe);
        Store.Set(UserDataKey.head, profile.Head);
        Store.Set(UserDataKey.fighting_power, profile.FightingPower);
        Store.Set(UserDataKey.title, profile.UserTitleId);
        Store.Set(UserDataKey.birth_date, profile.BirthDate);
        Store.Set(UserDataKey.city, profile.City);
        Store.Set(UserDataKey.herolist, profile.DemonHeros);
        Store.Set(UserDataKey.portrait, profile.Portrait);
        Store.Set(UserDataKey.head_frame, profile.HeadFrame);
        Store.Set(UserDataKey.province, profile.Province);
        Store.Set(UserDataKey.heroMaxCount, profile.MaxHero);
        SetIfPresent(UserDataKey.OnceJoinedActivityData, profile.OnceData);
    }

    private void WriteProgress(Pbdef.UserData data)
    {
        SetIfPresent(UserDataKey.vipInfo, data.PropertyInfo?.Vipinfo);
        SetIfPresent(UserDataKey.userAcuInfo, data.UserAcuInfo);
        SetIfPresent(UserDataKey.rewardOrder, data.PrivilegeInfo);
        // 0 counts as not sent, so this method cannot set the key back to 0.
        if (data.Firstchangename != 0)
            Store.Set(UserDataKey.firstchangename, data.Firstchangename);
        SetIfPresent(UserDataKey.usercycleGiftInfo, data.UsercycleGiftInfo);
        SetIfPresent(UserDataKey.guild_id, data.UserGuildData?.GuildId);
        SetIfPresent(UserDataKey.playerGuildTechnology, data.UserGuildData?.GuildTechList);
        SetIfPresent(UserDataKey.taskInfo, data.TaskData);
        // The hints are spread before heroPaintData is written, so its listeners run after that
        // step.
        NewMsgHintDataPopulator.PopulateInitHintToDataCenter(Store, data.NewMsgHint);
        SetIfPresent(UserDataKey.heroPaintData, data.NewMsgHint);
        SetIfPresent(UserDataKey.heroCommentData, data.HeroCommentData);
    }

    private void WriteActivities(Pbdef.UserData data)
    {
        SetIfPresent(UserDataKey.activities, data.UserActivityInfo);
        // Written without a check, unlike Nowgift below, whose stored value survives an empty
        // collection.
        Store.Set(UserDataKey.gmactivityData, data.GmactivityData);
        MergeLevelTasks(data.LevelpushTasks);
        Store.Set(UserDataKey.userHeroIconModule, data.UserHeroImages);
        SetIfPresent(UserDataKey.userCombineData, data.Combinedata);
        SetIfPresent(UserDataKey.userCombineLibraryData, data.Combinelibrary);
        SetIfPresent(UserDataKey.OprActivity, data.OprActivity);
        if (data.Nowgift.Count > 0)
            Store.Set(UserDataKey.aiGift, data.Nowgift);
        SetIfPresent(UserDataKey.MetaInfo, data.MetaInfo);
    }

    /// <summary>A push brings only the tasks that have changed.</summary>
    private void MergeLevelTasks(IDictionary<uint, uint> tasks)
    {
        // With {1:0, 2:1} known, a push of {2:2, 3:0} leaves {1:0, 2:2, 3:0}. Tasks that the push
        // leaves out keep their state, and nothing here removes one.
        if (Store.Get(UserDataKey.levelPlushTasks) is not IDictionary<uint, uint> known)
        {
            // The record's own map is stored, not a copy, so later pushes write into it. Set runs
            // the listeners itself, hence the early return.
            Store.Set(UserDataKey.levelPlushTasks, tasks);
            return;
        }

        foreach ((uint task, uint state) in tasks)
            known[task] = state;
        // The loop changes the map in place without Store.Set, so listeners would not hear of it
        // unless told here. They are told even when the push was empty.
        Store.InvokeActive(UserDataKey.levelPlushTasks);
    }
}
