using Engine;
using glib;
using static LevelFightControll;
using static LevelFightControll.SkillTargetType;

/// <summary>Whom a skill hits in the fights that the client makes up. The enemies are the living ones, and there is at least one.</summary>
internal static class SkillTargets
{
    /// <summary>Where a rule leaves a choice, the first enemy is hit; a rule that it does not know hits any one.</summary>
    public static IEnumerable<T> InEndlessFight<T>(SkillTargetType rule, List<T> enemies, Func<T, uint> positionOf) => rule switch
    {
        SKILL_TARGET_ENEMY_ALL => enemies,
        SKILL_TARGET_ENEMY_FRONT_ROW => Row(enemies, positionOf, behind: false),
        SKILL_TARGET_ENEMY_BACK_ROW => Row(enemies, positionOf, behind: true),
        SKILL_TARGET_ENEMY_RANDOM_COLUMN or SKILL_TARGET_ENEMY_SINGLE_COLUMN => Column(enemies, positionOf, positionOf(enemies[0])),
        SKILL_TARGET_ENEMY_SINGLE => [enemies[0]],
        SKILL_TARGET_ENEMY_FRONT_ROW_SELECT => Row(enemies, positionOf, behind: false).Take(1),
        SKILL_TARGET_ENEMY_BACK_ROW_SELECT => Row(enemies, positionOf, behind: true).Take(1),
        _ => [enemies[RandomSource.Shared.Range(0, enemies.Count)]],
    };

    /// <summary>The enemy opposite the attacker is preferred, other choices are random, and an unknown rule hits nobody.</summary>
    /// <param name="picks">For the rules that select; 0 counts as 1.</param>
    public static List<T> InSimulation<T>(
        SkillTargetType rule, uint picks, uint attackerPosition, List<T> enemies, Func<T, uint> positionOf)
    {
        return rule switch
        {
            SKILL_TARGET_ENEMY_ALL => enemies,
            SKILL_TARGET_ENEMY_FRONT_ROW => Row(enemies, positionOf, behind: false),
            SKILL_TARGET_ENEMY_BACK_ROW => Row(enemies, positionOf, behind: true),
            SKILL_TARGET_ENEMY_RANDOM_COLUMN => AnyColumn(),
            SKILL_TARGET_ENEMY_SINGLE_COLUMN => Column(enemies, positionOf, attackerPosition) is [_, ..] opposite ? opposite : AnyColumn(),
            SKILL_TARGET_ENEMY_SINGLE =>
                enemies.FindAll(enemy => positionOf(enemy) == attackerPosition) is [_, ..] opposite ? opposite : Draw(enemies, 1),
            SKILL_TARGET_ENEMY_FRONT_ROW_SELECT => Draw(Row(enemies, positionOf, behind: false), picks),
            SKILL_TARGET_ENEMY_BACK_ROW_SELECT => Draw(Row(enemies, positionOf, behind: true), picks),
            SKILL_TARGET_ENEMY_ALL_SELECT => Draw(enemies, picks),
            _ => [],
        };

        List<T> AnyColumn() => Column(enemies, positionOf, positionOf(G.RandomManager.Element(enemies)));
    }

    /// <summary>When nobody stands in that row, all stand in the other.</summary>
    private static List<T> Row<T>(List<T> enemies, Func<T, uint> positionOf, bool behind) =>
        enemies.FindAll(enemy => Formation.IsBehind(positionOf(enemy)) == behind) is [_, ..] row ? row : enemies;

    private static List<T> Column<T>(List<T> enemies, Func<T, uint> positionOf, uint position) =>
        enemies.FindAll(enemy => Formation.PairOf(positionOf(enemy)) == Formation.PairOf(position));

    private static List<T> Draw<T>(List<T> candidates, uint picks)
    {
        List<T> left = [.. candidates];
        List<T> drawn = [];
        while (left.Count > 0 && drawn.Count < Math.Max(picks, 1))
        {
            int index = G.RandomManager.Int(0, left.Count);
            drawn.Add(left[index]);
            left.RemoveAt(index);
        }
        return drawn;
    }
}
