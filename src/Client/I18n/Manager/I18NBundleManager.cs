/*
 * Carries a single resource pack from its configuration entry to answered lookups.
 * RetrieveAndParse picks a retriever and a path, Load fetches the bytes and chooses an unpacker,
 * and Unpack stores the bundle only once its contents and meta data are read. A damaged file can
 * be rejected and fetched again within Load. Until the bundle is stored, and again after Dispose,
 * lookups simply find nothing.
 */
using System.Collections;
using Engine;
using glib;

/// <summary>One bundle of one language: fetches and unpacks the file that its entry names, then answers lookups from it.</summary>
public sealed class I18NBundleManager : IDisposable
{
    private const string LogTag = "RetrieveResBundleAndParse";

    /// <summary>
    /// Null until a pack has been unpacked and parsed in full. Load also reads it as the sign of
    /// success, so it must not be set earlier.
    /// </summary>
    private II18NResourceBundle? _bundle;

    public I18NBundleManager()
    {
    }

    public I18NBundleManager(I18NResBundleConfigItem? config) => Init(config);

    public I18NResBundleConfigItem? BundleConfig { get; set; }

    public string Name => BundleConfig?.Name ?? "";

    public void Init(I18NResBundleConfigItem? config) => BundleConfig = config;

    /// <param name="onComplete">Gets this manager on success, else the reason.</param>
    public IEnumerator RetrieveAndParse(I18NResBundleConfigItem? config, Action<bool, string?, object?>? onComplete)
    {
        if (config == null)
        {
            onComplete?.Invoke(false, "I18NResBundleConfigItem = null", null);
            yield break;
        }

        Init(config);
        using II18NResourceRetriever? retriever = I18NResourceRetrieverFactory.GetRetriever(config.RetrieverType);
        // A path given for the current platform wins; if that is null or empty, the entry's
        // general path is used.
        string? path = config.GetSubResourcePath(Utils.GetPlatformFolder()) is { Length: > 0 } own ? own : config.ResourcePath;
        string? failure = null;
        if (retriever == null)
            failure = $"{LogTag},resourceRetriever config incorrect:{config.RetrieverType}";
        else if (string.IsNullOrEmpty(path))
            failure = $"{LogTag}, bundle path not find in config, please specify one";
        else
            yield return Load(new I18NFetch(retriever, path), config.UnpackerType, reason => failure = reason);

        if (failure != null)
            Debug.LogError(failure);
        // Reports once on either outcome. On failure the manager itself is withheld, so a receiver
        // that gets an object may take it as loaded.
        onComplete?.Invoke(failure == null, failure, failure == null ? this : null);
    }

    public bool ContainsResource(string path) => _bundle?.ContainsResource(path) ?? false;

    public bool TQuery<T>(out T? result, string key)
        where T : class
    {
        if (_bundle != null && _bundle.TQuery(out result, key))
            return true;

        // Clears whatever a failed query may have left in the result.
        result = null;
        return false;
    }

    public void Dispose()
    {
        _bundle?.Dispose();
        _bundle = null;
    }

    /// <summary>Game servers name the packs on the web, so those count by their content alone, however they came.</summary>
    private Origin OriginOf(byte[] file) => BundleConfig!.RetrieverType == I18NConstDefine.I18NRetrieverType_Http
        ? G.VersionSystem.OriginOf(file)
        : Origin.Publisher;

    private IEnumerator Load(I18NFetch file, string unpackerType, Action<string> fail)
    {
        // Each pass fetches the bytes anew and asks the factory for another bundle, because Unpack
        // has disposed the one that failed. Missing bytes or an unknown unpacker end the routine
        // at once; only a failed unpacking leads to another try.
        do
        {
            yield return file.Run();
            if (file.Bytes == null)
            {
                fail($"{LogTag}:resourceRawBytes = null");
                yield break;
            }

            if (I18NResourceBundleFactory.GetUnpacker(unpackerType) is not { } bundle)
            {
                fail($"{LogTag},unpacker config incorrect:{unpackerType}");
                yield break;
            }

            // The origin is set before the unpacking starts, so it is known while the pack is
            // read.
            if (bundle is I18NResourceBundleBase pack)
                pack.Origin = OriginOf(file.Bytes);
            yield return Unpack(bundle, file.Bytes);
            // Unpack returns no value; that it kept this very bundle is how success is recognised.
            if (_bundle == bundle)
                yield break;
        }
        while (file.RejectAndRetry());

        fail($"{LogTag},UnpackResourceBundle Failed:{unpackerType}");
    }

    /// <summary>Keeps the bundle if it unpacks; disposes it if not, or if the routine is stopped.</summary>
    private IEnumerator Unpack(II18NResourceBundle bundle, byte[] bytes)
    {
        try
        {
            // Stays false if the unpacker never reports, which then counts as a failure.
            bool isUnpacked = false;
            yield return bundle.UnpackResourceBundle(bytes, (succ, _, _) => isUnpacked = succ);
            if (!isUnpacked)
                yield break;

            // The bundle is stored only after its meta data is parsed, so lookups between these
            // steps cannot reach a half-read pack.
            yield return bundle.ParseMetaConf();
            _bundle = bundle;
        }
        finally
        {
            // Covers failure, an exception and a stopped routine alike: a bundle that was not
            // stored has no other owner to dispose it.
            if (_bundle != bundle)
                bundle.Dispose();
        }
    }
}
