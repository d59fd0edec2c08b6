using Engine;

/// <summary>What sets one packaged build apart from another: the section "build" of the settings file.</summary>
public sealed class GameSettings
{
    private const string SectionName = "build";

    public Platform TargetPlatform;
    public int versionCode;
    public int BuildNumber;
    public SubPlatform subPlatform;

    /// <summary>The name of a test environment, which goes into the addresses that have a place for it.</summary>
    public string SandBox = "";

    /// <summary>Parts separated by ";", of which the second names an edition.</summary>
    public string AppIcon = "";

    /// <summary>Whether the asset cipher salts its keys: with <see cref="EncSaltString"/>, else with the app's identifier.</summary>
    public bool EncSaltByApp;
    public string EncSaltString = "";

    private static GameSettings? mInstance;

    private string _customServerHost = "";
    private string _customServerTcpHost = "";

    static GameSettings() => GameLoop.Resetting += () => mInstance = null;

    public static GameSettings Instance => mInstance ??= Load();

    public bool IsWgDevEnv => TargetPlatform == Platform.Default;

    public bool IsReleaseEnv => TargetPlatform == Platform.Release;

    public bool IsQuickEnv => TargetPlatform is Platform.Quick or Platform.Zivov;

    public bool IsQuick_LORVAN => TargetPlatform == Platform.Quick && subPlatform == SubPlatform.TapTap;

    public bool IsCorvaneEnv => TargetPlatform == Platform.Corvane;

    public bool IsLorvanQuickEnv => TargetPlatform == Platform.LorvanQuick;

    public bool IsWxMiniProgramEnv => TargetPlatform == Platform.WxMiniProgram;

    public bool IsOriginMoodEnv => TargetPlatform == Platform.OriginMood;

    public bool IsJunHaiEnv => TargetPlatform == Platform.JunHai;

    public bool IsYiYuanEnv => TargetPlatform == Platform.YiYuan;

    public bool IsZivovEnv => TargetPlatform == Platform.Zivov;

    public bool IsX7syEnv => TargetPlatform == Platform.X7sy;

    public bool IsChinaMainlandEnv() => TargetPlatform is Platform.Default or Platform.Release or Platform.Quick or Platform.Corvane
        or Platform.WxMiniProgram or Platform.LorvanQuick or Platform.YiYuan or Platform.Zivov;

    /// <summary>Overrides the web host and the game host with one "host:port"; the empty text ends the override.</summary>
    public void SetCustomServerHost(string? host) => _customServerHost = _customServerTcpHost = host ?? "";

    public string GetInUseServerHost() => _customServerHost != "" ? _customServerHost : GetHostByPlatform();

    public string GetInUseTcpServerHost() => _customServerTcpHost != "" ? _customServerTcpHost : GetTcpHostByPlatform();

    public string GetHostByPlatform() => UsesProductionHosts() ? ServerHostConfig.GetProductServer() : ServerHostConfig.GetDevServer();

    public string GetTcpHostByPlatform() =>
        UsesProductionHosts() ? ServerHostConfig.GetProductTcpServer() : ServerHostConfig.GetDevTcpServer();

    /// <summary>The base address of the game's web services.</summary>
    public string GetServerUrl() => $"https://{GetInUseServerHost()}/{ServerHostConfig.GetCGIBasePath()}";

    private static GameSettings Load()
    {
        if (!SettingsFile.Has(SectionName))
            Debug.LogWarning("No GameSettings.");
        return SettingsFile.Section<GameSettings>(SectionName);
    }

    private bool UsesProductionHosts()
    {
        if (!IsReleaseEnv && !IsWgDevEnv)
            Debug.LogError("unhandle game platform:" + TargetPlatform);
        return IsReleaseEnv;
    }
}
