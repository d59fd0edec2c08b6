using Engine.Assets;

/// <summary>One load of a bundle with its dependencies. The loader writes to it every frame until it is done.</summary>
public sealed class AssetBundleOperation(string assetBundleName) : AssetBundleBaseOperation
{
    public string assetBundleName { get; } = assetBundleName;

    /// <summary>Null until done, and after a failure.</summary>
    public Bundle? assetBundle { get; set; }

    public float progress { get; set; }

    /// <summary>Why the bundle itself failed; only the first operation that waits for it is told.</summary>
    public string? error { get; set; }

    public override bool isDone => progress == 1;
}
