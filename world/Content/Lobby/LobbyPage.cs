/*
 * Builds the object tree of the lobby's window and hands the pieces that change at run time to the
 * parts that drive them. Page adds the layers from back to front, so the order of its calls is
 * also the order in which they cover one another. Profile, Purse, Signs, Tabs and ChatGlance fill
 * the areas they are given, while OpensWindow and Hinting give a button its behaviour. Pieces are
 * often fetched again by the name of a child, so a rename here must be repeated in those lookups,
 * and a helper must have run before its children are sought.
 */
using Pbdef;

namespace Velquin.Content.Lobby;

/// <summary>The lobby: the party on the road, the player's card and purse above, and the entries all around.</summary>
internal static class LobbyPage
{
    [Template(WinID.UILobbyMain)]
    private static void Page(RectTransform page)
    {
        var window = page.AsWindow<IlUIWin>(BaseLayout.Layer.Scene);
        window.winType = WinType.Bottom;
        window._backButtonType = BackButtonInteractiveType.Ignore;

        // Comes first so that it lies beneath the rest. The fight is later put on the
        // "Scenery/Scene/Stage" inside it.
        var scenery = page.RegionScenery();
        page.Shade("Dusk", Palette.Dusk).At(0, 0, 1334, 120).Pin(Anchor.UpperCenter).Widen();
        Profile(page.Child("Profile").At(0, 0, 330, 110));
        var stageName = page.TitlePlate("StageName", "", 250, 42).On(Anchor.UpperCenter, 0, 33).Find<Text>("Label");
        var road = WayToRoad(page.Block("Road", Color.Clear).Sized(250, 84).On(Anchor.UpperCenter, 0, 52));
        Signs(page);
        var spoils = page.Child("Spoils").Sized(120, 96).On(Anchor.LowerCenter, 0, -142);

        ChatGlance(page.Footer("Footer").Inset("Chat").At(14, 22, 378, 60).Pin(Anchor.MiddleLeft));
        var march = page.Button("March", "@Lobby.March", ButtonKind.Lit, 240, 92, icon: "swords").At(1078, 640).Pin(Anchor.LowerRight);
        march.Find<Text>("Content/Label").Fill(108, 21, 18, 21);

        // What follows the backdrop stays lit while a tab's window is open.
        var backdrop = page.Child("Backdrop").Add<EmptyForRaycast>().Pressable(shrinks: false).Add<CanvasGroup>();
        // The backdrop starts transparent and lets pointers through, so the lobby under it can be
        // used until TabBarPart, which holds this group, changes that.
        backdrop.Alpha = 0;
        backdrop.TakesPointers = false;
        var purse = page.Child("Purse").At(834, 0, 500, 70).Pin(Anchor.UpperRight);
        // The calls nest from the inside out: the purse's part goes to the chest, and the chest's
        // object goes to the fight as the place where its drops land. So scenery, spoils and purse
        // must all exist by now.
        page.Find<RectTransform>("Scenery/Scene/Stage").EndlessFight(spoils.Chest(Purse(purse)));
        // The width of 530 is five tabs of 106 each; another tab needs a wider bar or a smaller
        // step in Tabs.
        var tabs = page.Child("Tabs").At(397, 658, 530, 92).Pin(Anchor.LowerCenter).With(Tabs);
        tabs.DrivenBy(new TabBarPart
        {
            whole = tabs.Add<CanvasGroup>(),
            ferry = tabs.Find<Button>("Ferry"),
            backdrop = backdrop,
            blur = backdrop.Blurred().Shown(false).Owner,
            purse = purse.Owner,
        });
        // Guild is fetched as a plain button because Tabs gives it no LobbyEntry. Dungeon has one,
        // which OpensWindow added.
        march.DrivenBy(new CampaignPart
        {
            march = march,
            guild = tabs.Find<Button>("Guild"),
            road = road,
            dungeon = tabs.Find<LobbyEntry>("Dungeon"),
        });

        // The news must be seen over the window in which they were made.
        var overlay = page.Child("Overlay").With(area => area.Add<CanvasLayout>().layer = BaseLayout.Layer.DynamicContent1);
        var marquee = overlay.Marquee("Marquee").On(Anchor.UpperCenter);
        // The news may quote what players have written, so markup in it is shown as text.
        marquee.m_txtitem.Plain();
        page.DrivenBy(new LobbyWindow
        {
            scenery = scenery,
            stageName = stageName,
            backpackHint = tabs.Find<UINewMsgHintListener>("Backpack"),
            marquee = marquee,
        });
    }

