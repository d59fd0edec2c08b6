using Engine.Scene;
using Engine.UI;

/// <summary>Clips what lies below it to its rectangle, on a screen with a notch.</summary>
public sealed class SafeAreaRectMask : Component
{
    public override void Created()
    {
        if (SafeAreaAdaptiver.HasDangerArea)
            this.GetOrAdd<ClipMask>();
    }
}
