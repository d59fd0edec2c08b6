/*
 * Stores a data asset as its full class name, its name and its fields, and reads it back by
 * constructing that class and filling the new object.
 */
using System.Text.Json;
using Engine.Scene;

namespace Engine.Assets;

/// <summary>A <see cref="DataAsset"/>: the name of its class and its authored fields.</summary>
internal sealed class DataKind(string name, Type assetType) : JsonKind(name, assetType)
{
    internal override byte[] Write(EngineObject asset, FieldWriter writer) => writer.File(() =>
    {
        writer.Json.WriteString("type", asset.GetType().FullName);
        writer.Json.WriteString("name", asset.Name);
        writer.WriteFields("fields", asset);
    });

    protected override EngineObject Read(AssetFile file, JsonElement content)
    {
        var reader = new FieldReader(file);
        reader.ReportUnknown(content, JsonFile.FormatMember, "type", "name", "fields");
        Type type = AssetStore.TypeNamed(content.Member("type").Text(), AssetType);
        // Published while still empty; the name and the fields then go into the object that
        // Publish answers.
        EngineObject asset = file.Publish((EngineObject)AuthoredType.Of(type).Construct());
        asset.Name = content.Optional("name")?.Text() ?? "";
        // Without "fields" the asset is filled from an empty object, not skipped.
        reader.Fill(asset, content.Optional("fields") ?? JsonFile.EmptyObject);
        return asset;
    }
}
