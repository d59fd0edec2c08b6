/*
 * Groups timelines under one scene object and passes Stop and Dispose down to them; the sequence
 * walks Timelines to collect its events.
 */
using Engine.Scene;

namespace Engine.Sequencing;

/// <summary>A group of timelines in a sequence.</summary>
public sealed class SequenceContainer : SequencePart
{
    public SequenceList<SequenceTimeline> Timelines { get; } = [];

    public static SequenceContainer Create() => new SceneObject("Container").Add<SequenceContainer>();

    public override void Stop() => StopAll(Timelines);

    public override void Dispose() => DisposeAll(Timelines);
}
