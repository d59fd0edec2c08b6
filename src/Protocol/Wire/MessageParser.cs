namespace Protocol;

/// <summary>Makes messages of one class from bytes; every generated class has one as <c>Parser</c>.</summary>
public sealed class MessageParser<T>(Func<T> factory) where T : class, IMessage
{
    /// <exception cref="WireFormatException">The bytes are no valid message.</exception>
    public T ParseFrom(byte[] data) => ParseFrom(data, 0, data.Length);

    /// <inheritdoc cref="ParseFrom(byte[])"/>
    public T ParseFrom(byte[] data, int offset, int count)
    {
        T message = factory();
        WireReader.Merge(message, data, offset, count);
        return message;
    }
}
