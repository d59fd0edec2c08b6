/*
 * Runs the life of the loaded languages: start, switch and teardown. Initialize starts a routine
 * that clears old unpacked files, picks the configuration entry matching the client's version and
 * loads the default language through LoadLocal; EndInitialization then sets the state and informs
 * the listeners. SwitchLocal uses the same LoadLocal but puts its language on the managed list.
 * The flags Initialized and Initializing and the text InitializeError hold the state between these
 * steps. Callbacks may destroy or restart the manager, so the order of state changes and reports
 * matters throughout.
 */
using System.Collections;
using System.Diagnostics;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Engine;
using Engine.Assets;
using Pbdef;

/// <summary>
/// The way to the localised resources. From the server's root configuration it takes the entry for this client's version and loads
/// the current language, which stays as the default; languages switched to later are "managed" and asked first. Main thread only.
/// </summary>
[BuiltInOnly]
public sealed partial class I18NManager : Singleton<I18NManager>, IDisposable
{
    private const string LogTag = "I18NManager:";

    /// <summary>
    /// The time for all version patterns of one search together, not for each.
    /// </summary>
    private static readonly TimeSpan PatternTimeLimit = TimeSpan.FromSeconds(1);

    /// <summary>
    /// The newest stands last, and lookups read the list from its end.
    /// </summary>
    private readonly List<I18NLocal> _listManagedLocal = [];
    /// <summary>
    /// The entry chosen for this client's version; LoadLocal can find a language only in here.
    /// </summary>
    private I18NVersionLocalConfig? _currentLocalConfig;
    /// <summary>
    /// Survives Dispose on purpose of use: InitializeByLastValidConf starts again from it after a
    /// teardown.
    /// </summary>
    private I18NVersionLocalConfigAry? _lastValidConf;
    private I18NLocal? _defaultLocal;
    private bool _initialized;

    /// <summary>Raised whenever <see cref="Initialized"/> is set, with whether all went well.</summary>
    public event Action<bool>? onInitializeComplete;

    /// <summary>Whether an initialisation has ended, with or without an error.</summary>
    public bool Initialized
    {
        get => _initialized;
        set
        {
            // The value is stored before the event is raised, so listeners that ask the manager
            // see the new state. Setting false raises the event too.
            _initialized = value;
            CallbackInitializeCompelteEvent();
        }
    }

    public bool Initializing { get; set; }

    /// <summary>
    /// Written by a failed start and by any failed load of a language, a switch included. Within
    /// this class only Dispose clears it, and an empty value counts as no error.
    /// </summary>
    public string? InitializeError { get; set; }

    private bool IsWithoutError => string.IsNullOrEmpty(InitializeError);

    /// <summary>Initialises from the root configuration's JSON form. After a failure the manager is idle again.</summary>
    public void InitializeByJson(JsonNode?[]? jsonArray)
    {
        if (jsonArray == null)
            return;

        // The configuration is kept before the start is attempted, so a failed start can be
        // repeated with it.
        _lastValidConf = ConvertJsonToI18NVersionLocalConfig(jsonArray);
        InitializeOrDestroy(nameof(InitializeByJson));
    }

    public void InitializeByLastValidConf()
    {
        if (_lastValidConf != null)
            InitializeOrDestroy(nameof(InitializeByLastValidConf));
    }

    /// <summary>Starts the initialisation. Unless the manager is idle, it only reports at once how things stand.</summary>
    public void Initialize(Action<bool>? onInitializeResult, Action<bool>? onDefaultLocalLoaded, I18NVersionLocalConfigAry? confArray)
    {
        // Both callbacks run before this method returns, and the given configuration is not used.
        if (Initialized || Initializing)
        {
            onDefaultLocalLoaded?.Invoke(true);
            onInitializeResult?.Invoke(IsWithoutError);
            return;
        }

        // Set before the routine starts, so that a second call made meanwhile takes the branch
        // above.
        Initializing = true;
        I18NRoutineExecutor.Instance.Start(InitializeInRoutine(onInitializeResult, onDefaultLocalLoaded, confArray));
    }

