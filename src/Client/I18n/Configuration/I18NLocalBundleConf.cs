/*
 * Collects bundle entries from configuration files, keeping normal bundles by name and patches in
 * a plain list. Both ParseMetaInfoConfig overloads run through DoParseConf, which has the
 * factory's reader call Add once per entry. Further files add to what is already held.
 */
using Pbdef;

/// <summary>The bundles that one language offers, in the order of its configuration.</summary>
public sealed class I18NLocalBundleConf
{
    private readonly OrderedDictionary<string, I18NResBundleConfigItem> _dicBundleEntries = [];
    private readonly List<I18NResBundleConfigItem> _listPatchBundleEntries = [];

    /// <summary>Adds the entries of a file in that format. False, and logged, when it cannot be read.</summary>
    public bool ParseMetaInfoConfig(string type, byte[] rawBytes) => DoParseConf(type, rawBytes);

    /// <inheritdoc cref="ParseMetaInfoConfig(string, byte[])"/>
    public bool ParseMetaInfoConfig(string type, string confText) => DoParseConf(type, confText);

    public I18NResBundleConfigItem? GetBundleEntry(string key) => _dicBundleEntries.GetValueOrDefault(key);

    /// <summary>
    /// Walks a copy, so the iterator may cause entries to be added; the patch loop below walks its
    /// live list and would throw.
    /// </summary>
    public void LoopNormalBundleEntries(Action<I18NResBundleConfigItem> iterator) => _dicBundleEntries.Values.ToList().ForEach(iterator);

    public void LoopPatchBundleEntries(Action<I18NResBundleConfigItem> iterator) => _listPatchBundleEntries.ForEach(iterator);

    public void LoopAllBundleEntries(Action<I18NResBundleConfigItem> iterator)
    {
        LoopNormalBundleEntries(iterator);
        LoopPatchBundleEntries(iterator);
    }

    private bool DoParseConf(string type, object content) =>
        I18NConfParserFactory.ReadEntries(type, typeof(I18NBundleConfig), content, Add);

    private void Add(I18NConfItem conf)
    {
        // A new object each time, because the parser reuses conf for the next entry.
        var entry = new I18NResBundleConfigItem();
        entry.CreateFromConf(conf);
        // Any non-zero priority, negative ones included, makes a patch, which is stored without a
        // check for name or duplicates. Of normal bundles with equal names the first stays.
        if (!entry.IsNormalBundle)
            _listPatchBundleEntries.Add(entry);
        else if (entry.GetSearchKey() is not { Length: > 0 } key)
            Debug.LogError("ParseMetaInfoConfig:", "Bundle Config Has No Name:", entry.ResourcePath);
        else if (!_dicBundleEntries.TryAdd(key, entry))
            Debug.LogError("ParseMetaInfoConfig:", "Bundle Config Has Duplicate Key:", key);
    }
}
