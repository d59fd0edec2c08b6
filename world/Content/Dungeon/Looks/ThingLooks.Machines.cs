/*
 * Dresses the machines that open a way, and what they act on: millstone and plate, gate, lever,
 * bridge, crossbow with its bolt, and thorns. Each look places its pieces below the body and then
 * registers clips, by state for what lasts and by cue for passing moments. A clip must end in the
 * pose of its state. Clips are shared by path, so whatever differs between two things of a kind,
 * such as the side they face, is put into the objects and not into the clip.
 */
using Engine.Tweening;
using Velquin.Content.Sounds;
using static Velquin.Content.Dungeon.Thing;

namespace Velquin.Content.Dungeon;

// What opens a way.
internal static partial class ThingLooks
{
    /// <summary>How long a crossbow leans back before it shoots.</summary>
    public const float AimSeconds = 0.18f;

    /// <summary>The time of a bolt for one cell, and that of the thorns to burst.</summary>
    public const float BoltStepSeconds = 0.09f, BurstSeconds = 0.8f;

    public static void Millstone(Look look)
    {
        look.Body.Piece("Things/millstone");
        look.Focus(0, -42);
        // Hidden from the start; the clip's Burst shows them and hides them again after their
        // lifetime.
        var diamonds = look.Body.Diamonds(10, Palette.Gold, 0, -12, speed: 150);
        look.OnEntering(Done, clip =>
        {
            clip.Squash(look.Body, 0);
            clip.Burst(diamonds, 0);
        });
    }

    /// <summary>The plate below the end of a millstone's lane, which shows the millstone's state.</summary>
    public static void Plate(Look look)
    {
        // Lying moves the body itself, so the pieces added to look.Body below lie flat on the cell
        // as well.
        var up = look.Lying().Piece("Things/plate-up");
        var down = look.Body.Piece("Things/plate-down").Shown(false);
        var flare = look.Body.Light("Flare", Palette.Lamp, 0, 0, 190, 130).Shown(false);
        look.OnEntering(Done, clip =>
        {
            clip.Sound(DungeonSounds.Clank);
            clip.Y(up).To(9, 0.08f);
            clip.CrossFade(up, down, 0, 0.08f);
            // Comes before FadeOut because the first call for a part decides how it looks
            // beforehand: Show means hidden, Hide means seen.
            clip.Show(flare);
            clip.FadeOut(flare, 0, 0.6f);
        });
    }

    public static void Gate(Look look)
    {
        // The diamond appears once the sparks have had RevealSeconds to arrive, and the bars move
        // 0.1 seconds later.
        const float seen = Steps.RevealSeconds, lit = seen + 0.1f, raised = -54;
        look.Body.Piece("Things/gate-shadow");
        var pool = look.Body.Light("Pool", Palette.Lamp, 0, -8, 110, 70);
        // The mask sits 36 above the foot and the bars 36 below its origin, which puts them back
        // on the foot. The mask cuts off what rises out of the gateway.
        var bars = look.Body.EmptyChild("Way", 0, -36).Sized(68, 84).Add<ClipMask>().Piece("Things/gate-bars", y: 36);
        look.Body.Piece("Things/gate-frame");
        var beam = look.Focus(0, -78);
        var glow = beam.Light("Glow", Palette.Lamp, 0, 0, 70);
        var diamond = beam.Piece("Things/gate-diamond");
        look.OnEntering(Done, clip =>
        {
            clip.FadeIn(diamond, seen, 0.1f);
            clip.Show(glow, seen);
            clip.Size(glow).From(0).At(seen).To(1.6f, 0.1f, Ease.OutQuad).To(1, 0.3f);
            clip.Sound(DungeonSounds.Clank, lit);
            clip.Y(bars).At(lit).To(raised, 0.45f);
            clip.FadeIn(pool, lit, 0.45f);
        });
        // Also what hides the diamond and the glow for the closed gate, as both are built visible.
        look.OnEntering(0, clip =>
        {
            clip.Hide(diamond);
            clip.Hide(glow);
            clip.FadeOut(pool, 0);
            // The bars fall for 0.16 seconds, which is when the clank below sounds, and then
            // bounce by 4.
            clip.Y(bars).From(raised).To(0, 0.16f, Ease.InQuad).Hops(-4, 0.12f);
            clip.Sound(DungeonSounds.Clank, 0.16f);
        });
    }

    public static void Lever(Look look)
    {
        const float seconds = 0.22f, thrown = 36, overshoot = 6;
        var axle = look.Body.EmptyChild("Axle", 0, -15);
        var glow = axle.Light("Glow", Palette.Lamp.WithAlpha(0.9f), 0, -52, 72);
        axle.Piece("Things/lever-arm");
        var left = look.Body.Piece("Things/lever-left");
        var right = look.Body.Piece("Things/lever-right");
        look.OnEntering(Done, clip =>
        {
            Throw(clip, side: 1);
            // The two bases change places halfway through the throw, at 0.11 seconds.
            clip.Swap(left, right, seconds / 2);
            clip.FadeIn(glow, seconds / 2);
        });
        look.OnEntering(0, clip =>
        {
            Throw(clip, side: -1);
            clip.Swap(right, left, seconds / 2);
            clip.FadeOut(glow, 0);
        });

        void Throw(ClipBuilder clip, int side)
        {
            clip.Sound(DungeonSounds.Clank);
            // With side 1 the arm goes from -36 to 42 in 0.22 seconds and settles at 36 in another
            // 0.1. Side -1 runs the same path mirrored.
            clip.Turn(axle).From(-side * thrown).To(side * (thrown + overshoot), seconds).To(side * thrown, 0.1f);
        }
    }