    /// <summary>Lies over the stage's name, and hangs a tag between its cords that says where a click leads.</summary>
    private static Button WayToRoad(Image area)
    {
        var tag = area.Skin("Tag", "pill").Sized(168, 28).On(Anchor.LowerCenter, 6, -16);
        tag.Icon("Icon", "lantern", 32).On(Anchor.MiddleLeft, 4);
        tag.Label("Label", "@Road.Title", TextStyle.Small with { Color = Palette.Lamp }).Fill(20, 0, 8, 0).Centered();
        return area.Pressable();
    }

    private static void Profile(RectTransform profile)
    {
        var card = profile.Plate("Card", brass: false).At(112, 24, 226, 68);
        card.Icon("Swords", "swords", 24).Around(25, 49);
        var portrait = profile.Portrait("Portrait", Figure.Lancer, 82).Around(64, 62);
        portrait.Pressable().OpensWindow(SettingsWindow.Id);
        // The bar of experience lies just beneath the card, which ends at 24 + 68 = 92.
        // WithEllipsis stands last in the chain for the name because it answers the component that
        // cuts the text, not the label.
        profile.DrivenBy(new ProfilePart
        {
            head = portrait.OfPlayer(),
            name = card.Label("Name", "", TextStyle.Name with { Size = 21, Color = Palette.Glow }).At(14, 4, 200, 28)
                .Plain().WithEllipsis(),
            vip = profile.Tag("Vip", "", Palette.Cinnabar, 58).Around(64, 102).Find<Text>("Label"),
            power = card.Label("Power", "", TextStyle.Amount with { Size = 17 }).At(41, 37, 100, 24),
            level = card.Label("Level", "", TextStyle.Strong with { Color = Palette.Mute }).At(132, 37, 80, 24).Right(),
            experience = profile.FillBar("Experience", 0, 224, 6).At(113, 95).Find<UIFillSlicedImage>("Fill"),
        });
    }

    private static PursePart Purse(RectTransform area)
    {
        PursePart purse = area.Purse(withPlus: true);

        // More of each is found in the backpack.
        ITEM_TYPE[] currencies = [ITEM_TYPE.Gold, ITEM_TYPE.Diamond, ITEM_TYPE.HeroExperience];
        // Zip pairs by position, so this rests on the order in which LobbyKit builds the
        // currencies: coin, gem, incense. It stops at the shorter side without an error, so a
        // currency added in one place alone would get no entry.
        foreach (var (plus, currency) in area.GetAllBelow<Button>().Zip(currencies))
            plus.OpensWindow(LobbyModule.BackpackId).Get<LobbyEntry>()!.subject = (uint)currency;
        // Stands to the right of the 446 that the currencies take, and is added after the loop, so
        // that its button cannot shift the pairs above.
        area.Sign("Settings", "gear", size: 36).Around(476, 37).OpensWindow(SettingsWindow.Id);
        return purse;
    }

    private static void Signs(RectTransform page)
    {
        Sign("Notices", "mail", 130, LobbyModule.NoticesId).Hinting(NEW_MSG_HINT_TYPE.Mail);
        Sign("TeaHouse", "chat", 232, LobbyModule.ChatId);

        // A sign has its lamp lit, and swings on its cord.
        Button Sign(string name, string icon, float y, string window)
        {
            // The hook is the point that the sign swings about. It sits 45 above the wanted height
            // and the sign hangs 45 below it: for Notices the hook is at 85 and the sign at 130.
            var hook = page.EmptyChild("Hook").On(Anchor.UpperRight, -52, y - 45);
            // Taking the phase from the height keeps the signs out of step: 130 gives about 0.43,
            // 232 about 0.77.
            hook.Swaying(3, 3.2f, phase: y / 300).Glow("Light", Palette.Lamp.WithAlpha(0.4f)).Sized(150, 150).Around(0, 45);
            hook.Stripe("Cord", Palette.Brass).At(-1, 0, 2, 14);
            return hook.Sign(name, icon, $"@Lobby.{name}").Around(0, 45).OpensWindow(window);
        }
    }

