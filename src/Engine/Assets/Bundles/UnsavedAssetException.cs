namespace Engine.Assets;

/// <summary>An asset holds something that its file cannot. The message names the place.</summary>
public sealed class UnsavedAssetException(AssetAddress address, string reason) : Exception($"{address}: {reason}.")
{
    public AssetAddress Address => address;
}
