namespace Protocol;

/// <summary>The bytes are no valid message. Decoding raises nothing else, whatever the input.</summary>
public sealed class WireFormatException(string message) : Exception(message)
{
    internal static WireFormatException Truncated() => new("The data end inside a field.");

    internal static WireFormatException OverlongNumber() => new("A number is longer than ten bytes.");

    internal static WireFormatException InvalidTag(uint tag) => new($"The tag {tag} is not valid here.");

    internal static WireFormatException TooDeep() => new($"Messages are nested more than {WireReader.MaxDepth} deep.");
}
