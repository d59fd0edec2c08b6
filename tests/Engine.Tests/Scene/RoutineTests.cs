/*
 * Runs coroutines on a component and checks in which frame, and in what order, they go on, end and
 * clean up. Each test starts routines on `_host` or a second Host, moves the clock with Step or
 * StepUntil, and then reads the outcome from a local list or from the trace that Probe.Take hands
 * out and empties. Frames, Noting and Guarding build the routines: one only lets frames pass, one
 * leaves a note behind its waits, one shows when its finally block runs. Warnings and errors a
 * test provokes are claimed with ExpectWarning and ExpectError.
 */
using System.Collections;
using Engine.Routines;
using Engine.Scene;
using Engine.Time;
using Velquin.Testing;

namespace Engine.Tests;

public sealed class RoutineTests : EngineTest
{
    private readonly Host _host;

    /// <summary>
    /// xUnit constructs the class anew for each test case, so no routine or delayed call is carried
    /// over on the host.
    /// </summary>
    public RoutineTests() => _host = Make<Host>();

    /// <summary>Frames last 0.1 s. The numbers are the frames in which the routine goes on behind each wait.</summary>
    [Theory]
    [InlineData("none none number", "1 2 3")]
    [InlineData("1s", "10")]
    [InlineData("0s -1s", "1 2")]
    [InlineData("real", "3")]
    [InlineData("done done task empty", "1 1 1 1")]
    [InlineData("empty none done", "1 2 2")]
    [InlineData("nested nested", "2 4")]
    [InlineData("handle none", "2 3")]
    [InlineData("fixed fixed none", "1 1 2")]
    [InlineData("end end", "1 2")]
    [InlineData("none end none", "1 1 2")]
    public void A_routine_goes_on_when_its_wait_ends(string waits, string frames)
    {
        List<int> resumed = [];
        // Has nothing to wait for and so stands for a routine that is already over when "done"
        // yields it.
        RoutineHandle ended = _host.RunRoutine(Frames(0))!;
        RoutineHandle handle = _host.RunRoutine(Run())!;
        // Even a wait that is already over must not resume the routine inside RunRoutine; the
        // earliest entry is frame 1.
        Assert.Empty(resumed);

        StepUntil(() => handle.IsDone, seconds: 0.1);
        Assert.Equal(frames, string.Join(' ', resumed));

        IEnumerator Run()
        {
            foreach (string wait in waits.Split(' '))
            {
                // Null and any object that is no wait, such as 5, cost one frame. Seconds are
                // parsed without their last letter, so "-1s" gives -1, which like 0 still takes a
                // frame. The cast to object gives the arms, which share no other type, a common
                // one.
                yield return wait switch
                {
                    "none" => null,
                    "number" => 5,
                    "real" => Wait.RealSeconds(0.3f),
                    "done" => ended,
                    "task" => Task.CompletedTask,
                    "empty" => Frames(0),
                    "nested" => Frames(2),
                    "handle" => _host.RunRoutine(Frames(2)),
                    "fixed" => Wait.FixedStep(),
                    "end" => Wait.EndOfFrame(),
                    _ => (object)Wait.Seconds(int.Parse(wait[..^1])),
                };
                resumed.Add(GameClock.Frame);
            }
        }
    }

    [Fact]
    public void Routines_that_start_one_another_without_ever_waiting_cannot_hold_up_the_frame()
    {
        // Each routine passes a finished task, which costs no frame, and starts its successor
        // before it ends. No single routine loops, so a limit per routine would not catch the
        // chain; that Step returns at all is half of the test.
        _host.RunRoutine(Retry());

        Step();

        ExpectWarning("held until the next frame");

        IEnumerator Retry()
        {
            yield return Task.CompletedTask;
            _host.RunRoutine(Retry());
        }
    }

    [Fact]
    public void The_failure_of_a_task_is_logged_and_whoever_waits_for_it_goes_on()
    {
        var late = new TaskCompletionSource();
        // The first task has failed before it is yielded, the second fails only while the routine
        // waits for it. "on" is noted behind both, so neither failure may end the routine.
        _host.RunRoutine(Noting("on", Task.FromException(new InvalidOperationException("failed at once")), late.Task));
        Step();
        ExpectError("failed at once");

        late.SetException(new InvalidOperationException("failed later"));
        Step();
        ExpectError("failed later");
        Assert.Equal("on", Probe.Take());
    }

    [Fact]
    public void Waits_that_fall_due_together_resume_in_the_order_in_which_they_began()
    {
        // One wait object serves two routines. "b" and "c" begin to wait at once, "a" only after
        // its null, in the first frame. The long second frame makes all three due, and they resume
        // as b, c, a: by when they began, not by the time they asked for.
        var shared = Wait.Seconds(0.2f);
        _host.RunRoutine(Noting("a", null, shared));
        _host.RunRoutine(Noting("b", Wait.Seconds(0.9f)));
        _host.RunRoutine(Noting("c", shared));
        Step(1, 0.1);
        Assert.Equal("", Probe.Take());

        Step(1, 1);
        Assert.Equal("b c a", Probe.Take());
    }

