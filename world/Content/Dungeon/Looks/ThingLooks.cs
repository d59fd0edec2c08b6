/*
 * Builds the lamp, chest, spring, shrine, portal and signpost, and the clips that change them.
 * Apart from the signpost, each method creates the pieces of both states at once, hides those of
 * the done state, and registers one clip for entering Done that swaps or fades between them. The
 * signpost has a single piece and only answers a touch. Times within a clip count from its start,
 * so steps that belong together share a constant.
 */
using Engine.Tweening;
using Velquin.Content.Sounds;
using static Velquin.Content.Dungeon.Thing;

namespace Velquin.Content.Dungeon;

/// <summary>How the things of a floor look and move. This file has those that the walker finds.</summary>
internal static partial class ThingLooks
{
    /// <summary>How long the walker's spark flies to a lamp.</summary>
    public const float KindleSeconds = 0.25f;

    /// <summary>How long a signpost rocks before it is read.</summary>
    public const float RockSeconds = 0.35f;

    public static void Lamp(Look look)
    {
        // Nothing shows before the spark has arrived at 0.25, so every step is offset by this.
        const float lit = KindleSeconds;
        var pool = look.Body.Light("Pool", Palette.Lamp, 6, -2, 110, 50).Shown(false);
        look.Body.Piece("Things/lamp-post");
        var glow = look.Focus(15, -61).Light("Glow", Palette.Gold.WithAlpha(0.85f), 0, 0, 140).Shown(false);
        var diamonds = look.Body.Diamonds(8, Palette.Lamp, 15, -61);
        // The hook is the point the lantern hangs from. The clip turns the hook while the lantern
        // sways by itself, so the two movements add up.
        var hook = look.Body.EmptyChild("Hook", 15, -79);
        var dark = hook.Piece("Things/lantern-dark");
        var lantern = hook.Piece("Things/lantern-lit").Swaying(3, 3.2f).Shown(false);
        var sparkle = look.Body.Piece("Things/sparkle", 39, -74).Shown(false);
        look.OnEntering(Done, clip =>
        {
            clip.Sound(DungeonSounds.Kindle, lit);
            clip.CrossFade(dark, lantern, lit, 0.12f);
            // Kicked to -12 by 0.37, it then takes three equal legs of about 0.23 s through 7 and
            // -3, and hangs straight at 1.05.
            clip.Turn(hook).At(lit).To(-12, 0.12f, Ease.OutQuad).Swings(0.68f, 7, -3, 0);
            clip.Show(glow, lit);
            // The glow stays at size 0 until 0.25, overshoots to 1.2 at 0.47 and settles at 0.65,
            // just when the sparkle begins to fade in.
            clip.Size(glow).From(0).At(lit).To(1.2f, 0.22f, Ease.OutQuad).To(1, 0.18f);
            clip.FadeIn(pool, lit, 0.4f);
            clip.FadeIn(sparkle, lit + 0.4f);
            clip.Burst(diamonds, lit);
        });
    }

    public static void Chest(Look look)
    {
        // The lid opens at 0.29, the top of the hop, which runs from 0.2 to 0.38; the squash
        // follows on landing. Both pieces hang in the box, so the swap does not break the
        // movement.
        const float rattled = 0.2f, hop = 0.18f, opened = rattled + hop / 2;
        var box = look.Body.EmptyChild("Box");
        var shut = box.Piece("Things/chest-shut");
        var open = box.Piece("Things/chest-open").Shown(false);
        var diamonds = look.Focus(0, -40).Diamonds(12, Palette.Gold, 0, 0, speed: 150);
        look.OnEntering(Done, clip =>
        {
            clip.Sound(DungeonSounds.Clank);
            clip.Turn(box).Swings(rattled, 4, -4, 4, -4, 0);
            clip.Y(box).At(rattled).Hops(-8, hop);
            clip.Swap(shut, open, opened);
            clip.Burst(diamonds, opened);
            clip.Squash(box, rattled + hop);
        });
    }

    public static void Spring(Look look)
    {
        // The clip scales the halo while the light inside it breathes, so neither disturbs the
        // other. The halo reaches size 0 at 0.8, as the water finishes fading, and is hidden then.
        var halo = look.Focus(0, -30).EmptyChild("Halo");
        halo.Light("Light", Palette.Mint, 0, 0, 170).Breathing(0.35f, 0.6f, 2.4f);
        var empty = look.Body.Piece("Things/spring-empty").Shown(false);
        var full = look.Body.Piece("Things/spring-full");
        look.OnEntering(Done, clip =>
        {
            clip.Sound(DungeonSounds.Kindle);
            clip.Squash(look.Body, 0);
            clip.CrossFade(full, empty, 0.2f, 0.6f);
            clip.Size(halo).To(1.3f, 0.2f, Ease.OutQuad).To(0, 0.6f);
            clip.Hide(halo, 0.8f);
        });
    }

    public static void Shrine(Look look)
    {
        const float seconds = 0.3f;
        var glow = look.Body.Light("Glow", Palette.Lamp.WithAlpha(0.8f), 0, -46, 148);
        var ready = look.Body.Piece("Things/shrine-ready");
        var spent = look.Body.Piece("Things/shrine-spent").Shown(false);
        var row = look.Focus(0, -67).EmptyChild("Charms");
        // Index 0 holds charm 1. Their places are -17.5, 0 and 17.5, and the phases 1/8, 2/8 and
        // 3/8 keep them from swaying in step.
        Image[] charms = [Charm(1), Charm(2), Charm(3)];
        look.Prop.Add<ShrineCharms>().charms = charms;
        look.OnEntering(Done, clip =>
        {
            clip.Sound(DungeonSounds.Kindle);
            clip.CrossFade(ready, spent, 0, seconds);
            clip.FadeOut(glow, 0, seconds);
            // The row sinks as a whole while each charm fades by itself; it is hidden once both
            // have ended.
            clip.Y(row).To(20, seconds, Ease.InQuad);
            clip.Hide(row, seconds);
            Array.ForEach(charms, charm => clip.Alpha(charm).To(0, seconds, Ease.InQuad));
        });

        Image Charm(int number) => row.Piece($"Things/charm-{number}", (number - 2) * 17.5f).Swaying(5, 2.4f, phase: number / 8f);
    }

    public static void Portal(Look look)
    {
        // The wait is 0.7 + 0.8 - 0.1 = 1.4 s, so that the portal wakes when the camera has all
        // but come from the cause. The swirl is full at 2.0.
        const float seen = Steps.RevealSeconds, waking = 0.6f;
        var dark = look.Body.Piece("Things/portal-dark");
        var lit = look.Body.Piece("Things/portal-lit").Shown(false);
        var middle = look.Focus(0, -41);
        var swirl = middle.EmptyChild("Swirl").Shown(false);
        swirl.Piece("Things/swirl").Spinning(6);
        var diamonds = middle.Diamonds(14, Palette.Lilac, 0, 0, speed: 170);
        look.OnEntering(Done, clip =>
        {
            clip.Sound(DungeonSounds.Wake, seen);
            clip.CrossFade(dark, lit, seen, waking / 2);
            clip.Squash(look.Body, seen);
            clip.Show(swirl, seen);
            clip.Size(swirl).From(0).At(seen).To(1, waking, Ease.OutBack);
            clip.Burst(diamonds, seen + 0.1f);
        });
    }

    public static void Signpost(Look look)
    {
        var post = look.Body.Piece("Things/signpost");
        // The last value is 0, so the post ends upright and can be rocked again at the next touch.
        look.On(Cue.Touched, clip => clip.Turn(post).Swings(RockSeconds, 6, -4, 0));
    }
}
