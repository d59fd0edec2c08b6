using Google.Protobuf.Reflection;
using ProtoBuf.Reflection;

namespace Velquin.SchemaCompiler;

/// <summary>
/// Cuts some messages and all that they contain out of the schema, for the libraries that the benchmark compares with:
/// Peers.proto for protoc, and protobuf-net's classes. Theirs for the whole schema would take half a minute to compile.
/// </summary>
internal static class PeerFiles
{
    public static void Write(Schema schema, string[] roots, string folder)
    {
        var needed = new SortedDictionary<string, Message>(StringComparer.Ordinal);
        foreach (string root in roots)
            Collect(schema, root, needed);

        Directory.CreateDirectory(folder);
        File.WriteAllText(Path.Combine(folder, "Peers.proto"), ProtoText(needed.Values, "Peers.Official"));

        var set = new FileDescriptorSet();
        set.Add("Peers.proto", source: new StringReader(ProtoText(needed.Values, "Peers.Net")));
        set.Process();
        File.WriteAllText(Path.Combine(folder, "PeersNet.cs"), CSharpCodeGenerator.Default.Generate(set).Single().Text);
    }

    private static void Collect(Schema schema, string name, SortedDictionary<string, Message> needed)
    {
        string[] path = name.Split(".Types.");
        Message message = path.Skip(1).Aggregate(schema.Messages[path[0]], (outer, inner) => outer.Nested.Single(m => m.Name == inner));
        if (!needed.TryAdd(name, message with { Name = FlatName(name) }))
            return;
        foreach (Field field in message.Fields.Where(field => field.Type.Kind == Kind.Message))
            Collect(schema, field.Type.Name, needed);
    }

    private static string ProtoText(IEnumerable<Message> messages, string codeNamespace)
    {
        var text = new CodeText();
        text.Line("syntax = \"proto3\";");
        text.Line($"option csharp_namespace = \"{codeNamespace}\";");
        foreach (Message message in messages)
            text.Block($"message {message.Name}", () => Array.ForEach(message.Fields, field => text.Line(Declaration(field))));
        return text.ToString();
    }

    private static string Declaration(Field field)
    {
        string type = field.Key is { } key ? $"map<{TypeName(key)}, {TypeName(field.Type)}>" : TypeName(field.Type);
        return $"{(field.Shape == Shape.List ? "repeated " : "")}{type} {field.Name} = {field.Number};";
    }

    private static string TypeName(FieldType type) => type.Kind switch
    {
        Kind.Message => FlatName(type.Name),
        Kind.Enum => "int32",
        _ => type.Kind.ToString().ToLowerInvariant(),
    };

    private static string FlatName(string name) => name.Replace(".Types.", "");
}
