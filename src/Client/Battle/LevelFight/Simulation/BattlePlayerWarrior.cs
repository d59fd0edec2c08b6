using Pbdef;

/// <summary>A warrior of a simulated fight, as it stands at one moment.</summary>
public struct BattlePlayerWarrior
{
    public BattleRecordPlayerWarrior? warrior;

    /// <summary>May fall below 0.</summary>
    public int hp;

    /// <summary>What the latest hit has taken.</summary>
    public int damageHp;
    public uint gameIndex, gamePos;

    internal readonly NormalBattleStepWarriorPos Place => new() { GamerIndex = gameIndex, WarriorPos = gamePos };
}
