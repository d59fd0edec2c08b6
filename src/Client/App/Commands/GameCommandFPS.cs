/// <summary>Switches the display of the frame rate.</summary>
public sealed class GameCommandFPS : DebugDisplay
{
    public GameCommandFPS() : base(PrefsKeys.Fps, "FPSDisplay") => Restore();

    public void Handle() => Switch(!IsOpen);
}
