/// <summary>A skeleton and one of its skins.</summary>
[ForScripts]
public sealed class WhelpSkinConfig
{
    public string? Skin;

    public string? SkeletonDataAssetName { get; set; }
}
