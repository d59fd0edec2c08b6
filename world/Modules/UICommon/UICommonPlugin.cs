/// <summary>What holds on every screen: the input block, the back key, and what the player is told when the link is in trouble.</summary>
public sealed class UICommonPlugin
{
    public const string QuitWindow = "Embed/UICommon/UIQuit";

    /// <summary>What lies on top while the next window is on its way. Neither a click nor the back key reaches it any more.</summary>
    private static string? _aboutToBeCovered;

    public void __Init()
    {
        QualitySettings.Restore();
        RichTextSprites.Supply();
        Global.assets.LoadScreenAssets();
        GlobalScrollingTips.Instance.Initialize();
        if (Debug.isDebugBuild)
            GameDebuger.GetInstance().GetOrAdd<TesterKey>();

        EventCenter.AddListener(EventNames.UIPanelBlock, blocked => OnBlockChanged(blocked is true));
        EventCenter.AddListener(EventNames.OnGameQuitBtnClick, _ => GoBack());
        EventCenter.AddListener(EventNames.NetworkBuzyStateChanged, OnLinkStateChanged);
        EventCenter.AddListener(EventNames.LoginSuccess, _ => ReconnectWindow.Show(false));
        EventCenter.AddListener(EventNames.OnDupLoginKickOutNotify, _ => EndSession("Link.OtherDevice"));
        EventCenter.AddListener(
            EventNames.OnBeKickOutNotify, push => EndSession("Link.KickedOut", (push as BeKickOutNotify)?.AdditionalMessage));
        EventCenter.AddListener(
            EventNames.OnServerWillShutdownNotify,
            push => EndSession("Link.ShutDown", (push as ServerWillShutdownNotify)?.AdditionalMessage));
    }

    private static bool IsPlaying => Global.gameStatus == GameStatus.Playing;

    /// <summary>Tells why the game cannot go on, and logs out when the player has read it.</summary>
    public static void EndSession(string reasonKey, string? detail = null)
    {
        // A farewell may cross the player's own logout.
        if (G.GlobalDataSystem.Get(GNetworkManager.LastLoginKey) == null)
            return;

        ReconnectWindow.Show(false);
        string reason = $"{Language.GetText(reasonKey)}\n{detail}".Trim();
        Dialog.Tell("Link.Ended", reason, () => EventCenter.Invoke(EventNames.Logout), Dialog.FarewellId);
    }

    /// <summary>A link that is back carries no request before the login that follows, so only that closes the window.</summary>
    private static void OnLinkStateChanged(object? isReconnecting)
    {
        if (isReconnecting is true && IsPlaying)
            ReconnectWindow.Show(true);
    }

    private static void OnBlockChanged(bool isBlocked)
    {
        _aboutToBeCovered = isBlocked ? UIManagerNew.Instance.TopNormalPanel() : null;
        Global.canvas?.SetInteractable(!isBlocked);
    }

    private static void GoBack()
    {
        UIManagerNew windows = UIManagerNew.Instance;
        string? topId = windows.TopNormalPanel();
        if (topId != null && topId == _aboutToBeCovered)
            return;

        UIWin? top = windows.GetWinInstance(topId);
        if (top?.Get<IlBehaviourAdapter>()?.ILInstance is IBackKeyHandler screen)
            screen.OnBackKey();
        else if (top is { winType: not WinType.Bottom, ID: not WinID.UILobbyMain })
            top.Close();
        else if (IsPlaying)
            UIManager.OpenWinDirectly(QuitWindow);
    }
}
