using Pbdef;

/// <summary>Warriors come back to life.</summary>
public sealed class FBattleEventRespawn : FBattleInstantEvent
{
    protected override void Apply(BattleRecordPlayerWarrior warrior, NormalBattleInstantAction effect) => warrior.RespawnByHp(effect.P1);
}
