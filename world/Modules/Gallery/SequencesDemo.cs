/*
 * Builds a sequence in code, with one timeline and one track, and puts an event on the track for
 * each authored cue. When an event triggers, it lights its bar and starts the motion of its
 * figure; when it finishes, it dims the bar. OnFrame passes Speed on to the sequence and the
 * figures, and moves the playhead to the current frame.
 */
using Engine.Sequencing;
using Engine.Skeletons;

/// <summary>Places an event for each cue, and plays them round and round.</summary>
public sealed class SequencesDemo : ScriptComponent
{
    public const int Frames = 240;

    public List<Cue> Cues = [];
    public RectTransform Playhead = null!;
    public float Speed = 1;

    private Sequence _sequence = null!;

    public override void OnCreate()
    {
        _sequence = Sequence.Create(Owner);
        _sequence.Length = Frames;
        // Starting over from frame 0 at each finish is what makes the playing endless.
        _sequence.Finished.Add(sequence => sequence.PlayFromFrame(0));
        var timeline = SequenceTimeline.Create(Transform);
        timeline.AttachTo(_sequence.Containers[0]);
        _sequence.Containers[0].Timelines.Add(timeline);
        // The track is made for CueEvent, which is why the result of AddEvent can be cast below.
        var track = SequenceTrack.Create(typeof(CueEvent));
        track.AttachTo(timeline);
        timeline.Tracks.Add(track);
        foreach (Cue cue in Cues)
            ((CueEvent)track.AddEvent(cue.From, cue.To)).Cue = cue;
        Play();
    }

    public override void OnFrame()
    {
        _sequence.Speed = Speed;
        // The figures keep their own time, so they are given the same speed as the sequence, and
        // are frozen while it stands still.
        foreach (Cue cue in Cues)
            cue.Figure.TimeScale = _sequence.IsPlaying ? Speed : 0;
        // Without the cast, whole-number division would give 0 up to the last frame. Frame 60 of
        // 240 gives 0.25, and both anchors go there, leaving a bar 3 units wide.
        float share = (float)_sequence.CurrentFrame / Frames;
        Playhead.AnchorMin = new Vector2(share, 0);
        Playhead.AnchorMax = new Vector2(share, 1);
        Playhead.SizeDelta = new Vector2(3, 0);
    }

    public void Play() => _sequence.Play();

    public void Stop() => _sequence.Stop();

    /// <summary>A motion of a figure, and the bar that stands for it.</summary>
    [Authored]
    public sealed class Cue
    {
        public SkeletonGraphic Figure = null!;
        public string Motion = "";
        public int From, To;
        public Image Bar = null!;
    }

    private sealed class CueEvent : SequenceEvent
    {
        private static readonly Color Running = Color.FromRgb(0xDD7E2C), Resting = Color.FromRgb(0x3A5680);

        public Cue Cue { get; set; } = null!;

        public override void HandleTrigger(float seconds)
        {
            Cue.Bar.Color = Running;
            Cue.Figure.Player!.Set(0, Cue.Motion, loop: false);
            // Queued behind the motion, so the figure falls back to idle by itself; HandleFinish
            // only has to see to the bar.
            Cue.Figure.Player.Queue(0, "idle", loop: true);
        }

        public override void HandleFinish() => Cue.Bar.Color = Resting;
    }
}
