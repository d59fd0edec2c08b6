using System.Collections;

/// <summary>Loaded packages by their id. One that could not be loaded is kept as an empty one, and is not asked for again.</summary>
internal sealed class SkillPackageCache
{
    private readonly Dictionary<uint, BattleRecordPlayerSkillRuntimeItem> _packages = [];
    private int _timesEmptied;

    /// <summary>The id of the package that a skill's row names, if it names one.</summary>
    public static uint? PackageIdOf(uint skillId) =>
        uint.TryParse(SkillConfigManager.Instance.GetSKilRes(skillId), out uint packageId) ? packageId : null;

    public BattleRecordPlayerSkillRuntimeItem? Find(uint packageId) => _packages.GetValueOrDefault(packageId);

    public IEnumerator LoadPackageOf(uint skillId)
    {
        if (PackageIdOf(skillId) is not { } packageId || IsKept(packageId))
            yield break;

        int timesEmptied = _timesEmptied;
        var package = new BattleRecordPlayerSkillRuntimeItem();
        try
        {
            yield return package.LoadSkill(packageId);
            if (timesEmptied == _timesEmptied && !IsKept(packageId))
                _packages[packageId] = package;
        }
        finally
        {
            // The load was stopped, its battle is over, or another routine was quicker.
            if (Find(packageId) != package)
                package.Dispose();
        }
    }

    public void Empty()
    {
        _timesEmptied++;
        foreach (BattleRecordPlayerSkillRuntimeItem package in _packages.Values)
            package.Dispose();
        _packages.Clear();
    }

    /// <summary>A timeline that goes disposes the packages that its events hold. Such a one has to be loaded again.</summary>
    private bool IsKept(uint packageId) => Find(packageId) is { SkillConf: not null };
}
