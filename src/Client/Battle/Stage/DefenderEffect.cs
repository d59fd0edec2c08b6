using Engine.Scene;

/// <summary>An effect of a skill has appeared on somebody at whom it aims.</summary>
/// <param name="Attacker">Null for a side's combined attack.</param>
/// <param name="IsHit">Whether it is the spark of a hit. A hit that misses has one too.</param>
public readonly record struct DefenderEffect(
    SceneObject Effect, BattleRecordPlayerWarrior Defender, BattleRecordPlayerWarrior? Attacker, bool IsHit)
{
    internal void Tell() => EventCenter.Invoke(BattleEvents.DefenderEffectShown, this);
}
