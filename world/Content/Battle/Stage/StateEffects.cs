/*
 * Composes sprite animations into skeletons and registers them as templates, for the states of a
 * warrior and for two entrances. AddAll describes a state by a callback that places its sprites;
 * Add runs this callback three times, for the coming, the loop and the going, and joins the
 * results under the animation names of BattleDataSystemUtils. AddEntrance builds single animations
 * instead, timed against the moment when the figure lands. The templates only show a skeleton that
 * was built beforehand.
 */
using Engine.Graphics;
using Engine.Tweening;
using Velquin.Content.Effects;
using Velquin.Content.Figures;

namespace Velquin.Content.Battle;

/// <summary>
/// What lasts on a warrior while a buff or a shield does. Each is measured from the attach point that the table of buffs names.
/// </summary>
internal static class StateEffects
{
    /// <summary>
    /// The states draw from this one sheet, and the material in Add depends on it: the first state
    /// added gives the material its picture, and the later ones reuse it.
    /// </summary>
    private const string Sheet = "states";

    /// <summary>Seconds of coming and of going, and of one pass of the loop between. All movements of a loop fit into it evenly.</summary>
    private const float Change = 0.2f, Pass = 2.4f;

    /// <summary>From the beginning of an entrance until the figure is lowered, at the engine's speed.</summary>
    private const float EntranceWaits = 0.32f;

    /// <summary>Adds a sprite that is there for the whole of the state.</summary>
    private delegate EffectSprite Lasting(string picture, float x = 0, float y = 0, float size = 1, Opening opening = Opening.Pop);

    /// <summary>
    /// The callbacks run three times each, so they may only place sprites and must not keep
    /// anything between calls.
    /// </summary>
    [Assets]
    private static void AddAll()
    {
        Add("stun", sprite =>
        {
            sprite("stun-ring", 12, 26, 1.05f).Beats(6, 1.2f);
            // The stars start at 0, 1/3 and 2/3 of the circle. Without the float divisor all three
            // would start at 0 and cover one another.
            for (int star = 0; star < 3; star++)
                sprite("star", 12, 26, 1.1f).Circles(58, 16, 1.2f, star / 3f).Beats(16, 0.6f);
        });
        // The spark lives from 0.6 to 1.2 seconds of the pass, clear of both ends, so the seam of
        // the loop does not cut it.
        Add("freeze", sprite => sprite("ice", 2, 0, 0.92f, Opening.Rise).Stretched(1.08f, 1),
            loop: effect => effect.Add("spark", 0.6f, 1.2f, -34, -170, 1.4f).Opens(Opening.Pop).Spins(90).Fades(),
            leaving: effect => effect.Scatter("shard", 8, at: 0, 0, -100, reach: 120, spread: 300));
        Add("petrify", sprite => sprite("stone-cracks", size: 0.9f, opening: Opening.Rise),
            leaving: effect => effect.Scatter("rubble", 8, at: 0, 0, -90, reach: 120, spread: 300));
        Add("burn", sprite =>
        {
            // Flickers of 0.4, 0.3 and 0.48 seconds go 6, 8 and 5 times into a pass of 2.4, so the
            // flames are out of step but the loop still closes.
            sprite("flame", -46, 106, 0.85f).Turned(-6).Flickers(0.4f);
            sprite("flame", 38, 108, 1).Turned(5).Flickers(0.3f);
            sprite("flame", -30, 10, 0.6f).Turned(-10).Flickers(0.48f);
        }, loop: effect => Rising(effect, "flame", 0.35f, from: 40));
        Add("debt", sprite =>
        {
            sprite("fare-cord", 0, 150, 0.62f);
            foreach (var (x, y) in new[] { (-70, 144), (70, 144), (-42, 162), (42, 162), (0, 168) })
                sprite("fare", x, y, 0.6f).Beats(10, 1.2f);
            sprite("bill", 24, 30, 0.55f, Opening.Rise).Beats(6, Pass);
        });
        Add("attack", sprite => sprite("might", size: 0.8f, opening: Opening.Rise).Flickers(0.8f),
            loop: effect => Rising(effect, "rise", 0.75f, from: -40));
        Add("soul", sprite =>
        {
            sprite("soul-light", 0, -110, 2.6f, Opening.Fade).Breathes(0.08f, Pass);
            sprite("soul-tail", 0, 8, 1.1f, Opening.Fade).Beats(5, 1.2f);
        });
        Add("hudun", sprite => sprite("ward", size: 0.86f, opening: Opening.Rise).Breathes(0.02f, Pass));
    }

