/// <summary>What is made of a file in a bundle: the words of a meta file's "type".</summary>
public static class I18NResType
{
    public const string Audio = "audio";
    public const string Bytes = "bytes";
    public const string Sprite = "sprite";
    public const string Text = "text";
    public const string Texture2D = "texture2D";
    public const string Texture2DNonReadable = "texture2DNonReadable";
    public const string AssetBundle = "assetBundle";
    public const string Font = "font";
}
