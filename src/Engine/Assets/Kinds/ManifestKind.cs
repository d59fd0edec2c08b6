/*
 * Stores the manifest as one "bundles" object, with a member for each bundle that holds the array
 * of its dependencies, and rebuilds the manifest from those pairs.
 */
using System.Text.Json;

namespace Engine.Assets;

/// <summary>The <see cref="BundleManifest"/>: for each bundle the full list of those it needs.</summary>
internal sealed class ManifestKind() : JsonKind("manifest", typeof(BundleManifest))
{
    internal override byte[] Write(EngineObject asset, FieldWriter writer) => writer.File(() =>
    {
        var manifest = (BundleManifest)asset;
        writer.Json.WriteStartObject("bundles");
        // Ordinal order makes the member order independent of culture and of how the manifest
        // lists its bundles.
        foreach (string bundle in manifest.Bundles.Order(StringComparer.Ordinal))
            writer.WriteMember(bundle, manifest.AllDependencies(bundle));

        writer.Json.WriteEndObject();
    });

    protected override EngineObject Read(AssetFile file, JsonElement content) => new BundleManifest(
        content.Member("bundles").Members()
            .Select(bundle => KeyValuePair.Create(bundle.Name, bundle.Value.Items().Select(JsonFile.Text).ToArray())));
}
