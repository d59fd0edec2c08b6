using Pbdef;

namespace Velquin.Content.Lobby;

/// <summary>The lobby: the party on the road, the player's card and purse above, and the entries all around.</summary>
internal static class LobbyPage
{
    /// <summary>Entries without a window are drawn dark. To light one, give it the id of its window.</summary>
    private const string Later = "";

    private static readonly Color Unlit = Color.FromRgb(0x7686A8);

    /// <summary>The places of the party by their numbers, from back to front.</summary>
    private static readonly (int Number, float X, float Y, float Scale)[] Places =
        [(4, 360, 470, 0.58f), (2, 470, 496, 0.62f), (5, 262, 500, 0.6f), (1, 560, 566, 0.66f), (6, 190, 570, 0.64f), (3, 380, 574, 0.64f)];

    [Template(WinID.UILobbyMain)]
    private static void Page(RectTransform page)
    {
        var window = page.AsWindow<IlUIWin>(BaseLayout.Layer.Scene);
        (window.winType, window._backButtonType) = (WinType.Bottom, BackButtonInteractiveType.Ignore);

        var party = page.LobbyScenery().Part<RectTransform>("Scene/Stage").Child("Party");
        foreach (var (number, x, y, scale) in Places)
            party.Standing($"{number}", scale, x, y, pace: 0.88f + number * 0.04f);

        page.Shade("Dusk", Palette.Dusk).At(0, 0, 1334, 120).Pin(Anchor.UpperCenter).Widen();
        Profile(page.Child("Profile").At(0, 0, 330, 110));
        var stageName = page.Lintel("StageName", "", 250, 42).On(Anchor.UpperCenter, 0, 33).Part<Text>("Label");
        Purse(page.Child("Purse").At(834, 0, 500, 70).Pin(Anchor.UpperRight));
        Signs(page);
        Spoils(page.Child("Spoils").Sized(120, 96).On(Anchor.LowerCenter, 0, -142));

        var footer = page.Footer("Footer");
        ChatGlance(footer.Well("Chat").At(14, 22, 378, 60).Pin(Anchor.MiddleLeft));
        var tabs = Tabs(footer.Child("Tabs").At(397, 0, 636, 92).Pin(Anchor.MiddleCenter));
        var march = page.Button("March", "@Lobby.March", ButtonKind.Dark, 240, 92, icon: "swords").At(1078, 640).Pin(Anchor.LowerRight);
        march.Leading(Later, "Lobby.March").Part<Text>("Content/Label").Fill(108, 21, 18, 21);

        // The news must be seen over the window in which they were made.
        var overlay = page.Child("Overlay").With(area => area.Add<CanvasLayout>().layer = BaseLayout.Layer.DynamicContent1);
        var marquee = overlay.Marquee("Marquee").On(Anchor.UpperCenter);
        marquee.m_txtitem.Plain();
        page.DrivenBy(new LobbyWindow
        {
            stageName = stageName,
            party = party,
            backpackHint = tabs.Part<UINewMsgHintListener>("Backpack"),
            marquee = marquee,
        });
    }

    private static void Profile(RectTransform profile)
    {
        var card = profile.Plate("Card", brass: false).At(112, 24, 226, 68);
        card.Icon("Swords", "swords", 24).Around(25, 49);
        var portrait = profile.Portrait("Portrait", Figure.Lancer, 82).Around(64, 62);
        portrait.Pressable().Leading(SettingsWindow.Id);
        profile.DrivenBy(new ProfilePart
        {
            head = portrait.Part<Image>("Head"),
            name = card.Label("Name", "", TextStyle.Name with { Size = 21, Color = Palette.Glow }).At(14, 4, 144, 28).Shrinking().Plain(),
            vip = card.Tag("Vip", "", Palette.Cinnabar, 54).At(162, 7).Part<Text>("Label"),
            power = card.Label("Power", "", TextStyle.Amount with { Size = 17 }).At(41, 37, 100, 24),
            level = card.Label("Level", "", TextStyle.Strong with { Color = Palette.Mute }).At(132, 37, 80, 24).Right(),
            experience = profile.FillBar("Experience", 0, 224, 6).At(113, 95).Part<UIFillSlicedImage>("Fill"),
        });
    }

    private static void Purse(RectTransform purse)
    {
        purse.DrivenBy(new PursePart
        {
            coins = Currency("coin", x: 8, width: 140),
            gems = Currency("gem", x: 162, width: 132),
            incense = Currency("incense", x: 308, width: 138),
        });
        purse.Sign("Settings", "gear", size: 36).Around(476, 37).Leading(SettingsWindow.Id);

        // More of each is found in the backpack.
        Text Currency(string icon, float x, float width)
        {
            var pill = purse.Currency(icon, icon, "", width).At(x, 20);
            pill.Part<Button>("Plus").Leading(LobbyModule.BackpackId);
            return pill.Part<Text>("Amount");
        }
    }

