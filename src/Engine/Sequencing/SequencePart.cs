using Engine.Scene;

namespace Engine.Sequencing;

/// <summary>A container, timeline, track or event. Each has an object of its own, below that of the part that holds it.</summary>
public abstract class SequencePart : Component
{
    private protected SequencePart()
    {
    }

    /// <summary>Null while it is not attached.</summary>
    public virtual Sequence? Sequence => this.GetAbove<Sequence>();

    /// <summary>Only hangs the object there: it plays once it is also in that part's list.</summary>
    public void AttachTo(Component parent) => Transform.SetParent(parent.Transform, keepWorld: false);

    /// <summary>Passed down to the events.</summary>
    public abstract void Stop();

    /// <summary>Passed down to the events, whose objects are destroyed. A second call is harmless.</summary>
    public abstract void Dispose();

    internal static void StopAll<T>(SequenceList<T> parts) where T : SequencePart
    {
        foreach (T part in parts.ToArray())
            Guarded.Run(part.Stop, part);
    }

    internal static void DisposeAll<T>(SequenceList<T> parts) where T : SequencePart
    {
        T[] disposed = [.. parts];
        parts.Clear();
        foreach (T part in disposed)
        {
            Guarded.Run(part.Dispose, part);
            Destroy(part.Owner);
        }
    }
}
