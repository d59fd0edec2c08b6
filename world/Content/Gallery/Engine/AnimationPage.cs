/*
 * Builds a bouncing ball that a single clip moves, and a lantern that an animator swings by a plan
 * of three states. Bounce and Plan make the assets, and Page adds them to the catalog and hands
 * them to the players. Tracks find their targets by the names of the children, Ball and Lantern,
 * so those names must agree. One AnimationDemo, on the object that plays the clip, receives its
 * calls and works both players for the knobs.
 */
using Engine.Animation;
using static Engine.Animation.AnimatorPlan;

namespace Velquin.Content.Gallery;

/// <summary>A clip with tracks of every kind, and an animator with a trigger and a flag.</summary>
internal static class AnimationPage
{
    private const string Folder = "Gallery/Animation/";

    [Page(Chapter.Engine, "Animation",
        "Clips move any number, swap sprites and call methods. An animator chooses between clips by its plan.")]
    private static void Page(RectTransform page)
    {
        var player = page.Card("Clip", 0, 0, columns: 3).Add<ClipPlayer>();
        player.Stripe("Ground", Palette.Brass).Sized(640, 2).On(Anchor.MiddleCenter, 0, 70);
        player.Icon("Ball", "coin", 72);
        player.Clips = [Catalog.Add(Folder + "Bounce", Bounce())];
        player.PlaysWhenEnabled = "Bounce";

        var animator = page.Card("Animator", 0, 1, columns: 3).Add<Animator>();
        animator.Icon("Lantern", "lantern", 110);
        animator.Plan = Catalog.Add(Folder + "Plan", Plan());

        var demo = player.Add<AnimationDemo>();
        demo.Animator = animator;
        demo.State = animator.Area().Note("");
        demo.Calls = player.Area().Note("");
        var knobs = page.Knobs();
        knobs.Dial("Speed", 0, 3, 1).Drives(both => both.Speed, demo);
        knobs.Push("Trigger \"Hop\"", ButtonKind.Lit).Calls(demo, nameof(demo.Hop));
        knobs.Flag("Flag \"Windy\"").Drives(weather => weather.IsWindy, demo);
    }

    private static Clip Bounce()
    {
        float[] landings = [0, 1, 2, 3, 4];
        // Each landing is left at a slope of 480 and reached at -480. Half a second later the ball
        // is at -32 + 480 / 8 + 480 / 8 = 88, so each bounce is 120 high.
        var arcs = new Curve(landings.Select(time => new CurveKey(time, -32, -480, 480)));
        var clip = new Clip { Loops = true }
            .Animate<RectTransform>("Ball", "AnchoredPosition.X", Curve.Through((0, -280), (2, 280), (4, -280)))
            .Animate<RectTransform>("Ball", "AnchoredPosition.Y", arcs)
            .Animate<Transform>("Ball", "LocalEulerAngles.Z", Curve.Through((0, 0), (2, -720), (4, 0)));
        // The value of a key is an index into Sprites. The remainder gives 0, 1, 2, 3, 0, so the
        // clip ends on the picture it starts with and the loop has no jump.
        clip.Tracks.Add(new()
        {
            Path = "Ball", Type = typeof(Image).FullName!, Member = nameof(Image.Sprite),
            Keys = new Curve(landings.Select(time => new CurveKey(time, time % 4))),
            Sprites = [.. "coin gem peach dice".Split(' ').Select(Sprites.Icon)],
        });
        // The landing at 0 is left out because, in a loop, it is the same one as at 4 and would be
        // reported twice.
        return landings[1..].Aggregate(clip, (_, time) => clip.Call(time, nameof(AnimationDemo.Landed)));
    }

    /// <summary>
    /// A hop ends in Calm even when it is windy: Hopping has that one way out, at the end of its
    /// clip, and from Calm the flag then leads on to Storm. Storm also finishes its swing before it
    /// calms down, so the lantern is upright when the state changes.
    /// </summary>
    private static AnimatorPlan Plan() => new()
    {
        Parameters = [new() { Name = "Hop", Kind = ParameterKind.Trigger }, new() { Name = "Windy", Kind = ParameterKind.Bool }],
        DefaultState = "Calm",
        States = [Swing("Calm", 3, 3.2f), Swing("Storm", 28, 0.9f), Swing("Hopping", 0, 0.6f, height: 60)],
        Transitions =
        [
            new() { To = "Hopping", Conditions = [new() { Parameter = "Hop" }] },
            new() { From = "Hopping", To = "Calm", ExitTime = 1 },
            new() { From = "Calm", To = "Storm", Conditions = [new() { Parameter = "Windy" }] },
            new() { From = "Storm", To = "Calm", ExitTime = 1, Conditions = [new() { Parameter = "Windy", Test = Test.IsNotSet }] },
        ],
    };

    /// <summary>
    /// Every state animates both the angle and the height, if only at 0, so that none leaves the
    /// lantern where another put it. Storm reaches 28 degrees at 0.225 s, -28 at 0.675 s and 0 at
    /// 0.9 s. A height marks a hop, which plays once; the rest loop.
    /// </summary>
    private static State Swing(string name, float degrees, float seconds, float height = 0)
    {
        var turn = Curve.Through((0, 0), (seconds / 4, degrees), (seconds * 3 / 4, -degrees), (seconds, 0));
        var clip = new Clip()
            .Animate<Transform>("Lantern", "LocalEulerAngles.Z", turn)
            .Animate<RectTransform>("Lantern", "AnchoredPosition.Y", Curve.Through((0, 0), (seconds / 2, height), (seconds, 0)));
        return new State { Name = name, Clip = Catalog.Add(Folder + name, clip), Loops = height == 0 };
    }
}
