using System.Collections.ObjectModel;

namespace Engine.Sequencing;

/// <summary>The parts of a sequence on one level. Changing it while the sequence plays is noticed.</summary>
public sealed class SequenceList<T> : Collection<T>
{
    protected override void InsertItem(int index, T item)
    {
        base.InsertItem(index, item);
        Sequence.NoteEdit();
    }

    protected override void SetItem(int index, T item)
    {
        base.SetItem(index, item);
        Sequence.NoteEdit();
    }

    protected override void RemoveItem(int index)
    {
        base.RemoveItem(index);
        Sequence.NoteEdit();
    }

    protected override void ClearItems()
    {
        base.ClearItems();
        Sequence.NoteEdit();
    }
}
