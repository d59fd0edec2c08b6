using Engine.Scene;

namespace Engine.UI;

/// <summary>Turns pointer events into signals. It takes only the kinds it has entries for; the others go on to the objects above.</summary>
public sealed class PointerTrigger : Component
{
    [Authored]
    public List<PointerTriggerEntry> Entries { get; set; } = [];

    public PointerTriggerEntry Add(PointerEventKind kind, Action<PointerEvent>? listener)
    {
        var entry = new PointerTriggerEntry { Kind = kind };
        entry.Signal.Add(listener);
        Entries.Add(entry);
        return entry;
    }

    public bool Has(PointerEventKind kind)
    {
        foreach (PointerTriggerEntry entry in Entries)
        {
            if (entry.Kind == kind)
                return true;
        }
        return false;
    }

    public void Raise(PointerEventKind kind, PointerEvent pointer)
    {
        // By index, because a listener may change the entries.
        for (int i = 0; i < Entries.Count; i++)
        {
            if (Entries[i].Kind == kind)
                Entries[i].Signal.Invoke(pointer);
        }
    }
}
