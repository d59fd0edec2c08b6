using Engine;
using Engine.Platform;

/// <summary>A GET request, sent by the constructor, that is asked for its state. It is aborted when nobody holds it.</summary>
[ForScripts]
public class WebAdpater(string url)
{
    private readonly HttpRequest _webRequest = HttpRequest.Get(url).Send();

    ~WebAdpater() => MainThread.Post(_webRequest.Dispose);

    public bool isDone => _webRequest.IsDone;

    /// <summary>Null without an error. Of a bad status only the first digit is told.</summary>
    public string? error => _webRequest.IsHttpError ? $"error code:{_webRequest.Status / 100}" : _webRequest.Error;

    public string data => text;

    public string text => _webRequest.Text;

    public string url => _webRequest.Url;

    public float progress => _webRequest.Progress;

    public IReadOnlyDictionary<string, string> responseHeaders =>
        isDone ? _webRequest.ResponseHeaders : throw new InvalidOperationException("The download has not finished.");
}
