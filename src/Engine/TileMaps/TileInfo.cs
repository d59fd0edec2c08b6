using System.Numerics;
using Engine.Graphics;

namespace Engine.TileMaps;

/// <summary>How a tile looks in one cell. A new one is white, unmoved, without sprite and without collider.</summary>
public struct TileInfo()
{
    /// <summary>About the middle of the cell.</summary>
    public Matrix4x4 Transform = Matrix4x4.Identity;
    public Sprite? Sprite;
    public Color Color = Color.White;

    /// <summary>For the game to read; the layer makes no colliders.</summary>
    public TileCollider Collider;
}
