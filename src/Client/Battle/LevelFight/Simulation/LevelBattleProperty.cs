/// <summary>One action of a simulated fight.</summary>
public struct LevelBattleProperty
{
    public BattlePlayerWarrior attacker;
    public uint skillId;

    /// <summary>In the order in which they are hit, each as it stands after the hit.</summary>
    public List<BattlePlayerWarrior> denfeners;
}
