using Engine;
using Engine.Platform;
using Engine.Scene;
using glib;

/// <summary>Prepares "version @host" for a corner of the screen; showing it is left to scripts.</summary>
public sealed class GameVersionDisplay : Component
{
    private static GameVersionDisplay? s_instance;

    public string _cgiDisplay { get; private set; } = "";

    public Rect cgiRect { get; } = new(1, Screen.Height - 20, 250, 20);

    public override void Created()
    {
        s_instance = this;
        ResetVersionDisplay();
    }

    public static void UpdateDisplayText()
    {
        if (s_instance != null)
            s_instance.ResetVersionDisplay();
    }

    public void ResetVersionDisplay() => _cgiDisplay = $"{Global.fullVersion} @{G.S.CommunicationSystem.HostServer}";
}
