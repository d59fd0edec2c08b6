/*
 * Runs the version check from the StartCheckHotUpdate event to its end and turns what it reports
 * into panels, a progress bar and a log. Created hooks up the buttons and event listeners, and
 * Destroying unhooks the same ones. A check is one routine, held in _synVersionRoutine, which
 * hands the version system a question whose callbacks open the confirm, failure and exception
 * panels. The buttons answer through _question or start the check anew. Progress and log lines
 * arrive separately, as events.
 */
using System.Collections;
using Engine.Assets;
using Engine.Platform;
using Engine.Routines;
using Engine.Scene;
using Engine.Tweening;
using Engine.UI;
using glib;

/// <summary>Runs the version check, shows its course, and lets the player answer its questions.</summary>
[BuiltInOnly]
public sealed class UIHotUpdatePanel : Component
{
    private const int MostLogLines = 64;

    public SceneObject? _objUpdatingIndicator;
    public SceneObject? _objNetworkUnReachableIndicator;
    public SceneObject? _objUpdateInfoPanel;
    public SceneObject? _objVersionSyncPgs;
    public SceneObject? _objUpdateFailedPanel;
    public SceneObject? _objException;
    public Button? _buttonExitOnNetworkUnReachable;
    public Button? _buttonExitOnSelectDontUpgrade;
    public Button? _buttonExitOnUpdateFailed;
    public Button? _buttonRetryConnect;
    public Button? _buttonConfirmUpdate;
    public Button? _buttonRetryUpdateOnUpdateFailed;
    public Button? _buttonShowPgsDetail;
    public Button? _buttonToggleSelectable;
    public Button? _buttonCopyLogText;
    public Button? _buttonForceRecover;
    public Button? _buttonRecoverByHand;
    public Button? _buttonExceptionClose;
    public Text? _textUpdateTotalSize;
    public UIFillSlicedImage? _imageUpdatePgs;
    public Text? _textUpdatePgs;
    public Text? _textDownloadLog;
    public ScrollView? _textDownloadLogScrollRect;
    public SceneObject? _objExceptionLabel;
    public SceneObject? _objFroceRecoverLabel;

    /// <summary>Says that newer scripts were left on the server for want of a valid signature.</summary>
    public SceneObject? _objScriptsRefused;

    /// <summary>The number format of sizes.</summary>
    public string _sizeFormat = "F3";

    /// <summary>
    /// Holds the newest 64 lines at most: OnHotUpdateNewLog drops the oldest before it adds the
    /// 65th. The text is built from this queue, so lines that come while the view is hidden are
    /// kept.
    /// </summary>
    private readonly Queue<string?> _listLogs = new(MostLogLines);
    private Tween? _tweenPgs;
    private RoutineHandle? _synVersionRoutine;
    /// <summary>
    /// Set only while a check is under way. Stopping or finishing the check clears it, and Download
    /// then ignores clicks on panels that are still open.
    /// </summary>
    private WaitForHotUpdateConfirm? _question;

    public float UpdatePgs
    {
        get;
        set
        {
            field = value;
            _imageUpdatePgs?.sliceFillAmount = value;
        }
    }

    /// <summary>
    /// Created and Destroying both walk this list, so a button added here is hooked and unhooked
    /// alike. The array is new at each call, yet the handlers still match, since delegates of the
    /// same method and instance are equal.
    /// </summary>
    private (Button? Button, Action Click)[] Clicks =>
    [
        (_buttonExitOnNetworkUnReachable, OnButtonExitClick),
        (_buttonExitOnSelectDontUpgrade, OnButtonExitClick),
        (_buttonExitOnUpdateFailed, OnButtonExitClick),
        (_buttonRetryConnect, OnButtonRetryClick),
        (_buttonConfirmUpdate, OnButtonConfirmUpdateClick),
        (_buttonRetryUpdateOnUpdateFailed, OnButtonRetryUpdateOnUpdateFailedClick),
        (_buttonShowPgsDetail, OnButtonShowPgsDetailClick),
        (_buttonToggleSelectable, OnButtonToggleSelectableClick),
        (_buttonCopyLogText, OnButtonCopyLogTextClick),
        (_buttonForceRecover, OnButtonForceRecoverClick),
        (_buttonRecoverByHand, OnButtonRecoverByHandClick),
        (_buttonExceptionClose, OnButtonExceptionCloseClick),
    ];

