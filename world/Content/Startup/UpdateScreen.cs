/*
 * Puts the hot-update panel on the login screen and gives its component the controls that it
 * drives. UpdatePanel adds the component, then calls the other methods to add progress, questions,
 * recovery and the log as children of the same panel. Most controls are stored in the component's
 * fields; the three buttons of the error question are bound to its methods by name instead.
 * Question builds each dialog and also hands out the object that holds it.
 */
namespace Velquin.Content;

/// <summary>What the player sees of the hot update, over the login background.</summary>
internal static class UpdateScreen
{
    public static UIHotUpdatePanel UpdatePanel(this RectTransform screen)
    {
        var panel = screen.Add<UIHotUpdatePanel>();
        // A .NET number format with one decimal: 12.34 is written as 12.3.
        panel._sizeFormat = "F1";
        // The strip runs from 600 to 750 and is then pinned to the lower edge and widened. It is
        // made before the progress, which has to stand in front of it.
        screen.Shade("Shade", Palette.Ink.WithAlpha(0.85f), fromBottom: true).At(0, 600, 1334, 150).Pin(Anchor.LowerCenter).Widen();
        panel.AddProgress();
        panel._buttonRecoverByHand = screen.IconButton("Recover", "gear", "@Update.Recover", 44).On(Anchor.LowerRight, -60, -60);
        panel.AddQuestions();
        panel.AddRecovery();
        panel._buttonShowPgsDetail = screen.IconButton("Details", "scroll", "@Update.Details", 44).On(Anchor.LowerLeft, 60, -60);
        panel.AddLog();
        return panel;
    }

    private static void AddProgress(this UIHotUpdatePanel panel)
    {
        var status = panel.Child("Status").Sized(600, 80).On(Anchor.LowerCenter, 0, -48);
        var checking = status.Child("Checking");
        checking.Spinner("Spinner").Sized(26, 26).Around(16, 20);
        // The label ends at 38 + 260 = 298 and the amount below starts at 300, so both groups can
        // share the strip.
        checking.Label("Label", "@Update.Checking", TextStyle.Caption).At(38, 8, 260, 24);
        panel._objUpdatingIndicator = checking.Owner;

        var progress = status.Child("Progress");
        // FillBar returns the whole bar; the component needs the inner image, which is found by
        // its name.
        panel._imageUpdatePgs = progress.FillBar("Bar", 0, 600, 14).At(0, 42).Find<UIFillSlicedImage>("Fill");
        panel._textUpdatePgs = progress.Label("Amount", "", TextStyle.Count).At(300, 8, 300, 24).Right();
        panel._objVersionSyncPgs = progress.Owner;

        // The negative inset lets the sentence run past the sides of the 600 wide strip.
        panel._objScriptsRefused = status.Label("Refused", "@Update.ScriptsRefused", TextStyle.Caption).Fill(-200, 0).Centered().Owner;
    }

    private static void AddQuestions(this UIHotUpdatePanel panel)
    {
        // The out argument stores the question's holder in the panel, while the returned dialog
        // takes the buttons. All questions stand at the same spot, so two shown together would
        // cover one another.
        var offline = panel.Question("Offline", "@Update.OfflineTitle", "@Update.Offline", out panel._objNetworkUnReachableIndicator);
        panel._buttonExitOnNetworkUnReachable = offline.DialogButton("Exit", "@Common.Quit");
        panel._buttonRetryConnect = offline.DialogButton("Retry", "@Common.Retry", ButtonKind.Lit);

        var offer = panel.Question("Offer", "@Update.Title", "@Update.Offer", out panel._objUpdateInfoPanel);
        // The message is moved to end at 56 + 56 = 112, which makes room for the size at 114.
        offer.Find<Text>("Message").At(48, 56, 504, 56);
        panel._textUpdateTotalSize = offer.Label("Size", "", TextStyle.Muted).At(48, 114, 504, 26).Centered();
        panel._buttonExitOnSelectDontUpgrade = offer.DialogButton("Exit", "@Common.Quit");
        panel._buttonConfirmUpdate = offer.DialogButton("Download", "@Update.Download", ButtonKind.Lit);

        var failed = panel.Question("Failed", "@Update.FailedTitle", "@Update.Failed", out panel._objUpdateFailedPanel);
        panel._buttonExitOnUpdateFailed = failed.DialogButton("Exit", "@Common.Quit");
        panel._buttonRetryUpdateOnUpdateFailed = failed.DialogButton("Retry", "@Common.Retry", ButtonKind.Lit);
    }

