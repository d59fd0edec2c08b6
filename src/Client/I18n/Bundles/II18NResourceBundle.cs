using System.Collections;

/// <summary>One file of localised content, unpacked once and then asked by key.</summary>
public interface II18NResourceBundle : IDisposable
{
    bool ContainsResource(string path);

    /// <exception cref="InvalidCastException">The key names an object of another type.</exception>
    bool TQuery<T>(out T? result, string key)
        where T : class;

    IEnumerator UnpackResourceBundle(byte[] resourceBytes, Action<bool, string?, object?>? onComplete);

    /// <summary>Reports the content at the path as it is stored.</summary>
    IEnumerator TryGetResource(string path, Action<bool, string?, object?>? onComplete);

    /// <summary>Reads the meta file, which gives names and types to the bundle's files.</summary>
    IEnumerator ParseMetaConf();

    /// <summary>Forgets a record that this bundle made.</summary>
    void DestroyRes(II18NRes cachedObject);
}
