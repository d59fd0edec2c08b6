namespace glib;

/// <summary>
/// The listeners of one item. They stand in slots that never shift, so listeners may come and go during a notification;
/// a new one takes the first empty slot.
/// </summary>
public sealed class DataSystemEngineEvent<T>
{
    private List<Action<T>?>? _invokeList;

    // The pool may hand the same list back at once, so only this count tells a running walk that its listeners are gone.
    private int _timesEmptied;

    // The latest correction, and how many there have been, which tells a running walk whether its own data still holds.
    private T _corrected = default!;
    private int _timesCorrected;

    public void AddListener(Action<T>? listener)
    {
        if (listener == null)
            return;

        _invokeList ??= ListPool<Action<T>?>.Get();
        if (_invokeList.Contains(listener))
            return;

        int emptySlot = _invokeList.IndexOf(null);
        if (emptySlot >= 0)
            _invokeList[emptySlot] = listener;
        else
            _invokeList.Add(listener);
    }

    public void RemoveListener(Action<T>? listener)
    {
        if (_invokeList?.IndexOf(listener) is >= 0 and int slot)
            _invokeList[slot] = null;
    }

    public void Invoke(T data)
    {
        int timesEmptied = _timesEmptied, timesCorrected = _timesCorrected;
        for (int i = 0; timesEmptied == _timesEmptied && i < _invokeList?.Count; i++)
            _invokeList[i]?.Invoke(timesCorrected == _timesCorrected ? data : _corrected);
    }

    /// <summary>Listeners whose turn in a notification is yet to come hear this data instead.</summary>
    internal void Correct(T data)
    {
        _corrected = data;
        _timesCorrected++;
    }

    public void RemoveAllListeners()
    {
        if (_invokeList == null)
            return;
        ListPool<Action<T>?>.Release(_invokeList);
        _invokeList = null;
        _timesEmptied++;
    }
}
