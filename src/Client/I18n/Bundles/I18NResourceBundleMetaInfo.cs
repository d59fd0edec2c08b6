/// <summary>The entries of a bundle's meta file, by name and by path. Of two that share either, the first counts.</summary>
public sealed class I18NResourceBundleMetaInfo : IDisposable
{
    private readonly Dictionary<string, I18NResourceBundleMetaInfoItem> _dicMetaInfoEntries = [];
    private readonly Dictionary<string, I18NResourceBundleMetaInfoItem> _dicMetaInfoEntriesByPath = [];

    /// <summary>
    /// Entries are added to those already held, so a second call can't replace an earlier name or
    /// path.
    /// </summary>
    public void ParseMetaInfoConfig(string type, byte[] rawBytes) => I18NConfParserFactory.ReadEntries(type, null, rawBytes, Add);

    public void ParseMetaInfoConfig(string type, string confText) => I18NConfParserFactory.ReadEntries(type, null, confText, Add);

    public bool ContainsResouce(string key) => _dicMetaInfoEntries.ContainsKey(key);

    public I18NResourceBundleMetaInfoItem? GetResouceEntry(string key) => _dicMetaInfoEntries.GetValueOrDefault(key);

    public I18NResourceBundleMetaInfoItem? GetResouceEntryByPath(string path) => _dicMetaInfoEntriesByPath.GetValueOrDefault(path);

    public void Dispose()
    {
        _dicMetaInfoEntries.Clear();
        _dicMetaInfoEntriesByPath.Clear();
    }

    private void Add(I18NConfItem conf)
    {
        var item = new I18NResourceBundleMetaInfoItem();
        item.CreateFromConf(conf);
        // CreateFromConf leaves absent fields null, and null can't be a key. The two indexes fill
        // independently: after (a, x.png), an entry (a, y.png) is found by the path y.png, while
        // the name a still gives x.png.
        if (item.Name != null)
            _dicMetaInfoEntries.TryAdd(item.Name, item);
        if (item.Path != null)
            _dicMetaInfoEntriesByPath.TryAdd(item.Path, item);
    }
}
