using Engine.Platform;
using Engine.Routines;

namespace Engine.Assets;

/// <summary>Fetches one file from the web or the disk, starting in its constructor. Local content is complete at once.</summary>
public sealed class WebLoader : Wait, IDisposable
{
    private readonly HttpRequest _request;

    /// <param name="webOnly">Refuses all but http and https: for addresses that come from servers or other players.</param>
    public WebLoader(string? url, IEnumerable<KeyValuePair<string, string>>? headers = null, bool webOnly = false)
    {
        _request = HttpRequest.Get(url);
        _request.WebOnly = webOnly;
        foreach ((string name, string value) in headers ?? [])
            _request.Headers[name] = value;

        if (!webOnly && Address.LocalPath(url) is { } path)
            _request.Finish(HttpAnswer.OfFile(path));
        else
            _request.Send();
    }

    public string Url => _request.Url;

    public override bool IsDone => _request.IsDone;

    /// <inheritdoc cref="HttpRequest.Progress"/>
    public float Progress => _request.Progress;

    /// <summary>What went wrong, a status of 400 and above included; else null.</summary>
    public string? Error => _request.Error;

    /// <inheritdoc cref="HttpRequest.Bytes"/>
    public byte[] Bytes => _request.Bytes;

    /// <inheritdoc cref="HttpRequest.Text"/>
    public string Text => _request.Text;

    /// <inheritdoc cref="HttpRequest.ResponseHeaders"/>
    public IReadOnlyDictionary<string, string> ResponseHeaders => _request.ResponseHeaders;

    /// <summary>A new texture, clip or bundle from the content; null before the end, after an error and for other content.</summary>
    public T? As<T>(bool readable = true)
        where T : class, IDecodable<T> => IsDone && Error is null ? T.Decode(Bytes, readable) : null;

    /// <summary>Aborts an unfinished load. What <see cref="As{T}"/> gave stays.</summary>
    public void Dispose() => _request.Dispose();
}
