using Engine;
using Engine.Graphics;
using Engine.Scene;

/// <summary>Sprites by name that a template brings along for its script.</summary>
public sealed class SpriteCache : Component
{
    public CacheResources[] resources = [];

    private readonly Dictionary<string, Sprite?> _spriteDict = [];
    private bool _hasInit;

    /// <summary>Filled before the first use, so that a later creation undoes nothing that a script has set or deleted.</summary>
    private Dictionary<string, Sprite?> Sprites
    {
        get
        {
            if (!_hasInit)
                Init();
            return _spriteDict;
        }
    }

    public void Init()
    {
        foreach (CacheResources entry in resources)
            _spriteDict[entry.name] = entry.resource;
        _hasInit = true;
    }

    public Sprite? Get(string key) => Sprites.GetValueOrDefault(key);

    public void Set(string key, Sprite? sprite) => Sprites[key] = sprite;

    public void Delete(string key) => Sprites.Remove(key);

    /// <summary>A sprite and the name that it is asked for by.</summary>
    [Authored]
    public sealed class CacheResources
    {
        public string name = "";
        public Sprite? resource;
    }
}
