using Engine;
using Engine.Graphics;
using Engine.Scene;

/// <summary>Looks up by name the engine objects and sprites that a scene or template has listed on it.</summary>
public sealed class ObjectCache : Component
{
    private const string SpritePrefix = "sp_";

    public CacheResource[] resources = [];
    public CacheSprite[] sprites = [];

    private Dictionary<string, EngineObject?>? ht;

    // Built on first use as well, because an inactive object is asked before it has been created.
    private Dictionary<string, EngineObject?> Table => ht ??= BuildTable();

    public override void Created() => ht ??= BuildTable();

    public EngineObject? Get(string key) => Table.GetValueOrDefault(key);

    public void Set(string key, EngineObject? value) => Table[key] = value;

    public void Delete(string key) => Table.Remove(key);

    public Sprite? GetSprite(string key) => Get(SpritePrefix + key) as Sprite;

    public void SetSprite(string key, Sprite? value) => Set(SpritePrefix + key, value);

    public void DeleteSprite(string key) => Delete(SpritePrefix + key);

    private Dictionary<string, EngineObject?> BuildTable()
    {
        Dictionary<string, EngineObject?> table = [];
        foreach (CacheResource entry in resources)
            table[entry.name] = entry.resource;
        foreach (CacheSprite entry in sprites)
            table[SpritePrefix + entry.name] = entry.sp;
        return table;
    }

    /// <summary>A listed engine object.</summary>
    [Authored]
    public sealed class CacheResource
    {
        public string name = "";
        public EngineObject? resource;
    }

    /// <summary>A listed sprite.</summary>
    [Authored]
    public sealed class CacheSprite
    {
        public string name = "";
        public Sprite? sp;
    }
}
