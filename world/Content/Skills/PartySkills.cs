using Engine.Tweening;
using Pbdef;
using Velquin.Content.Cuts;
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

    private static SkillConfMetaItem Passive(Skill skill, string picture) => new Package(skill, "shared")
        .OnEach(cut =>
        {
            foreach (var (index, x) in ((int[])[-60, 60]).Index())
                cut.Add(picture, 0.1f * index, 0.6f + 0.1f * index, x, -70, 0.8f).Opens(Opening.Pop).Flies(0, -130, Ease.OutQuad).Fades();
        })
        .Ends(0.7f);

    /// <summary>Fire on the Tide: three waves roll over the foes, and the bird follows them.</summary>
    private static SkillConfMetaItem JointArt() => new Package(Skill.JointArt, "lancer")
        .At(EnumTarget.CenterOfAlly, cut =>
        {
            for (int wave = 0; wave < 3; wave++)
            {
                float rises = 0.1f * wave;
                cut.Add("wave", rises, rises + 0.85f, -130, -90 + 130 * wave, 1.6f + 0.25f * wave)
                    .Opens(Opening.Rise, 0.3f).Flies(850, 0, Ease.InSine).Folds();
            }
            cut.Scatter("spray", 12, at: 0.8f, 620, -150, reach: 320, towards: -50, spread: 160);
        })
        .Hits(0.62f, "splash", 30).Hits(0.78f, "splash", 30).Shakes(0.62f, 5, 0.3f)
        .From("dancer")
        .At(EnumTarget.CenterOfAlly, cut => DancerSkills.Phoenix(cut, 0.4f, 1.45f)).OnEach(cut => DancerSkills.Flames(cut, 1.22f))
        .Hits(1.22f, "hit", 40).Shakes(1.22f, 10, 0.3f)
        .Sounds(3, tape => tape.Add(0, Wind(1.1f, 250, 1300), 3).Thump(0.62f, 45).Thump(0.78f, 43).Add(0.6f, Flute(86, 0.7f), 0.4f)
            .Thump(1.22f, 33).Run(1.2f, Bell, "D4 A4 D5 F#5", 0.5f, 0.04f), peak: 0.42f)
        .Ends(1.7f);
}
