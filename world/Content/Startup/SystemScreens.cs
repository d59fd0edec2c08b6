/*
 * Builds the client's own small windows: quitting, a failed connection, maintenance, version
 * notices, the account choice and the battle test. Each method fills the page for the path or
 * window id in its Template attribute and keeps no state here. Most put the client's component on
 * the page first, then make a dialog and hand its buttons to the component's fields. Upgrade hands
 * over no parts, and BattleTest wires its buttons through ClosedBy and DrivenBy.
 */
namespace Velquin.Content;

/// <summary>The small windows that the compiled client drives itself.</summary>
internal static class SystemScreens
{
    [Template(UICommonPlugin.QuitWindow)]
    private static void Quit(RectTransform page)
    {
        var root = page.AsPopUp<UIQuit>(ModalType.NormalType);
        var window = page.Dialog("@Quit.Title", "@Quit.Message", height: 260);
        root._quitBtn = window.DialogButton("Quit", "@Common.Quit", ButtonKind.Red, 160);
        root._logoutBtn = window.DialogButton("Logout", "@Quit.Logout", width: 160);
        root._continueBtn = window.DialogButton("Continue", "@Quit.Continue", ButtonKind.Lit, 160);
    }

    [Template(WinID.InitConnectFailed)]
    private static void ConnectFailed(RectTransform page)
    {
        var root = page.AsPopUp<UIInitConnectFailed>(ModalType.NormalType);
        var window = page.Dialog("@Link.Failed", "@Link.Unreachable", closes: true);
        // The close button comes with the dialog when closes is true, so this lookup by name and
        // that argument belong together.
        root._buttonClose = window.Find<Button>("Close");
        root._buttonRetry = window.DialogButton("Retry", "@Common.Retry", ButtonKind.Lit);
    }

    /// <summary>
    /// The left side of an assignment is evaluated first, so the component is on the page before
    /// the dialog is made, as in the longer methods.
    /// </summary>
    [Template(WinID.ServerMaintaining)]
    private static void Maintenance(RectTransform page) => page.AsPopUp<UIServerMaintaining>(ModalType.NormalType)._buttonExit =
        page.Dialog("@Link.MaintenanceTitle", "@Link.Maintenance").DialogButton("Exit", "@Common.Quit", ButtonKind.Lit);

    [Template(LoginPage.VersionWindow)]
    private static void NewVersion(RectTransform page)
    {
        var root = page.AsPopUp<UIVersionDoesNotFulfil>(ModalType.NormalType);
        var window = page.Dialog("@Version.Title", "@Version.Message", closes: true);
        root._buttonClose = window.Find<Button>("Close");
        root._buttonDoNotUpdate = window.DialogButton("Later", "@Version.Later");
        root._buttonUpdate = window.DialogButton("Update", "@Version.Upgrade", ButtonKind.Lit);
    }

    [Template("Assets/LoginInfoWindow/UIUpgrade")]
    private static void Upgrade(RectTransform page)
    {
        page.AsWindow<UIUpgrade>(BaseLayout.Layer.Popup);
        // Nothing here gives the parts to UIUpgrade, so their names are the one handle this method
        // leaves on them. Rename a child only together with whatever looks it up.
        var window = page.Window("@Version.Title", 600, 360, closes: false).With(frame => frame.Name = "Container");
        // Insets of 60 at both sides leave 480 of the 600, the width of the children. In height
        // 204 is left, and the news ends at 56 + 140 = 196.
        var content = window.Child("Content").Fill(60, 56, 60, 100);
        var versions = content.Child("VersionInfo").At(0, 0, 480, 40);
        versions.Label("Current", "", TextStyle.Muted);
        versions.Label("New", "", TextStyle.Amount).Right();
        var news = content.Child("WhatsNew").At(0, 56, 480, 140).InColumn();
        // Counts from 1 and includes the last number, so a maximum of 3 gives Text1 to Text3.
        for (int line = 1; line <= UIUpgrade.MaxWhatIsNewCount; line++)
            news.Label($"Text{line}", "").Sized(476, 34);

        var buttons = window.Child("Buttons").At(30, 268, 540, 56).InRow(spacing: 20, alignment: Anchor.MiddleCenter);
        buttons.Button("Later", "@Version.Later");
        buttons.Button("Upgrade", "@Version.Upgrade", ButtonKind.Lit);
    }

    [Template(UISelectAccount.TemplatePath)]
    private static void SelectAccount(RectTransform page)
    {
        // The parts are added one by one instead of through AsPopUp, so the popup's type and the
        // backdrop are set here.
        page.Add<Popup>().type = PopupType.Fade;
        var root = page.Add<UISelectAccount>();
        page.Backdrop();
        var window = page.Dialog("@Login.Account", "@Account.Question");
        root._textMessage = window.Find<Text>("Message");
        root._buttonUseAnotherAccount = window.DialogButton("Another", "@Account.Another", width: 220);
        root._buttonContinueGame = window.DialogButton("Continue", "@Quit.Continue", ButtonKind.Lit, 220);
    }

    /// <summary>The key Y opens it in every sandbox but those of a release.</summary>
    [Template(WinID.UIBattleTest)]
    private static void BattleTest(RectTransform page)
    {
        var root = page.AsPopUp<UICommonWindow>(ModalType.NormalType);
        var window = page.Dialog("@BattleTest.Title", "@BattleTest.Message", height: 260);
        // The cancelling button goes first, the confirming one second. This must run before the
        // next line, which reads the second back as _buttonOk.
        root.ClosedBy(window.DialogButton("Cancel", "@Common.Cancel"), window.DialogButton("Spar", "@BattleTest.Spar", ButtonKind.Lit));
        root.DrivenBy(new BattleTestWindow { spar = root._buttonOk! });
    }
}
