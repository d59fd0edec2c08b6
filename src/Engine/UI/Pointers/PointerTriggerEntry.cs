namespace Engine.UI;

/// <summary>The signal that a <see cref="PointerTrigger"/> raises for one kind of event.</summary>
[Authored]
public sealed class PointerTriggerEntry
{
    public PointerEventKind Kind;
    public Signal<PointerEvent> Signal = new();
}
