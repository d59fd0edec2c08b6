using System.Net.Http.Headers;
using System.Text;

namespace Velquin.Server;

/// <summary>The head of an HTTP request, as far as a file host cares.</summary>
/// <param name="Path">Decoded, without the leading slash and the query.</param>
internal sealed record WebRequest(string Method, string Path, Dictionary<string, string> Headers)
{
    private const int LongestHead = 16 << 10;

    public bool TakesGzip => Headers.GetValueOrDefault("Accept-Encoding", "").Split(',')
        .Any(word => StringWithQualityHeaderValue.TryParse(word, out var coding) && coding is { Value: "gzip", Quality: not 0 });

    /// <summary>The one range of bytes that is asked for. Several, or an unreadable one, are answered with the whole file.</summary>
    public RangeItemHeaderValue? Range =>
        RangeHeaderValue.TryParse(Headers.GetValueOrDefault("Range"), out var range) && range is { Unit: "bytes", Ranges.Count: 1 }
            ? range.Ranges.First()
            : null;

    /// <summary>Whether another request may follow. A body is never read, so none may follow a method that can have one.</summary>
    public bool KeepsAlive => IsRead && !"close".Equals(Headers.GetValueOrDefault("Connection"), StringComparison.OrdinalIgnoreCase);

    public bool IsRead => Method is "GET" or "HEAD";

    /// <summary>Null when the peer has hung up or speaks no HTTP.</summary>
    public static async Task<WebRequest?> Read(Stream stream, CancellationToken stop)
    {
        var head = new byte[LongestHead];
        int length = 0, end;
        while ((end = head.AsSpan(0, length).IndexOf("\r\n\r\n"u8)) < 0)
        {
            int read = length < head.Length ? await stream.ReadAsync(head.AsMemory(length), stop) : 0;
            if (read == 0)
                return null;
            length += read;
        }

        string[] lines = Encoding.ASCII.GetString(head, 0, end).Split("\r\n");
        if (lines[0].Split(' ') is not [string method, ['/', .. string target], _])
            return null;

        var headers = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        foreach (string line in lines.Skip(1))
        {
            if (line.Split(':', 2) is [string name, string value])
                headers[name] = value.Trim();
        }
        return new WebRequest(method, Uri.UnescapeDataString(target.Split('?')[0]), headers);
    }
}
