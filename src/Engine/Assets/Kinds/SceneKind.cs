using System.Text.Json;
using Engine.Scene;

namespace Engine.Assets;

/// <summary>A scene. It is never an asset in memory: <see cref="SceneLoader"/> builds it anew each time.</summary>
internal sealed class SceneKind() : JsonKind(KindName, typeof(LoadedScene))
{
    public const string KindName = "scene";

    protected override EngineObject Read(AssetFile file, JsonElement content) => throw new InvalidDataException("a scene is no asset");
}
