using Engine.Time;

/// <summary>Tells the screens, from the receiving thread, how much of a long packet has arrived.</summary>
internal sealed class ReceiveProgress
{
    private const long Interval = 500;

    private readonly Action _raiseComplete;
    private long _lastReportAt;
    private volatile bool _completeIsPosted;

    public ReceiveProgress() => _raiseComplete = RaiseComplete;

    /// <summary>Reports twice a second at most, and answers whether it did.</summary>
    public bool TryReport(float fraction)
    {
        if (GameClock.Milliseconds - _lastReportAt <= Interval)
            return false;
        _lastReportAt = GameClock.Milliseconds;
        _completeIsPosted = false;
        Post(fraction);
        return true;
    }

    /// <summary>The packets that end between two frames share one report.</summary>
    public void ReportComplete()
    {
        _lastReportAt = GameClock.Milliseconds;
        if (_completeIsPosted)
            return;
        _completeIsPosted = true;
        Loom.RunOnMainThread(_raiseComplete);
    }

    private static void Post(float fraction) => Loom.RunOnMainThread(() => Raise(fraction));

    private static void Raise(float fraction) => EventCenter.Invoke(EventNames.MessageRecvingStateChanged, fraction);

    private void RaiseComplete()
    {
        _completeIsPosted = false;
        Raise(1);
    }
}
