/*
 * Writes object trees as JSON in two passes. Number first gives ids to all objects and components,
 * then WriteObjects puts the objects into one flat array, where parents name their children by id.
 * The numbering has to be complete before any writing, because root lists, child lists and fields
 * may name what is written later. Both passes and the "children" member take the order from
 * ChildrenOf.
 */
using System.Text.Json;
using Engine.Scene;

namespace Engine.Assets;

/// <summary>Writes trees of objects as a template or a scene.</summary>
internal sealed class TreeWriter(FieldWriter writer)
{
    private readonly Utf8JsonWriter _json = writer.Json;

    public byte[] WriteTemplate(SceneObject root) => writer.File(() =>
    {
        Number(root);
        _json.WriteNumber("root", writer.Ids[root]);
        WriteObjects([root]);
    });

    public byte[] WriteScene(IReadOnlyList<SceneObject> roots, SceneSettings settings) => writer.File(() =>
    {
        // All roots are numbered before the settings or any fields are written, so these can refer
        // to objects under the last root too.
        foreach (SceneObject root in roots)
            Number(root);

        writer.WriteMember("roots", roots.Select(root => writer.Ids[root]).ToArray());
        writer.WriteFields("settings", settings);
        WriteObjects(roots);
    });

    private static SceneObject[] ChildrenOf(SceneObject parent) =>
        Array.ConvertAll(parent.Transform.Children.ToArray(), child => child.Owner);

    private void Number(SceneObject source)
    {
        // Starting from an empty table, a root with two components gets 1, 2 and 3, and its first
        // child 4.
        writer.Ids.Add(source, writer.Ids.Count + 1);
        foreach (Component component in source.Components)
            writer.Ids.Add(component, writer.Ids.Count + 1);

        Array.ForEach(ChildrenOf(source), Number);
    }

    private void WriteObjects(IEnumerable<SceneObject> roots)
    {
        _json.WriteStartArray("objects");
        foreach (SceneObject root in roots)
            WriteTree(root);

        _json.WriteEndArray();
    }

    private void WriteTree(SceneObject source)
    {
        SceneObject[] children = ChildrenOf(source);
        writer.Place.Enter(source.Name);
        _json.WriteStartObject();
        _json.WriteNumber("id", writer.Ids[source]);
        _json.WriteString("name", source.Name);
        _json.WriteBoolean("active", source.Active);
        writer.WriteMember("layer", SimpleValues.LayerForm(source.Layer));
        // The default tag is left out; TreeReader then does not touch the tag.
        if (source.Tag != SceneObject.NoTag)
            _json.WriteString("tag", source.Tag);

        if (children.Length > 0)
            writer.WriteMember("children", Array.ConvertAll(children, child => writer.Ids[child]));

        _json.WriteStartArray("components");
        foreach (Component component in source.Components)
            WriteComponent(component);

        _json.WriteEndArray();
        _json.WriteEndObject();
        // Children follow once their parent's JSON object is closed, which keeps the array flat,
        // but before Leave, so their place still includes the parent.
        Array.ForEach(children, WriteTree);
        writer.Place.Leave();
    }

    private void WriteComponent(Component component)
    {
        writer.Place.Enter(component.GetType().Name);
        _json.WriteStartObject();
        _json.WriteNumber("id", writer.Ids[component]);
        _json.WriteString("type", component.GetType().FullName);
        // Only false is written, as TreeReader takes an absent "enabled" for true.
        if (!component.IsEnabled)
            _json.WriteBoolean("enabled", false);

        writer.WriteFields("fields", component);
        _json.WriteEndObject();
        writer.Place.Leave();
    }
}
