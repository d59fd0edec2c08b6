/*
 * Makes events of one class and lists them where the sequence collects what to play.
 */
using Engine.Scene;

namespace Engine.Sequencing;

/// <summary>Events of one class.</summary>
public sealed class SequenceTrack : SequencePart
{
    public SequenceList<SequenceEvent> Events { get; } = [];

    public Type EventType { get; private set; } = typeof(SequenceEvent);

    /// <summary>
    /// The type must derive from SequenceEvent, or the cast in AddEvent fails.
    /// </summary>
    public static SequenceTrack Create(Type eventType)
    {
        var track = new SceneObject(eventType.Name).Add<SequenceTrack>();
        track.EventType = eventType;
        return track;
    }

    /// <summary>Makes an event of its class, attaches it and lists it.</summary>
    public SequenceEvent AddEvent(int fromFrame, int toFrame)
    {
        var placed = (SequenceEvent)new SceneObject(EventType.Name).Add(EventType);
        placed.AttachTo(this);
        (placed.FromFrame, placed.ToFrame) = (fromFrame, toFrame);
        // Listing notes an edit, so a playing sequence collects again: an event from frame 10
        // added at frame 50 triggers late, 40 frames in.
        Events.Add(placed);
        return placed;
    }

    public override void Stop() => StopAll(Events);

    public override void Dispose() => DisposeAll(Events);
}
