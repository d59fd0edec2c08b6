using Engine.Animation;
using Engine.Assets;
using Engine.Graphics;

namespace Velquin.Content;

/// <summary>The two built-in scenes: the one that starts the game, and the empty stage on which all its windows open.</summary>
internal static class StartScenes
{
    // The logos cover the update screen, which covers the login background (10000).
    private const int UpdateOrder = 11000;
    private const int LogoOrder = 12000;
    private const int ConsentOrder = 13000;

    private const float LampIsLit = 0.8f;

    // The gate waits three seconds in real time, of which clips count less on a slow start. So the small print is gone well before.
    private const float SmallPrintDims = 2.2f, SmallPrintIsGone = 2.6f;

    /// <summary>The entry comes first: all others need the framework that it starts.</summary>
    [Scene(Scenes.GameMain)]
    private static IEnumerable<SceneObject> Start()
    {
        var entry = Canvases.Overlay(nameof(GameMain), UpdateOrder + 1).Add<GameMain>();
        entry.rotateIndicatorObj = entry.Spinner("Busy").On(Anchor.LowerCenter, 0, -80).Shown(false).Owner;

        var camera = NewCamera("Main Camera", depth: -1, "Default");
        camera.Owner.Tag = Camera.MainTag;
        camera.ClearMode = ClearMode.Color;
        camera.Background = Palette.Ink;

        var controller = new SceneObject(nameof(GameController)).Add<TimeClockHelper>().Add<GameController>();
        controller.clickEffect = Catalog.Get<SceneObject>(LoadingScreens.ClickEffect);
        AddSplash(controller);
        return
        [
            entry.Owner, camera.Add<GameCamera>().Owner, new SceneObject(Native.ObjectName).Add<Native>().Owner, controller.Owner,
            Canvases.Overlay("HotUpdate", UpdateOrder).Area().UpdatePanel().Owner, LogoGate().Owner,
        ];
    }

    /// <summary>Names that scripts offer for a trial account.</summary>
    [Assets]
    private static void AddAccountNames() => Catalog.AddBuiltIn("account", new TextFile("heron\r\nferry\r\nlantern\r\nmaple"u8.ToArray()));

    [Scene(Scenes.GameLobby)]
    private static IEnumerable<SceneObject> Lobby()
    {
        var uiCamera = NewCamera("UI Camera", depth: 0, "UI", "GameLayer");
        var above = NewCamera("Above UI Camera", depth: 2, "Highlighting3D");
        above.Transform.SetParent(new SceneObject("GameLobby Camera").Transform);

        var canvas = Canvases.Game(uiCamera);
        var receiving = canvas.DynamicContent3!.Plate("Receiving").Sized(150, 48).On(Anchor.LowerCenter, 0, -140);
        receiving.Spinner("Spinner").Sized(30, 30).On(Anchor.MiddleLeft, 30);
        receiving.Add<UIMessageRecvingPgs>()._textRecvingProgress = receiving.Label("Share", "", TextStyle.Amount).Fill(56, 0, 0, 0);
        return [uiCamera.Owner, NewCamera("UI Effect Camera", depth: 1, "UIEffect").Owner, above.Transform.Root.Owner, canvas.Owner];
    }

    /// <summary>All editions share the night crossing.</summary>
    [Assets]
    private static void AddLoginBackgrounds()
    {
        Catalog.MakeSelfContained(CompanyLogoControll.BackgroundBundle);
        foreach (string name in (string[])["bg", "bg-vaxo", "bg-sockpuppet"])
        {
            Catalog.AddTemplate($"{CompanyLogoControll.BackgroundBundle}/{name}", page =>
            {
                page.LoginScenery();
                page.Wordmark().On(Anchor.MiddleCenter, 0, -183);

                // Larger than the screen, since a tablet shrinks the background.
                page.Block("Night", Palette.Ink).Fill(-400).Fading((0, 1), (0.7f, 0));
            });
        }
    }

