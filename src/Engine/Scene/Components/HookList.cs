namespace Engine.Scene;

/// <summary>
/// Components in the order in which they became live. Leaving costs nothing: an entry counts only while its stamp is the component's,
/// and void entries are swept out on the next pass.
/// </summary>
internal sealed class HookList
{
    private readonly List<(Component Component, int Stamp)> _entries = [];
    private int _passes;
    private int _sweepAt = 64;

    public void Add(Component component)
    {
        // Lists that are seldom run would grow without end.
        if (_entries.Count >= _sweepAt)
            Sweep();

        _entries.Add((component, component.LiveStamp));
    }

    /// <summary>Calls every live component, but one that became live during the pass only with <paramref name="includeNew"/>.</summary>
    public void Run<T>(Action<Component, T> call, T argument, bool includeNew = false)
    {
        bool hasVoidEntries = false;
        int count = _entries.Count;
        _passes++;
        for (int i = 0; i < (includeNew ? _entries.Count : count); i++)
        {
            (Component component, int stamp) = _entries[i];
            if (stamp != component.LiveStamp)
            {
                hasVoidEntries = true;
                continue;
            }

            try
            {
                call(component, argument);
            }
            catch (Exception exception)
            {
                GameConsole.Exception(exception, component);
            }
        }

        _passes--;
        if (hasVoidEntries)
            Sweep();
    }

    public void RemoveAll(Predicate<(Component Component, int Stamp)> isOver) => _entries.RemoveAll(isOver);

    public void Clear() => _entries.Clear();

    private void Sweep()
    {
        if (_passes == 0)
        {
            _entries.RemoveAll(static entry => entry.Stamp != entry.Component.LiveStamp);
            _sweepAt = 2 * _entries.Count + 64;
        }
    }
}
