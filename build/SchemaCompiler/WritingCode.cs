namespace Velquin.SchemaCompiler;

/// <summary>Writes <c>WriteTo</c>. In the generated code <c>b</c> is the buffer and <c>p</c> the position.</summary>
internal static class WritingCode
{
    /// <summary>A tag of two bytes and the first byte of a length.</summary>
    private const int BlockHead = 3;

    public static void Write(CodeText code, Message message)
    {
        code.Line();
        code.Block("public void WriteTo(WireWriter output)", () =>
        {
            Field[] fields = message.ByNumber;
            if (fields.Length == 0)
                return;
            code.Line($"int p = output.Reserve({RoomFor(fields)}); byte[] b = output.Buffer;");
            foreach ((int index, Field field) in fields.Index())
                WriteField(code, field, RoomFor(fields[(index + 1)..]));
            code.Line("output.Position = p;");
        });
    }

    /// <summary>The test whether a value is sent at all; a default is not.</summary>
    public static string IsSet(string value, FieldType type) => type.Kind switch
    {
        Kind.Message => $"{value} != null",
        Kind.String => $"!string.IsNullOrEmpty({value})",
        Kind.Bytes => $"{value} is {{ Length: > 0 }}",
        Kind.Bool => value,
        _ => $"{value} != 0",
    };

    /// <summary>A call of the plain operation for this type, such as <c>output.WriteInt32(x)</c> or <c>WireSize.OfInt32(x)</c>.</summary>
    public static string Call(string prefix, string value, FieldType type) =>
        type.Kind == Kind.Enum ? $"{prefix}Int32((int){value})" : $"{prefix}{type.Kind}({value})";

    // All numbers that may still follow count, not only those up to the next block: an absent block reserves nothing anew.
    private static int RoomFor(Field[] fields) =>
        BlockHead + fields.Where(field => field.Shape == Shape.Single && field.Type.IsNumber).Sum(field => field.TagBytes.Length + 10);

    private static void WriteField(CodeText code, Field field, int room)
    {
        string name = field.Storage;
        string tag = string.Join(' ', field.TagBytes.Select(part => $"b[p++] = {part};"));
        if (field.Shape == Shape.Single)
        {
            code.Line($"if ({IsSet(name, field.Type)}) {{ {tag} {Value(name, field.Type, room)} }}");
        }
        else if (field.Key is { } key)
        {
            string entry = $"{EntryPart("key", 1, key)} {EntryPart("value", 2, field.Type)}";
            code.Line($"for (int i = 0; i < {name}.Count; i++) {{ {EntryLocals(field)} {tag} {InBlock(entry, room)} }}");
        }
        else if (field.IsPacked)
        {
            string numbers = $"foreach (var item in {name}.AsSpan()) {Call("output.Write", "item", field.Type)};";
            code.Line($"if ({name}.Count != 0) {{ {tag} {InBlock(numbers, room)} }}");
        }
        else
        {
            code.Line($"foreach (var item in {name}.AsSpan()) {{ {tag} {Value("item", field.Type, room)} }}");
        }
    }

    public static string EntryLocals(Field map) => $"var key = {map.Storage}.KeyAt(i); var value = {map.Storage}.ValueAt(i);";

    private static string EntryPart(string value, int number, FieldType type) =>
        $"if ({IsSet(value, type)}) {{ output.WriteTag({number << 3 | type.WireType}); {Call("output.Write", value, type)}; }}";

    private static string InBlock(string content, int room) =>
        $"int start = output.Open(p); {content} p = output.Close(start, {room}); b = output.Buffer;";

    private static string Value(string value, FieldType type, int room) => type.Kind switch
    {
        Kind.Message => InBlock($"{value}.WriteTo(output);", room),
        Kind.String => $"p = output.String(p, {value}, {room}); b = output.Buffer;",
        Kind.Bytes => $"output.Position = p; output.WriteBytes({value}); p = output.Reserve({room}); b = output.Buffer;",
        Kind.Bool => "b[p++] = 1;",
        Kind.Float => $"p = WireWriter.Float(b, p, {value});",
        Kind.SInt32 => $"p = WireWriter.Number(b, p, WireWriter.ZigZag({value}));",
        _ => $"p = WireWriter.Number(b, p, (ulong){value});",
    };
}
