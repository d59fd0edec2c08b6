/*
 * Turns the parsed JSON of a template or scene into objects in two passes. The constructor indexes
 * the object entries by id, then BuildTemplate or BuildScene works down from the root ids,
 * claiming each entry and registering what it makes in the field reader's Objects. Components are
 * queued with their unread fields on the way. FillFields has to be called after building, when the
 * ids that could be built are all registered.
 */
using System.Text.Json;
using Engine.Scene;

namespace Engine.Assets;

/// <summary>
/// Builds the objects of a template or a scene: first all objects and components, then their fields, so that references may point
/// in any direction. Nothing is active yet afterwards. What is wrong is logged and left out.
/// </summary>
internal sealed class TreeReader
{
    /// <summary>
    /// Bounds the recursion between Build and BuildParts, which would otherwise go as deep as the
    /// file says.
    /// </summary>
    private const int DeepestObject = 200;

    private readonly AssetFile _file;
    private readonly FieldReader _reader;
    /// <summary>
    /// Entries that Build has not claimed yet. Build takes an entry out before using it, so an id
    /// met again, through a second parent or a cycle, is not found and throws.
    /// </summary>
    private readonly Dictionary<int, JsonElement> _unbuilt = [];
    private readonly List<(Component Component, JsonElement Fields)> _unfilled = [];

    public TreeReader(AssetFile file, JsonElement content)
    {
        _file = file;
        _reader = new FieldReader(file);
        _reader.ReportUnknown(content, JsonFile.FormatMember, "root", "roots", "settings", "objects");
        foreach (JsonElement entry in content.Member("objects").Items())
        {
            int id = entry.Member("id").Whole();
            if (!_unbuilt.TryAdd(id, entry))
                throw new InvalidDataException($"two objects have the id {id}");
        }
    }

    public SceneObject BuildTemplate(int rootId) => Build(rootId, null, null);

    public SceneObject[] BuildScene(IEnumerable<JsonElement> rootIds, LoadedScene scene)
    {
        List<SceneObject> roots = [];
        // Build returns before Add runs, so a root that throws never gets into the list.
        foreach (JsonElement id in rootIds)
            _reader.Try(null, id, (_, root) => roots.Add(Build(root.Whole(), scene, null)));

        return [.. roots];
    }

    public void FillFields()
    {
        foreach ((Component component, JsonElement fields) in _unfilled)
        {
            // The walk that built the component is over, so its path is entered anew for messages,
            // and emptied again before the next component.
            EnterPath(component.Transform);
            _reader.Try(component.GetType().Name, (component, fields), static (reader, at) => reader.Fill(at.component, at.fields));
            _reader.Place.ReturnTo(0);
        }
    }

    private void EnterPath(Transform transform)
    {
        // Ancestors go first: for B below A, the path reads A, then B.
        if (transform.Parent is { } parent)
            EnterPath(parent);

        _reader.Place.Enter(transform.Name);
    }

    private SceneObject Build(int id, LoadedScene? scene, Transform? parent)
    {
        if (!_unbuilt.Remove(id, out JsonElement json) || _reader.Place.Depth > DeepestObject)
            throw new InvalidDataException($"the object {id} is missing, stands in two places or lies too deep");

        string name = json.Optional("name")?.Text() ?? "";
        var built = new SceneObject(name, isTemplate: scene is null, hasRect: false, parent, scene);
        // Registered before its parts are read, so the object stays known by its id even if one of
        // them fails.
        _reader.Objects[id] = built;
        _reader.Try(name, json, (_, entry) => BuildParts(built, entry, scene));
        return built;
    }

    private void BuildParts(SceneObject built, JsonElement json, LoadedScene? scene)
    {
        _reader.ReportUnknown(json, "id", "name", "active", "layer", "tag", "children", "components");
        Read("active", built, static (target, value) => target.SetActiveSilently(value.Flag()));
        Read("layer", built, static (target, value) => target.Layer = SimpleValues.ReadLayer(value));
        Read("tag", built, static (target, value) => target.Tag = value.Text());
        foreach (JsonElement component in json.Optional("components")?.Items() ?? Enumerable.Empty<JsonElement>())
            _reader.Try(null, component, (_, entry) => AddComponent(built, entry));

        // Each child has its own Try, so a bad one does not end the loop over its siblings.
        foreach (JsonElement child in json.Optional("children")?.Items() ?? Enumerable.Empty<JsonElement>())
            _reader.Try(null, child, (_, id) => Build(id.Whole(), scene, built.Transform));

        void Read(string name, SceneObject target, Action<SceneObject, JsonElement> set)
        {
            // An absent member leaves the object's own default untouched.
            if (json.Optional(name) is { } value)
                _reader.Try(name, (target, value, set), static (_, at) => at.set(at.target, at.value));
        }
    }

    private void AddComponent(SceneObject owner, JsonElement json)
    {
        _reader.ReportUnknown(json, "id", "type", "enabled", "fields");
        int id = json.Member("id").Whole();
        // Objects still to be built are in _unbuilt, finished ones and earlier components in
        // Objects, so a clash with either is caught. The null reserves the id until the component
        // exists.
        if (_unbuilt.ContainsKey(id) || !_reader.Objects.TryAdd(id, null))
            throw new InvalidDataException($"the id {id} is used twice");

        Type type = AssetStore.TypeNamed(json.Member("type").Text(), typeof(Component));
        if (!_file.Origin.MayCarry(type))
            throw new InvalidDataException($"a bundle may not carry {type.Name}");

        Component component = owner.AddSilently(type);
        _reader.Objects[id] = component;
        _unfilled.Add((component, json.Optional("fields") ?? JsonFile.EmptyObject));
        // Comes after the queueing, so a component whose "enabled" cannot be read is still
        // attached and gets its fields.
        component.IsEnabled = json.Optional("enabled")?.Flag() ?? true;
    }
}
