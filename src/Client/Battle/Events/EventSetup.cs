using glib;
using Pbdef;

/// <summary>
/// The class of an event with its parameters, as the event's own static <c>Setup</c> has put them into the one record that all events
/// share. It is good until the next is made.
/// </summary>
public readonly struct EventSetup
{
    private readonly ParamDataBusFull _parameters;
    private readonly int _use;

    private EventSetup(Type eventType, ParamDataBusFull parameters)
    {
        EventType = eventType;
        _parameters = parameters;
        _use = BattleRecordPopulatorHelper.ParameterUses;
    }

    public Type EventType { get; }

    /// <exception cref="InvalidOperationException">The record has been emptied for another event.</exception>
    public ParamDataBusFull Parameters => _use == BattleRecordPopulatorHelper.ParameterUses
        ? _parameters
        : throw new InvalidOperationException($"{EventType.Name} was set up, but not scheduled before the next event was.");

    /// <summary>A setup with an empty record.</summary>
    /// <param name="first">Side and position go into <c>uInt0</c> and <c>uInt1</c>.</param>
    /// <param name="second">Side and position go into <c>uInt2</c> and <c>uInt3</c>.</param>
    public static EventSetup For<T>(
        out ParamDataBusFull slots, NormalBattleStepWarriorPos? first = null, NormalBattleStepWarriorPos? second = null)
        where T : FBattleEvent
    {
        slots = BattleRecordPopulatorHelper.GetParamDataBusFull();
        (slots.uInt0, slots.uInt1) = (first?.GamerIndex ?? 0, first?.WarriorPos ?? 0);
        (slots.uInt2, slots.uInt3) = (second?.GamerIndex ?? 0, second?.WarriorPos ?? 0);
        return new EventSetup(typeof(T), slots);
    }

    /// <summary>Has the event take its speed, anchors and layers from the level fight.</summary>
    public EventSetup InLevelFight()
    {
        Parameters.bool2 = true;
        return this;
    }
}
