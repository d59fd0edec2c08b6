using System.Collections;
using Pbdef;

/// <summary>Keeps the loaded skill packages: those of the record that plays, and apart from them those of the level fight.</summary>
public sealed class BattleSkillManager : Singleton<BattleSkillManager>
{
    private readonly SkillPackageCache skillItems = new();
    private readonly SkillPackageCache levelSkillItems = new();

    /// <summary>Loads the package of the action, then those of its additional hits, depth first.</summary>
    public IEnumerator InitRecordSkills(NormalBattleSkillStepAction action)
    {
        yield return InitItem(action.SkillId);
        foreach (NormalBattleSkillStepAction hit in action.AdditionalHitActions)
            yield return InitRecordSkills(hit);
    }

    public IEnumerator InitItem(uint skillId) => skillItems.LoadPackageOf(skillId);

    public IEnumerator InitLevelItem(uint skillId) => levelSkillItems.LoadPackageOf(skillId);

    /// <summary>Loads the packages of a simulated fight.</summary>
    public IEnumerator InitSkills(List<LevelBattleProperty>? battleProperty)
    {
        foreach (LevelBattleProperty action in battleProperty ?? [])
            yield return InitLevelItem(action.skillId);
    }

    /// <summary>Loads nothing: a record's packages are loaded step by step.</summary>
    public IEnumerator InitSkills(NormalBattleRecordData recordData)
    {
        yield break;
    }

    /// <param name="skillId">The id of the package, not that of a skill.</param>
    public BattleRecordPlayerSkillRuntimeItem? GetSkillRunTimeItem(uint skillId) => skillItems.Find(skillId);

    /// <param name="skillId">The id of the package, not that of a skill.</param>
    public BattleRecordPlayerSkillRuntimeItem? GetLevelSkillRuneTimeItem(uint skillId) => levelSkillItems.Find(skillId);

    public void DisposeAll() => skillItems.Empty();

    public void DisposeAllLevelSkills() => levelSkillItems.Empty();
}
