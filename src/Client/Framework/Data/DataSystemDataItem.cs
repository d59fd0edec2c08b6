/*
 * Keeps one value and an event that is created on first request. Set stores and then notifies,
 * while Data and SetDontInvoke only store; either way, a notification already running passes the
 * new value to the listeners still waiting.
 */
namespace glib;

/// <summary>One value of a <see cref="GDataSystem"/> with its listeners.</summary>
public class DataSystemDataItem(object? data = null)
{
    private DataSystemEngineEvent<object?>? _changed;
    private bool _suppressed;

    /// <summary>The value; writing it here notifies nobody.</summary>
    public object? Data
    {
        get;
        set
        {
            field = value;
            _changed?.Correct(value);
        }
    } = data;

    public void Dispose()
    {
        Data = null;
        RemoveAllListener();
        _changed = null;
    }

    public object? Get() => Data;

    public void Set(object? value)
    {
        // Compares references, not contents: 5 boxed anew over a stored 5 notifies, but passing
        // the stored list again after editing it does not.
        if (ReferenceEquals(value, Data))
            return;
        Data = value;
        Invoke();
    }

    public void SetDontInvoke(object? value) => Data = value;

    public void Invoke()
    {
        if (!_suppressed)
            _changed?.Invoke(Data);
    }

    public DataSystemEngineEvent<object?> GetEngineEvent() => _changed ??= new();

    public void AddListener(Action<object?>? listener) => GetEngineEvent().AddListener(listener);

    public void RemoveListener(Action<object?>? listener) => _changed?.RemoveListener(listener);

    public void RemoveAllListener() => _changed?.RemoveAllListeners();

    public void SuppressEventEmit() => _suppressed = true;

    /// <summary>Ends the suppression and tells the listeners the current value once.</summary>
    public void RecoverEventEmit()
    {
        // Cleared first, because Invoke stays silent while the flag is set.
        _suppressed = false;
        Invoke();
    }

    /// <summary>
    /// Null read as int throws, while null read as string or int? gives null.
    /// </summary>
    internal static TValue? Cast<TValue>(object? value) => value is null && default(TValue) is not null
        ? throw new InvalidCastException($"There is no value to read as {typeof(TValue).Name}.")
        : (TValue?)value;
}
