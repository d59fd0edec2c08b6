using Engine.Graphics;
using Engine.Scene;

/// <summary>Holds sprites for scripts.</summary>
public sealed class SpriteAssets : Component
{
    public Sprite?[]? sprites;
}
