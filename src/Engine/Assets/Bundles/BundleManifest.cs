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
            _dependencies[bundle] = needed;
    }

    public IReadOnlyCollection<string> Bundles => _dependencies.Keys;

    /// <summary>
    /// A new list of the direct and indirect dependencies; empty for an unknown name. Each stands before those that it needs itself,
    /// so that unloading in this order never leaves a bundle without them.
    /// </summary>
    public string[] AllDependencies(string bundle)
    {
        HashSet<string> seen = new(StringComparer.OrdinalIgnoreCase);
        Stack<(string Bundle, bool IsThrough)> open = new([(bundle, false)]);
        Stack<string> found = new();
        while (open.TryPop(out (string Bundle, bool IsThrough) next))
        {
            if (next.IsThrough)
            {
                found.Push(next.Bundle);
            }
            else if (seen.Add(next.Bundle))
            {
                open.Push((next.Bundle, true));
                Array.ForEach(_dependencies.GetValueOrDefault(next.Bundle, []), needed => open.Push((needed, false)));
            }
        }

        return [.. found.Skip(1)];
    }
}
