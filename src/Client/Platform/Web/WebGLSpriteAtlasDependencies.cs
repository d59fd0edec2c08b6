using Engine.Graphics;
using Engine.Scene;

/// <summary>Makes a template depend on an atlas, so that the browser build fetches both together.</summary>
public sealed class WebGLSpriteAtlasDependencies : Component
{
    public SpriteAtlas? dependSpriteAtlas;
}
