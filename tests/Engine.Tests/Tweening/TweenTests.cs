/*
 * Checks tweens and sequences by stepping the clock by fixed amounts and comparing where the body
 * ends up and which callbacks ran in which order. Most tests start a linear Move on the shared
 * _body, attach Note callbacks that write to _calls, and then call Step or Pass. Because Move is
 * linear, expected positions can be worked out from the elapsed time. The sequence tests repeat
 * one timeline with few and many frames, since the order of calls must not depend on frame length.
 */
using System.Numerics;
using Engine.Scene;
using Engine.Time;
using Engine.Tweening;
using Velquin.Testing;

namespace Engine.Tests;

public sealed class TweenTests : EngineTest
{
    private readonly Transform _body;
    /// <summary>
    /// Filled by the callbacks from Note in the order they run, so comparing it checks both order
    /// and count.
    /// </summary>
    private readonly List<string> _calls = [];

    public TweenTests() => _body = new SceneObject("Body").Transform;

    private float X => _body.LocalPosition.X;

    public static TheoryData<Ease> Eases => [.. Enum.GetValues<Ease>()];

    [Theory, MemberData(nameof(Eases))]
    public void An_ease_goes_from_start_to_end_without_a_leap(Ease ease)
    {
        const int Samples = 4000;
        // One sample is 1/4000 of the time, so 0.03 still allows a slope of 120 but no jump. The
        // range reaches below zero because an ease may run backwards for a while.
        for (int i = 0; i < Samples; i++)
            Assert.InRange(ease.Evaluate((i + 1f) / Samples) - ease.Evaluate((float)i / Samples), -0.03f, 0.03f);
    }

    [Theory]
    [InlineData(0, 0.4375f)]
    [InlineData(1, 0.25f)]
    [InlineData(2, 0.0761f)]
    [InlineData(7, 0.125f)]
    [InlineData(9, 0.5781f)]
    [InlineData(26, -0.0641f)]
    [InlineData(30, 0.4727f)]
    [InlineData(32, 0.75f)]
    [InlineData(99, 0.4375f)]
    public void Eases_keep_their_numbers(int number, float atAQuarter)
    {
        // The move goes from 0 to 1 in one second, so X after 0.25 s is the eased value itself.
        // Number 99 must give the same value as 0.
        _body.TweenLocalPosition(TweenAxis.X, 1, 1).Ease(number);
        Step(1, 0.25);
        Assert.Equal(atAQuarter, X, 0.001f);
    }

    [Theory]
    [InlineData(LoopKind.Restart, 2.5f, 10)]
    [InlineData(LoopKind.BackAndForth, 7.5f, 0)]
    [InlineData(LoopKind.Incremental, 12.5f, 20)]
    public void Loops_continue_by_their_kind(LoopKind kind, float inSecondCycle, float atEnd)
    {
        Move(10, 1).Loops(2, kind).OnLoop(Note("loop")).OnComplete(Note("complete"));
        // 1.25 s is a quarter into the second cycle: Restart gives 2.5, BackAndForth 10 - 2.5,
        // Incremental 10 + 2.5. The last cycle also reports a loop, before the completion.
        Step(5, 0.25);
        Assert.Equal(inSecondCycle, X, 0.001f);
        Step(4, 0.25);
        Assert.Equal(atEnd, X, 0.001f);
        Assert.Equal(["loop", "loop", "complete"], _calls);
    }

    [Theory]
    [InlineData(0f)]
    [InlineData(-1f)]
    [InlineData(float.PositiveInfinity)]
    [InlineData(float.NaN)]
    public void A_senseless_duration_ends_at_the_next_update(float seconds)
    {
        Move(10, seconds).OnComplete(Note("complete"));
        // Even a duration of zero must not complete inside the call that makes the tween, because
        // callbacks are attached after it.
        Assert.Empty(_calls);
        Step();
        Assert.Equal((10, 1), (X, _calls.Count));
    }

