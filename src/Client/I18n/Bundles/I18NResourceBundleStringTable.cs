/*
 * Holds a table of texts in memory and answers lookups from it by exact key. UnpackResourceBundle
 * fills the table, so it must be run before the queries; there is no meta file to parse and no
 * record to forget.
 */
using System.Collections;

/// <summary>A bundle of texts, in the format of <see cref="TextParser"/>. Texts are not counted.</summary>
public sealed class I18NResourceBundleStringTable : II18NResourceBundle
{
    /// <summary>
    /// Only the starting capacity, which spares regrowing while the table fills; more texts still
    /// fit.
    /// </summary>
    private const int ExpectedTexts = 8192;

    private Dictionary<string, string> _textMapper = new(ExpectedTexts);

    public bool ContainsResource(string path) => _textMapper.ContainsKey(path);

    /// <summary>A missing key gives false and the empty text.</summary>
    public bool TQuery<T>(out T? result, string key)
        where T : class
    {
        bool isFound = _textMapper.TryGetValue(key, out string? text);
        // A found text throws if T can't hold a string, whereas for a missing key the same T just
        // gives null.
        result = isFound ? (T?)(object?)text : "" as T;
        return isFound;
    }

    public IEnumerator UnpackResourceBundle(byte[] resourceBytes, Action<bool, string?, object?>? onComplete)
    {
        TextParser.Parse(StringUtils.DecodeFile(resourceBytes), ref _textMapper);
        onComplete?.Invoke(true, null, this);
        yield break;
    }

    public IEnumerator TryGetResource(string path, Action<bool, string?, object?>? onComplete)
    {
        if (_textMapper.TryGetValue(path, out string? text))
            onComplete?.Invoke(true, null, text);
        else
            onComplete?.Invoke(false, "Can not find key :", path);
        yield break;
    }

    public IEnumerator ParseMetaConf()
    {
        yield break;
    }

    public void DestroyRes(II18NRes cachedObject)
    {
    }

    /// <summary>
    /// Later lookups find nothing, as in a bundle not yet unpacked.
    /// </summary>
    public void Dispose() => _textMapper = [];
}
