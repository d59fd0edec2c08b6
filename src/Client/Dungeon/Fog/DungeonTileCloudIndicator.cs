using Engine.Scene;

/// <summary>On an object named "x|y": puts that cell under the fog, and lets it be tapped, although no tile stands on it.</summary>
public sealed class DungeonTileCloudIndicator : Component;
