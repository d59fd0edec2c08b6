namespace Engine.UI;

/// <summary>What an input field lets the user type.</summary>
public enum InputKind
{
    Any,
    Integer,
    Decimal,

    /// <summary>Shown as dots, never copied, and kept from the input method's memory.</summary>
    Password,
}
