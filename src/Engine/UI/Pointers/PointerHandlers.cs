/*
 * Nearest climbs the hierarchy to choose who receives an event, and Send delivers it to that one
 * object without climbing further. Both ask Takes, so an object is chosen by the same test that
 * later admits its components. Call then turns the kind into the interface method and relies on
 * Takes for its casts.
 */
using Engine.Scene;

namespace Engine.UI;

/// <summary>Finds and calls the components that handle a kind of pointer event.</summary>
internal static class PointerHandlers
{
    /// <summary>The nearest object, at or above the given one, with a live handler of the kind.</summary>
    public static SceneObject? Nearest(SceneObject? from, PointerEventKind kind)
    {
        for (Transform? at = from?.Transform; at is not null; at = at.Parent)
        {
            foreach (Component component in at.Owner.Components)
            {
                if (Takes(component, kind))
                    return at.Owner;
            }
        }
        return null;
    }

    /// <summary>
    /// A null target is allowed and does nothing, so callers can send to a receiver that is gone.
    /// </summary>
    public static void Send(SceneObject? target, PointerEventKind kind, PointerEvent pointer)
    {
        foreach (Component component in target is null ? [] : target.Components)
        {
            // Tested for each component just before its call, so one that an earlier handler has
            // switched off is passed over.
            if (Takes(component, kind))
                Guarded.Run(static call => Call(call.component, call.kind, call.pointer), (component, kind, pointer), component);
        }
    }

    /// <summary>
    /// A PointerTrigger is asked first and decides alone, whatever interfaces it has. The last arm
    /// takes every kind not named above it, so a new kind needs its own arm here and in Call, or
    /// scroll handlers would be matched to it.
    /// </summary>
    private static bool Takes(Component component, PointerEventKind kind) => component.IsLive && kind switch
    {
        _ when component is PointerTrigger trigger => trigger.Has(kind),
        PointerEventKind.Enter => component is IPointerEnter,
        PointerEventKind.Exit => component is IPointerExit,
        PointerEventKind.Down => component is IPointerDown,
        PointerEventKind.Up => component is IPointerUp,
        PointerEventKind.Click => component is IPointerClick,
        PointerEventKind.DragBegin => component is IDragBegin,
        PointerEventKind.Drag => component is IDrag,
        PointerEventKind.DragEnd => component is IDragEnd,
        _ => component is IScroll,
    };

    private static void Call(Component component, PointerEventKind kind, PointerEvent pointer)
    {
        switch (kind)
        {
            case var _ when component is PointerTrigger trigger: trigger.Raise(kind, pointer); break;
            case PointerEventKind.Enter: ((IPointerEnter)component).PointerEnter(pointer); break;
            case PointerEventKind.Exit: ((IPointerExit)component).PointerExit(pointer); break;
            case PointerEventKind.Down: ((IPointerDown)component).PointerDown(pointer); break;
            case PointerEventKind.Up: ((IPointerUp)component).PointerUp(pointer); break;
            case PointerEventKind.Click: ((IPointerClick)component).PointerClick(pointer); break;
            case PointerEventKind.DragBegin: ((IDragBegin)component).DragBegin(pointer); break;
            case PointerEventKind.Drag: ((IDrag)component).Drag(pointer); break;
            case PointerEventKind.DragEnd: ((IDragEnd)component).DragEnd(pointer); break;
            case PointerEventKind.Scroll: ((IScroll)component).Scroll(pointer); break;
        }
    }
}
