using Engine.Scene;
using Engine.UI;

/// <summary>Holds the bar and the label of a progress display for scripts.</summary>
public sealed class ProgressCompontent : Component
{
    public Image? Progress;
    public Text? Depict;
}
