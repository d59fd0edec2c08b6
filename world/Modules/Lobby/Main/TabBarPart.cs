using Engine.Tweening;

/// <summary>
/// The tabs in the lobby's foot. One is chosen at a time: the ferry, which is the lobby itself, or one whose window lies over it.
/// They follow the stack of windows, so it does not matter who opens or closes a tab's window.
/// </summary>
public sealed class TabBarPart : Part
{
    private const float FadeSeconds = 0.18f;

    public required CanvasGroup whole;
    public required Button ferry;

    /// <summary>Dims the lobby below the tabs while a tab's window is open. A click on it leads back.</summary>
    public required CanvasGroup backdrop;
    public required SceneObject blur, purse;

    private LobbyEntry[] _tabs = [];

    // The id of the chosen tab's window; null at the ferry.
    private string? _page;

    public void OnCreate()
    {
        _tabs = sceneObject.Transform.GetAllBelow<LobbyEntry>().Where(tab => tab.module == "").ToArray();
        foreach (Button back in (Button[])[ferry, backdrop.Get<Button>()!])
            back.Clicked.Add(() => Choose(null));
    }

    public void OnEnabled() => EventCenter.AddListener(EventNames.CurrentShowPanelChanged, OnStackChanged);

    public void OnDisabled() => EventCenter.RemoveListener(EventNames.CurrentShowPanelChanged, OnStackChanged);

    public void FollowWindows()
    {
        string? top = UIManager.GetCurrentShowPanel();
        if (top == WinID.UILobbyMain)
        {
            Choose(null);

            // A window that was closed in its first frame has never been chosen, but the picture for it has been taken.
            if (backdrop.Alpha == 0)
                blur.Active = false;
        }
        else if (IsTab(top))
        {
            Choose(top);
        }
    }

    private void OnStackChanged(object? unused)
    {
        string? top = UIManager.GetCurrentShowPanel();

        // Notices and chat have links to the tabs' windows, which take over the picture of the lobby. In that no tab may be lit.
        if (top is WinID.UILobbyMain or LobbyModule.NoticesId or LobbyModule.ChatId || IsTab(top))
            LightTab(top);

        // The blur takes its picture at the end of this frame, in which the new window is still unseen.
        if (IsTab(top))
            blur.Active = true;

        // Only where the stack comes to rest counts: within a frame one window may give way to another.
        ILBAUtils.ILBA_NextFrameCall(this, nameof(FollowWindows));
    }

    private bool IsTab(string? window) => _tabs.Any(tab => tab.window == window);

    private void Choose(string? page)
    {
        if (page == _page)
            return;

        string? left = _page;
        _page = page;
        if (UIManagerNew.Instance.GetWinInstance(left) is { IsOpened: true } window)
            window.Close();

        Tween.KillAllOn(backdrop);

        // At the end of a way out the next tab's window may just have come.
        backdrop.TweenAlpha(page == null ? 0 : 1, FadeSeconds).Smooth()
            .OnComplete(() => blur.Active = page != null || IsTab(UIManager.GetCurrentShowPanel()));
        backdrop.TakesPointers = page != null;

        // The heroes' window leaves no room for tabs and purse. It has a way back of its own, and tells the amounts itself.
        bool hasRoom = page != LobbyModule.HeroesId;
        purse.Active = hasRoom;
        whole.Alpha = hasRoom ? 1 : 0;
        whole.TakesPointers = hasRoom;
    }

    private void LightTab(string? window)
    {
        Light(ferry, window == WinID.UILobbyMain);
        foreach (LobbyEntry tab in _tabs)
            Light(tab, tab.window == window);

        static void Light(Component tab, bool isChosen) => tab.Transform.FindChild("Chosen")!.Owner.Active = isChosen;
    }
}
