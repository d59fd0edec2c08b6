/*
 * Builds and animates the walker, the keeper, the monsters, and the raft and crane that carry the
 * walker. A look method fills the look's body, then registers clips by cue or by the state
 * entered; those with options return such a look. Heights count downwards, so a negative one
 * lifts. AddFlight sets a second, hidden crane with a rider beside the tile of the perched one,
 * and FlyingCrane writes its clips.
 */
using Engine.Animation;
using Engine.Tweening;
using Velquin.Content.Sounds;

namespace Velquin.Content.Dungeon;

// The figures, and what carries the walker.
internal static partial class ThingLooks
{
    /// <summary>The map's own time for a hop.</summary>
    public const float HopSeconds = 0.5f;

    /// <summary>How long the walker leans before he pushes, shrinks into a portal, and waits for a crane to crouch.</summary>
    public const float LeanSeconds = 0.12f, ShrinkSeconds = 0.4f, CrouchSeconds = 0.15f;

    /// <summary>
    /// The walking figure and the crane's rider share WalkerScale, so he keeps his size when one
    /// takes over from the other.
    /// </summary>
    private const float WalkerScale = 0.5f, FoeScale = 0.4f, KeeperScale = 0.52f;

    public static void Walker(Look look)
    {
        var figure = look.Body.EmptyChild("Figure");
        figure.Actor("Actor", Figure.Ferry, WalkerScale);
        look.Focus(42, -104);
        // At takes a time of the clip, not a delay: he leans until 0.12, holds until 0.42, is
        // upright at 0.57 and back in place at 0.62.
        look.On(Cue.Pushing, clip =>
        {
            clip.Turn(figure).To(12, LeanSeconds).At(LeanSeconds + 0.3f).To(0, 0.15f);
            clip.X(figure).To(22, LeanSeconds).At(LeanSeconds + 0.3f).To(0, 0.2f);
        });
        look.On(Cue.Boarding, clip => Dip(clip, figure));
        look.On(Cue.Leaving, clip =>
        {
            clip.Sound(DungeonSounds.Vanish);
            clip.Size(figure).To(0, ShrinkSeconds, Ease.InQuad);
            // Matches the height of the portal's middle in Portal, so he shrinks into the swirl;
            // change both together.
            clip.Y(figure).To(-41, ShrinkSeconds);
            clip.Turn(figure).To(70, ShrinkSeconds, Ease.InCubic);
        });
    }

    public static void Keeper(Look look)
    {
        var figure = look.Watching(look.Body.EmptyChild("Figure"));
        _ = new KeeperPuppet(figure, "Things", KeeperScale);
        look.On(Cue.Approached, clip => clip.Y(figure).Hops(-6, 0.2f));
    }

    public static Action<Look> Monster(Figure figure, uint level) => look =>
    {
        // Dying starts at 0.3, the diamonds burst at 0.7, and the actor is hidden only at 1.2,
        // which leaves the "die" motion 0.9 s to be seen.
        const float falls = 0.3f, sunk = falls + 0.9f;
        var actor = look.Watching(look.Body.Actor("Actor", figure, FoeScale, facesLeft: true));
        var tag = look.Body.Tag("Level", $"Lv.{level}", Palette.Wine, 52).On(Anchor.MiddleCenter, 0, 15);
        var diamonds = look.Body.Diamonds(12, Palette.Ghost, 0, -30);
        look.OnEntering(Thing.Done, clip =>
        {
            clip.Sound(DungeonSounds.Vanish, falls);
            clip.Perform("die", falls);
            clip.Hide(tag, falls);
            clip.Burst(diamonds, falls + 0.4f);
            clip.Hide(actor, sunk);
        });
    };

    public static void Raft(Look look)
    {
        // Bob, sway and dip each move an object of their own (Swell, the piece, the body), so they
        // add up instead of overwriting one another.
        look.Lying(depth: 10).EmptyChild("Swell").Bobbing(2, 2.4f).Piece("Things/raft").Swaying(1.5f, 2.4f, phase: 0.25f);
        look.On(Cue.Touched, clip => Dip(clip, look.Body));
    }

    public static Action<Look> PerchedCrane(bool fliesLeft) => look =>
    {
        var crane = look.Body.Scaled(1, fliesLeft).Piece("Things/crane-rest");
        look.On(Cue.Touched, clip => clip.Height(crane).To(0.78f, CrouchSeconds));
    };

