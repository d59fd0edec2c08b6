/// <summary>Does nothing.</summary>
[ForScripts]
public sealed class FBattleEventLayeredSpineAnimation : FBattleEvent;
