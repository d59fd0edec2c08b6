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

    public void Invoke(T data) => Invoke(data, static data => data);

    /// <summary>Reads the data anew for each listener, so that one which changes it does not leave the later ones with the old.</summary>
    internal void Invoke<TSource>(TSource source, Func<TSource, T> read)
    {
        int timesEmptied = _timesEmptied;
        for (int i = 0; timesEmptied == _timesEmptied && i < _invokeList?.Count; i++)
            _invokeList[i]?.Invoke(read(source));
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
