/*
 * Holds the references, round and time scale of the record being played as static state, and
 * answers where warriors, places and centres are. Position queries first reduce the defenders to
 * an array of positions; Find then settles the two side centres itself and leaves the other kinds
 * to TargetAnchors. ClearCache drops the references and Dispose resets the numbers, and both run
 * when the game loop resets. The managers are optional: calls meant for one that is not set do
 * nothing or return null.
 */
using Engine;
using Engine.Scene;
using Engine.UI;
using Pbdef;

/// <summary>
/// The scene of the record that is playing, and its speed. The battle screen fills it; events, warriors and effects read it.
/// </summary>
public static class BattleRecordPlayerTimelineContext
{
    /// <summary>
    /// Assigning the field directly leaves the label as it is; SetCurrentRound also redraws it.
    /// </summary>
    public static int CurrentRound;

    /// <summary>
    /// The two anchors are passed as functions and read at each query, so this object, built once,
    /// follows every scene that is assigned later.
    /// </summary>
    private static readonly TargetAnchors Anchors = new(GetWarrior, GetHolderTrans, () => Places?.allPoint, () => DnymicMiddleObj);

    /// <summary>
    /// Subscribes once, on first use of the class. Because ClearCache runs first, Dispose finds
    /// RoundText already null and resets only the numbers.
    /// </summary>
    static BattleRecordPlayerTimelineContext() => GameLoop.Resetting += () =>
    {
        ClearCache();
        Dispose();
    };

    public static BattleRecordPlayerWarriorManager? WarriorManager { get; set; }
    public static float TimeScale { get; private set; } = 1;
    public static int MaxRoundCount { get; set; }
    public static BattleRecordPlayerProperty? BattleRecordPlayerProperty { get; set; }

    /// <summary>An anchor that is moved to wherever <see cref="EnumTarget.TargetMiddleOfMiddle"/> lies.</summary>
    public static SceneObject? DnymicMiddleObj { get; set; }
    public static SceneObject? AllHeroDownParent { get; set; }
    public static SceneObject? AllHeroUpParent { get; set; }
    public static SceneObject? BattleBossDown { get; set; }
    public static SceneObject? BattleBoss { get; set; }
    public static SceneObject? BattleBossUp { get; set; }

    /// <summary>Where a skill gathers its targets.</summary>
    public static SceneObject? BattleBossNineBabyTogetherPoint { get; set; }
    public static Text? RoundText { get; set; }
    public static BattleRecordBlackMaskManager? BattleRecordBlackMaskManager { get; set; }
    public static BattleRecordPlayerDamageTextManager? TextManager { get; set; }
    public static BattleRecordPlayerShowSkillName? SkillName { get; set; }
    public static BattleLevelRewardManager? RewardManager { get; set; }
    public static BattleGuildBossDropManager? GuildBossDropManager { get; set; }
    public static BattleRecordDoubleEffectManager? DoubleAttackManager { get; set; }

    /// <summary>Is shaken with the screen.</summary>
    public static SceneObject? battleBackgroundObj { get; set; }

    /// <summary>
    /// The ?. operator tests the bare reference and ignores an overloaded ==, so the component goes
    /// through OrNull before its anchors are read with ?. below.
    /// </summary>
    private static BattleRecordPlayerProperty? Places => BattleRecordPlayerProperty.OrNull();

    /// <summary>Forgets the scene; speed and rounds stay.</summary>
    public static void ClearCache()
    {
        // Only references are dropped; nothing is destroyed or unloaded here. A new scene property
        // has to be added to this list, or it would outlive its scene.
        WarriorManager = null;
        BattleRecordPlayerProperty = null;
        DnymicMiddleObj = null;
        AllHeroDownParent = null;
        AllHeroUpParent = null;
        battleBackgroundObj = null;
        BattleBossDown = null;
        BattleBoss = null;
        BattleBossUp = null;
        BattleBossNineBabyTogetherPoint = null;
        RoundText = null;
        BattleRecordBlackMaskManager = null;
        TextManager = null;
        SkillName = null;
        RewardManager = null;
        GuildBossDropManager = null;
        DoubleAttackManager = null;
    }

    /// <summary>Sets round and speed back, and tells nobody.</summary>
    public static void Dispose()
    {
        CurrentRound = 0;
        TimeScale = 1;
        ObjectUtils.SetTextSafe(RoundText, "");
    }

    /// <summary>
    /// Setting the current value again raises no event. From 1, a call with 1 is silent, while a
    /// call with 0 is told to the listeners as a pause.
    /// </summary>
    public static void SetTimelineScale(float targetScale)
    {
        if (targetScale == TimeScale)
            return;
        // Stored before the event is raised, so that a listener which reads TimeScale sees the new
        // value.
        TimeScale = targetScale;
        EventCenter.Invoke(BattleEvents.ScaleChanged, targetScale);
    }

    /// <summary>
    /// MaxRoundCount has to be set beforehand, because the label is written here and does not
    /// follow later changes of the count.
    /// </summary>
    public static void SetCurrentRound(int round)
    {
        CurrentRound = round;
        ShowRound(RoundText, round, MaxRoundCount);
    }

