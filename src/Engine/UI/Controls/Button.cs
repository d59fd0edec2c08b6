/*
 * Turns pointer clicks into a signal for listeners.
 */
namespace Engine.UI;

/// <summary>A control that is clicked.</summary>
public class Button : Selectable, IPointerClick
{
    [Authored]
    public Signal Clicked { get; } = new();

    public virtual void PointerClick(PointerEvent pointer)
    {
        // A click while unusable is dropped, not kept for later.
        if (IsUsable)
            Clicked.Invoke();
    }
}
