using System.Numerics;
using Engine.Platform;
using Engine.Time;

namespace Engine.Input;

/// <summary>
/// The one way in for input: the window, recorded input and tests all use it. What is fed takes effect in the next frame,
/// in order. Nothing is lost in a slow frame: what follows the lifting of a finger on that same finger waits a frame longer.
/// Positions are window pixels from the lower left.
/// </summary>
public static class InputFeed
{
    private static readonly Queue<Entry> Pending = [];

    private enum Kind
    {
        Down,
        Move,
        Up,
        Cancel,
        Leave,
        Scroll,
        KeyDown,
        KeyUp,
        Text,
        Composition,
        ReleaseAll,
    }

    static InputFeed() => GameLoop.Resetting += Reset;

    /// <summary>From now on, feeds what the player does in that window.</summary>
    public static void ListenTo(Window window) => window.Received += e => SdlInput.Feed(window, e);

    public static void MouseMove(Vector2 position) => TouchMove(Finger.MouseId, position);

    public static void MouseDown(Vector2 position) => TouchDown(Finger.MouseId, position);

    public static void MouseUp(Vector2 position) => TouchUp(Finger.MouseId, position);

    public static void MouseLeave() => Pending.Enqueue(new Entry(Kind.Leave));

    public static void Scroll(Vector2 notches) => Pending.Enqueue(new Entry(Kind.Scroll, Point: notches));

    public static void TouchDown(int id, Vector2 position) => Pending.Enqueue(new Entry(Kind.Down, id, position));

    public static void TouchMove(int id, Vector2 position) => Pending.Enqueue(new Entry(Kind.Move, id, position));

    public static void TouchUp(int id, Vector2 position) => Pending.Enqueue(new Entry(Kind.Up, id, position));

    public static void TouchCancel(int id, Vector2 position) => Pending.Enqueue(new Entry(Kind.Cancel, id, position));

    /// <summary>A press, or a repeat if the key is held already.</summary>
    public static void KeyDown(Key key) => Pending.Enqueue(new Entry(Kind.KeyDown, (int)key));

    public static void KeyUp(Key key) => Pending.Enqueue(new Entry(Kind.KeyUp, (int)key));

    /// <summary>Presses the keys in order and lets them go in reverse, as in a shortcut.</summary>
    public static void KeyPress(params ReadOnlySpan<Key> keys)
    {
        foreach (Key key in keys)
            KeyDown(key);
        for (int i = keys.Length - 1; i >= 0; i--)
            KeyUp(keys[i]);
    }

    /// <summary>Finished text; it ends a composition.</summary>
    public static void Text(string text) => Pending.Enqueue(new Entry(Kind.Text, Text: text));

    /// <summary>The input method's unfinished text; the caret is at its end unless given.</summary>
    public static void Composition(string text, int caret = int.MaxValue) =>
        Pending.Enqueue(new Entry(Kind.Composition, caret, Text: text));

    /// <summary>Lets go of every key and cancels every finger, as when the focus is lost.</summary>
    public static void ReleaseAll() => Pending.Enqueue(new Entry(Kind.ReleaseAll));

    /// <summary>Makes the state of the new frame from what was fed, and raises the gesture events.</summary>
    internal static void Advance()
    {
        float seconds = GameClock.RealStep;
        BeginFrame(seconds);
        while (Pending.TryPeek(out Entry entry) && !MustWait(entry))
            Apply(Pending.Dequeue());
        Gestures.Advance(seconds);
    }

    /// <summary>Forgets all input without raising anything.</summary>
    private static void Reset()
    {
        Pending.Clear();
        Touches.CancelAll();
        Keys.ReleaseAll();
        BeginFrame(0);
        Pointer.Hover(default);
        Pointer.Hovers = false;
    }

    private static void BeginFrame(float seconds)
    {
        Pointer.BeginFrame();
        Touches.BeginFrame(seconds);
        Keys.BeginFrame();
        TextInput.BeginFrame();
    }

    private static bool MustWait(in Entry entry) => entry.Kind switch
    {
        Kind.Down or Kind.Move => Touches.Find(entry.Number) is { WentUp: true },
        Kind.KeyDown => Keys.WentDown((Key)entry.Number) && !Keys.IsDown((Key)entry.Number) && !TextInput.IsActive,
        _ => false,
    };

    private static void Apply(in Entry entry)
    {
        switch (entry.Kind)
        {
            case Kind.Down or Kind.Move or Kind.Up or Kind.Cancel:
                ApplyToFinger(entry);
                break;
            case Kind.Leave:
                Pointer.Hovers = false;
                break;
            case Kind.Scroll when IsControlHeld:
                MouseFingers.TurnWheel(entry.Point.Y);
                break;
            case Kind.Scroll:
                Pointer.Scroll += entry.Point;
                break;
            case Kind.KeyDown:
                Keys.Press((Key)entry.Number);
                TextInput.Strike((Key)entry.Number);
                break;
            case Kind.KeyUp:
                Keys.Release((Key)entry.Number);
                break;
            case Kind.Text:
                TextInput.Type(entry.Text);
                break;
            case Kind.Composition:
                TextInput.Compose(entry.Text, entry.Number);
                break;
            case Kind.ReleaseAll:
                Keys.ReleaseAll();
                Touches.CancelAll();
                break;
        }
    }

    private static void ApplyToFinger(in Entry entry)
    {
        bool isMouse = entry.Number == Finger.MouseId;
        if (isMouse)
            Pointer.Hover(entry.Point);

        Finger? finger = Touches.Find(entry.Number);
        if (finger == null && entry.Kind == Kind.Down)
        {
            finger = Touches.Add(entry.Number, entry.Point);
            Pointer.Hovers = isMouse;
            if (Touches.Active.Count == 1)
                Pointer.Offer(finger);
            if (isMouse && IsControlHeld)
                MouseFingers.Mirror(finger);
        }
        else if (finger is { WentUp: false })
        {
            finger.MoveTo(entry.Point);
            if (entry.Kind is Kind.Up or Kind.Cancel)
                finger.Lift(canceled: entry.Kind == Kind.Cancel);
        }
    }

    private static bool IsControlHeld => (Keys.Modifiers & KeyModifiers.Control) != 0;

    private readonly record struct Entry(Kind Kind, int Number = 0, Vector2 Point = default, string Text = "");
}
