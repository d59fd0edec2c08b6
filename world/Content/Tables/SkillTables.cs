using Pbdef;
using Velquin.Server;
using static Pbdef.SKILL_TARGET;

namespace Velquin.Content;

/// <summary>The skills and the buffs that they leave. A skill's package has the number of the skill.</summary>
internal static class SkillTables
{
    private const uint PlainPower = 200;

    /// <summary>Where a buff's effect is attached, as the client counts a model's points.</summary>
    private const uint Center = 0, Feet = 1, Top = 2;

    /// <summary>
    /// Power is in per cent of the attack, for each target; the cooldown is in rounds. The aim is for the fights that the client
    /// makes up itself, which have no use for skills that help or have no package.
    /// </summary>
    private static readonly (Skill Skill, string Icon, uint Quality, uint Power, uint Cooldown, SKILL_TARGET Aim)[] ActiveSkills =
    [
        (Skill.Wavebreaker, "soul", 5, 260, 2, EnemySingleColumn), (Skill.Undertow, "swords", 4, 200, 2, EnemySingle),
        (Skill.LastGate, "armour", 5, 70, 3, None), (Skill.Hillshaker, "helm", 4, 150, 2, EnemyFrontRow),
        (Skill.OverTheRidge, "campaign", 4, 250, 2, EnemyBackRowSelect), (Skill.StagsStep, "boots", 3, 200, 2, EnemyFrontRowSelect),
        (Skill.KeptRain, "potion", 4, 140, 2, None), (Skill.MorningDew, "gourd", 3, 380, 2, None),
        (Skill.PhoenixEmber, "fire", 6, 110, 2, EnemyAll), (Skill.CrescentStep, "sabre", 5, 170, 2, EnemyFrontRow),
        (Skill.GuidingLight, "lantern", 5, 170, 2, EnemyBackRow), (Skill.TheFare, "rune", 4, 120, 2, EnemySingle),
        (Skill.ClawMarks, "swords", 2, 330, 2, EnemySingle), (Skill.FrostDust, "soul", 2, 170, 2, EnemyFrontRowSelect),
        (Skill.StoneGaze, "mask", 2, 230, 2, EnemySingle), (Skill.GhostStamp, "tower", 3, 100, 2, EnemyAll),
    ];

    /// <summary>Gives a row the plain attack and the arts of that figure.</summary>
    public static void AddSkills(HERONEW_CONF row, Figure figure)
    {
        row.NormalSkillId = Require.Row<SKILL_CONF>((uint)figure * 10);
        if ((Skill)row.NormalSkillId != Skill.WispAttack)
            row.SkillUseList.Add(new HeroSkillUseItem { Id = row.NormalSkillId, Target = (uint)EnemySingle });
        foreach (var active in ActiveSkills.Where(active => FigureOf(active.Skill) == figure))
        {
            row.SkillOpenList.Add((uint)active.Skill);
            uint picks = active.Aim == EnemyFrontRowSelect ? 2u : 1u;
            if (active.Aim != None)
                row.SkillUseList.Add(new HeroSkillUseItem { Id = (uint)active.Skill, Target = (uint)active.Aim, Param = picks });
        }
    }

    [Table]
    private static IEnumerable<SKILL_CONF> Skills()
    {
        foreach (var active in ActiveSkills)
        {
            string key = $"Skill.{FigureOf(active.Skill)}{(uint)active.Skill % 10}";
            SKILL_CONF row = Described(active.Skill, key, active.Icon, active.Quality, openLevel: 1);
            row.IsActive = 1;
            row.Power = active.Power;
            row.Cd = active.Cooldown;
            yield return row;
        }
        yield return Described(Skill.WarmHands, "Skill.WarmHands", "peach", quality: 4, openLevel: 10);
        yield return Described(Skill.LastLight, "Skill.LastLight", "star", quality: 5, openLevel: 20);

        SKILL_CONF jointArt = Described(Skill.JointArt, "Skill.JointArt", "lantern", quality: 6, openLevel: 1);
        jointArt.Power = 32;
        yield return jointArt;

        // These have no name, and so no ribbon. The wisp's touch has no package either: the client's default plan shows it.
        foreach (Skill skill in Enum.GetValues<Skill>().Where(skill => (uint)skill % 10 == 0 || skill == Skill.UndertowReturn))
            yield return new() { Id = (uint)skill, Power = PlainPower, SkillResName = skill == Skill.WispAttack ? "" : $"{(uint)skill}" };
    }

    /// <summary>The shield has an icon only: the client shows its effect by itself, as it does the look of a soul.</summary>
    [Table]
    private static BUFF_CONF[] Buffs() =>
    [
        Harmful(Buff.Freeze, Feet, BATTLE_STATE.Freeze), Harmful(Buff.Stun, Top, BATTLE_STATE.Stun),
        Harmful(Buff.Petrify, Feet, BATTLE_STATE.Petrify), Harmful(Buff.Burn, Center), Harmful(Buff.Debt, Top),
        Helpful(Buff.Might, "attack", Feet), Helpful(Buff.Shield, "shield", point: null),
        Helpful(Buff.Soul, "soul", Feet, BATTLE_STATE.Soul),
    ];

    /// <summary>What a description tells beside the power, as the battles have it.</summary>
    private static uint DetailOf(Skill skill) => skill switch
    {
        Skill.Undertow => PlainPower,
        Skill.LastGate => Fight.TakenForAnotherPercent,
        Skill.Hillshaker => Fight.DisableChance,
        Skill.PhoenixEmber => Fight.BurnPercent,
        Skill.TheFare => Fight.DebtPercent,
        Skill.WarmHands => Fight.MightPercent - 100,
        Skill.LastLight => Fight.SoulTurns,
        _ => 0,
    };

    private static Figure FigureOf(Skill skill) => (Figure)((uint)skill / 10);

    [Helper]
    private static SKILL_CONF Described(Skill skill, string key, string icon, uint quality, uint openLevel) => new()
    {
        Id = (uint)skill,
        Name = Require.Text(key),
        Desc = Require.Text($"{key}.Desc"),
        Icon = Sprites.IconPath(icon),
        SkillResName = $"{(uint)skill}",
        SkillLevel = 1,
        Quality = quality,
        OpenLevel = openLevel,
        CommonParamUint5 = { new CommonParamuint5 { Param1 = DetailOf(skill) } },
    };

    [Helper]
    private static BUFF_CONF Harmful(Buff buff, uint point, BATTLE_STATE state = BATTLE_STATE.None) =>
        BuffRow(buff, $"{buff}".ToLowerInvariant(), gain: 2, point, state);

    [Helper]
    private static BUFF_CONF Helpful(Buff buff, string look, uint? point, BATTLE_STATE state = BATTLE_STATE.None) =>
        BuffRow(buff, look, gain: 1, point, state);

    [Helper]
    private static BUFF_CONF BuffRow(Buff buff, string look, uint gain, uint? point, BATTLE_STATE state)
    {
        var row = new BUFF_CONF { Id = (uint)buff, Name = Require.Text($"Buff.{buff}"), Icon = $"buff-{look}", GainType = gain };
        bool isBehindFigure = buff is Buff.Might or Buff.Soul;
        if (point != null)
            row.Ani.Add(new BuffEffectItem { Res = $"buff_{look}", Point = point.Value, Index = isBehindFigure ? 1u : 0 });
        if (state != BATTLE_STATE.None)
            row.Effect.Add(new HaloEffectConfItem { StateId = (uint)state });
        return row;
    }
}
