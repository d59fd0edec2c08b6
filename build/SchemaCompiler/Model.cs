namespace Velquin.SchemaCompiler;

internal enum Kind { UInt32, Int32, UInt64, Int64, SInt32, Bool, Float, String, Bytes, Enum, Message }

internal enum Shape { Single, List, Map }

/// <summary>The type of a field, of a list's elements, or of a map's keys or values. <paramref name="Name"/> is the C# name.</summary>
internal sealed record FieldType(Kind Kind, string Name)
{
    public const int Block = 2;

    public int WireType => Kind switch
    {
        Kind.Float => 5,
        Kind.String or Kind.Bytes or Kind.Message => Block,
        _ => 0,
    };

    public bool IsNumber => WireType != Block;
}

internal sealed record Field(string Name, int Number, Shape Shape, FieldType Type, FieldType? Key)
{
    public int Tag => Number << 3 | (Shape == Shape.Single ? Type.WireType : FieldType.Block);

    public byte[] TagBytes => Tag < 0x80 ? [(byte)Tag] : [(byte)(Tag | 0x80), (byte)(Tag >> 7)];

    public bool IsPacked => Shape == Shape.List && Type.IsNumber;

    /// <summary>The member that holds the value: the public field itself, or the private one behind a list's or map's accessor.</summary>
    public string Storage => Shape == Shape.Single ? Name : char.ToLowerInvariant(Name[0]) + Name[1..] + "_";
}

/// <summary><paramref name="Fields"/> stand in the order of their declaration; the wire follows <see cref="ByNumber"/>.</summary>
internal sealed record Message(string Name, Field[] Fields, Message[] Nested)
{
    public Field[] ByNumber { get; } = [.. Fields.OrderBy(field => field.Number)];
}

internal sealed record Enumeration(string Name, (string Name, int Value)[] Values);

internal sealed record SchemaFile(string Name, Message[] Messages, Enumeration[] Enumerations);

/// <summary>The message classes of one command table by command id, for each direction.</summary>
internal sealed record CommandTable(Dictionary<int, string> Sent, Dictionary<int, string> Received);