    /// <summary>The map moves the object of a tile's root animator, so that lies beside the tile.</summary>
    public static void AddFlight(DungeonTile crane, bool fliesLeft, float seconds)
    {
        // The tile must already have a parent and its perched look, because both are taken here
        // without a null check.
        var carrier = crane.Transform.Parent!.EmptyChild("Flight").Scaled(FloorTemplate.UnitsOfPixel);
        carrier.Add<Canvas>();
        carrier.Add<AutoSetSortingOrderOffsetHolder>().OffsetY = FloorTemplate.BeforeAll;
        crane.StateChangeControll = carrier.Add<Animator>();
        crane.StateChangeControll.Plan = Catalog.GetOrAdd("Dungeon/Things/flight", () => new AnimatorPlan
        {
            Parameters = [new() { Name = DungeonAnimatorNames.Flying, Kind = AnimatorPlan.ParameterKind.Int }],
        });

        var flight = carrier.Add<CraneFlight>();
        flight.animator = crane.StateChangeControll;
        flight.perched = crane.GetBelow<Prop>()!;
        // The clips depend on the duration, so the name carries it in milliseconds: 1.5 s gives
        // "flight-of-1500". The direction only mirrors the body and stays out of the name.
        var look = new Look(carrier, $"flight-of-{seconds * 1000:0}");
        look.Body.Scaled(1, fliesLeft);
        flight.rider = look.Body.EmptyChild("Rider");
        flight.bird = look.Body.EmptyChild("Bird");
        FlyingCrane(look, flight.rider, flight.bird, seconds);
        flight.aloft = look.Prop.Shown(false);
    }

    private static void FlyingCrane(Look look, Transform rider, Transform bird, float seconds)
    {
        const float beat = 0.18f, cruising = -30, arc = -40, saddle = -17, late = 0.08f;
        rider.Actor("Actor", Figure.Ferry, WalkerScale).Find<Image>("Shadow").Shown(false);
        bird.Skin("Shadow", "disc").Sized(60, 14).Tinted(Palette.Ink.WithAlpha(0.4f));
        var wings = bird.EmptyChild("Wings");
        wings.Light("Light", Palette.Lamp.WithAlpha(0.4f), 0, -26, 150);
        var up = wings.Piece("Things/crane-rest");
        var down = wings.Piece("Things/crane-fly").Shown(false);
        // The pieces swap at 0.18 and 0.36. The first sinks from -5 to 0 and the second rises from
        // 0 to -5, so their heights meet at each swap and where the loop restarts.
        wings.Playing("Things/wing-beat", loops: true, motion: clip =>
        {
            clip.Swap(up, down, beat);
            clip.Swap(down, up, 2 * beat);
            clip.Y(down).At(beat).To(-5, beat, Ease.OutQuad);
            clip.Y(up).From(-5).To(0, beat);
        });

        look.On(Cue.Boarding, clip =>
        {
            clip.Sound(DungeonSounds.Kindle);
            clip.Width(wings).From(1);
            // The keys stay in order only if the flight lasts at least 0.5 s.
            clip.Size(rider).To(0.8f, 0.3f).At(seconds - 0.2f).To(1, 0.2f);
            Cross(clip.Y(wings), start: 0, cruising, seconds);
            Cross(clip.Y(rider), start: late, cruising + saddle, seconds);
        });
        look.On(Cue.Leaving, clip =>
        {
            clip.Width(wings).To(-1, beat).At(CraneFlight.HomeSeconds - beat).To(1, beat);
            Cross(clip.Y(wings), start: 0, cruising, CraneFlight.HomeSeconds);
        });

        // Rises, arcs 40 higher and lands at the end time. A late start is made up in the landing,
        // so it must stay below 0.25. For 1.5 s the wings pass -30 at 0.3, -70 at 0.775 and -30 at
        // 1.25; the rider runs 0.08 behind but also lands at 1.5. Below 0.55 s the arc takes no
        // time and the track outlasts the end.
        static void Cross(Track height, float start, float level, float end)
        {
            const float rise = 0.3f, landing = 0.25f;
            float half = Math.Max(0, end - rise - landing) / 2;
            height.At(start).To(level, rise, Ease.OutQuad).To(level + arc, half).To(level, half, Ease.InQuad)
                .To(0, landing - start, Ease.OutQuad);
        }
    }

    /// <summary>Raft and walker give way as he lands on it.</summary>
    private static void Dip(ClipBuilder clip, Component part) => clip.Y(part).At(HopSeconds).To(4, 0.15f, Ease.OutQuad).To(0, 0.4f);
}
