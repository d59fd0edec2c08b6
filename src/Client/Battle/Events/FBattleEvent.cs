using Engine.Sequencing;
using glib;
using Pbdef;

/// <summary>
/// Something that happens in a battle. It copies its parameters from a record that the next event overwrites. Which slot holds what
/// is known to the event alone: its static <c>Setup</c> fills the record, and its <see cref="ReadParam"/> reads it.
/// </summary>
public class FBattleEvent : SequenceEvent
{
    /// <summary>At these positions the attacker is no warrior, but a side's combined attack.</summary>
    internal const uint FirstCombinedPosition = 1000;
    internal const uint LastCombinedPosition = 1999;

    private ParamDataBusFull? _paramBus;

    /// <summary>How long its frames last at the present speed of the battle.</summary>
    protected float Seconds => (float)(ToFrame - FromFrame) / Sequence.FrameRate / BattleRecordPlayerTimelineContext.TimeScale;

    /// <summary>Without a record the event keeps its defaults.</summary>
    public virtual void SetupInitParam(ParamDataBusFull? param)
    {
        _paramBus = param;
        if (param is not null)
            ReadParam(param);
    }

    public override void Dispose()
    {
        base.Dispose();
        _paramBus?.Clean();
        _paramBus = null;
    }

    /// <summary>Never one that is destroyed, so <c>?.</c> is enough.</summary>
    internal static BattleRecordPlayerWarrior? WarriorAt(uint side, uint position) =>
        BattleRecordPlayerTimelineContext.GetWarrior(side, position);

    /// <inheritdoc cref="WarriorAt(uint, uint)"/>
    internal static BattleRecordPlayerWarrior? WarriorAt(NormalBattleStepWarriorPos? position) =>
        position is null ? null : WarriorAt(position.GamerIndex, position.WarriorPos);

    /// <summary>Those who stand there now; a position may be empty.</summary>
    internal static List<BattleRecordPlayerWarrior> WarriorsAt(IEnumerable<NormalBattleStepWarriorPos?> positions) =>
        [.. positions.Select(WarriorAt).OfType<BattleRecordPlayerWarrior>()];

    protected virtual void ReadParam(ParamDataBusFull slots)
    {
    }
}
