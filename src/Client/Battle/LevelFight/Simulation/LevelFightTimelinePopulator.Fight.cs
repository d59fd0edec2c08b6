using Engine;
using glib;
using Pbdef;

// The whole fight, worked out before anything is shown.
public sealed partial class LevelFightTimelinePopulator
{
    private const int PlainDamage = 20;

    private readonly List<BattlePlayerWarrior> leftWarriors, rightWarriors;

    /// <summary>The sides act in turn until one has fallen or the rounds are over. A round has an action for each warrior.</summary>
    public List<LevelBattleProperty>? CalcProperties()
    {
        if (isDisposed)
            return null;

        List<LevelBattleProperty> actions = [];
        int turns = BattleDataSystemUtils.MaxLevelFightRound * (leftWarriors.Count + rightWarriors.Count);
        for (int turn = 0; turn < turns; turn++)
        {
            bool isLeft = turn % 2 == 0;
            List<BattlePlayerWarrior> attackers = Living(isLeft ? leftWarriors : rightWarriors);
            List<BattlePlayerWarrior> defenders = Living(isLeft ? rightWarriors : leftWarriors);
            if (attackers.Count == 0 || defenders.Count == 0)
                break;
            if (Act(G.RandomManager.Element(attackers), defenders) is { denfeners.Count: > 0 } action)
                actions.Add(action);
        }
        return actions;
    }

    /// <summary>Books the HP of that copy for the warrior of its side and position.</summary>
    public void ChangeWarriorTargetHp(BattlePlayerWarrior changed)
    {
        List<BattlePlayerWarrior> side = changed.gameIndex == Formation.OwnSide ? leftWarriors : rightWarriors;
        int index = side.FindIndex(entry => entry.gameIndex == changed.gameIndex && entry.gamePos == changed.gamePos);
        if (!isDisposed && index >= 0)
            side[index] = side[index] with { hp = changed.hp, damageHp = side[index].hp - changed.hp };
    }

    /// <summary>The HP that is left after one random hit, which may be less than 0.</summary>
    /// <param name="isNpc">Whether it is a monster that is hit.</param>
    public int GetRandomHp(bool isNpc, int tempHp)
    {
        float full = isNpc ? _currentCampginConf.MaxNpcHp : _currentCampginConf.MaxNpcAtk;
        float damage = LevelFightPopulatorHelper.RollDamageFactor() * full;
        if (RandomSource.Shared.Fraction < ConstConfigManager.Instance.MAIN_INTERFACE_DAMAGE_CRIT)
            damage *= ConstConfigManager.Instance.DEFAULT_ATTR_TYPE_CRIT_MULTIPLE;
        return tempHp - (int)damage;
    }

    public int GetRandomHp(int tempHp) => Math.Max(tempHp - PlainDamage, 0);

    private static List<BattlePlayerWarrior> Living(List<BattlePlayerWarrior> side) => side.FindAll(entry => entry.hp > 0);

    /// <summary>Heroes begin with the same HP as the monsters.</summary>
    private List<BattlePlayerWarrior> WarriorsOf(uint side)
    {
        int startHp = int.CreateSaturating(_currentCampginConf.MaxNpcHp);
        List<BattlePlayerWarrior> present = [];
        for (uint position = 1; position <= Formation.Places; position++)
        {
            if (LevelFightBattleRecordPlayerTimelineContext.GetWarrior(side, position) is { } warrior)
                present.Add(new BattlePlayerWarrior { warrior = warrior, hp = startHp, gameIndex = side, gamePos = position });
        }
        return present;
    }

    private LevelBattleProperty? Act(BattlePlayerWarrior attacker, List<BattlePlayerWarrior> enemies)
    {
        if (attacker.warrior?.GetAllSkillId() is not { Count: > 0 } skills)
            return null;

        HeroSkillUseItem skill = G.RandomManager.Element(skills);
        var rule = (LevelFightControll.SkillTargetType)skill.Target;
        List<BattlePlayerWarrior> targets = SkillTargets.InSimulation(rule, skill.Param, attacker.gamePos, enemies, enemy => enemy.gamePos);
        return new LevelBattleProperty { attacker = attacker, skillId = skill.Id, denfeners = targets.ConvertAll(ChangeDamageBlood) };
    }

    private BattlePlayerWarrior ChangeDamageBlood(BattlePlayerWarrior defender)
    {
        int left = GetRandomHp(defender.gameIndex == Formation.FoeSide, defender.hp);
        BattlePlayerWarrior hit = defender with { hp = left, damageHp = defender.hp - left };
        ChangeWarriorTargetHp(hit);
        return hit;
    }
}
