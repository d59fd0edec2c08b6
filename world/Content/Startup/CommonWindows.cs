/*
 * Builds the general windows: a message with one button, the notice of a lost connection, and the
 * settings. Each template method receives an empty page, turns it into a window or popup, adds the
 * controls, and hands those that matter to a driver object through DrivenBy. Parts made by the
 * shared Dialog and Window helpers are fetched back by their child names. Settings is divided
 * among three drivers: one for sound, one for picture quality and one for the account.
 */
namespace Velquin.Content;

/// <summary>The windows of the module UICommon.</summary>
internal static class CommonWindows
{
    [Template(Dialog.Id)]
    private static void Message(RectTransform page)
    {
        var root = page.AsPopUp<UICommonWindow>(ModalType.NormalType, BaseLayout.Layer.Top);
        // Title and message start empty, because the Dialog driver below receives both text fields
        // to fill in.
        var window = page.Dialog("", "");
        root._buttonOk = window.DialogButton("Ok", "@Common.Ok", ButtonKind.Lit);
        root.DrivenBy(new Dialog { title = window.Find<Text>("Title/Label"), message = window.Find<Text>("Message").Shrinking() });
    }

    /// <summary>
    /// The same window under a second id, so a change to Message shows in both.
    /// </summary>
    [Template(Dialog.FarewellId)]
    private static void Farewell(RectTransform page) => Message(page);

    [Template(ReconnectWindow.Id)]
    private static void Reconnect(RectTransform page)
    {
        // The back button is blocked; the window's own button is GiveUp.
        page.AsWindow<IlUIWin>(BaseLayout.Layer.Top, ModalType.NormalType)._backButtonType = BackButtonInteractiveType.Block;
        var window = page.Dialog("@Link.Lost", "@Link.Reconnecting");
        // Moves the message down to make room for the spinner. From 48 with a width of 504 its
        // middle is at 300, the same as the spinner's.
        window.Find<Text>("Message").At(48, 126, 504, 60);
        window.Spinner("Spinner").Around(300, 92);
        page.DrivenBy(new ReconnectWindow { giveUp = window.DialogButton("GiveUp", "@Link.GiveUp", width: 230) });
    }

    [Template(SettingsWindow.Id)]
    private static void Settings(RectTransform page)
    {
        var root = page.AsPopUp<UICommonWindow>(ModalType.NormalHaveClose);
        var window = page.Window("@Login.Settings", 640, 590);
        // Five lines of 56 with four gaps of 8 take 312 of the 330. A sixth would need 376 and run
        // into the account part, which begins at 390.
        var lines = window.Child("Lines").At(50, 56, 540, 330).InColumn(spacing: 8);
        RectTransform Line(string name)
        {
            var line = lines.Child(name).Sized(536, 56);
            line.Label("Label", $"@Settings.{name}", TextStyle.Name).At(0, 0, 130, 56);
            return line;
        }

        var (music, sound) = (Line("Music"), Line("Sound"));
        Line("Language").LanguagePlates(70).At(146, 10);
        // Quality and FullScreen are created inside this initializer, after the three lines above,
        // and so come last in the column.
        lines.DrivenBy(new QualitySettings
        {
            frameRate = Line("Quality").Segments("FrameRate", 124, "@Settings.Saving", "@Settings.Smooth", "@Settings.Finest").At(146, 10),
            fullScreen = Line("FullScreen").Switch("On").At(146, 12),
        });
        Account(window.Child("Account").At(52, 390, 536, 166), window.Area());
        root.ClosedBy(window.Find<Button>("Close")).DrivenBy(new SettingsWindow
        {
            music = music.Slider("Volume", 0.8f, 320).At(134, 12),
            musicOn = music.Switch("On").On(Anchor.MiddleRight, -34),
            sound = sound.Slider("Volume", 0.8f, 320).At(134, 12),
            soundOn = sound.Switch("On").On(Anchor.MiddleRight, -34),
        });
    }

    private static void Account(RectTransform account, RectTransform window)
    {
        account.Divider("Divider", 536).At(0, 0);
        account.Label("NameLabel", "@Settings.Name", TextStyle.Name).At(0, 28, 130, 56);
        account.Label("AccountLabel", "@Settings.Account", TextStyle.Name).At(0, 98, 130, 56);
        // The second row repeats the first 70 lower, as with the buttons at 32 and 102. These end
        // at 392 + 144 = 536, flush with the divider. The number stays blank until the driver sets
        // it.
        account.DrivenBy(new AccountSettings
        {
            window = window,
            name = account.Field("Name", "@Settings.NamePrompt", 230).At(146, 33).With(field => field.CharacterLimit = 14),
            rename = account.Button("Rename", "@Settings.Rename", width: 144, height: 44).At(392, 32),
            number = account.Label("Number", "", TextStyle.Muted with { Size = 18 }).At(148, 98, 220, 56),
            logOut = account.Button("LogOut", "@Settings.LogOut", ButtonKind.Red, 144, 44).At(392, 102),
        });
    }
}
