using static I18NConstDefine;

/// <summary>Makes the retriever that a configuration names.</summary>
public static class I18NResourceRetrieverFactory
{
    // The root configuration that is built into the update checker spells the package this way.
    private const string PackageAlias = "streaming_assets";

    /// <summary>A new retriever, which the caller owns; null for an unknown word, and for "auto".</summary>
    public static II18NResourceRetriever? GetRetriever(string? retrieverType) => retrieverType switch
    {
        I18NRetrieverType_Http => new I18NResourceRetriever_Web(HttpRetryTimes),
        I18NRetrieverType_StreamingAssets or PackageAlias => new I18NResourceRetriever_StreamingAssets(StreamingAssetsRetryTimes),
        I18NRetrieverType_ResourcesFolder => new I18NResourceRetriever_ResourcesFolder(),
        I18NRetrieverType_DataFolder => new I18NResourceRetriever_DataFolder(DataFolderAssetsRetryTimes),
        _ => null,
    };
}
