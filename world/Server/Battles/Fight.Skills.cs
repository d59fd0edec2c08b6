/*
 * Chooses a fighter's skill and carries it out as one recorded action. Choose picks an art that is
 * rested and useful, or else the plain attack; Use then shields, heals or revives directly, and
 * sends the remaining skills to Attack. Attack finds the targets, lets Strike land the blows, and
 * adds debuffs, drain, counter-attack and second strike in that order. JointArt bypasses this path
 * and calls Strike itself. Those who attack need a standing foe, which callers ensure by checking
 * IsDecided.
 */
namespace Velquin.Server;

// What each skill does. How hard it strikes and how long it rests stands in its row.
public sealed partial class Fight
{
    private const int ArtChance = 65;
    private const int GuardsOwnShields = 4;
    /// <summary>
    /// Rounds are compared with LastRound, so a buff with UntilLifted does not run out by itself
    /// and has to be removed explicitly.
    /// </summary>
    private const uint MostBurnLayers = 3, UntilLifted = uint.MaxValue;

    private Skill Choose(Fighter fighter)
    {
        // A skill not yet used has no entry and counts as ready from round 0.
        Skill[] ready = [.. fighter.Skills.Where(skill =>
            _tables.Skills[(uint)skill].IsActive != 0 && fighter.ReadyIn.GetValueOrDefault(skill) <= _round && IsOfUse(skill, fighter))];
        if (ready.Length == 0 || !Chance(ArtChance))
            return (Skill)fighter.Row.NormalSkillId;

        Skill art = Pick(ready);
        // With a Cd of 3, an art used in round 2 is ready again in round 5.
        fighter.ReadyIn[art] = _round + _tables.Skills[(uint)art].Cd;
        return art;
    }

    /// <summary>
    /// Keeps arts from being wasted. Healing all needs two allies below 90 percent; the single heal
    /// needs one below 70 or someone to revive. Souls choose skills too, but may not raise shields.
    /// </summary>
    private bool IsOfUse(Skill skill, Fighter user) => skill switch
    {
        Skill.KeptRain => Standing(user.Side).Count(ally => ally.HpShare < 0.9f) > 1,
        Skill.MorningDew => Revivable(user) != null || Standing(user.Side).Any(ally => ally.HpShare < 0.7f),
        Skill.LastGate => user.Stands,
        _ => true,
    };

    private ActionBuilder Use(Skill skill, Fighter user)
    {
        var action = ActionBuilder.Of(skill, user.Position);
        // Serves shields and heals only. Attack passes the plain attack value on, and Strike
        // applies the power there.
        int strength = user.Attack * (int)_tables.Skills[(uint)skill].Power / 100;
        switch (skill)
        {
            case Skill.LastGate:
                ShieldAllies(action, user, strength);
                break;
            case Skill.KeptRain:
                foreach (Fighter ally in Standing(user.Side))
                {
                    action.AddTarget(ally);
                    action.Heal(user, ally, strength);
                }
                // Comes after the heals, because it gathers the effects entered so far. Allies at
                // full health have added none.
                action.Group();
                break;
            case Skill.MorningDew:
                HealOrRevive(action, user, strength);
                break;
            default:
                Attack(action, skill, user);
                break;
        }
        return action;
    }

    private void ShieldAllies(ActionBuilder action, Fighter guard, int points)
    {
        Fighter[] allies = [.. Standing(guard.Side)];
        foreach (Fighter ally in allies)
        {
            action.AddTarget(ally);
            action.AddShield(ally, ally == guard ? GuardsOwnShields * points : points);
        }
        // Cast in round 3, it lasts through round 4 and goes at the start of round 5, along with
        // any shield points left.
        action.AddBuff(Buff.Shield, new ActiveBuff(1, guard, _round + 1), allies);
    }

    private void HealOrRevive(ActionBuilder action, Fighter healer, int amount)
    {
        // The fallen come before the wounded. IsOfUse has made sure that one of the two exists.
        Fighter target = Revivable(healer) ?? Standing(healer.Side).MinBy(ally => ally.HpShare)!;
        action.AddTarget(target);
        if (target.Stands)
        {
            action.Heal(healer, target, amount);
            return;
        }

        // Each healer revives once; after that Revivable gives null and only the heal remains.
        healer.HasRevived = true;
        action.Revive(healer, target, amount);
    }

    /// <summary>
    /// The fighters are sorted by speed, so the fastest of the fallen comes first. Souls are passed
    /// over, as they still act.
    /// </summary>
    private Fighter? Revivable(Fighter healer) =>
        healer.HasRevived ? null : _fighters.FirstOrDefault(ally => ally.Side == healer.Side && !ally.Stands && !ally.IsSoul);

