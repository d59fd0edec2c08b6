/*
 * Checks three users of the frame clock: TimeClockManager with its handles, EngineTimer with its
 * Elapsed event, and NewDays with the day's remaining time. Most tests start timers with Note as
 * the callback, step frames of a chosen length and compare the frame numbers collected in _frames.
 * The test class is created anew for each case, so that list starts empty.
 */
using Engine.Time;

namespace Client.Tests;

public sealed class TimerTests : ClientTest
{
    private readonly List<int> _frames = [];

    /// <summary>
    /// A single wait of 0 frames calls back inside AddWaitFrame, before any step, and so notes
    /// frame 0. A loop with a negative count runs in each frame.
    /// </summary>
    [Theory]
    [InlineData(0, false, new[] { 0 })]
    [InlineData(3, false, new[] { 3 })]
    [InlineData(2, true, new[] { 3, 6 })]
    [InlineData(-1, true, new[] { 1, 2, 3, 4, 5, 6 })]
    public void Frame_timers_call_back_in_exact_frames(int frames, bool isLoop, int[] expected)
    {
        TimeClockManager.AddWaitFrame(frames, Note, isLoop);
        Step(6);

        Assert.Equal(expected, _frames);
    }

    /// <summary>
    /// At 0.25 s a frame the loop fires at the start and in frame 2. Frame 3 leaves half a period,
    /// frames 4 and 5 are paused, and frame 6 completes the period; a loop that started over on
    /// resuming would fire in frame 7.
    /// </summary>
    [Fact]
    public void A_paused_loop_keeps_its_rhythm_and_a_removed_one_ends()
    {
        int loop = TimeClockManager.AddWait(0.5f, Note, startTrigger: true, isLoop: true);
        Step(3, 0.25);
        TimeClockManager.StopLoopWait(loop, true);
        Step(2, 0.25);
        TimeClockManager.StopLoopWait(loop, false);
        Step(2, 0.25);
        TimeClockManager.RemoveWait(loop);
        Step(4, 0.25);

        Assert.Equal([0, 2, 6], _frames);
    }

    [Fact]
    public void A_callback_may_remove_its_timer_and_start_the_next()
    {
        int handle = 0;
        object?[]? received = null;
        // The lambda reads handle when it runs, one frame later, by which time the assignment is
        // done.
        handle = TimeClockManager.AddWaitFrame(1, () =>
        {
            TimeClockManager.RemoveWait(handle);
            TimeClockManager.AddWaitFrame(1, 1, 2, 3, 4, (a, b, c, d) => received = [a, b, c, d]);
        });
        Step(2);

        Assert.Equal([1, 2, 3, 4], received);
    }

    [Fact]
    public void Clock_timers_end_with_the_scene_and_interval_timers_do_not()
    {
        TimeClockManager.AddWaitFrame(0, () => _frames.Add(-1), isLoop: true);
        Started(250, Note);
        UnloadScene();
        // Drops what the timers noted before the scene ended; a -1 from here on would mean that
        // the frame timer survived.
        _frames.Clear();

        Step(1, 0.25);

        Assert.Equal([GameClock.Frame], _frames);
    }

    [Fact]
    public void A_timer_that_ended_with_its_scene_keeps_nothing_alive()
    {
        WeakReference held = HoldByTimer();
        UnloadScene();
        Step();
        GC.Collect();
        Assert.False(held.IsAlive);
    }

    /// <summary>
    /// The 200 ms frame holds four periods of 50 ms. An accumulating timer pays them out one per
    /// frame, the other drops three. The short steps add just 5 ms, so no new period can end.
    /// </summary>
    [Theory]
    [InlineData(true, new[] { 1, 2, 3, 4 })]
    [InlineData(false, new[] { 1 })]
    public void Periods_lost_in_a_long_frame_are_made_up_only_when_accumulating(bool accumulates, int[] expected)
    {
        Started(50, Note).AccumulateMode = accumulates;
        Step(1, 0.2);
        Step(5, 0.001);

        Assert.Equal(expected, _frames);
    }

