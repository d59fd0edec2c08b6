using Engine.Scene;

/// <summary>Has no behaviour of its own; scripts may put it on an object.</summary>
public sealed class BattleRecordPlayerGamer : Component;
