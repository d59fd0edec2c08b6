/// <summary>A collector for <see cref="BattleRecordPreParser"/>, which leaves it empty.</summary>
[ForScripts]
public sealed class BattleRecordPreParseData
{
    public HashSet<uint> TriggerredSkillSet { get; } = [];

    public HashSet<uint> TriggerredInstantEffectSet { get; } = [];

    public HashSet<uint> TriggerredBuffSet { get; } = [];

    public HashSet<uint> TriggerredStateSet { get; } = [];
}
