using System.Collections;
using Engine;
using Engine.Routines;
using Engine.Scene;
using glib;

// The road of a window from its id to its first render. Input is blocked from one end of it to the other.
public sealed partial class UIManagerNew
{
    public const int NoLevel = -1;

    private const float WatchdogSeconds = 5;

    private RoutineHandle? loadMaxTimeRoutine;
    private int _opensInProgress;

    // Counts logouts, so that an open can tell whether one has overtaken it.
    private int _session;

    public void OpenNormal(string winId, ParamDataBusFull? paramBus, Action<object?>? onWinOpen, Action<object?>? onWinClose) =>
        RoutineProxy.StartWithoutStop(OpenWin(PanelType.NORMAL, winId, onWinOpen, onWinClose, paramBus, NoLevel));

    /// <summary>The same as <see cref="OpenNormal"/>; scripts that want the main page frozen do that themselves.</summary>
    public void OpenNormalFreezeShowMain(
        string winId, ParamDataBusFull? paramBus, Action<object?>? onWinOpen, Action<object?>? onWinClose) =>
        OpenNormal(winId, paramBus, onWinOpen, onWinClose);

    public void OpenNeverClose(string winId, ParamDataBusFull? paramBus, Action<object?>? onWinOpen, Action<object?>? onWinClose) =>
        RoutineProxy.StartWithoutStop(OpenWin(PanelType.NEVERDESTROY, winId, onWinOpen, onWinClose, paramBus, NoLevel));

    public void OpenWinDisable(string winId, ParamDataBusFull? paramBus, Action<object?>? onWinOpen, Action<object?>? onWinClose) =>
        RoutineProxy.StartWithoutStop(OpenWin(PanelType.DISABLE, winId, onWinOpen, onWinClose, paramBus, NoLevel));

    /// <summary>
    /// A routine that opens the window, loading it unless it exists. A second open of one id opens the same object again.
    /// </summary>
    public IEnumerator OpenWin(
        PanelType panelType, string id, Action<object?>? onWinOpen, Action<object?>? onWinClose, ParamDataBusFull? openData, int level)
    {
        EventCenter.Invoke(EventNames.UIPanelBlock, true);
        _opensInProgress++;
        int session = _session;
        bool hasRendered = false;
        try
        {
            while (IsCreating(id) && LiveObject(id) == null)
                yield return null;
            if (session == _session && LiveObject(id) == null)
                yield return Load(panelType, id);
            if (session != _session || GetWinInstance(id) is not { } win)
                yield break;

            // Only a window that was made for this open has no id yet, and lies on top already.
            bool isShownAgain = win.ID != null;
            Attach(panelType, id, win, level);
            if (isShownAgain)
                BringUp(panelType, id, win);

            // Whoever hears of the change of the stack may close it.
            if (GetWinInstance(id) != win)
                yield break;

            // The manager still knows one that was only hidden.
            if (isShownAgain && !win.IsShown)
            {
                EndCreating(id);
                yield break;
            }

            Guarded.Run(() => Open(win, panelType, onWinClose, openData, level), win);
            if (isShownAgain && win.IsOpened)
                win.Owner.Active = true;
            Guarded.Run(onWinOpen, null, win);
            EndCreating(id);

            yield return null;
            win.OnFirstRender();
            hasRendered = true;
        }
        finally
        {
            if (--_opensInProgress == 0 && !hasRendered)
                EventCenter.Invoke(EventNames.UIPanelBlock, false);
        }
    }

    /// <summary>The watchdog of the latest load: lets the player try again, while that load goes on.</summary>
    public IEnumerator WaitSecondsClose(string? win, float s)
    {
        yield return Yielders.GetWaitForSeconds(s);
        isWinCreatingDict.Clear();
        GlobalScrollingTips.Instance.ShowTips("资源加载成功,请重试");
    }

    /// <summary>Called when a window that was opened with a level closes.</summary>
    [ForScripts]
    public void OnLevelPanelClose()
    {
    }

    /// <summary>The windows that are still loading will not open: they were meant for a player who has left.</summary>
    internal void AbandonOpens() => _session++;

