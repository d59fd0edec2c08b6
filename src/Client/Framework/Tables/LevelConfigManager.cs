using Pbdef;

/// <summary>The campaign's levels by id. Nothing is found until the table has loaded.</summary>
public sealed class LevelConfigManager : Singleton<LevelConfigManager>
{
    private readonly Dictionary<uint, LEVEL_CONF> m_levelConfsDic = [];

    public LevelConfigManager() => TableRows.Load<LEVEL_CONF>(row => m_levelConfsDic[row.Id] = row);

    /// <summary>The name of the level's battle background, or the empty text.</summary>
    public string GetLevelBgByCampaignId(uint campaignId) => m_levelConfsDic.GetValueOrDefault(campaignId)?.BattleMap ?? "";
}