    public IEnumerator InitializeInRoutine(
        Action<bool>? onInitializeResult, Action<bool>? onDefaultLocalLoaded, I18NVersionLocalConfigAry? confArray)
    {
        I18NHttpCache.Instance.Initizlie();
        // The old folders go before any bundle is unpacked; later in the routine this would delete
        // files just written.
        if (Directory.Exists(I18NDirectory.ZipTempFolder))
            Disk.Try(I18NDirectory.ZipTempFolder, folder => Directory.Delete(folder, recursive: true));

        // A missing configuration still ends the initialisation, with an error, so routines
        // waiting for the end are released.
        if (confArray == null)
            FailInitialization("ConfigCenter Reqeust Failed", onInitializeResult);
        else
            yield return InitializeRootConfig(confArray, onInitializeResult, onDefaultLocalLoaded);
    }

    /// <summary>Does not end while no initialisation does.</summary>
    public IEnumerator WaitForInitialized()
    {
        while (!Initialized)
            yield return null;
    }

    public void DestroyIfIncomplete()
    {
        // Leaves a running start and a successful one alone. What remains is an idle manager or
        // one that ended with an error.
        if (!Initializing && !(Initialized && IsWithoutError))
            Dispose();
    }

    public void DestroyForce() => Dispose();

    /// <summary>Stops all loading and lets every language go. The manager can be initialised again.</summary>
    public void Dispose()
    {
        // The routines stop first, since one still running could store a language in the fields
        // cleared below.
        I18NRoutineExecutor.Instance.StopAll();
        DisposeCurrentLocal();
        LetGo(_defaultLocal);
        _currentLocalConfig = null;
        _defaultLocal = null;
        // Writes the field, not the property, so that tearing down does not raise
        // onInitializeComplete.
        _initialized = false;
        InitializeError = null;
        Initializing = false;
    }

    public string GetDefaultLocalName() => _defaultLocal?.Name ?? "";

    /// <inheritdoc cref="SwitchLocalInRoutine"/>
    public void SwitchLocal(string localName, Action<bool, string?, object?>? onSwitchResult) =>
        I18NRoutineExecutor.Instance.Start(SwitchLocalInRoutine(localName, onSwitchResult));

    /// <summary>
    /// Makes that language the only managed one; false without a reason when it is managed already.
    /// <see cref="Language.Switch"/> does this and changes the game's language with it.
    /// </summary>
    public IEnumerator SwitchLocalInRoutine(string localName, Action<bool, string?, object?>? onSwitchResult)
    {
        // Only managed languages are checked. The default language can be switched to and is then
        // loaded a second time, as a managed one.
        if (FindManaged(localName) != null)
        {
            onSwitchResult?.Invoke(false, null, null);
            yield break;
        }

        // The old language is released before the new one loads, so in between, and after a
        // failure, only the default answers.
        DisposeCurrentLocal();
        yield return LoadLocal(localName, (succ, reason, local) =>
        {
            // The language is managed before the caller hears of it, so lookups made in the
            // callback already use it.
            if (succ)
                Manage(local!);
            onSwitchResult?.Invoke(succ, reason, local);
        });
    }

    /// <summary>Loads the bundle in every managed language, and reports once for each.</summary>
    public IEnumerator LoadBundleInLocal(string bundleName, Action<bool>? onLoadResult)
    {
        // Works on a copy, because the managed list may change while the routine waits for a load.
        foreach (I18NLocal local in _listManagedLocal.ToArray())
            yield return local.LoadBundleSpecified(bundleName, (succ, _, _) => onLoadResult?.Invoke(succ));
    }

    /// <summary>The managed language of that name.</summary>
    internal I18NLocal? FindManaged(string localName) => _listManagedLocal.FindLast(local => local.Name == localName);

    private static I18NVersionLocalConfigAry ConvertJsonToI18NVersionLocalConfig(JsonNode?[] jsonArray)
    {
        // Builds the same structure that the binary configuration has, so both forms share one way
        // through the initialisation. The order of the entries is kept, as the first match wins.
        var root = new I18NVersionLocalConfigAry();
        foreach (JsonNode? json in jsonArray)
        {
            var entry = new I18NVersionLocalConfig { Version = JsonUtils.GetString(json, "version") };
            foreach (JsonNode? language in JsonUtils.GetArray(json, "ary"))
            {
                entry.Ary.Add(new Pbdef.I18NLocalConfig
                {
                    Name = JsonUtils.GetString(language, "name"),
                    RetrieverType = JsonUtils.GetString(language, "retrieverType"),
                    ResourcePath = JsonUtils.GetString(language, "resourcePath"),
                });
            }
            root.Ary.Add(entry);
        }
        return root;
    }

