using Engine.Tweening;
using Pbdef;
using Velquin.Content.Effects;
using Velquin.Server;
using static Velquin.ContentPacker.Sound.Instruments;

namespace Velquin.Content.Skills;

/// <summary>The two passive skills that every hero learns, and the art that the party performs as one.</summary>
internal static class PartySkills
{
    public static SkillConfMetaItem[] All() =>
    [
        Passive(Skill.WarmHands, "rise"), Passive(Skill.LastLight, "soul-flame"), JointArt(),
    ];

    private static SkillConfMetaItem Passive(Skill skill, string picture) => new SkillTimeline(skill, "shared")
        .OnEach(effect =>
        {
            foreach (var (index, x) in ((int[])[-60, 60]).Index())
                effect.Add(picture, 0.1f * index, 0.6f + 0.1f * index, x, -70, 0.8f)
                    .Opens(Opening.Pop).Flies(0, -130, Ease.OutQuad).Fades();
        })
        .Ends(0.7f);

    /// <summary>Fire on the Tide: the sea closes over the field, three waves roll over the foes, and the bird follows them.</summary>
    private static SkillConfMetaItem JointArt()
    {
        const float Covered = 0.3f, FirstWave = 1.02f, SecondWave = 1.18f, Fire = 1.62f;
        return new SkillTimeline(Skill.JointArt, "lancer")
            .Covers(Covered, effect => WallOfWater(effect, Covered))
            .At(EnumTarget.CenterOfAlly, effect => Swell(effect, Covered, Covered + Flood.Lasts), underfoot: true)
            .At(EnumTarget.CenterOfAlly, effect =>
            {
                for (int wave = 0; wave < 3; wave++)
                {
                    float rises = 0.45f + 0.1f * wave;
                    effect.Add("wave", rises, rises + 0.85f, -130, -90 + 130 * wave, 1.6f + 0.25f * wave)
                        .Opens(Opening.Rise, 0.3f).Flies(850, 0, Ease.InSine).Folds();
                }
                effect.Scatter("spray", 12, at: SecondWave, 620, -150, reach: 320, towards: -50, spread: 160);
            })
            .Hits(FirstWave, "splash", 30).Hits(SecondWave, "splash", 30).Shakes(FirstWave, 5, 0.3f)
            .From("dancer")
            .At(EnumTarget.CenterOfAlly, effect => DancerSkills.Phoenix(effect, 0.8f, 1.85f))
            .OnEach(effect => DancerSkills.Flames(effect, Fire))
            .Hits(Fire, "hit", 40).Shakes(Fire, 10, 0.3f)
            .Sounds(3.3f, mix => mix.Add(0, Wind(1.5f, 250, 1300), 3).Thump(FirstWave, 45).Thump(SecondWave, 43)
                .Add(1, Flute(86, 0.7f), 0.4f).Thump(Fire, 33).Run(Fire, Bell, "D4 A4 D5 F#5", 0.5f, 0.04f), peak: 0.42f)
            .Ends(2.1f);
    }

    /// <summary>Rows of waves stand up from the near edge to the sky, and lie down again from there.</summary>
    private static void WallOfWater(SkeletalEffect effect, float highest)
    {
        const int Rows = 7, WavesInARow = 6;
        const float WaveStep = 560, RowStep = 190, RowDelay = 0.025f;
        for (int row = 0; row < Rows; row++)
        {
            for (int wave = 0; wave < WavesInARow; wave++)
            {
                float x = -1840 + WaveStep * (wave + row % 2 / 2f);
                effect.Add("wave", RowDelay * (Rows - 1 - row), highest + 0.22f + RowDelay * row, x, -660 + RowStep * row, 2.5f)
                    .Opens(Opening.Rise, 0.16f).Flies(360, 0).Folds(0.16f);
            }
        }
    }

    /// <summary>Small waves that run along the horizon of the flooded field.</summary>
    private static void Swell(SkeletalEffect effect, float from, float to)
    {
        for (int wave = 0; wave < 16; wave++)
            effect.Add("wave", from, to, -1750 + 215 * wave, -290 + 22 * (wave % 2), 0.85f)
                .Flies(240, 0).Flickers(0.6f + 0.1f * (wave % 3)).Folds(0.4f);
    }
}
