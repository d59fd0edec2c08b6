/*
 * Builds a playable battlefield and hands BattleDemo what it needs to stage a cast. Page first
 * builds the scenery and a field template, then looks up their objects by path, fills in the lists
 * of skills, figures and states as plain numbers, and last adds the knobs and buttons that drive
 * the demo. ExhibitOf decides for a skill where it starts, what else it does and which places it
 * hits.
 */
using Velquin.Content.Battle;
using Velquin.Content.Figures;
using Velquin.Server;

namespace Velquin.Content.Gallery;

/// <summary>A real battlefield under a row of knobs.</summary>
internal static class BattlePage
{
    private const float KnobStep = 235, KnobTop = 8;
    private const uint JointArtPlace = 1000, BackMiddle = 5;

    /// <summary>Passive skills have no action of their own.</summary>
    private static readonly Skill[] Skills =
        [.. Enum.GetValues<Skill>().Except([Skill.WarmHands, Skill.LastLight]).OrderBy(skill => skill == Skill.JointArt)];

    [Page(Chapter.Client, "Battle", "Any figure casts any skill from either side. Every state can be put on the foe in the middle.",
        IsScreen = true)]
    private static void Page(RectTransform page)
    {
        // These two calls come before the lookups below, which find the built objects by their
        // paths; renaming a child there breaks the lookup here.
        page.ArenaScenery();
        page.FieldTemplate();
        var demo = page.Add<BattleDemo>();
        demo.FieldTemplate = page.Find<RectTransform>("Fields/Field").Owner;
        demo.Backdrop = page.Find<RectTransform>("Backdrop").Owner;
        demo.Scenery = page.Find<RectTransform>("Backdrop/Scenery").Owner;
        // The exhibits and the names on the skill knob both come from Skills, so a position in one
        // list means the same skill in the other. The joint art sorts last, and the rest keep the
        // order of the enum. The figure knob and demo.Figures share FigureBuilder.OfCommonSize in
        // the same way.
        demo.Skills = [.. Skills.Select(ExhibitOf)];
        demo.Figures = Ids(FigureBuilder.OfCommonSize);
        demo.Party = Ids(Figure.Guard, Figure.Lancer, Figure.Dancer, Figure.Archer, Figure.Ferry, Figure.Healer);
        // Six for each side, as the targets below count places from 1 to 6. A figure may stand
        // twice, so its id does not tell which place is meant.
        demo.Foes = Ids(Figure.Tiger, Figure.Giant, Figure.Tiger, Figure.Wisp, Figure.Moth, Figure.Wisp);
        demo.States = Array.ConvertAll(Enum.GetValues<Buff>(), state => (uint)state);
        demo.ShieldState = (uint)Buff.Shield;
        demo.SoulState = (uint)Buff.Soul;

        var bar = page.Plate("Knobs").At(70, 6, 1194, 94);
        demo.SkillKnob = Column(0).Pick("Skill", [.. Skills.Select(skill => $"{skill}")]).Drives(shown => shown.ChosenSkill, demo);
        demo.FigureKnob = Column(1).Pick("Figure", [.. FigureBuilder.OfCommonSize.Select(figure => $"{figure}")])
            .Drives(shown => shown.ChosenFigure, demo);
        Column(2).Pick("Speed", ControlsPart.SpeedNames).Drives(shown => shown.ChosenSpeed, demo);
        Column(3).Pick("State", Buff.Freeze).Drives(shown => shown.ChosenState, demo);
        var flags = Column(4);
        flags.Flag("From the right").Drives(shown => shown.FromTheRight, demo);
        flags.Flag("It is dodged").Drives(shown => shown.IsDodged, demo);

        var buttons = page.Child("Buttons").At(320, 698, 3 * KnobStep, 46).InRow(spacing: 12);
        buttons.Push("Cast", ButtonKind.Lit).Calls(demo, nameof(demo.Cast));
        buttons.Push("Next skill").Calls(demo, nameof(demo.CastNext));
        buttons.Push("State on or off").Calls(demo, nameof(demo.ToggleState));

        // Five columns fill the bar: the last starts at 14 + 4 * 235 = 954 and ends at 1189,
        // within the width of 1194. A sixth would need a wider bar or a smaller step.
        RectTransform Column(int index) => bar.Child($"Knob{index}").At(14 + index * KnobStep, KnobTop, KnobStep, 72).InColumn();
    }

    private static uint[] Ids(params Figure[] figures) => Array.ConvertAll(figures, figure => (uint)figure);

    /// <summary>
    /// A skill that no arm names gets 0 for From and Help and the single target 2, so a new skill
    /// shows up here without an error. GuidingLight, for example, starts from place 5, has no help
    /// and targets 4, 5 and 6.
    /// </summary>
    private static BattleDemo.Exhibit ExhibitOf(Skill skill) => new()
    {
        Id = (uint)skill,
        From = skill switch
        {
            Skill.JointArt => JointArtPlace,
            Skill.GuidingLight or Skill.TheFare => BackMiddle,
            _ => 0,
        },
        Help = skill switch
        {
            Skill.LastGate => NormalInstanceActionId.ClientActionId_AddShield,
            Skill.KeptRain or Skill.MorningDew => NormalInstanceActionId.ClientActionId_HpDelta,
            _ => 0,
        },
        Targets = skill switch
        {
            Skill.LastGate or Skill.KeptRain or Skill.PhoenixEmber or Skill.GhostStamp or Skill.JointArt => [1, 2, 3, 4, 5, 6],
            Skill.Hillshaker or Skill.CrescentStep => [1, 2, 3],
            Skill.GuidingLight => [4, 5, 6],
            Skill.Wavebreaker => [2, 5],
            Skill.StagsStep or Skill.FrostDust => [1, 6],
            Skill.OverTheRidge or Skill.MorningDew => [6],
            _ => [2],
        },
    };
}
