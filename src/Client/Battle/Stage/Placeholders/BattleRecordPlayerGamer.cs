using Engine.Scene;

/// <summary>Has no behaviour of its own.</summary>
[ForScripts]
public sealed class BattleRecordPlayerGamer : Component;
