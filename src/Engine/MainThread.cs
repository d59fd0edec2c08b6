using System.Collections.Concurrent;
using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// The way from other threads to the one that owns the scene. Every public member but <see cref="Claim"/> works anywhere.
/// </summary>
public static class MainThread
{
    // Far longer than work takes that goes on at all, even on a small machine that is busy with something else.
    private static readonly TimeSpan LongestWait = TimeSpan.FromMinutes(1);

    private static readonly ConcurrentQueue<(Action Action, long Turn)> Posted = new();
    private static readonly PriorityQueue<Action, long> Due = new();
    private static readonly HashSet<Work> Unfinished = [];
    private static readonly Context LoopContext = new();

    private static volatile int _threadId;
    private static volatile int _resets;
    private static long _lastTurn;

    // Written under the lock on Unfinished.
    private static volatile bool _holdsWorkers;
    private static TaskCompletionSource? _released;

    /// <summary>Whether the caller is on the main thread. Until one is claimed, every thread counts.</summary>
    public static bool IsCurrent => _threadId == 0 || _threadId == Environment.CurrentManagedThreadId;

    /// <summary>Makes the calling thread the main thread; from now on <c>await</c> comes back to it.</summary>
    public static void Claim()
    {
        Adopt();
        SynchronizationContext.SetSynchronizationContext(LoopContext);
    }

    /// <summary>Runs the action early in the next frame.</summary>
    public static void Post(Action action) => Post(action, TakeTurn());

    /// <summary>
    /// For a worker that is about to change what the main thread looks at by itself. While a stepped frame runs, the task ends with
    /// that frame, so that the change is never seen a frame earlier in one run than in another. At any other time it has ended.
    /// </summary>
    public static Task BetweenFrames()
    {
        if (!_holdsWorkers)
            return Task.CompletedTask;

        lock (Unfinished)
            return _holdsWorkers ? (_released ??= new(TaskCreationOptions.RunContinuationsAsynchronously)).Task : Task.CompletedTask;
    }

    /// <summary>
    /// Marks background work until the returned object is disposed. Post the result first, then dispose, both on the worker:
    /// a stepped frame does not begin before, so the main thread cannot do it.
    /// </summary>
    public static IDisposable Working([CallerMemberName] string what = "")
    {
        var work = new Work(what);
        lock (Unfinished)
            Unfinished.Add(work);

        return work;
    }

    /// <summary>Does marked work on a worker thread and hands its result to the main thread; a failure is logged and gives null.</summary>
    public static void RunInBackground<T>(Func<T?> work, Action<T?> done, [CallerMemberName] string what = "") =>
        RunOn(static job => ThreadPool.QueueUserWorkItem(_ => job()), work, done, what);

    /// <summary>The same on the threads that <paramref name="start"/> gives a job to.</summary>
    internal static void RunOn<T>(Action<Action> start, Func<T?> work, Action<T?> done, [CallerMemberName] string what = "")
    {
        IDisposable mark = Working(what);
        int resets = _resets;
        long turn = TakeTurn();
        start(() =>
        {
            T? result = default;
            Guarded.Run(() => result = work());
            if (resets == _resets)
                Post(() => done(result), turn);

            mark.Dispose();
        });
    }

    internal static void Adopt() => _threadId = Environment.CurrentManagedThreadId;

    /// <summary>Taken when work begins: results that arrive for the same frame run in that order, whichever worker was quicker.</summary>
    internal static long TakeTurn() => Interlocked.Increment(ref _lastTurn);

    internal static void Post(Action action, long turn) => Posted.Enqueue((action, turn));

    internal static void HoldWorkers(bool hold)
    {
        lock (Unfinished)
        {
            _holdsWorkers = hold;
            _released?.SetResult();
            _released = null;
        }
    }

    internal static void RunPosted()
    {
        // What these actions post waits for the next frame, or one that posts itself would never let the frame end.
        for (int left = Posted.Count; left > 0 && Posted.TryDequeue(out (Action Action, long Turn) posted); left--)
            Due.Enqueue(posted.Action, posted.Turn);

        while (Due.TryDequeue(out Action? action, out _))
            Guarded.Run(action);
    }

    internal static void WaitForWork()
    {
        long began = Stopwatch.GetTimestamp();
        string overdue;
        lock (Unfinished)
        {
            while (Unfinished.Count > 0 && LongestWait - Stopwatch.GetElapsedTime(began) is { Ticks: > 0 } left)
                Monitor.Wait(Unfinished, left);

            if (Unfinished.Count == 0)
                return;

            overdue = string.Join(", ", Unfinished.Select(work => work.What));
            Unfinished.Clear();
        }

        GameConsole.Error($"Background work has not ended after {LongestWait.TotalSeconds} s; the frame begins without it: {overdue}");
    }

    internal static void Reset()
    {
        _resets++;
        Posted.Clear();
        Due.Clear();
        lock (Unfinished)
            Unfinished.Clear();
    }

    private sealed class Work(string what) : IDisposable
    {
        public string What => what;

        public void Dispose()
        {
            lock (Unfinished)
            {
                Unfinished.Remove(this);
                Monitor.PulseAll(Unfinished);
            }
        }
    }

    private sealed class Context : SynchronizationContext
    {
        public override void Post(SendOrPostCallback callback, object? state) => MainThread.Post(() => callback(state));

        public override SynchronizationContext CreateCopy() => this;
    }
}
