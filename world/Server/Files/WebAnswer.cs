/*
 * Builds HTTP answers and their heads. A range takes precedence over compression, so its offsets
 * count bytes of the plain file.
 */
using System.IO.Compression;
using System.Net;
using System.Text;

namespace Velquin.Server;

/// <summary>An HTTP answer.</summary>
/// <param name="Headers">Whole lines; the length is added.</param>
internal sealed record WebAnswer(HttpStatusCode Status, ReadOnlyMemory<byte> Body = default, params string[] Headers)
{
    private static readonly string[] Compressible = [".json", ".txt", ".xml", ".pbdata"];

    /// <summary>The file as the request wants it: a range of it, compressed, or as it is.</summary>
    public static WebAnswer OfFile(WebRequest request, byte[] file)
    {
        if (request.Range is { } range)
        {
            // Without a start, the other number counts from the tail: of 2000 bytes, "-500" gives
            // 1500 to 1999.
            long first = range.From ?? Math.Max(0, file.Length - range.To!.Value);
            // A missing or too large end becomes the last byte. For an empty file that is -1, so
            // every range of it gets 416.
            long last = Math.Min((range.From is null ? null : range.To) ?? long.MaxValue, file.Length - 1);
            if (first > last)
                return new(HttpStatusCode.RequestedRangeNotSatisfiable, default, $"Content-Range: bytes */{file.Length}");

            Memory<byte> part = file.AsMemory((int)first..((int)last + 1));
            return new(HttpStatusCode.PartialContent, part, $"Content-Range: bytes {first}-{last}/{file.Length}");
        }

        if (!request.TakesGzip || !Compressible.Contains(Path.GetExtension(request.Path)))
            return new(HttpStatusCode.OK, file, "Accept-Ranges: bytes");

        var packed = new MemoryStream();
        // Disposing the gzip stream writes its last bytes, so this must end before the array is
        // taken.
        using (var gzip = new GZipStream(packed, CompressionLevel.Fastest))
            gzip.Write(file);
        return new(HttpStatusCode.OK, packed.ToArray(), "Content-Encoding: gzip", "Vary: Accept-Encoding");
    }

    /// <summary>
    /// The two empty strings at the end produce the blank line that closes the head.
    /// </summary>
    public byte[] Head() => Encoding.ASCII.GetBytes(
        string.Join("\r\n", [$"HTTP/1.1 {(int)Status} {Status}", $"Content-Length: {Body.Length}", .. Headers, "", ""]));
}
