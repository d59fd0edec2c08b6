/*
 * Ties tracks to the transform their events act on; an event looks upward for its timeline, so it
 * finds the subject only while attached below.
 */
using Engine.Scene;

namespace Engine.Sequencing;

/// <summary>The tracks that concern one object.</summary>
public sealed class SequenceTimeline : SequencePart
{
    public SequenceList<SequenceTrack> Tracks { get; } = [];

    /// <summary>What its events act on.</summary>
    public Transform? Subject { get; private set; }

    /// <summary>
    /// Neither attached nor listed yet; the caller does both.
    /// </summary>
    public static SequenceTimeline Create(Transform? subject)
    {
        var timeline = new SceneObject("Timeline").Add<SequenceTimeline>();
        timeline.Subject = subject;
        return timeline;
    }

    public override void Stop() => StopAll(Tracks);

    public override void Dispose() => DisposeAll(Tracks);
}
