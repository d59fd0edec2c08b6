/*
 * Builds the monsters' skills as timelines, from plain attacks based on Blow and Missile to longer
 * ones written out in full. Some attackers close in and run back; the others strike from where
 * they stand and so need no RunsBack. Inside a skill the gesture, sprites, hits and sounds are
 * joined only by equal or neighbouring times, mostly repeated as plain numbers, so moving a blow
 * means moving all that belongs to it. Ends then checks and packs each timeline.
 */
using Engine.Tweening;
using Pbdef;
using Velquin.Content.Effects;
using Velquin.Server;
using static Velquin.Content.Skills.SkillKit;
using static Velquin.ContentPacker.Sound.Instruments;

namespace Velquin.Content.Skills;

/// <summary>The monsters fight with cold light. The wisp's plain attack has no package.</summary>
internal static class MonsterSkills
{
    private const string Sheet = "monsters", Star = "hit-cold";

    public static SkillConfMetaItem[] All() =>
    [
        Blow(Skill.TigerAttack, Sheet, Star, gap: 130).OnEach(effect => Claw(effect, 0.34f, 0.55f))
            .Sounds(0.9f, mix => mix.Thump(BlowLands, 47), peak: 0.22f).Ends(0.82f),
        Missile(Skill.MothAttack, Sheet, "flake", Star, flake => flake.Stretched(1.8f, 1.8f).Spins(120))
            .Sounds(1, mix => mix.Add(0.2f, Bell(93), 0.12f).Thump(MissileLands, 59), peak: 0.2f).Ends(0.68f),
        GiantAttack(), ClawMarks(), FrostDust(), StoneGaze(), GhostStamp(),
    ];

    /// <summary>From where he stands, since the boss strikes like this too.</summary>
    private static SkillConfMetaItem GiantAttack() => new SkillTimeline(Skill.GiantAttack, Sheet)
        .Performs(Gesture.Strike, blowAt: 0.25f).Shakes(0.25f, 3, 0.12f)
        .At(EnumTarget.Attacker, effect => effect.Add("stamp", 0.25f, 0.6f, 60).Grows(0.3f, 0.8f).Fades(), underfoot: true)
        .OnEach(effect => effect.Add("shock", 0.28f, 0.65f, -300, 6, 1.4f).Opens(Opening.Rise, 0.1f).Flies(290, 0, end: 0.48f).Folds(0.15f))
        .Hits(0.47f, Star, inTurn: true)
        .Sounds(1.1f, mix => mix.Add(0.25f, Drum(35)).Thump(0.47f, 42), peak: 0.26f).Ends(0.75f);

    /// <summary>
    /// Dashes moves the attacker without the walking animation, but still needs RunsBack, or Ends
    /// throws. Both hits reach all defenders, and their 40 and 60 per cent make up the required
    /// 100.
    /// </summary>
    private static SkillConfMetaItem ClawMarks() => new SkillTimeline(Skill.ClawMarks, Sheet)
        .Dashes(0.16f, 0.44f, EnumTarget.AttackerTarget, gap: 140).Performs(Gesture.TwoStrikes, blowAt: 0.46f)
        .AtAttacker(effect =>
        {
            // Begins just before the dash, so its origin is the place the attacker leaves. It is
            // mirrored and drifts backwards, away from the target.
            effect.Add("shock", 0.14f, 0.48f, -60, 6, 0.6f).Stretched(-1, 1).Opens(Opening.Rise, 0.08f).Flies(-70, 0, Ease.OutQuad).Folds();
            effect.Throws(90, 0.16f, 0.46f);
        })
        .OnEach(effect =>
        {
            // Each claw appears 0.06 s before its hit: 0.4 for 0.46, and 0.61 for 0.67. The second
            // is mirrored, as if from the other paw.
            Claw(effect, 0.4f, 1);
            Claw(effect, 0.61f, 1.1f).Stretched(-1, 1);
        })
        .Hits(0.46f, Star, 40).Hits(0.67f, Star, 60).RunsBack(0.85f, 1.07f)
        .Sounds(1.4f, mix => mix.Add(0, Wind(0.4f, 140, 260), 4).Thump(0.46f, 47).Thump(0.67f, 42)).Ends(1.1f);

