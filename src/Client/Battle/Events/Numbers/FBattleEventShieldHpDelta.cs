/*
 * Setup stores a place and an amount in the slots, ReadParam takes them from the same slots, and
 * HandleTrigger looks up the warrior only then. The change goes to whoever stands there at that
 * moment, or to nobody.
 */
using glib;
using Pbdef;

/// <summary>A warrior's shield takes a hit.</summary>
public sealed class FBattleEventShieldHpDelta : FBattleEvent
{
    private NormalBattleStepWarriorPos? warriorPos;
    private int shieldHpDetla;

    public static EventSetup Setup(NormalBattleStepWarriorPos warrior, int change)
    {
        var setup = EventSetup.For<FBattleEventShieldHpDelta>(out ParamDataBusFull slots);
        slots.ExtendedData0 = warrior;
        slots.Int0 = change;
        return setup;
    }

    public override void HandleTrigger(float seconds) => WarriorAt(warriorPos)?.ControlShield(shieldHpDetla);

    protected override void ReadParam(ParamDataBusFull slots)
    {
        warriorPos = slots.ExtendedData0 as NormalBattleStepWarriorPos;
        shieldHpDetla = slots.Int0;
    }
}
