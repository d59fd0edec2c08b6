/*
 * Checks what runs over time: the lifetime of routines, walks over dictionaries spread over frames
 * or seconds, and Loom, which passes actions between the main thread and background threads. Most
 * tests append to a string, often with the frame number, advance the clock with Step and compare
 * the string, which gives order and time at once. Forever supplies routines that never finish by
 * themselves, so IsDone turns true only when something stops them.
 */
using System.Collections;
using System.Collections.Concurrent;
using Engine.Routines;
using Engine.Time;

namespace Client.Tests;

public sealed class RoutineHostTests : ClientTest
{
    [Fact]
    public void Only_persistent_routines_outlive_logout_and_scene_and_both_kinds_can_be_stopped()
    {
        RoutineHandle kept = RoutineProxy.StartWithoutStop(Forever())!;
        RoutineHandle untilLogout = RoutineProxy.Start(Forever())!;
        // Stops the routine begun with Start but not the one from StartWithoutStop. Unloading the
        // scene does the same to the next one, and a routine started after that runs normally.
        RoutineProxy.StopAll();
        RoutineHandle untilUnload = RoutineProxy.Start(Forever())!;
        Assert.Equal((true, false), (untilLogout.IsDone, untilUnload.IsDone));
        UnloadScene();
        RoutineHandle afterwards = RoutineProxy.Start(Forever())!;
        Step();
        Assert.Equal((true, false, false), (untilUnload.IsDone, kept.IsDone, afterwards.IsDone));

        RoutineProxy.Stop(kept);
        RoutineProxy.Stop(afterwards);
        Assert.True(kept.IsDone && afterwards.IsDone);
    }

    /// <summary>
    /// With two frames per entry the end comes at frame 4, not 2, since the last entry is waited
    /// for as well. With zero the whole walk happens in the frame that starts it.
    /// </summary>
    [Theory]
    [InlineData(2, "1@0 2@2 end@4 ")]
    [InlineData(0, "1@0 2@0 end@0 ")]
    public void A_walk_by_frames_waits_after_every_entry(int frames, string expected)
    {
        string calls = "";
        RoutineProxy.Start(ObjectUtils.EnumeratorDictFrame(
            frames, new() { [1] = null, [2] = null }, (key, _, _, _) => calls += $"{key}@{GameClock.Frame} ", null, null,
            () => calls += $"end@{GameClock.Frame} "));
        Step(5);

        Assert.Equal(expected, calls);
    }

    [Fact]
    public void Delayed_calls_and_walks_by_seconds_follow_the_clock()
    {
        string calls = "";
        Dictionary<int, object?> entries = new() { [1] = "a", [2] = "b" };
        RoutineProxy.Start(ObjectUtils.EnumeratorDict(0.5f, entries, (_, value, _, _) => Note(value)));
        // A walk over an empty dictionary does not call its end action, so no ? appears below.
        RoutineProxy.Start(ObjectUtils.EnumeratorDict(0, new Dictionary<int, object?>(), (_, _, _, _) => { }, null, null, () => Note("?")));
        RoutineProxy.Start(ObjectUtils.NextFrameCall(1, "next", Note));
        RoutineProxy.Start(HVMRoutineUtil.DelayedCall(0.75f, () => Note("late")));
        // Frames last 0.25 s: the 0.5 s walk reaches b at frame 2 and the 0.75 s call comes at
        // frame 3.
        Step(4, 0.25);

        Assert.Equal("a@0 next@1 b@2 late@3 ", calls);

        void Note(object? what) => calls += $"{what}@{GameClock.Frame} ";
    }

    [Fact]
    public void The_dispatcher_runs_immediate_then_due_actions_and_loses_none_to_a_failure()
    {
        string order = "";
        Loom.RunOnMainThread(() => order += "2", 0.2f);
        Loom.RunOnMainThread(() => order += "1", 0.1f);
        Loom.RunOnMainThread(() => order += "never", 1);
        Loom.RunOnMainThread(() => throw new IOException("broken"));
        Loom.RunOnMainThread(() => Loom.RunOnMainThread(() => order += "n"));
        Loom.RunOnMainThread(() => order += "i");

        Step(1, 0.25);
        // The immediate action runs first. Both delayed ones are due within this 0.25 s frame and
        // run in the order they were handed in, not by their delay, hence 2 before 1. The action
        // queued from inside another waits for the next frame.
        Assert.Equal("i21", order);
        // At scale 0 the game time stands still, so eight more frames do not bring the action due
        // after 1 s, while the immediate one still runs.
        GameClock.Scale = 0;
        Step(8, 0.25);
        Assert.Equal("i21n", order);
        ExpectError("broken");
    }

    [Fact]
    public void Background_actions_queue_beyond_the_limit_without_blocking_and_report_back()
    {
        using var gate = new ManualResetEventSlim();
        ConcurrentBag<int> atOnce = [];
        int running = 0, reported = 0;
        for (int i = 0; i < 20; i++)
        {
            Loom.RunAsyncOnBackground(() =>
            {
                // Records how many actions run at this moment; the highest count is compared with
                // the limit below.
                atOnce.Add(Interlocked.Increment(ref running));
                // The gate holds the started actions until all twenty have been handed over, so a
                // call that waited for a free thread would stall the loop. The time limit lets
                // them end even if the gate is never opened.
                gate.Wait(TimeSpan.FromSeconds(30));
                Thread.Sleep(5);
                Interlocked.Decrement(ref running);
                // The count needs no lock, as it is changed on the main thread only.
                Loom.RunOnMainThread(() => reported++);
            });
        }

        gate.Set();
        Step();

        Assert.Equal(20, reported);
        Assert.InRange(atOnce.Max(), 1, Loom.MaxThreadNum);
    }

    private static IEnumerator Forever()
    {
        while (true)
            yield return null;
    }
}
