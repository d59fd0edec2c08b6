namespace Velquin.Content;

/// <summary>The dye of a button.</summary>
public enum ButtonKind
{
    /// <summary>The one thing to do on a screen.</summary>
    Lit,

    /// <summary>Consent.</summary>
    Jade,

    /// <summary>Refusal and loss.</summary>
    Red,

    /// <summary>Everything else.</summary>
    Dark,
}
