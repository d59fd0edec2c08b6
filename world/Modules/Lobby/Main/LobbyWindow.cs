/*
 * Runs the lobby's screen from its opening on and turns events from elsewhere into tips and
 * marquee text. OnOpen starts the music, connects the chat and hides the loading screen once the
 * window has loaded. While the window is enabled, its listeners reconnect the chat after a login,
 * announce gains, levels and news, and move the marquee as the panel on show changes. Refresh
 * draws the stage's name and scenery from the player's level and passes the number of usable items
 * to the backpack's hint.
 */
using System.Collections;

/// <summary>The lobby, which stays below all other windows: it names the stage, and keeps the music on and the chat connected.</summary>
public sealed class LobbyWindow : ScreenWindow
{
    internal const string Music = "BG_Home_Loop01.ogg";

    /// <summary>
    /// Where the marquee runs: below the stage's name, above an open window, there but clear of the lit purse, or below the head of another
    /// screen.
    /// </summary>
    private static readonly Vector2 BelowName = new(0, -112), OverWindow = new(0, -24);
    private static readonly Vector2 BesidePurse = new(-130, -37), BelowHead = new(0, -156);

    public required RegionPart scenery;
    public required Text stageName;
    public required UINewMsgHintListener backpackHint;
    public required HorseracelampManager marquee;

    protected override string[] Keys => [UserDataKey.campaign_Id, UserDataKey.serverItemPackage];

    protected override bool IsLoading => scenery.IsLoading;

    public void OnOpen(ParamDataBusFull? data)
    {
        // Refresh files its count under this same key; with different keys the hint would not find
        // it.
        backpackHint.SetCustomKeyAndAddListener(LobbyModule.BackpackId);
        backpackHint.ActiveInspection();
        BgMusicUtils.FadeInOutMusic(Music);
        ChatLog.Current.Connect();
        // The listener hears only changes of the panel, so the first place is set by hand.
        PlaceMarquee(null);
        ILBAUtils.ILBA_StartRoutineOnTarget(this, OpenClouds());
    }

    public override void OnEnabled()
    {
        base.OnEnabled();
        EventCenter.AddListener(EventNames.LoginSuccess, OnLoggedInAgain);
        EventCenter.AddListener(PlayerPushes.Received, TellGains);
        EventCenter.AddListener(ChatLog.NewsArrived, TellNews);
        EventCenter.AddListener(EventNames.CurrentShowPanelChanged, PlaceMarquee);
        G.S.DataSystem.AddDataChangeListener(UserDataKey.CurrentLevelChangeMsg, TellLevel);
    }

    /// <summary>
    /// Mirrors OnEnabled line by line. A listener that is added there needs its removal here, or it
    /// would go on being called while the window is disabled.
    /// </summary>
    public override void OnDisabled()
    {
        base.OnDisabled();
        EventCenter.RemoveListener(EventNames.LoginSuccess, OnLoggedInAgain);
        EventCenter.RemoveListener(PlayerPushes.Received, TellGains);
        EventCenter.RemoveListener(ChatLog.NewsArrived, TellNews);
        EventCenter.RemoveListener(EventNames.CurrentShowPanelChanged, PlaceMarquee);
        G.S.DataSystem.RemoveDataChangeListener(UserDataKey.CurrentLevelChangeMsg, TellLevel);
    }

    protected override void Refresh()
    {
        // Without a level a blank row stands in, so that the name and the scenery still have a
        // chapter id to work with.
        LEVEL_CONF level = Road.Level ?? new();
        stageName.Content = $"{Localized.Of(TableRow.Get<CHAPTER_CONF>(level.ChapterId).Name)} {Localized.Number(level)}";
        scenery.Show(level.ChapterId);

        // Counts entries, not amounts: one entry that holds 20 of a usable item adds 1.
        int usable = PlayerData.Items.Count(item => TableRow.Get<ITEM_CONF>(item.BaseInfo!.Id).CanUse != 0);
        NewMsgHintDataPopulator.PopulateCustomHintData(LobbyModule.BackpackId, (uint)usable);
    }

    private IEnumerator OpenClouds()
    {
        yield return WaitUntilLoaded();
        GameLoadingControll.Instance.Hidden();
    }

    /// <summary>
    /// Fetches the history again. Lines already in the log do not appear twice, as the log merges
    /// them by send time and Sid.
    /// </summary>
    private static void OnLoggedInAgain(object? answer) => ChatLog.Current.Connect();

    private static void TellGains(object? gains)
    {
        // Whoever raises the event must pass a sequence of RewardData, as CampaignPart does; null
        // would throw. Each reward gets its own tip.
        foreach (RewardData gain in (IEnumerable<RewardData>)gains!)
            Tip.Show("Backpack.Received", Localized.Of(TableRow.Get<ITEM_CONF>((uint)gain.Data1).Name), Utils.FormatNum(gain.Data2));
    }

    /// <summary>
    /// The log raises this only for news that arrive live, so recalled history does not run across
    /// the screen again.
    /// </summary>
    private void TellNews(object? line) => marquee.RunningTheLantern(((ChatLine)line!).Text, type: 0, isJump: false);

    /// <summary>News wait for the end of a fight, which has its rounds up there.</summary>
    private void PlaceMarquee(object? _)
    {
        // Judged only when this method runs, so the marquee returns with the first change of panel
        // after the fight.
        marquee.Owner.Active = !LobbyModule.IsFighting;
        ((RectTransform)marquee.Transform).AnchoredPosition = UIManager.GetCurrentShowPanel() switch
        {
            WinID.UILobbyMain => BelowName,
            LobbyModule.BackpackId => BesidePurse,
            LobbyModule.HeroesId or LobbyModule.NoticesId or LobbyModule.ChatId or SettingsWindow.Id => OverWindow,
            _ => BelowHead,
        };
    }

    private static void TellLevel(object? change) => Tip.Show("Lobby.LevelUp", Global.userData.Level);
}
