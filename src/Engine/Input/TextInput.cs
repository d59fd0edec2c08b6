using System.Runtime.InteropServices;
using Engine.Platform;
using SDL;
using static SDL.SDL3;

namespace Engine.Input;

/// <summary>Typing through the system's input method. A field calls <see cref="Begin"/>, then reads the strokes of each frame.</summary>
public static unsafe class TextInput
{
    private static readonly List<Keystroke> FrameStrokes = [];
    private static int _strokesTaken;
    private static Rect _area;

    static TextInput() => GameLoop.Resetting += End;

    public static bool IsActive { get; private set; }

    /// <summary>Text and keys of this frame, in the order in which they were typed.</summary>
    public static ReadOnlySpan<Keystroke> Strokes => CollectionsMarshal.AsSpan(FrameStrokes);

    /// <summary>What the input method is still putting together. The field shows it at its caret; it is not yet text.</summary>
    public static string Composition { get; private set; } = "";

    /// <summary>The caret within <see cref="Composition"/>, in UTF-16 units.</summary>
    public static int CompositionCaret { get; private set; }

    /// <summary>The keys belong to the input method then.</summary>
    internal static bool IsComposing => Composition.Length > 0;

    /// <param name="secret">For passwords: the input method neither suggests nor learns.</param>
    public static void Begin(bool secret = false)
    {
        End();
        IsActive = true;
        if (Window.Current is not { } window)
            return;

        SDL_PropertiesID properties = SDL_CreateProperties();
        SDL_TextInputType type =
            secret ? SDL_TextInputType.SDL_TEXTINPUT_TYPE_TEXT_PASSWORD_HIDDEN : SDL_TextInputType.SDL_TEXTINPUT_TYPE_TEXT;
        SDL_SetNumberProperty(properties, SDL_PROP_TEXTINPUT_TYPE_NUMBER, (long)type);
        SDL_StartTextInputWithProperties(window.Handle, properties);
        SDL_DestroyProperties(properties);
    }

    /// <summary>Ends typing and drops an unfinished composition.</summary>
    public static void End()
    {
        if (IsActive && Window.Current is { } window)
            SDL_StopTextInput(window.Handle);
        IsActive = false;
        _area = default;
        Compose("", 0);
    }

    /// <summary>Tells the input method where the caret is, in window pixels, so that its list of choices appears beside it.</summary>
    public static void SetArea(Rect area)
    {
        if (area == _area || Window.Current is not { } window)
            return;

        _area = area;
        var place = new SDL_Rect
        {
            x = (int)(area.X / window.Density),
            y = (int)((window.Height - area.YMax) / window.Density),
            w = (int)(area.Width / window.Density),
            h = (int)(area.Height / window.Density),
        };
        SDL_SetTextInputArea(window.Handle, &place, 0);
    }

    internal static void BeginFrame()
    {
        FrameStrokes.Clear();
        _strokesTaken = 0;
    }

    /// <summary>The next stroke that no field has taken: the keyboard may pass from one to another in the middle of a frame.</summary>
    internal static Keystroke? Take() => _strokesTaken < FrameStrokes.Count ? FrameStrokes[_strokesTaken++] : null;

    internal static void Type(string text)
    {
        Compose("", 0);
        if (IsActive)
            FrameStrokes.Add(new Keystroke(text, Key.None, Keys.Modifiers));
    }

    internal static void Strike(Key key)
    {
        if (IsActive && !IsComposing)
            FrameStrokes.Add(new Keystroke(null, key, Keys.Modifiers));
    }

    internal static void Compose(string text, int caret)
    {
        Composition = IsActive ? text : "";
        CompositionCaret = Math.Clamp(caret, 0, Composition.Length);
    }
}
