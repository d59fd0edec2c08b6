/*
 * Builds the two covers shown during a load, and the burst of light at a click. The clouds are run
 * by an animator whose states, triggers and transitions share the same names, with clips made by
 * Drift. The loading page shows the ferry figure under other animation names, and the spark plays
 * a single clip when enabled. Clouds and spark both report their end by a call, placed at the last
 * moment of the clip, to the CommonAniationComplete on the same object.
 */
using Engine.Animation;
using Engine.Graphics;
using Engine.Skeletons;
using Velquin.Content.Figures;

namespace Velquin.Content;

/// <summary>The clouds and the page that cover a load, and the spark that answers a click.</summary>
internal static class LoadingScreens
{
    /// <summary>
    /// Also the path by which StartScenes fetches the effect for the game controller.
    /// </summary>
    public const string ClickEffect = "Effects/Click/Spark";

    /// <summary>
    /// Clips call the method by this name; nameof keeps the two together if it is renamed.
    /// </summary>
    private const string Finished = nameof(CommonAniationComplete.OnAniationEnd);

    // Where the middle of a cloud bank lies, from the middle of the screen.
    private const float Shut = 430;
    /// <summary>
    /// The banks start out here. Drift moves them between this distance and Shut, left and right
    /// with opposite signs.
    /// </summary>
    private const float Away = 1480;

    [Template(GameLoadingControll.RESPATH)]
    private static void Clouds(RectTransform page)
    {
        page.Block("Dusk", Palette.Night.WithAlpha(0)).Solid();
        var bank = Catalog.Get<Sprite>("Effects/LoadingFog/cloud-bank");
        // Exactly the width of both banks when shut: their middles are 2 × 430 apart, and half a
        // bank sticks out on either side.
        var banks = page.Child("Banks").Sized(2 * Shut + bank.Rect.Width, Catalog.Screen.Y).Add<FullScreenScaler>();
        banks.Picture("Right", bank).On(Anchor.MiddleCenter, Away).Scaled(1, mirrored: true);
        banks.Picture("Left", bank).On(Anchor.MiddleCenter, -Away);
        // The lantern is a group, so that one alpha, driven by the clips, shows or hides light and
        // lamp together. It begins at zero.
        page.EmptyChild("Lantern").Add<CanvasGroup>().With(lantern =>
        {
            lantern.Alpha = 0;
            lantern.Glow("Light", Palette.Lamp).Sized(760, 760).Breathing(0.6f, 0.9f, 1.2f);
            lantern.Picture("Lamp", Sprites.Prop("lantern")).Scaled(1.8f).Swaying(5, 1.6f);
        });

        // Firing a trigger leads to the state of the same name. Only APPEAR and DISAPPEAR have
        // clips and hence report an end; "away" and IDLE have none.
        page.Add<CommonAniationComplete>().Add<Animator>().Plan = Catalog.Add("Effects/LoadingFog/plan", new AnimatorPlan
        {
            Parameters = [.. Triggers.Select(trigger => new AnimatorPlan.Parameter { Name = trigger })],
            States =
            [
                new() { Name = "away" },
                new() { Name = GameLoadingControll.APPEAR, Clip = Drift("closing", from: 0, to: 1, 0.55f) },
                new() { Name = GameLoadingControll.IDLE },
                new() { Name = GameLoadingControll.DISAPPEAR, Clip = Drift("opening", from: 1, to: 0, 0.7f) },
            ],
            Transitions = [.. Triggers.Select(to => new AnimatorPlan.Transition { To = to, Conditions = [new() { Parameter = to }] })],
        });
    }

