/// <summary>Does nothing; kept for scripts.</summary>
public sealed class FBattleEventAttackState : FBattleEvent;
