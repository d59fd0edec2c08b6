/*
 * Plays a small sequence of Cue events and checks when they are triggered and finished. The
 * constructor builds a timeline with one track, Place puts events on it, and playing is driven by
 * Step. Every cue writes "+name" and "-name" into the list `_heard`, to which the Finished
 * listener adds "end", so one string shows the whole order.
 */
using Engine.Scene;
using Engine.Sequencing;
using Velquin.Testing;

namespace Engine.Tests;

public sealed class SequenceTests : EngineTest
{
    private readonly List<string> _heard = [];
    private readonly Sequence _sequence;
    private readonly SequenceTrack _track;

    public SequenceTests()
    {
        _sequence = Sequence.Create(new SceneObject());
        _track = SequenceTrack.Create(typeof(Cue));
        // The parts are linked in both directions by hand: AttachTo tells a part its owner, and
        // adding it to the list makes the owner know the part.
        var timeline = SequenceTimeline.Create(null);
        timeline.AttachTo(_sequence.Containers[0]);
        _sequence.Containers[0].Timelines.Add(timeline);
        _track.AttachTo(timeline);
        timeline.Tracks.Add(_track);
        _sequence.Finished.Add(_ => _heard.Add("end"));
        _sequence.Length = 30;
    }

    private string Heard => string.Join(' ', _heard);

    [Theory]
    [InlineData(0.5f)]
    [InlineData(1)]
    [InlineData(12)]
    [InlineData(100)]
    public void Events_come_in_the_order_of_their_frames_at_any_speed(float speed)
    {
        // Placed out of order on purpose. "late" would end at 40 but is finished when the sequence
        // ends at 30; "backwards" ends before it starts and so finishes right after its trigger;
        // "beyond" starts after the end and never comes. At frame 10, a finishes before b starts,
        // even when a fast step skips many frames.
        Place("late", 30, 40);
        Place("b", 10, 20);
        Place("a", 0, 10);
        Place("backwards", 15, 3);
        Place("beyond", 31, 32);
        _sequence.Speed = speed;
        _sequence.Play();
        StepUntil(() => !_sequence.IsPlaying);

        Assert.Equal("+a -a +b +backwards -backwards -b +late -late end", Heard);
    }

    [Fact]
    public void It_waits_at_its_end_while_the_plan_grows_and_takes_events_behind_the_playhead()
    {
        // The handler adds an event to the track that is being played at that moment.
        Place("first", 5, 6).Triggered = () => Place("inner", 7, 8);
        _sequence.HoldsAtEnd = true;
        _sequence.Play();
        Step(100);
        // The playhead already rests at frame 30. An event placed behind it is still caught up
        // with in the next step, once.
        Place("behind", 2, 3);
        Step();
        Assert.Equal("+first -first +inner -inner +behind -behind", Heard);

        _sequence.Length = 40;
        _sequence.HoldsAtEnd = false;
        // The playhead goes on from 30 to the new length of 40, one frame for each step.
        Assert.Equal(10, StepUntil(() => _heard[^1] == "end"));
    }

    [Fact]
    public void Stopping_repeats_nothing_and_rewinding_does()
    {
        // Stops in the middle of a frame: b is due in the same frame but has to wait for the next
        // Play, which does not trigger a again. Only PlayFromFrame makes a new.
        Place("a", 2, 3).Triggered = _sequence.Stop;
        Place("b", 2, 3);
        _sequence.Play();
        Step(50);
        Assert.Equal("+a", Heard);

        _sequence.Play();
        Step(50);
        _sequence.PlayFromFrame(0);
        Step(50);
        Assert.Equal("+a +b -a -b end +a", Heard);
    }

    [Fact]
    public void A_failing_event_ends_only_itself_and_a_listener_may_refill_and_restart()
    {
        Cue faulty = Place("faulty", 0, 1);
        faulty.Triggered = () => throw new InvalidOperationException("no luck");
        // Runs after the constructor's listener, so "end" is heard once; RemoveAll then drops both
        // listeners, and the second run ends silently. Disposing the track destroys its events,
        // yet it can take new ones.
        _sequence.Finished.Add(sequence =>
        {
            sequence.Finished.RemoveAll();
            _track.Dispose();
            Place("second", 0, 1);
            sequence.PlayFromFrame(0);
        });
        _sequence.Play();
        Step(100);

        ExpectError("no luck");
        Assert.Equal("+faulty -faulty end +second -second", Heard);
        Assert.True(faulty == null);
    }

    /// <summary>
    /// The track creates the event in the type it was made for, hence the cast. The cue starts with
    /// a list of its own and must be given the shared one to be heard.
    /// </summary>
    private Cue Place(string name, int from, int to)
    {
        var cue = (Cue)_track.AddEvent(from, to);
        cue.Text = name;
        cue.Heard = _heard;
        return cue;
    }

    private sealed class Cue : SequenceEvent
    {
        public List<string> Heard { get; set; } = [];

        public Action? Triggered { get; set; }

        /// <summary>
        /// Notes itself before calling the handler, so that a handler that throws or stops the
        /// sequence still leaves its "+".
        /// </summary>
        public override void HandleTrigger(float seconds)
        {
            Heard.Add($"+{Text}");
            Triggered?.Invoke();
        }

        public override void HandleFinish() => Heard.Add($"-{Text}");
    }
}
