using System.Globalization;
using static I18NConstDefine;

/// <summary>One bundle of a language: where its file lies, how it is fetched and unpacked, and when.</summary>
public sealed class I18NResBundleConfigItem
{
    private readonly Dictionary<string, string> _dicSubResourcePaths = [];

    /// <summary>When a normal bundle is loaded. Patches always load with the language.</summary>
    public enum BundleLoadPolicy
    {
        /// <summary>As <see cref="OnUse"/>.</summary>
        Default = 0,

        /// <summary>Before the language is ready; the language fails without it.</summary>
        LoadOnInit = 1,

        /// <summary>In the background, as soon as the language is ready.</summary>
        Deferred = 2,

        /// <summary>On request, or by the first lookup, which misses.</summary>
        OnUse = 3,
    }

    /// <summary>What lookups call the bundle: a type, or "type.category".</summary>
    public string? Name { get; set; }

    public string? ResourcePath { get; set; }

    public string RetrieverType { get; set; } = I18NRetrieverType_Auto;

    public string UnpackerType { get; set; } = I18NUnpackerType_Auto;

    /// <summary>Any but 0 makes the bundle a patch; the higher wins.</summary>
    public int Priority { get; set; }

    /// <summary>The name of the bundle that a patch overrides.</summary>
    public string? PatchTo { get; set; }

    public BundleLoadPolicy LoadPolicy { get; set; } = BundleLoadPolicy.LoadOnInit;

    public bool IsNormalBundle => Priority == 0;

    public string? GetSearchKey() => Name;

    /// <summary>The path given as "resourcePath_" and the key, which is usually a platform's folder.</summary>
    public string? GetSubResourcePath(string key) => _dicSubResourcePaths.GetValueOrDefault(key);

    /// <summary>Takes the known keys over, and works out from the path what was left at "auto".</summary>
    public void CreateFromConf(I18NConfItem? conf)
    {
        if (conf == null)
            return;

        foreach ((string key, string value) in conf.DicKeyValuePair)
            Apply(key, value);
        if (RetrieverType == I18NRetrieverType_Auto)
            (RetrieverType, ResourcePath) = RetrieverOf(ResourcePath);
        if (UnpackerType == I18NUnpackerType_Auto)
            UnpackerType = UnpackerOf(ResourcePath);
    }

    private static (string Type, string? Path) RetrieverOf(string? url) => url?.Split("://", 2) switch
    {
        ["StreamingAssets", .. var path] => (I18NRetrieverType_StreamingAssets, string.Concat(path)),
        ["Resources", .. var path] => (I18NRetrieverType_ResourcesFolder, string.Concat(path)),
        ["DataFolder", .. var path] => (I18NRetrieverType_DataFolder, string.Concat(path)),
        _ => (I18NRetrieverType_Default, url),
    };

    private static string UnpackerOf(string? path) => path?.Split('.') switch
    {
        [_, .., FileExtension_Txt or I18NConfParserType_Properties] => I18NUnpackerType_StringTable,
        [_, .., FileExtension_AssetBundle] => I18NUnpackerType_AssetBundle,
        _ => I18NUnpackerType_Default,
    };

    private void Apply(string key, string value)
    {
        switch (key)
        {
            case "name":
                Name = value;
                break;
            case "resourcePath":
                ResourcePath = value;
                break;
            case "retrieverType":
                RetrieverType = value;
                break;
            case "unpackerType":
                UnpackerType = value;
                break;
            case "priority":
                Priority = int.TryParse(value, CultureInfo.InvariantCulture, out int priority) ? priority : 0;
                break;
            case "patchTo":
                PatchTo = value;
                break;
            case "loadPolicy" when Enum.TryParse(value, out BundleLoadPolicy policy) && Enum.IsDefined(policy):
                LoadPolicy = policy;
                break;
            case not null when key.StartsWith(BundleResourcePathPrefix, StringComparison.Ordinal):
                _dicSubResourcePaths[key[BundleResourcePathPrefix.Length..]] = value;
                break;
        }
    }
}
