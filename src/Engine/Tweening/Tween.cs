using Engine.Routines;
using Engine.Time;

namespace Engine.Tweening;

/// <summary>
/// A change of one value over time. It plays from its making on, and is set up by chaining: each setting returns the tween.
/// Once it has ended, in whatever way, it ignores every call.
/// </summary>
public abstract partial class Tween : Wait
{
    private const double LongestSmoothStep = 0.05;

    private Ease _ease;
    private Curve? _curve;
    private float _delay;
    private int _cycles = 1;
    private bool _realTime, _isSmooth;
    private object? _id;
    private Action? _onStart, _onUpdate, _onLoop, _onComplete;

    private EngineObject? _owner;
    private double _clock;
    private int _cyclesEnded, _cyclesReported;
    private bool _advanced, _started, _begun, _moved, _atEnd, _endReported, _paused, _completing, _done;

    private protected Tween(EngineObject? target)
    {
        Target = target;
        _owner = target;
        TweenRunner.Add(this);
    }

    /// <summary>The object whose value changes; null for a free value and for a sequence.</summary>
    public EngineObject? Target { get; }

    /// <summary>Seconds played over all cycles, without the delay.</summary>
    public float Elapsed => (float)(Math.Clamp(_clock, _delay, Span) - _delay);

    /// <summary>True from the making to the end, the delay included, unless paused.</summary>
    public bool IsPlaying => !_done && !_paused;

    public override bool IsDone => _done;

    /// <summary>The sequence that plays this tween, if it does not play alone.</summary>
    internal TweenSequence? Sequence { get; set; }

    /// <summary>Seconds from the making to the end.</summary>
    internal double Span => _delay + (CycleLength == 0 ? 0 : IsEndless ? double.PositiveInfinity : CycleLength * _cycles);

    /// <summary>Whether the value is between its start and its end: the delay is over, the last cycle not yet.</summary>
    private protected bool IsUnderWay => _begun && !_atEnd && !_done;

    private protected LoopKind LoopKind { get; private set; }

    private protected bool IsEndless => _cycles < 0;

    private protected bool HasEase => _curve is not null || _ease is not (Tweening.Ease.Unset or Tweening.Ease.Linear);

    private protected abstract double CycleLength { get; }

    private protected virtual Ease DefaultEase => Tweening.Ease.OutQuad;

    public Tween Ease(Ease ease)
    {
        (_ease, _curve) = (ease, null);
        return this;
    }

    public Tween Ease(int number) => Ease((Ease)number);

    public Tween Ease(string name) => Ease(Enum.TryParse(name, ignoreCase: true, out Ease ease) ? ease : Tweening.Ease.Unset);

    /// <summary>Eases by a curve, which is read from 0 to 1.</summary>
    public Tween Ease(Curve? curve)
    {
        _curve = curve;
        return this;
    }

    public Tween Delay(float seconds)
    {
        _delay = seconds > 0 ? seconds : 0;
        return this;
    }

    /// <summary>Sets the number of cycles: 0 and 1 play once, -1 for ever.</summary>
    public Tween Loops(int count, LoopKind kind = LoopKind.Restart)
    {
        (_cycles, LoopKind) = (count == 0 ? 1 : count, kind);
        return this;
    }

    /// <summary>Lets the tween ignore the time scale.</summary>
    public Tween RealTime(bool on = true)
    {
        _realTime = on;
        return this;
    }

    /// <summary>
    /// Lets the tween take longer rather than jump after a frame that took long, as the first one that draws a window does. The first
    /// frame shows only the start: what the tween brings in may still be incomplete then. After that, frames of given length count in full.
    /// </summary>
    public Tween Smooth()
    {
        _isSmooth = true;
        return this;
    }

    /// <summary>Gives the tween a second object by which <see cref="KillAllOn"/> finds it.</summary>
    public Tween Id(object? id)
    {
        _id = id;
        return this;
    }

    /// <summary>Ends a free value or a sequence silently when that object is destroyed. No kill finds it by that object.</summary>
    public Tween EndsWith(EngineObject owner)
    {
        _owner = owner;
        return this;
    }

    /// <summary>Called after the delay, just before the start value is read.</summary>
    public Tween OnStart(Action? callback) => Replace(ref _onStart, callback);

    public Tween OnUpdate(Action? callback) => Replace(ref _onUpdate, callback);

    /// <summary>Called at the end of every cycle, the last included.</summary>
    public Tween OnLoop(Action? callback) => Replace(ref _onLoop, callback);

    public Tween OnComplete(Action? callback) => Replace(ref _onComplete, callback);

    public void Pause() => _paused = true;

    public void Resume() => _paused = false;

    /// <summary>Ends the tween where it is and calls nothing, or completes it.</summary>
    public void Kill(bool complete = false)
    {
        if (complete)
            Complete();
        else
            End();
    }