    /// <summary>A server may send any number of slow patterns, so all of them share one time limit.</summary>
    private static I18NVersionLocalConfig? FindEntryForThisClient(I18NVersionLocalConfigAry root)
    {
        // Each entry gets what is left of the limit: if the first pattern took 0.7 seconds, the
        // next has at most 0.3. The search stops at the first entry that serves this client, so
        // the order of the configuration decides between several matches.
        long began = Stopwatch.GetTimestamp();
        return root.Ary.FirstOrDefault(entry => ServesThisClient(entry, PatternTimeLimit - Stopwatch.GetElapsedTime(began)));
    }

    private static bool ServesThisClient(I18NVersionLocalConfig entry, TimeSpan timeLeft)
    {
        // A plain version is a prefix compared character by character: "1.2" serves "1.2.7" and
        // also "1.20.0".
        if (Global.fullVersion.StartsWith(entry.Version, StringComparison.Ordinal))
            return true;
        // Once the time is up patterns are skipped, as Regex accepts no zero or negative limit;
        // plain prefixes further down can still match.
        if (!entry.Version.StartsWith(I18NConstDefine.VersionRegexPrefix, StringComparison.Ordinal) || timeLeft <= TimeSpan.Zero)
            return false;

        try
        {
            // The pattern may match anywhere in the version unless it carries its own anchors.
            string pattern = entry.Version[I18NConstDefine.VersionRegexPrefix.Length..];
            return Regex.IsMatch(Global.fullVersion, pattern, RegexOptions.CultureInvariant, timeLeft);
        }
        catch (Exception error) when (error is RegexParseException or RegexMatchTimeoutException)
        {
            // A malformed or too slow pattern only rules out its own entry, and the search goes on
            // with the next.
            Debug.LogWarning(LogTag, error.Message);
            return false;
        }
    }

    private void InitializeOrDestroy(string caller) => Initialize(
        succ =>
        {
            if (succ)
                return;
            Debug.LogError(LogTag, $"{caller} Failed!");

            // Whoever heard of the failure before may have begun another start.
            if (!Initializing)
                DestroyForce();
        },
        succ =>
        {
            if (!succ)
                Debug.LogError(LogTag, $"Default Local Load Error on {caller}!");
        },
        _lastValidConf);

    private IEnumerator InitializeRootConfig(
        I18NVersionLocalConfigAry root, Action<bool>? onInitializeResult, Action<bool>? onDefaultLocalLoaded)
    {
        // Has to be set before LoadLocal runs, which looks the language up in it.
        _currentLocalConfig = FindEntryForThisClient(root);
        if (_currentLocalConfig == null)
        {
            string configuration = ProtocolHelper.ToString(root.GetType(), root, 0);
            // This informs the caller of the final result first and of the missing default
            // language second; a success reports them the other way round.
            FailInitialization("Can not find config for current version:" + configuration, onInitializeResult);
            Guarded.Run(onDefaultLocalLoaded, false);
            yield break;
        }

        // Kept in a variable because the current language can change while this one loads, and the
        // two are compared further down.
        string defaultName = Language.CurrentLanguage is { Length: > 0 } current ? current : I18NConstDefine.DefaultLocal;
        yield return LoadLocal(defaultName, (succ, _, local) => _defaultLocal = succ ? local : null);
        // Remembers which language this start loaded, so that a teardown or a new start inside the
        // callback can be noticed by comparing the field with it.
        I18NLocal? loaded = _defaultLocal;
        bool hasDefault = loaded != null, succeeded = hasDefault;
        if (hasDefault)
            Guarded.Run(onDefaultLocalLoaded, true);

        // The callback may have destroyed the manager, and begun another start too.
        if (_defaultLocal != loaded)
            yield break;

        // The player may have chosen another language in the meantime.
        if (hasDefault && Language.CurrentLanguage != defaultName)
        {
            yield return LoadLocal(Language.CurrentLanguage, (succ, _, local) =>
            {
                // Replaces the result of the default language: the start counts as failed if the
                // chosen language cannot be loaded, though the default stays available.
                succeeded = succ;
                if (succ)
                    Manage(local!);
            });
        }

        // Also reached without a default language, in which case the result is false and the
        // callback for the default hears of it last.
        EndInitialization(succeeded, onInitializeResult);
        if (!hasDefault)
            Guarded.Run(onDefaultLocalLoaded, false);
    }

