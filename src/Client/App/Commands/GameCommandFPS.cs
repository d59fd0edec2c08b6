/// <summary>Switches the display of the frame rate.</summary>
public sealed class GameCommandFPS : DebugDisplay
{
    public GameCommandFPS() : base("Debug.FPS", "FPSDisplay") => Restore();

    public void Handle() => Switch(!IsOpen);
}