    private void Attach(PanelType panelType, string id, UIWin win, int level)
    {
        isWinCreatingDict[id] = true;
        win.ID = id;
        win.LEVEL = level;
        if (panelType == PanelType.NEVERDESTROY)
        {
            Enlist(dontDestroyPanels, win);
        }
        else if (panelType == PanelType.TAB)
        {
            SwitchTabs(id);
            Enlist(tabThreePanels, win);
        }
    }

    private void BringUp(PanelType panelType, string id, UIWin win)
    {
        if (panelType == PanelType.TAB)
            currentMainPanel = id;

        bool comesUp = BringToFront(win);

        // Not earlier, or it would be placed above its own parts.
        win.IsShown = true;
        if (panelType is not (PanelType.NORMAL or PanelType.DISABLE))
            Pop(id);
        else if (comesUp && TopNormalPanel() != id)
            Push(id);
    }

    /// <summary>Answers false for an open page, which stays beneath the windows that lie on it.</summary>
    private bool BringToFront(UIWin win)
    {
        currentContentBeforeWin = CurrentShowPanel();
        if (win.IsOpened && (win.winType == WinType.Bottom || tabThreePanels.Contains(win)))
            return false;

        win.Get<CanvasLayout>()?.BringToFront();
        return true;
    }

    private IEnumerator Load(PanelType panelType, string id)
    {
        int session = _session;
        Forget(id);
        isWinCreatingDict[id] = true;
        RoutineProxy.Stop(loadMaxTimeRoutine);
        loadMaxTimeRoutine = RoutineProxy.StartWithoutStop(WaitSecondsClose(id, WatchdogSeconds));
        try
        {
            yield return GameAssets.Fetch<SceneObject>(id, request =>
            {
                if (session == _session)
                    TakeLoaded(panelType, id, request);
                else
                    request.Unload();
            });
        }
        finally
        {
            if (GetWinInstance(id) == null)
                EndCreating(id);
        }
    }

    private void TakeLoaded(PanelType panelType, string id, GameAssetRequest request)
    {
        // With its mark cleared, a slow window may have been asked for again, and that open may have come first.
        if (LiveObject(id) != null)
        {
            request.Unload();
        }
        else if (!string.IsNullOrEmpty(request.ErrorWhenLoadFromWeb))
        {
            isWinCreatingDict.Clear();
            request.Unload();
        }
        else if (request.asset is SceneObject template && template.Get<UIWin>() != null)
        {
            winAssetRequestDict[id] = request;
            Instantiate(panelType, id, template);
        }
        else
        {
            Debug.LogError($"UIManagerNew: {id} is no template with a window on its root");
            request.Unload();
        }
    }

    private void Instantiate(PanelType panelType, string id, SceneObject template)
    {
        currentContentBeforeWin = CurrentShowPanel();
        if (panelType == PanelType.TAB)
            currentMainPanel = id;
        else if (panelType != PanelType.NEVERDESTROY)
            Push(id);
        openedWinSceneObjectDict[id] = EngineObject.Copy(template);
    }

    private static void Enlist(List<UIWin> list, UIWin win)
    {
        list.RemoveAll(EngineObject.Missing);
        if (!list.Contains(win))
            list.Add(win);
    }

    private void SwitchTabs(string id)
    {
        foreach (UIWin tab in tabThreePanels.FindAll(tab => tab != null))
        {
            tab.Owner.Active = tab.ID == id;
            if (tab.ID != id)
                Guarded.Run(tab.OnFreeze, true, tab);
        }
    }

    private void Open(UIWin win, PanelType panelType, Action<object?>? onWinClose, ParamDataBusFull? openData, int level)
    {
        if (level == NoLevel)
            win.Open(panelType, onWinClose, openData);
        else
            win.OpenWithOther(panelType, onWinClose, openData, OnLevelPanelClose, null);
    }

    private void EndCreating(string id)
    {
        isWinCreatingDict.Remove(id);
        RoutineProxy.Stop(loadMaxTimeRoutine);
        loadMaxTimeRoutine = null;
    }
}
