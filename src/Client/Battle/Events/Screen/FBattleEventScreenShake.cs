/*
 * Shakes the mask and the background together, with the same strength, vibrato and duration, so
 * that the two move alike. The attacker's place comes from the base class, the definition from a
 * slot of its own.
 */
using System.Numerics;
using Engine.Tweening;
using glib;
using Pbdef;
using Context = BattleRecordPlayerTimelineContext;

/// <summary>Shakes the background and the mask, unless the attacker has died.</summary>
public sealed class FBattleEventScreenShake : FBattleWarriorEvent
{
    private TimelineActionDef? actionDef;

    public static EventSetup Setup(NormalBattleStepWarriorPos attacker, TimelineActionDef definition)
    {
        var setup = EventSetup.For<FBattleEventScreenShake>(out ParamDataBusFull slots, attacker);
        slots.ExtendedData1 = definition;
        return setup;
    }

    public override void HandleTrigger(float seconds)
    {
        if (actionDef is null || Context.BattleRecordBlackMaskManager == null || Context.battleBackgroundObj == null)
            return;
        // Only a warrior who is there and dead stops the shake. An empty place gives null, which
        // is not false, so the shake goes on.
        if (Warrior?.IsAlive() == false)
            return;

        var strength = new Vector3(actionDef.ShakeStrength, 0);
        Context.BattleRecordBlackMaskManager.Transform.TweenShake(Seconds, strength, actionDef.ShakeVibrato);
        Context.battleBackgroundObj.Transform.TweenShake(Seconds, strength, actionDef.ShakeVibrato);
    }

    protected override void ReadParam(ParamDataBusFull slots)
    {
        // The base reads the attacker's place; without it Warrior would look at the wrong one.
        base.ReadParam(slots);
        actionDef = slots.ExtendedData1 as TimelineActionDef;
    }
}