    public static BattleRecordPlayerWarrior? GetWarriorByPos(uint gamerIndex, uint posInFormation) =>
        GetWarrior(gamerIndex, posInFormation);

    public static BattleRecordPlayerWarrior? GetWarrior(uint gamerIndex, uint warriorPos) =>
        WarriorManager != null ? WarriorManager.GetWarrior(gamerIndex, warriorPos) : null;

    /// <summary>
    /// Defenders without a position or a present warrior are left out, so the list may be shorter
    /// than the input and its indices need not match.
    /// </summary>
    public static List<Transform> GetTotalDefenders(IEnumerable<NormalBattleDefender>? defenders) =>
        Anchors.WarriorsAt(TargetAnchors.PositionsOf(defenders));

    /// <param name="index">0 to 5, one less than the position.</param>
    public static Transform? GetHolderTrans(uint gameIndex, int index) =>
        TargetAnchors.TransformOf(Places?.GetHolderTrans(gameIndex, (uint)(index + 1)));

    /// <summary>With an attacker the two centres are meant as it sees them; without one, both are that of the defenders' side.</summary>
    public static Transform? GetTargetTrans(
        EnumTarget target, IEnumerable<NormalBattleDefender>? defenders, NormalBattleStepWarriorPos? attacker = null)
    {
        // With an attacker on side 2, CenterOfMine gives enemyPoint and CenterOfEnemy gives
        // minePoint, because the anchors are named from side 1. Without an attacker both kinds
        // fall through to Find, which looks at the first target's side.
        NormalBattleStepWarriorPos[] targets = TargetAnchors.PositionsOf(defenders);
        return target switch
        {
            EnumTarget.CenterOfMine when attacker != null => CentreOf(foes: attacker.GamerIndex == Formation.FoeSide),
            EnumTarget.CenterOfEnemy when attacker != null => CentreOf(foes: attacker.GamerIndex != Formation.FoeSide),
            _ => Find(target, targets),
        };
    }

    /// <summary>
    /// Unlike the overload for defenders, this one returns null when there are no positions.
    /// </summary>
    public static Transform? GetTargetTrans(EnumTarget target, IEnumerable<NormalBattleStepWarriorPos>? positions)
    {
        if (TargetAnchors.Present(positions) is not [var first, ..] targets)
            return null;
        // Only kinds strictly between Attacker and Combine are looked up. Any other kind gets
        // index 0, which is place 1 on the first target's side.
        return target is > EnumTarget.Attacker and < EnumTarget.Combine ? Find(target, targets) : GetHolderTrans(first.GamerIndex, 0);
    }

    public static WarriorProperty GetTargetProperty(EnumTarget target, IEnumerable<NormalBattleDefender>? defenders) =>
        Anchors.FindProperty(target, TargetAnchors.PositionsOf(defenders));

    public static WarriorProperty GetTargetProperty(EnumTarget target, IEnumerable<NormalBattleStepWarriorPos>? positions) =>
        Anchors.FindProperty(target, TargetAnchors.Present(positions));

    /// <param name="attackerKey">The attacker's side in the upper 32 bits, its position in the lower.</param>
    public static void ProcessDoubleAttack(long attackerKey, int attackNum, int damage)
    {
        // The key passes through unchanged. Side 2 at position 3 arrives as 2 × 4294967296 + 3 =
        // 8589934595.
        if (DoubleAttackManager != null)
            DoubleAttackManager.ProcessAttack(attackerKey, attackNum, damage);
    }

    public static void SetSkillName(string? skillName, string? icon, int gameIndex, BattleRecordPlayerWarrior? targetWarrior)
    {
        if (SkillName != null)
            SkillName.SetSkillName(skillName, icon, gameIndex, targetWarrior);
    }

    public static void ActiveSkillName(bool active) => ObjectUtils.SetSceneObjectActiveStateSafe(active, SkillName);

    /// <summary>
    /// Shared with the fights made up by the client, which pass their own label and counts. The
    /// "&lt;t&gt;" marks become line breaks after the numbers are filled in.
    /// </summary>
    internal static void ShowRound(Text? label, int round, int rounds)
    {
        if (label != null)
            label.Content = StringUtils.Format(Language.GetText("Common.Round"), round, rounds).Replace("<t>", "\n");
    }

    /// <summary>
    /// The first target decides the side for both centre kinds. If it is on side 2 the result is
    /// enemyPoint; with an empty array the pattern fails and minePoint is returned.
    /// </summary>
    private static Transform? Find(EnumTarget target, NormalBattleStepWarriorPos[] targets) =>
        target is EnumTarget.CenterOfEnemy or EnumTarget.CenterOfMine
            ? CentreOf(foes: targets is [{ GamerIndex: Formation.FoeSide }, ..])
            : Anchors.Find(target, targets);

    private static Transform? CentreOf(bool foes) => TargetAnchors.TransformOf(foes ? Places?.enemyPoint : Places?.minePoint);
}
