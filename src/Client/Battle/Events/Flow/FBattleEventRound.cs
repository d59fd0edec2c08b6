using glib;
using Context = BattleRecordPlayerTimelineContext;

/// <summary>A new round begins.</summary>
public sealed class FBattleEventRound : FBattleEvent
{
    private int currentRound;
    private bool _listenRoundChange;

    public static EventOrder Order(int round, bool announce)
    {
        var order = EventOrder.For<FBattleEventRound>(out ParamDataBusFull slots);
        slots.Int0 = round;
        slots.bool0 = announce;
        return order;
    }

    public override void HandleTrigger(float seconds)
    {
        Context.SetCurrentRound(currentRound);
        if (_listenRoundChange)
            EventCenter.Invoke("LevelRoundChanged", currentRound);
    }

    protected override void ReadParam(ParamDataBusFull slots)
    {
        currentRound = slots.Int0;
        _listenRoundChange = slots.bool0;
    }
}
