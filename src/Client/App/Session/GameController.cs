/*
 * Joins the engine's callbacks, the session's events and the server link. FirstFrame adds the
 * session listeners; OnLoginSuccess stores the answer and then adds the pushes, and OnGameStart
 * sets the status to Playing, without which AppPaused ignores a return. Resume measures the
 * absence from pauseTime and may raise Logout, whose routine takes down pushes, data and link
 * before it opens the lobby. EachFrame meanwhile serves the click effect, the keys and the day's
 * end.
 */
using System.Collections;
using System.Numerics;
using Engine;
using Engine.Assets;
using Engine.Input;
using Engine.Platform;
using Engine.Scene;
using Engine.Time;
using Engine.Tweening;
using Engine.UI;
using glib;
using Pbdef;
using MethodInfo = System.Reflection.MethodInfo;

/// <summary>
/// Leads the session from login to logout: it stores the login answer, follows the server's pushes, and turns pause, back key and
/// the day's end into events. One lives for the whole run.
/// </summary>
[BuiltInOnly]
public sealed partial class GameController : Component
{
    private const int PooledClickEffects = 20;
    private const int SecondsNearDayEnd = 120;

    public SceneObject? _firstSplashParent;
    public CanvasGroup? _firstSplash;

    /// <summary>The template of what answers every press of the pointer.</summary>
    public SceneObject? clickEffect;

    /// <summary>
    /// Kept in UTC, so that a change of time zone or to summer time during the pause does not count
    /// as absence.
    /// </summary>
    private DateTime pauseTime;
    private ObjectPool? clickEffectPool;
    private Tween? _lastGlobalVolumeTween;
    private MethodInfo? _methodOnApplicationPause;
    private bool _isLoggingOut;

    /// <summary>
    /// A sandbox whose name contains "release" counts as live even when IsReleaseEnv is false; any
    /// other named sandbox does not.
    /// </summary>
    private static bool IsLiveGame =>
        GameSettings.Instance is { IsReleaseEnv: true, SandBox: "" } || GameSettings.Instance.SandBox.Contains("release");

    /// <summary>
    /// Builds new delegates at each read. Removal still works, since delegates with the same target
    /// and method are equal.
    /// </summary>
    private (string Event, Action<object?> Handler)[] SessionListeners =>
    [
        (EventNames.LoginSuccess, OnLoginSuccess),
        (EventNames.PreGameStartLoadingPhase1, OnPreGameStartLoadingPhase1),
        (EventNames.PreGameStartLoadingPhase2, OnPreGameStartLoadingPhase2),
        (EventNames.PreGameStartLoadingPhase3, OnPreGameStartLoadingPhase3),
        (EventNames.PreGameStartLoadingPhase4, OnPreGameStartLoadingPhase4),
        (EventNames.GameStart, OnGameStart),
        (EventNames.Logout, OnLogout),
    ];

    public override void Created()
    {
        Owner.KeepAcrossScenes();
        // With autoRecycle off, an effect returns only through the callback set in
        // PlaceClickEffect.
        clickEffectPool = new ObjectPool(clickEffect, PooledClickEffects, autoRecycle: false);
        // A return without a pause before it would otherwise count from the year 1 and look like a
        // very long absence.
        pauseTime = GameClock.UtcNow;
        AudioRecorder.OnRecordStartCallback = OnRecordStartCallback;
        AudioRecorder.OnRecordEndCallback = OnRecordEndCallback;
    }

    public override void FirstFrame() => AddListeners();

    public override void EachFrame()
    {
        ShowEffectClick();
        if (Keys.WentDown(Key.Escape))
            EventCenter.Invoke(EventNames.OnGameQuitBtnClick);

        // The rest of the day is updated on every 60th frame, and near its end on every 5th. At 60
        // frames a second the new day is thus noticed within about a twelfth of a second instead
        // of a whole one.
        if (GameClock.Frame % (NewDays.remainTime > SecondsNearDayEnd ? 60 : 5) == 0 && NewDays.UpdateRemainTime(0) < 1)
            EventCenter.Invoke(EventNames.NewDays);

        // A "y" that is typed into a field is no hot key, and no window can open before the game's canvas is there.
        if (Keys.WentDown(Key.Y) && Selectable.Selected is not InputField { IsEditing: true } && Global.canvas != null && !IsLiveGame)
            UIManager.OpenWinDirectly(WinID.UIBattleTest, null, null);
    }

