using System.Collections;
using Engine.Platform;
using Engine.Routines;

/// <summary>The page between the update and the lobby: the choice of server, account and language, and the way in.</summary>
public sealed class LoginPage
{
    public const string VersionWindow = "Assets/LoginInfoWindow/UIVersionDoesNotFulfil";

    private const string Music = "BG_Games_Loop01.mp3";
    private const string ServerKey = "Login.Server";
    private const string LobbyPlugin = "Lobby";

    private static readonly Color Unknown = Color.FromRgb(0x7F90AC), Open = Color.FromRgb(0x8EDDB9), Closed = Color.FromRgb(0xD2452F);

    public SceneObject sceneObject = null!;

    /// <summary>Adopts the scenery that the logo gate has loaded.</summary>
    public SceneObject background = null!;

    /// <summary>Takes no input while a login is under way.</summary>
    public CanvasGroup controls = null!;

    public Dropdown serverChoice = null!;
    public Image serverLight = null!;
    public Button enter = null!;
    public SceneObject waiting = null!;
    public Text version = null!;
    public Text accountName = null!;
    public Button account = null!;
    public Button notice = null!;
    public Button settings = null!;

    private SERVER_CONF[] _servers = [];
    private RoutineHandle? _visit;

    private static bool IsClientTooOld => G.HvmManager.IlDomain!.HasMisfit;

    private SERVER_CONF Server => _servers[serverChoice.Index];

    public void OnCreate()
    {
        _servers = G.ConfDataSystem.GetConfList(nameof(SERVER_CONF)) is { Count: > 0 } rows
            ? [.. rows.Cast<SERVER_CONF>()]
            : [new SERVER_CONF { Name = "Velquin" }];
        serverChoice.Options = [.. _servers.Select(server => $"{server.Num} {server.Name}")];
        serverChoice.Index = Math.Max(0, Array.FindIndex(_servers, server => server.Id == Preferences.Get(ServerKey, 0)));
        serverChoice.Changed.Add(_ => Visit(LookAtServer()));
        version.Content = "v " + Global.version;
        account.Owner.Active = Account.MayBeNamed;
        ShowAccount();

        enter.Clicked.Add(Enter);
        account.Clicked.Add(() => UIManager.OpenWinDirectly(AccountWindow.Id, _ => ShowAccount()));
        notice.Clicked.Add(ShowNotice);
        settings.Clicked.Add(() => UIManager.OpenWinDirectly(SettingsWindow.Id));
    }

    public void OnOpen(ParamDataBusFull? data)
    {
        G.GlobalEventBridge.Invoke(EventNames.UpdateLoginSpine, background);
        G.GlobalEventBridge.Invoke(EventNames.StartFadeSplashImg);
        BgMusicUtils.FadeInOutMusic(Music);
        Visit(LookAtServer());

        // The update screen tells of refused scripts too, but only until the game has loaded.
        if (IsClientTooOld)
            Dialog.Tell("Version.Title", Language.GetText("Version.Message"));
        else if (G.VersionSystem.ScriptsRefused)
            Dialog.Tell("Update.Title", Language.GetText("Update.ScriptsRefused"));
    }

    public void OnEnabled() => EventCenter.AddListener(EventNames.Logout, TurnBack);

    public void OnDisabled() => EventCenter.RemoveListener(EventNames.Logout, TurnBack);

    private static void ShowNotice() => Dialog.Tell(
        "Login.Notice",
        G.S.DataSystem.Get(DataSystemKeys.AnnouncePbData) is AnnouncePbData news
            ? $"{news.Title}\n{news.Desc}"
            : Language.GetText("Login.NoNotice"));

    private static void StartLocalisation()
    {
        if (I18NManager.Instance is { Initialized: false, Initializing: false } manager)
            manager.InitializeByJson(JsonUtils.ToArray(JsonUtils.Parse(GameUpdateChecker.Instance.GetI18NConfStr())));
    }

    private void ShowAccount() => accountName.Content = Account.Name;

    private void Enter() => Account.PrepareLogin(request => Visit(LogIn(request)));

    private void Visit(IEnumerator routine)
    {
        RoutineProxy.Stop(_visit);
        ServerVisit.Leave();
        _visit = ILBAUtils.ILBA_StartRoutineOnTarget(this, routine);
    }