    /// <summary>
    /// Started at 0.1 s, the timer is due at 0.3 s, in frame 3. Counted from the start of the run
    /// it would fire in frame 2.
    /// </summary>
    [Fact]
    public void A_timer_started_in_the_middle_of_a_run_waits_its_whole_period()
    {
        Step(1, 0.1);
        Started(200, Note).AutoReset = false;
        Step(6, 0.1);

        Assert.Equal([3], _frames);
    }

    /// <summary>
    /// Puts a timer without a handler and one that throws ahead of the rest. The nested timer
    /// begins in frame 1 and fires in frame 2; the restarted one must fire once, in frame 3, not
    /// twice.
    /// </summary>
    [Fact]
    public void No_timer_disturbs_the_others()
    {
        new EngineTimer(100).Start();
        Started(100, () => throw new IOException("handler")).AutoReset = false;
        Started(100, () => Started(100, Note).AutoReset = false).AutoReset = false;
        EngineTimer restarted = Started(300, Note);
        restarted.Stop();
        restarted.Start();

        Step(3, 0.1);

        ExpectError("handler");
        Assert.Equal([2, 3], _frames);
    }

    /// <summary>
    /// Both cases put midnight at hour 16 of the server's day: 12 + 4 = 16 and 20 + 20 = 40 = 24 +
    /// 16. The foreign culture and time zone of the machine must not shift it.
    /// </summary>
    [Theory]
    [InlineData(12, 4)]
    [InlineData(20, 20)]
    public void The_day_ends_at_the_games_midnight_by_the_servers_clock(int serverHour, int hoursLeft)
    {
        using var abroad = new Abroad("en-US", "America/New_York");
        Assert.Equal(long.MaxValue, NewDays.UpdateRemainTime());
        NewDays.init();
        // Repeated on purpose: if a second init registered its handler again, the event below
        // would add two days instead of one.
        NewDays.init();

        Assert.Equal(hoursLeft * 3600, NewDays.UpdateRemainTime((20_000 * 24L + serverHour) * 3600));

        int sinceMidnight = (24 - hoursLeft) * 3600;
        // The arguments are seconds before now. The moment of midnight itself (0) still counts to
        // the day before, so yesterday covers the offsets 0 to 86,399.
        Assert.Equal([0, 1, 1, 2], new[] { -1, 0, 86_399, 86_400 }.Select(more => NewDays.GetDaysBeforeNow(sinceMidnight + more)));
        EventCenter.Invoke(EventNames.NewDays);
        Step(8, 0.25);
        // The event adds one day, and eight steps of 0.25 s take two seconds off.
        Assert.Equal((hoursLeft + 24) * 3600 - 2, NewDays.UpdateRemainTime());
    }

    [Fact]
    public void In_the_second_in_which_a_day_begins_now_is_today()
    {
        NewDays.init();
        Assert.Equal(0, NewDays.UpdateRemainTime((20_000 * 24L - Config.TimeZone) * 3600));
        EventCenter.Invoke(EventNames.NewDays);

        Assert.Equal([0, 1], new[] { 0, 1 }.Select(NewDays.GetDaysBeforeNow));
        Assert.True(NewDays.IsTodayForTimestamp(NewDays.LocalTimeStamp));
    }

    /// <summary>
    /// A method of its own, so that no local variable of the test keeps the object alive when the
    /// collector runs.
    /// </summary>
    private static WeakReference HoldByTimer()
    {
        var page = new object();
        TimeClockManager.AddWait(1, page, _ => { }, isLoop: true);
        return new WeakReference(page);
    }

    private static EngineTimer Started(double milliseconds, Action elapsed)
    {
        var timer = new EngineTimer(milliseconds);
        timer.Elapsed += (_, _) => elapsed();
        timer.Start();
        return timer;
    }

    private void Note() => _frames.Add(GameClock.Frame);
}
