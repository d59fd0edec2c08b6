using Engine.UI;

/// <summary>A plain text under a name that templates and scripts know.</summary>
public sealed class InlineText : Text;
