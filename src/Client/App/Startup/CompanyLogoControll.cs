using System.Collections;
using System.Numerics;
using Engine;
using Engine.Animation;
using Engine.Assets;
using Engine.Platform;
using Engine.Scene;
using Engine.Time;
using Engine.Tweening;
using Engine.UI;
using glib;
using lorvansdk;

/// <summary>
/// The first screen: it shows the logos, asks for consent where the edition must, starts the version check, and loads the login
/// page's background. It outlives the start scene, and loads the background again at every logout.
/// </summary>
[BuiltInOnly]
public sealed class CompanyLogoControll : Component
{
    public const string BackgroundBundle = "preloadloginspineeffect/effect";

    private const float LogoSeconds = 3;
    private const int UncoveredOrder = 10000;

    /// <summary>Its image takes the pointer until the logos are gone.</summary>
    public SceneObject? loginBg;

    /// <summary>Inactive until the logos are gone; the same goes for the animator.</summary>
    public Transform? loginSpineParent;
    public Animator? loginSpineAnimator;

    public CanvasGroup? companyLogo;
    public CanvasGroup? platformLogo;
    public SceneObject? _privacyRightsObj;

    private SceneObject? loginSpineObj;
    private GRawVersionBundleLoader? rawVersionBundleLoader;

    // The login page may ask for the background before that has arrived.
    private Transform? _adopter;

    private static GameSettings Build => GameSettings.Instance;

    private static string PermissionAskedKey => "DouyinFirstRequestPermission_" + Global.fullVersion;

    public override void Created()
    {
        if (Build.TargetPlatform == Platform.Steam)
            Show(loginBg, false);
        else if (Build.subPlatform == SubPlatform.Vestbag)
            Array.ForEach(["down1", "down2"], name => Show(loginBg?.Transform.FindChild(name)?.Owner, false));

        if (!Build.IsChinaMainlandEnv() && companyLogo != null)
        {
            for (int i = companyLogo.Transform.ChildCount - 1; i >= 0; i--)
                Destroy(companyLogo.Transform.Child(i).Owner);
        }

        Owner.KeepAcrossScenes();
        G.GlobalEventBridge.AddListener(EventNames.UpdateLoginSpine, UpdateLoginSpine);
        G.GlobalEventBridge.AddListener(EventNames.DisposeLoginSpine, DisposeRawEffectBundle);
        EventCenter.AddListener(EventNames.OnGetPermissionsResult, OnGetPermissionsResult);
    }

    public override void FirstFrame() => RunRoutine(ShowLogos());

    public override void Destroying()
    {
        GameConsole.Info("Unload CompanyLogoControll");
        DisposeRawEffectBundle(null);
        G.GlobalEventBridge.RemoveListener(EventNames.UpdateLoginSpine, UpdateLoginSpine);
        G.GlobalEventBridge.RemoveListener(EventNames.DisposeLoginSpine, DisposeRawEffectBundle);
        EventCenter.RemoveListener(EventNames.OnGetPermissionsResult, OnGetPermissionsResult);
    }

    /// <summary>Whether this edition asks for consent before it starts anything.</summary>
    public static bool SubPlatformOr() => Build.subPlatform == SubPlatform.TapTap
        ? Build.TargetPlatform == Platform.Corvane
        : !SubPlatformDiffAnd();

    /// <summary>Whether the sub-platform never asks for consent, whoever publishes it.</summary>
    public static bool SubPlatformDiffAnd() => Build.subPlatform is not (SubPlatform.Douyin or SubPlatform.Jrtt or SubPlatform.JrttTirn
        or SubPlatform.TapTap or SubPlatform.Lorvanvaxo or SubPlatform.DouYinLiveStreaming or SubPlatform.Baidu or SubPlatform.BaiduSem
        or SubPlatform.BaiduApi or SubPlatform.Doruviv or SubPlatform.DouyinRulo);

    /// <summary>Lets the next start load the background that the hot update has brought.</summary>
    public static IEnumerator WaitForStoreLoginSpinePath()
    {
        yield return G.VersionSystem.WaitForUpdateComplete();
        GRawVersionBundleLoader.StoreBundlePathToPref(BackgroundBundle);
    }

    public IEnumerator LoadBgEffectBundle(bool autoEnable)
    {
        OnLoginSpineAnimatorLoadPlayComplete();
        DisposeRawEffectBundle(null);
        _adopter = null;
        var loader = new GRawVersionBundleLoader(BackgroundBundle);
        rawVersionBundleLoader = loader;
        yield return loader.Load();

        bool isVaxo = Build.AppIcon.Split(';') is [_, "vaxo", ..];
        if (isVaxo)
            Preferences.Set("vaxoLoginEffect", "1");

        string template = isVaxo || Build.subPlatform == SubPlatform.Lorvanvaxo ? "bg-vaxo"
            : Build.subPlatform == SubPlatform.Vestbag ? "bg-sockpuppet"
            : "bg";

        // Its pictures take a third of a second to decode, for which the screen must not stand still.
        AssetOperation? decoding = loader.LoadedAssetBundle?.LoadAsync<SceneObject>(template);
        yield return decoding;
        if (loader.InstantiateTemplate(template) is not { } background)
            yield break;

        GC.KeepAlive(decoding);
        loginSpineObj = background;
        CorrectPadRectSize();
        MoveBackgroundTo(_adopter != null ? _adopter : loginSpineParent);
    }

