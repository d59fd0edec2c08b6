/*
 * Supplies what file bundles share and leaves the storage to subclasses, since ContainsResource
 * and GetResourceBytesByPath find nothing here. The text, raw and try variants all end in
 * GetResourceBytesByPath unless overridden. ParseMetaConf fills _meteInfo through these same
 * methods, so it has to run after unpacking and before GetMetaConf can answer. TQuery is abstract;
 * a subclass finds the record and passes it to HandOut.
 */
using System.Collections;
using Engine;

/// <summary>A bundle of files, which a meta file "_package" in any configuration format may describe.</summary>
public abstract class I18NResourceBundleBase : II18NResourceBundle
{
    private protected const string NotSupported = "not support";

    protected readonly I18NResourceBundleMetaInfo _meteInfo = new();

    /// <summary>Who vouches for the file. Must be set before it is unpacked.</summary>
    internal Origin Origin { get; set; }

    public virtual void Dispose()
    {
    }

    public virtual IEnumerator UnpackResourceBundle(byte[] resourceBytes, Action<bool, string?, object?>? onComplete)
    {
        onComplete?.Invoke(true, null, this);
        yield break;
    }

    /// <summary>
    /// Only bytes are decoded; any other result, such as a path reported with a failure, passes
    /// through unchanged.
    /// </summary>
    public virtual void GetResourceTextByPath(string path, Action<bool, string?, object?>? onComplete) =>
        GetResourceBytesByPath(path, (succ, reason, result) =>
            onComplete?.Invoke(succ, reason, result is byte[] bytes ? StringUtils.DecodeFile(bytes) : result));

    public virtual void GetResourceBytesByPath(string path, Action<bool, string?, object?>? onComplete) =>
        onComplete?.Invoke(false, NotSupported, null);

    public virtual bool ContainsResource(string path) => false;

    public virtual IEnumerator TryGetResource(string path, Action<bool, string?, object?>? onComplete)
    {
        if (ContainsResource(path))
            GetResourceBytesByPath(path, onComplete);
        else
            onComplete?.Invoke(false, null, null);
        yield break;
    }

    public virtual I18NResourceBundleMetaInfoItem? GetMetaConf(string key) => _meteInfo.GetResouceEntry(key);

    public abstract bool TQuery<T>(out T? result, string key)
        where T : class;

    public virtual IEnumerator ParseMetaConf()
    {
        // Formats are tried in the order of SupportedParserTypes and the first whose file exists
        // wins. Without one, _meteInfo stays as it is.
        if (I18NConfParserFactory.SupportedParserTypes().FirstOrDefault(type => ContainsResource(MetaFile(type))) is not { } format)
            yield break;

        bool isAnswered = false;
        GetRawResource(MetaFile(format), (_, _, content) =>
        {
            isAnswered = true;
            if (content is byte[] bytes)
                _meteInfo.ParseMetaInfoConfig(format, bytes);
        });
        // An answer given within the call skips this loop. An override of GetRawResource must call
        // back on failure too, or this routine never ends.
        while (!isAnswered)
            yield return null;
    }

    public virtual void DestroyRes(II18NRes cachedObject)
    {
    }

    /// <summary>Reports the bytes of a file without making a record of it.</summary>
    public virtual void GetRawResource(string path, Action<bool, string?, object?>? onComplete) => GetResourceBytesByPath(path, onComplete);

    /// <summary>Counts one more holder of the record's object, if it has one.</summary>
    private protected static bool HandOut<T>(II18NRes? res, out T? result)
        where T : class
    {
        // The cast throws for an object of another type, before anything is counted.
        result = (T?)res?.Parse();
        if (EngineObject.Missing(result))
        {
            result = null;
            return false;
        }

        res!.RefCount++;
        I18NRefCounter.Instance.AddI18NRes(result, res);
        return true;
    }

    private static string MetaFile(string format) => $"{I18NConstDefine.MetaInfoFileName}.{format}";
}
