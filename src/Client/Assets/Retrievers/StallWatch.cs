using System.Collections;
using Engine.Platform;
using Engine.Time;

/// <summary>
/// Looks at a transfer ten times a second and tells when it has stood still for too long. It counts looks, not time,
/// so that a long frame or a suspended machine is not held against the server.
/// </summary>
internal sealed class StallWatch(float seconds, Action<float>? report = null)
{
    private const double Interval = 0.1;
    private const float LongestTransfer = 300;

    private double _nextLook;
    private float _progress;
    private int _idleLooks;

    /// <summary>A routine that sends the request and ends with it, or gives it up once it has stood still for that long.</summary>
    public static IEnumerator Attend(HttpRequest request, float seconds)
    {
        // Or a server could keep it alive for ever, with a byte now and then.
        request.TimeoutSeconds = LongestTransfer;
        request.Send();
        var watch = new StallWatch(seconds);
        while (!request.IsDone && !watch.HasStalled(request.Progress))
            yield return null;
        request.Abort();
    }

    /// <summary>To be asked in every frame of the transfer.</summary>
    public bool HasStalled(float progress)
    {
        double now = GameClock.RealNowAsDouble;
        if (_nextLook - now >= GameClock.Tolerance)
            return false;
        if (_idleLooks >= Math.Round(seconds / Interval))
            return true;

        _nextLook = now + Interval;
        _idleLooks = progress == _progress ? _idleLooks + 1 : 0;
        _progress = progress;
        report?.Invoke(progress);
        return false;
    }
}
