using glib;
using Pbdef;

/// <summary>
/// The class of an event with its parameters, as the event's own <c>Order</c> has put them into the shared record.
/// It must be placed before the next one is made.
/// </summary>
public readonly record struct EventOrder(Type EventType, ParamDataBusFull Parameters)
{
    /// <summary>An order with a clean record.</summary>
    /// <param name="first">Side and position go into <c>uInt0</c> and <c>uInt1</c>.</param>
    /// <param name="second">Side and position go into <c>uInt2</c> and <c>uInt3</c>.</param>
    public static EventOrder For<T>(
        out ParamDataBusFull slots, NormalBattleStepWarriorPos? first = null, NormalBattleStepWarriorPos? second = null)
        where T : FBattleEvent
    {
        slots = BattleRecordPopulatorHelper.GetParamDataBusFull();
        (slots.uInt0, slots.uInt1) = (first?.GamerIndex ?? 0, first?.WarriorPos ?? 0);
        (slots.uInt2, slots.uInt3) = (second?.GamerIndex ?? 0, second?.WarriorPos ?? 0);
        return new EventOrder(typeof(T), slots);
    }

    /// <summary>Has the event take its speed, anchors and layers from the level fight.</summary>
    public EventOrder InLevelFight()
    {
        Parameters.bool2 = true;
        return this;
    }
}
