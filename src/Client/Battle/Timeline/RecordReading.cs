/*
 * Flattens the nested lists of a battle record's skill steps into plain sequences. A list that is
 * absent comes out empty, so callers can loop without null checks. Effects pass through one path:
 * the action's AllEffects joins its own list with those of the passive skills from Items, and
 * EffectsAt filters the result for a list. The LINQ results are lazy and read the record when they
 * are enumerated.
 */
using Pbdef;

/// <summary>Reads the parts of a record that may be absent as empty.</summary>
internal static class RecordReading
{
    public static IReadOnlyList<NormalBattleDefender> Defenders(this NormalBattleSkillStepAction action) =>
        action.Damage?.DefenderList ?? (IReadOnlyList<NormalBattleDefender>)[];

    /// <summary>Of those that have one.</summary>
    public static IEnumerable<NormalBattleStepWarriorPos> Positions(this IEnumerable<NormalBattleDefender>? defenders) =>
        (defenders ?? []).Select(defender => defender.Defender?.WarriorPos).OfType<NormalBattleStepWarriorPos>();

    /// <summary>The single effects, then those of each group.</summary>
    public static IEnumerable<NormalBattleInstantAction> AllEffects(this NormalBattleInstantActionList? list) =>
        list is null ? [] : list.Effects.Concat(list.GroupEffects.SelectMany(group => group.Effects));

    /// <summary>Those of its own, then those of its passive skills.</summary>
    public static IEnumerable<NormalBattleInstantAction> AllEffects(this NormalBattleSkillStepAction action) =>
        action.InstantActions.AllEffects().Concat(action.PassiveSkills.Items().SelectMany(passive => passive.InstantActions.AllEffects()));

    /// <summary>
    /// Works on a null list too, since AllEffects turns that into an empty sequence; the enum is
    /// cast because the record holds the time point as a number.
    /// </summary>
    public static IEnumerable<NormalBattleInstantAction> EffectsAt(this NormalBattleInstantActionList? list, TIME_POINT timePoint) =>
        list.AllEffects().Where(effect => effect.TimePoint == (uint)timePoint);

    public static IReadOnlyList<NormalBattlePassiveSkillTriggerItem> Items(this NormalBattlePassiveSkillList? list) =>
        list?.PassiveSkills ?? (IReadOnlyList<NormalBattlePassiveSkillTriggerItem>)[];

    public static bool HasDodged(this NormalBattleDefender defender) =>
        defender.DefendMode == NormalBattleStepDefendMode.NbsdefendModeMiss;

    public static uint Key(this NormalBattleStepWarriorPos position) =>
        BattleRecordPlayerWarriorManager.GetWarriorKey(position.GamerIndex, position.WarriorPos);
}
