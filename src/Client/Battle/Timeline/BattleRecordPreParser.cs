/*
 * Walks the steps of a record and adds up the durations of main skills, counterattacks and
 * additional hits, which recurse through ProcessAction. The populator sets the result as the first
 * length of its timeline, and replaces it as the real events are laid out. The overlap between
 * skills is not subtracted.
 */
using Pbdef;

/// <summary>Estimates the frames of a record before any package is loaded: the sum of its skills' durations.</summary>
public sealed class BattleRecordPreParser
{
    public static uint PreParse(NormalBattleRecordData? record, BattleRecordPreParseData? collector)
    {
        uint frames = 0;
        foreach (NormalBattleStep step in record?.StepList ?? [])
            frames += step.Action is null ? 0 : ProcessAction(collector, step.Action);
        return frames;
    }

    /// <summary>
    /// An action of 60 frames with one counterattack of 30 and one additional hit of 40 gives 130.
    /// Counterattacks of the additional hit would be added too.
    /// </summary>
    public static uint ProcessAction(BattleRecordPreParseData? collector, NormalBattleSkillStepAction action)
    {
        AddSkillTrigger(collector, action.SkillId);
        AddInstantEffect(collector, action.InstantActions);
        uint frames = DurationOf(action.SkillId);
        foreach (NormalBattleDefender defender in action.Defenders())
            frames += ProcessCounterAttack(collector, defender.CounterAttk);
        foreach (NormalBattleSkillStepAction hit in action.AdditionalHitActions)
            frames += ProcessAction(collector, hit);
        return frames;
    }

    public static uint ProcessCounterAttack(BattleRecordPreParseData? collector, NormalBattleWarriorCounterAttack? counterAttack)
    {
        if (counterAttack is null)
            return 0;

        AddSkillTrigger(collector, counterAttack.SkillId);
        return DurationOf(counterAttack.SkillId);
    }

    [ForScripts]
    public static void AddSkillTrigger(BattleRecordPreParseData? collector, uint skillId)
    {
    }

    [ForScripts]
    public static void AddInstantEffect(BattleRecordPreParseData? collector, NormalBattleInstantActionList? instantActions)
    {
    }

    /// <summary>
    /// Id 0 stands for no skill and is not looked up.
    /// </summary>
    private static uint DurationOf(uint skillId) => skillId == 0 ? 0 : SkillMetaConfHolder.Instance.GetSkillDurationTime(skillId);
}
