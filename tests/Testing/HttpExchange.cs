using System.Text;

namespace Velquin.Testing;

/// <summary>One request to a <see cref="TestHttpServer"/>, and the means to answer it: whole, in pieces, in part or never.</summary>
public sealed class HttpExchange
{
    private readonly Stream _stream;
    private readonly CancellationToken _stop;

    private HttpExchange(Stream stream, CancellationToken stop) => (_stream, _stop) = (stream, stop);

    public string Method { get; private set; } = "";

    /// <summary>Path and query, as sent.</summary>
    public string Target { get; private set; } = "";

    public string Path => Target.Split('?')[0];

    public Dictionary<string, string> Headers { get; } = new(StringComparer.OrdinalIgnoreCase);

    public byte[] Body { get; private set; } = [];

    public string Text => Encoding.UTF8.GetString(Body);

    public Task Answer(string text, int status = 200) => Answer(Encoding.UTF8.GetBytes(text), status);

    /// <param name="headers">Whole lines, such as "Location: /other".</param>
    public async Task Answer(byte[] body, int status = 200, params string[] headers)
    {
        await SendHead(body.Length, status, headers);
        await Send(body);
    }

    /// <summary>Begins an answer; one without a length ends with the connection.</summary>
    public Task SendHead(long? length, int status = 200, params string[] headers)
    {
        string[] size = length is null ? [] : [$"Content-Length: {length}"];
        string[] lines = [$"HTTP/1.1 {status} ", "Connection: close", .. size, .. headers, "", ""];
        return Send(Encoding.ASCII.GetBytes(string.Join("\r\n", lines)));
    }

    public async Task Send(ReadOnlyMemory<byte> bytes) => await _stream.WriteAsync(bytes, _stop);

    /// <summary>Keeps the connection open and silent until the server ends.</summary>
    public Task Hang() => Task.Delay(Timeout.Infinite, _stop);

    internal static async Task<HttpExchange> Read(Stream stream, CancellationToken stop)
    {
        var exchange = new HttpExchange(stream, stop);
        string[] first = (await exchange.ReadLine()).Split(' ');
        (exchange.Method, exchange.Target) = (first[0], first[1]);
        while ((await exchange.ReadLine()).Split(": ", 2) is [string name, string value])
            exchange.Headers[name] = value;

        exchange.Body = new byte[int.Parse(exchange.Headers.GetValueOrDefault("Content-Length", "0"))];
        if (exchange.Body.Length > 0)
            await stream.ReadExactlyAsync(exchange.Body, stop);
        return exchange;
    }

    private async Task<string> ReadLine()
    {
        var line = new StringBuilder();
        var one = new byte[1];
        while (one[0] != '\n')
        {
            await _stream.ReadExactlyAsync(one, _stop);
            line.Append((char)one[0]);
        }
        return line.ToString().TrimEnd('\r', '\n');
    }
}
