using System.Collections;
using Engine.Assets;
using Engine.Time;

/// <summary>One download, started by its constructor. While it makes progress it may take up to twice its time-out.</summary>
public class MyWeb
{
    /// <summary>Seconds that a download past its time-out may go without progress.</summary>
    public const float WebIdleDuration = 3;

    internal static readonly Dictionary<string, string> NoCacheHeaders = new() { ["Pragma"] = "no-cache", ["Cache-Control"] = "no-cache" };

    private readonly float _timeout;
    private readonly long _startTicks = GameClock.UtcNow.Ticks;
    private long _lastCheckTicks;
    private float _lastCheckProgress;

    /// <param name="timeout">Seconds; 0 or less is no limit.</param>
    public MyWeb(string url, float timeout, bool isNoCache)
        : this(new WebLoader(url, isNoCache ? NoCacheHeaders : null), timeout)
    {
    }

    /// <param name="loader">Has been started just now.</param>
    [EditorOnlyMethod]
    internal MyWeb(WebLoader loader, float timeout)
    {
        CurWeb = loader;
        _timeout = timeout;
        _lastCheckTicks = _startTicks;
    }

    /// <summary>Null once the download has failed.</summary>
    public WebLoader? CurWeb { get; private set; }

    public bool CheckTimeOut()
    {
        if (_timeout <= 0 || CurWeb is null)
            return false;

        if (CurWeb.Progress != _lastCheckProgress)
        {
            _lastCheckProgress = CurWeb.Progress;
            _lastCheckTicks = GameClock.UtcNow.Ticks;
        }

        float used = GetUsedDuration(_startTicks);
        return used > _timeout && (GetUsedDuration(_lastCheckTicks) > WebIdleDuration || used > 2 * _timeout);
    }

    /// <summary>Seconds since those ticks of the wall clock.</summary>
    public float GetUsedDuration(long ticks) => (float)TimeSpan.FromTicks(GameClock.UtcNow.Ticks - ticks).TotalSeconds;

    public IEnumerator WaitForFinish(WebFinishCallback? onFinish)
    {
        using (WebLoader? loader = CurWeb)
        {
            while (loader is { IsDone: false } && !CheckTimeOut())
                yield return null;

            if (loader is { IsDone: false })
                Fail($"Download timeout(used={GetUsedDuration(_startTicks)}, set={_timeout}), url = {loader.Url}");
            else if (loader?.Error != null)
                Fail($"Download error, url = {loader.Url}, error = {loader.Error}");
        }

        onFinish?.Invoke(this, CurWeb is null);
    }

    private void Fail(string message)
    {
        Debug.LogError(message);
        CurWeb = null;
    }
}
