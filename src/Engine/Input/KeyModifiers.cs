namespace Engine.Input;

/// <summary>The keys that change what another key means, left or right.</summary>
[Flags]
public enum KeyModifiers
{
    None = 0,
    Shift = 1,
    Control = 2,
    Alt = 4,
    Command = 8,
}