    private static void Tabs(RectTransform tabs)
    {
        // Tab raises this count at each call, so the order of the calls below is the order on the
        // bar.
        int count = 0;
        Tab("Heroes", "mask").OpensWindow(LobbyModule.HeroesId).Hinting(NEW_MSG_HINT_TYPE.Herolobbyhint);
        // It follows no particular hint, but the call is still needed: Page looks for this tab's
        // listener and hands it to LobbyWindow.
        Tab("Backpack", "bag").OpensWindow(LobbyModule.BackpackId).Hinting(NEW_MSG_HINT_TYPE.None);
        // The lobby itself is this tab, so it starts out chosen and opens no window.
        Tab("Ferry", "campaign").Find<Image>("Chosen").Shown(true);
        var dungeon = Tab("Dungeon", "dungeon").OpensWindow(DungeonModule.WindowId).Get<LobbyEntry>()!;
        dungeon.module = "Dungeon";
        dungeon.title = Require.Text("Lobby.Dungeon");
        Tab("Guild", "banner");

        Button Tab(string name, string icon)
        {
            float x = 106 * count++;
            // A divider belongs to the left edge of a tab, so the first one, at 0, goes without.
            if (x > 0)
            {
                tabs.Block("Line", Palette.Brass.WithAlpha(0.5f)).Sized(1.2f, 44).Around(x, 52);
                tabs.Picture("Diamond", Sprites.Widget("diamond")).Sized(9, 9).Around(x, 52).Tinted(Palette.Brass);
            }
            // A tab of 92 is centred in its step of 106, with 7 free on either side. The second
            // one starts at 106 + 7 = 113.
            var tab = tabs.Block(name, Color.Clear).At(x + 7, 8, 92, 81);
            // The caption is made twice, on the tab and on its lit plate, in the same place.
            // Showing the plate thus covers the plain caption with the brighter one.
            Caption(tab, TextStyle.Caption);
            Caption(tab.Skin("Chosen", "plate-lit").Shown(false), TextStyle.Title);
            // Added after the lit plate, or the plate would hide it. Hinting also looks for it by
            // this name.
            tab.Icon("Icon", icon, 48).Around(46, 30);
            return tab.Pressable();

            void Caption(Image on, TextStyle style) =>
                on.Label("Label", $"@Lobby.{name}", style with { Size = 18 }).At(0, 55, 92, 22).Centered();
        }
    }

    private static void ChatGlance(Image plate)
    {
        plate.Pressable(shrinks: false).OpensWindow(LobbyModule.ChatId);
        plate.Icon("Icon", "chat", 38).Around(350, 30);
        // The height of 52 holds two lines of 25 with 2 between them. The line built here starts
        // hidden.
        var line = plate.Child("Lines").At(10, 4, 318, 52).InColumn(spacing: 2, padding: 0).Child("Line").Sized(318, 25).Shown(false);
        var words = line.Child("Words").Fill(66, 0, 0, 0);
        // The three tags share one place to the left of the words, which begin at 66 to clear a
        // tag of 58. Two shown at once would cover each other.
        plate.DrivenBy(new ChatGlancePart
        {
            quiet = plate.Label("Quiet", "@Chat.Quiet", TextStyle.Muted).Fill(18, 0, 50, 0).Owner,
            line = line.DrivenBy(new ChatGlanceLinePart
            {
                world = Tag("World", Palette.Azure),
                cross = Tag("Cross", Palette.Jade),
                news = Tag("System", Palette.Cinnabar),
                speaker = words.Label("Speaker", "", TextStyle.Strong with { Color = Palette.Lamp }).Plain().WithEllipsis(140),
                words = words.Label("Text", "").Plain().WithEllipsis(),
            }),
        });

        SceneObject Tag(string channel, Color color) => line.Tag(channel, $"@Chat.{channel}", color, 58).At(0, 1).Owner;
    }

    /// <summary>
    /// Adds a new LobbyEntry at each call, so use it once per button. Callers that need more than
    /// the window fetch the entry afterwards with Get.
    /// </summary>
    private static Button OpensWindow(this Button button, string window)
    {
        button.Add<LobbyEntry>().window = Require.Asset(window);
        return button;
    }

    /// <summary>A red point that follows a hint of the server. Opening the window does not put it out: the server does.</summary>
    private static void Hinting(this Button button, NEW_MSG_HINT_TYPE hint)
    {
        // The point hangs on the child "Icon", so the button must have its icon before this is
        // called.
        var point = button.Find<Image>("Icon").RedPoint().On(Anchor.UpperRight);
        point.Add<UIShaker>().shakeType = UIShaker.ShakeType.listItemAppearScale;
        var listener = button.Add<UINewMsgHintListener>();
        listener._hintType = (int)hint;
        listener._objHintImage = point.Owner;
        listener.clickButtonAutoSendMsg = false;
    }
}
