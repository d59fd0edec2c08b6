namespace Engine.Time;

/// <summary>Time that moves only when told to. Its timers fire on a worker thread, as real ones do, but one by one and in order.</summary>
public sealed class ManualTimeSource(DateTimeOffset start) : TimeSource
{
    private readonly List<ManualTimer> _timers = [];
    private long _ticks;

    /// <summary>Starts the wall clock at a fixed date, so that runs repeat.</summary>
    public ManualTimeSource()
        : this(new DateTimeOffset(2025, 6, 2, 12, 0, 0, TimeSpan.Zero))
    {
    }

    public override long GetTimestamp() => Volatile.Read(ref _ticks);

    public override DateTimeOffset GetUtcNow() => start.ToUniversalTime().AddTicks(GetTimestamp());

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var timer = new ManualTimer(this, () => callback(state));
        timer.Change(dueTime, period);
        return timer;
    }

    /// <summary>Moves time on, stopping at every timer that falls due until its callback has returned. Answers how many fired.</summary>
    /// <param name="afterTimer">Runs after each of them, while the clock still shows that timer's moment.</param>
    public int Advance(double seconds, Action? afterTimer = null)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(seconds);
        long end = GetTimestamp() + (long)Math.Round(seconds * TimeSpan.TicksPerSecond);
        int fired = 0;
        while (MoveToNextTimer(end) is { } timer)
        {
            timer.FireAndWait();
            afterTimer?.Invoke();
            fired++;
        }

        return fired;
    }

    private ManualTimer? MoveToNextTimer(long end)
    {
        lock (_timers)
        {
            ManualTimer? next = null;
            foreach (ManualTimer timer in _timers)
            {
                if (timer.Due <= end && (next is null || timer.Due < next.Due))
                    next = timer;
            }

            Volatile.Write(ref _ticks, next?.Due ?? end);
            next?.Rewind();
            return next;
        }
    }

    private sealed class ManualTimer(ManualTimeSource source, Action callback) : ITimer
    {
        private TimeSpan _period;
        private bool _isDisposed;

        public long Due { get; private set; }

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            lock (source._timers)
            {
                source._timers.Remove(this);
                if (!_isDisposed && dueTime != Timeout.InfiniteTimeSpan)
                {
                    Due = source.GetTimestamp() + Math.Max(0, dueTime.Ticks);
                    _period = period;
                    source._timers.Add(this);
                }

                return !_isDisposed;
            }
        }

        public void Rewind() => Change(_period > TimeSpan.Zero ? _period : Timeout.InfiniteTimeSpan, _period);

        public void FireAndWait()
        {
            // Waiting for a task made by Task.Run might run it on this very thread.
            var fired = new TaskCompletionSource();
            ThreadPool.QueueUserWorkItem(_ =>
            {
                Guarded.Run(callback);
                fired.SetResult();
            });
            fired.Task.Wait();
        }

        public void Dispose()
        {
            lock (source._timers)
            {
                _isDisposed = true;
                source._timers.Remove(this);
            }
        }

        public ValueTask DisposeAsync()
        {
            Dispose();
            return ValueTask.CompletedTask;
        }
    }
}
