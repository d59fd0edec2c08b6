/*
 * Describes three skills of one fighter, each as a chain that ends in the SkillConfMetaItem
 * collected by All. The steps of a chain share one clock in seconds, so an arrow's landing, its
 * hit and its sound agree because they are given the same time. Whoever moves one of them must
 * move the others too.
 */
using Pbdef;
using Velquin.Content.Effects;
using Velquin.Server;
using static Velquin.Content.Skills.SkillKit;
using static Velquin.ContentPacker.Sound.Instruments;

namespace Velquin.Content.Skills;

/// <summary>Cang Jiao fights with arrows, and with the ridge and the stag of his woods.</summary>
internal static class ArcherSkills
{
    private const string Sheet = "archer", Star = "hit-leaf";
    /// <summary>
    /// The drawn arc and the flying arrow share these, so that the arrow follows the line; the
    /// leaves burst at its top, half the span back and the full height up, as y grows downwards.
    /// </summary>
    private const float ArcSpan = 900, ArcHeight = 380;

    public static SkillConfMetaItem[] All() =>
    [
        Missile(Skill.ArcherAttack, Sheet, "arrow", Star, arrow => arrow.Stretched(0.9f, 1.1f))
            .Sounds(1, mix => mix.Add(0.2f, Zither(57), 0.5f).Thump(MissileLands, 55), peak: 0.2f).Ends(0.68f),
        OverTheRidge(), StagsStep(),
    ];

    private static SkillConfMetaItem OverTheRidge() => new SkillTimeline(Skill.OverTheRidge, Sheet)
        .Darkens(until: 1.12f).Performs(Gesture.Strike, blowAt: 0.35f).Zooms(0.1f, 0.8f, 0.94f).Zooms(0.9f, 1.15f, 1)
        .At(EnumTarget.CenterOfAlly, underfoot: true, draw: effect =>
            effect.Add("ridge", 0, 1.15f, 0, 0, 1.5f).Opens(Opening.Rise, 0.35f).Folds())
        .OnEach(underfoot: true, draw: effect =>
            effect.Add("aim", 0.05f, 1, size: 1.2f).Stretched(1, 0.32f).Grows(2, 1, end: 0.4f).Opens(Opening.Fade).Fades())
        .Shoots(effect =>
        {
            effect.Add("arc", 0.35f, 1, -ArcSpan, 0, 2).Grows(0.1f, 1, end: 0.8f).Opens(Opening.Fade, 0.15f).Fades(0.25f);
            effect.Scatter("leaf", 5, at: 0.58f, -ArcSpan / 2, -ArcHeight, reach: 140, towards: 100);
            effect.Spans(ArcSpan);
        })
        .Shoots(effect =>
        {
            // Turned to -55 and spun by 110, the arrow climbs at first and points down at 55 when
            // it lands at 0.85. It stays until 0.92 just for its fade of 0.07.
            effect.Add("arrow", 0.35f, 0.92f, size: 1.15f).Arcs(ArcHeight, end: 0.85f).Turned(-55).Spins(110, end: 0.85f).Fades(0.07f);
            effect.Scatter("leaf", 7, at: 0.85f, 0, 0, reach: 190, spread: 260);
            effect.Travels(0.35f, 0.85f);
        })
        .Hits(0.85f, Star).Shakes(0.85f, 4, 0.12f)
        .Sounds(1.8f, mix => mix.Add(0.35f, Zither(50), 0.7f).Add(0.36f, Flute(86, 0.5f), 0.25f).Thump(0.85f, 45))
        .Ends(1.22f);

    private static SkillConfMetaItem StagsStep()
    {
        // Both the arrows and the hits take their landing times from here, so they cannot drift
        // apart. The two hits of 50 add up to 100.
        const float First = 0.36f, Second = 0.57f;
        return new SkillTimeline(Skill.StagsStep, Sheet).Performs(Gesture.TwoStrikes, blowAt: 0.2f)
            .AtAttacker(effect =>
            {
                effect.Add("hoof", 0.02f, 0.6f, size: 1.2f).Opens(Opening.Pop, 0.1f).Fades();
                effect.Throws(50, 0.04f, 0.56f);
            })
            .At(EnumTarget.CenterOfAlly, effect =>
            {
                // Prints appear at 0.15, 0.29 and 0.43, at x of -170, -20 and 130; the middle one
                // is 20 lower, like the track of two feet.
                for (int print = 0; print < 3; print++)
                    effect.Add("hoof", 0.15f + 0.14f * print, 0.9f, -170 + 150 * print, print % 2 * 20, 1.2f)
                        .Opens(Opening.Pop, 0.1f).Fades();
                // It leaps from x -260 to 300, and its tilt goes from -14 to 14, nose up to nose
                // down.
                effect.Add("stag", 0.05f, 0.9f, -260, -290, 1.3f)
                    .Flies(560, 0).Arcs(110).Turned(-14).Spins(28).Opens(Opening.Pop).Fades(0.15f);
                effect.Scatter("leaf", 9, at: 0.76f, 260, -320, reach: 200, towards: 0, spread: 300);
            })
            .Shoots(effect => Arrow(effect, First), inTurn: true).Hits(First, Star, 50, inTurn: true)
            .Shoots(effect => Arrow(effect, Second), inTurn: true).Hits(Second, Star, 50, inTurn: true)
            .Sounds(1.4f, mix => mix.Run(0.12f, Wood, "A4 . D5 . E5", 0.5f, 0.07f).Add(0.2f, Zither(62), 0.4f)
                .Thump(First, 55).Thump(Second, 52))
            .Ends(1);
    }

    private static void Arrow(SkeletalEffect effect, float lands)
    {
        // The first arrow leaves at 0.36 - 0.16 = 0.2, just when the gesture's first blow falls;
        // the second leaves at 0.41, close to the second blow a fifth of a second later.
        float leaves = lands - 0.16f;
        effect.Add("streak", leaves, lands + 0.06f, -100).Opens(Opening.Unroll, 0.08f).Fades(0.06f);
        effect.Add("arrow", leaves, lands + 0.06f).Fades(0.06f);
        effect.Travels(leaves, lands);
    }
}
