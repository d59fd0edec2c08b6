using System.Collections;
using Engine;
using Engine.Routines;
using glib;

// Changing the language while the game runs.
public sealed partial class Language
{
    // Every label follows, and a delegate would copy them all whenever one comes or goes.
    private static readonly List<Action> Labels = [];
    private static readonly List<Action> ChangeListeners = [];

    private static RoutineHandle? _lastSwitch;

    /// <summary>
    /// Raised when texts may read otherwise: after a switch, when the localisation manager has initialised, and when a bundle of texts
    /// joins later.
    /// The labels have followed by then; code that wrote a text itself writes it anew. It outlives a logout, so unsubscribe.
    /// </summary>
    public static event Action Changed
    {
        add => ChangeListeners.Add(value);
        remove => ChangeListeners.Remove(value);
    }

    /// <summary>Raised whenever <see cref="Changed"/> is, and when a bundle of pictures, fonts or other resources joins.</summary>
    public static event Action? ResourcesChanged;

    /// <summary>
    /// Grows when all that was looked up before is out of date: with the language and its font settings, and when the localisation
    /// manager takes a language on or lets one go. While it stays, only what was missing can have come.
    /// </summary>
    internal static int Edition { get; private set; }

    /// <summary>Loads another language, remembers the choice and has the open screens follow. Switches take turns.</summary>
    /// <param name="onComplete">Gets false when the language cannot be loaded; the old one then stays.</param>
    public static void Switch(string language, Action<bool>? onComplete = null)
    {
        RoutineHandle? earlier = _lastSwitch;
        RoutineHandle? started = RoutineProxy.StartWithoutStop(SwitchInRoutine(language, earlier, onComplete));

        // One that ends inside the call may have begun the next already.
        if (_lastSwitch == earlier)
            _lastSwitch = started;
    }

    internal static void RaiseChanged()
    {
        // The labels come first, or they would write over what the others put on them.
        foreach (Action listener in (Action[])[.. Labels, .. ChangeListeners])
            Guarded.Run(listener);
        RaiseResourcesChanged();
    }

    internal static void RaiseResourcesChanged() => Guarded.Raise(ResourcesChanged);

    internal static void BeginEdition() => Edition++;

    private static IEnumerator SwitchInRoutine(string language, RoutineHandle? earlier, Action<bool>? onComplete)
    {
        while (earlier is { IsDone: false } || I18NManager.Instance.Initializing)
            yield return null;

        if (language != CurrentLanguage)
        {
            string? table = null;
            yield return VersionedFile.ReadText(TablePath(language), text => table = text);

            // Where the manager is at work its texts come first, so it alone decides whether the language can be shown.
            bool isLoaded = table != null;
            if (I18NManager.Instance.GetDefaultLocalName() != "")
                yield return SwitchManager(language, succ => isLoaded = succ);
            if (isLoaded)
                TakeOver(language, table ?? "");
            RaiseChanged();
        }
        onComplete?.Invoke(language == CurrentLanguage);
    }

    private static IEnumerator SwitchManager(string language, Action<bool> onComplete)
    {
        I18NManager manager = I18NManager.Instance;
        string? errorBefore = manager.InitializeError;
        yield return I18NRoutineExecutor.Instance.Start(manager.SwitchLocalInRoutine(language, null));
        bool isManaged = manager.FindManaged(language) != null;

        // The old language was let go before the new one failed.
        if (!isManaged && manager.Initialized && manager.GetDefaultLocalName() != CurrentLanguage)
            yield return I18NRoutineExecutor.Instance.Start(manager.SwitchLocalInRoutine(CurrentLanguage, null));
        if (manager.Initialized)
            manager.InitializeError = errorBefore;
        onComplete(isManaged);
    }

    private static void TakeOver(string language, string table)
    {
        CurrentLanguage = language;
        Global.CurrentLanguage = language;
        IsInitialized = true;
        TextParser.Parse(table, ref dictionary);
        ParseFonts();
        CreatEffectMap();
    }
}
