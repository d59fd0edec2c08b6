/*
 * Keeps an array of sprites on a scene object; the array and its entries may be null.
 */
using Engine.Graphics;
using Engine.Scene;

/// <summary>Holds sprites.</summary>
[ForScripts]
public sealed class SpriteAssets : Component
{
    public Sprite?[]? sprites;
}
