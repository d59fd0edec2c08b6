/*
 * Carries out one request away from the main thread and reports its end as an HttpAnswer. Start
 * queues Run, which chooses between a web exchange and a local file and turns exceptions into
 * failures. Exchange sends the message, gathers the headers and has Receive read the body under
 * the size limit. Meanwhile the progress fields are written by the worker and may be read from
 * other threads, and Cancel stops the network calls through a shared token.
 */
using System.Net;

namespace Engine.Platform;

/// <summary>The half of an <see cref="HttpRequest"/> that runs on worker threads.</summary>
internal sealed class HttpTransfer(HttpMethod method, string url, KeyValuePair<string, string>[] headers, byte[]? body)
{
    private const int Block = 64 << 10;
    private const string TooLarge = "The answer is too large";

    // A server may announce any length; beyond this, memory is taken only for what really comes.
    private const int LargestAdvance = 64 << 20;

    // Of an answer of unknown length, this many bytes count as one half.
    private const double PresumedHalf = 256 << 10;

    /// <summary>
    /// Both clients are made on first use and shared by all transfers, so that connections can be
    /// reused.
    /// </summary>
    private static readonly Lazy<HttpClient> ThroughProxy = new(() => MakeClient(useProxy: true));
    private static readonly Lazy<HttpClient> Direct = new(() => MakeClient(useProxy: false));

    private readonly CancellationTokenSource _cancel = new();
    private volatile float _progress;
    private volatile float _uploadProgress;

    public bool ExpectContinue { get; init; }

    public bool WebOnly { get; init; }

    public int MostBytes { get; init; }

    public float Progress => _progress;

    public float UploadProgress => _uploadProgress;

    /// <param name="done">Called once, on a worker thread.</param>
    public void Start(Action<HttpAnswer> done)
    {
        // Taken before the task is queued and released only after done has returned, so there is
        // no gap at either end.
        IDisposable work = MainThread.Working("HTTP request");
        Task.Run(async () =>
        {
            using (work)
                done(await Run());
        });
    }

    /// <summary>
    /// CancelAsync runs the token's callbacks on the thread pool, not inside the caller.
    /// HttpRequest also calls this after a normal end, when nothing is left to stop.
    /// </summary>
    public void Cancel() => _cancel.CancelAsync();

    private static HttpClient MakeClient(bool useProxy)
    {
        var handler = new SocketsHttpHandler
        {
            UseProxy = useProxy,
            UseCookies = false,
            AutomaticDecompression = DecompressionMethods.All,
            ConnectTimeout = TimeSpan.FromSeconds(30),
            PooledConnectionLifetime = TimeSpan.FromMinutes(5),
        };
        // HttpClient's own limit is switched off, since the request's deadline does that work.
        return new HttpClient(handler) { Timeout = Timeout.InfiniteTimeSpan };
    }

    private async Task<HttpAnswer> Run()
    {
        try
        {
            // The web is tried first; a local path is considered only for a GET that is not
            // WebOnly.
            if (Address.TryWeb(url, out Uri? address))
                return await Exchange(address);
            if (!WebOnly && method == HttpMethod.Get && Address.LocalPath(url) is { } path)
                return HttpAnswer.OfFile(path);
            return HttpAnswer.Failure("The address is not one of the web");
        }
        catch (Exception e)
        {
            // Whatever went wrong, somebody is waiting for this request to end.
            return HttpAnswer.Failure(e.GetBaseException().Message);
        }
    }

    private async Task<HttpAnswer> Exchange(Uri address)
    {
        using HttpRequestMessage message = MakeMessage(address);
        // Loopback addresses go round the proxy. The send returns once the headers are in, which
        // lets Receive count and limit the body itself.
        HttpClient client = address.IsLoopback ? Direct.Value : ThroughProxy.Value;
        using HttpResponseMessage response = await client.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, _cancel.Token);

        // Content headers such as Content-Type are held apart from the others, so both sets are
        // joined. Repeated values of one header become a single text.
        var names = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        foreach (var (name, values) in response.Headers.NonValidated.Concat(response.Content.Headers.NonValidated))
            names[name] = values.ToString();

        int status = (int)response.StatusCode;
        // An HTTP error still gets its body read. TrimEnd removes the space left when there is no
        // reason phrase.
        string? error = status >= 400 ? $"HTTP {status} {response.ReasonPhrase}".TrimEnd() : null;
        return new HttpAnswer(status, error, await Receive(response.Content), names);
    }

    private HttpRequestMessage MakeMessage(Uri address)
    {
        var message = new HttpRequestMessage(method, address) { Content = body is null ? null : new Upload(this, body) };
        if (ExpectContinue)
            message.Headers.ExpectContinue = true;
        foreach ((string name, string value) in headers)
        {
            // These headers are added without validation, and a line break could make the rest of
            // a value pass for another header.
            if (value.AsSpan().ContainsAny('\r', '\n'))
                throw new FormatException($"The header {name} holds a line break");
            // Request headers refuse content headers such as Content-Type, which then go to the
            // body; without a body they are dropped.
            if (!message.Headers.TryAddWithoutValidation(name, value))
                message.Content?.Headers.TryAddWithoutValidation(name, value);
        }
        return message;
    }

    private async Task<byte[]> Receive(HttpContent content)
    {
        // Null when no length was announced, and also after automatic decompression, which removes
        // the header. The comparison below is then false, and the loop ends only at a read of 0.
        long? announced = content.Headers.ContentLength;
        if (announced > MostBytes)
            throw new IOException(TooLarge);

        await using Stream stream = await content.ReadAsStreamAsync(_cancel.Token);
        var bytes = new byte[Math.Min(announced ?? Block, LargestAdvance)];
        int count = 0;
        while (count != announced)
        {
            if (count > MostBytes)
                throw new IOException(TooLarge);
            // Doubles the buffer up to the announced length, or else to one byte over the limit.
            // That byte tells a full answer from one too long: with MostBytes 100000 the buffer
            // grows from 65536 to 100001, and filling it raises in the next round.
            if (count == bytes.Length)
                Array.Resize(ref bytes, (int)Math.Min(2L * count, announced ?? MostBytes + 1L));

            // An answer that ends before its announced length raises here.
            int read = await stream.ReadAsync(bytes.AsMemory(count), _cancel.Token);
            if (read == 0)
                break;
            count += read;
            // Without a length, 256 KiB gives 0.5 and 768 KiB gives 0.75, so the value climbs but
            // does not reach 1.
            _progress = (float)(count / (announced ?? count + PresumedHalf));
        }

        Array.Resize(ref bytes, count);
        return bytes;
    }

    private sealed class Upload(HttpTransfer transfer, byte[] bytes) : HttpContent
    {
        protected override async Task SerializeToStreamAsync(Stream stream, TransportContext? context)
        {
            // Sending in blocks gives progress something to report: 100000 bytes go as 65536 and
            // 34464, showing about 0.66, then 1. An empty body skips the loop and so the division
            // by zero.
            for (int sent = 0; sent < bytes.Length;)
            {
                int count = Math.Min(Block, bytes.Length - sent);
                await stream.WriteAsync(bytes.AsMemory(sent, count), transfer._cancel.Token);
                sent += count;
                transfer._uploadProgress = (float)sent / bytes.Length;
            }
        }

        protected override bool TryComputeLength(out long length)
        {
            // A known length lets the request announce Content-Length.
            length = bytes.Length;
            return true;
        }
    }
}
