using Pbdef;

namespace Velquin.Server;

/// <summary>
/// One action of a record while it is written. Fighters change only through it, so that the record says all that has happened.
/// </summary>
/// <param name="moment">When the replay is to show the side effects.</param>
internal sealed class ActionBuilder(TIME_POINT moment)
{
    private const int LayersShift = 20;

    private enum Kind : uint { Buff = 1, Hp = 2, Revival = 3, Drain = 4, AddShield = 7, RemoveShield = 8 }

    public NormalBattleSkillStepAction Message { get; } = new() { InstantActions = new() };

    public NormalBattleInstantActionList Effects => Message.InstantActions!;

    /// <summary>What its blows have cost their targets, shields apart.</summary>
    public int HpDamage => -Message.Damage!.DefenderList.Sum(blow => blow.Defender!.DataChange?.HpDelta ?? 0);

    /// <summary>The side effects of a skill show just after its last blow.</summary>
    public static ActionBuilder Of(Skill skill, NormalBattleStepWarriorPos attacker)
    {
        var action = new ActionBuilder(TIME_POINT.SkillSettlementPost);
        action.Message.Attacker = new() { WarriorPos = attacker };
        action.Message.SkillId = (uint)skill;
        action.Message.Damage = new();
        return action;
    }

    /// <summary>Takes the damage from the shield first, unless it pierces. The caller enters the answer into the record.</summary>
    public static NormalBattleStepWarriorDataChange ApplyDamage(Fighter? source, Fighter target, int damage, bool pierces = false)
    {
        int absorbed = pierces ? 0 : Math.Min(damage, target.Shield);
        target.Shield -= absorbed;
        target.Hp = Math.Max(target.Hp - (damage - absorbed), 0);
        target.Entry.SufferStats += (ulong)damage;
        source?.Entry.DamageStats += (ulong)damage;
        return new() { HpDelta = absorbed - damage, ShieldDelta = -absorbed };
    }

    /// <summary>Names a target of the skill, at which its effects are aimed.</summary>
    public NormalBattleDefender AddTarget(Fighter target)
    {
        var defender = new NormalBattleDefender
        {
            AttkMode = NormalBattleStepAttackMode.NbsattkModeNormal,
            DefendMode = NormalBattleStepDefendMode.NbsdefendModeNormal,
            Defender = new() { WarriorPos = target.Position },
        };
        Message.Damage!.DefenderList.Add(defender);
        return defender;
    }

    /// <summary>Damage that is no blow, and passes shields.</summary>
    public void AddDamage(Fighter source, Fighter target, int damage) =>
        Add(Kind.Hp, target, ApplyDamage(source, target, damage, pierces: true).HpDelta);

    public void StepIn(Fighter guard, Fighter aided, Fighter? attacker, int damage)
    {
        NormalBattleStepWarriorDataChange change = ApplyDamage(attacker, guard, damage);
        NormalBattleInstantAction effect = Add(Kind.Hp, guard, change.HpDelta);
        effect.P2 = change.ShieldDelta;
        effect.AidWarrior = aided.Position;
        effect.TriggerByMainSkill = 0;
    }

    public void Heal(Fighter healer, Fighter target, int amount) => Restore(Kind.Hp, healer, target, amount);

    public void Drain(Fighter drinker, int amount) => Restore(Kind.Drain, drinker, drinker, amount);

    public void Revive(Fighter healer, Fighter target, int hp) => Restore(Kind.Revival, healer, target, hp);

    public void AddShield(Fighter target, int points)
    {
        target.Shield += points;
        Add(Kind.AddShield, target, points);
    }

    /// <summary>One effect for all of them: the replay spares only those from death whom the last soul effect of a skill names.</summary>
    public void AddBuff(Buff buff, ActiveBuff state, params Fighter[] targets)
    {
        var effect = Add(Kind.Buff, targets[0]);
        effect.StateList.Add((uint)buff | state.Layers << LayersShift);
        effect.Warriors.AddRange(targets.Skip(1).Select(target => target.Position));
        foreach (Fighter target in targets)
            target.Buffs[buff] = state;
    }

    public void RemoveBuff(Buff buff, Fighter target)
    {
        target.Buffs.Remove(buff);
        NormalBattleInstantAction effect = Add(Kind.Buff, target);
        effect.StateList.Add((uint)buff);
        effect.TriggerByMainSkill = 0;
        if (buff == Buff.Shield && target.Shield > 0)
        {
            target.Shield = 0;
            Add(Kind.RemoveShield, target);
        }
    }

    /// <summary>Makes one group of the effects so far.</summary>
    public void Group()
    {
        var group = new NormalBattleInstantActionGroup { GroupId = Message.SkillId };
        group.Effects.AddRange(Effects.Effects);
        Effects.Effects.Clear();
        Effects.GroupEffects.Add(group);
    }

    /// <summary>Has the name of a passive skill shown over its owner.</summary>
    public NormalBattlePassiveSkillTriggerItem TriggerPassive(Skill passive, Fighter owner)
    {
        var item = new NormalBattlePassiveSkillTriggerItem { SkillId = (uint)passive, TimePoint = (uint)moment, Warrior = owner.Position };
        Message.PassiveSkills ??= new();
        Message.PassiveSkills.PassiveSkills.Add(item);
        return item;
    }

    private void Restore(Kind kind, Fighter source, Fighter target, int amount)
    {
        int gain = Math.Min(amount, target.MaxHp - target.Hp);
        if (gain <= 0)
            return;

        target.Hp += gain;
        source.Entry.HealStats += (ulong)gain;
        Add(kind, target, gain);
    }

    private NormalBattleInstantAction Add(Kind kind, Fighter target, int amount = 0)
    {
        var effect = new NormalBattleInstantAction
        {
            Id = (uint)kind,
            P1 = amount,
            TimePoint = (uint)moment,
            TriggerByMainSkill = Message.SkillId == 0 ? 0u : 1u,
            Warriors = { target.Position },
        };
        Effects.Effects.Add(effect);
        return effect;
    }
}
