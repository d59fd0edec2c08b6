using System.Diagnostics;
using Engine.Routines;
using Engine.Scene;
using Engine.Time;

namespace Engine;

/// <summary>
/// The order of a frame. It knows only clock, scene and routines; what the other areas do in each <see cref="FramePhase"/> is listed
/// in <see cref="PhaseWork"/>.
/// </summary>
public static class GameLoop
{
    private const double LongestFrame = 0.333;
    private const double SuspensionGap = 5;
    private const int LayoutRounds = 3;

    private static readonly Action[][] Phases = [.. Enum.GetValues<FramePhase>().Select(PhaseWork.In)];

    private static bool _inFrame;
    private static volatile bool _quitRequested;

    /// <summary>Raised by <see cref="Reset"/> once the scene is empty: whoever keeps static state puts it back here.</summary>
    public static event Action? Resetting;

    /// <summary>Raised when <see cref="Run"/> ends, after the <c>AppQuitting</c> hooks: the last chance to save.</summary>
    public static event Action? Ended;

    /// <summary>Whether a frame of given length begins only when no background work is left, so that a run repeats exactly.</summary>
    public static bool WaitsForWork { get; set; } = true;

    /// <summary>When set, <see cref="Run"/> makes every frame exactly this many seconds long and does not wait between frames.</summary>
    public static double? FrameLength { get; set; }

    public static bool IsQuitting => _quitRequested;

    /// <summary>For programs and tests: runs the work in every frame from now on, after all else in that phase.</summary>
    public static void Join(FramePhase phase, Action work)
    {
        lock (Phases)
            Phases[(int)phase] = [.. Phases[(int)phase], work];
    }

    public static void Leave(FramePhase phase, Action work)
    {
        lock (Phases)
            Phases[(int)phase] = Array.FindAll(Phases[(int)phase], joined => joined != work);
    }

    /// <summary>Runs frames until <see cref="Quit"/>, then the <c>AppQuitting</c> hooks.</summary>
    public static void Run()
    {
        MainThread.Claim();
        var pacer = new FramePacer();
        while (!_quitRequested)
        {
            if (FrameLength is { } seconds)
            {
                Step(seconds);
            }
            else
            {
                Step();
                pacer.Wait(GameClock.TargetFrameRate);
            }
        }

        LiveComponents.AppQuitting();
        Ended?.Invoke();
    }

    /// <summary>One frame, as long as the time that has passed since the last.</summary>
    public static void Step()
    {
        using var frame = new FrameScope();
        double elapsed = GameClock.Frame == 0 ? 0 : GameClock.SinceFrameBegan;
        bool wasSuspended = elapsed > SuspensionGap;
        if (wasSuspended)
        {
            // Listeners measure the time away themselves, so the first hook must still see the time before it.
            GameClock.IsHeld = true;
            NotifyPaused(true);
            GameClock.IsHeld = false;
        }

        GameClock.BeginFrame(elapsed, Math.Min(elapsed, LongestFrame), isMeasured: true);
        if (wasSuspended)
            NotifyPaused(false);

        RunFrame();
    }

    /// <summary>One frame of exactly that length. From the first such call on, all clocks move only this way.</summary>
    public static void Step(double seconds)
    {
        using var frame = new FrameScope();
        ManualTimeSource time = TimeSource.Current as ManualTimeSource ?? new ManualTimeSource(TimeSource.Current.GetUtcNow());
        TimeSource.Current = time;
        WaitForWork();
        time.Advance(seconds, afterTimer: WaitForWork);
        MainThread.HoldWorkers(WaitsForWork);
        GameClock.BeginFrame(seconds, seconds, isMeasured: false);
        RunFrame();
    }

    /// <summary>Lets the frame end, then ends <see cref="Run"/>. Any thread.</summary>
    public static void Quit() => _quitRequested = true;

    /// <summary>Runs the <c>AppPaused</c> hooks.</summary>
    public static void NotifyPaused(bool paused) => LiveComponents.AppPaused(paused);

