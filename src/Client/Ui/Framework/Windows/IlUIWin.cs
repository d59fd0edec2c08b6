using System.Collections;
using System.Globalization;
using Engine;
using Engine.Scene;
using glib;

/// <summary>
/// A window written in a script module. It passes its hooks on to the script object of the <see cref="IlBehaviourAdapter"/> beside it,
/// as far as that has the methods OnOpen(data), Freeze(isFreeze), OnFirstRender() and OnBlockComplete().
/// </summary>
public class IlUIWin : UIWin
{
    /// <summary>Script methods to call some seconds after each first render, as in "0.5:Show;2:Hide".</summary>
    [Authored]
    internal string? _delayedCallScript;

    private IlBehaviourAdapter? _ilBehaviourAdapter;

    public override void Destroying()
    {
        base.Destroying();
        _ilBehaviourAdapter = null;
        _delayedCallScript = null;
    }

    public override void OnAwake()
    {
        base.OnAwake();
        _ilBehaviourAdapter = this.Get<IlBehaviourAdapter>();
    }

    public override void OnOpen(ParamDataBusFull? data)
    {
        base.OnOpen(data);
        Forward(script => script.Call("OnOpen", [data]));
    }

    public override void OnFreeze(bool isFreeze)
    {
        base.OnFreeze(isFreeze);
        Forward(script => script.Call("Freeze", isFreeze));
    }

    public override void OnFirstRender()
    {
        base.OnFirstRender();
        Forward(script => script.CallByName("OnFirstRender"));
        foreach (string entry in _delayedCallScript?.Split(';') ?? [])
        {
            if (entry.Split(':') is [var time, var method] && float.TryParse(time, CultureInfo.InvariantCulture, out float seconds))
                DelayCallIlMethod(seconds, method);
        }
    }

    public override void OnBlockComplete()
    {
        base.OnBlockComplete();
        Forward(script => script.CallByName("OnBlockComplete"));
    }

    /// <summary>The call is dropped when the window is deactivated or destroyed.</summary>
    public void DelayCallIlMethod(float time, string methodName)
    {
        if (Utils.IsComponentAliveAndActive(this))
            RunRoutine(DelayCallIlMethodInRoutine(time, methodName));
    }

    private IEnumerator DelayCallIlMethodInRoutine(float time, string methodName)
    {
        yield return Yielders.GetWaitForSeconds(time);
        Forward(script => script.CallByName(methodName));
    }

    /// <summary>A script that fails must not leave its window half opened or half closed.</summary>
    private void Forward(Action<IlBehaviourAdapter> call)
    {
        if (_ilBehaviourAdapter != null)
            Guarded.Run(call, _ilBehaviourAdapter, this);
    }
}