    [Theory]
    [InlineData("stop", "inner-finally outer-finally waiter")]
    [InlineData("end all", "inner-finally outer-finally waiter")]
    [InlineData("deactivate", "inner-finally outer-finally waiter")]
    [InlineData("destroy", "inner-finally outer-finally waiter")]
    [InlineData("disable", "inner-on inner-finally outer-on outer-finally waiter")]
    [InlineData("stop inside", "inner-on inner-finally outer-finally waiter")]
    [InlineData("throw inside", "inner-finally outer-finally waiter")]
    public void An_ended_routine_runs_its_finally_blocks_and_its_waiters_go_on(string how, string trace)
    {
        // Declared before it is assigned because the lambda below captures it; the lambda runs
        // only in a later frame, when the handle is set.
        RoutineHandle? handle = null;
        handle = _host.RunRoutine(Guarding("outer", Guarding("inner", null, () =>
        {
            (how == "stop inside" ? handle : null)?.Stop();
            // The failed assertion serves as the exception thrown inside the routine. It comes
            // before the "-on" note, so only the finally blocks leave a trace.
            Assert.True(how != "throw inside", "thrown");
        })));
        // Runs on a second host, since ending all routines of `_host`, or deactivating or
        // destroying it, would otherwise take the waiter along.
        Make<Host>().RunRoutine(Noting("waiter", handle));
        // "stop" goes through a host that did not start the routine: the handle alone decides what
        // ends. Disabling the component ends nothing, hence the "-on" notes in that row. The two
        // "inside" cases act from within the routine and need no action here.
        Action? end = how switch
        {
            "stop" => () => Make<Host>().EndRoutine(handle),
            "end all" => _host.EndRoutines,
            "deactivate" => () => _host.Owner.Active = false,
            "destroy" => () => EngineObject.DestroyNow(_host),
            "disable" => () => _host.IsEnabled = false,
            _ => null,
        };
        end?.Invoke();
        Step();

        Assert.Equal(trace, Probe.Take());
        if (how == "throw inside")
            ExpectError("thrown");
    }

    [Fact]
    public void Nothing_starts_on_an_inactive_object()
    {
        _host.Owner.Active = false;
        // The routine has no waits, so it would leave its note immediately if it were started at
        // all.
        Assert.Null(_host.RunRoutine(Noting("ran")));
        Assert.Equal("", Probe.Take());
        ExpectWarning("inactive");
    }

    [Fact]
    public void A_routine_that_never_really_waits_is_held_until_the_next_frame()
    {
        int passed = 0;
        _host.RunRoutine(Spin());
        Step();

        // Finished tasks cost no frame, so the routine spins within one Step until it is held
        // after about 10,000 passes. The range leaves room for one pass either way.
        Assert.InRange(passed, 9_999, 10_001);
        ExpectWarning("never really waits");

        IEnumerator Spin()
        {
            // The increment runs on resuming, so it counts waits that were passed, not those that
            // were begun.
            for (; ; passed++)
                yield return Task.CompletedTask;
        }
    }

    [Fact]
    public void Private_routines_and_methods_are_reached_by_name()
    {
        // "Other" is ended before its first frame and leaves nothing. "Tick" is first due after
        // 0.2 s and then every 0.1 s, so in frames 2, 3 and 4; the four frames after CancelCalls
        // add no more.
        _host.RunRoutine("Greet", "hello");
        _host.RunRoutine("Other");
        _host.EndRoutine("Other");
        _host.CallLater("Tick", 0.2f, 0.1f);
        Step(4, 0.1);
        _host.CancelCalls("Tick");
        Step(4, 0.1);

        Assert.Equal("hello tick2 tick3 tick4", Probe.Take());
    }

    [Fact]
    public void Delayed_calls_outlive_deactivation_but_not_the_component()
    {
        _host.CallLater(() => Probe.Note("early"), 0.1f);
        _host.CallLater(() => Probe.Note("late"), 0.3f);
        // The first call falls due at 0.1 s, while the object is inactive, and still runs. The
        // second would be due at 0.3 s, but the component is destroyed at 0.2 s.
        _host.Owner.Active = false;
        Step(2, 0.1);
        EngineObject.DestroyNow(_host);
        Step(2, 0.1);

        Assert.Equal("early", Probe.Take());
    }

    [Fact]
    public void A_wait_can_be_awaited()
    {
        // The handle is itself a Wait. The code behind the await must run in the very frame in
        // which the routine ends, frame 3.
        Task noting = NoteFrameAfter(_host.RunRoutine(Frames(3))!);
        StepUntil(() => noting.IsCompleted);
        Assert.Equal("3", Probe.Take());

        static async Task NoteFrameAfter(Wait wait)
        {
            await wait;
            Probe.Note($"{GameClock.Frame}");
        }
    }

    /// <summary>
    /// An array of nulls enumerates as that many one-frame waits; with a count of 0 the routine
    /// ends without yielding.
    /// </summary>
    private static IEnumerator Frames(int count) => new object?[count].GetEnumerator();

    private static IEnumerator Noting(string note, params object?[] waits)
    {
        foreach (object? wait in waits)
            yield return wait;

        Probe.Note(note);
    }

    /// <summary>
    /// Notes "-on" only if it is resumed and `inside` does not throw, but "-finally" however it
    /// ends. That tells a routine that went on from one that was cut off.
    /// </summary>
    private static IEnumerator Guarding(string name, object? wait, Action? inside = null)
    {
        try
        {
            yield return wait;
            inside?.Invoke();
            Probe.Note(name + "-on");
        }
        finally
        {
            Probe.Note(name + "-finally");
        }
    }

    private sealed class Host : Component
    {
        /// <summary>
        /// The brackets matter: a bare null would be taken as the whole params array, and the loop
        /// in Noting would throw.
        /// </summary>
        private IEnumerator Greet(string text) => Noting(text, [null]);

        private IEnumerator Other() => Noting("other", [null]);

        private void Tick() => Probe.Note($"tick{GameClock.Frame}");
    }
}
