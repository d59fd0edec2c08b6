/*
 * Pins down what happens within one frame: the order of its steps, how time is scaled and split
 * into fixed steps, and how background work hands over its results. Components write notes into
 * the log shared by all Probes, and Probe.Take returns that log and empties it, so a test calls it
 * once after the set-up and again to compare. Step with seconds sets the frame's length, while
 * GameLoop.Step reads the test's clock.
 */
using System.Collections;
using System.Numerics;
using Engine.Routines;
using Engine.Scene;
using Engine.Time;
using Velquin.Testing;

namespace Engine.Tests;

public sealed class FrameTests : EngineTest
{
    [Fact]
    public void A_listener_of_the_console_may_fail_and_log()
    {
        GameConsole.Written += Misbehave;
        try
        {
            MainThread.Post(() => throw new InvalidOperationException("first"));
            Step();
        }
        finally
        {
            // The event outlives the test, so the listener must leave even when the step throws.
            GameConsole.Written -= Misbehave;
        }

        ExpectError("first");

        static void Misbehave(ConsoleEntry entry)
        {
            // Writing from inside a listener would call the listener again, without end, if the
            // console did not guard against it.
            GameConsole.Info("heard");
            throw new InvalidOperationException("second");
        }
    }

    [Fact]
    public void A_frame_runs_its_steps_in_order()
    {
        Everything probe = Make<Everything>(name: "p");
        probe.Owner.Add<RectTransform>();
        (FramePhase Phase, Action Work)[] joined =
            [.. Enum.GetValues<FramePhase>().Select(phase => (phase, (Action)(() => Probe.Note(phase.ToString()))))];
        // Gets the first frame of p out of the way, so that of the first hooks only the one of new
        // shows up below.
        Step();
        Make<Probe>(name: "new");
        EngineObject.Destroy(Make<Probe>(name: "old"));
        MainThread.Post(() => Probe.Note("posted"));
        probe.CallLater(() => Probe.Note("later"), 0);
        probe.RunRoutine(After(Wait.EndOfFrame(), "at-end"));
        probe.RunRoutine(After(null, "routine"));
        probe.RunRoutine(After(Wait.FixedStep(), "after-fixed"));
        ((RectTransform)probe.Transform).SizeDelta = new(7);
        // Drops the notes that the set-up itself caused.
        Probe.Take();

        Array.ForEach(joined, entry => GameLoop.Join(entry.Phase, entry.Work));
        // Fixed steps are 0.02 seconds apart, so this frame holds exactly one.
        Step(1, 0.02);
        Array.ForEach(joined, entry => GameLoop.Leave(entry.Phase, entry.Work));

        // Layout appears twice because the changed size calls the size hook, after which the
        // layout is worked out again. The destroyed object runs its last hooks only after
        // EndOfFrame.
        Assert.Equal(
            "posted Window Input HostMessages p.fixed Bodies after-fixed new.first UiEvents p.each later routine Tweens Sequences "
            + "Animation Skeletons Particles ScrollViews DebugLabels p.late Layout p.size Layout Meshes Drawing at-end EndOfFrame "
            + "old.disabled old.destroying Audio Present",
            Probe.Take());
    }

    /// <summary>
    /// With 50 fixed steps to a scaled second, half speed gives 25 and a scale of 0 none. A single
    /// frame of 2 seconds catches up on all 100, while the real time ignores the scale.
    /// </summary>
    [Theory]
    [InlineData(1f, 0.1, 10, 1.0, 50)]
    [InlineData(0.5f, 0.1, 10, 0.5, 25)]
    [InlineData(0f, 0.1, 10, 0.0, 0)]
    [InlineData(1f, 2.0, 1, 2.0, 100)]
    public void Scaled_time_drives_the_fixed_steps(float scale, double seconds, int frames, double now, int fixedSteps)
    {
        Make<Everything>(name: "p");
        // A frame without length starts the component before the scale is set and adds nothing to
        // either clock.
        Step(1, 0);
        GameClock.Scale = scale;
        Step(frames, seconds);

        Assert.Equal(now, GameClock.NowAsDouble, 4);
        Assert.Equal(seconds * frames, GameClock.RealNow, 4);
        Assert.Equal(fixedSteps, Probe.Take().Split(' ').Count(call => call == "p.fixed"));
    }

