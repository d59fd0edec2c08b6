/*
 * Shows the banner with a skill's name, icon and side. Setup stores the attacker's position and
 * the skill, and HandleTrigger looks up name and warrior only when the event triggers.
 */
using glib;
using Pbdef;
using Context = BattleRecordPlayerTimelineContext;

/// <summary>The banner with the name of a skill, if its attacker still lives.</summary>
public sealed class FBattleEventShowSkillName : FBattleEvent
{
    private NormalBattleStepWarriorPos? targetWarrior;
    private int skillId;
    private string? iconName;
    private int gameIndex;

    public static EventSetup Setup(NormalBattleStepWarriorPos attacker, uint skillId, string? icon, uint side)
    {
        var setup = EventSetup.For<FBattleEventShowSkillName>(out ParamDataBusFull slots);
        slots.ExtendedData1 = attacker;
        slots.Int0 = (int)side;
        // Travels as an int and is cast back to uint for the name lookup.
        slots.Int1 = (int)skillId;
        slots.String1 = icon;
        return setup;
    }

    public override void HandleTrigger(float seconds)
    {
        string? name = SkillConfigManager.Instance.GetSkillName((uint)skillId);
        // No banner appears for a skill without a name, an empty position or a dead attacker.
        if (string.IsNullOrEmpty(name) || WarriorAt(targetWarrior) is not { } attacker || !attacker.IsAlive())
            return;

        // The banner is filled before it is switched on, so it does not appear with the previous
        // skill's text.
        Context.SetSkillName(name, iconName, gameIndex, attacker);
        Context.ActiveSkillName(true);
    }

    protected override void ReadParam(ParamDataBusFull slots)
    {
        targetWarrior = slots.ExtendedData1 as NormalBattleStepWarriorPos;
        gameIndex = slots.Int0;
        skillId = slots.Int1;
        iconName = slots.String1;
    }
}
