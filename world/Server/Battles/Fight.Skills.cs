namespace Velquin.Server;

// What each skill does. How hard it strikes and how long it rests stands in its row.
public sealed partial class Fight
{
    private const int ArtChance = 65, FetterChance = 50;
    private const uint MostBurnLayers = 3, UntilLifted = uint.MaxValue;

    private Skill Choose(Fighter fighter)
    {
        Skill[] ready = [.. fighter.Skills.Where(skill =>
            _tables.Skills[(uint)skill].IsActive != 0 && fighter.ReadyIn.GetValueOrDefault(skill) <= _round && IsOfUse(skill, fighter))];
        if (ready.Length == 0 || !Chance(ArtChance))
            return (Skill)fighter.Row.NormalSkillId;

        Skill art = Pick(ready);
        fighter.ReadyIn[art] = _round + _tables.Skills[(uint)art].Cd;
        return art;
    }

    private bool IsOfUse(Skill skill, Fighter user) => skill switch
    {
        Skill.KeptRain => Standing(user.Side).Count(ally => ally.Health < 0.9f) > 1,
        Skill.MorningDew => Revivable(user) != null || Standing(user.Side).Any(ally => ally.Health < 0.7f),
        Skill.LastGate => user.Stands,
        _ => true,
    };

    private Deed Use(Skill skill, Fighter user)
    {
        var deed = Deed.Of(skill, user.Position);
        int strength = user.Attack * (int)_tables.Skills[(uint)skill].Power / 100;
        switch (skill)
        {
            case Skill.LastGate:
                RaiseGate(deed, user, strength);
                break;
            case Skill.KeptRain:
                foreach (Fighter ally in Standing(user.Side))
                {
                    deed.Aim(ally);
                    deed.Heal(user, ally, strength);
                }
                deed.Group();
                break;
            case Skill.MorningDew:
                DropDew(deed, user, strength);
                break;
            default:
                Attack(deed, skill, user);
                break;
        }
        return deed;
    }

    private void RaiseGate(Deed deed, Fighter guard, int points)
    {
        Fighter[] allies = [.. Standing(guard.Side)];
        foreach (Fighter ally in allies)
        {
            deed.Aim(ally);
            deed.AddShield(ally, ally == guard ? 4 * points : points);
        }
        deed.Put(Buff.Shield, new Lasting(1, guard, _round + 1), allies);
    }

    private void DropDew(Deed deed, Fighter healer, int amount)
    {
        Fighter target = Revivable(healer) ?? Standing(healer.Side).MinBy(ally => ally.Health)!;
        deed.Aim(target);
        if (target.Stands)
        {
            deed.Heal(healer, target, amount);
            return;
        }

        healer.HasRevived = true;
        deed.Revive(healer, target, amount);
    }

    private Fighter? Revivable(Fighter healer) =>
        healer.HasRevived ? null : _fighters.FirstOrDefault(ally => ally.Side == healer.Side && !ally.Stands && !ally.IsSoul);

    private void Attack(Deed deed, Skill skill, Fighter user)
    {
        Fighter[] targets = Targets(skill, user);
        Fighter? guard = skill == Skill.WispAttack ? null : targets.FirstOrDefault(target => target.HoldsTheGate);
        int attack = user.Buffs.ContainsKey(Buff.Might) ? user.Attack * MightPercent / 100 : user.Attack;
        Fighter[] hit = Strike(deed, skill, user, attack, targets);
        foreach (Fighter target in hit.Where(target => target.Stands))
            Afflict(deed, skill, user, target);

        if (skill == Skill.GuidingLight && user.Stands)
            deed.Drain(user, deed.HealthTaken / 2);
        if (guard is { Stands: true, Fetters: [] } && user.Stands)
            StrikeBack(deed.Action.Damage!.DefenderList[Array.IndexOf(targets, guard)], guard, user);
        if (skill == Skill.Undertow && (user.Stands || user.IsSoul) && !IsDecided)
            deed.Action.AdditionalHitActions.Add(Use(Skill.UndertowReturn, user).Action);
    }

    private Fighter[] Targets(Skill skill, Fighter user)
    {
        Fighter[] foes = [.. Standing(Opposite(user.Side))];
        Fighter[] front = [.. foes.Where(foe => foe.IsInFront == foes[0].IsInFront)];
        Fighter[] back = [.. foes.Where(foe => foe.IsInFront == foes[^1].IsInFront)];
        Fighter facing = front.MinBy(foe => Math.Abs((int)foe.File - (int)user.File))!;
        return skill switch
        {
            Skill.Wavebreaker => [.. foes.Where(foe => foe.File == facing.File)],
            Skill.Hillshaker or Skill.CrescentStep => front,
            Skill.OverTheRidge => [foes.MinBy(foe => foe.Hp)!],
            Skill.StagsStep or Skill.FrostDust => [.. foes.OrderBy(_ => _random.Next()).Take(2)],
            Skill.PhoenixEmber or Skill.GhostStamp => foes,
            Skill.GuidingLight => back,
            Skill.TheFare => [foes.MaxBy(foe => foe.Hp)!],
            Skill.StoneGaze => [Pick(foes)],
            _ => [facing],
        };
    }

    private void Afflict(Deed deed, Skill skill, Fighter user, Fighter target)
    {
        var untilNextTurn = new Lasting(1, user, UntilLifted);
        bool canBeFettered = !target.IsBoss && target.Fetters.Length == 0;
        switch (skill)
        {
            case Skill.Hillshaker when canBeFettered && Chance(FetterChance):
                deed.Put(Buff.Stun, untilNextTurn, target);
                break;
            case Skill.FrostDust when canBeFettered && Chance(FetterChance):
                deed.Put(Buff.Freeze, untilNextTurn, target);
                break;
            case Skill.StoneGaze when canBeFettered && Chance(FetterChance):
                deed.Put(Buff.Petrify, untilNextTurn, target);
                break;
            case Skill.TheFare:
                deed.Put(Buff.Debt, untilNextTurn, target);
                break;
            case Skill.PhoenixEmber:
                uint layers = Math.Min(target.Buffs.GetValueOrDefault(Buff.Burn).Layers + (uint)_random.Next(1, 3), MostBurnLayers);
                deed.Put(Buff.Burn, new Lasting(layers, user, _round + 2), target);
                break;
        }
    }

    /// <summary>Lan and Jin Yu strike every foe with the strength of the whole party, from a place beyond the six.</summary>
    private Deed JointArt(uint side)
    {
        var deed = Deed.Of(Skill.JointArt, new() { GamerIndex = side, WarriorPos = JointArtPlace });
        Strike(deed, Skill.JointArt, null, Standing(side).Sum(hero => hero.Attack), [.. Standing(Opposite(side))]);
        foreach (Fighter partner in Partners(side))
            partner.Entry.DamageStats += (ulong)deed.HealthTaken / 2;
        return deed;
    }

    private Fighter[] Partners(uint side) =>
        [.. Standing(side).Where(hero => (Skill)hero.Row.NormalSkillId is Skill.LancerAttack or Skill.DancerAttack)];

    private static uint Opposite(uint side) => 3 - side;

    private bool Chance(int percent) => _random.Next(100) < percent;

    private T Pick<T>(T[] choices) => choices[_random.Next(choices.Length)];
}
