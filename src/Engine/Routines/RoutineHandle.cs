using System.Collections;
using Engine.Scene;
using Engine.Time;

namespace Engine.Routines;

/// <summary>A running routine: its chain of nested enumerators and what it waits for. Can be yielded and awaited.</summary>
public sealed class RoutineHandle : Wait
{
    private const int MostStepsInOneFrame = 10_000;

    private readonly Stack<IEnumerator> _chain = new(2);
    private List<RoutineHandle>? _waiters;
    private bool _isDone;
    private bool _isExecuting;

    private WaitKind _waitsFor;
    private int _dueFrame;
    private double _dueTime;
    private object? _operation;

    private int _countedFrame;
    private int _stepsInFrame;

    private RoutineHandle(Component? host, string? methodName)
    {
        Host = host;
        MethodName = methodName;
    }

    /// <summary>True once the routine has ended in any way: finished, stopped or failed.</summary>
    public override bool IsDone => _isDone;

    public Component? Host { get; }

    /// <summary>The name it was started by, if any.</summary>
    internal string? MethodName { get; }

    internal bool IsDue => GameClock.Frame >= _dueFrame && _waitsFor switch
    {
        WaitKind.ScaledTime => GameClock.HasReached(_dueTime),
        WaitKind.RealTime => _dueTime - GameClock.RealNowAsDouble < GameClock.Tolerance,
        WaitKind.Operation => HasEnded(_operation),
        _ => true,
    };

    /// <summary>Ends the routine and runs its <c>finally</c> blocks. From inside its own step it runs on to the next yield.</summary>
    public void Stop()
    {
        if (_isDone)
            return;

        _isDone = true;
        _operation = null;
        Host?.ForgetRoutine(this);
        if (!_isExecuting)
            DisposeChain();

        _waiters?.ForEach(RoutineScheduler.Wake);
        _waiters = null;
    }

    internal static RoutineHandle Start(Component? host, IEnumerator routine, string? methodName)
    {
        var handle = new RoutineHandle(host, methodName);
        handle._chain.Push(routine);
        host?.RememberRoutine(handle);
        handle.Run(isStarting: true);
        return handle;
    }

    internal void Resume()
    {
        if (_isDone)
            return;

        // A long frame holds many fixed steps, and each is a wait that really had to be waited for.
        if (_countedFrame != GameClock.Frame || _waitsFor == WaitKind.FixedStep)
        {
            _countedFrame = GameClock.Frame;
            _stepsInFrame = 0;
        }

        LogFailureOf(_operation);
        _waitsFor = WaitKind.Frame;
        _operation = null;
        Run(isStarting: false);
    }

    private static bool HasEnded(object? operation) => operation is Wait { IsDone: true } or Task { IsCompleted: true };

    private void Run(bool isStarting)
    {
        _isExecuting = true;
        try
        {
            while (StepOnce(isStarting))
            {
            }
        }
        catch (Exception exception)
        {
            GameConsole.Exception(exception, Host);
            Stop();
        }

        _isExecuting = false;
        if (_isDone)
            DisposeChain();
    }

    /// <summary>Steps the innermost enumerator; answers whether the routine goes on at once.</summary>
    private bool StepOnce(bool isStarting)
    {
        // Each finished wait takes at most two steps: one of a nested enumerator and one of its caller.
        if (++_stepsInFrame > 2 * MostStepsInOneFrame)
        {
            GameConsole.Warning($"The routine {_chain.Peek().GetType().Name} never really waits; it is held until the next frame.", Host);
            Park(WaitKind.Frame, GameClock.Frame + 1);
            return false;
        }

        IEnumerator innermost = _chain.Peek();
        bool hasYielded = innermost.MoveNext();
        if (_isDone)
            return false;

        if (hasYielded)
            return BeginWait(innermost.Current, isStarting);

        _chain.Pop();
        if (_chain.Count > 0)
            return PassFinishedWait(isStarting);

        Stop();
        return false;
    }

    private bool BeginWait(object? yielded, bool isStarting)
    {
        switch (yielded)
        {
            case ClockWait wait:
                _dueTime = wait.Length + (wait.Kind == WaitKind.RealTime ? GameClock.RealNowAsDouble : GameClock.NowAsDouble);
                Park(wait.Kind, wait.Kind is WaitKind.ScaledTime or WaitKind.RealTime ? GameClock.Frame + 1 : 0);
                return false;
            case Wait or Task when HasEnded(yielded):
                LogFailureOf(yielded);
                _stepsInFrame++;
                return PassFinishedWait(isStarting);
            case RoutineHandle other:
                (other._waiters ??= []).Add(this);
                return false;
            case Wait or Task:
                _operation = yielded;
                Park(WaitKind.Operation, 0);
                return false;
            case IEnumerator nested:
                _chain.Push(nested);
                return true;
            default:
                Park(WaitKind.Frame, GameClock.Frame + 1);
                return false;
        }
    }

    /// <summary>The routine goes on as after any wait, so nobody else would tell.</summary>
    private void LogFailureOf(object? operation)
    {
        if (operation is Task { Exception: { } failure })
            GameConsole.Exception(failure.GetBaseException(), Host);
    }

    /// <summary>Whoever starts a routine must get its handle, and bind what he needs, before anything in it completes.</summary>
    private bool PassFinishedWait(bool isStarting)
    {
        if (isStarting)
            Park(WaitKind.Frame, 0);

        return !isStarting;
    }

    private void Park(WaitKind kind, int dueFrame)
    {
        _waitsFor = kind;
        _dueFrame = dueFrame;
        RoutineScheduler.Park(this, kind);
    }

    private void DisposeChain()
    {
        while (_chain.TryPop(out IEnumerator? enumerator))
        {
            // Plain enumerators are requests that other routines may be stepping too.
            if (enumerator is IEnumerator<object> iterator)
                Guarded.Run(static owned => owned.Dispose(), iterator, Host);
        }
    }
}
