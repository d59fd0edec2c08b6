/*
 * Writes a template through TreeWriter and reads it through TreeReader, which builds the whole
 * tree before any field is filled.
 */
using System.Text.Json;
using Engine.Scene;

namespace Engine.Assets;

/// <summary>A tree of objects that is there to be copied.</summary>
internal sealed class TemplateKind() : JsonKind("template", typeof(SceneObject))
{
    internal override byte[] Write(EngineObject asset, FieldWriter writer) => new TreeWriter(writer).WriteTemplate((SceneObject)asset);

    protected override EngineObject Read(AssetFile file, JsonElement content)
    {
        JsonElement rootId = content.Member("root");
        var tree = new TreeReader(file, content);
        SceneObject root = file.Publish(tree.BuildTemplate(rootId.Whole()));
        tree.FillFields();
        // Comes last, so the state is refreshed on a tree whose components already have their
        // fields.
        root.RefreshState();
        return root;
    }
}
