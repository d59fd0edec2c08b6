using System.Collections;
using Engine;
using Engine.Scene;
using glib;
using Pbdef;
using Protocol;

/// <summary>The one way to show the player a short message. The server's system messages come here too.</summary>
public sealed class GlobalScrollingTips : Singleton<GlobalScrollingTips>
{
    private bool _initialized;
    private UIGlobalScrollingTips? _instance;

    /// <summary>Loads the bar, once after the start.</summary>
    [ForScripts]
    public void Initialize()
    {
        if (_initialized)
            return;

        _initialized = true;
        RoutineProxy.StartWithoutStop(LoadDefaultTips(WinID.UIGlobalScrollingTips));

        // The link takes no listeners before it exists, and drops them at logout.
        ListenToServer(null);
        EventCenter.AddListener(EventNames.LoginSuccess, ListenToServer);
    }

    public IEnumerator LoadDefaultTips(string path) =>
        ObjectUtils.LoadGameAssetsEnumerator(path, (_, bar) => _instance = bar?.Get<UIGlobalScrollingTips>() ?? _instance);

    /// <summary>The message is dropped until the bar has loaded.</summary>
    public void ShowTips(string? message)
    {
        if (_instance != null)
            _instance.ShowTips(message);
    }

    private void ListenToServer(object? loginAnswer) =>
        G.S.CommunicationSystem.AddMsgListener((uint)CmdId.CSystemMessageNotify, OnSystemMessageNotify);

    private void OnSystemMessageNotify(IMessage? message)
    {
        if (message is not SystemMessageNotify notify)
            return;

        GameConsole.Info(notify.Message);
        ShowTips(notify.Message);
    }
}
