using Engine;

namespace glib;

/// <summary>Hangs a plain callback on a button's click or a scroll bar's change, for good.</summary>
public static class ActionHelper
{
    // The wrapper makes every call a listener of its own, which removing the callback elsewhere does not touch.
    public static void Add(Signal clicked, Action action) => clicked.Add(() => action());

    public static void Add(Signal<float> changed, Action<float> action) => changed.Add(value => action(value));
}
