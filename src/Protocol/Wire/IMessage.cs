namespace Protocol;

/// <summary>
/// A message in the Protocol Buffers wire format. The classes of <c>Pbdef</c> are generated from the schema; a script module
/// may write further ones by hand. <see cref="MessageExtensions"/> turns them into bytes and back.
/// </summary>
public interface IMessage
{
    /// <summary>Reads fields on top of the present content: single values are replaced, lists grow, unknown fields are dropped.</summary>
    void MergeFrom(WireReader input);

    void WriteTo(WireWriter output);

    /// <summary>The number of bytes that <see cref="WriteTo"/> writes.</summary>
    int CalculateSize();
}
