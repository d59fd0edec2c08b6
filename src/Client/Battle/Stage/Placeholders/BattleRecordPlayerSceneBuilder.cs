/// <summary>Has no behaviour of its own; kept for scripts.</summary>
public sealed class BattleRecordPlayerSceneBuilder;
