using System.Collections;
using Engine.Assets;
using Engine.Graphics;
using Engine.Platform;
using Engine.Scene;
using glib;
using lorvansdk;
using x7sysdk;

/// <summary>
/// The entry component, first in the start scene. It prepares the process, waits for the hot update, and then loads the game's base
/// up to the login page.
/// </summary>
[BuiltInOnly]
public sealed class GameMain : Component
{
    private const string CommonUiPlugin = "UICommon";
    private const string LoginPlugin = "Login";

    /// <summary>Shown when the base takes longer than a second to load.</summary>
    public SceneObject? rotateIndicatorObj;

    private bool isLoadComplete;
    private bool _hasNamedPluginList;

    public override void Created()
    {
        Config.InitTargetFrameRate();
        Owner.KeepAcrossScenes();
        SwitchLogging(SettingsFile.Value("logging", true));
        StartPublishingSdk(GameSettings.Instance);
        AssetBundleHelper.InitTempFolder();
        G.Initialize();
        PreGameStartWarmup.Instance.Warmup(Owner);
        SetServiceAddresses();
        G.GlobalEventBridge.AddListener(EventNames.HotUpdateSucceed, OnHotUpdateSucceed);
    }

    public override void Destroying()
    {
        rotateIndicatorObj = null;
        AssetStore.UnloadUnused();
    }

    public void OnHotUpdateSucceed(object? argument)
    {
        G.GlobalEventBridge.RemoveListener(EventNames.HotUpdateSucceed, OnHotUpdateSucceed);
        isLoadComplete = false;
        RunRoutine(CheckShowRotate());
        RunRoutine(LoadGameBase());
    }

    /// <summary>Each step reports its own failure and the next goes on, unless there could be no login page without it.</summary>
    public IEnumerator LoadGameBase()
    {
        yield return LoadMetaDataForAOT();
        yield return G.VersionSystem.StartUpInRoutine(null);
        yield return G.ConfDataSystem.LoadSchemeConf();

        AudioPlayer.Instance.Preload();
        yield return StartPluginSystem();
        if (!G.PluginSystem.HasCommonLib)
        {
            BackToUpdate(GPluginSystem.CommonLibName);
            yield break;
        }

        HotfixMethodStub();
        // The start screen has read the package's texts; the update may have brought newer ones.
        Language.IsInitialized = false;
        Language.Initialize(false);
        Camera.Main?.Owner.KeepAcrossScenes();
        yield return Global.assets.PreLoadAssets();

        EventCenter.Invoke(EventNames.PreGameStartLoadingPhase0);
        EventCenter.Invoke(EventNames.PreGameStartLoadingPhase1);
        yield return G.PluginSystem.LoadPlugin(CommonUiPlugin);
        if (!Require(CommonUiPlugin))
            yield break;

        EventCenter.Invoke(EventNames.PreGameStartLoadingPhase2);
        if (SceneLoader.Loaded.All(scene => scene.Name != Scenes.GameLobby))
            yield return SceneLoader.LoadAdded(Scenes.GameLobby);

        EventCenter.Invoke(EventNames.PreGameStartLoadingPhase3);
        yield return BattlePool.Init();
        yield return G.PluginSystem.LoadPlugin(LoginPlugin);
        if (!Require(LoginPlugin))
            yield break;

        // Asked for while the update screen is still there to take a failure.
        GameAssetRequest page = GameAssets.LoadAsync<SceneObject>(WinID.UILoginMainPage);
        yield return page;
        if (page.asset == null)
        {
            BackToUpdate(WinID.UILoginMainPage);
        }
        else
        {
            EventCenter.Invoke(EventNames.PreGameStartLoadingPhase4);
            OpenLoginPage();
        }
        page.Unload();
    }

    public IEnumerator CheckShowRotate()
    {
        yield return Yielders.GetWaitForSeconds(1);
        ActiveRotateCircle(!isLoadComplete);
    }

    public void ActiveRotateCircle(bool active) => ObjectUtils.SetSceneObjectActiveStateSafe(active, rotateIndicatorObj);

    /// <summary>Runs once the common library has started.</summary>
    [ForScripts]
    public void HotfixMethodStub()
    {
    }

    [ForScripts]
    public IEnumerator LoadMetaDataForAOT()
    {
        yield break;
    }

    private static void SwitchLogging(bool on)
    {
        Log.enabled = Debug.enabled = on;
        LogSystem.Instance.Default.SetEnable(on);
    }

    /// <summary>Comes after the warm-up, which may have chosen another host.</summary>
    private static void SetServiceAddresses()
    {
        Global.CgiBaseUrl = GameSettings.Instance.GetServerUrl();
        Global.UpdateUrl = ServiceSettings.Current.UpdateUrl;
        Global.CommentUrl = ServiceSettings.Current.CommentUrl;
    }

    private static void StartPublishingSdk(GameSettings build)
    {
        App.RunInBackground |= build.IsCorvaneEnv || build.IsQuick_LORVAN || build.IsX7syEnv;

        // These two editions may start it only with the player's consent, which the logo gate asks for.
        if (build.IsCorvaneEnv && build.subPlatform is not (SubPlatform.Douyin or SubPlatform.Jrtt))
            LorvanSdk.Initialize();
        if (build.IsQuick_LORVAN)
            ChannelSdk.Instance.Init();
        if (build.IsX7syEnv)
            X7sySdk.Initialize();
    }

    private IEnumerator StartPluginSystem()
    {
        var parameters = new GPluginSystemInitParams();
        string list = GPluginUtils.DEFAULT_PLUGIN_XML;
        if (!_hasNamedPluginList)
            parameters.ConfigUrls.Add(new(list, VersionSystemConst.ComposeStreamingAssetsFolderPath(list)));
        _hasNamedPluginList = true;
        return G.PluginSystem.StartUpInRoutine(parameters);
    }

    private bool Require(string plugin)
    {
        if (G.PluginSystem.HasPluginStarted(plugin))
            return true;

        G.PluginSystem.UnloadPlugin(plugin);
        BackToUpdate(plugin);
        return false;
    }

    /// <summary>The update screen can repair a module or page that has not started, and the base is loaded anew when it has.</summary>
    private void BackToUpdate(string module)
    {
        G.GlobalEventBridge.AddListener(EventNames.HotUpdateSucceed, OnHotUpdateSucceed);
        SceneObject.FindFirst<UIHotUpdatePanel>()?.HandleHotUpdateException(new InvalidDataException($"{module} has not started."));
        EndLoading();
    }

    private void EndLoading()
    {
        isLoadComplete = true;
        ActiveRotateCircle(false);
    }

    private void OpenLoginPage()
    {
        // First, so that whatever is made from here on joins the lobby's scene.
        SceneLoader.Unload(Scenes.GameMain);
        UIManager.OpenWinDirectly(WinID.UILoginMainPage, null, null);
        EndLoading();
        DynamicAtlasImageManager.GetInstance();
        CommonTransparentTexture.GetTransparentSprite();
    }
}
