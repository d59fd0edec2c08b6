using Engine.Platform;
using glib;

/// <summary>Chooses another server for the next start, and quits. A release build takes only hosts from the table of named ones.</summary>
public sealed class GameCommandCgi
{
    private const string HostKey = PrefsKeys.TestCgi;

    public static string CustomHostOfLocalCache => Preferences.Get(HostKey, "");

    public static bool IsSetCgi => Preferences.Has(HostKey);

    public string CurHost { get; private set; } = CustomHostOfLocalCache;

    /// <param name="arg">"reset", "custom HOST", or the name of a host with its parameter.</param>
    public void Handle(string? arg)
    {
        if (string.IsNullOrEmpty(arg))
            return;

        string[] parts = arg.ToLowerInvariant().Split(' ');
        bool resets = parts is ["reset"];
        string host = resets ? "" : HostNamed(parts[0].Trim(), parts.ElementAtOrDefault(1) ?? "");
        if (host != CurHost && (resets || host != ""))
            SaveCGISetting(host);
    }

    private static string HostNamed(string name, string param) =>
        name == "custom" && !GameSettings.Instance.IsReleaseEnv ? param : ServerHostConfig.GetHost(name, param);

    private void SaveCGISetting(string host)
    {
        CurHost = host;
        GameSettings.Instance.SetCustomServerHost(host);
        Global.CgiBaseUrl = GameSettings.Instance.GetServerUrl();
        G.S.CommunicationSystem.InitHostServer(GameSettings.Instance.GetInUseTcpServerHost());
        GameVersionDisplay.UpdateDisplayText();
        if (host == "")
            Preferences.Delete(HostKey);
        else
            Preferences.Set(HostKey, host);
        Preferences.Save();
        Utils.QuitGame();
    }
}
