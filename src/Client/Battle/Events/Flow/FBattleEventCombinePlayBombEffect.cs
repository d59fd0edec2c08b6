/*
 * Keeps the attacker's position from Setup until the trigger, then raises
 * BattleCombinePlayShowBomb with it.
 */
using glib;
using Pbdef;

/// <summary>Tells the screen that a combined attack is set off.</summary>
public sealed class FBattleEventCombinePlayBombEffect : FBattleEvent
{
    private NormalBattleStepWarriorPos? attackPos;

    public static EventSetup Setup(NormalBattleStepWarriorPos attacker)
    {
        var setup = EventSetup.For<FBattleEventCombinePlayBombEffect>(out ParamDataBusFull slots);
        slots.ExtendedData0 = attacker;
        return setup;
    }

    /// <summary>
    /// Raised without a check, so listeners get null if the slot held no position.
    /// </summary>
    public override void HandleTrigger(float seconds) => EventCenter.Invoke(EventNames.BattleCombinePlayShowBomb, attackPos);

    protected override void ReadParam(ParamDataBusFull slots) => attackPos = slots.ExtendedData0 as NormalBattleStepWarriorPos;
}
