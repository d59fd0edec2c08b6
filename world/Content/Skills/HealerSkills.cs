/*
 * Builds the healer's three skills as timelines: a missile attack, a rain over the healer's own
 * side and a drop of dew for one target. All runs each chain of calls to its last, Ends, which
 * checks the timeline, adds the package to the catalog and answers the list entry. The two healing
 * skills have no hits, so Helps sets the moment of their outcome and Upon attaches Blossoms to it.
 */
using Engine.Tweening;
using Pbdef;
using Velquin.Content.Effects;
using Velquin.Server;
using static Velquin.Content.Skills.SkillKit;
using static Velquin.ContentPacker.Sound.Instruments;

namespace Velquin.Content.Skills;

/// <summary>Yun Chang keeps rain and dew.</summary>
internal static class HealerSkills
{
    private const string Sheet = "healer";

    public static SkillConfMetaItem[] All() =>
    [
        Missile(Skill.HealerAttack, Sheet, "dew", "splash", drop => drop.Turned(-90).Stretched(0.75f, 0.95f))
            .Sounds(1, mix => mix.Add(0.2f, Bell(86), 0.2f).Thump(MissileLands, 57), peak: 0.2f).Ends(0.68f),
        KeptRain(), MorningDew(),
    ];

    private static SkillConfMetaItem KeptRain() => new SkillTimeline(Skill.KeptRain, Sheet)
        .Darkens(until: 1.25f).Performs(Gesture.Invoke, blowAt: 0.32f)
        .At(EnumTarget.CenterOfMine, effect =>
        {
            const int Drops = 40;
            effect.Add("veil", 0.42f, 1.35f, 0, -330, 1.45f).Opens(Opening.Fade).Fades(0.3f);
            for (int drop = 0; drop < Drops; drop++)
            {
                // 17 and 40 share no divisor, so the forty drops get forty different delays, and
                // neighbours fall well apart: drop 1 at 0.68 s, drop 2 at 0.92, drop 3 at 0.60.
                // The latest starts at 0.99 and is gone by 1.35, when the skill ends.
                float falls = 0.45f + 0.55f * (drop * 17 % Drops) / Drops;
                effect.Add("rain", falls, falls + 0.36f, -360 + 720f * drop / Drops, -280).Flies(0, 340 + drop % 4 * 30).Fades(0.08f);
            }
            effect.Add("canopy", 0.2f, 1.4f, 0, -480, 1.4f).Opens(Opening.Unroll, 0.3f).Opens(Opening.Fade, 0.1f).Folds();
        })
        .OnEach(effect => Ripple(effect, 0.72f, 1), underfoot: true)
        .Helps(0.78f).Upon(NormalInstanceActionId.ClientActionId_HpDelta, Blossoms)
        .Sounds(2.4f, mix => mix.Add(0.2f, Wind(0.3f, 400, 1200)).Add(0.4f, Wind(1.1f, 3200, 2600), 0.4f)
            .Run(0.48f, Bell, "A6 F#6 . E6 D6 . B5 A5 . D6", 0.25f, 0.07f))
        .Ends(1.35f);

    private static SkillConfMetaItem MorningDew() => new SkillTimeline(Skill.MorningDew, Sheet)
        .Darkens(until: 1.25f).Performs(Gesture.Invoke, blowAt: 0.32f)
        .At(EnumTarget.AttackerTarget, effect => Ripple(effect, 0.78f, 1.7f), underfoot: true)
        .At(EnumTarget.AttackerTarget, effect =>
        {
            // Helps and the sounds below repeat Lands as a plain 0.8. Move them together, or the
            // healing parts from the drop.
            const float Lands = 0.8f, Gone = 1.4f;
            effect.Add("beam", Lands - 0.05f, Gone, size: 1.2f).Opens(Opening.Unroll).Fades(0.3f);
            effect.Add("dew-leaf", 0.05f, 1.2f, 262).Stretched(-1, 1.65f).Turned(6).Opens(Opening.Rise, 0.3f).Spins(-8, 0.3f, 0.6f).Folds();
            // Swells until 0.6 s, then falls ever faster and is gone at Lands, just as the petals
            // open.
            effect.Add("dew", 0.32f, Lands, -8, -262, 0.75f).Grows(0.1f, 1, end: 0.6f).Flies(0, 160, Ease.InQuad, start: 0.6f).Fades(0.04f);
            // The angle also sets place and size: 80 gives x 32 and size 1.23, 26 gives x 10.4 and
            // size 0.74.
            foreach (int turn in (int[])[-80, 80, -54, 54, -26, 26])
                effect.Add("petal", Lands, Gone, turn * 0.4f, 16, 0.5f + Math.Abs(turn) / 110f).Spins(turn, end: Lands + 0.25f)
                    .Opens(Opening.Pop).Fades();
        })
        .Helps(0.8f).Upon(NormalInstanceActionId.ClientActionId_HpDelta, Blossoms)
        .Upon(NormalInstanceActionId.ClientActionId_Respawn, Blossoms)
        .Sounds(2.4f, mix => mix.Add(0.05f, Flute(81, 0.7f), 0.3f).Add(0.8f, Wood(93), 0.6f).Run(0.8f, Bell, "D5 F#5 A5 D6", 0.4f))
        .Ends(1.35f);

    private static void Ripple(SkeletalEffect effect, float at, float size) =>
        effect.Add("ripple", at, at + 0.55f, size: size).Grows(0.3f, 1.1f).Fades(0.3f);

    /// <summary>
    /// Times count from the outcome, not from the start of the skill. In KeptRain the last blossom
    /// ends at 0.78 + 0.66 = 1.44 s, after the skill's own 1.35, which effects may do.
    /// </summary>
    private static void Blossoms(SkeletalEffect effect)
    {
        foreach (var (index, x) in ((int[])[-60, 55, -15]).Index())
            effect.Add("heal", 0.08f * index, 0.5f + 0.08f * index, x, -60 - 30 * index).Opens(Opening.Pop).Flies(0, -80).Spins(60).Fades();
    }
}
