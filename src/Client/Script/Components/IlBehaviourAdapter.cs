using System.Collections;
using Engine;
using Engine.UI;
using glib;

/// <summary>
/// Lets a plain script class drive an object of a template. It creates the class that the template names, fills its fields from the
/// template's named references, and at the end empties them, so that nothing of a closed screen stays reachable through the script.
/// </summary>
[EditorOnlyClass]
public sealed class IlBehaviourAdapter : ScriptHost
{
    private const int ClearButtons = 1;
    private const int ClearCollections = 2;

    [Authored]
    private string? _hvmBehaviourClass;

    [Authored]
    private SerializableDictionary? _refDictionary = new();

    [Authored]
    private int _gcFlag = ClearButtons | ClearCollections;

    private bool _inited;
    private List<object?>? _clearOnDestroyList;
    private List<Button>? _clearListenerOnDestroyButtonList;

    /// <summary>The full name of the script class.</summary>
    public string? BehaviourClass
    {
        get => _hvmBehaviourClass;
        set => _hvmBehaviourClass = value;
    }

    /// <summary>Null once the script object has been torn down.</summary>
    public SerializableDictionary? RefDic => _refDictionary;

    public override void Created()
    {
        Init();
        base.Created();
    }

    public override void Destroying()
    {
        if (ILInstance is not { } script)
            return;

        try
        {
            base.Destroying();
        }
        finally
        {
            TearDown(script);
        }
    }

    /// <summary>A script that was never shown hears of no end either, but must not keep anything.</summary>
    public override void Discarded()
    {
        if (ILInstance is { } script)
            TearDown(script);
    }

    /// <summary>Creates the script object, once. May be called before the scene object has ever been active.</summary>
    public void Init()
    {
        if (_inited)
            return;

        _inited = true;
        AppDomain = G.HvmManager.IlDomain;
        if (AppDomain?.FindType(_hvmBehaviourClass) is not { } type)
        {
            if (!string.IsNullOrEmpty(_hvmBehaviourClass))
                GameConsole.Warning($"{Name} names the script class {_hvmBehaviourClass}, which no loaded module has.", this);
            return;
        }

        ILInstance = AppDomain.Instantiate(type);
        AppDomain.SetUserData(ILInstance, this);
        foreach (SerializableDictionary.DictionaryItemEntry entry in _refDictionary?.entries ?? [])
            (entry.v as IlBehaviourAdapter)?.Init();
        ScriptFields.Fill(AppDomain, ILInstance, Owner, _refDictionary);
    }

    public void WatchCollectionOnDestroy(object? collection) => (_clearOnDestroyList ??= ListPool<object?>.Get()).Add(collection);

    public void WatchButtonClearListenerOnDestroy(Button? button)
    {
        if (button != null)
            (_clearListenerOnDestroyButtonList ??= ListPool<Button>.Get()).Add(button);
    }

    /// <summary>Chooses what happens at the end to the buttons and collections in the script's fields. Both are on at first.</summary>
    public void SetGcFlag(bool autoClearButtonListener, bool autoClearListAndDictionary) =>
        _gcFlag = (autoClearButtonListener ? ClearButtons : 0) | (autoClearListAndDictionary ? ClearCollections : 0);

    public void CallInstanceMethod0(string methodName) => Call(methodName);

    public void CallInstanceMethodBool1(string methodName, bool value) => Call(methodName, value);

    public void CallInstanceMethodString1(string methodName, string? value) => Call(methodName, [value]);

    /// <summary>Like the other delayed calls, it is dropped when the scene object is deactivated or destroyed.</summary>
    public void DelayCallIlMethod(float seconds, string methodName) => RunRoutine(CallAfterSeconds(seconds, methodName));

    public void NextFrameCall(string methodName) => NextXFrameCall(1, methodName);

    public void NextXFrameCall(int frameCount, string methodName) => RunRoutine(CallAfterFrames(frameCount, methodName));

    private IEnumerator CallAfterSeconds(float seconds, string methodName)
    {
        yield return Yielders.GetWaitForSeconds(seconds);
        CallByName(methodName);
    }

    private IEnumerator CallAfterFrames(int frameCount, string methodName)
    {
        for (int frame = 0; frame < frameCount; frame++)
            yield return null;
        CallByName(methodName);
    }

    internal void CallByName(string methodName)
    {
        if (ILInstance != null && AppDomain?.FindMethod(ILInstance.GetType(), methodName) is { } method)
            AppDomain.Invoke(method, ILInstance);
    }

    private void TearDown(object script)
    {
        Drain(ref _clearOnDestroyList, ScriptFields.ClearCollection);
        Drain(ref _clearListenerOnDestroyButtonList, button => button.Clicked.RemoveAll());
        if (AppDomain != null)
        {
            ScriptFields.Empty(AppDomain, script, (_gcFlag & ClearButtons) != 0, (_gcFlag & ClearCollections) != 0);
            AppDomain.SetUserData(script, null);
        }

        _refDictionary?.Destroy();
        _refDictionary = null;
        _hvmBehaviourClass = null;
        ILInstance = null;
        AppDomain = null;
    }

    private static void Drain<T>(ref List<T>? watched, Action<T> clear)
    {
        if (watched == null)
            return;

        watched.ForEach(clear);
        ListPool<T>.Release(watched);
        watched = null;
    }
}