    public override void Created()
    {
        HideAllPanels();
        // HideAllPanels leaves these two out, so they are hidden once here; a log view that the
        // player has opened stays open when the check restarts.
        Show(false, _textDownloadLogScrollRect, _objScriptsRefused);
        foreach (var (button, click) in Clicks)
            button?.Clicked.Add(click);

        G.GlobalEventBridge.AddListener(EventNames.HotUpdatePgsChanged, OnUpdatePgsChanged);
        G.GlobalEventBridge.AddListener(EventNames.HotUpdateNewLog, OnHotUpdateNewLog);
        G.GlobalEventBridge.AddListener(EventNames.StartCheckHotUpdate, OnStartCheckHotUpdate);
    }

    public override void Destroying()
    {
        // The tween writes to UpdatePgs and so to the image; it must not outlive the panel.
        _tweenPgs?.Kill();
        foreach (var (button, click) in Clicks)
            button?.Clicked.Remove(click);

        G.GlobalEventBridge.RemoveListener(EventNames.HotUpdatePgsChanged, OnUpdatePgsChanged);
        G.GlobalEventBridge.RemoveListener(EventNames.HotUpdateNewLog, OnHotUpdateNewLog);
        G.GlobalEventBridge.RemoveListener(EventNames.StartCheckHotUpdate, OnStartCheckHotUpdate);
    }

    public void OnStartCheckHotUpdate(object? arg) => RestartSynVersionRoutine();

    public void RestartSynVersionRoutine()
    {
        // The old check must end before its handle is overwritten, or nothing here could stop it
        // any more.
        StopSynVersionRoutine();
        _synVersionRoutine = RoutineProxy.StartWithoutStop(SyncVersionOnGameStart());
    }

    public void StopSynVersionRoutine()
    {
        RoutineProxy.Stop(_synVersionRoutine);
        _synVersionRoutine = null;
        _question = null;
    }

    public IEnumerator SyncVersionOnGameStart()
    {
        HideAllPanels();

        // A world on this machine needs no network.
        if (App.Reachability == Reachability.None && !IsOnThisMachine(UpdateSettings.Current.VersionRoot))
        {
            Show(true, _objNetworkUnReachableIndicator);
            yield break;
        }

        Show(true, _buttonRecoverByHand, _objUpdatingIndicator);
        // The field is set before the yield because the confirm and retry buttons answer through
        // it while this routine waits.
        _question = new WaitForHotUpdateConfirm(ShowUpdateConfirmPanel, ShowUpdateFailedPanel, HandleHotUpdateException);
        yield return G.VersionSystem.DetectLatestVersionInRoutine(_question);

        _question = null;

        // An open offer to repair goes too: it would delete the files that the game now loads.
        Show(false, _objUpdatingIndicator, _objVersionSyncPgs, _buttonRecoverByHand, _objFroceRecoverLabel);
        Show(G.VersionSystem.ScriptsRefused, _objScriptsRefused);
    }

    /// <summary>
    /// RunRoutine runs this apart from _synVersionRoutine, so the restart, which stops that one,
    /// does not cut off its own caller.
    /// </summary>
    public IEnumerator DelayStartSyncVersion()
    {
        yield return Yielders.GetWaitForSeconds(1);
        RestartSynVersionRoutine();
    }

    public IEnumerator ClearLocalCacheAndRestart()
    {
        yield return G.VersionSystem.ClearLocalCacheForce();
        yield return DelayStartSyncVersion();
    }

    public void ShowUpdateConfirmPanel(int totalSize, string currentVersion, string newVersion)
    {
        string format = Language.TryGetText("Update.Size", out string? worded) ? worded : "({0},已下载内容可续传)";
        ObjectUtils.SetTextSafe(_textUpdateTotalSize, string.Format(format, Readable(totalSize)));
        Show(true, _objUpdateInfoPanel);
    }

    public void ShowUpdateFailedPanel(int restSize) => Show(true, _objUpdateFailedPanel);

    public void ShowUpdatePgs() => Show(true, _objVersionSyncPgs);

    /// <summary>
    /// Stopping the routine means that the end of SyncVersionOnGameStart is not reached, so the
    /// indicator and the repair button are hidden here. The box is shared with
    /// OnButtonRecoverByHandClick: here it has the exception label and no close button, there the
    /// repair label and a close button.
    /// </summary>
    public void HandleHotUpdateException(Exception e)
    {
        StopSynVersionRoutine();
        Show(false, _objFroceRecoverLabel, _buttonExceptionClose, _objUpdatingIndicator, _buttonRecoverByHand);
        Show(true, _objExceptionLabel, _objException);
        G.GlobalEventBridge.Invoke(EventNames.HotUpdateNewLog, $"{e.Message}\n{e.StackTrace}");
    }

