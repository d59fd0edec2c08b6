/*
 * Maps command lines to debug actions. GetInstance makes the component on demand; Created
 * registers it as Instance and builds the handlers, and only then can ExcuteCommand pass lines on
 * to HandleDebugCMD, which picks one handler and runs it. The display handlers call back into this
 * class through DestroyGo and InstSceneobject. As the latter returns null, switching a display
 * changes its stored preference but puts nothing on screen.
 */
using Engine;
using Engine.Assets;
using Engine.Scene;
using JSONPP;

/// <summary>Carries out the debug commands, lines that begin with "!@". It exists only once a script has asked for it.</summary>
[BuiltInOnly]
public sealed class GameDebuger : Component
{
    public const string DebugerAssetBundleName = "lz4_debuger";
    public const string CMD_FPS = "!@FPS";
    public const string CMD_LANG = "!@LANG";
    public const string CMD_LOG = "!@LOG";
    public const string CMD_CGI = "!@CGI";
    public const string CMD_CHAT = "!@CHAT";
    public const string CMD_NewDay = "!@NEWDAY";
    public const string CMD_TestAd = "!@TESTAD";
    public const string CMD_JsonPrettyPrint = "!@JSONPP";
    public const string CMD_AppStoreVerify = "!@__IOS_APPSTORE_VERIFY__";

    public static GameDebuger? Instance;

    private readonly GameCommandNewDay _newDayCmdHandler = new();
    private readonly GameCommandiOSVerify _iosVerifyCmdHandler = new();
    /// <summary>
    /// This handler and the next three are null until Created has run, and stay null in a rejected
    /// duplicate.
    /// </summary>
    private GameCommandFPS _fpsCmdHandler = null!;
    private GameCommandLog _logCmdHandler = null!;
    private GameCommandLANG _langCmdHandler = null!;
    private GameCommandCgi _cgiCmdHandler = null!;
    private Bundle? _debugerAssetBundler;

    public override void Created()
    {
        // The first component wins; a later one removes itself before it loads the bundle or
        // builds handlers.
        if (Instance != null)
        {
            Debug.LogError("Duplicated Game Debuger!");
            Destroy(this);
            return;
        }

        // Set before the handlers are built, because the FPS and LANG constructors may restore an
        // open display, which reaches the debugger through Instance.
        Instance = this;
        LoadDebugBundle();
        _fpsCmdHandler = new();
        _logCmdHandler = new();
        _langCmdHandler = new();
        _cgiCmdHandler = new();
    }

    public static GameDebuger GetInstance() => Instance != null ? Instance : SceneObject.CreateKept<GameDebuger>(nameof(GameDebuger));

    /// <summary>False without a debugger, and for a line that is no command.</summary>
    public static bool ExcuteCommand(string cmd) => Instance != null && Instance.HandleDebugCMD(cmd);

    public static void DestroyGo(SceneObject? obj) => Destroy(obj);

    public bool HandleDebugCMD(string cmd)
    {
        Action? command = cmd.ToUpperInvariant() switch
        {
            CMD_FPS => _fpsCmdHandler.Handle,
            CMD_LOG => _logCmdHandler.Handle,
            CMD_LANG => _langCmdHandler.Handle,
            CMD_NewDay => _newDayCmdHandler.Handle,
            CMD_AppStoreVerify => _iosVerifyCmdHandler.Handle,
            var line when line.StartsWith(CMD_CGI + " ", StringComparison.Ordinal) =>
                () => _cgiCmdHandler.Handle(line[CMD_CGI.Length..].Trim()),
            var line when line.StartsWith(CMD_JsonPrettyPrint, StringComparison.Ordinal) => () => JsonPrettyPrinter.enabled ^= true,
            _ => null,
        };
        command?.Invoke();
        return command != null;
    }

    public SceneObject? LoadAsset(string templateName)
    {
        // Without a bundle the result is null too, so both cases end in the same error.
        SceneObject? template = _debugerAssetBundler?.Load<SceneObject>(templateName);
        if (template == null)
            Debug.LogError("load debuger asset from assetbundle failed:" + templateName);
        return template;
    }

    /// <summary>Makes nothing, so no display appears.</summary>
    [ForScripts]
    public SceneObject? InstSceneobject(string templateName, bool setParent) => null;

    public void CreateDebugButton() => InstSceneobject("Tester", false);

    public void DestroyReporter() => _logCmdHandler.CloseLogger();

    public void CloseLangSelector() => _langCmdHandler.HideSelector();

    // Most packages come without it.
    private void LoadDebugBundle()
    {
        string path = Path.Join(Utils.GetStreamingAssetsPath(), Config.AssetBundlePath, Utils.GetPlatformFolder(), DebugerAssetBundleName);
        if (!File.Exists(path))
            return;

        _debugerAssetBundler = Bundle.FromFile(path, Origin.Publisher);
        if (_debugerAssetBundler == null)
            Debug.LogError("load assetbundle failed, path=" + path);
    }
}
