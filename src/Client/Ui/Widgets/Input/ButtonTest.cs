using Engine.Scene;
using Engine.UI;

/// <summary>Lets the pointer pass through the nearly transparent pixels of the image beside it, whose texture must be readable.</summary>
public sealed class ButtonTest : Component
{
    public override void FirstFrame() => this.Get<Image>()?.AlphaHitThreshold = 0.1f;
}
