using static I18NConstDefine;

/// <summary>Makes the record for a type of resource, and tells the type from a file's extension.</summary>
public static class I18NResFactory
{
    private static readonly OrderedDictionary<string, string> _dicSupportedExtensionMap = new()
    {
        [FileExtension_Png] = I18NResType.Sprite,
        [FileExtension_Jpg] = I18NResType.Sprite,
        [FileExtension_Txt] = I18NResType.Text,
        [FileExtension_Tex] = I18NResType.Texture2D,
        [FileExtension_Mp3] = I18NResType.Audio,
        [FileExtension_Ogg] = I18NResType.Audio,
        [FileExtension_AssetBundle] = I18NResType.AssetBundle,
        [FileExtension_Ttf] = I18NResType.Font,
        [FileExtension_Otf] = I18NResType.Font,
    };

    /// <summary>Null for a word that is none of <see cref="I18NResType"/>.</summary>
    public static II18NRes? CreateRes(string? resType) => resType switch
    {
        I18NResType.Texture2D => new I18NResTexture2D(),
        I18NResType.Texture2DNonReadable => new I18NResTexture2DNonReadable(),
        I18NResType.Bytes => new I18NResBytes(),
        I18NResType.AssetBundle => new I18NResAssetBundle(),
        I18NResType.Sprite => new I18NResSprite(),
        I18NResType.Text => new I18NResTextChunk(),
        I18NResType.Audio => new I18NResAudio(),
        I18NResType.Font => new I18NResFont(),
        _ => null,
    };

    /// <summary>Calls back with each extension and its type, until the answer is true.</summary>
    public static void LoopSupportedExtensionDo(Func<string, string, bool> callback)
    {
        foreach ((string extension, string type) in _dicSupportedExtensionMap)
        {
            if (callback(extension, type))
                return;
        }
    }

    public static string? DetectResTypeByExtensionName(string resPath) =>
        _dicSupportedExtensionMap.GetValueOrDefault(Path.GetExtension(resPath).TrimStart('.').ToLowerInvariant());
}
