/*
 * Keeps the static scene references, round and time scale of a fight made up by the client, and
 * answers the same kind of position queries as the context for records. Places and centres come
 * from plain arrays instead of a component, so their order carries meaning. Side centres are
 * chosen in GetTargetTrans, while TargetAnchors resolves the other kinds through the functions
 * given to it. Speed changes go out under the same event name as those of records.
 */
using Engine;
using Engine.Scene;
using Engine.UI;
using Pbdef;

/// <summary>For the fights that the client makes up itself, what <see cref="BattleRecordPlayerTimelineContext"/> is for records.</summary>
public static class LevelFightBattleRecordPlayerTimelineContext
{
    /// <summary>
    /// Indices into CenterObjs. Whoever fills that array has to keep this order, or effects aimed
    /// at one side appear at the other.
    /// </summary>
    private const int FoeCentre = 0, FieldCentre = 1, OwnCentre = 2;

    public static int CurrentRound;

    /// <summary>
    /// ElementAtOrDefault turns an array that is too short into a null anchor instead of an
    /// exception. The arrays are read at each query, so they may be assigned after this object is
    /// built.
    /// </summary>
    private static readonly TargetAnchors Anchors =
        new(GetWarrior, GetHolderTrans, () => CenterObjs?.ElementAtOrDefault(FieldCentre), () => DnymicMiddleObj);

    /// <summary>
    /// Resets the speed without raising ScaleChanged. The scene references and the round are not
    /// touched here.
    /// </summary>
    static LevelFightBattleRecordPlayerTimelineContext() => GameLoop.Resetting += () =>
    {
        TimeScale = 1;
        ShowLevelDropReward = false;
    };

    public static BattleRecordPlayerWarriorManager? WarriorManager { get; set; }
    public static float TimeScale { get; private set; } = 1;
    public static int MaxRoundCount { get; set; }

    /// <summary>The centres of side 2, of the field and of side 1.</summary>
    public static SceneObject?[]? CenterObjs { get; set; }
    /// <summary>
    /// Indexed 0 to 5 for positions 1 to 6, as is the array for the right side. Side 1 uses the
    /// left array and any other side the right one.
    /// </summary>
    public static SceneObject?[]? LeftHolderObjs { get; set; }
    public static SceneObject?[]? RightHolderObjs { get; set; }
    public static SceneObject? DnymicMiddleObj { get; set; }
    public static SceneObject? AllHeroDownParent { get; set; }
    public static SceneObject? AllHeroUpParent { get; set; }
    public static SceneObject? BattleBossDown { get; set; }
    public static SceneObject? BattleBoss { get; set; }
    public static SceneObject? BattleBossUp { get; set; }
    public static SceneObject? BattleBossNineBabyTogetherPoint { get; set; }
    public static Text? RoundText { get; set; }
    public static BattleRecordPlayerDamageTextManager? TextManager { get; set; }
    public static BattleRecordPlayerShowSkillName? SkillName { get; set; }
    public static BattleLevelRewardManager? RewardManager { get; set; }
    public static BattleGuildBossDropManager? GuildBossDropManager { get; set; }
    public static bool ShowLevelDropReward { get; set; }
    public static BattleRecordDoubleEffectManager? DoubleAttackManager { get; set; }

    public static void SetTimelineScale(float targetScale)
    {
        // An unchanged value raises no event, so listeners are called only on a real change.
        if (targetScale == TimeScale)
            return;
        TimeScale = targetScale;
        // The event carries the scale alone, so a listener cannot tell from it whether a record or
        // a made-up fight has changed speed.
        EventCenter.Invoke(BattleEvents.ScaleChanged, targetScale);
    }

    /// <summary>
    /// Uses the label and round count of this class; only the formatting is borrowed from the other
    /// context. The count has to be set first.
    /// </summary>
    public static void SetCurrentRound(int round)
    {
        CurrentRound = round;
        BattleRecordPlayerTimelineContext.ShowRound(RoundText, round, MaxRoundCount);
    }

    public static BattleRecordPlayerWarrior? GetWarriorByPos(uint gamerIndex, uint posInFormation) =>
        GetWarrior(gamerIndex, posInFormation);

    public static BattleRecordPlayerWarrior? GetWarrior(uint gamerIndex, uint warriorPos) =>
        WarriorManager != null ? WarriorManager.GetWarrior(gamerIndex, warriorPos) : null;

    /// <summary>
    /// Warriors that are not found are left out, so the result may be shorter than the list of
    /// defenders.
    /// </summary>
    public static List<Transform> GetTotalDefenders(IEnumerable<NormalBattleDefender>? defenders) =>
        Anchors.WarriorsAt(TargetAnchors.PositionsOf(defenders));

    /// <param name="index">0 to 5, one less than the position.</param>
    public static Transform? GetHolderTrans(uint gameIndex, int index) =>
        TargetAnchors.TransformOf((gameIndex == Formation.OwnSide ? LeftHolderObjs : RightHolderObjs)?.ElementAtOrDefault(index));

    public static Transform? GetTargetTrans(EnumTarget target, IEnumerable<NormalBattleDefender>? defenders)
    {
        // Without any target the answer is null for every kind, even for the middle of the field,
        // which does not depend on a target.
        if (TargetAnchors.PositionsOf(defenders) is not [var first, ..] targets)
            return null;
        // Both centre kinds mean the centre of the first target's side. A first target on side 2
        // gives index 0, one on side 1 gives index 2.
        return target is EnumTarget.CenterOfEnemy or EnumTarget.CenterOfMine
            ? TargetAnchors.TransformOf(CenterObjs?.ElementAtOrDefault(first.GamerIndex == Formation.FoeSide ? FoeCentre : OwnCentre))
            : Anchors.Find(target, targets);
    }

    /// <summary>
    /// Gives the default value when no target yields both a warrior and a position.
    /// </summary>
    public static WarriorProperty GetTargetProperty(EnumTarget target, IEnumerable<NormalBattleDefender>? defenders) =>
        Anchors.FindProperty(target, TargetAnchors.PositionsOf(defenders));

    /// <summary>These fights count no combos.</summary>
    [ForScripts]
    public static void ProcessDoubleAttack(NormalBattleStepWarriorPos? attacker, int attackNum, int damage)
    {
    }

    public static void SetSkillName(string? _skillName, string? icon, int gameIndex, BattleRecordPlayerWarrior? targetWarrior)
    {
        if (SkillName != null)
            SkillName.SetSkillName(_skillName, icon, gameIndex, targetWarrior);
    }

    public static void ActiveSkillName(bool active) => ObjectUtils.SetSceneObjectActiveStateSafe(active, SkillName);
}
