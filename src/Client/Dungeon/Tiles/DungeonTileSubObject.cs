using Engine;
using Engine.Scene;

/// <summary>A part of a tile that events and scripts find by name.</summary>
[Authored]
public class DungeonTileSubObject
{
    public string name = "";
    public SceneObject? obj;
}
