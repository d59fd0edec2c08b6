/*
 * Sets the battle's current round on the trigger and, if asked to, announces it through
 * LevelRoundChanged.
 */
using glib;
using Context = BattleRecordPlayerTimelineContext;

/// <summary>A new round begins.</summary>
public sealed class FBattleEventRound : FBattleEvent
{
    private int currentRound;
    /// <summary>
    /// Governs only the announcement; the round is set in either case.
    /// </summary>
    private bool _listenRoundChange;

    public static EventSetup Setup(int round, bool announce)
    {
        var setup = EventSetup.For<FBattleEventRound>(out ParamDataBusFull slots);
        slots.Int0 = round;
        slots.bool0 = announce;
        return setup;
    }

    public override void HandleTrigger(float seconds)
    {
        // Set before the announcement, so that listeners who ask the context already find the new
        // round.
        Context.SetCurrentRound(currentRound);
        if (_listenRoundChange)
            EventCenter.Invoke(EventNames.LevelRoundChanged, currentRound);
    }

    protected override void ReadParam(ParamDataBusFull slots)
    {
        currentRound = slots.Int0;
        _listenRoundChange = slots.bool0;
    }
}
