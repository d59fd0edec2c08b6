using System.Diagnostics.CodeAnalysis;

namespace glib;

/// <summary>
/// An observable store of values by text key. Listeners run inside the call that changes a value, and their failures
/// reach that caller. Main thread only.
/// </summary>
public sealed class GDataSystem : ILifeControllable
{
    public static readonly DataSystemCreateParam DEFAULT_CREATE_PRRAM = new() { PathSeparator = [".", ":"] };

    private DataSystemDataItem_StringDictionary<DataSystemDataItem>? _root;
    private DataSystemCreateParam createParam;

    private DataSystemDataItem_StringDictionary<DataSystemDataItem> Root
    {
        get
        {
            MainThreadGuard.Check();
            return _root ?? throw new InvalidOperationException("The data store has not been initialized.");
        }
    }

    /// <param name="context">Null, or a <see cref="DataSystemCreateParam"/>.</param>
    public void Initialize(object? context)
    {
        if (_root != null)
            return;
        createParam = (DataSystemCreateParam?)context ?? DEFAULT_CREATE_PRRAM;
        _root = new();
    }

    /// <summary>Empties the store, which can be filled again. Listeners stay on the dropped items and hear nothing more.</summary>
    public void Dispose()
    {
        Root.Dispose();
        Root.RemoveAllListener();
    }

    /// <summary>Notifies unless that very object is stored already, so a number or a flag always notifies.</summary>
    public void Set(string? path, object? value) => FindOrCreate(path)?.Set(value);

    public void SetDontInvoke(string? path, object? value) => FindOrCreate(path)?.SetDontInvoke(value);

    public object? Get(string? path) => Find(path)?.Data;

    /// <summary>The value as exactly that type; the default for a key that was never touched.</summary>
    public T? Get<T>(string? path) => Find(path) is { } item ? DataSystemDataItem.Cast<T>(item.Data) : default;

    public void AddDataChangeListener(string? path, Action<object?>? listener) => FindOrCreate(path)?.AddListener(listener);

    public void RemoveDataChangeListener(string? path, Action<object?>? listener) => Find(path)?.RemoveListener(listener);

    /// <summary>Tells the key's listeners its current value.</summary>
    public void InvokeActive(string? path) => Find(path)?.Invoke();

    public DataSystemDataItem_StringDictionary<DataSystemDataItem>? MakeDictionaryData(string keyName) =>
        Make<DataSystemDataItem_StringDictionary<DataSystemDataItem>>(keyName);

    public DataSystemDataItem_List<DataSystemDataItem>? MakeListData(string keyName) =>
        Make<DataSystemDataItem_List<DataSystemDataItem>>(keyName);

    public DataSystemDataItem_HashSet<DataSystemDataItem>? MakeHashSetData(string keyName) =>
        Make<DataSystemDataItem_HashSet<DataSystemDataItem>>(keyName);

    public DataSystemDataItem_Single<T>? MakeSingleData<T>(string keyName) => Make<DataSystemDataItem_Single<T>>(keyName);

    public bool CheckDataPathNotNull([NotNullWhen(true)] string? path)
    {
        if (!string.IsNullOrEmpty(path))
            return true;
        Log.Error("invalid data path");
        return false;
    }

    public bool CheckSingleDataKeyValid(string keyName) => !Array.Exists(createParam.PathSeparator, keyName.Contains);

    private DataSystemDataItem? Find(string? path) => CheckDataPathNotNull(path) ? Root[path] : null;

    private DataSystemDataItem? FindOrCreate(string? path) => CheckDataPathNotNull(path) ? Root[path] ??= new DataSystemDataItem() : null;

    private TItem? Make<TItem>(string keyName) where TItem : DataSystemDataItem, new()
    {
        if (!CheckSingleDataKeyValid(keyName))
        {
            Log.Error("invalid data key :" + keyName);
            return null;
        }

        if ((Root[keyName] ??= new TItem()) is TItem item)
            return item;
        Log.Error("data key already exist ,but of different type:" + keyName);
        return null;
    }
}
