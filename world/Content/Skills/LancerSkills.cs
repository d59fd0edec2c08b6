/*
 * Builds the lancer's plain attack and three water skills, each a timeline that runs up, strikes
 * and runs back. Ends closes each chain and throws if the hits do not add up to 0 or 100 per cent,
 * if an action begins at or after the end, or if the last move added is a run-up. RunsBack must
 * therefore follow RunsUp in the chain, not only in time.
 */
using Engine.Tweening;
using Pbdef;
using Velquin.Content.Effects;
using Velquin.Server;
using static Velquin.Content.Skills.SkillKit;
using static Velquin.ContentPacker.Sound.Instruments;

namespace Velquin.Content.Skills;

/// <summary>Lan fights with water.</summary>
internal static class LancerSkills
{
    /// <summary>
    /// Hits draws the star from the timeline's current sheet, so both names belong together.
    /// </summary>
    private const string Sheet = "lancer", Star = "splash";

    public static SkillConfMetaItem[] All() =>
    [
        Blow(Skill.LancerAttack, Sheet, Star, gap: 135)
            .AtAttacker(effect => effect.Add("tide", 0.33f, 0.55f, 70, -95, 0.36f).Opens(Opening.Unroll, 0.08f).Folds(0.12f))
            .Sounds(0.9f, mix => mix.Thump(BlowLands, 50), peak: 0.22f).Ends(0.82f),
        Wavebreaker(), Undertow(), UndertowReturn(),
    ];

    /// <summary>
    /// The two hits carry 50 per cent each and go in turn, the first to the first defender and the
    /// second to the next. The later one, at 0.7 s, also sets when the outcome of the skill
    /// follows.
    /// </summary>
    private static SkillConfMetaItem Wavebreaker() => new SkillTimeline(Skill.Wavebreaker, Sheet)
        .Darkens(until: 1.3f).RunsUp(from: 0.15f, until: 0.4f, gap: 175).Performs(Gesture.Strike, blowAt: 0.58f)
        .At(EnumTarget.AttackerTarget, underfoot: true, draw: effect =>
            effect.Add("wave", 0.56f, 1.25f, 70, 10, 2).Opens(Opening.Rise, 0.25f).Flies(130, 0, Ease.OutQuad).Folds(0.25f))
        .At(EnumTarget.AttackerTarget, effect =>
        {
            effect.Add("tide", 0.52f, 0.95f, -180, -92, 1.1f).Opens(Opening.Unroll, 0.15f).Folds();
            effect.Scatter("spray", 10, at: 0.92f, 380, -250, reach: 240, towards: -30, spread: 170);
        })
        .Hits(0.6f, Star, 50, inTurn: true).Hits(0.7f, Star, 50, inTurn: true).Shakes(0.7f, 4).RunsBack(1.1f, 1.35f)
        .Sounds(2, mix => mix.Run(0, Zither, "D4 A4 D5", 0.5f).Thump(0.6f, 45).Thump(0.7f, 43).Add(0.6f, Wind(0.9f, 1500, 300), 2.2f))
        .Ends(1.4f);

    /// <summary>
    /// Whether an effect lies behind the warriors is decided for the whole effect, so the whirl
    /// underfoot and the sweep in front need separate OnEach calls.
    /// </summary>
    private static SkillConfMetaItem Undertow() => new SkillTimeline(Skill.Undertow, Sheet)
        .RunsUp(until: 0.24f, gap: 165).Performs(Gesture.Strike, blowAt: 0.44f)
        .OnEach(effect => effect.Add("whirl", 0.36f, 0.95f, size: 1.15f).Opens(Opening.Pop).Fades(), underfoot: true)
        .OnEach(effect =>
        {
            effect.Add("sweep", 0.32f, 0.75f, -150, -40, 1.15f).Opens(Opening.Unroll, 0.14f).Flies(170, 0, Ease.OutCubic).Folds();
            effect.Scatter("spray", 5, at: 0.5f, 190, -80, reach: 130, towards: -45, spread: 80);
            // Starts with the hit at 0.46 s; shift both together.
            effect.Throws(45, 0.46f, 0.74f);
        })
        .Hits(0.46f, Star).RunsBack(0.62f, 0.84f)
        .Sounds(1.3f, mix => mix.Thump(0.46f, 47).Add(0.35f, Wind(0.5f, 500, 1400), 1.8f, 0.3f))
        .Ends(0.86f);

    /// <summary>She passes through the foe, turns round and sweeps back.</summary>
    private static SkillConfMetaItem UndertowReturn() => new SkillTimeline(Skill.UndertowReturn, Sheet)
        .RunsUp(until: 0.2f, gap: -135).FacesBack(0.2f, 0.82f).Performs(Gesture.Strike, blowAt: 0.38f)
        .OnEach(effect =>
        {
            // The negative gap has put the attacker 135 pixels beyond the target, facing back, so
            // the sweep is mirrored and moves left, from x 130 to -40.
            effect.Add("sweep-back", 0.28f, 0.7f, 130, -190, 1.15f).Stretched(-1, 1).Opens(Opening.Unroll, 0.14f)
                .Flies(-170, 0, Ease.OutCubic).Folds();
            effect.Scatter("spray", 5, at: 0.44f, -170, -170, reach: 130, towards: -150, spread: 80);
            // Tied to the hit at 0.4 s, as in Undertow.
            effect.Throws(45, 0.4f, 0.68f);
        })
        .Hits(0.4f, Star).RunsBack(0.56f, 0.82f)
        .Sounds(1.3f, mix => mix.Thump(0.4f, 45).Add(0.3f, Wind(0.5f, 1400, 400), 1.8f, -0.3f))
        .Ends(0.88f);
}
