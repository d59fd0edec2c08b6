/// <summary>Does nothing; kept for scripts.</summary>
public sealed class FBattleEventLayeredSpineAnimation : FBattleEvent;
