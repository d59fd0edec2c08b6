namespace Engine.Input;

/// <summary>One step of typing: finished text, or else a key that went down or repeated.</summary>
public readonly struct Keystroke(string? text, Key key, KeyModifiers modifiers)
{
    public string? Text { get; } = text;

    public Key Key { get; } = key;

    public KeyModifiers Modifiers { get; } = modifiers;

    /// <summary>Whether the key for copy, paste and their like is held. Control with Alt is how some keyboards type letters.</summary>
    public bool IsShortcut =>
        (Modifiers & ~KeyModifiers.Shift) == (OperatingSystem.IsMacOS() ? KeyModifiers.Command : KeyModifiers.Control);
}