    /// <summary>The two effects of an entrance. They play at the engine's speed.</summary>
    [Assets]
    private static void AddEntrance()
    {
        static float At(float seconds) => seconds / SkeletalEffect.Pace;

        // The moment of landing, in seconds at the engine's speed like EntranceWaits. If the pace
        // were 2 and the entry took 1 second, it would be 0.32 + 0.5 = 0.82, and At would turn
        // that into 0.41 for the effect.
        float lands = EntranceWaits + FigureBuilder.EntrySeconds / SkeletalEffect.Pace;

        var ring = new SkeletalEffect("entrance");
        ring.Add("entry-ring", 0, At(lands + 0.55f)).Grows(0, 1, At(lands - 0.2f), At(lands + 0.05f)).Folds(At(0.3f));
        AddEntrance("EnterEffect_0", ring);

        var cord = new SkeletalEffect("entrance");
        // Negative Y is up here, as in Rising. The hook starts 560 above, drops by 140 during the
        // wait, then by EntryHeight until the landing, and is pulled up again 0.1 seconds later.
        EffectSprite hook = cord.Add("cord", 0, At(lands + 0.35f), 4, -560).Opens(Opening.Fade, At(0.2f)).Fades(At(0.15f))
            .Flies(0, 140, Ease.OutQuad, end: At(EntranceWaits))
            .Flies(0, FigureBuilder.EntryHeight, Ease.OutQuad, At(EntranceWaits), At(lands))
            .Flies(0, -420, Ease.InQuad, At(lands + 0.1f));
        // Takes its lifetime from the hook and rides on it, so the movements are written only
        // once.
        cord.Add("cord-end", hook.From, hook.To, 0, -246).Stretched(1, 5).On(hook);
        cord.Scatter("spark", 5, at: At(lands), 0, -20, reach: 150);
        AddEntrance("EnterEffect_1", cord);
    }

    private static void AddEntrance(string name, SkeletalEffect effect)
    {
        string path = $"Effects/EnterStage/{name}";
        var skeleton = Catalog.Add($"{path}-skeleton", SkeletalEffect.Joined(("zhandouchuchang", effect)));
        Catalog.AddTemplate(path, root =>
        {
            var entrance = root.Sized(0, 0).Add<EntranceEffect>();
            entrance.effect = SkeletalEffect.Show(skeleton, root.EmptyChild("Effect").Scaled(BattleDataSystemUtils.bigWarriorScales[1]));
            // The same constant shaped the timeline above, so the figure and the cord stay
            // together when it changes.
            entrance.headStart = EntranceWaits;
            root.Add<AutoDeactiveSpineParticle>().skeletonGraphic = entrance.effect;
        });
    }

    /// <param name="loop">What happens besides in each pass.</param>
    /// <param name="leaving">What the effect breaks into.</param>
    private static void Add(
        string name, Action<Lasting> sprites, Action<SkeletalEffect>? loop = null, Action<SkeletalEffect>? leaving = null)
    {
        // Only the first of the three uses the opening. The loop and the going discard it, because
        // their sprites are already in sight when they begin.
        SkeletalEffect comes = new(Sheet), stays = new(Sheet), goes = new(Sheet);
        sprites((picture, x, y, size, opening) => comes.Add(picture, 0, Change, x, y, size).Opens(opening, Change));
        sprites((picture, x, y, size, _) => stays.Add(picture, 0, Pass, x, y, size));
        sprites((picture, x, y, size, _) => goes.Add(picture, 0, Change, x, y, size).Fades(Change));
        loop?.Invoke(stays);
        leaving?.Invoke(goes);

        // The name becomes part of the path, "stun" giving "buff_stun", so renaming a state moves
        // its template.
        string path = string.Format(BattleDataSystemUtils.BuffResPath, $"buff_{name}");
        var skeleton = Catalog.Add($"{path}-skeleton", SkeletalEffect.Joined(
            (BattleDataSystemUtils.BuffAppearAniName, comes),
            (BattleDataSystemUtils.BuffContinueAniName, stays),
            (BattleDataSystemUtils.BuffDisappearAniName, goes)));

        // An effect without a textured material takes itself for damaged.
        var material = Catalog.GetOrAdd("Effects/States/material", () => new Material(Material.Default) { MainTexture = skeleton.Picture });
        Catalog.AddTemplate(path, root =>
        {
            var effect = root.Sized(0, 0).Add<BuffSpineProperty>();
            effect.mainSpine = SkeletalEffect.Show(skeleton, root);
            effect.mainSpine.Material = material;
            effect.skeletonGraphics = [effect.mainSpine];
            effect.buffAnimations = [.. skeleton.Animations.Select(animation => animation.Name)];
        });
    }

    /// <summary>Small sprites that go up, left and right by turns.</summary>
    private static void Rising(SkeletalEffect effect, string picture, float size, float from)
    {
        const float Interval = 0.5f, Life = 0.9f;
        // Makes four sprites, starting at 0, 0.5, 1 and 1.5 seconds: the fourth ends at 1.5 + 0.9
        // = 2.4, just within the pass, and a fifth would end at 2.9. The extra 0.01 keeps a
        // rounding error from dropping the fourth, and Math.Min keeps its end inside the pass.
        for (int index = 0; index * Interval + Life <= Pass + 0.01f; index++)
        {
            float start = index * Interval;
            effect.Add(picture, start, Math.Min(start + Life, Pass), index % 2 == 0 ? -62 : 62, from, size)
                .Flies(0, -130).Opens(Opening.Pop).Fades(0.3f);
        }
    }
}
