/// <summary>Does nothing.</summary>
[ForScripts]
public sealed class FBattleEventWarriorAttack : FBattleEvent;
