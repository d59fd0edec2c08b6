using System.Text.Json;

namespace Engine.Assets;

/// <summary>A kind whose file is JSON; the assets that it names are decoded in the background along with it.</summary>
internal abstract class JsonKind(string name, Type assetType) : AssetKind(name, assetType, "." + name)
{
    public sealed override object Decode(AssetFile file) => file.ReadJson();

    public sealed override EngineObject Create(AssetFile file, object decoded) => Read(file, (JsonElement)decoded);

    protected abstract EngineObject Read(AssetFile file, JsonElement content);
}
