/*
 * Keeps the attacker's position from Setup until the trigger, then raises BattleCombineShowName
 * with it.
 */
using glib;
using Pbdef;

/// <summary>Tells the screen to show the name of a combined attack.</summary>
public sealed class FBattleEventShowCombineName : FBattleEvent
{
    private NormalBattleStepWarriorPos? attackPos;

    public static EventSetup Setup(NormalBattleStepWarriorPos attacker)
    {
        var setup = EventSetup.For<FBattleEventShowCombineName>(out ParamDataBusFull slots);
        slots.ExtendedData0 = attacker;
        return setup;
    }

    /// <summary>
    /// The position is passed on unchecked and is null if the slot held none.
    /// </summary>
    public override void HandleTrigger(float seconds) => EventCenter.Invoke(EventNames.BattleCombineShowName, attackPos);

    protected override void ReadParam(ParamDataBusFull slots) => attackPos = slots.ExtendedData0 as NormalBattleStepWarriorPos;
}
