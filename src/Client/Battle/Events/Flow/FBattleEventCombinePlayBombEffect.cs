using glib;
using Pbdef;

/// <summary>Tells the screen that a combined attack is set off.</summary>
public sealed class FBattleEventCombinePlayBombEffect : FBattleEvent
{
    private NormalBattleStepWarriorPos? attackPos;

    public static EventOrder Order(NormalBattleStepWarriorPos attacker)
    {
        var order = EventOrder.For<FBattleEventCombinePlayBombEffect>(out ParamDataBusFull slots);
        slots.ExtendedData0 = attacker;
        return order;
    }

    public override void HandleTrigger(float seconds) => EventCenter.Invoke("BattleCombinePlayShowBomb", attackPos);

    protected override void ReadParam(ParamDataBusFull slots) => attackPos = slots.ExtendedData0 as NormalBattleStepWarriorPos;
}