    /// <summary>Jumps to the end and makes the update and completion calls. An endless tween ends with its present cycle.</summary>
    public void Complete()
    {
        if (_done || _completing)
            return;
        _completing = true;
        if (IsEndless)
            _cycles = _cyclesEnded + 1;
        _atEnd = false;
        MoveTo(double.IsFinite(Span) ? Span : _clock);
        if (_done)
            return;

        // A callback may kill the tween, which spares it the calls that are left.
        Call(_onUpdate);
        Call(_onLoop);
        Action? onComplete = _onComplete;
        End();
        Call(onComplete);
    }

    internal bool ActsOn(object target) => !_done && (ReferenceEquals(Target, target) || ReferenceEquals(_id, target));

    internal void Advance(double step, double realStep)
    {
        EndWithOwner();
        if (Sequence != null || _paused)
            return;

        double elapsed = _realTime ? realStep : step;
        if (_isSmooth && !_advanced)
            elapsed = 0;
        else if (_isSmooth && GameClock.IsMeasured)
            elapsed = Math.Min(elapsed, LongestSmoothStep);
        _advanced = true;
        MoveTo(_clock + elapsed);
    }

    /// <summary>
    /// Shows the value that belongs to a time since the making. The calls that follow from it wait for <see cref="Report"/>.
    /// </summary>
    internal void MoveTo(double clock)
    {
        EndWithOwner();
        if (_done || _atEnd)
            return;

        _clock = clock;
        if (clock < _delay - GameClock.Tolerance)
            return;
        try
        {
            if (!_started)
                Start();
            if (!_done)
                ShowAt(Math.Max(clock - _delay, 0));
        }
        catch (Exception failure)
        {
            GameConsole.Exception(failure, Target);
            End();
        }
    }

    internal void Report()
    {
        // Each call is booked first: it may complete the sequence, which then makes the calls that are left.
        if (_moved)
        {
            _moved = false;
            Call(_onUpdate);
        }

        while (_cyclesReported < _cyclesEnded)
        {
            _cyclesReported++;
            Call(_onLoop);
        }

        if (!_atEnd || _endReported)
            return;

        _endReported = true;
        Action? onComplete = _onComplete;
        // A part lives as long as its sequence, which may play it again.
        if (Sequence == null)
            End();
        Call(onComplete);
    }

    /// <summary>
    /// The next time since the making, after the given one, at which the tween or a part of it begins, starts or ends a cycle; infinite
    /// when there is none.
    /// </summary>
    internal double NextTurn(double clock)
    {
        if (_done || _atEnd)
            return double.PositiveInfinity;
        if (clock < -GameClock.Tolerance)
            return 0;
        if (clock < _delay - GameClock.Tolerance)
            return _delay;
        if (CycleLength == 0)
            return double.PositiveInfinity;

        double cyclesEnded = Math.Floor((clock - _delay + GameClock.Tolerance) / CycleLength);
        return _delay + (cyclesEnded == 0 ? 0 : cyclesEnded * CycleLength) + NextTurnInCycle();
    }

    /// <summary>Readies the tween for another pass of its sequence.</summary>
    internal virtual void Rewind()
    {
        _clock = _cyclesEnded = _cyclesReported = 0;
        _started = _begun = _moved = _atEnd = _endReported = false;
    }

    internal virtual void End()
    {
        _done = true;
        _onStart = _onUpdate = _onLoop = _onComplete = null;
    }

    /// <summary>Reads the values that the tween starts from.</summary>
    private protected abstract void Begin();

    /// <summary>Shows the state at some seconds into a cycle.</summary>
    private protected abstract void Show(int cycle, double seconds);

    /// <summary>Seconds from the start of the present cycle.</summary>
    private protected virtual double NextTurnInCycle() => CycleLength;

    private protected float Eased(float share) =>
        _curve?.Evaluate(share) ?? (_ease == Tweening.Ease.Unset ? DefaultEase : _ease).Evaluate(share);

    private void EndWithOwner()
    {
        if (_owner is not null && _owner == null)
            End();
    }

    private void Start()
    {
        _started = true;
        Call(_onStart);
    }

    private void ShowAt(double seconds)
    {
        // Here rather than at the start, whose callback may complete the tween.
        if (!_begun)
        {
            _begun = true;
            Begin();
        }

        double length = CycleLength;
        int ended = length == 0 ? Math.Max(_cycles, 1) : (int)((seconds + GameClock.Tolerance) / length);
        _atEnd = length == 0 || (_cycles > 0 && ended >= _cycles);
        _cyclesEnded = _atEnd ? Math.Max(_cycles, 1) : ended;
        _moved = true;
        if (_atEnd)
            Show(_cyclesEnded - 1, length);
        else
            Show(ended, ended == 0 ? seconds : Math.Max(seconds - ended * length, 0));
    }

    private Tween Replace(ref Action? slot, Action? callback)
    {
        if (!_done)
            slot = callback;
        return this;
    }

    private void Call(Action? callback) => Guarded.Run(callback, Target);
}
