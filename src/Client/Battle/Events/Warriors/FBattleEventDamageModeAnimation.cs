/*
 * Passes a defend mode as an int through the slots to the warrior who stands at the defender's
 * place when the event triggers.
 */
using glib;
using Pbdef;

/// <summary>A defender shows that it has dodged.</summary>
public sealed class FBattleEventDamageModeAnimation : FBattleWarriorEvent
{
    private NormalBattleStepDefendMode _modeValue;

    public static EventSetup Setup(NormalBattleStepWarriorPos defender, NormalBattleStepDefendMode mode)
    {
        var setup = EventSetup.For<FBattleEventDamageModeAnimation>(out ParamDataBusFull slots, defender);
        slots.Int1 = (int)mode;
        return setup;
    }

    public override void HandleTrigger(float seconds) => Warrior?.PlayDefendModeAnimation(_modeValue);

    protected override void ReadParam(ParamDataBusFull slots)
    {
        // The base takes the defender's place from the slots, and without it Warrior could not
        // find him.
        base.ReadParam(slots);
        _modeValue = (NormalBattleStepDefendMode)slots.Int1;
    }
}
