namespace Velquin.SchemaCompiler;

/// <summary>
/// Writes <c>MergeFrom</c>. It expects the fields in number order, as every writer sends them, which is faster than a switch;
/// one that comes out of order starts another round, and a round that reads nothing skips an unknown field.
/// In the generated code <c>b</c> is the buffer and <c>p</c> the position.
/// </summary>
internal static class ReadingCode
{
    private const string NextTag = "if (p >= end) goto done; tag = WireReader.UInt32(b, ref p);";

    public static void Write(CodeText code, Message message)
    {
        code.Line();
        code.Block("public void MergeFrom(WireReader input)", () =>
        {
            if (message.Fields.Length == 0)
            {
                code.Line("while (input.ReadTag() != 0) input.SkipLastField();");
                return;
            }
            if (message.Name.EndsWith("_ARR"))
                code.Line("input.ShareTexts();");
            code.Line("byte[] b = input.Buffer; int p = input.Position, end = input.Limit; uint tag;");
            code.Line(NextTag);
            code.Block("while (true)", () =>
            {
                code.Line("int start = p;");
                foreach (Field field in message.ByNumber)
                    WriteField(code, field);
                code.Line("if (p != start) continue;");
                code.Line($"p = input.Skip(tag, p); {NextTag}");
            });
            code.Line("done: input.Position = p;");
        });
    }

    private static void WriteField(CodeText code, Field field)
    {
        string test = field.Shape == Shape.Single ? $"if (tag == {field.Tag})"
            : field.IsPacked ? $"while ((tag & ~2u) == {field.Number << 3})"
            : $"while (tag == {field.Tag})";
        code.Block(test, () =>
        {
            if (field.Shape == Shape.Single)
                code.Line(ReadInto(field.Storage, field.Type));
            else if (field.Key is { } key)
                WriteMapEntry(code, field, key);
            else if (field.IsPacked)
                WriteNumbers(code, field);
            else
                WriteElement(code, field);
            code.Line(NextTag);
        });
    }

    private static void WriteElement(CodeText code, Field field)
    {
        code.Line($"{field.Type.Name} item = null; {ReadInto("item", field.Type)}");
        code.Line($"{MakeRoom(field)} {field.Storage}.Add(item);");
    }

    private static void WriteNumbers(CodeText code, Field field)
    {
        string add = $"{field.Storage}.Add({Number(field.Type)});";
        code.Line($"int last = p + 1; if (tag == {field.Tag}) {{ last = input.OpenPacked({field.Storage}, p, end); p = input.Position; }}");
        code.Line($"while (p < last) {add}");
    }

    private static void WriteMapEntry(CodeText code, Field field, FieldType key)
    {
        FieldType value = field.Type;
        code.Line($"{key.Name} key = {Empty(key)}; {value.Name} value = {Empty(value)};");
        code.Line("int outer = end; end = input.Open(b, p, outer); p = input.Position;");
        code.Block("while (p < end)", () =>
        {
            code.Line("tag = WireReader.UInt32(b, ref p);");
            code.Line($"if (tag == {1 << 3 | key.WireType}) {{ {ReadInto("key", key)} }}");
            code.Line($"else if (tag == {2 << 3 | value.WireType}) {{ {ReadInto("value", value)} }}");
            code.Line("else p = input.Skip(tag, p);");
        });
        code.Line("input.Position = p; input.Close(end, outer); end = outer;");
        code.Line($"{MakeRoom(field)} {field.Storage}[key] = value{(value.Kind == Kind.Message ? " ?? new()" : "")};");
    }

    private static string MakeRoom(Field field) =>
        $"if ({field.Storage}.IsFull) {field.Storage}.Reserve(1 + input.CountBlocks({field.Tag}, p));";

    // A sub-message is always entered through its own MergeFrom, so that a replacement of that method runs.
    private static string ReadInto(string target, FieldType type) => type.Kind switch
    {
        Kind.Message => $"{target} ??= new(); p = input.Open(b, p, end); {target}.MergeFrom(input); input.Close(p, end);",
        Kind.String => $"{target} = input.String(b, ref p, end);",
        Kind.Bytes or Kind.Float => $"input.Position = p; {target} = input.Read{type.Kind}(); p = input.Position;",
        _ => $"{target} = {Number(type)};",
    };

    private static string Number(FieldType type) => type.Kind switch
    {
        Kind.UInt32 or Kind.UInt64 or Kind.SInt32 => $"WireReader.{type.Kind}(b, ref p)",
        Kind.Bool => "WireReader.UInt64(b, ref p) != 0",
        _ => $"({type.Name})WireReader.UInt64(b, ref p)",
    };

    private static string Empty(FieldType type) => type.Kind switch
    {
        Kind.String => "\"\"",
        Kind.Bytes => "[]",
        _ => "default",
    };
}