    private static void Signs(RectTransform page)
    {
        Sign("SevenDays", "calendar", Anchor.UpperLeft, 52, 164, Later);
        Sign("Festival", "peach", Anchor.UpperLeft, 52, 266, Later);
        Sign("Wishes", "lantern", Anchor.UpperLeft, 52, 368, Later);
        Sign("Notices", "mail", Anchor.UpperRight, -52, 130, LobbyModule.NoticesId).Hinting(NEW_MSG_HINT_TYPE.Mail);
        Sign("Tasks", "scroll", Anchor.UpperRight, -52, 232, Later);
        Sign("Ranks", "trophy", Anchor.UpperRight, -52, 334, Later);

        Button Sign(string name, string icon, Anchor corner, float x, float y, string window)
        {
            page.Stripe("Cord", Palette.Brass).Sized(2, 14).On(corner, x, y - 38);
            return page.Sign(name, icon, $"@Lobby.{name}").On(corner, x, y).Leading(window, $"Lobby.{name}");
        }
    }

    private static void Spoils(RectTransform spoils)
    {
        spoils.Icon("Chest", "chest", 72).Around(60, 44).Pressable().Leading(Later, "Lobby.Spoils");
        spoils.Tag("Tag", "@Lobby.Spoils", Palette.Night, 110, size: 16).Around(60, 84).Part<Text>("Label").Tinted(Palette.Mute);
    }

    private static RectTransform Tabs(RectTransform tabs)
    {
        int count = 0;
        Tab("Heroes", "mask", LobbyModule.HeroesId).Hinting(NEW_MSG_HINT_TYPE.Herolobbyhint);
        Tab("Backpack", "bag", LobbyModule.BackpackId).Hinting(NEW_MSG_HINT_TYPE.None);
        Tab("Lanterns", "lantern", Later);
        Tab("Dungeon", "dungeon", Later);
        Tab("Guild", "banner", Later);
        Tab("Market", "market", Later);
        return tabs;

        Button Tab(string name, string icon, string window)
        {
            float x = 106 * count++;
            if (x > 0)
            {
                tabs.Block("Line", Palette.Brass.WithAlpha(0.5f)).Sized(1.2f, 44).Around(x, 52);
                tabs.Picture("Diamond", Sprites.Widget("diamond")).Sized(9, 9).Around(x, 52).Tinted(Palette.Brass);
            }
            var tab = tabs.IconButton(name, icon, $"@Lobby.{name}", 53).Around(x + 53, 37);
            tab.Part<Text>("Label").Size = 18;
            return tab.Leading(window, $"Lobby.{name}");
        }
    }

    private static void ChatGlance(Image plate)
    {
        plate.Pressable(shrinks: false).Leading(LobbyModule.ChatId);
        plate.Icon("Icon", "chat", 38).Around(350, 30);
        var line = plate.Child("Lines").At(10, 4, 318, 52).InColumn(spacing: 2, padding: 0).Child("Line").Sized(318, 25).Shown(false);
        var words = line.Child("Words").Fill(66, 0, 0, 0);
        plate.DrivenBy(new ChatGlancePart
        {
            quiet = plate.Label("Quiet", "@Chat.Quiet", TextStyle.Muted).Fill(18, 0, 50, 0).Owner,
            line = line.DrivenBy(new ChatGlanceLinePart
            {
                world = Tag("World", Palette.Azure),
                cross = Tag("Cross", Palette.Jade),
                news = Tag("System", Palette.Cinnabar),
                speaker = words.Label("Speaker", "", TextStyle.Strong with { Color = Palette.Lamp }).Plain(),
                text = words.Label("Text", "").Plain(),
            }),
        });

        SceneObject Tag(string channel, Color color) => line.Tag(channel, $"@Chat.{channel}", color, 58).At(0, 1).Owner;
    }

    private static Button Leading(this Button button, string window, string title = "")
    {
        button.Add<LobbyEntry>().With(entry => (entry.window, entry.title) = (window, title));
        if (window != Later)
        {
            Refer.Asset(window);
            return button;
        }

        foreach (var graphic in button.GetAllBelow<Graphic>(inactive: true))
        {
            if (graphic is Text)
                graphic.Color = button.OnColor = Palette.Mute;
            else if (graphic.Name == "Icon" || graphic.Transform == button.Transform && button.Transform.FindChild("Icon") == null)
                graphic.Color = Unlit;
        }
        return button;
    }

    /// <summary>A red point that follows a hint of the server. Opening the window does not put it out: the server does.</summary>
    private static void Hinting(this Button button, NEW_MSG_HINT_TYPE hint)
    {
        var listener = button.Add<UINewMsgHintListener>();
        (listener._hintType, listener._objHintImage, listener.clickButtonAutoSendMsg) = ((int)hint, button.RedPoint().Owner, false);
    }
}
