/*
 * Sorts SDL's events by type and hands each to InputFeed in the engine's own terms: window pixels,
 * small finger ids and Key values. Feed is the entry for one event; touches go through FeedFinger
 * and IdOf, keys through KeyOf, and unfinished text through FeedComposition. Events that match no
 * case are ignored. The only state kept between calls is the list that ties the system's fingers
 * to ids.
 */
using System.Numerics;
using Engine.Platform;
using SDL;
using static SDL.SDL3;

namespace Engine.Input;

/// <summary>Turns the window's events into calls of <see cref="InputFeed"/>.</summary>
internal static class SdlInput
{
    // The system's finger ids are 64 bits wide and arbitrary; ours are the places in this list.
    private static readonly List<SDL_FingerID?> FingerIds = [];

    public static void Feed(Window window, in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                InputFeed.MouseMove(window.ToPixels(e.motion.x, e.motion.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when e.button.button == SDL_BUTTON_LEFT:
                InputFeed.MouseDown(window.ToPixels(e.button.x, e.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when e.button.button == SDL_BUTTON_LEFT:
                InputFeed.MouseUp(window.ToPixels(e.button.x, e.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                InputFeed.Scroll(new Vector2(e.wheel.x, e.wheel.y));
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE:
                InputFeed.MouseLeave();
                break;
            // An offscreen window keeps its keys and fingers down when the focus goes.
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST when !window.IsOffscreen:
                InputFeed.ReleaseAll();
                break;
            // The four finger events share one path, and FeedFinger tells them apart by the
            // event's own type.
            case SDL_EventType.SDL_EVENT_FINGER_DOWN or SDL_EventType.SDL_EVENT_FINGER_MOTION:
            case SDL_EventType.SDL_EVENT_FINGER_UP or SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                FeedFinger(window, e.tfinger);
                break;
            // A press of a key that KeyOf does not know is dropped here, while its release is
            // passed on as Key.None.
            case SDL_EventType.SDL_EVENT_KEY_DOWN when KeyOf(e.key.key) is not Key.None and var key:
                InputFeed.KeyDown(key);
                break;
            case SDL_EventType.SDL_EVENT_KEY_UP:
                InputFeed.KeyUp(KeyOf(e.key.key));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                InputFeed.Text(e.text.GetText() ?? "");
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                // For a letter, an emoji of two units and another letter, a start of 2 gives the
                // caret 1 + 2 = 3. A negative start puts the caret at the end of the text.
                FeedComposition(e.edit.GetText() ?? "", e.edit.start);
                break;
        }
    }

    // SDL counts whole characters, a string UTF-16 units.
    private static void FeedComposition(string text, int caret) =>
        InputFeed.Composition(text, caret < 0 ? text.Length : text.EnumerateRunes().Take(caret).Sum(rune => rune.Utf16SequenceLength));

    private static void FeedFinger(Window window, in SDL_TouchFingerEvent e)
    {
        // A touch pad has fingers too, but they move the mouse.
        if (SDL_GetTouchDeviceType(e.touchID) != SDL_TouchDeviceType.SDL_TOUCH_DEVICE_DIRECT)
            return;

        // SDL gives touches as fractions of the window, measured from the top, whereas positions
        // here count up from the bottom: a y of 0.25 in a window 600 high becomes 450.
        var position = new Vector2(e.x * window.Width, (1 - e.y) * window.Height);
        int id = IdOf(e.fingerID);
        if (e.type == SDL_EventType.SDL_EVENT_FINGER_DOWN)
        {
            InputFeed.TouchDown(id, position);
        }
        else if (e.type == SDL_EventType.SDL_EVENT_FINGER_MOTION)
        {
            InputFeed.TouchMove(id, position);
        }
        else
        {
            // The place is emptied and not removed, since removal would shift the ids of the
            // fingers after it. The local id still holds the number for the call below, and the
            // next new finger may get it again.
            FingerIds[id] = null;
            if (e.type == SDL_EventType.SDL_EVENT_FINGER_UP)
                InputFeed.TouchUp(id, position);
            else
                InputFeed.TouchCancel(id, position);
        }
    }

    /// <summary>
    /// Gives a known finger its place, and a new one the lowest free place. If fingers hold 0, 1
    /// and 2 and the second lifts, the next to come down gets 1, so ids stay below the greatest
    /// number of fingers held at once.
    /// </summary>
    private static int IdOf(SDL_FingerID finger)
    {
        if (!FingerIds.Contains(finger))
        {
            // A full list grows by one empty place, so that the search below cannot fail.
            if (!FingerIds.Contains(null))
                FingerIds.Add(null);
            FingerIds[FingerIds.IndexOf(null)] = finger;
        }
        return FingerIds.IndexOf(finger);
    }

    /// <summary>
    /// The three ranges are mapped by offset, so A to Z, Digit0 to Digit9 and F1 to F12 must each
    /// stay consecutive in Key, in this order: SDLK_C lies 2 after SDLK_A and becomes Key.A + 2.
    /// Some codes share a key, such as Return and the keypad's Enter, and cannot be told apart
    /// afterwards.
    /// </summary>
    private static Key KeyOf(SDL_Keycode code) => code switch
    {
        >= SDL_Keycode.SDLK_A and <= SDL_Keycode.SDLK_Z => Key.A + (int)(code - SDL_Keycode.SDLK_A),
        >= SDL_Keycode.SDLK_0 and <= SDL_Keycode.SDLK_9 => Key.Digit0 + (int)(code - SDL_Keycode.SDLK_0),
        >= SDL_Keycode.SDLK_F1 and <= SDL_Keycode.SDLK_F12 => Key.F1 + (int)(code - SDL_Keycode.SDLK_F1),
        SDL_Keycode.SDLK_ESCAPE or SDL_Keycode.SDLK_AC_BACK => Key.Escape,
        SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER => Key.Enter,
        SDL_Keycode.SDLK_TAB => Key.Tab,
        SDL_Keycode.SDLK_SPACE => Key.Space,
        SDL_Keycode.SDLK_BACKSPACE => Key.Backspace,
        SDL_Keycode.SDLK_DELETE => Key.Delete,
        SDL_Keycode.SDLK_INSERT => Key.Insert,
        SDL_Keycode.SDLK_HOME => Key.Home,
        SDL_Keycode.SDLK_END => Key.End,
        SDL_Keycode.SDLK_PAGEUP => Key.PageUp,
        SDL_Keycode.SDLK_PAGEDOWN => Key.PageDown,
        SDL_Keycode.SDLK_LEFT => Key.Left,
        SDL_Keycode.SDLK_RIGHT => Key.Right,
        SDL_Keycode.SDLK_UP => Key.Up,
        SDL_Keycode.SDLK_DOWN => Key.Down,
        SDL_Keycode.SDLK_LSHIFT => Key.LeftShift,
        SDL_Keycode.SDLK_RSHIFT => Key.RightShift,
        SDL_Keycode.SDLK_LCTRL => Key.LeftControl,
        SDL_Keycode.SDLK_RCTRL => Key.RightControl,
        SDL_Keycode.SDLK_LALT => Key.LeftAlt,
        SDL_Keycode.SDLK_RALT => Key.RightAlt,
        SDL_Keycode.SDLK_LGUI => Key.LeftCommand,
        SDL_Keycode.SDLK_RGUI => Key.RightCommand,
        _ => Key.None,
    };
}
