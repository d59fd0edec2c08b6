/*
 * Describes three skills of one fighter as chains on a clock in seconds, and collects their items
 * in All. The larger two build a scene from several sprites whose times and places depend on one
 * another: a gate that assembles and falls, and a blow that runs through the ground to the foes.
 * Shakes, drums and hits repeat the times of the sprites, so they have to be moved along with
 * them.
 */
using Engine.Tweening;
using Pbdef;
using Velquin.Content.Effects;
using Velquin.Server;
using static Velquin.Content.Skills.SkillKit;
using static Velquin.ContentPacker.Sound.Instruments;

namespace Velquin.Content.Skills;

/// <summary>Rong Yue fights with gate and hills.</summary>
internal static class GuardSkills
{
    private const string Sheet = "guard", Star = "hit";

    public static SkillConfMetaItem[] All() =>
    [
        Blow(Skill.GuardAttack, Sheet, Star)
            .OnEach(effect => effect.Add("quake", BlowLands, 0.65f).Grows(0.2f, 0.7f).Fades(), underfoot: true)
            .Sounds(0.9f, mix => mix.Thump(BlowLands, 43), peak: 0.24f).Ends(0.82f),
        LastGate(), Hillshaker(),
    ];

    private static SkillConfMetaItem LastGate() => new SkillTimeline(Skill.LastGate, Sheet)
        .Performs(Gesture.Invoke, blowAt: 0.32f)
        .At(EnumTarget.CenterOfAlly, effect =>
        {
            // Shared by doors, posts and roof, so the gate vanishes as a whole. Offsets are
            // multiplied by Size as well, or the parts would no longer meet.
            const float Gone = 1.4f, Size = 1.25f;
            foreach (int side in (int[])[-1, 1])
            {
                // The factor -side mirrors the door, so one drawing serves left and right. It
                // stands at 87 * 1.25 = 108.75 from the middle, just inside the post at 122.5.
                effect.Add("gate-door", 0.48f, Gone, side * 87 * Size, 0, Size).Stretched(-side, 1).Opens(Opening.Unroll, 0.17f).Folds();
                effect.Add("gate-post", 0.15f, Gone, side * 98 * Size, 2, Size).Opens(Opening.Rise).Folds();
            }
            // The roof appears 150 above its place and lands at 0.48, at y -277.5, with the shake,
            // the drum and the closing doors. From 1.2 it drops those 277.5 to the ground while
            // the gate folds.
            effect.Add("gate-roof", 0.32f, Gone, 0, -222 * Size - 150, Size)
                .Opens(Opening.Fade, 0.08f).Flies(0, 150, Ease.InQuad, end: 0.48f)
                .Flies(0, 222 * Size, Ease.InQuad, start: Gone - 0.2f).Fades();
            foreach (int side in (int[])[-1, 1])
                effect.Add("dust", 0.62f, 1.1f, side * 120, 16, 0.8f).Stretched(-side, 1).Opens(Opening.Pop)
                    .Flies(side * 60, 0, Ease.OutCubic).Fades();
        })
        .Shakes(0.48f, 3, 0.12f).Helps(0.72f)
        .Upon(NormalInstanceActionId.ClientActionId_AddShield, effect => effect.Scatter("spark", 5, at: 0, 0, -130, reach: 150))
        .Sounds(2.2f, mix => mix.Add(0.15f, Wood(50)).Add(0.48f, Drum(38)).Add(0.64f, Drum(45), 0.7f).Run(0.72f, Bell, "D4 A4 D5", 0.6f))
        .Ends(1.25f);

    private static SkillConfMetaItem Hillshaker() => new SkillTimeline(Skill.Hillshaker, Sheet)
        .RunsUp(until: 0.24f, EnumTarget.TargetMiddleOfCol, gap: 215).Performs(Gesture.Strike, blowAt: 0.46f).Shakes(0.46f, 7)
        .At(EnumTarget.TargetMiddleOfCol, effect =>
        {
            // The attacker stops 215 before the middle of the column, so -230 lets the quake start
            // about at his feet.
            effect.Add("quake", 0.46f, 0.85f, -230).Grows(0.3f, 1.3f).Fades(0.25f);
            effect.Add("crack", 0.46f, 1.1f, -210).Opens(Opening.Unroll, 0.15f).Fades();
        }, underfoot: true)
        .AtAttacker(effect =>
        {
            // Flash and rocks share the point 115 ahead of the attacker, and the moment of the
            // blow, 0.46.
            effect.Flash(Star, 0.46f, 115, -20, 1.3f);
            effect.Scatter("rock", 8, at: 0.46f, 115, -20, reach: 240, spread: 110);
        })
        .OnEach(effect =>
        {
            // The hill starts 0.1 after the blow, as if the shock had to travel; the foes are
            // thrown at 0.6, together with the hit, while it is still rising.
            effect.Add("hill", 0.56f, 1.1f, 0, 22, 1.05f).Opens(Opening.Rise, 0.14f).Folds(0.22f);
            effect.Throws(170, 0.6f, 1.08f);
        })
        .Hits(0.6f, Star).RunsBack(0.9f, 1.14f)
        .Sounds(1.7f, mix => mix.Thump(0.46f, 33).Add(0.46f, Wind(0.6f, 260, 120), 4).Run(0.6f, Drum, "D2 A2 D2", 0.6f, 0.05f)
            .Add(1.08f, Drum(40), 0.5f), peak: 0.38f)
        .Ends(1.2f);
}
