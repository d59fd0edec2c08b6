using Engine;
using Engine.Scene;

/// <summary>
/// The window manager: knows which windows exist and which lies on top. A window's id is the asset path of its template.
/// An entry may outlive its object, as after a scene change; a destroyed object counts as absent.
/// </summary>
public sealed partial class UIManagerNew : Singleton<UIManagerNew>
{
    private const int MostStackChangesInARow = 100;

    /// <summary>What was on show just before the latest window was made; that window's <see cref="CanvasLayout"/> takes it.</summary>
    public string? currentContentBeforeWin;

    private readonly Dictionary<string, GameAssetRequest> winAssetRequestDict = [];
    private readonly Dictionary<string, bool> isWinCreatingDict = [];
    private readonly Dictionary<string, SceneObject> openedWinSceneObjectDict = [];
    private readonly List<UIWin> tabThreePanels = [];
    private readonly List<UIWin> dontDestroyPanels = [];

    // The stack; its last id is the top.
    private readonly List<string> normalPanels = [];
    private string? currentMainPanel;
    private int _untoldStackChanges;

    /// <summary>Also true while the window loads. Never true for an open <see cref="PanelType.NEVERDESTROY"/> window.</summary>
    public bool IsWinOpened(string? id) => id != null && (
        IsCreating(id)
        || (normalPanels.Contains(id) && GetWinInstance(id) is { IsOpened: true })
        || tabThreePanels.Exists(tab => tab != null && tab.ID == id && tab.IsOpened));

    public UIWin? GetWinInstance(string? id) => LiveObject(id)?.Get<UIWin>();

    /// <summary>The top of the stack, or else the main page.</summary>
    public string? CurrentShowPanel() => TopNormalPanel() ?? currentMainPanel;

    public string? TopNormalPanel() => normalPanels.LastOrDefault();

    /// <summary>What would be on show once those windows were gone.</summary>
    public string? GetNextWillShowPanel(params string?[]? wins) =>
        normalPanels.FindLast(id => wins?.Contains(id) != true) is { Length: > 0 } next ? next : currentMainPanel;

    public UIWin? GetTopTransparentHaveCloseWin() => Topmost(win => win.modalType == ModalType.TransparentHaveClose);

    /// <summary>Speaks of the main page that was loaded last, whichever is on show.</summary>
    public bool IsCurrentShowMainFreeze() => tabThreePanels is [.., var last] && last != null && last.IsFreeze;

    public void SetCurrentMainPanel(string? mainPanel) => currentMainPanel = mainPanel;

    /// <summary>Closes the stack from the bottom up, except <see cref="WinType.Bottom"/> windows.</summary>
    public void CloseAllWin()
    {
        if (normalPanels.Count == 0)
            return;

        foreach (string id in normalPanels.ToArray())
        {
            if (GetWinInstance(id) is { winType: not WinType.Bottom } win)
                win.Close(null);
        }

        AnnounceStack();
    }

    /// <summary>Moves the backdrop behind the topmost modal window of the stack.</summary>
    public void UpdateModelToLast()
    {
        ModelSpriteMgr.Instance?.ResetModelObj();
        ModelSpriteMgr.Instance?.UpdateModelSprite(Topmost(win => win.modalType != ModalType.NoneType && win.IsOpened));
    }

    public void RemoveTabWin(UIWin? uiWin)
    {
        RemoveDontDestroyImeadityWin(uiWin);
        tabThreePanels.RemoveAll(tab => ReferenceEquals(tab, uiWin));
    }

    public void RemoveNormalWin(UIWin? uiWin)
    {
        RemoveDontDestroyImeadityWin(uiWin);
        RemoveDontDestroyedNormalWin(uiWin);
    }

    /// <summary>Takes the window off the stack, but remembers its object.</summary>
    public void RemoveDontDestroyedNormalWin(UIWin? uiWin)
    {
        if (IdHeldBy(uiWin) is { } id)
            Pop(id);
    }

    /// <summary>
    /// Forgets the window's object and releases its template, but leaves the stack alone. A window that outlives its close keeps the
    /// template: a script may show it again.
    /// </summary>
    public void RemoveDontDestroyImeadityWin(UIWin? uiWin)
    {
        if (IdHeldBy(uiWin) is not { } id)
            return;

        isWinCreatingDict.Remove(id);
        if (uiWin is { OutlivesClose: true } && winAssetRequestDict.Remove(id, out GameAssetRequest? request))
            uiWin.Template = request;
        Forget(id);
    }

    /// <summary>
    /// Forgets every window and destroys those that never close. The others stay on the screen, and so keep their templates.
    /// </summary>
    public void Clear()
    {
        foreach ((string id, GameAssetRequest request) in winAssetRequestDict)
        {
            if (GetWinInstance(id) is { } win)
                win.Template = request;
            else
                request.Unload();
        }

        winAssetRequestDict.Clear();
        isWinCreatingDict.Clear();
        openedWinSceneObjectDict.Clear();
        tabThreePanels.Clear();
        normalPanels.Clear();
        dontDestroyPanels.FindAll(win => win != null).ForEach(win => win.DestroyImmeadity());
        dontDestroyPanels.Clear();
    }

    /// <summary>A listener may open and close windows itself; that is told when all have heard of the first change.</summary>
    private void AnnounceStack()
    {
        if (_untoldStackChanges++ > 0)
            return;

        try
        {
            for (int told = 0; _untoldStackChanges > 0 && told < MostStackChangesInARow; told++)
            {
                EventCenter.Invoke(EventNames.CurrentShowPanelChanged);
                _untoldStackChanges--;
            }

            if (_untoldStackChanges > 0)
                Debug.LogError("UIManagerNew: each change of the stack makes a listener change it again, so the rest is not told");
        }
        finally
        {
            _untoldStackChanges = 0;
        }
    }

    private bool IsCreating(string id) => isWinCreatingDict.GetValueOrDefault(id);

    private SceneObject? LiveObject(string? id) =>
        id is null ? null : openedWinSceneObjectDict.GetValueOrDefault(id).OrNull();

    /// <summary>Null once a newer window has the id: one that closes a second time must not unregister its successor.</summary>
    private string? IdHeldBy(UIWin? win)
    {
        if (win == null || win.ID is not { } id)
            return null;

        bool hasSuccessor = LiveObject(id) is { } live ? live != win.Owner : IsCreating(id);
        return hasSuccessor ? null : id;
    }

    private UIWin? Topmost(Func<UIWin, bool> fits) => normalPanels.Select(GetWinInstance).LastOrDefault(win => win != null && fits(win));

    /// <summary>An id stands on the stack once: an older entry is of a window that is gone, or that comes up from there.</summary>
    private void Push(string id)
    {
        normalPanels.Remove(id);
        normalPanels.Add(id);
        AnnounceStack();
    }

    private void Pop(string id)
    {
        if (normalPanels.Remove(id))
            AnnounceStack();
    }

    private void Forget(string id)
    {
        openedWinSceneObjectDict.Remove(id);
        if (winAssetRequestDict.Remove(id, out GameAssetRequest? request))
            request.Unload();
    }
}
