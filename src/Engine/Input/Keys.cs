namespace Engine.Input;

/// <summary>The keyboard as it is in this frame. For typing, see <see cref="TextInput"/>.</summary>
public static class Keys
{
    private static readonly HashSet<Key> Held = [];
    private static readonly HashSet<Key> Pressed = [];
    private static readonly HashSet<Key> Released = [];

    public static KeyModifiers Modifiers =>
        Either(Key.LeftShift, Key.RightShift, KeyModifiers.Shift)
        | Either(Key.LeftControl, Key.RightControl, KeyModifiers.Control)
        | Either(Key.LeftAlt, Key.RightAlt, KeyModifiers.Alt)
        | Either(Key.LeftCommand, Key.RightCommand, KeyModifiers.Command);

    /// <summary>True in one frame for each press; the repeats of a held key do not count, nor what the input method takes.</summary>
    public static bool WentDown(Key key) => Pressed.Contains(key);

    public static bool IsDown(Key key) => Held.Contains(key);

    public static bool WentUp(Key key) => Released.Contains(key);

    internal static void BeginFrame()
    {
        Pressed.Clear();
        Released.Clear();
    }

    internal static void Press(Key key)
    {
        if (Held.Add(key) && !TextInput.IsComposing)
            Pressed.Add(key);
    }

    internal static void Release(Key key)
    {
        if (Held.Remove(key))
            Released.Add(key);
    }

    internal static void ReleaseAll()
    {
        Released.UnionWith(Held);
        Held.Clear();
    }

    private static KeyModifiers Either(Key left, Key right, KeyModifiers modifier) =>
        IsDown(left) || IsDown(right) ? modifier : KeyModifiers.None;
}
