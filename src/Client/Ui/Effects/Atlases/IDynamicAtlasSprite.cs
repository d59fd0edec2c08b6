using Engine.Graphics;

/// <summary>Whoever shows a sprite of a runtime atlas, and is given it again when it moves.</summary>
public interface IDynamicAtlasSprite
{
    /// <summary>Rises whenever it lets a sprite go, which voids the requests made before.</summary>
    int Version { get; }

    string? GetBundleName();

    string? GetSpriteName();

    /// <param name="sprite">Null when it could not be loaded.</param>
    void ResetSprite(Sprite? sprite);
}
