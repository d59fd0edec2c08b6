/*
 * Passes window requests on to the manager and keeps no window state itself. The static methods
 * each open a window in one fixed mode, while OpenWin leaves the mode to the caller. A closing
 * window comes back through OnCloseWin, where its panel type decides whether and from which of the
 * manager's collections it is removed.
 */
using System.Collections;
using glib;

/// <summary>The short way to <see cref="UIManagerNew"/>. Windows report their closing through the one component of this class.</summary>
public sealed class UIManager : ComponentSingleton<UIManager>
{
    private static UIManagerNew Windows => UIManagerNew.Instance;

    public static void SetCurrentMainPanel(string? mainPanel) => Windows.SetCurrentMainPanel(mainPanel);

    public static string? GetCurrentShowPanel() => Windows.CurrentShowPanel();

    public static void OpenWinDirectly(string id, Action<object?>? onWinClose = null, ParamDataBusFull? data = null) =>
        Windows.OpenNormal(id, data, null, onWinClose);

    /// <summary>
    /// Takes the close callback before the open one, whereas OpenWin and the manager take them the
    /// other way round. Both have the same type, so a swap would compile unnoticed.
    /// </summary>
    public static void OpenWinDirectlyWithOpen(
        string id, Action<object?>? onWinClose, ParamDataBusFull? data, Action<object?>? onWinOpen) =>
        Windows.OpenNormal(id, data, onWinOpen, onWinClose);

    public static void OpenNeverCloseWinDirectly(string id, Action<object?>? onWinClose = null, ParamDataBusFull? data = null) =>
        Windows.OpenNeverClose(id, data, null, onWinClose);

    public static void OpenDisableWinDirectly(
        string id, Action<object?>? onWinClose = null, Action<object?>? onWinOpen = null, ParamDataBusFull? data = null) =>
        Windows.OpenWinDisable(id, data, onWinOpen, onWinClose);

    public static void OpenWinFreezeMainDirectly(string id, Action<object?>? onWinClose = null, ParamDataBusFull? data = null) =>
        Windows.OpenNormalFreezeShowMain(id, data, null, onWinClose);

    public static void CloseAllWinWithOutBottom() => Windows.CloseAllWin();

    /// <summary>Clears nothing: only <see cref="UIManagerNew.Clear"/> makes the manager forget its windows.</summary>
    public override void ClearDataAndStatus()
    {
    }

    /// <summary>
    /// Only hands back the manager's routine; the caller has to run it.
    /// </summary>
    public IEnumerator OpenWin(
        PanelType panelType, string id, Action<object?>? onWinOpen, Action<object?>? onWinClose, ParamDataBusFull? openData) =>
        Windows.OpenWin(panelType, id, onWinOpen, onWinClose, openData, UIManagerNew.NoLevel);

    public void UpdateLastModelWin() => Windows.UpdateModelToLast();

    public UIWin? GetWinInstance(string? id) => Windows.GetWinInstance(id);

    public bool IsWinOpened(string? id) => Windows.IsWinOpened(id);

    public bool IsCurrentShowMainFreeze() => Windows.IsCurrentShowMainFreeze();

    /// <summary>
    /// Goes through the window's own Close, which gets the message; an id without an instance is
    /// ignored.
    /// </summary>
    public void CloseWin(string? id, object? msg = null) => GetWinInstance(id)?.Close(msg);

    public void CleanWinCache(PanelType panelType, UIWin? win)
    {
        // NEVERDESTROY matches no case, so such a window stays with the manager.
        if (panelType == PanelType.TAB)
            Windows.RemoveTabWin(win);
        else if (panelType == PanelType.NORMAL)
            Windows.RemoveNormalWin(win);
        else if (panelType == PanelType.DISABLE)
            Windows.RemoveDontDestroyedNormalWin(win);
    }

    public void CleanWinCacheImmeadity(UIWin? win) => Windows.RemoveDontDestroyImeadityWin(win);

    /// <summary>
    /// A DISABLE window is left in place on closing, so that the next open can find it again;
    /// dropping it takes a direct call to CleanWinCache or CleanWinCacheImmeadity.
    /// </summary>
    public void OnCloseWin(PanelType panelType, UIWin? win)
    {
        if (win == null)
            Log.Error("当前要移除的界面不存在！！！");
        else if (panelType != PanelType.DISABLE)
            CleanWinCache(panelType, win);
    }
}
