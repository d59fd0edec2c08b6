/// <summary>Has the backdrop made anew, with another radius.</summary>
public sealed class BlurDemo : ScriptComponent
{
    public BlurredBackdrop Backdrop = null!;
    public float Radius;

    public void Refresh()
    {
        BlurredBackdrop.Manager()?.GetTargetRawImage().Get<GaussFuzzyTexture>()?.SetRidius = Radius;
        Backdrop.IsEnabled = false;
        Backdrop.IsEnabled = true;
    }
}
