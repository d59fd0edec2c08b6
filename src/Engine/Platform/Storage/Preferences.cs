using Engine.Time;

namespace Engine.Platform;

/// <summary>
/// Texts and numbers by key that outlast the run; written on <see cref="Save"/>, on quitting and one second after a change.
/// A value keeps its kind: asked for as another, the key answers the default. Secrets belong in <see cref="SecretStore"/>.
/// </summary>
public static class Preferences
{
    /// <summary>In the player's folder.</summary>
    public const string FileName = "preferences.json";

    private const int SaveDelayMilliseconds = 1000;

    // Whoever starts without the player's choices makes new ones, which hold against the old. That is worth a wait of two seconds.
    private const int FirstPatience = 2000;

    private static Dictionary<string, Value>? _values;
    private static bool _changed;
    private static long? _saveAt;

    /// <summary>What was deleted while the file could not be read. Null as long as all that the file holds is known.</summary>
    private static HashSet<string>? _deletedUnread;

    static Preferences()
    {
        GameLoop.Ended += Save;
        GameLoop.Resetting += Close;
        GameLoop.Resetting += () => DamagedFile = null;
    }

    /// <summary>Where this run has put a damaged file, whose values are unknown since; else null.</summary>
    public static string? DamagedFile { get; private set; }

    private static string FilePath => Path.Combine(App.PersistentPath, FileName);

    private static Dictionary<string, Value> Values => _values ??= Load();

    public static string Get(string key, string fallback) => Values.GetValueOrDefault(key).Text ?? fallback;

    public static int Get(string key, int fallback) => Values.GetValueOrDefault(key).Int ?? fallback;

    public static float Get(string key, float fallback) => Values.GetValueOrDefault(key).Float ?? fallback;

    public static void Set(string key, string? value) => Store(key, new Value(Text: value ?? ""));

    public static void Set(string key, int value) => Store(key, new Value(Int: value));

    public static void Set(string key, float value) => Store(key, new Value(Float: value));

    public static bool Has(string key) => Values.ContainsKey(key);

    public static void Delete(string key)
    {
        bool isKnown = Values.Remove(key);
        _deletedUnread?.Add(key);
        if (isKnown || _deletedUnread != null)
            MarkChanged();
    }

    public static void DeleteAll()
    {
        Values.Clear();
        _deletedUnread = null;
        MarkChanged();
    }

    /// <summary>Writes what has changed. After a failure, which is logged, the next change or the end of the run tries again.</summary>
    public static void Save()
    {
        _saveAt = null;
        if (_changed && JoinStored())
            _changed = !PrivateJsonFile.Write(FilePath, Values, StorageJson.Default.DictionaryStringValue);
    }

    /// <summary>Saves and forgets, so that the next question reads the file.</summary>
    internal static void Close()
    {
        Save();
        _values = null;
        _deletedUnread = null;
        _changed = false;
    }

    internal static void SaveIfDue()
    {
        if (_saveAt is { } due && GameClock.Milliseconds >= due)
            Save();
    }

    private static Dictionary<string, Value> Load()
    {
        Dictionary<string, Value>? stored = Read(FirstPatience);
        _deletedUnread = stored is null ? [] : null;
        return stored ?? [];
    }

    private static Dictionary<string, Value>? Read(int patience = PrivateJsonFile.UsualPatience) =>
        PrivateJsonFile.Read(FilePath, StorageJson.Default.DictionaryStringValue, patience, aside => DamagedFile = aside);

    /// <summary>Adds what the file holds beyond this run's values, in case it could not be read before. False if it still cannot.</summary>
    private static bool JoinStored()
    {
        if (_deletedUnread is null)
            return true;
        if (Read() is not { } stored)
            return false;

        foreach ((string key, Value value) in stored)
        {
            if (!_deletedUnread.Contains(key))
                Values.TryAdd(key, value);
        }
        _deletedUnread = null;
        return true;
    }

    private static void Store(string key, Value value)
    {
        if (Values.TryGetValue(key, out Value old) && old == value)
            return;
        Values[key] = value;
        MarkChanged();
    }

    private static void MarkChanged()
    {
        _changed = true;
        _saveAt ??= GameClock.Milliseconds + SaveDelayMilliseconds;
    }

    internal readonly record struct Value(string? Text = null, int? Int = null, float? Float = null);
}
