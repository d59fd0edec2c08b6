using System.Numerics;
using Engine.Scene;

/// <summary>Authored data of a level map, whose meaning is up to the scripts.</summary>
public sealed class UILevelMapContainer : Component
{
    public Vector2 mainVelocity;
    public uint[] itemList = [];

    public Vector2 GetMainVelocity => mainVelocity;

    public uint[] GetItemList => itemList;
}
