using Engine;

/// <summary>A table of named references that is saved with a template. Where a key occurs twice, the first entry counts.</summary>
[Authored]
public sealed class SerializableDictionary : ISavedObject
{
    public List<DictionaryItemEntry>? entries = ListPool<DictionaryItemEntry>.Get();

    public EngineObject? this[string? key]
    {
        get
        {
            if (entries == null)
                return null;

            foreach (DictionaryItemEntry entry in entries)
            {
                if (entry.k == key)
                    return entry.v;
            }
            return null;
        }
    }

    public void Add(string key, EngineObject? value) => (entries ??= []).Add(new DictionaryItemEntry(key, value, value?.GetType().Name));

    public void BeforeSave()
    {
    }

    public void AfterLoad()
    {
    }

    public void Destroy()
    {
        if (entries != null)
            ListPool<DictionaryItemEntry>.Release(entries);
        entries = null;
    }

    /// <summary>A key, the object it names, and the name of that object's type.</summary>
    [Authored]
    public sealed class DictionaryItemEntry
    {
        public string? k;
        public EngineObject? v;
        public string? t;

        public DictionaryItemEntry()
        {
        }

        public DictionaryItemEntry(string? key, EngineObject? value, string? type)
        {
            k = key;
            v = value;
            t = type;
        }

        public void Destroy()
        {
            k = null;
            v = null;
            t = null;
        }
    }
}
