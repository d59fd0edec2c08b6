/*
 * Builds the login page and the window in which a player chooses between a guest and a named
 * account. Page lays an empty background below a front that fades in, puts all controls into one
 * group, and gives them to the LoginPage driver. Account does the same on a smaller scale with the
 * AccountWindow driver. Positions are given on a screen of 1334 by 750 and then pinned to an edge
 * or corner.
 */
namespace Velquin.Content;

/// <summary>The windows of the module Login.</summary>
internal static class LoginScreens
{
    [Template(WinID.UILoginMainPage)]
    private static void Page(RectTransform page)
    {
        page.AsWindow<IlUIWin>(BaseLayout.Layer.Scene).winType = WinType.Bottom;
        // Stays empty here; the driver receives it as its background. It is created before the
        // front and so lies beneath it.
        var background = page.Child("Background");
        var front = page.Child("Front").Fading((0, 0), (0.3f, 1));
        front.Shade("Shade", Palette.Ink.WithAlpha(0.6f), fromBottom: true).At(0, 640, 1334, 110).Pin(Anchor.LowerCenter).Widen();
        Motto(front.Child("Motto").Sized(480, 46).On(Anchor.MiddleCenter, 0, -91));

        var controls = front.Child("Controls").Add<CanvasGroup>();
        controls.LanguagePlates(46).At(24, 685).Pin(Anchor.LowerLeft);
        var servers = controls.Dropdown("Server", 262).At(386, 676).Pin(Anchor.LowerCenter);
        // The caption keeps 38 free on the left, where serverLight is placed at 24, and 36 on the
        // right.
        servers.Caption!.Area().Fill(38, 0, 36, 0);
        // The list is hinged at its lower edge and lifted by 60, so it opens upwards from the foot
        // of the screen.
        servers.Panel!.Hinged(Anchor.LowerCenter).At(0, -60);
        var enter = controls.Button("Enter", "@Login.Enter", ButtonKind.Lit, 262, 64).At(670, 664).Pin(Anchor.LowerCenter);

        Button Corner(string name, string icon, float x) =>
            controls.IconButton(name, icon, $"@Login.{name}", 44).Around(x, 689).Pin(Anchor.LowerRight);
        // The waiting spinner sits inside the Enter button and starts hidden. The account name is
        // centred at 1114, right above the Account button.
        page.DrivenBy(new LoginPage
        {
            background = background.Owner,
            controls = controls,
            serverChoice = servers,
            serverLight = servers.Skin("Light", "disc").Sized(12, 12).On(Anchor.MiddleLeft, 24),
            enter = enter,
            waiting = enter.Spinner("Waiting").Sized(34, 34).On(Anchor.MiddleRight, 34).Shown(false).Owner,
            version = controls.Label("Version", "", TextStyle.Muted).At(130, 691, 120, 24).Pin(Anchor.LowerLeft),
            accountName = controls.Label("AccountName", "", TextStyle.Count with { Color = Palette.Lamp })
                .Sized(200, 22).Around(1114, 654).Centered().Pin(Anchor.LowerRight),
            account = Corner("Account", "friends", 1114),
            notice = Corner("Notice", "scroll", 1194),
            settings = Corner("Settings", "gear", 1274),
        });
    }

    [Template(AccountWindow.Id)]
    private static void Account(RectTransform page)
    {
        var root = page.AsPopUp<UICommonWindow>(ModalType.NormalHaveClose);
        var window = page.Dialog("@Login.Account", "@Account.Help", closes: true, height: 340);
        // Moves the help text up so that it ends at 52 + 96 = 148, clear of the name field centred
        // at 186.
        window.Find<Text>("Message").At(48, 52, 504, 96);
        root.ClosedBy(window.Find<Button>("Close")).DrivenBy(new AccountWindow
        {
            name = window.Field("Name", "@Account.Name", 400).Around(300, 186).With(field => field.CharacterLimit = 16),
            useGuest = window.DialogButton("Guest", "@Account.UseGuest"),
            useName = window.DialogButton("Named", "@Account.UseName", ButtonKind.Lit),
        });
    }

    private static void Motto(RectTransform area)
    {
        // Two lines of 134, at 0 and 346, fill the width of 480 and leave a gap of 212. The plate
        // of 190 sits in it with 11 to spare on either side. Each line is ink with a gold core,
        // inset by 2.
        foreach (float x in (float[])[0, 346])
            area.Stripe("Line", Palette.Ink).At(x, 19.5f, 134, 7).Stripe("Light", Palette.Gold).Fill(2);
        area.Skin("Plate", "plate-red").Sized(190, 44)
            .Label("Label", "@Login.Motto", TextStyle.Title with { Size = 24, Color = Palette.Glow }).Fill(10, 0).Centered().Shrinking();
    }
}