    /// <summary>Starts the version check, unless the player must consent first.</summary>
    public void OnLoginSpineAnimatorLoadPlayComplete()
    {
        if (isRefreshDoyinData())
            return;

        Show(_privacyRightsObj, false);
        if (SubPlatformOr())
        {
            AllowAppLog();
            LorvanSdk.Initialize();
        }
        G.GlobalEventBridge.Invoke(EventNames.StartCheckHotUpdate);
    }

    /// <summary>Shows the consent panel where it is due, and answers whether it did.</summary>
    public bool isRefreshDoyinData()
    {
        if (!SubPlatformOr() || (Preferences.Get(PermissionAskedKey, "") != "" && NativeInterface.CheckNecessaryPermisson()))
            return false;
        if (_privacyRightsObj?.Get<PrivacyRightControll>() is not { } panel)
            return false;

        Show(_privacyRightsObj, true);
        panel.InitCurrentPanel(isRefuse: false);
        return true;
    }

    /// <param name="obj">The host's answer; "1" when the permissions were granted.</param>
    public void OnGetPermissionsResult(object? obj)
    {
        Show(_privacyRightsObj, false);
        if (SubPlatformOr())
        {
            Preferences.Set(PermissionAskedKey, "1");
            AllowAppLog();
            if (obj?.ToString() == "1")
                NativeInterface.InitOaidSdk();

            // On the gate, which outlives the start scene; the timers do not.
            CallLater(() => LorvanSdk.Initialize(), 2);
        }
        G.GlobalEventBridge.Invoke(EventNames.StartCheckHotUpdate);
    }

    /// <param name="arg">The object that adopts the background.</param>
    public void UpdateLoginSpine(object? arg)
    {
        if (arg is SceneObject parent && parent != null)
        {
            _adopter = parent.Transform;
            MoveBackgroundTo(_adopter);
        }
    }

    public void DisposeRawEffectBundle(object? arg)
    {
        Destroy(loginSpineObj);
        rawVersionBundleLoader?.Destroy();
        loginSpineObj = null;
        rawVersionBundleLoader = null;
    }

    public void OnCompanyFadeOutComplete()
    {
        EventCenter.Invoke(EventNames.OnSplashFirstAlphaEnd);
        Show(loginSpineParent?.Owner, true);
        loginSpineAnimator?.IsEnabled = true;
        loginBg?.Get<Image>()?.TakesPointer = false;
        this.Get<Canvas>()?.SortingOrder = UncoveredOrder;
    }

    /// <summary>On a tablet, scales the background and covers the bands above and below it.</summary>
    public void CorrectPadRectSize()
    {
        if (!Utils.IsPadResolution() || loginSpineObj == null)
            return;

        loginSpineParent?.LocalScale = new Vector3(Utils.GetMainSceneScale(), Utils.GetMainSceneScale(), 1);
        float height = (Transform as RectTransform)?.Rect.Height ?? 0;
        AddBand(loginSpineObj, "topImg", pivot: 0, y: height / 2);
        AddBand(loginSpineObj, "downImg", pivot: 1, y: -height / 2);
    }

    private static void AddBand(SceneObject background, string name, float pivot, float y)
    {
        var band = new SceneObject(name, typeof(RectTransform)) { Layer = background.Layer };
        band.Add<Image>().Color = Color.Black;
        var area = (RectTransform)band.Transform;
        area.SetParent(background.Transform, keepWorld: false);
        area.Pivot = new Vector2(0.5f, pivot);
        area.LocalScale = new Vector3(60, 60, 1);
        area.LocalPosition = new Vector3(0, y, 0);
    }

    private static void AllowAppLog() => Preferences.Set("StartInitRangerAppLog", "1");

    private static void Show(SceneObject? item, bool shown) => ObjectUtils.SetSceneObjectActiveStateSafe(shown, item);

    private IEnumerator ShowLogos()
    {
        Show(_privacyRightsObj, false);
        float start = GameClock.RealNow;
        yield return LoadBgEffectBundle(false);
        if (LogoSeconds - (GameClock.RealNow - start) is > 0 and var rest)
            yield return Engine.Routines.Wait.Seconds(rest);

        if (platformLogo != null && platformLogo.Owner.ActiveInScene)
        {
            platformLogo.TweenAlpha(0, 0.35f);
            yield return Yielders.GetWaitForSeconds(3.5f);
        }
        if (companyLogo != null)
        {
            companyLogo.TweenAlpha(0, Build.IsChinaMainlandEnv() ? 1.5f : 0.7f);
            yield return Yielders.GetWaitForSeconds(0.5f);
        }

        OnCompanyFadeOutComplete();
        RoutineProxy.StartWithoutStop(WaitForStoreLoginSpinePath());
    }

    private void MoveBackgroundTo(Transform? parent)
    {
        if (loginSpineObj == null)
            return;

        loginSpineObj.Transform.SetParent(parent, keepWorld: false);
        loginSpineObj.Transform.LocalPosition = Vector3.Zero;
        loginSpineObj.Transform.LocalScale = Vector3.One;
    }
}