    private static void AddRecovery(this UIHotUpdatePanel panel)
    {
        var recovery = panel.Child("Recovery");
        // This object holds both questions below, so hiding it hides them together, whatever the
        // state of each.
        panel._objException = recovery.Owner;

        // Most errors are a server that is away, which needs no recovery.
        var error = recovery.Question("Error", "@Update.FailedTitle", "@Update.Error", out panel._objExceptionLabel);
        // These three buttons have no field in the panel. They work through the names of its
        // methods, which nameof keeps in step with a renaming.
        Does(error.DialogButton("Exit", "@Common.Quit", width: 150), nameof(panel.OnButtonExitClick));
        Does(error.DialogButton("Recover", "@Update.Recover", width: 150), nameof(panel.OnButtonForceRecoverClick));
        Does(error.DialogButton("Retry", "@Common.Retry", ButtonKind.Lit, 150), nameof(panel.OnButtonRetryClick));

        var byHand = recovery.Question("ByHand", "@Update.Recover", "@Update.RecoverByHand", out panel._objFroceRecoverLabel);
        panel._buttonExceptionClose = byHand.DialogButton("Back", "@Update.Back");
        panel._buttonForceRecover = byHand.DialogButton("Repair", "@Update.Recover", ButtonKind.Lit);

        void Does(Button button, string method) => button.Clicked.AddAuthored(new(panel, method));
    }

    private static void AddLog(this UIHotUpdatePanel panel)
    {
        // Hidden at first. The copy and lock buttons are its children and so are hidden with it.
        var view = panel.ScrollView("Log", 900, 250).On(Anchor.UpperCenter, 0, 145).Shown(false);
        panel._textDownloadLogScrollRect = view;
        var ground = view.Get<Image>()!;
        ground.Sprite = Sprites.Widget("panel-plain");
        ground.Type = ImageType.Sliced;
        ground.Color = Color.White;
        // The wide inset of 160 keeps the text clear of the two buttons: centred 88 from the edge
        // and 120 wide, they take 28 to 148 of it.
        view.Viewport!.Fill(24, 18, 160, 18);
        // The content grows with its lines; with a fixed height there would be nothing more to
        // scroll to as the log gets longer.
        var lines = view.Content!.InColumn().Growing().Get<ColumnLayout>()!;
        lines.ExpandWidth = true;
        lines.UsePreferredSizes = true;
        panel._textDownloadLog = view.Content!.Paragraph("Lines", "", TextStyle.Body with { Size = 14 });

        // The log marks its steps in a colour that suits consoles.
        panel._textDownloadLog.Graded(Palette.Glow, Palette.Glow);
        panel._buttonCopyLogText = view.Button("Copy", "@Update.CopyLog", width: 120, height: 40).On(Anchor.UpperRight, -88, 44);
        panel._buttonToggleSelectable = view.Button("Lock", "@Update.LockLog", width: 120, height: 40).On(Anchor.UpperRight, -88, 100);
    }

    /// <summary>It stands below the wordmark, so that the first thing a player sees is not hidden by a question.</summary>
    private static Image Question(this Component parent, string name, string title, string message, out SceneObject? root)
    {
        // The holder is handed out rather than the dialog, so that switching it off takes
        // everything the dialog made with it.
        var question = parent.Child(name);
        root = question.Owner;
        return question.Dialog(title, message, height: 260).On(Anchor.MiddleCenter, 0, 95);
    }
}
