namespace glib;

/// <summary>Awaitable waits on the wall clock. They complete in <see cref="Update"/>, by due time and then in call order.</summary>
public sealed class GTimerManager : ILifeControllable
{
    private readonly Dictionary<long, TimeA> timers = [];
    private readonly MultiMap<long, long> timeId = new();
    private readonly Queue<long> timeOutTimerIds = new();

    // The earliest due time that waits, so that an idle frame costs one comparison.
    private long minTime = long.MaxValue;

    public void Initialize(object? context)
    {
    }

    /// <summary>Leaves waiting timers as they are.</summary>
    public void Dispose()
    {
    }

    /// <summary>A task that completes after that many milliseconds, and never inside this call.</summary>
    public GTask WaitAsync(long time)
    {
        long now = TimeHelper.Now();
        long due = time > long.MaxValue - now ? long.MaxValue : now + time;
        var timer = new TimeA(UnusedId(), due, new GTaskCompletionSource());
        timers.Add(timer.Id, timer);
        timeId.Add(timer.Time, timer.Id);
        minTime = Math.Min(minTime, timer.Time);
        return timer.tcs.Task;
    }

    /// <summary>Completes what is due. When a continuation throws, the next call goes on with the rest.</summary>
    public void Update()
    {
        if (timeId.Count > 0)
            CollectDueTimers(TimeHelper.Now());

        while (timeOutTimerIds.TryDequeue(out long id))
        {
            if (timers.Remove(id, out TimeA timer))
                timer.tcs.SetResult();
        }
    }

    private void CollectDueTimers(long now)
    {
        while (minTime <= now)
        {
            foreach (long id in timeId[minTime]!)
                timeOutTimerIds.Enqueue(id);
            timeId.Remove(minTime);
            minTime = timeId.Count > 0 ? timeId.FirstKey() : long.MaxValue;
        }
    }

    // Drawing again would never end once a second's 65,536 ids are all taken, so a clash moves on to another range.
    private long UnusedId()
    {
        long id = IDGenerater.GenerateId();
        while (timers.ContainsKey(id))
            id += 1L << 48;
        return id;
    }

    private readonly record struct TimeA(long Id, long Time, GTaskCompletionSource tcs);
}