    public static void Bridge(Look look)
    {
        // The lever's throw takes 0.22 + 0.1 = 0.32 seconds, so a bridge that enters its state
        // along with the lever starts as the arm comes to rest. The right leaf follows 0.08 later.
        const float follows = 0.32f, late = 0.08f, lowering = 0.5f, raising = 0.6f;
        const float raisedTurn = -43, raisedX = 7, raisedY = 2;

        // So low that the walker's feet are on its deck.
        look.Lying(depth: 18);
        (Image Leaf, float Start)[] leaves = [(Half("Left", mirrored: false), follows), (Half("Right", mirrored: true), follows + late)];
        look.OnEntering(Done, clip =>
        {
            foreach (var (leaf, start) in leaves)
            {
                clip.Turn(leaf).From(raisedTurn).At(start).To(0, lowering, Ease.InQuad).Hops(-3, 0.16f);
                clip.X(leaf).From(raisedX).At(start).To(0, lowering, Ease.InQuad);
                clip.Y(leaf).From(raisedY).At(start).To(0, lowering, Ease.InQuad);
            }
            // At 0.82 seconds, when the left leaf touches down; the right one lands at 0.9.
            clip.Sound(DungeonSounds.Clank, follows + lowering);
        });
        // Needs no From, as the leaves are built lowered and tracks begin at the built pose.
        look.OnEntering(0, clip =>
        {
            foreach (var (leaf, start) in leaves)
            {
                clip.Turn(leaf).At(start).To(raisedTurn, raising);
                clip.X(leaf).At(start).To(raisedX, raising);
                clip.Y(leaf).At(start).To(raisedY, raising);
            }
        });

        Image Half(string name, bool mirrored)
        {
            // Mirroring the parent lets both leaves use the same turn and offsets, though they
            // move in opposite directions.
            var half = look.Body.EmptyChild(name).Scaled(1, mirrored);
            var leaf = half.Piece("Things/bridge-leaf", -47);
            half.Piece("Things/bridge-pier");
            return leaf;
        }
    }

    /// <summary>
    /// The side is set by the body's scale, outside the clip, so crossbows facing either way can
    /// share one.
    /// </summary>
    public static Action<Look> Crossbow(bool shootsLeft) => look =>
    {
        const float reloaded = AimSeconds + 1;
        var tortoise = look.Body.Scaled(1, shootsLeft).EmptyChild("Tortoise");
        var loosed = tortoise.Piece("Things/crossbow-loosed").Shown(false);
        var loaded = tortoise.Piece("Things/crossbow-loaded");
        look.On(Cue.Touched, clip =>
        {
            clip.Turn(tortoise).To(-4, AimSeconds).To(0, 0.05f, Ease.OutQuad);
            clip.X(tortoise).At(AimSeconds).To(-6, 0.05f, Ease.OutQuad).To(0, 0.3f);
            clip.Sound(DungeonSounds.Clank, AimSeconds);
            clip.Swap(loaded, loosed, AimSeconds);
            // Undoes the swap above at 1.18 seconds, so the clip ends with the crossbow loaded, as
            // it was built.
            clip.Swap(loosed, loaded, reloaded);
            clip.Squash(tortoise, reloaded);
        });
    };

    /// <summary>The template that the map copies and carries over so many cells.</summary>
    public static void AddBolt(DungeonTile crossbow, bool fliesLeft, int cells)
    {
        // When the last cell's flight begins: for 5 cells at 0.36 seconds, with the bolt gone at
        // 0.45.
        float lastCell = (cells - 1) * BoltStepSeconds;
        var bullet = crossbow.EmptyChild("Bullet").Shown(false);
        bullet.Add<Canvas>();
        var bolt = bullet.EmptyChild("Facing").Scaled(1, fliesLeft).Piece("Things/bolt", y: Look.Foot - 77);
        // The path holds the number of cells because the times depend on it, and a path's clip is
        // written only once.
        bullet.Playing($"Things/bolt-over-{cells}", clip =>
        {
            clip.Y(bolt).At(lastCell).To(40, BoltStepSeconds, Ease.InQuad);
            clip.Turn(bolt).At(lastCell).To(24, BoltStepSeconds);
            clip.Hide(bolt, lastCell + BoltStepSeconds);
        });
    }

    public static void Thorn(Look look)
    {
        const float white = 0.06f;
        var bush = look.Body.Piece("Things/thorn-whole");
        var flash = look.Body.Piece("Things/thorn-flash").Shown(false);
        var diamonds = look.Body.Diamonds(14, Palette.Ghost, 0, -30, speed: 200);
        look.On(Cue.Touched, clip => clip.Turn(bush).Swings(0.2f, 3, -3, 3, 0));
        look.On(Cue.Hit, clip =>
        {
            clip.Sound(DungeonSounds.Vanish);
            clip.Swap(bush, flash, 0);
            // The white shape swells for 0.06 seconds and gives way to the diamonds at that same
            // moment.
            clip.Size(flash).To(1.15f, white);
            clip.Hide(flash, white);
            clip.Burst(diamonds, white);
        });
    }

    /// <summary>The stumps lie below the thorns, and stay when those are gone.</summary>
    public static void Stumps(Look look)
    {
        var stumps = look.Body.Piece("Things/thorn-cleared").Shown(false);
        look.On(Cue.Hit, clip =>
        {
            clip.Show(stumps);
            // From(0) keeps the stumps flat until 0.1 seconds, though they are already shown, and
            // then they spring up.
            clip.Height(stumps).From(0).At(0.1f).To(1, 0.3f, Ease.OutBack);
        });
        // Shows the stumps at full height, without the growth that follows a hit.
        look.OnEntering(FloorThings.Gone, clip => clip.Show(stumps));
    }
}
