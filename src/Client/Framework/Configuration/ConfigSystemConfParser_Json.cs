/*
 * Parses the text into a node tree and offers each object directly under the root as an entry.
 * That object is also the container of its fields, from which GetValue looks up a field by name.
 */
using System.Text.Json.Nodes;

namespace glib;

/// <summary>Reads JSON: the entries are the objects that the root array or the root object holds.</summary>
public sealed class ConfigSystemConfParser_Json : ConfigParser
{
    private JsonNode? _jsonData;

    public override void Dispose() => _jsonData = null;

    public override string GetValue(object? container, string key) => JsonUtils.GetString(container as JsonNode, key);

    protected override void Read(string text)
    {
        Dispose();
        _jsonData = JsonUtils.ParseWithRepeatedKeys(text);
    }

    protected override IEnumerable<IEnumerable<(string Name, object? Container)>> Entries()
    {
        IEnumerable<JsonNode?> entries = _jsonData switch
        {
            JsonArray array => array,
            JsonObject members => members.Select(member => member.Value),
            _ => [],
        };
        // Children that are not objects are skipped: {"a":{"x":1},"b":5} gives one entry with the
        // field x, and the name a is dropped.
        return entries.OfType<JsonObject>().Select(entry => entry.Select(field => (field.Key, (object?)entry)));
    }
}
