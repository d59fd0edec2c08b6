using Engine.Assets;
using Engine.Platform;
using Engine.Scene;
using Engine.Time;
using Engine.Tweening;
using glib;

/// <summary>What is set up once, before the first screen: dispatcher, frame rate, tweens and the basic managers.</summary>
[BuiltInOnly]
public sealed class PreGameStartWarmup : Singleton<PreGameStartWarmup>
{
    private const string InstallVersionKey = PrefsKeys.InstallVersion;
    private const int Kibi = 1024;

    public void Warmup(SceneObject? entry)
    {
        PreAllocMemoryBlock();
        Loom.Init();
        _ = LogSystem.Instance.Default;
        GameClock.TargetFrameRate = Config.TargetFrameRate;
        Screen.NeverSleep = true;
        Tween.Initialize();
        CreateGlobalScriptRoot();
        SetupDebugger();
        LoginPlatformManager.Instance.PreloadPlatform();
    }

    /// <summary>Grows the heap once, so that the first loads need not.</summary>
    public static void PreAllocMemoryBlock() => GC.KeepAlive(Enumerable.Range(0, Kibi).Select(_ => new byte[Kibi]).ToList());

    public void CreateGlobalScriptRoot() => SceneObject.CreateKept<GlobalScriptRoot>("_GlobalScriptRoot").AddBasicSystemManagers();

    /// <summary>Applies the server host that a debug command has stored.</summary>
    public void SetupDebugger()
    {
        if (GameCommandCgi.CustomHostOfLocalCache is { Length: > 0 } host)
            GameSettings.Instance.SetCustomServerHost(host);
    }

    /// <summary>Only notes the program's version: the engine keeps no bundles of its own between runs.</summary>
    [ForScripts]
    public void CleanLastVersionCache() => Preferences.Set(InstallVersionKey, Global.fullVersion);
}