    [Template(LoadingPage.TemplatePath)]
    private static void Page(RectTransform page)
    {
        page.Add<GlobalCanvasLayout>();
        page.Block("Night", Palette.Night).Solid();
        page.Glow("Light", Palette.Lamp.WithAlpha(0.35f)).Sized(620, 620);
        page.Label("progress", "", TextStyle.Amount with { Size = 26 }).Sized(200, 36).On(Anchor.MiddleCenter, 0, 170).Centered();

        var ferry = FigureBuilder.SkeletonOf(Figure.Ferry);
        var figure = page.Skeleton("Figure", Figure.Ferry).On(Anchor.MiddleCenter, 0, 120).Scaled(0.7f);
        // The data set next knows only "chuchang" and "loop", so no start animation under a ferry
        // name may remain.
        figure.StartAnimation = null;
        // Takes picture, bones, slots and skins from the ferry and replaces only the list of
        // animations. If the ferry lost "appear" or "idle", Renamed would fail on null while this
        // page is built.
        figure.Data = Catalog.Add("Preload/Common/LoadingFigure", new SkeletonData
        {
            Picture = ferry.Picture, Bones = ferry.Bones, Slots = ferry.Slots, Skins = ferry.Skins,
            Animations = [Renamed(ferry.FindAnimation("appear")!, "chuchang"), Renamed(ferry.FindAnimation("idle")!, "loop")],
        });
        figure.Add<LoadingAnimation>();
    }

    [Template(ClickEffect)]
    private static void Spark(RectTransform spark)
    {
        // Has no size and takes no input, so clicks pass through it although it is drawn at the
        // highest order a short can hold.
        spark.Sized(0, 0).Above(short.MaxValue, takesInput: false);
        var rays = spark.Child("Rays").Add<CanvasGroup>();
        rays.Glow("Light", Palette.Lamp.WithAlpha(0.7f)).Sized(70, 70);
        for (int ray = 0; ray < 6; ray++)
        {
            // Spreads six diamonds 60 degrees apart on a circle of radius 32. Ray 0 lies at (0,
            // 32), ray 1 at about (27.7, 16).
            var (sin, cos) = MathF.SinCos(ray * MathF.Tau / 6);
            rays.Picture("Diamond", Sprites.Widget("diamond")).Sized(7, 7).On(Anchor.MiddleCenter, 32 * sin, 32 * cos).Tinted(Palette.Glow);
        }

        var growth = new Curve(new CurveKey(0, 0.3f, 0, 5), new CurveKey(0.36f, 1));
        // The rays grow from 0.3 to full size in 0.36 seconds. They stay opaque for the first
        // 0.12, then fade to nothing just as the end is reported. The three times of 0.36 belong
        // together.
        var clip = Catalog.Add("Effects/Click/burst", new Clip()
            .Animate<Transform>("Rays", "LocalScale.X", growth).Animate<Transform>("Rays", "LocalScale.Y", growth)
            .Animate<CanvasGroup>("Rays", "Alpha", Curve.Through((0, 1), (0.12f, 1), (0.36f, 0))).Call(0.36f, Finished));
        spark.Add<CommonAniationComplete>().Add<ClipPlayer>().With(player => (player.Clips, player.PlaysWhenEnabled) = ([clip], clip.Name));
    }

    /// <summary>
    /// Used for both parameters and transitions above. A name added here needs a state of the same
    /// name in the plan.
    /// </summary>
    private static string[] Triggers => [GameLoadingControll.APPEAR, GameLoadingControll.IDLE, GameLoadingControll.DISAPPEAR];

    /// <param name="from">How far the clouds are shut, from 0 to 1.</param>
    private static Clip Drift(string name, float from, float to, float seconds)
    {
        // Turns the shares from and to into real values. For "closing", the left bank goes from
        // -1480 to -430 in 0.55 seconds. Dusk starts at -1 and is below zero for the first half;
        // the lantern starts at -3 and so shows up later still. When opening, it is the first to
        // go.
        Curve Between(float away, float shut) => Curve.Through((0, float.Lerp(away, shut, from)), (seconds, float.Lerp(away, shut, to)));
        return Catalog.Add($"Effects/LoadingFog/{name}", new Clip()
            .Animate<RectTransform>("Banks/Left", "AnchoredPosition.X", Between(-Away, -Shut))
            .Animate<RectTransform>("Banks/Right", "AnchoredPosition.X", Between(Away, Shut))
            .Animate<Graphic>("Dusk", "Color.A", Between(-1, 1))
            .Animate<CanvasGroup>("Lantern", "Alpha", Between(-3, 1))
            .Call(seconds, Finished));
    }

    /// <summary>
    /// Makes a new animation that shares the bone and slot data of the old one, so the ferry itself
    /// keeps its names.
    /// </summary>
    private static SkeletonAnimation Renamed(SkeletonAnimation motion, string name) =>
        new() { Name = name, Length = motion.Length, Bones = motion.Bones, Slots = motion.Slots };
}
