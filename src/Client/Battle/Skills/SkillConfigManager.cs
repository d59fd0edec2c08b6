using glib;
using Pbdef;

/// <summary>What battles read from the table of skills. An unknown skill has neither name nor package.</summary>
public sealed class SkillConfigManager : Singleton<SkillConfigManager>
{
    [ForScripts]
    public void Init()
    {
    }

    /// <summary>The id of the skill's package, as text.</summary>
    public string? GetSKilRes(uint id) => RowOf(id)?.SkillResName;

    public string? GetSkillName(uint id) => RowOf(id)?.Name;

    private static SKILL_CONF? RowOf(uint id) => G.ConfDataSystem.GetConfItemFromUintDic(nameof(SKILL_CONF), id) as SKILL_CONF;
}
