/// <summary>The words and figures of the localisation system.</summary>
public static class I18NConstDefine
{
    /// <summary>
    /// I18NManager reads a configured version that starts with this prefix as a regular expression:
    /// it cuts the prefix off and matches the rest against the client's full version.
    /// </summary>
    public const string VersionRegexPrefix = FileRetrieverConstDefine.VersionRegexPrefix;
    public const string BundleResourcePathPrefix = FileRetrieverConstDefine.BundleResourcePathPrefix;
    public const string MetaInfoFileName = FileRetrieverConstDefine.MetaInfoFileName;
    /// <summary>
    /// The initialisation loads this language when Language.CurrentLanguage is null or empty.
    /// </summary>
    public const string DefaultLocal = SupportedLanguages.English;

    public const bool LoadBundleParallel = false;
    public const int MaxLoadCountParallel = 3;
    public const int HttpRetryTimes = 2;
    public const int StreamingAssetsRetryTimes = 0;
    public const int DataFolderAssetsRetryTimes = 0;

    /// <summary>
    /// These take their values from the file retriever's constants, so both systems use the same
    /// words for a format; change a word there, not here.
    /// </summary>
    public const string I18NConfParserType_Json = FileRetrieverConstDefine.I18NConfParserType_Json;
    public const string I18NConfParserType_Xml = FileRetrieverConstDefine.I18NConfParserType_Xml;
    public const string I18NConfParserType_Properties = FileRetrieverConstDefine.I18NConfParserType_Properties;
    public const string I18NConfParserType_Pbbytes = FileRetrieverConstDefine.I18NConfParserType_Pbbytes;

    public const string I18NRetrieverType_Auto = "auto";
    /// <summary>
    /// I18NBundleManager compares a bundle's configured RetrieverType with this word by plain
    /// equality, case included, to choose the origin of a pack. A spelling such as "HTTP" would
    /// therefore count as a source other than the web.
    /// </summary>
    public const string I18NRetrieverType_Http = "http";
    public const string I18NRetrieverType_StreamingAssets = "StreamingAssets";
    public const string I18NRetrieverType_ResourcesFolder = "Resources";
    public const string I18NRetrieverType_DataFolder = "data_folder";
    /// <summary>
    /// Refers to the http word instead of repeating it, so the two stay equal when that word
    /// changes.
    /// </summary>
    public const string I18NRetrieverType_Default = I18NRetrieverType_Http;

    public const string I18NUnpackerType_Auto = FileRetrieverConstDefine.I18NUnpackerType_Auto;
    public const string I18NUnpackerType_Zip = FileRetrieverConstDefine.I18NUnpackerType_Zip;
    public const string I18NUnpackerType_StringTable = FileRetrieverConstDefine.I18NUnpackerType_StringTable;
    public const string I18NUnpackerType_AssetBundle = FileRetrieverConstDefine.I18NUnpackerType_AssetBundle;
    public const string I18NUnpackerType_Default = I18NUnpackerType_Zip;

    public const string FileExtension_Png = FileRetrieverConstDefine.FileExtension_Png;
    public const string FileExtension_Jpg = FileRetrieverConstDefine.FileExtension_Jpg;
    public const string FileExtension_Txt = FileRetrieverConstDefine.FileExtension_Txt;
    public const string FileExtension_Tex = FileRetrieverConstDefine.FileExtension_Tex;
    public const string FileExtension_Mp3 = FileRetrieverConstDefine.FileExtension_Mp3;
    public const string FileExtension_Ogg = FileRetrieverConstDefine.FileExtension_Ogg;
    public const string FileExtension_AssetBundle = FileRetrieverConstDefine.FileExtension_AssetBundle;
    /// <summary>
    /// Written without the leading dot. This one and otf are defined here, while the extensions
    /// above come from FileRetrieverConstDefine.
    /// </summary>
    public const string FileExtension_Ttf = "ttf";
    public const string FileExtension_Otf = "otf";
}