    /// <summary>
    /// The absence matters only in the status Playing; the crash helper and the scripts are told of
    /// each change in any status.
    /// </summary>
    public override void AppPaused(bool paused)
    {
        if (paused)
        {
            pauseTime = GameClock.UtcNow;
            Debug.Log($"Game Pause:{GameClock.LocalNow:HH:mm:ss}");
        }
        else if (Global.gameStatus == GameStatus.Playing)
        {
            Resume((GameClock.UtcNow - pauseTime).TotalSeconds);
        }

        GameCrashHelper.Instance.SetGameStatus(paused);
        SignalScripts(paused);
    }

    public override void AppQuitting()
    {
        GameConsole.Info($"Application ending after {GameClock.RealNow} seconds");
        G.S.CommunicationSystem.Dispose();
    }

    /// <summary>The listeners of the loading phases and of "GameStart" run once; a script calls this to have them again.</summary>
    public void AddListeners()
    {
        foreach (var (type, handler) in SessionListeners)
            EventCenter.AddListener(type, handler);
        G.GlobalEventBridge.AddListener(EventNames.StartFadeSplashImg, FadeOutSplashImg);
    }

    public void RemoveListeners()
    {
        foreach (var (type, handler) in SessionListeners)
            EventCenter.RemoveListener(type, handler);
        G.GlobalEventBridge.RemoveListener(EventNames.StartFadeSplashImg, FadeOutSplashImg);
    }

    /// <summary>Drops the player's data and the links, and ends in a new lobby scene with the login page open.</summary>
    public IEnumerator Logout(object? args)
    {
        // A kick-out and a long pause may both ask at once.
        if (_isLoggingOut)
            yield break;

        _isLoggingOut = true;
        if (SceneObject.FindFirst<CompanyLogoControll>() is { } gate)
            yield return gate.LoadBgEffectBundle(true);

        // The flag need only cover the wait above. From here to the last yield the teardown runs
        // in one step, so no other routine gets in between.
        _isLoggingOut = false;
        GameAssets.UnloadUnusedAssets();
        AssetStore.UnloadUnused();
        // Comes before the store and the link are disposed, so that these routines do not go on
        // working with them.
        RoutineProxy.StopAll();
        // Undoes what OnLoginSuccess added; otherwise the next login would put the same handlers
        // on top of the old ones.
        foreach (var (command, handler) in Pushes)
            G.S.CommunicationSystem.RemoveMsgListener(command, handler);
        G.S.DataSystem.Dispose();
        G.S.CommunicationSystem.Dispose();
        UIManager.Instance?.ClearDataAndStatus();
        UIManagerNew.Instance.AbandonOpens();
        SceneLoader.Load(Scenes.GameLobby);
        UIManager.OpenWinDirectly(WinID.UILoginMainPage, null, null);
        yield return null;
    }

    /// <summary>Forgets the player, every session listener, all sounds and the global assets.</summary>
    [ForScripts]
    public void Reset()
    {
        Global.Reset();
        // This takes the controller's own session listeners too, so AddListeners must run before
        // it can react to another login.
        EventCenter.RemoveAll();
        AudioPlayer.Instance.StopAll();
        AudioPlayer.Instance.UnloadAll();
        Global.assets.Unload();
    }

    public void OnRecordStartCallback()
    {
        // A fade still running from the last recording would turn the volume up again during this
        // one.
        _lastGlobalVolumeTween?.Kill();
        Settings.GlobalVolumeMultiplier = 0;
    }

    public void OnRecordEndCallback()
    {
        _lastGlobalVolumeTween?.Kill();
        // Rises from silence to full volume in 0.65 seconds.
        _lastGlobalVolumeTween = Tween.Value(() => 0f, volume => Settings.GlobalVolumeMultiplier = volume, 1, 0.65f);
    }

    public void ShowEffectClick()
    {
        // The pool is asked last, so no effect is taken out that could not be placed.
        if (Pointer.WentDown && Global.uiCamera is { } camera && Global.canvas?.Top is { } top && clickEffectPool?.Retrive() is { } effect)
            PlaceClickEffect(effect, top.Transform, camera.ScreenToWorld(new Vector3(Pointer.Position, 0)));
    }

    /// <summary>Has nothing to load.</summary>
    [ForScripts]
    public IEnumerator LoadViaWiFi()
    {
        yield break;
    }

    private static void Resume(double secondsAway)
    {
        Debug.Log($"Game Replay:{GameClock.LocalNow:HH:mm:ss}");
        NativeInterface.DisposePush();
        // Tested from the longest absence down, so a return raises one event at most. An absence
        // of zero, or a negative one after the clock was set back, raises none.
        if (secondsAway >= GlobalConstDefine.GAME_LOGOUT_TIME)
        {
            Debug.Log("start logout game!!!!!!!!");
            EventCenter.Invoke(EventNames.Logout, Global.loginType);
        }
        else if (secondsAway >= GlobalConstDefine.GAME_UPDATE_TIME)
        {
            Debug.Log("start update game!!!!!!!!");
            EventCenter.Invoke(EventNames.GameUpdated);
        }
        else if (secondsAway > 0)
        {
            EventCenter.Invoke(EventNames.OnGameRePlayed);
        }
    }