    /// <param name="argument">Bytes so far and bytes in all, as a <see cref="ParamDataBusInt3"/>.</param>
    public void OnUpdatePgsChanged(object? argument)
    {
        if (argument is not ParamDataBusInt3 { Int0: var done, Int1: var total })
            return;

        // Each report replaces the tween before it, or two would write to UpdatePgs at once. The
        // cast comes before the division, which would otherwise cut the share to 0: 300 of 1200
        // bytes gives 0.25. A total of 0 gives 0.
        _tweenPgs?.Kill();
        _tweenPgs = Tween.Value(() => UpdatePgs, share => UpdatePgs = share, total > 0 ? (float)done / total : 0, 0.1f).Ease(Ease.Linear);
        ObjectUtils.SetTextSafe(_textUpdatePgs, $"{Readable(done)}/{Readable(total)}");
    }

    public void OnHotUpdateNewLog(object? argument)
    {
        if (_listLogs.Count == MostLogLines)
            _listLogs.Dequeue();
        // An argument that is no string goes in as null and shows as an empty line.
        _listLogs.Enqueue(argument as string);
        // A hidden view is not rebuilt for each line; OnButtonShowPgsDetailClick catches up when
        // it opens it.
        if (_textDownloadLog != null && _textDownloadLog.Owner.ActiveInScene)
            RebuildText();
    }

    public void RebuildText()
    {
        ObjectUtils.SetTextSafe(_textDownloadLog, string.Concat(_listLogs.Select(line => line + "\n")));
        _textDownloadLogScrollRect?.VerticalPosition = 0;
    }

    public void OnButtonExitClick() => Utils.QuitGame();

    public void OnButtonRetryClick()
    {
        HideAllPanels();
        Show(true, _objUpdatingIndicator);
        RunRoutine(DelayStartSyncVersion());
    }

    public void OnButtonConfirmUpdateClick() => Download(askedBy: _objUpdateInfoPanel);

    public void OnButtonRetryUpdateOnUpdateFailedClick() => Download(askedBy: _objUpdateFailedPanel);

    public void OnButtonShowPgsDetailClick()
    {
        if (_textDownloadLogScrollRect?.Owner is not { } view)
            return;

        view.Active = !view.Active;
        if (view.Active)
            RebuildText();
    }

    public void OnButtonToggleSelectableClick()
    {
        if (_textDownloadLogScrollRect?.Get<Image>() is { } ground)
            ground.TakesPointer = !ground.TakesPointer;
    }

    /// <summary>
    /// Copies the text as RebuildText last left it, not the queue.
    /// </summary>
    public void OnButtonCopyLogTextClick() => Utils.CopyStrToClipboard(_textDownloadLog?.Content ?? "");

    public void OnButtonForceRecoverClick()
    {
        // The check is stopped before the cache is cleared, and a new one begins only after the
        // clearing and the delay.
        StopSynVersionRoutine();
        HideAllPanels();
        RunRoutine(ClearLocalCacheAndRestart());
    }

    public void OnButtonRecoverByHandClick()
    {
        Show(false, _objExceptionLabel);
        Show(true, _objFroceRecoverLabel, _buttonExceptionClose, _objException);
    }

    public void OnButtonExceptionCloseClick() => Show(false, _objException);

    /// <summary>
    /// True for a web address whose host is loopback, such as localhost. An address that TryWeb
    /// refuses counts as elsewhere, so the check then needs a network.
    /// </summary>
    private static bool IsOnThisMachine(string url) => Address.TryWeb(url, out Uri? address) && address.IsLoopback;

    private static void Show(bool shown, params object?[] items) => ObjectUtils.SetSceneObjectActiveStateSafe(shown, items);

    private string Readable(int bytes) => Utils.ConvertByteCountToHumanReadable(bytes, _sizeFormat);

    private void Download(SceneObject? askedBy)
    {
        Show(false, askedBy);
        // The question may have been dropped or answered since the panel opened; then the click
        // just closes the panel, and no progress is shown.
        if (_question is not { keepWaiting: true })
            return;

        _question.ConfirmHotUpdate(true);
        ShowUpdatePgs();
    }

    private void HideAllPanels() => Show(
        false, _objUpdatingIndicator, _objNetworkUnReachableIndicator, _objUpdateInfoPanel, _objVersionSyncPgs, _objUpdateFailedPanel,
        _objException);
}
