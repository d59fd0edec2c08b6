using Engine.Platform;
using Engine.Routines;

namespace Engine.Assets;

/// <summary>Fetches one file from the web or the disk, starting in its constructor. Local content is complete at once.</summary>
public sealed class WebLoader : Wait, IDisposable
{
    /// <param name="webOnly">Refuses all but http and https: for addresses that come from servers or other players.</param>
    /// <param name="mostBytes">A longer answer from the web is an error.</param>
    public WebLoader(
        string? url,
        IEnumerable<KeyValuePair<string, string>>? headers = null,
        bool webOnly = false,
        int mostBytes = HttpRequest.UsualMostBytes)
    {
        Request = HttpRequest.Get(url);
        Request.WebOnly = webOnly;
        Request.MostBytes = mostBytes;
        foreach ((string name, string value) in headers ?? [])
            Request.Headers[name] = value;

        if (!webOnly && Address.LocalPath(url) is { } path)
            Request.Finish(HttpAnswer.OfFile(path));
        else
            Request.Send();
    }

    /// <summary>The request behind it, for its status and the kind of its error.</summary>
    public HttpRequest Request { get; }

    public string Url => Request.Url;

    public override bool IsDone => Request.IsDone;

    /// <inheritdoc cref="HttpRequest.Progress"/>
    public float Progress => Request.Progress;

    /// <summary>What went wrong, a status of 400 and above included; else null.</summary>
    public string? Error => Request.Error;

    /// <inheritdoc cref="HttpRequest.Bytes"/>
    public byte[] Bytes => Request.Bytes;

    /// <inheritdoc cref="HttpRequest.Text"/>
    public string Text => Request.Text;

    /// <inheritdoc cref="HttpRequest.ResponseHeaders"/>
    public IReadOnlyDictionary<string, string> ResponseHeaders => Request.ResponseHeaders;

    /// <summary>A new texture, clip or bundle from the content; null before the end, after an error and for other content.</summary>
    public T? As<T>(bool readable = true)
        where T : class, IDecodable<T> => IsDone && Error is null ? T.Decode(Bytes, readable) : null;

    /// <summary>Aborts an unfinished load. What <see cref="As{T}"/> gave stays.</summary>
    public void Dispose() => Request.Dispose();
}