    [Fact]
    public void A_suspension_is_a_pause_whose_first_hook_sees_the_old_time()
    {
        Make<Sleeper>();
        GameLoop.Step();
        Time.Advance(400);
        GameLoop.Step();

        // A gap of 400 seconds is taken for a suspension: the pause hook still sees 0
        // milliseconds, the resume hook 400000. The game's own step is cut to 0.333, the real one
        // is not.
        Assert.Equal("True@0 False@400000", Probe.Take());
        Assert.Equal((0.333f, 400f), (GameClock.Step, GameClock.RealStep));
    }

    [Fact]
    public void A_size_hook_that_never_settles_gets_three_rounds_a_frame()
    {
        Everything probe = Make<Everything>(name: "p");
        RectTransform rect = probe.Owner.Add<RectTransform>();
        // Each size hook changes the size again and so asks for another round. Three rounds add 3
        // to the initial 100.
        probe.During = (_, hook) => rect.SizeDelta += hook == "size" ? Vector2.One : Vector2.Zero;
        Step();

        Assert.Equal(new Vector2(103), rect.SizeDelta);
    }

    [Fact]
    public void A_stepped_frame_waits_for_background_work_and_takes_its_result()
    {
        int result = 0;
        // The callback has to run on the main thread; on another one it would leave -1.
        MainThread.RunInBackground(() => Task.Delay(30).ContinueWith(_ => 7).Result, value => result = MainThread.IsCurrent ? value : -1);
        Step();

        Assert.Equal(7, result);
    }

    [Fact]
    public void Results_for_one_frame_come_in_the_order_in_which_their_work_began()
    {
        List<int> results = [];
        // The slower work is started first, so sorting by completion would give 2 before 1.
        MainThread.RunInBackground(() => Task.Delay(50).ContinueWith(_ => 1).Result, results.Add);
        MainThread.RunInBackground(() => 2, results.Add);
        Step();

        Assert.Equal([1, 2], results);
    }

    [Fact]
    public void A_worker_is_held_back_until_the_stepped_frame_has_ended()
    {
        Task? held = null;
        // Starts as true, so the test also fails if the posted work never runs.
        bool wasReleased = true;
        MainThread.Post(() => wasReleased = (held = MainThread.BetweenFrames()).IsCompleted);
        Step();

        // Asked for during a frame, the task stays open until that frame ends; asked for between
        // frames, it is complete at once.
        Assert.Equal((false, true, true), (wasReleased, held!.IsCompleted, MainThread.BetweenFrames().IsCompleted));
    }

    [Fact]
    public void A_steady_frame_allocates_nothing()
    {
        Transform parent = new SceneObject("Parent", typeof(RectTransform)).Transform;
        for (int i = 0; i < 50; i++)
            Make<Busy>(parent);

        // Long enough for each kind of wait and the repeated call to come round many times, so
        // that lists and caches have grown before counting starts.
        Step(300);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Step(100);

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    private static IEnumerator After(object? wait, string note)
    {
        yield return wait;
        Probe.Note(note);
    }

    private sealed class Everything : Probe
    {
        public override void FixedStep() => Trace("fixed");

        public override void EachFrame() => Trace("each");

        public override void LateFrame() => Trace("late");

        public override void SizeChanged() => Trace("size");
    }

    private sealed class Sleeper : Component
    {
        public override void AppPaused(bool paused) => Probe.Note($"{paused}@{GameClock.Milliseconds}");
    }

    [NeedsRectTransform]
    private sealed class Busy : Component
    {
        public override void Created()
        {
            // The waits are made once and reused, so the loop itself allocates nothing while the
            // frames are measured.
            RunRoutine(Loop([null, Wait.Seconds(0.05f), Wait.FixedStep(), Wait.RealSeconds(0.02f), Wait.EndOfFrame()]));
            // Runs at once and then again each 0.03 seconds, changing the order of the siblings.
            CallLater(Transform.MoveLast, 0, 0.03f);
        }

        public override void FixedStep() => Transform.Rotate(Vector3.UnitZ);

        public override void EachFrame() => Transform.Position += Vector3.UnitX;

        public override void LateFrame() => ((RectTransform)Transform).SizeDelta += Vector2.One;

        public override void SizeChanged() => this.Get<Busy>();

        private static IEnumerator Loop(object?[] waits)
        {
            for (int i = 0; ; i++)
                yield return waits[i % waits.Length];
        }
    }
}
