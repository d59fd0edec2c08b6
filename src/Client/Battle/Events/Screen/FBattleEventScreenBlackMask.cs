/*
 * Picks out those whom a skill step concerns and hands them to the mask manager at the start; the
 * end removes the mask. Setup stores parts of the action, not warriors, so places are turned into
 * warriors only at the trigger.
 */
using glib;
using Pbdef;
using Protocol;
using Context = BattleRecordPlayerTimelineContext;

/// <summary>Darkens the field for as long as this lasts; those whom the skill concerns stay bright.</summary>
public sealed class FBattleEventScreenBlackMask : FBattleEvent
{
    private NormalBattleStepWarriorData? attackWarrior;
    private RepeatedField<NormalBattleDefender>? defenderWarriors;
    private TimelineActionDef? actionDef;
    private NormalBattleInstantActionList? instantActionList;
    private NormalBattlePassiveSkillList? passiveSkillList;

    public static EventSetup Setup(NormalBattleSkillStepAction action, TimelineActionDef definition)
    {
        var setup = EventSetup.For<FBattleEventScreenBlackMask>(out ParamDataBusFull slots);
        slots.ExtendedData0 = action.Attacker;
        // A step without damage leaves this slot null, and defenderWarriors with it.
        slots.ExtendedData1 = action.Damage?.DefenderList;
        slots.ExtendedData2 = definition;
        slots.ExtendedData3 = action.InstantActions;
        slots.ExtendedData4 = action.PassiveSkills;
        return setup;
    }

    public override void HandleTrigger(float seconds)
    {
        if (actionDef is null || Context.BattleRecordBlackMaskManager == null)
            return;

        // Four sources are joined: the attacker, the defenders, the targets of instant actions and
        // the owners of passive skills. One place may come up twice, as when an attacker also
        // heals itself.
        NormalBattleStepWarriorPos?[] concerned =
        [
            attackWarrior?.WarriorPos,
            .. defenderWarriors.Positions(),
            .. instantActionList.AllEffects().SelectMany(effect => effect.Warriors),
            .. passiveSkillList.Items().Select(passive => passive.Warrior),
        ];
        foreach (BattleRecordPlayerWarrior warrior in WarriorsAt(concerned))
            Context.BattleRecordBlackMaskManager.Add(warrior);
    }

    /// <summary>
    /// Remove names no warrior, so it does not depend on who was added, and it runs even if the
    /// trigger had returned early.
    /// </summary>
    public override void HandleFinish() => Context.BattleRecordBlackMaskManager?.Remove();

    protected override void ReadParam(ParamDataBusFull slots)
    {
        attackWarrior = slots.ExtendedData0 as NormalBattleStepWarriorData;
        defenderWarriors = slots.ExtendedData1 as RepeatedField<NormalBattleDefender>;
        actionDef = slots.ExtendedData2 as TimelineActionDef;
        instantActionList = slots.ExtendedData3 as NormalBattleInstantActionList;
        passiveSkillList = slots.ExtendedData4 as NormalBattlePassiveSkillList;
    }
}
