using Engine.Scene;
using Engine.UI;

/// <summary>
/// Sets the scaler on its object so that the whole reference screen fits: a wider screen gains width, a narrower one height.
/// </summary>
public sealed class ScreenAdaptiver : ScreenFollower
{
    public override void Created() => Adaptive();

    public void Adaptive() => this.Get<CanvasScaler>()?.Match = Aspect.OfScreen > Aspect.Reference ? 1 : 0;

    private protected override void FollowScreen() => Adaptive();
}
