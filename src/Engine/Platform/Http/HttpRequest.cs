using System.Text;
using Engine.Routines;
using Engine.Time;

namespace Engine.Platform;

/// <summary>
/// One request to a web server, or the reading of a local file. Its state can be read at any time; the answer arrives whole,
/// early in a later frame. Nothing here raises for a bad address or a failed transfer: that is told by <see cref="Error"/>.
/// </summary>
public sealed class HttpRequest : Wait, IDisposable
{
    public const int UsualMostBytes = 1 << 30;

    private static readonly HashSet<HttpRequest> Running = [];

    private readonly HttpMethod _method;
    private readonly byte[]? _body;
    private HttpTransfer? _transfer;
    private long _turn;
    private HttpAnswer? _answer;
    private ITimer? _deadline;
    private int _sentInFrame;

    static HttpRequest() => GameLoop.Resetting += () => Running.ToList().ForEach(request => request.Abort());

    private HttpRequest(HttpMethod method, string? url, byte[]? body = null, string? contentType = null)
    {
        _method = method;
        _body = body;
        Url = url ?? "";
        if (contentType != null)
            Headers["Content-Type"] = contentType;
    }

    public string Url { get; }

    public Dictionary<string, string> Headers { get; } = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Real seconds for the whole request; 0 is no limit.</summary>
    public float TimeoutSeconds { get; set; }

    /// <summary>Whether the body waits for the server's go-ahead.</summary>
    public bool ExpectContinue { get; set; }

    /// <summary>Refuses all but http and https: for addresses that come from servers or other players.</summary>
    public bool WebOnly { get; set; }

    /// <summary>A longer answer is a network error.</summary>
    public int MostBytes { get; set; } = UsualMostBytes;

    public override bool IsDone => _answer != null;

    /// <summary>Grows with every block received, also when the answer names no length, and is 1 when the request is done.</summary>
    public float Progress => IsDone ? 1 : Shown?.Progress ?? 0;

    public float UploadProgress => Status != 0 ? 1 : Shown?.UploadProgress ?? 0;

    /// <summary>The status code; 200 for a local file, 0 without an answer.</summary>
    public int Status => _answer?.Status ?? 0;

    public bool IsHttpError => Status >= 400;

    /// <summary>No whole answer came: bad address, no connection, cut off, timed out or aborted.</summary>
    public bool IsNetworkError => _answer is { Status: 0 };

    /// <summary>What went wrong, for both kinds of error; else null.</summary>
    public string? Error => _answer?.Error;

    /// <summary>The body, also that of an HTTP error; empty until the request is done. Always the same array.</summary>
    public byte[] Bytes => _answer?.Body ?? [];

    /// <summary>The body as UTF-8, without a byte order mark.</summary>
    public string Text => Encoding.UTF8.GetString(Bytes.AsSpan(Bytes.AsSpan().StartsWith(Encoding.UTF8.Preamble) ? 3 : 0));

    /// <summary>By name in any case; empty until the request is done.</summary>
    public IReadOnlyDictionary<string, string> ResponseHeaders => _answer?.Headers ?? HttpAnswer.NoHeaders;

    // What a worker achieves within the frame of sending is a matter of luck, and a stepped run must repeat exactly.
    private HttpTransfer? Shown => GameClock.Frame == _sentInFrame ? null : _transfer;

    public static HttpRequest Get(string? url) => new(HttpMethod.Get, url);

    public static HttpRequest PostForm(string? url, IEnumerable<KeyValuePair<string, string>> pairs) => PostText(
        url,
        string.Join('&', pairs.Select(pair => $"{Uri.EscapeDataString(pair.Key)}={Uri.EscapeDataString(pair.Value ?? "")}")),
        "application/x-www-form-urlencoded");

    public static HttpRequest PostText(string? url, string text, string type = "text/plain; charset=utf-8") =>
        new(HttpMethod.Post, url, Encoding.UTF8.GetBytes(text), type);

    /// <summary>The array is read while the request runs and must not change until then.</summary>
    public static HttpRequest Put(string? url, byte[] bytes) => new(HttpMethod.Put, url, bytes, "application/octet-stream");

    /// <summary>Starts the request and answers it, to be waited for. A second call changes nothing.</summary>
    public HttpRequest Send()
    {
        if (_transfer != null || IsDone)
            return this;

        Running.Add(this);
        (_sentInFrame, _turn) = (GameClock.Frame, MainThread.TakeTurn());
        if (TimeoutSeconds is > 0 and < int.MaxValue / 1000)
        {
            _deadline = TimeSource.Current.CreateTimer(
                _ => Deliver(HttpAnswer.Failure("Request timeout")), null, TimeSpan.FromSeconds(TimeoutSeconds), Timeout.InfiniteTimeSpan);
        }

        _transfer = new HttpTransfer(_method, Url, [.. Headers], _body)
        {
            ExpectContinue = ExpectContinue,
            WebOnly = WebOnly,
            MostBytes = MostBytes,
        };
        _transfer.Start(Deliver);
        return this;
    }

    /// <summary>Ends an unfinished request inside the call, with an error. A finished one keeps its answer.</summary>
    public void Abort() => Finish(HttpAnswer.Failure("Request aborted"));

    public void Dispose() => Abort();

    internal void Finish(HttpAnswer answer)
    {
        if (IsDone)
            return;

        _answer = answer;
        Running.Remove(this);
        _deadline?.Dispose();
        _transfer?.Cancel();
    }

    private void Deliver(HttpAnswer answer) => MainThread.Post(() => Finish(answer), _turn);
}
