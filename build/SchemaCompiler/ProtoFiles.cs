using Google.Protobuf.Reflection;
using ProtoType = Google.Protobuf.Reflection.FieldDescriptorProto.Type;

namespace Velquin.SchemaCompiler;

/// <summary>Parses the .proto files into our model, and refuses what the generated classes could not carry.</summary>
internal static class ProtoFiles
{
    /// <summary>The generated code counts on tags of at most two bytes.</summary>
    private const int LargestFieldNumber = 2047;

    public static SchemaFile[] Read(string folder)
    {
        var set = new FileDescriptorSet();
        set.AddImportPath(folder);
        foreach (string path in Directory.GetFiles(folder, "*.proto").Order(StringComparer.Ordinal))
            set.Add(Path.GetFileName(path));
        set.Process();
        if (set.GetErrors().FirstOrDefault(error => error.IsError) is { } fault)
            throw new SchemaException($"{Path.Combine(folder, fault.File)}({fault.LineNumber},{fault.ColumnNumber})", fault.Message);

        return [.. set.Files.Select(file => new SchemaFile(
            Path.GetFileNameWithoutExtension(file.Name),
            [.. file.MessageTypes.Select(message => ToMessage(message, Path.Combine(folder, file.Name)))],
            [.. file.EnumTypes.Select(type => new Enumeration(type.Name, [.. type.Values.Select(value => (value.Name, value.Number))]))]))];
    }

    private static Message ToMessage(DescriptorProto message, string path)
    {
        if (message.OneofDecls.Count > 0 || message.EnumTypes.Count > 0)
            throw new SchemaException(path, $"{message.Name}: oneof, optional and nested enumerations are not supported.");
        return new Message(
            message.Name,
            [.. message.Fields.Select(field => ToField(field, message, path))],
            [.. message.NestedTypes.Where(nested => !IsMapEntry(nested)).Select(nested => ToMessage(nested, path))]);
    }

    private static Field ToField(FieldDescriptorProto field, DescriptorProto owner, string path)
    {
        if (field.Number > LargestFieldNumber)
            throw new SchemaException(path, $"{owner.Name}.{field.Name}: field numbers end at {LargestFieldNumber}.");
        if (owner.NestedTypes.Find(nested => IsMapEntry(nested) && field.TypeName?.EndsWith("." + nested.Name) == true) is { } entry)
            return new Field(field.Name, field.Number, Shape.Map, ToType(entry.Fields[1], path), ToType(entry.Fields[0], path));

        Shape shape = field.label == FieldDescriptorProto.Label.LabelRepeated ? Shape.List : Shape.Single;
        FieldType type = ToType(field, path);
        if (shape == Shape.List && type.Kind == Kind.Float)
            throw new SchemaException(path, $"{owner.Name}.{field.Name}: lists of float are not supported.");
        return new Field(field.Name, field.Number, shape, type, null);
    }

    private static FieldType ToType(FieldDescriptorProto field, string path) => field.type switch
    {
        ProtoType.TypeUint32 => new(Kind.UInt32, "uint"),
        ProtoType.TypeInt32 => new(Kind.Int32, "int"),
        ProtoType.TypeUint64 => new(Kind.UInt64, "ulong"),
        ProtoType.TypeInt64 => new(Kind.Int64, "long"),
        ProtoType.TypeSint32 => new(Kind.SInt32, "int"),
        ProtoType.TypeBool => new(Kind.Bool, "bool"),
        ProtoType.TypeFloat => new(Kind.Float, "float"),
        ProtoType.TypeString => new(Kind.String, "string"),
        ProtoType.TypeBytes => new(Kind.Bytes, "byte[]"),

        // Some enumerations have a package of their own in the schema; in C# all are in Pbdef.
        ProtoType.TypeEnum => new(Kind.Enum, field.TypeName.Split('.')[^1]),
        ProtoType.TypeMessage => new(Kind.Message, string.Join(".Types.", field.TypeName.Split('.')[2..])),
        _ => throw new SchemaException(path, $"{field.Name}: {field.type} is not supported."),
    };

    private static bool IsMapEntry(DescriptorProto message) => message.Options?.MapEntry == true;
}
