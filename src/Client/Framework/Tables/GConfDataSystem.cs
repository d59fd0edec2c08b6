using System.Collections;
using System.Text;
using Engine;
using Engine.Routines;
using Protocol;

namespace glib;

/// <summary>
/// The game's design data. A table is loaded on demand by the name of its row class, indexed as the scheme file says, and kept
/// for good. Lookups hand out the store's own rows, lists and indexes. Main thread only.
/// </summary>
public sealed partial class GConfDataSystem : IInitializable, IRoutineInitializable
{
    public const string SCHEME_REL_PATH = "Confs/pdata.conf";

    private const string PB_PACKAGE = "Pbdef";
    private const string REL_PATH = "PBDatas/{0}.pbdata";

    private readonly Dictionary<string, ConfTable> _loadedConfCache = [];
    private readonly Dictionary<string, TableScheme> _schemeDic = [];

    // The tables that are being read, each with those who wait for it.
    private readonly Dictionary<string, Action<IMessage?>?> _waiting = [];
    private bool _schemeGot;

    [ForScripts]
    public bool SyncLoadMode { get; set; }

    private static ReadOnlySpan<byte> PlainSchemeMark => "#PDATA"u8;

    public void Initialize(object? context)
    {
    }

    public IEnumerator InitializeInRoutine(object? context)
    {
        yield break;
    }

    public RoutineHandle? LoadSchemeConf(object? context = null) => RoutineProxy.StartWithoutStop(InitConfScheme());

    /// <summary>A routine that reads the scheme file, once. A table that is loaded before it is keyed by its "Id".</summary>
    public IEnumerator InitConfScheme()
    {
        if (!_schemeGot)
            yield return VersionedFile.Read(SCHEME_REL_PATH, OnSchemeRead);
    }

    public bool IsConfSchemeGot() => _schemeGot;

    /// <summary>Adds lines of the form "TABLE:key field;mode;". The first entry for a table stays.</summary>
    public void ParseConfScheme(string? text)
    {
        foreach (string line in (text ?? "").Split('\n'))
        {
            if (!line.StartsWith('#') && line.Split(':') is [string table, string value, ..])
                _schemeDic.TryAdd(table, TableScheme.Parse(value));
        }
    }

    public bool HasConf(string name) => Find(name) != null;

    /// <summary>
    /// Calls back exactly once: with the table's array message, inside this call if it is loaded already, or with null after
    /// an error has been logged. A read outlives scene loads and logout.
    /// </summary>
    public void LoadConf(string name, Action<IMessage?>? callback)
    {
        if (Find(name) is { } table)
        {
            callback?.Invoke(table.Message);
        }
        else if (_waiting.ContainsKey(name))
        {
            _waiting[name] += callback;
        }
        else if (NewArrayMessage(name) is { } message)
        {
            _waiting[name] = callback;
            RoutineProxy.StartWithoutStop(VersionedFile.Read(PathOf(name), bytes => OnTableRead(name, message, bytes)));
        }
        else
        {
            Debug.LogError($"There is no table class for {name}.");
            callback?.Invoke(null);
        }
    }

    /// <summary>A routine that ends once <see cref="LoadConf"/> has called back.</summary>
    public IEnumerator LoadConfAsync(string name, Action<IMessage?>? callback = null)
    {
        bool isDone = false;
        LoadConf(name, table =>
        {
            isDone = true;
            callback?.Invoke(table);
        });
        while (!isDone)
            yield return null;
    }

    /// <inheritdoc cref="ConfTable.Prepare"/>
    public bool PrepareConfig(string name) => Find(name)?.Prepare(_schemeDic.GetValueOrDefault(name, TableScheme.Default)) ?? false;

    private static IMessage? NewArrayMessage(string name)
    {
        string className = $"{PB_PACKAGE}.{name}_ARR";
        return MessageType.Find(className)?.Create() ?? G.HvmManager.IlDomain?.Instantiate(className) as IMessage;
    }

    private static string? DecodeScheme(byte[] bytes)
    {
        if ((bytes.AsSpan().StartsWith(PlainSchemeMark) ? bytes.Length : Decipher(SCHEME_REL_PATH, bytes)) is { } length)
            return Encoding.UTF8.GetString(bytes, 0, length);

        Debug.LogError($"{SCHEME_REL_PATH} cannot be deciphered.");
        return null;
    }

    /// <summary>Deciphers in place and answers the length of the content; null for a file that is plain or damaged.</summary>
    private static int? Decipher(string path, byte[] bytes)
    {
        QenCLoader.LineUpIxTextureInSc(bytes, QenCLoaderHelper.GetCLoaderOrder(Path.GetFileName(path)), out int length);
        return length < 0 ? null : length;
    }

    private static string PathOf(string name) => string.Format(REL_PATH, name);

    private ConfTable? Find(string name)
    {
        MainThreadGuard.Check();
        return _loadedConfCache.GetValueOrDefault(name);
    }

    private void OnSchemeRead(byte[]? bytes)
    {
        Debug.Log("LoadSchemeComplete!");
        _schemeGot = true;
        if (bytes != null)
            ParseConfScheme(DecodeScheme(bytes));
    }

    private void OnTableRead(string name, IMessage message, byte[]? bytes)
    {
        Debug.Log("LoadComplete:" + name);
        if (bytes != null)
            Store(name, message, bytes);

        _waiting.Remove(name, out Action<IMessage?>? callbacks);
        foreach (Action<IMessage?> callback in Delegate.EnumerateInvocationList(callbacks))
            Guarded.Run(callback, GetConfDataFull(name));
    }

    private void Store(string name, IMessage message, byte[] bytes)
    {
        try
        {
            message.MergeFrom(bytes, 0, Decipher(PathOf(name), bytes) ?? bytes.Length);
            _loadedConfCache[name] = new ConfTable(name, message);
            PrepareConfig(name);
        }
        catch (Exception error)
        {
            // A script's table class may fail in any way, and those who wait must hear of it all the same.
            Debug.LogError($"The table {name} is damaged: {error.Message}");
        }
    }
}
