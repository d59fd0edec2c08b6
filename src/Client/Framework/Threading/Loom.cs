using Engine;
using Engine.Assets;
using Engine.Platform;
using Engine.Scene;
using Engine.Time;

/// <summary>
/// Moves work between threads: any thread may queue an action for the main thread, which runs it in its next frame,
/// or for one of a few background threads. What is queued before <see cref="Init"/> is kept until then.
/// </summary>
[BuiltInOnly]
public sealed class Loom : Component
{
    /// <summary>The most background actions that run at once.</summary>
    public static int MaxThreadNum = 4;

    // Each of the three queues is guarded by the lock on itself; no action runs while a lock is held.
    private static readonly List<Action> _actionList = [];
    private static readonly List<DelayedActionItem> _delayedActionList = [];
    private static readonly Queue<(Action Action, IDisposable Work)> _backgroundQueue = new();
    private static int curThreadNum;
    private static Loom? _instance;

    private readonly List<Action> _runActionList = [];

    static Loom() => GameLoop.Resetting += DropQueued;

    public static void Init()
    {
        if (_instance == null && App.IsPlaying)
            new SceneObject("Loom").Add<Loom>().Owner.KeepAcrossScenes();
    }

    public override void Created() => _instance = this;

    public override void EachFrame()
    {
        TakeDueActions();
        foreach (Action action in _runActionList)
            Guarded.Run(action, this);
        _runActionList.Clear();
    }

    /// <summary>Immediate actions run before the delayed ones of their frame, each kind in the order of queueing.</summary>
    /// <param name="delayTime">Seconds of scaled game time.</param>
    public static void RunOnMainThread(Action action, float delayTime = 0)
    {
        if (delayTime > 0)
        {
            lock (_delayedActionList)
                _delayedActionList.Add(new DelayedActionItem(GameClock.NowAsDouble + delayTime, action));
        }
        else
        {
            lock (_actionList)
                _actionList.Add(action);
        }
    }

    /// <summary>Runs the action on a pool thread as soon as a place is free. The caller never waits.</summary>
    /// <returns>Always null: pool threads are not handed out.</returns>
    public static Thread? RunAsyncOnBackground(Action a)
    {
        if (MainThread.IsCurrent)
            Init();

        lock (_backgroundQueue)
        {
            _backgroundQueue.Enqueue((a, MainThread.Working()));
            if (curThreadNum < Math.Max(MaxThreadNum, 1))
            {
                curThreadNum++;
                ThreadPool.QueueUserWorkItem(_ => ServeBackgroundQueue());
            }
        }
        return null;
    }

    private static void DropQueued()
    {
        lock (_actionList)
            _actionList.Clear();
        lock (_delayedActionList)
            _delayedActionList.Clear();
    }

    private static void ServeBackgroundQueue()
    {
        while (true)
        {
            (Action Action, IDisposable Work) next;
            lock (_backgroundQueue)
            {
                if (!_backgroundQueue.TryDequeue(out next))
                {
                    curThreadNum--;
                    return;
                }
            }
            using (next.Work)
                RunAction(next.Action);
        }
    }

    private static void RunAction(Action action)
    {
        try
        {
            action();
        }
        catch (Exception error)
        {
            GameConsole.Error("Loom Action Exception:" + error);
            GameConsole.Error(error.StackTrace);
        }
    }

    private void TakeDueActions()
    {
        lock (_actionList)
        {
            _runActionList.AddRange(_actionList);
            _actionList.Clear();
        }

        lock (_delayedActionList)
        {
            foreach (DelayedActionItem item in _delayedActionList)
            {
                if (item.IsDue)
                    _runActionList.Add(item.action);
            }
            _delayedActionList.RemoveAll(static item => item.IsDue);
        }
    }

    private readonly record struct DelayedActionItem(double time, Action action)
    {
        public bool IsDue => GameClock.NowAsDouble >= time - GameClock.Tolerance;
    }
}
