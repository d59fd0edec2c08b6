/*
 * Describes three skills of one fighter as chains on a clock in seconds, and collects their items
 * in All. Phoenix, Flames and Crescent draw onto an effect that is passed in, with their times
 * counted from an argument, so they can be reused at other moments. The hits are written as plain
 * numbers beside them and have to be kept in step by hand.
 */
using Engine.Tweening;
using Pbdef;
using Velquin.Content.Effects;
using Velquin.Server;
using static Velquin.Content.Skills.SkillKit;
using static Velquin.ContentPacker.Sound.Instruments;

namespace Velquin.Content.Skills;

/// <summary>Jin Yu fights with fire.</summary>
internal static class DancerSkills
{
    private const string Sheet = "dancer", Star = "hit";

    public static SkillConfMetaItem[] All() =>
    [
        Blow(Skill.DancerAttack, Sheet, Star, gap: 125).OnEach(effect => Crescent(effect, 0.32f, tilt: -14, size: 0.55f))
            .Sounds(0.9f, mix => mix.Thump(BlowLands, 54), peak: 0.22f).Ends(0.82f),
        PhoenixEmber(), CrescentStep(),
    ];

    /// <summary>Also flies in the Joint Art.</summary>
    public static void Phoenix(SkeletalEffect effect, float from, float to)
    {
        // One beat of the wings; they get opposite angles, and the tail moves at half their pace.
        const float WingBeat = 0.3f;
        EffectSprite farWing = effect.Add("phoenix-wingF", from, to, 26, -10).Beats(-18, WingBeat);
        EffectSprite tail = effect.Add("phoenix-tail", from, to, -30, 6).Beats(7, 2 * WingBeat);
        // The movements add up: it rises by 260 during the first 0.35 seconds while it crosses
        // 1200 over its whole life. Its last turn begins at from + 0.6, so to must be later than
        // that.
        EffectSprite body = effect.Add("phoenix-body", from, to, -400, -150, 1.45f).Grows(0.1f, 1, end: from + 0.3f).Fades(0.15f)
            .Flies(0, -260, Ease.OutCubic, end: from + 0.35f).Flies(1200, 0, Ease.InSine)
            .Arcs(-120, start: from + 0.3f).Spins(10, end: from + 0.5f).Spins(-26, start: from + 0.6f);
        effect.Add("phoenix-wingN", from, to, 8, -8).Beats(18, WingBeat).On(body);
        // The far wing and the tail were added before the body existed, so they can be attached to
        // it only now.
        farWing.On(body);
        tail.On(body);
    }

    public static void Flames(SkeletalEffect effect, float at)
    {
        // Three flames start 0.08 apart at x of -55, 50 and 0, with sizes 0.9, 0.75 and 0.6. They
        // end together at at + 0.6, so the last one lives 0.44 seconds.
        foreach (var (index, x) in ((int[])[-55, 50, 0]).Index())
            effect.Add("flame", at + 0.08f * index, at + 0.6f, x, 10 + 6 * index, 0.9f - 0.15f * index)
                .Opens(Opening.Rise, 0.12f).Flickers().Folds();
    }

    private static SkillConfMetaItem PhoenixEmber() => new SkillTimeline(Skill.PhoenixEmber, Sheet)
        .Darkens(until: 1.5f).Performs(Gesture.GreatStrike, blowAt: 0.68f)
        .At(EnumTarget.CenterOfAlly, effect => Phoenix(effect, 0.25f, 1.3f))
        .OnEach(effect =>
        {
            for (int feather = 0; feather < 3; feather++)
            {
                // Feathers land at 0.95, 1.07 and 1.19, the times of the three hits and thumps
                // below; the hits' 30, 30 and 40 add up to 100.
                float lands = 0.95f + 0.12f * feather;
                // A turn of 62 lays the feather nearly along its path, which goes 110 across and
                // 220 down.
                effect.Add("feather", lands - 0.16f, lands, -130 + 25 * feather, -330).Turned(62).Flies(110, 220)
                    .Opens(Opening.Fade, 0.05f);
            }
            Flames(effect, 0.95f);
        })
        .Hits(0.95f, Star, 30).Hits(1.07f, Star, 30).Hits(1.19f, Star, 40).Shakes(1.19f, 5)
        .Sounds(2.6f, mix => mix.Run(0, Zither, "A3 D4 E4 A4 B4 D5", 0.5f).Add(0.35f, Flute(88, 0.6f), 0.4f)
            .Add(0.5f, Wind(1.1f, 300, 1100), 2.5f).Thump(0.95f, 50).Thump(1.07f, 47).Thump(1.19f, 38), peak: 0.36f)
        .Ends(1.62f);

    /// <summary>
    /// The dash from 0.06 to 0.18 lies inside the time of hiding, so the fighter vanishes and is
    /// seen again at the target. The run back ends at 1.08, before the place at the fore is given
    /// up at 1.1.
    /// </summary>
    private static SkillConfMetaItem CrescentStep() => new SkillTimeline(Skill.CrescentStep, Sheet)
        .ComesToTheFore(0, 1.1f).Hides(0, 0.24f).Dashes(0.06f, 0.18f, EnumTarget.TargetMiddleOfCol, gap: 200)
        .Performs(Gesture.TwoStrikes, blowAt: 0.42f)
        .AtAttacker(effect => effect.Scatter("feather", 6, at: 0.02f, 0, -110, reach: 170, towards: -150, spread: 140))
        .At(EnumTarget.TargetMiddleOfCol, effect =>
        {
            // A crescent strikes 0.1 after it starts: 0.36 and 0.57 here belong to the hits at
            // 0.46 and 0.67.
            Crescent(effect, 0.36f, tilt: -26, size: 1.2f);
            Crescent(effect, 0.57f, tilt: 16, size: 1.4f);
        })
        .Hits(0.46f, Star, 50).Hits(0.67f, Star, 50).RunsBack(0.84f, 1.08f)
        .Sounds(1.5f, mix => mix.Thump(0.46f, 54).Add(0.46f, Bell(81), 0.2f).Thump(0.67f, 50).Add(0.67f, Bell(86), 0.2f))
        .Ends(1.18f);

    /// <summary>
    /// Start and flight grow with the size, so a crescent of any size stops just short of the
    /// origin: at 1.4 it goes from -252 to -14.
    /// </summary>
    private static void Crescent(SkeletalEffect effect, float at, float tilt, float size) =>
        effect.Add("crescent", at, at + 0.32f, -180 * size, -115, size)
            .Turned(tilt).Grows(0.5f, 1, end: at + 0.12f).Flies(170 * size, 0, Ease.OutCubic).Fades(0.14f);
}
