namespace Engine.Graphics;

/// <summary>A set of sprites that are found by name.</summary>
public sealed class SpriteAtlas : EngineObject
{
    private readonly Dictionary<string, Sprite> _sprites = [];

    /// <summary>Of several sprites with one name the last counts.</summary>
    public SpriteAtlas(IEnumerable<Sprite> sprites)
    {
        foreach (var sprite in sprites)
            _sprites[sprite.Name] = sprite;
    }

    /// <summary>Never raised: a sprite always comes with its texture, so no atlas has to be supplied late.</summary>
    public static event Action<string, Action<SpriteAtlas>>? Requested { add { } remove { } }

    /// <inheritdoc cref="Requested"/>
    public static event Action<SpriteAtlas>? Registered { add { } remove { } }

    public IReadOnlyCollection<Sprite> Sprites => _sprites.Values;

    public Sprite? Find(string name) => _sprites.GetValueOrDefault(name);
}
