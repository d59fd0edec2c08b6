using Pbdef;

namespace Velquin.Server;

/// <summary>A hero or a monster in one fight.</summary>
public sealed class Fighter
{
    private const uint BossType = 1;

    internal Fighter(HERONEW_CONF row, uint place, uint level, uint stars, Func<ATTR_TYPE, uint> attribute, Tables tables)
    {
        Row = row;
        Attack = (int)attribute(ATTR_TYPE.Attack);
        Defence = (int)attribute(ATTR_TYPE.Defend);
        Speed = (int)attribute(ATTR_TYPE.Speed);
        MaxHp = (int)attribute(ATTR_TYPE.Hp);
        Hp = MaxHp;
        Skills = [.. row.SkillOpenList.Where(id => tables.Skills[id].OpenLevel <= level).Select(id => (Skill)id)];
        Entry = new() { WarriorId = row.Id, WarriorLevel = level, WarriorStar = stars, PosInFormation = place, Tribe = row.Tribe };
    }

    /// <summary>1 to 3 stand in front, 4 to 6 behind them.</summary>
    public uint Place => Entry.PosInFormation;

    public int MaxHp { get; }

    /// <summary>Full at first. Set it to carry wounds into the fight, and read it afterwards. Who has none stays away.</summary>
    public int Hp { get; set; }

    internal HERONEW_CONF Row { get; }

    internal int Attack { get; }

    internal int Defence { get; }

    internal int Speed { get; }

    /// <summary>What the record says of the fighter, with the totals that grow during the fight.</summary>
    internal NormalBattleGamerFormationWarrior Entry { get; }

    /// <summary>A skill that works once a fight leaves this list when it has.</summary>
    internal List<Skill> Skills { get; }

    /// <summary>The round from which each skill that has been used is ready again.</summary>
    internal Dictionary<Skill, uint> ReadyIn { get; } = [];

    internal Dictionary<Buff, ActiveBuff> Buffs { get; } = [];

    internal uint Side { get; set; }

    internal int Shield { get; set; }

    internal int SoulTurns { get; set; }

    internal bool HasRevived { get; set; }

    /// <summary>A soul does not stand: it acts, but nothing reaches it.</summary>
    internal bool Stands => Hp > 0;

    internal bool IsSoul => Buffs.ContainsKey(Buff.Soul);

    internal bool IsBoss => Row.Type == BossType;

    internal bool IsInFront => Place <= 3;

    /// <summary>Shared by a place in front and the one behind it.</summary>
    internal uint Column => (Place - 1) % 3;

    internal float HpShare => (float)Hp / MaxHp;

    /// <summary>The buffs that cost the next turn.</summary>
    internal Buff[] Disables => [.. Buffs.Keys.Where(buff => buff is Buff.Freeze or Buff.Stun or Buff.Petrify)];

    /// <summary>He steps in for others and strikes back for as long as his own shield holds.</summary>
    internal bool IsGuarding => Stands && Shield > 0 && Skills.Contains(Skill.LastGate) && Disables.Length == 0;

    internal NormalBattleStepWarriorPos Position => new() { GamerIndex = Side, WarriorPos = Place };
}
