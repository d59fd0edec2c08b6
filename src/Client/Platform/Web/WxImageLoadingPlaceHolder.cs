using Engine.Scene;
using Engine.UI;

/// <summary>What the mini-game build shows while a picture loads, and for how many seconds at most.</summary>
public sealed class WxImageLoadingPlaceHolder : Component
{
    public Graphic? _maskableGraphic;
    public float _maxShowingTime = 3;
}