    private void SignalScripts(bool paused)
    {
        if (G.HvmManager.IlDomain is not { } domain)
            return;

        // Looked up at the first signal and then kept; while it is not found, each signal searches
        // again.
        _methodOnApplicationPause ??= domain.FindType("SystemSignalHandler") is { } handler
            ? domain.FindMethod(handler, "OnApplicationPause", [typeof(bool)])
            : null;
        if (_methodOnApplicationPause != null)
            domain.Invoke(_methodOnApplicationPause, null, paused);
    }

    private void PlaceClickEffect(SceneObject effect, Transform layer, Vector3 point)
    {
        AnimationUtils.AddCompleteCallBack(effect, () => clickEffectPool?.Recycle(effect));
        effect.Transform.SetParent(layer, keepWorld: false);
        effect.Transform.LocalScale = new Vector3(0.85f);
        effect.Transform.LocalPosition = layer.PointToLocal(point) with { Z = 0 };
        // Switched on last, so the effect does not appear at the place of its previous use.
        effect.Active = true;
    }

    private void OnLoginSuccess(object? args)
    {
        Global.AssetBundleBaseUrl = Utils.GetStreamingAssetsURL() + "/";
        Global.CdnUrl = "";
        // Without a login answer only the addresses above are set, and no push is listened to.
        if (args is not LoginRsp answer)
            return;

        // Must come before the pushes are added, since their handlers change the data that this
        // fills.
        Global.userData.Parse(answer);
        GuestDataStoreHelper.CheckAndSaveCurrentUserDataToLocal();
        NativeInterface.RegisterNotify();
        NativeInterface.DisposePush();
        LoginPlatformManager.Instance.AddEventListeners();
        foreach (var (command, handler) in Pushes)
            G.S.CommunicationSystem.AddMsgListener(command, handler);
    }

    /// <summary>
    /// Removes itself and so runs once per AddListeners, as do phases 2 and 4; phase 3 and the
    /// game's start also have work to do.
    /// </summary>
    private void OnPreGameStartLoadingPhase1(object? args) =>
        EventCenter.RemoveListener(EventNames.PreGameStartLoadingPhase1, OnPreGameStartLoadingPhase1);

    private void OnPreGameStartLoadingPhase2(object? args) =>
        EventCenter.RemoveListener(EventNames.PreGameStartLoadingPhase2, OnPreGameStartLoadingPhase2);

    private void OnPreGameStartLoadingPhase3(object? args)
    {
        // Stands before the platform test, so that it is removed on other platforms as well.
        EventCenter.RemoveListener(EventNames.PreGameStartLoadingPhase3, OnPreGameStartLoadingPhase3);
        if (!Utils.IsAndroid())
            return;

        RoutineProxy.StartWithoutStop(DeviceQuality.RecordFPS());
        DeviceQuality.SetAntiAliasing();
    }

    private void OnPreGameStartLoadingPhase4(object? args) =>
        EventCenter.RemoveListener(EventNames.PreGameStartLoadingPhase4, OnPreGameStartLoadingPhase4);

    private void OnGameStart(object? args)
    {
        EventCenter.RemoveListener(EventNames.GameStart, OnGameStart);
        Global.gameStatus = GameStatus.Playing;
        SceneLoader.FogOn = false;
        // True on a device in a local network that is no iPhone; the routine started here ends at
        // once.
        if (!Utils.IsEditor && App.Reachability == Reachability.LocalNetwork && !Utils.IsIPhone())
            RunRoutine(LoadViaWiFi());
        Global.CurrentLanguage = Language.CurrentLanguage;
    }

    /// <summary>
    /// Stays registered, unlike the phase listeners, so that every later logout is served too.
    /// </summary>
    private void OnLogout(object? args) => RunRoutine(Logout(args));

    /// <summary>
    /// Fades to transparent in one second, then raises the event while the splash's parent is still
    /// active, and hides that last. Without a splash the event is not raised.
    /// </summary>
    private void FadeOutSplashImg(object? args) => _firstSplash?.TweenAlpha(0, 1).OnComplete(() =>
    {
        EventCenter.Invoke(EventNames.OnSplashFirstAlphaEnd);
        ObjectUtils.SetSceneObjectActiveStateSafe(false, _firstSplashParent);
    });
}
