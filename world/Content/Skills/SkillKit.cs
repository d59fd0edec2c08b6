using Velquin.Content.Effects;
using Velquin.ContentPacker.Sound;
using Velquin.Server;

namespace Velquin.Content.Skills;

/// <summary>What several skills share: the two kinds of plain attack, and their sounds.</summary>
[Helper]
internal static class SkillKit
{
    /// <summary>The moments at which the two kinds of plain attack land.</summary>
    public const float BlowLands = 0.4f, MissileLands = 0.42f;

    /// <summary>Run up, strike, run back.</summary>
    public static SkillTimeline Blow(Skill skill, string sheet, string star, float gap = 115) => new SkillTimeline(skill, sheet)
        .RunsUp(until: 0.22f, gap: gap).Performs(Gesture.Strike, BlowLands).Hits(BlowLands, star, inTurn: true).RunsBack(0.58f, 0.8f);

    /// <summary>A sprite leaves the attacker, and arrives at the target.</summary>
    /// <param name="animate">Adds to its movement in flight.</param>
    public static SkillTimeline Missile(Skill skill, string sheet, string picture, string star, Action<EffectSprite> animate)
    {
        const float Leaves = 0.2f, Gone = MissileLands + 0.04f;
        return new SkillTimeline(skill, sheet).Performs(Gesture.Strike, Leaves)
            .Shoots(effect =>
            {
                animate(effect.Add(picture, Leaves, Gone, 60, -10).Flies(-60, 10));
                effect.Travels(Leaves, MissileLands);
            })
            .Hits(MissileLands, star, inTurn: true);
    }

    /// <summary>The air that a blow cuts, and the blow itself.</summary>
    public static StereoMix Thump(this StereoMix mix, float at, int pitch) =>
        mix.Add(at - 0.14f, Instruments.Wind(0.16f, 700, 2200), 0.9f).Add(at, Instruments.Drum(pitch))
            .Add(at, Instruments.Wood(pitch + 24), 0.5f);

    /// <summary>Notes that follow one another from that time on.</summary>
    public static StereoMix Run(this StereoMix mix, float at, Func<int, float[]> instrument, string notes, float volume, float step = 0.06f)
    {
        new Score(mix, step).Play(instrument, string.Concat(Enumerable.Repeat(". ", (int)MathF.Round(at / step))) + notes, volume);
        return mix;
    }
}
