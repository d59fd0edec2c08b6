/// <summary>Does nothing.</summary>
[ForScripts]
public sealed class FBattleEventAttackState : FBattleEvent;
