/// <summary>Does nothing.</summary>
[ForScripts]
public sealed class FBattleEventInstantEffect : FBattleEvent;
