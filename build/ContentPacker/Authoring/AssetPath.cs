namespace Velquin.ContentPacker.Authoring;

/// <summary>The rule by which the game finds an asset from its path.</summary>
internal static class AssetPath
{
    public static string BundleOf(string path) => string.Join('/', path.Split('/').Take(2)).ToLowerInvariant();

    public static string NameOf(string path) => path[(path.LastIndexOf('/') + 1)..];

    /// <summary>The same for all paths that lead to one asset, whatever their case and their middle segments.</summary>
    public static string KeyOf(string path) => $"{BundleOf(path)}/{NameOf(path).ToLowerInvariant()}";
}
