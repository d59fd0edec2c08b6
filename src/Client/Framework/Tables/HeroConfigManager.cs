using Pbdef;

/// <summary>Which tribe beats which, and what a hero looks like at a star level. Nothing is found until the tables have loaded.</summary>
public sealed class HeroConfigManager : Singleton<HeroConfigManager>
{
    private const string UnknownHeroIcon = "hero_boyu_0";

    private readonly Dictionary<uint, TRIBE_CONF> m_tribeConfig = [];
    private readonly Dictionary<uint, HERONEW_CONF> m_heroConfig = [];

    public HeroConfigManager()
    {
        TableRows.Load<TRIBE_CONF>(row => m_tribeConfig[row.Id] = row);
        TableRows.Load<HERONEW_CONF>(row => m_heroConfig[row.Id] = row);
    }

    public bool IsTribeKill(uint selfTribeId, uint targetTribeId) =>
        m_tribeConfig.GetValueOrDefault(selfTribeId)?.Restraint == targetTribeId;

    public string GetIconRes(uint id, uint starLevel) =>
        m_heroConfig.TryGetValue(id, out HERONEW_CONF? hero) ? GetHeroIconRes(hero, starLevel) : UnknownHeroIcon;

    public string GetHeroIconRes(HERONEW_CONF hero, uint starLevel)
    {
        int stage = starLevel switch { <= 5 => 1, <= 9 => 2, _ => 3 };
        return $"{hero.Icon}_{GetModel(hero.ModelRes, stage)}";
    }

    /// <summary>The index of the model for a star stage, counted from 1; a hero with fewer models keeps the last.</summary>
    public int GetModel(IReadOnlyList<uint> models, int stage) => models.Count == 0 ? 0 : Math.Min(stage, models.Count) - 1;
}
