/*
 * Holds two separate races: a fountain of particles drawn by two libraries, and a frame of a long
 * sequence against one of a short sequence. Run has a second role: called with the Serve word and
 * a library's name, it draws frames on request for DrawingRace and returns without racing. Filled
 * builds the sequences and StepWith advances one while the other is disabled.
 */
using Engine;
using Engine.Scene;
using Engine.Sequencing;

namespace Velquin.Benchmarks;

/// <summary>What a crowd of particles costs a frame, in a <see cref="DrawingRace"/>; and what a long sequence does.</summary>
internal sealed class ParticlesSubject : ISubject
{
    /// <summary>
    /// The results are read by position below, so Velquin has to stay the first entry. The keys are
    /// also the names accepted after the Serve word.
    /// </summary>
    private static readonly Dictionary<string, Func<Action>> Libraries = new()
    {
        ["Velquin"] = ParticleScenes.Ours,
        ["MonoGame"] = ParticleScenes.MonoGames,
    };

    public string Word => "particles";

    public string Description =>
        "10,000 particles against MonoGame, which needs a display (xvfb-run -a); a long sequence against a short one";

    public void Run(string[] arguments)
    {
        if (arguments is [DrawingRace.Serve, var library])
        {
            DrawingRace.DrawOnRequest(Libraries[library]());
            return;
        }

        (Result[] results, _) = DrawingRace.Run("about 10,000 particles that are born, fall, fade and die", Libraries.Keys, Word);
        // The ratio is MonoGame's time over that of the first contender, so it is turned round:
        // 1.25 becomes 0.8 of MonoGame's time.
        Race.PrintBar("of MonoGame's time", 1 / results[1].Ratio, 1);
        Race.PrintBar("bytes allocated", results[0].AllocatedBytes, 0);

        Sequence few = Filled(100), many = Filled(10_000);
        results = Race.Run(
            "a frame of a sequence",
            new("100 events", () => StepWith(few, many)),
            new("10,000 events", () => StepWith(many, few)));
        Race.PrintBar("times the short one's", results[1].Ratio, 1.5);
    }

    /// <summary>In both, five events run at a time; the playhead creeps, so that neither ends during the race.</summary>
    private static Sequence Filled(int events)
    {
        var sequence = Sequence.Create(new SceneObject());
        var timeline = SequenceTimeline.Create(null);
        sequence.Containers[0].Timelines.Add(timeline);
        for (int number = 0; number < events; number++)
        {
            timeline.Tracks.Add(SequenceTrack.Create(typeof(SequenceEvent)));
            // Each event has a track of its own and starts 10 frames after the one before: event 3
            // covers frames 30 to 80. Lasting 50 frames, they overlap by the same amount at any
            // length of sequence.
            timeline.Tracks[^1].AddEvent(number * 10, number * 10 + 50);
        }
        sequence.Length = events * 10;
        sequence.Speed = 0.0001f;
        // Starts where the overlap is complete; at frame 25, just three events would have begun.
        sequence.PlayFromFrame(50);
        return sequence;
    }

    private static void StepWith(Sequence playing, Sequence resting)
    {
        // The step runs the whole loop, so the other sequence must be switched off first or its
        // cost would count as well.
        resting.IsEnabled = false;
        playing.IsEnabled = true;
        GameLoop.Step(1.0 / 60);
    }
}
