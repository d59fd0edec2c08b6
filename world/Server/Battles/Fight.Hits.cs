/*
 * Resolves the blows of an attack against the fighters' live state and enters each into the action
 * being written. Strike is the way in: for each target it settles miss, damage, critical hit and
 * guard in turn, and only after the last blow clears spent shields and turns the fallen into
 * souls. CounterAttack answers a finished blow. The random draws come from the fight's one seeded
 * generator, so changing their order or number changes the record a seed gives.
 */
using Pbdef;

namespace Velquin.Server;

// How a blow lands: misses, critical hits, restraint, the guard who steps in, and the last light of the fallen.
public sealed partial class Fight
{
    private const int MissChance = 8, CriticalChance = 15;
    private const int CriticalPercent = 150, RestraintPercent = 125;

    /// <summary>The defence that halves all damage.</summary>
    private const int HalvingDefence = 600;

    /// <summary>Answers those who were hit. Only plain attacks can miss.</summary>
    private Fighter[] Strike(ActionBuilder action, Skill skill, Fighter? user, int attack, Fighter[] targets)
    {
        // The wisp's touch is a ghost's: it passes shields and guards, and leaves no last light.
        bool isGhostly = skill == Skill.WispAttack;
        // False for the joint art, which has no user and so cannot miss.
        bool isPlain = (uint)skill == user?.Row.NormalSkillId;
        List<Fighter> hit = [];
        foreach (Fighter target in targets)
        {
            // Entered before the miss is rolled, so the record's defenders match the targets index
            // by index. Attack relies on that to find the guard's blow.
            NormalBattleDefender blow = action.AddTarget(target);
            if (isPlain && !target.IsBoss && target.Disables.Length == 0 && Chance(MissChance))
            {
                blow.DefendMode = NormalBattleStepDefendMode.NbsdefendModeMiss;
                continue;
            }

            // Power 100 with attack 1000 against defence 600 gives 500, spread by the roll to
            // between 475 and 525, and no blow falls below 1. Restraint and critical hits then
            // multiply in whole numbers: 101 becomes 126, then 189.
            int damage = RollDamage(attack, _tables.Skills[(uint)skill].Power, target);
            if (user != null && _tables.Tribes[user.Row.Tribe].Restraint == target.Row.Tribe)
                damage = damage * RestraintPercent / 100;
            if (skill == Skill.OverTheRidge || Chance(CriticalChance))
            {
                blow.AttkMode = NormalBattleStepAttackMode.NbsattkModeCrit;
                damage = damage * CriticalPercent / 100;
            }
            // Only a lone target is guarded. Of 200 damage the guard takes 140, through his own
            // shield, and the target 60.
            if (targets.Length == 1 && !isGhostly && Standing(target.Side).FirstOrDefault(ally => ally.IsGuarding) is { } guard
                && guard != target)
            {
                int taken = damage * TakenForAnotherPercent / 100;
                action.StepIn(guard, target, user, taken);
                damage -= taken;
            }
            blow.Defender!.DataChange = ActionBuilder.ApplyDamage(user, target, damage, pierces: isGhostly);
            hit.Add(target);
        }

        // Looks at the whole side, since a guard who stepped in may have lost his shield too. The
        // targets must not be empty.
        foreach (Fighter bare in Standing(targets[0].Side).Where(foe => foe.Shield == 0 && foe.Buffs.ContainsKey(Buff.Shield)))
            action.RemoveBuff(Buff.Shield, bare);
        if (!isGhostly)
            TurnIntoSouls(action, [.. hit.Where(target => !target.Stands && target.Skills.Contains(Skill.LastLight))]);
        return [.. hit];
    }

    private void CounterAttack(NormalBattleDefender blow, Fighter guard, Fighter attacker)
    {
        uint skill = guard.Row.NormalSkillId;
        int damage = RollDamage(guard.Attack, _tables.Skills[skill].Power, attacker);
        blow.CounterAttk = new() { SkillId = skill, CounterAttkData = ActionBuilder.ApplyDamage(guard, attacker, damage) };
    }

    private static void TurnIntoSouls(ActionBuilder action, Fighter[] fallen)
    {
        foreach (Fighter hero in fallen)
        {
            // The keys are copied because RemoveBuff changes the dictionary.
            foreach (Buff buff in hero.Buffs.Keys.ToArray())
                action.RemoveBuff(buff, hero);
            // Without the skill, the same fighter cannot become a soul twice.
            hero.Skills.Remove(Skill.LastLight);
            hero.SoulTurns = SoulTurns;
            action.TriggerPassive(Skill.LastLight, hero);
        }
        if (fallen.Length > 0)
            action.AddBuff(Buff.Soul, new ActiveBuff(1, fallen[0], UntilLifted), fallen);
    }

    /// <summary>That share of an attack, less the target's defence, give or take a twentieth.</summary>
    private int RollDamage(int attack, uint percent, Fighter target) =>
        (int)Math.Max(1, attack * percent / 100.0 * HalvingDefence / (HalvingDefence + target.Defence) * _random.Next(95, 106) / 100);
}
