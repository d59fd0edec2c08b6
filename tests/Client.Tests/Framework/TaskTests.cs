/*
 * Checks the awaitable GTask types together with the timers that complete them. The first tests
 * complete tasks by hand through completion sources and need no frames, while the later ones wait
 * on the timer manager, whose waits end only as frames are stepped. Sum and Await are the smallest
 * methods that suspend on a value and on a bare task, and nesting them gives the chains through
 * which results and errors travel.
 */
using Engine;
using Engine.Routines;
using glib;

namespace Client.Tests;

public sealed class TaskTests : ClientTest
{
    /// <summary>
    /// No frame is stepped here: each SetResult must run the waiting methods before it returns.
    /// After the first, Sum is already waiting for the second, so the outer task is still open.
    /// </summary>
    [Fact]
    public void A_method_resumes_inside_the_completing_calls_and_delivers_its_result()
    {
        GTaskCompletionSource<int> first = new(), second = new();
        GTask<int> sum = Sum(first.Task, second.Task);
        GTask outer = Await(sum);

        first.SetResult(2);
        Assert.False(outer.IsCompleted);
        second.SetResult(3);

        Assert.Equal((5, AwaiterStatus.Succeeded), (sum.Result, outer.Status));
        Assert.False(second.TrySetResult(4));
    }

    /// <summary>
    /// Both inputs are already complete, so the method runs to its end in the call. Equality with
    /// CompletedTask shows that no completion source was attached.
    /// </summary>
    [Fact]
    public void A_method_that_never_suspends_keeps_its_result_and_needs_no_source()
    {
        GTask<int> sum = Sum(CompletedTasks.One, CompletedTasks.One);

        Assert.Equal(2, sum.Result);
        Assert.Equal(GTask.CompletedTask, Await(sum));
    }

    /// <summary>
    /// The flag covers two paths: an input that ended before the methods begin, where the await
    /// raises at once, and one that ends while they are suspended.
    /// </summary>
    [Theory]
    [InlineData(typeof(IOException), AwaiterStatus.Faulted, false)]
    [InlineData(typeof(IOException), AwaiterStatus.Faulted, true)]
    [InlineData(typeof(OperationCanceledException), AwaiterStatus.Canceled, false)]
    [InlineData(typeof(OperationCanceledException), AwaiterStatus.Canceled, true)]
    public void Failure_and_cancellation_pass_through_every_waiting_method(Type error, AwaiterStatus status, bool endsFirst)
    {
        GTaskCompletionSource<int> source = new();
        if (endsFirst)
            End();
        GTask outer = Await(Sum(source.Task, CompletedTasks.One));
        // Called a second time when endsFirst is set, which does no harm because the Try methods
        // refuse a source that has ended.
        End();

        Assert.Equal(status, outer.Status);
        Assert.Throws(error, outer.GetResult);

        void End() => _ = status == AwaiterStatus.Canceled ? source.TrySetCanceled() : source.TrySetException(new IOException());
    }

    [Fact]
    public void Two_methods_may_wait_for_one_task()
    {
        var source = new GTaskCompletionSource();
        GTask[] waiters = [Await(source.Task), Await(source.Task)];

        source.SetResult();

        Assert.All(waiters, waiter => Assert.True(waiter.IsCompleted));
    }

    /// <summary>
    /// The method has no awaiter to take its error, so the log is the one place where it can show.
    /// The wait makes it fail after the call has returned, inside a step.
    /// </summary>
    [Fact]
    public void The_failure_of_a_forgotten_method_is_logged()
    {
        Forgotten().Routine();
        Step();

        ExpectError("nobody waits");

        static async GVoid Forgotten()
        {
            await G.S.TimerManager.WaitAsync(0);
            throw new IOException("nobody waits");
        }
    }

    [Fact]
    public void Plain_await_mixes_with_timers_and_routines_and_comes_back_to_the_main_thread()
    {
        // Kept for the finally block, since the test thread is claimed as main thread and may be
        // used by other tests later.
        SynchronizationContext? before = SynchronizationContext.Current;
        MainThread.Claim();
        try
        {
            Task<bool> mixed = Mixed();
            // WaitAny blocks for up to one millisecond and answers 0 once the task is done. This
            // gives the worker thread real time between frames, and the frame limit ends the test
            // if it hangs.
            StepUntil(() => mixed.IsCompleted || Task.WaitAny([mixed], 1) == 0, mostFrames: 20_000);
            Assert.True(mixed is { IsCompletedSuccessfully: true, Result: true });
        }
        finally
        {
            SynchronizationContext.SetSynchronizationContext(before);
        }

        static async Task<bool> Mixed()
        {
            await G.S.TimerManager.WaitAsync(50);
            await Wait.Seconds(0.1f);
            return await OnWorker() && MainThread.IsCurrent;
        }

        // True only if the lambda ran off the main thread and the method came back to it
        // afterwards.
        static async GTask<bool> OnWorker() => await Task.Run(() => !MainThread.IsCurrent) && MainThread.IsCurrent;
    }

    /// <summary>
    /// In the first step, a and b fall due at 20 ms and c at 30 ms. The nested wait of 0 ms begins
    /// in that same step, so d has to wait for the next one, and e comes when the total reaches
    /// exactly 100 ms.
    /// </summary>
    [Fact]
    public void Waits_end_by_due_time_then_in_call_order_and_never_in_the_step_that_began_them()
    {
        string order = "";
        After(30, () => order += "c");
        After(20, () => After(0, () => order += "d"));
        After(20, () => order += "a");
        After(20, () => order += "b");
        After(100, () => order += "e");
        // Adding this to the current time must not overflow into a due time in the past.
        After(long.MaxValue, () => order += "never");

        Step(seconds: 0.05);
        Assert.Equal("abc", order);
        Step(seconds: 0.049);
        Assert.Equal("abcd", order);
        Step(seconds: 0.001);
        Assert.Equal("abcde", order);
    }

    [Fact]
    public void No_wait_is_lost_to_a_repeated_id_or_to_a_failure_before_it()
    {
        After(1, () => throw new IOException("first"));
        int ended = 0;
        // More than 65,536 waits are pending at once, so an id of 16 bits would repeat among them.
        for (int i = 0; i < 70_000; i++)
            After(1, () => ended++);

        Step(2);

        ExpectError("first");
        Assert.Equal(70_000, ended);
    }

    [Fact]
    public void The_server_clock_runs_on_from_the_last_report_in_real_time()
    {
        // With game time at a standstill, an advance can come only from real time. Four steps of
        // 0.125 s add 500 ms, and the later report of 0 is ignored.
        Engine.Time.GameClock.Scale = 0;
        Pass(1);
        G.S.TimeService.UpdateServerMilli(1_000_000);
        Step(4, 0.125);
        G.S.TimeService.UpdateServerMilli(0);

        Assert.Equal(1_000_500ul, G.S.TimeService.GetCurrentServerMilli());
    }

    /// <summary>
    /// Hooks the action straight onto the awaiter, so it runs at the moment the wait ends, with no
    /// async method between.
    /// </summary>
    private static void After(long milliseconds, Action action) =>
        G.S.TimerManager.WaitAsync(milliseconds).GetAwaiter().OnCompleted(action);

    private static async GTask<int> Sum(GTask<int> first, GTask<int> second) => await first + await second;

    private static async GTask Await(GTask task) => await task;
}
