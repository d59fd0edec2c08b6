using System.Text;

namespace Engine.Assets;

/// <summary>Any file, as bytes or as UTF-8 text.</summary>
public sealed class TextFile(byte[] content) : EngineObject
{
    /// <summary>A new copy each time, so that callers may decipher it in place.</summary>
    public byte[] Bytes => [.. content];

    public string Text => Encoding.UTF8.GetString(WithoutByteOrderMark(content));

    internal static ReadOnlySpan<byte> WithoutByteOrderMark(ReadOnlySpan<byte> text) =>
        text.StartsWith(Encoding.UTF8.Preamble) ? text[Encoding.UTF8.Preamble.Length..] : text;
}