    [Fact]
    public void A_setter_may_complete_its_own_tween()
    {
        float value = 0;
        Tween? tween = null;
        tween = Tween.Value(() => value, Set, 1f, 1).OnComplete(() => _calls.Add("complete"));

        Step();

        Assert.Equal((1, "complete"), (value, string.Join(' ', _calls)));

        void Set(float to)
        {
            value = to;
            // Runs while the tween is inside its own update. Completing must neither call the
            // setter without end nor report the completion twice.
            tween!.Complete();
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_tween_that_its_own_start_completes_ends_where_it_belongs(bool swings)
    {
        _body.LocalPosition = new Vector3(5, 0, 0);
        Tween? tween = null;
        // Both variants end at the start value 5: a shake comes to rest there, and two
        // back-and-forth cycles return there. The callback can use the variable because it runs
        // only in Step, after the assignment.
        tween = (swings ? _body.TweenShake(1, Vector3.One) : Move(10, 1).Loops(2, LoopKind.BackAndForth))
            .OnStart(() => tween!.Complete()).OnComplete(Note("complete"));
        Step();
        Assert.Equal((5, "complete"), (X, string.Join(' ', _calls)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_tween_that_is_killed_in_its_last_update_does_not_report_its_end(bool completesEarly)
    {
        // The kill comes after the end value is written but before the end is reported, so X is 10
        // while neither callback runs.
        Tween move = Move(10, 1).OnUpdate(() => Tween.KillAllOn(_body)).OnLoop(Note("loop")).OnComplete(Note("complete"));
        if (completesEarly)
            move.Complete();
        Step(1, 1);
        Assert.Equal((10, 0), (X, _calls.Count));
    }

    [Fact]
    public void The_start_value_is_read_after_the_delay()
    {
        // OnStart runs before the start value is read, so the move goes from 6 to 10 and stands at
        // 8 after half its second.
        Move(10, 1).Delay(1).OnStart(() => _body.LocalPosition = new Vector3(6, 0, 0));
        Step(15, 0.1);
        Assert.Equal(8, X, 0.001f);
    }

    [Fact]
    public void A_chain_keeps_exact_time()
    {
        Move(10, 0.5f).OnComplete(() => Move(0, 0.5f).OnComplete(Note("back")));
        Step(5, 0.1);
        Assert.Equal(10, X);
        // The second move takes exactly 5 steps of 0.1 s; rounding errors in the summed time must
        // not cost a sixth.
        Assert.Equal(5, StepUntil(() => _calls.Count > 0, seconds: 0.1));
    }

    [Fact]
    public void Kills_go_by_the_exact_target_or_the_id()
    {
        Tween move = Move(10, 1).OnComplete(Note("move"));
        Tween marked = Tween.After(1, Note("marked")).Id(_body.Owner);
        Step(1, 0.5);
        // The move's target is the transform, not its owner, so this kills only the tween that
        // carries the owner as its id.
        Tween.KillAllOn(_body.Owner);
        Assert.Equal((true, true), (move.IsPlaying, marked.IsDone));

        Tween.KillAllOn(_body, complete: true);
        Assert.Equal((10, false), (X, Tween.AnyOn(_body)));
        // Runs past the one second of the marked tween to show that it stays silent.
        Step(1, 1);
        Assert.Equal(["move"], _calls);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_lost_target_ends_its_tween_silently(bool isPaused)
    {
        Tween move = Move(10, 1).OnComplete(Note("complete"));
        if (isPaused)
            move.Pause();
        // A paused tween must notice the loss too, although its time does not advance.
        EngineObject.DestroyNow(_body.Owner);
        Step(1, 2);
        Assert.True(move.IsDone);
        Assert.Empty(_calls);
    }

    [Fact]
    public void A_failing_callback_ends_only_that_call()
    {
        Tween.After(0, () => throw new InvalidOperationException("first"));
        Tween.After(0, Note("second"));
        Step();
        // The exception must end up in the log instead of escaping Step, and the second call must
        // still run.
        ExpectError("first");
        Assert.Equal(["second"], _calls);
    }

    [Fact]
    public void Only_real_time_goes_on_while_the_game_stands_still()
    {
        GameClock.Scale = 0;
        Tween.After(1, Note("scaled"));
        Tween.After(1, Note("real"), realTime: true);
        Step(1, 2);
        Assert.Equal(["real"], _calls);
    }

    [Fact]
    public void A_sequence_plays_its_parts_in_order_even_within_one_frame()
    {
        new TweenSequence()
            .Append(Move(10, 1).OnComplete(Note("out")))
            .Join(_body.TweenScale(2, 0.5f))
            .AppendPause(1)
            .AppendCall(Note("call"))
            .Append(Move(20, 1))
            .OnComplete(Note("all"));
        // One frame covers the first move (0 to 1 s), the pause (to 2 s), the call, and half of
        // the move from 10 to 20, hence 15.
        Step(1, 2.5);
        Assert.Equal((15, 2), (X, _body.LocalScale.X));
        Step(1, 0.5);
        Assert.Equal(["out", "call", "all"], _calls);
    }

    [Fact]
    public void A_part_that_completes_its_sequence_reports_its_own_end_first()
    {
        var sequence = new TweenSequence();
        // The part completes its own sequence at the end of its cycle, before its own completion
        // is due. That must still come first, followed by the later call and the sequence's end.
        sequence.Append(Move(10, 1).OnLoop(sequence.Complete).OnComplete(Note("part")))
            .AppendPause(1)
            .AppendCall(Note("next"))
            .OnComplete(Note("all"));
        Step(3, 0.5);
        Assert.Equal(["part", "next", "all"], _calls);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(10)]
    [InlineData(60)]
    public void The_parts_of_a_sequence_move_and_call_in_the_order_of_time_however_long_a_frame_lasts(int frames)
    {
        Transform other = new SceneObject().Transform;
        new TweenSequence()
            .Append(Move(10, 5).OnComplete(Note("long")))
            .Insert(1, Move(20, 1).OnComplete(Note("short")))
            .Insert(0, other.TweenScale(2, 1).Delay(0.5f).Loops(2).OnStart(Note("late start")).OnLoop(Note("loop")))
            .Insert(0, new SceneObject().Transform.TweenScale(2, 6).OnStart(Note("start")))
            .Insert(2, Tween.After(0, Note("call")));
        Step(frames, 6.0 / frames);
        // By time: start 0, late start 0.5, loop 1.5, short 2, call 2, loop 2.5, long 5. The two
        // at 2 come in the order they were added.
        Assert.Equal(["start", "late start", "loop", "short", "call", "loop", "long"], _calls);
        // The long move ends last, so its value must stand over the 20 of the short one, even when
        // one frame covers both.
        Assert.Equal(10, X);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(70)]
    public void Sequences_within_a_sequence_call_in_the_order_of_time_however_long_a_frame_lasts(int frames)
    {
        new TweenSequence()
            .Append(new TweenSequence().AppendPause(1).AppendCall(Note("one")).AppendPause(2).AppendCall(Note("other")).Loops(2))
            .Join(new TweenSequence().AppendPause(1.5f).AppendCall(Note("late")).AppendPause(3).AppendCall(Note("last")).Delay(0.5f))
            .AppendCall(Note("end"));
        Step(frames, 7.0 / frames);
        // The first inner sequence calls at 1 and 3, then again at 4 and 6; the second, delayed by
        // 0.5, at 2 and 5. The end follows at 6.
        Assert.Equal(["one", "late", "other", "one", "last", "other", "end"], _calls);
    }

    [Fact]
    public void A_sequence_that_joins_a_running_one_late_moves_nothing_back()
    {
        List<float> seen = [];
        var sequence = new TweenSequence();
        sequence.Append(Move(10, 4).OnUpdate(() => seen.Add(X)));
        // At 1 s a sequence is inserted at 0, so part of it already lies in the past. Catching up
        // must not rewind the running move, which the sorted positions show.
        sequence.Insert(1, Tween.After(0, () => sequence.Insert(0, new TweenSequence().AppendPause(2).AppendCall(Note("joined")))));
        Step(10, 0.5);
        Assert.Equal(seen.Order(), seen);
        Assert.Equal(["joined"], _calls);
    }

    [Fact]
    public void Each_pass_of_a_sequence_starts_from_where_the_last_one_ended()
    {
        new TweenSequence().Append(Move(-10, 1)).Append(Move(10, 1)).Loops(-1);
        Step(5, 0.5);
        // The second pass starts at 10 and is halfway to -10 after 2.5 s. Starting again from the
        // first pass's 0 would give -5.
        Assert.Equal(0, X, 0.001f);
    }

    [Fact]
    public void A_path_is_walked_evenly_by_length()
    {
        _body.TweenLocalPath([new(1, 0, 0), new(1, 3, 0)], 4).Ease(Ease.Linear);
        Step(1, 2);
        // The path from the origin is 1 + 3 long. Half the time covers 2 units: one to the first
        // point and one up the second leg.
        Assert.Equal(new Vector3(1, 1, 0), _body.LocalPosition);
    }

    [Fact]
    public void A_rotation_takes_the_shortest_way()
    {
        _body.LocalEulerAngles = new Vector3(0, 0, 350);
        _body.TweenLocalRotation(new Vector3(0, 0, 30), 1).Ease(Ease.Linear);
        Step(1, 0.5);
        // From 350 the short way is 40 degrees through 360, so the middle is 10; the long way
        // would give 190.
        Assert.Equal(10, _body.LocalEulerAngles.Z, 0.001f);
    }

    [Fact]
    public void Overlapping_shakes_come_to_rest_where_the_first_began()
    {
        _body.LocalPosition = new Vector3(5, 5, 0);
        _body.TweenShake(1, new Vector3(9, 9, 0));
        Pass(0.3);
        Assert.NotEqual(new Vector3(5, 5, 0), _body.LocalPosition);
        // Starts while the body is displaced. Taking that position as its rest would leave the
        // body off by the first shake's offset.
        _body.TweenShake(1, new Vector3(9, 9, 0));
        Pass(1.1);
        Assert.Equal(new Vector3(5, 5, 0), _body.LocalPosition);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_shake_comes_to_rest_where_it_began_not_where_it_was_made(bool inSequence)
    {
        _body.TweenShake(0.5f, new Vector3(9, 9, 0));
        Pass(0.25);
        // Made while the first shake displaces the body, but begun a second later, when the body
        // has been moved to (5, 5, 0). The rest position must be read at the beginning.
        Tween shake = _body.TweenShake(0.5f, new Vector3(9, 9, 0));
        if (inSequence)
            new TweenSequence().AppendPause(1).Append(shake);
        else
            shake.Delay(1);
        Pass(0.5);
        _body.LocalPosition = new Vector3(5, 5, 0);
        Pass(1.1);
        Assert.Equal(new Vector3(5, 5, 0), _body.LocalPosition);
    }

    [Fact]
    public void A_punch_in_a_sequence_that_begins_during_a_shake_comes_to_rest_with_it()
    {
        _body.TweenShake(1, new Vector3(9, 9, 0));
        // The punch begins at 0.3 s, inside the shake that lasts until 1 s, and the last shake
        // follows at 1.3 s. Offsets of the overlap must not leak into either rest position.
        new TweenSequence().AppendPause(0.3f).Append(_body.TweenPunchPosition(new Vector3(9, 9, 0), 1)).Append(_body.TweenShake(0.2f, Vector3.One));
        Pass(1.7);
        Assert.Equal(Vector3.Zero, _body.LocalPosition);
    }

    [Fact]
    public void A_large_whole_number_arrives_exactly()
    {
        long amount = 1;
        // A double cannot hold long.MaxValue - 1 and would round it to 2^63, so the end value must
        // not pass through floating point.
        Tween.Value(() => amount, value => amount = value, long.MaxValue - 1, 1);
        Step(2, 0.5);
        Assert.Equal(long.MaxValue - 1, amount);
    }

    [Fact]
    public void Running_tweens_allocate_nothing()
    {
        Move(10, 0.1f).Loops(-1).OnUpdate(static () => { });
        new TweenSequence().Append(_body.TweenScale(2, 0.1f)).Append(_body.TweenScale(1, 0.1f)).Loops(-1);
        // Lets the looping tweens run first, so that one-time allocations fall outside the
        // measured 100 steps.
        Step(30);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Step(100);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    private Tween Move(float x, float seconds) => _body.TweenLocalPosition(TweenAxis.X, x, seconds).Ease(Ease.Linear);

    private Action Note(string call) => () => _calls.Add(call);
}
