/// <summary>The words and figures of the localisation system.</summary>
public static class I18NConstDefine
{
    public const string VersionRegexPrefix = "RegEx|";
    public const string BundleResourcePathPrefix = "resourcePath_";
    public const string MetaInfoFileName = "_package";
    public const string DefaultLocal = SupportedLanguages.English;

    public const bool LoadBundleParallel = false;
    public const int MaxLoadCountParallel = 3;
    public const int HttpRetryTimes = 2;
    public const int StreamingAssetsRetryTimes = 0;
    public const int DataFolderAssetsRetryTimes = 0;

    public const string I18NConfParserType_Json = "json";
    public const string I18NConfParserType_Xml = "xml";
    public const string I18NConfParserType_Properties = "properties";
    public const string I18NConfParserType_Pbbytes = "pbbytes";

    public const string I18NRetrieverType_Auto = "auto";
    public const string I18NRetrieverType_Http = "http";
    public const string I18NRetrieverType_StreamingAssets = "StreamingAssets";
    public const string I18NRetrieverType_ResourcesFolder = "Resources";
    public const string I18NRetrieverType_DataFolder = "data_folder";
    public const string I18NRetrieverType_Default = I18NRetrieverType_Http;

    public const string I18NUnpackerType_Auto = "auto";
    public const string I18NUnpackerType_Zip = "zip";
    public const string I18NUnpackerType_StringTable = "stringtable";
    public const string I18NUnpackerType_AssetBundle = "assetbundle";
    public const string I18NUnpackerType_Default = I18NUnpackerType_Zip;

    public const string FileExtension_Png = "png";
    public const string FileExtension_Jpg = "jpg";
    public const string FileExtension_Txt = "txt";
    public const string FileExtension_Tex = "tex";
    public const string FileExtension_Mp3 = "mp3";
    public const string FileExtension_Ogg = "ogg";
    public const string FileExtension_AssetBundle = "assetbundle";
    public const string FileExtension_Ttf = "ttf";
    public const string FileExtension_Otf = "otf";
}
