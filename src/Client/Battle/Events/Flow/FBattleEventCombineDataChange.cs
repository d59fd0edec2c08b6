/*
 * Carries the sides' combined attack data to the moment of the trigger and then raises
 * BattleCombineDataChange with it. Setup and ReadParam pass the list through slot 0.
 */
using glib;
using Pbdef;
using Protocol;

/// <summary>Tells the screen how far the sides' combined attacks are charged.</summary>
public sealed class FBattleEventCombineDataChange : FBattleEvent
{
    private RepeatedField<NormalBattleCombinedAttackRuntimeData>? combineDatas;

    public static EventSetup Setup(RepeatedField<NormalBattleCombinedAttackRuntimeData> sides)
    {
        var setup = EventSetup.For<FBattleEventCombineDataChange>(out ParamDataBusFull slots);
        slots.ExtendedData0 = sides;
        return setup;
    }

    public override void HandleTrigger(float seconds)
    {
        // A missing or empty list raises nothing, so listeners get at least one entry from here.
        if (combineDatas is { Count: > 0 })
            EventCenter.Invoke(EventNames.BattleCombineDataChange, combineDatas);
    }

    protected override void ReadParam(ParamDataBusFull slots) =>
        combineDatas = slots.ExtendedData0 as RepeatedField<NormalBattleCombinedAttackRuntimeData>;
}
