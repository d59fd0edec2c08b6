/*
 * Describes three skills of one fighter as chains on a clock in seconds, collected by All. Effects
 * hang on the attacker, on the foes or on the way between them, and they hand over to one another
 * at set times: flames cover the moving of the foes, and flying coins give way to scattered ones.
 * A change to one time therefore touches its neighbours in the chain.
 */
using Engine.Tweening;
using Pbdef;
using Velquin.Content.Effects;
using Velquin.Server;
using static Velquin.Content.Skills.SkillKit;
using static Velquin.ContentPacker.Sound.Instruments;

namespace Velquin.Content.Skills;

/// <summary>Ye Du fights with his lamp, and takes his fare.</summary>
internal static class FerrySkills
{
    private const string Sheet = "ferry", Star = "hit-cold";
    /// <summary>
    /// Where the lamp hangs, seen from the attacker's origin; the halos of both skills are centred
    /// on it.
    /// </summary>
    private const float LampX = 88, LampY = -200;

    public static SkillConfMetaItem[] All() =>
    [
        Missile(Skill.FerryAttack, Sheet, "soul-flame", Star, flame => flame.Turned(-90).Stretched(1.3f, 1.3f))
            .Sounds(1, mix => mix.Add(0.2f, Bell(69), 0.3f).Thump(MissileLands, 50), peak: 0.2f).Ends(0.68f),
        GuidingLight(), TheFare(),
    ];

    /// <summary>
    /// Foes are drawn together at 0.34 and let go at 0.98. The two hiding flames get the same
    /// times, as they must cover both jumps. The hit waits until 1.02, when the foes are back.
    /// </summary>
    private static SkillConfMetaItem GuidingLight() => new SkillTimeline(Skill.GuidingLight, Sheet)
        .Darkens(until: 0.98f).Performs(Gesture.Invoke, blowAt: 0.32f).Gathers(0.34f, 0.98f)
        .OnEach(effect => HidingFlame(effect, 0.34f)).OnEach(effect => HidingFlame(effect, 0.98f))
        .AtAttacker(effect => effect.Add("halo", 0.05f, 1.3f, LampX, LampY).Opens(Opening.Pop, 0.3f).Spins(50).Fades())
        .Shoots(inTurn: true, draw: effect =>
        {
            // The foes are gathered at one point by now, so one stream serves them all.
            const float Span = 450;
            effect.Add("stream", 0.36f, 0.98f, -Span, -95, 1.2f).Opens(Opening.Unroll, 0.25f).Fades(0.15f);
            for (int index = 0; index < 3; index++)
            {
                // Flames leave at 0.38, 0.46 and 0.54 and live 0.44 each, so the last arrives at
                // 0.98, just as the stream ends.
                float leaves = 0.38f + 0.08f * index;
                EffectSprite flame = effect.Add(index == 0 ? "soul-flame" : "cold-flame", leaves, leaves + 0.44f, 0, -14, 0.68f).Flickers();
                // The flame rides on its boat and has no flight of its own; the boat takes over
                // its times so that neither outlives the other. It goes from x -20 to -440, nearly
                // the whole length of the stream.
                flame.On(effect.Add("boat", flame.From, flame.To, -20, -50, 1.2f).Flies(30 - Span, -55, Ease.InOutSine).Arcs(55)
                    .Beats(10, 0.5f).Opens(Opening.Pop, 0.1f).Fades(0.1f));
            }
            effect.Spans(Span);
        })
        .Hits(1.02f, Star)
        .Sounds(2.4f, mix => mix.Add(0.05f, Bell(57), 0.6f).Add(0.3f, Wind(0.8f, 1300, 350), 1.2f)
            .Run(0.48f, Bell, "B5 . F#5 . D5", 0.25f, 0.07f).Thump(1.02f, 45))
        .Ends(1.35f);

    private static SkillConfMetaItem TheFare() => new SkillTimeline(Skill.TheFare, Sheet)
        .Performs(Gesture.Strike, blowAt: 0.25f)
        .AtAttacker(effect => effect.Add("halo", 0.05f, 0.7f, LampX, LampY, 0.7f).Opens(Opening.Pop).Spins(40).Fades())
        .Shoots(effect =>
        {
            // The first coin keeps to the origin. The others fall behind it, each on a lower arc, and catch up at the end.
            const float Leaves = 0.24f, Lands = 0.68f, Midway = (Leaves + Lands) / 2;
            for (int coin = 0; coin < 7; coin++)
            {
                // The lag is taken away before Midway and given back after it, so the coins meet
                // at one point at 0.68. The last one lags by 276 and its arc is 260 - 5 * 36 = 80
                // high.
                float lag = 46 * coin;
                effect.Add("fare", Leaves, Lands, 30, -80, 1.35f).Flies(-30, 110).Arcs(260 - 5 * coin * coin)
                    .Flies(-lag, 0, Ease.InOutSine, end: Midway).Flies(lag, 0, Ease.InQuad, start: Midway)
                    .Flips(0.2f + 0.02f * coin).Opens(Opening.Pop, 0.08f);
            }
            effect.Travels(Leaves, Lands);
        })
        .OnEach(effect =>
        {
            // These start 0.01 before the flying coins end, so there is no gap. They spread to x
            // of -100 to 100, and the square lifts the outer ones: they end at y -88, the middle
            // one at -60.
            for (int coin = -2; coin <= 2; coin++)
                effect.Add("fare", 0.67f, 1.15f, 0, -70).Flies(50 * coin, 10 - 7 * coin * coin, Ease.OutBack, end: 0.85f)
                    .Flips(0.3f).Fades();
            // Falls from -420 to -270 and arrives at 0.85, together with the hit and its sound.
            effect.Add("bill", 0.68f, 1.15f, 0, -420, 1.1f)
                .Flies(0, 150, Ease.InQuad, end: 0.85f).Beats(6, 0.5f).Opens(Opening.Fade, 0.08f).Fades();
        })
        .Hits(0.85f, Star)
        .Sounds(1.9f, mix => mix.Run(0.24f, Bell, "D6 E6 A6 F#6 B6 A6 E6", 0.25f, 0.06f).Thump(0.85f, 50).Add(0.85f, Bell(59), 0.5f))
        .Ends(1.15f);

    /// <summary>A flame that is highest at that moment, and hides a foe's going or coming.</summary>
    private static void HidingFlame(SkeletalEffect effect, float at) =>
        effect.Add("cold-flame", at - 0.1f, at + 0.25f, 0, 10, 2.7f).Opens(Opening.Rise, 0.1f).Folds();
}
