using Protocol;

/// <summary>Compares messages by their encodings. Allocates nothing once it has seen the largest one. Main thread only.</summary>
public static class PbByteDataCompareUtil
{
    private static readonly WireWriter _serialBufferA = new();
    private static readonly WireWriter _serialBufferB = new();

    /// <param name="typeEnum">The caller's number for this kind of message; all kinds share the same two buffers.</param>
    public static bool IsSameInBinary(IMessage? a, IMessage? b, int typeEnum) =>
        a == null || b == null ? a == b : Encode(a, _serialBufferA).SequenceEqual(Encode(b, _serialBufferB));

    public static bool IsRepeatedFieldSameInBinary<T>(RepeatedField<T>? a, RepeatedField<T>? b, int typeEnum) where T : class, IMessage
    {
        if (a == null || b == null)
            return a == b;

        bool isSame = a.Count == b.Count;
        for (int i = 0; isSame && i < a.Count; i++)
            isSame = IsSameInBinary(a[i], b[i], typeEnum);
        return isSame;
    }

    private static ReadOnlySpan<byte> Encode(IMessage message, WireWriter writer)
    {
        writer.Clear();
        message.WriteTo(writer);
        return writer.Written;
    }
}
