/*
 * Each frame Dispatch hands the state of the mouse and the touches to one PointerTracker per
 * pointer. The mouse tracker stays between presses, while a finger's is made on first sight and
 * dropped once it goes up.
 */
using Engine.Input;

namespace Engine.UI;

/// <summary>Once a frame, lets the mouse and every finger raise their events.</summary>
internal static class PointerEvents
{
    private static readonly Dictionary<int, PointerTracker> Fingers = [];
    private static PointerTracker _mouse = new(Finger.MouseId);

    static PointerEvents()
    {
        GameLoop.Resetting += () =>
        {
            Fingers.Clear();
            _mouse = new PointerTracker(Finger.MouseId);
        };
    }

    internal static void Dispatch()
    {
        // With an entry among the touches the mouse is followed in the loop below instead.
        if (Touches.Find(Finger.MouseId) is null)
            _mouse.Hover(Pointer.Hovers ? Pointer.Position : null);

        for (int i = 0; i < Touches.Active.Count; i++)
        {
            Finger finger = Touches.Active[i];
            if (finger.Id == Finger.MouseId)
            {
                _mouse.Follow(finger);
                continue;
            }

            if (!Fingers.TryGetValue(finger.Id, out PointerTracker? tracker))
                tracker = Fingers[finger.Id] = new PointerTracker(finger.Id);
            tracker.Follow(finger);
            if (finger.WentUp)
            {
                // A lifted finger points at nothing, which raises its exit before the tracker is
                // forgotten.
                tracker.Hover(null);
                Fingers.Remove(finger.Id);
            }
        }

        if (Pointer.Scroll != default)
            _mouse.Scroll(Pointer.Scroll);
    }
}