    /// <summary>A session that ends on the way in must not go on to open a lobby.</summary>
    private void TurnBack(object? _) => RoutineProxy.Stop(_visit);

    private void SetBusy(bool busy) => (controls.TakesPointers, waiting.Active) = (!busy, busy);

    /// <summary>Lights the server's lamp and fetches its announcement. The link is not kept: nobody is logged in to restore it.</summary>
    private IEnumerator LookAtServer()
    {
        serverLight.Color = Unknown;
        yield return CheckVersion(new ServerVisit(Server));
        ServerVisit.Leave();
    }

    private IEnumerator CheckVersion(ServerVisit visit)
    {
        yield return visit.CheckVersion();
        serverLight.Color = visit.IsReached && GameUpdateChecker.Instance.CanEnterGame() ? Open : Closed;
        if (visit.IsReached)
            StartLocalisation();
    }

    private IEnumerator LogIn(LoginReq request)
    {
        SetBusy(true);
        Preferences.Set(ServerKey, (int)Server.Id);
        var visit = new ServerVisit(Server);
        yield return CheckVersion(visit);

        // This window asks the server for the store's address, so the link stays.
        if (visit.IsReached && !GameUpdateChecker.Instance.IsVersionFulfil())
        {
            GiveUp();
            UIManager.OpenWinDirectly(VersionWindow, _ => ServerVisit.Leave());
            yield break;
        }

        if (visit.IsReached && GameUpdateChecker.Instance.CanEnterGame())
            yield return visit.LogIn(request);
        if (visit.Answer is { Ret: 0 })
            yield return EnterLobby();
        else
            Explain(visit);
    }

    private void GiveUp()
    {
        SetBusy(false);
        LoginPlatformManager.Instance.CurrentLoginPlatform?.PostProcessLoginFail();
    }

    private void Explain(ServerVisit visit)
    {
        ServerVisit.Leave();
        GiveUp();
        if (visit.Answer is { } refusal)
            Dialog.Tell("Login.Refused", ErrorCodeHelper.FormatErrorMessage(refusal.Ret));
        else if (visit.IsReached && GameUpdateChecker.Instance.IsServerMaintain())
            UIManager.OpenWinDirectly(WinID.ServerMaintaining);
        else
            UIManager.OpenWinDirectlyWithOpen(WinID.InitConnectFailed, null, null, _ => OfferRetry());
    }

    private void OfferRetry() =>
        (UIManagerNew.Instance.GetWinInstance(WinID.InitConnectFailed) as UIInitConnectFailed)?._buttonRetry?.Clicked.Add(Enter);

    private IEnumerator EnterLobby()
    {
        GameLoadingControll clouds = GameLoadingControll.Instance;
        clouds.Show(null);
        yield return G.PluginSystem.LoadPlugin(LobbyPlugin);

        // This page stays until the next is known to be there.
        GameAssetRequest lobby = GameAssets.LoadAsync<SceneObject>(WinID.UILobbyMain);
        yield return lobby;

        // They have opened by themselves if that took long.
        if (clouds.lastLoadingState is GameLoadingControll.LoadingState.Disappear or GameLoadingControll.LoadingState.None)
            clouds.Show(null);
        while (clouds.lastLoadingState == GameLoadingControll.LoadingState.Appear)
            yield return null;

        if (!G.PluginSystem.HasPluginStarted(LobbyPlugin) || lobby.asset == null)
        {
            lobby.Unload();
            G.PluginSystem.UnloadPlugin(LobbyPlugin);
            clouds.Hidden();
            UICommonPlugin.EndSession(IsClientTooOld ? "Version.Message" : "Login.NoLobby");
            yield break;
        }

        // Either may be open still, when an outside account service has taken its time. It would lie over the lobby.
        foreach (string window in (string[])[SettingsWindow.Id, AccountWindow.Id])
        {
            if (UIManagerNew.Instance.IsWinOpened(window))
                UIManager.Instance?.CloseWin(window);
        }
        G.GlobalEventBridge.Invoke(EventNames.DisposeLoginSpine);
        sceneObject.Get<UIWin>()!.Close(null);
        EventCenter.Invoke(EventNames.GameStart);

        // It opens the clouds itself when there is something to see.
        UIManager.OpenWinDirectly(WinID.UILobbyMain);
        lobby.Unload();
    }
}
