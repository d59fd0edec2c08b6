/// <summary>A skeleton and one of its skins, as scripts keep them.</summary>
public sealed class WhelpSkinConfig
{
    public string? Skin;

    public string? SkeletonDataAssetName { get; set; }
}
