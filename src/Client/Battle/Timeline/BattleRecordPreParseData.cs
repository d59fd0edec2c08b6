/// <summary>A collector that scripts may hand to <see cref="BattleRecordPreParser"/>, which leaves it empty.</summary>
public sealed class BattleRecordPreParseData
{
    public HashSet<uint> TriggerredSkillSet { get; } = [];

    public HashSet<uint> TriggerredInstantEffectSet { get; } = [];

    public HashSet<uint> TriggerredBuffSet { get; } = [];

    public HashSet<uint> TriggerredStateSet { get; } = [];
}
