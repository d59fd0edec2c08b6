/// <summary>A hero's line in the result: harm done, healing and harm taken, each against the party's highest.</summary>
public sealed class HeroStatsPart : Part
{
    public required Image head, tribe;
    public required Text name;
    public required SceneObject best;
    public required StatBarPart damage, healing, harmTaken;

    public void Show(NormalBattleGamerFormationWarrior hero, NormalBattleGamerFormationWarrior[] party)
    {
        // Assumes the hero has rows in both tables, as the heroes ResultPart passes come from
        // BattleReport.WarriorsOf, which drops unknown ones.
        var row = TableRow.Get<HERONEW_CONF>(hero.WarriorId);
        head.Show(row.Card);
        tribe.Show(TableRow.Get<TRIBE_CONF>(row.Tribe).Icon);
        name.Content = Localized.Of(row.Name);
        // Damage and healing count together, and MaxBy keeps the first of equals. With the party
        // sorted by damage, 50 + 10 wins over 40 + 20.
        best.Active = hero == party.MaxBy(other => other.DamageStats + other.HealStats);
        damage.Show(hero.DamageStats, party.Max(other => other.DamageStats));
        healing.Show(hero.HealStats, party.Max(other => other.HealStats));
        harmTaken.Show(hero.SufferStats, party.Max(other => other.SufferStats));
    }

    /// <summary>
    /// Show must have run before, since each bar grows to the share stored there.
    /// </summary>
    public void Grow(float delay)
    {
        damage.Grow(delay);
        healing.Grow(delay);
        harmTaken.Grow(delay);
    }
}
