/*
 * Goes through the cached warriors at the end of a step and updates their soul states. Setup and
 * ReadParam carry the side and position of the warrior that acted in Int0 and Int1.
 */
using glib;
using Pbdef;
using Context = BattleRecordPlayerTimelineContext;

/// <summary>A step has ended: a soul that has acted uses up a step, and souls that have run out fall.</summary>
public sealed class FBattleEventStepEnd : FBattleEvent
{
    private uint attackerIndex;
    private uint attackerPos;

    public static EventSetup Setup(NormalBattleStepWarriorPos attacker)
    {
        var setup = EventSetup.For<FBattleEventStepEnd>(out ParamDataBusFull slots);
        (slots.Int0, slots.Int1) = ((int)attacker.GamerIndex, (int)attacker.WarriorPos);
        return setup;
    }

    public override void HandleTrigger(float seconds)
    {
        // Without a warrior manager the list is empty and nothing happens.
        foreach (BattleRecordPlayerWarrior warrior in Context.WarriorManager?.ListWarriorCache ?? [])
        {
            if (warrior == null)
                continue;

            // Only the one that acted is updated, and before its own check below, so a soul can
            // run out and fall in the same pass.
            if (warrior.GetGamerIndex() == attackerIndex && warrior.GetGamerPos() == attackerPos)
                warrior.CheckSoulStateChanged();
            warrior.CheckCanDiedSoul();
        }
    }

    protected override void ReadParam(ParamDataBusFull slots) => (attackerIndex, attackerPos) = ((uint)slots.Int0, (uint)slots.Int1);
}
