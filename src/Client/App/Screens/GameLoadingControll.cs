using System.Collections;
using Engine.Routines;
using Engine.Scene;
using Engine.Tweening;

/// <summary>
/// The clouds that close over the screen during a change of scene. They open by themselves after five seconds. They outlast the scene,
/// and so does all that opens them and clears them away.
/// </summary>
public sealed class GameLoadingControll : Singleton<GameLoadingControll>
{
    public const string RESPATH = "Effects/LoadingFog/LoadingFog";

    // The triggers of the template's animator.
    public const string APPEAR = "appear";
    public const string DISAPPEAR = "disAppear";
    public const string IDLE = "idle";

    private const float KeptSeconds = 5;

    public static float defaultHiddenLoadingTime = 5;

    public Action? ActionAppearComplete;
    public Action? ActionHiddleComplete;

    private GameAssetRequest? request;
    private SceneObject? resGo;
    private RoutineHandle? disposeCortinue;
    private RoutineHandle? delayHidden;
    private Tween? defaultHiddenIndex;
    private bool _isLoading;

    /// <summary>Where the clouds are in their cycle.</summary>
    public enum LoadingState { None, Appear, Idle, Disappear }

    public LoadingState lastLoadingState { get; private set; }

    [ForScripts]
    public void Initialize()
    {
    }

    /// <summary>Closes the clouds. An earlier callback stays.</summary>
    public void Show()
    {
        RoutineProxy.Stop(delayHidden);
        lastLoadingState = LoadingState.Appear;
        if (resGo != null)
        {
            Process();
        }
        else if (!_isLoading)
        {
            _isLoading = true;
            RoutineProxy.StartWithoutStop(Load());
        }
    }

    /// <summary>Does nothing while the clouds are closing already.</summary>
    public void Show(Action? appearComplete)
    {
        if (lastLoadingState == LoadingState.Appear)
            return;

        ActionAppearComplete = appearComplete;
        Show();
    }

    /// <summary>Opens the clouds, unless they are opening already.</summary>
    public void Hidden()
    {
        if (lastLoadingState != LoadingState.Disappear)
            Hidden(ActionHiddleComplete);
    }

    public void Hidden(Action? hiddleComplete)
    {
        CancelDefaultHide();
        RoutineProxy.Stop(delayHidden);
        lastLoadingState = LoadingState.Disappear;
        if (resGo != null)
            ActionHiddleComplete = hiddleComplete;
        Open();
    }

    public void DelayHidden(float delay)
    {
        CancelDefaultHide();
        RoutineProxy.Stop(delayHidden);
        delayHidden = RoutineProxy.StartWithoutStop(DelayHide(delay));
    }

    public IEnumerator DelayHide(float delay)
    {
        yield return Yielders.GetWaitForSeconds(delay);
        Open();
    }

    /// <summary>Hides the instance, and gives it up unless it is shown again soon.</summary>
    public IEnumerator Dispose()
    {
        CancelDefaultHide();
        ObjectUtils.SetSceneObjectActiveStateSafe(false, resGo);
        yield return Yielders.FixedStep;
        ResetTriggers();
        yield return Yielders.GetWaitForSeconds(KeptSeconds);
        ObjectUtils.DisposeGameAssetAndObj(request, resGo);
        request = null;
        resGo = null;
        disposeCortinue = null;
        ActionAppearComplete = null;
        ActionHiddleComplete = null;
    }

    public void OnGameAssetLoadComplete(GameAssetRequest loaded, SceneObject? template)
    {
        request = loaded;
        _isLoading = false;
        if (template != null && CanvasSingleton.GetCanvas() is { } canvas)
            resGo = ObjectUtils.InstantiateObjectAndSetToRaw(template, canvas);
        else
            loaded.Unload();
        Process();
    }

    public void Process()
    {
        RoutineProxy.Stop(disposeCortinue);
        if (resGo == null)
        {
            // Nobody may be left waiting for clouds that cannot be shown.
            lastLoadingState = LoadingState.None;
            return;
        }

        Play(APPEAR, "UI_load_clouds_01.ogg", OnAppearComplete);
        CancelDefaultHide();
        defaultHiddenIndex = Tween.After(defaultHiddenLoadingTime, OnDefaultHiddenLoading);
    }

    public void OnAppearComplete()
    {
        GameAssets.UnloadUnusedAssets();
        bool wasHiddenWhileLoading = lastLoadingState == LoadingState.Disappear;
        ActionAppearComplete?.Invoke();
        if (wasHiddenWhileLoading)
        {
            Hidden(ActionHiddleComplete);
        }
        else if (lastLoadingState != LoadingState.Disappear)
        {
            AnimationUtils.PlayAnimatorByTrigger(resGo, IDLE, null);
            lastLoadingState = LoadingState.Idle;
        }
    }

    public void OnDefaultHiddenLoading() => Hidden();

    public void OnDisappearComplete()
    {
        lastLoadingState = LoadingState.None;
        RoutineProxy.Stop(disposeCortinue);
        disposeCortinue = RoutineProxy.StartWithoutStop(Dispose());

        // Last, so that it may show the clouds again.
        ActionHiddleComplete?.Invoke();
    }

    // Not through a load stub, which keeps silent about a failure.
    private IEnumerator Load()
    {
        GameAssetRequest loading = GameAssets.LoadAsync<SceneObject>(RESPATH);
        yield return loading;
        OnGameAssetLoadComplete(loading, loading.asset as SceneObject);
    }

    private void Open()
    {
        // Clouds that have opened by themselves are kept for a while, and must not come back for a late hide.
        if (resGo != null && resGo.Active)
            Play(DISAPPEAR, "UI_load_clouds_02.ogg", OnDisappearComplete);
    }

    private void Play(string trigger, string sound, Action complete)
    {
        AudioPlayer.Play(sound);
        ResetTriggers();
        ObjectUtils.SetSceneObjectActiveStateSafe(true, resGo);
        AnimationUtils.PlayAnimatorByTrigger(resGo, trigger, complete);
    }

    private void ResetTriggers() => AnimationUtils.ResetAnimatorTrigger(resGo, DISAPPEAR, APPEAR, IDLE);

    private void CancelDefaultHide() => defaultHiddenIndex?.Kill();
}
