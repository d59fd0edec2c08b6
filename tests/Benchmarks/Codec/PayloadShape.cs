namespace Velquin.Benchmarks;

/// <summary>How a seasoned player's data and a long battle differ from evenly filled messages.</summary>
internal static class PayloadShape
{
    /// <summary>The least and most elements of a list or map; others have up to three.</summary>
    public static readonly Dictionary<string, (int Least, int Most)> Counts = new()
    {
        ["HeroInfo.Heros"] = (300, 300), ["ItemPackage.Items"] = (800, 800), ["HeroInfo.OnceOwn"] = (120, 120),
        ["HeroInfo.StarNum"] = (10, 10), ["HeroInfo.HeroStar"] = (120, 120), ["HeroInfo.HeroLevel"] = (120, 120),
        ["HeroInfo.LevelNum"] = (20, 20), ["HeroInfo.RaceRankHero"] = (5, 5), ["UserFormationInfo.FullFormationInfo"] = (30, 30),
        ["FormationInfo.FormationItems"] = (5, 6), ["FormationInfo.CombineIds"] = (0, 3),
        ["BattleArrayDataPosItem.PrivotSkills"] = (0, 3), ["TaskTypeSlice.Tasks"] = (20, 80), ["UserData.AssetsValues"] = (60, 60),
        ["UserData.LevelpushTasks"] = (20, 20), ["UserData.UserHeroImages"] = (80, 80), ["UserData.ProtraitAttrs"] = (12, 12),
        ["UserData.GmactivityData"] = (6, 6), ["GmActivityGroup.Activitites"] = (2, 5), ["SingleGmActivityBaseData.Taskdatas"] = (4, 8),
        ["UserActivityInfo.UserActivityList"] = (20, 20), ["UserActivityMain.ActivitySon"] = (1, 4),
        ["UserActivityItem.Tastitem"] = (2, 8), ["UserActivityItem.ActivityShop"] = (0, 1), ["ActivityShopData.CommodityList"] = (3, 6),
        ["UserActivityDataNew.Acitvities"] = (15, 15), ["UserOprActivityDataItem.SubActList"] = (2, 6),
        ["UserOprActivityDataSubItem.SubActList"] = (0, 1), ["UserOprActivityDataItem.ActHeroItems"] = (0, 0),
        ["UserOprActivityDataItem.ActPackageItems"] = (0, 1), ["UserOprActivityDataItem.Cards"] = (0, 4),
        ["UserGuideData.GuideList"] = (60, 60), ["UserCombineData.Combinedata"] = (40, 40), ["CombineDataItem.SlotHeroSid"] = (2, 4),
        ["CombineDataItem.OnceOwnHeroAndStar"] = (2, 4), ["ItemPackageItemSoulInfo.MainAttr"] = (1, 1),
        ["ItemPackageItemSoulInfo.ViceAttr"] = (3, 4), ["ItemPackageItemSoulInfo.StarAttr"] = (0, 1),
        ["ItemPackageItemSoulInfo.TempViceAttr"] = (0, 0), ["ItemPackageItemSoulInfo.ViceFids"] = (0, 4),
        ["ItemPackageItemSoulInfo.SpAttrLimit9"] = (0, 1), ["HeroItem.Attribute"] = (0, 4), ["HeroItem.BattleTimes"] = (0, 2),
        ["HeroEquipmentData.HeroEquipment"] = (0, 4), ["HeroTalentSkillData.Sid"] = (0, 3), ["HeroSoulmentData.HeroSoulment"] = (0, 1),
        ["HeroPracticeData.HeroPractice"] = (0, 4), ["NormalBattleRecordData.StepList"] = (60, 60),
        ["NormalBattleGamerFormation.WarriorList"] = (5, 6), ["NormalBattleDamageSegment.DefenderList"] = (1, 5),
        ["NormalBattleSkillStepAction.AdditionalHitActions"] = (0, 1), ["NormalBattleInstantActionList.Effects"] = (1, 4),
        ["NormalBattleInstantActionList.GroupEffects"] = (0, 1), ["NormalBattleInstantAction.StateList"] = (0, 2),
        ["NormalBattleInstantAction.Warriors"] = (0, 3), ["NormalBattlePassiveSkillList.PassiveSkills"] = (0, 2),
        ["NormalBattleStep.CombinedAttackData"] = (2, 2), ["NormalBattleCombinedAttackRuntimeData.ItemsCds"] = (3, 3),
        ["UserActivityTask.AdditionParam1"] = (0, 2),
    };

    /// <summary>How likely a sub-message is to be present; others are in three cases of four.</summary>
    public static readonly Dictionary<string, double> Presence = new()
    {
        ["ItemPackageItem.BaseInfo"] = 1, ["ItemPackageItem.EquipInfo"] = 0.25, ["ItemPackageItem.SoulInfo"] = 0.2,
        ["ItemPackageItem.BoxInfo"] = 0.03, ["HeroItem.BasePartData"] = 1, ["HeroItem.HeroEquip"] = 0.35,
        ["HeroItem.HeroTalentSkills"] = 0.25, ["HeroItem.HeroPractice"] = 0.15, ["HeroItem.Herosoul"] = 0.1,
        ["ActivityConditionTree.Left"] = 0.15, ["ActivityConditionTree.Right"] = 0.1, ["SingleTaskItem.Famation"] = 0.02,
        ["RewardData.SoulInfo"] = 0.01, ["NormalBattleStep.Action"] = 1, ["NormalBattleSkillStepAction.Attacker"] = 1,
        ["NormalBattleSkillStepAction.Damage"] = 0.95, ["NormalBattleSkillStepAction.InstantActions"] = 0.6,
        ["NormalBattleSkillStepAction.PassiveSkills"] = 0.3, ["NormalBattleDefender.Defender"] = 1,
        ["NormalBattleStepWarriorData.WarriorPos"] = 1, ["NormalBattleDefender.CounterAttk"] = 0.05,
        ["NormalBattleInstantAction.AidWarrior"] = 0.2, ["NormalBattleGamerFormationWarrior.BriefSnapshot"] = 1,
        ["UserFriendHireHeroItem.Item"] = 1, ["LoginRsp.UserData"] = 1, ["UserData.HeroInfo"] = 1, ["UserData.ItemPackage"] = 1,
    };

    /// <summary>Messages most of whose numbers stay unset.</summary>
    public static readonly HashSet<string> Sparse =
    [
        "HeroItem", "HeroItemBase", "ItemBase", "SingleTaskItem", "SingleGmActivityBaseData", "UserActivityMain", "UserActivityItem",
        "NormalBattleInstantAction", "ItemPackageItem", "BattleArrayDataPosItem", "UserOprActivityDataItemWorkProgress",
    ];
}