    private IEnumerator LoadLocal(string localName, Action<bool, string?, I18NLocal?> onResult)
    {
        // Reports success with the language already in use, and leaves it untouched.
        if (FindManaged(localName) is { } managed)
        {
            Debug.LogError("LoadLocal:", "Local Already Loaded:", localName);
            onResult(true, "Local Already Loaded", managed);
            yield break;
        }

        // The error depends on what is missing: no entry was chosen for this client, or the entry
        // does not list the language.
        if (FindI18NLocalConfig(localName) is not { } config)
        {
            InitializeError = _currentLocalConfig == null ? "_currentLocalConfig = null" : "FindI18NLocalConfig() = null";
            Debug.LogError("LoadLocal:", InitializeError);
            onResult(false, InitializeError, null);
            yield break;
        }

        var local = new I18NLocal(localName);
        (bool Succ, string? Reason) result = default;
        // Tells the finally block who owns the language. It is set before the report, so an
        // exception thrown by the receiver does not dispose a language that was handed over.
        bool isHandedOver = false;
        try
        {
            yield return local.RetrieveAndParse(I18NLocalConfig.CopyFromProtobuf(config), (succ, reason, _) => result = (succ, reason));
            isHandedOver = result.Succ;
            if (!result.Succ)
                InitializeError = string.IsNullOrEmpty(result.Reason) ? "[Error]" : result.Reason;
            // The receiver gets the language even on failure, but must not keep it then: it is
            // disposed right after.
            onResult(result.Succ, result.Reason, local);
        }
        finally
        {
            // Also runs when the routine is stopped during the load, so a half-loaded language
            // does not stay behind.
            if (!isHandedOver)
                local.Dispose();
        }
    }

    private Pbdef.I18NLocalConfig? FindI18NLocalConfig(string localName) =>
        _currentLocalConfig?.Ary.FirstOrDefault(language => language.Name == localName);

    private void Manage(I18NLocal local)
    {
        // LoadLocal can hand back a language that is managed already; a second entry would make
        // lookups ask it twice and Dispose release it twice.
        if (_listManagedLocal.Contains(local))
            return;

        _listManagedLocal.Add(local);
        Language.BeginEdition();
    }

    private void DisposeCurrentLocal()
    {
        // Each language is released before the list is cleared, since the list is what still
        // refers to them.
        _listManagedLocal.ForEach(LetGo);
        _listManagedLocal.Clear();
    }

    private static void LetGo(I18NLocal? local)
    {
        if (local == null)
            return;

        // The new edition begins after the release, just as Manage begins one after adding; every
        // change of the loaded languages is marked this way.
        local.Dispose();
        Language.BeginEdition();
    }

    private void FailInitialization(string error, Action<bool>? onInitializeResult)
    {
        Debug.LogError(LogTag, error);
        // The error must be stored before the end is announced, because the event reads its result
        // from it.
        InitializeError = error;
        EndInitialization(false, onInitializeResult);
    }

    private void EndInitialization(bool succeeded, Action<bool>? onInitializeResult)
    {
        // Initializing is cleared before anyone is informed, so a listener can tear down and start
        // anew at once. Setting Initialized raises the event, then the language change is
        // announced while lookups already work, and the starter's own callback comes last.
        Initializing = false;
        Initialized = true;
        Language.RaiseChanged();
        Guarded.Run(onInitializeResult, succeeded);
    }

    /// <summary>
    /// Reports whether an error is stored, not the value of Initialized.
    /// </summary>
    private void CallbackInitializeCompelteEvent() => Guarded.Raise(onInitializeComplete, IsWithoutError);
}
