/// <summary>The words that name retrievers, parsers, unpackers and file kinds in configurations, and the retry counts.</summary>
public class FileRetrieverConstDefine
{
    public const string VersionRegexPrefix = "RegEx|";
    public const string BundleResourcePathPrefix = "resourcePath_";
    public const bool LoadBundleParallel = false;
    /// <summary>
    /// FileRetriever_Http counts retries after the first attempt, so there 3 means up to four
    /// attempts and 0 just one.
    /// </summary>
    public const int HttpRetryTimes = 3;
    public const int StreamingAssetsRetryTimes = 0;
    public const string MetaInfoFileName = "_package";
    public const string DefaultLocal = "English";

    public const string I18NConfParserType_Json = "json";
    public const string I18NConfParserType_Xml = "xml";
    public const string I18NConfParserType_Properties = "properties";
    public const string I18NConfParserType_Pbbytes = "pbbytes";

    public const string FileRetrieverType_Auto = "auto";
    public const string FileRetrieverType_Http = "http";
    public const string FileRetrieverType_StreamingAssets = "streaming_assets";
    public const string FileRetrieverType_ResourcesFolder = "resources_folder";
    /// <summary>
    /// Matched exactly, capitals included, unlike the lower-case words around it.
    /// </summary>
    public const string FileRetrieverType_PersistentDataPath = "PersistentDataPath";
    /// <summary>
    /// Equal to FileRetrieverType_Http, so one switch cannot have a case for each. GetRetriever
    /// does not fall back to it; an unknown type gives null there.
    /// </summary>
    public const string FileRetrieverType_Default = "http";

    public const string I18NUnpackerType_Auto = "auto";
    public const string I18NUnpackerType_Zip = "zip";
    public const string I18NUnpackerType_StringTable = "stringtable";
    public const string I18NUnpackerType_AssetBundle = "assetbundle";
    /// <summary>
    /// Equal to I18NUnpackerType_Zip, so a change to one does not carry over to the other.
    /// </summary>
    public const string I18NUnpackerType_Default = "zip";

    public const string FileExtension_Png = "png";
    public const string FileExtension_Jpg = "jpg";
    public const string FileExtension_Txt = "txt";
    public const string FileExtension_Tex = "tex";
    public const string FileExtension_Mp3 = "mp3";
    public const string FileExtension_Ogg = "ogg";
    public const string FileExtension_AssetBundle = "assetbundle";
}