    private static SkillConfMetaItem FrostDust() => new SkillTimeline(Skill.FrostDust, Sheet)
        .Performs(Gesture.TwoStrikes, blowAt: 0.18f)
        .Shoots(effect =>
        {
            // Lands must equal the time of the hit and its thump, written below as 0.75, since
            // this constant is not visible there.
            const float Leaves = 0.3f, Lands = 0.75f;
            effect.Add("frost", Leaves, 0.9f, 0, -30, 1.1f).Grows(0.3f, 1, end: 0.55f).Flies(-280, 0, Ease.OutQuad, end: 0.6f).Fades();
            for (int flake = 0; flake < 8; flake++)
            {
                // The remainder scatters the heights without chance, so each build gives the same
                // picture: flakes 0 to 3 drift by -130, -33, 64 and -69. Later flakes start later,
                // go further left and are smaller, from size 1.15 down to 0.59.
                effect.Add("flake", Leaves + 0.02f * flake, 0.82f + 0.02f * flake, size: 1.15f - 0.08f * flake)
                    .Flies(-40 * flake, flake * 97 % 230 - 130, Ease.OutCubic).Spins(120).Opens(Opening.Pop, 0.1f).Fades(0.12f);
            }
            effect.Travels(Leaves, Lands);
        })
        .OnEach(effect =>
        {
            // Shards with an odd index, at x -32 and 34, have full size and the others 0.65. Each
            // leans outwards by its distance from the middle: x -62 turns by -24.8.
            foreach (var (index, x) in ((int[])[-62, -32, 0, 34, 64]).Index())
                effect.Add("shard", 0.7f + 0.03f * index, 1.2f, x, 16, index % 2 == 1 ? 1 : 0.65f)
                    .Turned(x * 0.4f).Opens(Opening.Rise, 0.1f).Folds();
        })
        .Hits(0.75f, Star)
        .Sounds(1.8f, mix => mix.Add(0.15f, Wind(0.7f, 1800, 3400)).Run(0.7f, Bell, "B6 F#6 A6 E6", 0.3f, 0.04f).Thump(0.75f, 57))
        .Ends(1.1f);

    private static SkillConfMetaItem StoneGaze() => new SkillTimeline(Skill.StoneGaze, Sheet)
        .Performs(Gesture.Invoke, blowAt: 0.32f)
        .OnEach(effect =>
        {
            effect.Add("gaze", 0.4f, 0.95f, -270, -190).Turned(14).Opens(Opening.Unroll).Fades();
            // Takes 0.35 s to rise from 0.05, so it is fully there at 0.4, when the gaze begins.
            effect.Add("eye", 0.05f, 1.05f, -290, -195).Opens(Opening.Rise, 0.35f).Folds();
        })
        .Hits(0.58f, Star)
        .Sounds(1.7f, mix => mix.Add(0.05f, Flute(59, 0.7f), 0.5f).Add(0.05f, Flute(62, 0.7f), 0.35f).Thump(0.58f, 40)
            .Run(0.66f, Wood, "B3 F#3 D3", 0.6f, 0.09f))
        .Ends(1.1f);

    /// <summary>
    /// Performs counts back from blowAt to find when the gesture starts, and a start before the
    /// skill throws. The blow can thus come no earlier than the gesture's own wind-up allows.
    /// Shake, stamp, both shocks and the first thump share its 0.67 s; the fire and the hit follow
    /// at 0.84 and 0.9.
    /// </summary>
    private static SkillConfMetaItem GhostStamp() => new SkillTimeline(Skill.GhostStamp, Sheet)
        .Darkens(until: 1.3f).Performs(Gesture.GreatStrike, blowAt: 0.67f).Shakes(0.67f, 10, 0.3f)
        .At(EnumTarget.Attacker, effect => effect.Add("stamp", 0.67f, 1.2f, 20).Grows(0.4f, 1.4f).Fades(0.3f), underfoot: true)
        .AtAttacker(effect =>
        {
            effect.Add("shock", 0.67f, 1, 100, 6, 1.3f).Opens(Opening.Rise, 0.08f).Flies(380, 0, Ease.OutQuad).Folds(0.12f);
            // The weaker half of the shock runs behind the attacker, from x -80 to -220, while the
            // one in front goes from 100 to 480.
            effect.Add("shock", 0.67f, 1, -80, 6).Stretched(-1, 1).Opens(Opening.Rise, 0.08f).Flies(-140, 0, Ease.OutQuad).Folds(0.12f);
        })
        .OnEach(underfoot: true, draw: effect =>
            effect.Add("ghost-fire", 0.84f, 1.4f, 0, 8, 1.25f).Opens(Opening.Rise, 0.14f).Flickers().Folds(0.25f))
        .Hits(0.9f, Star)
        .Sounds(2, mix => mix.Add(0.1f, Wind(0.55f, 120, 300), 4).Thump(0.67f, 30).Add(0.8f, Wind(0.7f, 900, 250), 2)
            .Add(0.9f, Drum(42), 0.7f), peak: 0.4f)
        .Ends(1.35f);

    /// <summary>
    /// Answers the sprite so that a caller can alter it further, as ClawMarks does to mirror its
    /// second claw.
    /// </summary>
    private static EffectSprite Claw(SkeletalEffect effect, float at, float size) =>
        effect.Add("claw", at, at + 0.32f, -35, -150, size).Opens(Opening.Rise, 0.08f).Flies(30, 40, Ease.OutCubic).Fades(0.16f);
}
