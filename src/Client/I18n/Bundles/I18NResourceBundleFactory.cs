/// <summary>Makes the kind of bundle that a configuration names.</summary>
public static class I18NResourceBundleFactory
{
    private static readonly OrderedDictionary<string, Func<II18NResourceBundle>> _dicUnpackerMap = new()
    {
        [I18NConstDefine.I18NUnpackerType_Zip] = () => new I18NResourceBundleZip(),
        [I18NConstDefine.I18NUnpackerType_StringTable] = () => new I18NResourceBundleStringTable(),
        [I18NConstDefine.I18NUnpackerType_AssetBundle] = () => new I18NResourceBundleAssetBundle(),
    };

    public static IReadOnlyCollection<string> SupportedUnpackerTypes() => _dicUnpackerMap.Keys;

    /// <summary>A new, empty bundle; null for an unknown word.</summary>
    public static II18NResourceBundle? GetUnpacker(string? unpackerType) => _dicUnpackerMap.GetValueOrDefault(unpackerType ?? "")?.Invoke();
}
