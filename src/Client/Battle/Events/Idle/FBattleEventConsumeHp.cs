/// <summary>Does nothing.</summary>
[ForScripts]
public sealed class FBattleEventConsumeHp : FBattleEvent;
