namespace Protocol;

/// <summary>Whole messages to bytes and back. Safe on any thread.</summary>
public static class MessageExtensions
{
    private const int LargestKeptBuffer = 1 << 20;

    [ThreadStatic]
    private static WireWriter? _idleWriter;

    /// <exception cref="WireFormatException">The bytes are no valid message; what was read before the fault stays.</exception>
    public static void MergeFrom(this IMessage message, byte[] data) => WireReader.Merge(message, data, 0, data.Length);

    /// <inheritdoc cref="MergeFrom(IMessage, byte[])"/>
    public static void MergeFrom(this IMessage message, byte[] data, int offset, int count) =>
        WireReader.Merge(message, data, offset, count);

    public static byte[] ToByteArray(this IMessage message)
    {
        // Taken away while in use, because a replaced WriteTo may encode another message.
        WireWriter writer = _idleWriter ?? new WireWriter();
        _idleWriter = null;

        writer.Clear();
        message.WriteTo(writer);
        byte[] bytes = writer.Written.ToArray();

        if (writer.Buffer.Length <= LargestKeptBuffer)
            _idleWriter = writer;
        return bytes;
    }
}
