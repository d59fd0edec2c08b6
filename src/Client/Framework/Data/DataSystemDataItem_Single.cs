namespace glib;

/// <summary>An item with typed readers. Numbers are read as exactly the type that was stored, never converted.</summary>
public class DataSystemDataItem_Single<T>(object? data) : DataSystemDataItem(data)
{
    [EditorOnlyMethod]
    public DataSystemDataItem_Single() : this(null)
    {
    }

    public List<T>? DataAsList => Data as List<T>;

    public HashSet<T>? DataAsHashSet => Data as HashSet<T>;

    public Dictionary<string, T?>? DataAsStringDictionary => Data as Dictionary<string, T?>;

    public byte DataAsByte => Cast<byte>(Data);

    public short DataAsShort => Cast<short>(Data);

    public ushort DataAsUShort => Cast<ushort>(Data);

    public int DataAsInt => Cast<int>(Data);

    public uint DataAsUInt => Cast<uint>(Data);

    public long DataAsLong => Cast<long>(Data);

    public ulong DataAsULong => Cast<ulong>(Data);

    public float DataAsFloat => Cast<float>(Data);

    public double DataAsDouble => Cast<double>(Data);

    public string? DataAsString => Cast<string>(Data);

    /// <summary>Unlike the plain item's, this keeps value and listeners.</summary>
    public new virtual void Dispose()
    {
    }

    private protected static InvalidOperationException ContainerReplaced() => new("The item's container was replaced by another value.");
}