    /// <summary>Runs the <c>AppFocus</c> hooks.</summary>
    public static void NotifyFocus(bool focused) => LiveComponents.AppFocus(focused);

    /// <summary>Destroys every object, forgets all that is pending and sets the clocks to zero: a new start within one process.</summary>
    public static void Reset(TimeSource time)
    {
        MainThread.Adopt();
        SceneLoader.Reset();
        RoutineScheduler.Reset();
        DelayedCalls.Reset();
        Destruction.Reset();
        LiveComponents.Reset();
        GameClock.Reset(time);
        WaitsForWork = true;
        FrameLength = null;
        _quitRequested = false;
        Resetting?.Invoke();
        MainThread.Reset();
    }

    private static void RunFrame()
    {
        RunStep(MainThread.RunPosted);
        RunPhases(FramePhase.Window, FramePhase.HostMessages);
        while (GameClock.TakeFixedStep())
        {
            RunStep(LiveComponents.FixedStep);
            RunPhase(FramePhase.Bodies);
            RunStep(RoutineScheduler.ResumeAfterFixedStep);
        }

        RunStep(LiveComponents.FirstFrame);
        RunPhase(FramePhase.UiEvents);
        RunStep(LiveComponents.EachFrame);
        RunStep(DelayedCalls.RunDue);
        RunStep(RoutineScheduler.ResumeDue);
        RunPhases(FramePhase.Tweens, FramePhase.DebugLabels);
        RunStep(LiveComponents.LateFrame);
        RunLayout();
        RunPhases(FramePhase.Meshes, FramePhase.Drawing);
        RunStep(RoutineScheduler.ResumeAtEndOfFrame);
        RunPhase(FramePhase.EndOfFrame);
        RunStep(Destruction.DestroyMarked);
        RunStep(SceneLoader.FinishUnloads);
        RunPhases(FramePhase.Audio, FramePhase.Present);
    }

    private static void RunLayout()
    {
        for (int round = 0; round < LayoutRounds; round++)
        {
            RunPhase(FramePhase.Layout);
            if (!LiveComponents.SizeChanged())
                return;
        }
    }

    private static void RunPhases(FramePhase first, FramePhase last)
    {
        for (FramePhase phase = first; phase <= last; phase++)
            RunPhase(phase);
    }

    private static void RunPhase(FramePhase phase)
    {
        LiveComponents.Advance(phase);
        RoutineScheduler.ResumeWoken();
        foreach (Action work in Phases[(int)phase])
            RunStep(work);
    }

    private static void RunStep(Action work)
    {
        Guarded.Run(work);
        RoutineScheduler.ResumeWoken();
    }

    private static void WaitForWork()
    {
        if (WaitsForWork)
            MainThread.WaitForWork();
    }

    /// <summary>Makes the stepping thread the main thread, and lends it the main thread's context for one frame.</summary>
    private readonly struct FrameScope : IDisposable
    {
        private readonly SynchronizationContext? _outer;

        public FrameScope()
        {
            if (_inFrame)
                throw new InvalidOperationException("A frame cannot be stepped from inside a frame.");

            _inFrame = true;
            _outer = SynchronizationContext.Current;
            MainThread.Claim();
        }

        public void Dispose()
        {
            _inFrame = false;
            MainThread.HoldWorkers(false);
            SynchronizationContext.SetSynchronizationContext(_outer);
        }
    }

    /// <summary>Sleeps towards deadlines a period apart, so that one late wake-up is made good by the next frame.</summary>
    private sealed class FramePacer
    {
        private readonly Stopwatch _watch = Stopwatch.StartNew();
        private double _deadline;

        public void Wait(int framesPerSecond)
        {
            double now = _watch.Elapsed.TotalSeconds;
            _deadline = framesPerSecond > 0 ? Math.Max(_deadline + 1.0 / framesPerSecond, now) : now;
            if (_deadline > now)
#pragma warning disable RS0030 // The frame-rate cap is what sleeping is for.
                Thread.Sleep(TimeSpan.FromSeconds(_deadline - now));
#pragma warning restore RS0030
        }
    }
}