    /// <summary>A word of advice below the logo.</summary>
    private static void AddSplash(GameController controller)
    {
        var splash = Canvases.Overlay("Splash", LogoOrder + 1).Add<SplashUIControl>();
        splash.Transform.SetParent(controller.Transform, keepWorld: false);
        var lit = splash.Child("Lit").Fading((0, 1), (SmallPrintDims, 1), (SmallPrintIsGone, 0));
        var advice = lit.Label("Advice", "@Splash.Advice", TextStyle.Caption).Sized(900, 24).On(Anchor.LowerCenter, 0, -20).Centered();
        splash.Splash = advice.Owner;
        splash.Add<SplashComponent>().Splashs = [advice.Owner];
        controller._firstSplashParent = splash.Owner;
        controller._firstSplash = advice.Add<CanvasGroup>();
    }

    private static CompanyLogoControll LogoGate()
    {
        var gate = Canvases.Overlay("CompanyLogo", 0).Add<CompanyLogoControll>();
        gate.loginSpineParent = gate.Child("Background").Shown(false);

        var cover = gate.Child("Cover").Above(LogoOrder);
        var blocker = cover.Block("Blocker", Color.Clear).Solid();
        gate.loginBg = blocker.Owner;
        var logos = cover.Child("Logos").Add<CanvasGroup>();
        gate.companyLogo = logos;

        // The gate fades the whole group, from which the night is excepted.
        var splash = logos.Child("Splash");
        splash.Block("Night", Palette.Ink).Add<CanvasGroup>().IgnoresParents = true;
        var lit = splash.EmptyChild("Lit").Fading((0, 0), (LampIsLit, 1));
        gate.loginSpineAnimator = FadeOut(splash);
        lit.Glow("Light", Palette.Ember).Sized(760, 760).On(Anchor.MiddleCenter, 0, -40).Breathing(0.16f, 0.3f, 2.4f);

        // The hook is above the tallest window.
        lit.EmptyChild("Hook").On(Anchor.MiddleCenter, 0, -2000).Swaying(0.31f, 3.2f).With(hook =>
        {
            hook.Stripe("Cord", Palette.Brass.WithAlpha(0.6f)).At(-1, 0, 2, 1810);
            hook.Picture("Lantern", Sprites.Prop("lantern")).Around(0, 1800).Scaled(2).Area().Pivot = Sprites.Prop("lantern").Pivot;
        });
        lit.Wordmark().On(Anchor.MiddleCenter, 0, 70).Scaled(0.62f);
        lit.Label("Motto", "@Login.Motto", TextStyle.Name).Sized(600, 30).On(Anchor.MiddleCenter, 0, 150).Centered();

        // The maker's two lines, which an edition under another name hides.
        blocker.Transform.MoveLast();
        blocker.Fading((0, 0), (LampIsLit, 1), (SmallPrintDims, 1), (SmallPrintIsGone, 0));
        foreach ((string name, float y) in new[] { ("down1", -92f), ("down2", -68) })
            blocker.Label(name, $"@Splash.{name}", TextStyle.Caption).Sized(600, 24).On(Anchor.LowerCenter, 0, y).Centered();

        gate._privacyRightsObj = gate.Child("Consent").Above(ConsentOrder).PrivacyConsent().Shown(false).Owner;
        return gate;
    }

    /// <summary>
    /// Puts the lamp out before the night, or it would shine through the screen behind. The gate enables the animator half a second after
    /// it has begun to fade the logos.
    /// </summary>
    private static Animator FadeOut(RectTransform splash)
    {
        const string Name = "ArtRes/Loops/splash-fades-out";
        var clip = new Clip()
            .Animate<CanvasGroup>("Lit", "Alpha", Curve.Through((0, 1), (0.25f, 0)))
            .Animate<CanvasGroup>("Night", "Alpha", Curve.Through((0.2f, 1), (0.6f, 0)));
        var animator = splash.Add<Animator>();
        animator.IsEnabled = false;
        animator.Plan = Catalog.Add($"{Name}-plan", new AnimatorPlan { States = [new() { Name = "fade", Clip = Catalog.Add(Name, clip) }] });
        return animator;
    }

    private static Camera NewCamera(string name, float depth, params string[] layers)
    {
        var camera = new SceneObject(name).Add<Camera>();
        camera.Depth = depth;
        camera.Orthographic = true;
        camera.ClearMode = ClearMode.Nothing;
        camera.LayerMask = new LayerMask(layers.Sum(layer => 1 << SceneLayers.NumberOf(layer)));
        return camera;
    }
}