    private void Attack(ActionBuilder action, Skill skill, Fighter user)
    {
        Fighter[] targets = Targets(skill, user);
        // Chosen before the blows, then checked again after them.
        Fighter? guard = skill == Skill.WispAttack ? null : targets.FirstOrDefault(target => target.IsGuarding);
        int attack = user.Buffs.ContainsKey(Buff.Might) ? user.Attack * MightPercent / 100 : user.Attack;
        Fighter[] hit = Strike(action, skill, user, attack, targets);
        // Those missed are not in the list, and those who fell get no debuff.
        foreach (Fighter target in hit.Where(target => target.Stands))
            ApplyDebuff(action, skill, user, target);

        // Counts the full blow even beyond the target's last health, but neither what shields
        // absorbed nor what a guard took for another. Restore caps the gain at the drinker's
        // maximum.
        if (skill == Skill.GuidingLight && user.Stands)
            action.Drain(user, action.HpDamage / 2);
        // A stun or freeze that this very attack has just landed silences the counter-attack,
        // while a missed blow is still answered.
        if (guard is { Stands: true, Disables: [] } && user.Stands)
            CounterAttack(action.Message.Damage!.DefenderList[Array.IndexOf(targets, guard)], guard, user);
        // The return strike is nested in this action's message instead of being a step of its own.
        // It chooses its targets afresh, so a foe must still stand.
        if (skill == Skill.Undertow && (user.Stands || user.IsSoul) && !IsDecided)
            action.Message.AdditionalHitActions.Add(Use(Skill.UndertowReturn, user).Message);
    }

    private Fighter[] Targets(Skill skill, Fighter user)
    {
        Fighter[] foes = [.. Standing(Opposite(user.Side))];
        // Rows follow the team's own order: front is the row of the first standing foe, back that
        // of the last. Once a single row is left, both hold everyone.
        Fighter[] front = [.. foes.Where(foe => foe.IsInFront == foes[0].IsInFront)];
        Fighter[] back = [.. foes.Where(foe => foe.IsInFront == foes[^1].IsInFront)];
        Fighter facing = front.MinBy(foe => Math.Abs((int)foe.Column - (int)user.Column))!;
        return skill switch
        {
            Skill.Wavebreaker => [.. foes.Where(foe => foe.Column == facing.Column)],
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

    private void ApplyDebuff(ActionBuilder action, Skill skill, Fighter user, Fighter target)
    {
        var untilNextTurn = new ActiveBuff(1, user, UntilLifted);
        // Checked before the chance is rolled, so bosses and the already disabled use up no random
        // draw.
        bool canBeDisabled = !target.IsBoss && target.Disables.Length == 0;
        switch (skill)
        {
            case Skill.Hillshaker when canBeDisabled && Chance(DisableChance):
                action.AddBuff(Buff.Stun, untilNextTurn, target);
                break;
            case Skill.FrostDust when canBeDisabled && Chance(DisableChance):
                action.AddBuff(Buff.Freeze, untilNextTurn, target);
                break;
            case Skill.StoneGaze when canBeDisabled && Chance(DisableChance):
                action.AddBuff(Buff.Petrify, untilNextTurn, target);
                break;
            case Skill.TheFare:
                action.AddBuff(Buff.Debt, untilNextTurn, target);
                break;
            case Skill.PhoenixEmber:
                // A target that does not burn starts from 0 layers. One or two are added, so 2 and
                // 2 end at 3.
                uint layers = Math.Min(target.Buffs.GetValueOrDefault(Buff.Burn).Layers + (uint)_random.Next(1, 3), MostBurnLayers);
                // Set in round 1, it burns at the start of rounds 2 and 3 and is gone in round 4.
                // A new hit replaces the source and restarts the count.
                action.AddBuff(Buff.Burn, new ActiveBuff(layers, user, _round + 2), target);
                break;
        }
    }

    /// <summary>Lan and Jin Yu strike every foe with the strength of the whole party, from a place beyond the six.</summary>
    private ActionBuilder JointArt(uint side)
    {
        var action = ActionBuilder.Of(Skill.JointArt, new() { GamerIndex = side, WarriorPos = JointArtPlace });
        // With no user, Strike applies no restraint and credits nobody, so the partners are
        // credited below with half each.
        Strike(action, Skill.JointArt, null, Standing(side).Sum(hero => hero.Attack), [.. Standing(Opposite(side))]);
        foreach (Fighter partner in Partners(side))
            partner.Entry.DamageStats += (ulong)action.HpDamage / 2;
        return action;
    }

    private Fighter[] Partners(uint side) =>
        [.. Standing(side).Where(hero => (Skill)hero.Row.NormalSkillId is Skill.LancerAttack or Skill.DancerAttack)];

    private static uint Opposite(uint side) => side == AttackingSide ? DefendingSide : AttackingSide;

    /// <summary>
    /// The draw runs from 0 to 99, so 65 succeeds in 65 of 100 cases.
    /// </summary>
    private bool Chance(int percent) => _random.Next(100) < percent;

    private T Pick<T>(T[] choices) => choices[_random.Next(choices.Length)];
}
