using Engine;

/// <summary>An asset that was loaded synchronously, with the number of its users.</summary>
public sealed class LoadedGameAsset(EngineObject? asset)
{
    public EngineObject? Asset { get; set; } = asset;

    public int ReferencedCount { get; set; } = 1;
}
