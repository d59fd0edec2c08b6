namespace Velquin.Benchmarks;

/// <summary>
/// A real driver copies every vertex it is handed into a ring of its own memory. The idle one does not, so each library is charged
/// such a copy here.
/// </summary>
internal static class Uploads
{
    // Position, colour and texture coordinates: the least that either of the other libraries sends for a corner.
    private const int PlainVertexBytes = 24;

    private static readonly byte[] Source = Written(4 << 20), Ring = Written(8 << 20);
    private static int _used;

    public static void CopyPlainQuads(int count) => Copy(count * 4 * PlainVertexBytes);

    public static void Copy(long bytes)
    {
        int length = (int)Math.Min(bytes, Source.Length);
        _used = _used + length > Ring.Length ? 0 : _used;
        Source.AsSpan(0, length).CopyTo(Ring.AsSpan(_used));
        _used += length;
    }

    // Memory that was never written is one page of zeros, which would be read far too fast.
    private static byte[] Written(int length) => [.. Enumerable.Repeat((byte)1, length)];
}
