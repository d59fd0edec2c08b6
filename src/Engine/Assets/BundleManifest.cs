namespace Engine.Assets;

/// <summary>Which bundles there are, and which others each one needs.</summary>
public sealed class BundleManifest : EngineObject
{
    /// <summary>Its name in the bundle that is named like the platform folder.</summary>
    public const string AssetName = "AssetBundleManifest";

    private readonly Dictionary<string, string[]> _dependencies = new(StringComparer.OrdinalIgnoreCase);

    /// <param name="dependencies">For each bundle at least those that it refers to directly.</param>
    public BundleManifest(IEnumerable<KeyValuePair<string, string[]>> dependencies)
    {
        foreach ((string bundle, string[] needed) in dependencies)
        {
            _dependencies[bundle] = needed;
        }
    }

    public IReadOnlyCollection<string> Bundles => _dependencies.Keys;

    /// <summary>A new list of the direct and indirect dependencies, never the bundle itself; empty for an unknown name.</summary>
    public string[] AllDependencies(string bundle)
    {
        List<string> found = [bundle];
        for (int i = 0; i < found.Count; i++)
        {
            foreach (string needed in _dependencies.GetValueOrDefault(found[i], []))
            {
                if (!found.Contains(needed, StringComparer.OrdinalIgnoreCase))
                {
                    found.Add(needed);
                }
            }
        }

        return [.. found.Skip(1)];
    }
}
