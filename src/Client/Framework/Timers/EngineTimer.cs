using System.Collections;
using Engine;
using Engine.Routines;
using Engine.Time;

/// <summary>
/// An interval timer on the scaled game clock. It fires on the main thread, at most once a frame, and outlives
/// scene loads and logout.
/// </summary>
public sealed class EngineTimer : IDisposable
{
    public static readonly Dictionary<int, EngineTimer> _aliveTimers = [];
    public static readonly List<int> _timerToRemove = [];
    public static int _idCurrent;

    private static RoutineHandle? _scheduler;

    private double accTime;
    private double lastCallbackTime;
    private double interval = 0.1;
    private bool _accumulateMode;
    private bool enabled;
    private bool disposed;

    static EngineTimer() => GameLoop.Resetting += () =>
    {
        _aliveTimers.Clear();
        _timerToRemove.Clear();
        _scheduler = null;
    };

    public EngineTimer()
    {
    }

    /// <param name="interval">Milliseconds.</param>
    public EngineTimer(double interval) =>
        this.interval = interval > 0 ? interval / 1000 : throw new ArgumentException("EngineTimer interval invalid");

    public event EventHandler<EventArgs?>? Elapsed;

    public int Id { get; set; }

    public int CallTimes { get; set; }

    /// <summary>Whether the timer goes on after it has fired.</summary>
    public bool AutoReset { get; set; } = true;

    /// <summary>Keeps the phase: periods lost in a long frame are made up, one a frame, and a restart goes on where it stopped.</summary>
    public bool AccumulateMode
    {
        set => _accumulateMode = value;
    }

    /// <summary>Milliseconds.</summary>
    public double Interval
    {
        get => interval * 1000;
        set => interval = value > 0 ? value / 1000 : throw new ArgumentException("invalid interval");
    }

    public bool Enabled
    {
        get => enabled;
        set
        {
            if (value == enabled || disposed)
                return;

            enabled = value;
            if (!enabled)
            {
                Unregister(this);
                return;
            }
            if (!_accumulateMode)
                accTime = lastCallbackTime = 0;
            Register(this);
        }
    }

    public void Dispose()
    {
        Close();
        Elapsed = null;
        disposed = true;
    }

    public void Start() => Enabled = true;

    public void Stop() => Close();

    public void Close() => Enabled = false;

    public static void Register(EngineTimer? timer)
    {
        StartScheduler();
        if (timer == null)
            return;

        if (_aliveTimers.ContainsKey(timer.Id))
        {
            _timerToRemove.Remove(timer.Id);
            return;
        }

        timer.Id = ++_idCurrent;
        _aliveTimers[timer.Id] = timer;
    }

    public static void Unregister(EngineTimer? timer)
    {
        if (timer != null && _aliveTimers.ContainsKey(timer.Id) && !_timerToRemove.Contains(timer.Id))
            _timerToRemove.Add(timer.Id);
    }

    public static void StartScheduler()
    {
        if (_scheduler is not { IsDone: false })
            _scheduler = RoutineProxy.StartWithoutStop(EngineTimerScheduler());
    }

    public static IEnumerator EngineTimerScheduler()
    {
        // Each pass walks a copy, so that timers started by a handler join at the next one.
        List<EngineTimer> pass = [];
        while (true)
        {
            foreach (int id in _timerToRemove)
                _aliveTimers.Remove(id);
            _timerToRemove.Clear();

            pass.AddRange(_aliveTimers.Values);
            foreach (EngineTimer timer in pass)
                timer.Advance(GameClock.Step);
            pass.Clear();
            yield return null;
        }
    }

    private void Advance(float seconds)
    {
        accTime += seconds;
        if (accTime - lastCallbackTime < interval - GameClock.Tolerance)
            return;

        lastCallbackTime = _accumulateMode ? lastCallbackTime + interval : accTime;
        if (!enabled)
            return;

        foreach (EventHandler<EventArgs?> handler in Delegate.EnumerateInvocationList(Elapsed))
            Guarded.Run(static call => call.handler(call.timer, null), (handler, timer: this));
        CallTimes++;
        if (!AutoReset)
            Enabled = false;
    }
}
