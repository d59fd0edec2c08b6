using static Velquin.SchemaCompiler.WritingCode;

namespace Velquin.SchemaCompiler;

/// <summary>Writes <c>CalculateSize</c>.</summary>
internal static class SizeCode
{
    public static void Write(CodeText code, Message message)
    {
        code.Line();
        code.Block("public int CalculateSize()", () =>
        {
            code.Line("int size = 0;");
            foreach (Field field in message.ByNumber)
                code.Line(AddField(field));
            code.Line("return size;");
        });
    }

    private static string AddField(Field field)
    {
        string name = field.Storage;
        int tag = field.TagBytes.Length;
        if (field.Shape == Shape.Single)
            return AddIfSet("size", tag, name, field.Type);

        string addBlock = $"size += {tag} + WireSize.OfBlock(block);";
        if (field.Key is { } key)
        {
            string entry = $"{AddIfSet("block", 1, "key", key)} {AddIfSet("block", 1, "value", field.Type)}";
            return $"for (int i = 0; i < {name}.Count; i++) {{ {EntryLocals(field)} int block = 0; {entry} {addBlock} }}";
        }

        string eachItem = $"foreach (var item in {name}.AsSpan())";
        return field.IsPacked
            ? $"if ({name}.Count != 0) {{ int block = 0; {eachItem} block += {SizeOf("item", field.Type)}; {addBlock} }}"
            : $"{eachItem} size += {tag} + {SizeOf("item", field.Type)};";
    }

    private static string AddIfSet(string sum, int tagSize, string value, FieldType type) =>
        $"if ({IsSet(value, type)}) {sum} += {tagSize} + {SizeOf(value, type)};";

    private static string SizeOf(string value, FieldType type) => Call("WireSize.Of", value, type);
}
