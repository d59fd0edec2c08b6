/*
 * Plays the lobby through fed input against the test server and checks what the scene shows. Tests
 * start from ReachLobby or the login page, click controls by name or change and push data through
 * World.Server, then wait with Await, AwaitWords or AwaitWindow, because answers and windows take
 * frames to come. A plain assert reads the scene as it stands in that frame, so it belongs after
 * the wait that makes it meaningful. The private helpers at the end read news lines, the chosen
 * tab and red points from the live components.
 */
using System.Numerics;
using Engine;
using Engine.Input;
using Engine.Platform;
using Engine.Scene;
using Engine.Time;
using Engine.UI;
using Pbdef;
using Velquin.Server;

namespace World.Tests;

/// <summary>The lobby and its windows, used as a player would.</summary>
public sealed class LobbyTests : GameTest
{
    /// <summary>
    /// The key by which the board is opened and its instance found; the entry that is clicked has
    /// only the short name "Notices".
    /// </summary>
    private const string Notices = "Windows/Notices/UINotices";

    [Fact]
    public void Raising_a_hero_shows_in_the_window_the_lobby_and_the_marquee_until_the_incense_runs_out()
    {
        ReachLobby();
        Assert.True(HasRedPoint("Heroes"));
        // 141 pays for one raise but not for a second: the first click below succeeds, the next
        // one meets "Not enough incense".
        World.Server.Change(Uid, data => data.AssetsValues[(int)ITEM_TYPE.HeroExperience] = 141);
        Click("Heroes");
        AwaitWords("Raise Jin Yu to level 15");

        // The button names the level to come, the news the level reached: after one click it
        // offers 16 while the news tells of 15.
        Click("Raise");
        AwaitWords("Raise Jin Yu to level 16");
        Await(() => IsNews("raised Jin Yu to level 15!"));
        AssertShown("42,202", "Have 122.8k");
        Assert.False(HasRedPoint("Heroes"));

        Click("Raise");
        AwaitWords("Not enough incense");
    }

    [Fact]
    public void Each_skill_tells_its_effect_in_figures_and_has_the_room_for_it()
    {
        const string Heroes = "Windows/Heroes/UIHeroes";
        ReachLobby();
        Click("Heroes");
        Click("Skills");
        // Heroes are read from the client's own data, so the test covers the ones that this
        // account holds.
        uint[] ids = [.. ((HeroInfo)glib.G.S.DataSystem.Get(UserDataKey.serverheroInfo)!).Heros.Select(hero => hero.BasePartData!.Hid)];
        foreach (string language in (string[])[SupportedLanguages.Chinese, SupportedLanguages.English])
        {
            Language.Switch(language);
            foreach (uint id in ids)
            {
                UIManager.OpenWinDirectly(Heroes, data: new glib.ParamDataBusFull { uInt0 = id });
                Step(2, Frame);
                Text[] effects = [.. SceneObject.FindAll<Text>().Where(text => text.Name == "Effect")];
                // The count comes first, since Assert.All passes on an empty list and a window
                // without effects would go unnoticed.
                Assert.Equal(4, effects.Length);
                // A figure other than zero is required: "+10%" would pass, "+0%" would not.
                Assert.All(effects, text => Assert.Matches("[1-9]", text.Content));
                // The height that the words need is held against the box they are drawn in; the
                // lower bound of 1 also refuses a text that takes no height.
                Assert.All(effects, text => Assert.InRange(text.PreferredHeight, 1, text.RectTransform.Size.Y));
            }
        }
    }

    [Fact]
    public void News_wait_for_the_end_of_a_fight()
    {
        ReachLobby();
        Click("Heroes");
        Click("Raise");
        Await(() => IsNews("to level 15!"));
        InputFeed.KeyPress(Key.Escape);
        Click("March");
        AwaitWindow("Battle/Screen/UIBattle");
        // Each string ends with the empty string, so this asks for no news line at all, whatever
        // it says.
        Assert.False(IsNews(""));

        Click("Skip");
        Click("Onward");
        // The same line has to be seen again after the battle, so news may be held back by a fight
        // but not dropped.
        Await(() => IsNews("to level 15!"));
    }

    [Fact]
    public void A_used_item_turns_into_its_gain_and_its_last_leaves_the_backpack()
    {
        ReachLobby();
        World.Server.Change(Uid, data =>
        {
            // Single throws unless the account holds exactly one entry with id 103, so the test
            // depends on the items the account starts with.
            ItemPackageItem journal = data.ItemPackage!.Items.Single(item => item.BaseInfo!.Id == 103);
            journal.BaseInfo!.Num = 1;
            data.ItemPackage = new ItemPackage { Items = { journal } };
        });
        // The window is opened only when the client's copy has shrunk to the one item; earlier,
        // "Use" could fall on something else.
        Await(() => glib.G.S.DataSystem.Get(UserDataKey.serverItemPackage) is ItemPackage { Items.Count: 1 });
        Click("Backpack");
        AwaitWords("Traveller's Journal");
        Assert.True(HasRedPoint("Backpack"));

        Click("Use");
        AwaitWords("You have reached level 2!");
        AssertShown("Received Experience ×80", "Lv. 2", "You have 0");
        Assert.False(HasRedPoint("Backpack"));
        Assert.Null(Reachable("Use"));

        // The journal was the whole package, so there is no gear to list and the tab must say so.
        Click("Gear");
        AssertShown("Nothing in here");
    }

    [Fact]
    public void One_tab_is_chosen_at_a_time_and_the_back_key_closes_only_the_top_window()
    {
        ReachLobby();
        Assert.Equal("Ferry", ChosenTab());
        Click("Backpack");
        AwaitWords("Long-life Peach");
        Click("Settings");
        AwaitWords("Log out");
        // Settings lies over the backpack here. One press may take away only the upper window, so
        // the chosen tab stays "Backpack".
        InputFeed.KeyPress(Key.Escape);
        Await(() => !Words.Contains("Log out"));
        Assert.Equal("Backpack", ChosenTab());

        Click("Heroes");
        // Both halves must hold in the same frame: the heroes' window takes the backpack's place
        // and does not lie over it.
        Await(() => Words.Contains("Raise Jin Yu") && !Words.Contains("Long-life Peach"));
        Assert.Equal("Heroes", ChosenTab());

        // This window leaves no room for the tabs.
        Assert.Null(Reachable("Backpack"));
        // The tabs cannot be clicked here, so the way back is a click at the middle of the
        // window's edge, 12 pixels in.
        ClickAt(new(Screen.Width / 2f, 12));
        Await(() => !Words.Contains("Raise Jin Yu") && Reachable("Notices") != null);
        Assert.Equal("Ferry", ChosenTab());
    }

    [Fact]
    public void The_plus_beside_a_currency_leads_to_an_item_that_gives_it_also_when_none_is_left()
    {
        ReachLobby();
        // Without item 105 the star gems have no owned source left, which is why the first row
        // below expects no "Use" while the other two do.
        World.Server.Change(Uid, data => data.ItemPackage!.Items.Remove(data.ItemPackage.Items.Single(item => item.BaseInfo!.Id == 105)));
        // The three pluses share one name, so they are told apart by their x alone.
        foreach (var (x, offer, isOwned) in ((int, string, bool)[])
            [(1110, "Star gems +300", false), (965, "Coins +20,000", true), (1263, "Incense +120", true)])
        {
            Await(() => Reachable("Plus") != null);
            ClickAt(new(x, 713));
            AwaitWords(offer);
            // Read from left to right: (Reachable("Use") != null) == isOwned. The button must be
            // there for an owned item and missing for the other.
            Await(() => Reachable("Use") != null == isOwned);
            // Each round ends on the gear tab, so the next plus has to bring its item into view by
            // itself.
            Click("Gear");
        }
    }

    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    [InlineData(5)]
    public void A_double_click_on_an_entry_opens_its_window_once_and_leaves_it_open(int framesBetween)
    {
        ReachLobby();
        Await(() => Reachable("Notices") != null);
        // The place is kept from before the first click, because by the second one the window may
        // already cover the entry.
        var entry = Reachable("Notices")!.Value;
        ClickAt(entry);
        Step(framesBetween, Frame);
        ClickAt(entry);
        // A second click that closed the window would have done so within these frames; only then
        // are the words looked for.
        Step(20, Frame);
        AwaitWords("The moon is lit");
    }

    [Fact]
    public void A_line_of_chat_that_is_lost_with_the_link_comes_back_and_can_be_sent_again()
    {
        ReachLobby();
        Click("Chat");
        Click("Field");
        InputField field = SceneObject.FindAll<InputField>().Single();
        World.Server.Game.Faults = new() { DropOnRequest = true };
        field.Content = "Still there?";
        Click("Send");
        // The field held these words before the send too, so the hint is what shows that the send
        // has failed.
        Await(() => field.Content == "Still there?" && Words.Contains("try again later"));

        World.Server.Game.Faults = default;
        // The old hint has to be gone first, or it could be taken for the outcome of the second
        // try.
        Await(() => !Words.Contains("try again later"));
        Click("Send");
        Await(() => field.Content == "" && Words.Contains("Still there?"));
        TakeErrors("Connection");
    }

    [Fact]
    public void What_is_typed_in_the_chat_waits_for_its_player_until_it_is_sent()
    {
        ReachLobby();
        Open();
        // The field is not clicked before typing, so the text arrives only if the field has the
        // focus on opening and keeps it through a change of channel. Both channels share one
        // draft: "[wink]" from one and "[sly]" from the other end up side by side.
        Click("Cross");
        InputFeed.Text("[wink]");
        Step();
        Click("World");
        InputFeed.Text("[sly]");
        Step();
        Click("Close");
        Open();
        Assert.Equal("[wink][sly]", Field().Content);

        // Faces alone are no empty line in the lobby's foot.
        Click("Send");
        AssertShown("[wink][sly]");
        Click("Close");
        Open();
        Assert.Equal("", Field().Content);

        // Closing the window kept the draft above; a logout must not. The line is left unsent, and
        // after entering again the field has to be empty.
        InputFeed.Text("Whose is this?");
        Step();
        EventCenter.Invoke(EventNames.Logout);
        AwaitWindow(WinID.UILoginMainPage);
        Enter();
        Open();
        Assert.Equal("", Field().Content);

        void Open()
        {
            Click("Chat");
            Await(() => Reachable("Send") != null);
        }

        // Looked up anew at each call, so that no reference outlives a closed window or a logout.
        static InputField Field() => SceneObject.FindFirst<InputField>()!;
    }

    [Fact]
    public void Full_screen_is_there_again_at_the_next_start()
    {
        ReachLoginPage();
        Click("Settings");
        Await(() => Reachable("Close") != null);
        SceneObject.FindAll<Toggle>().Single(toggle => toggle.Transform.Parent!.Name == "FullScreen").IsOn = true;

        // The check handed to Launch requires that full screen is off, so the true found
        // afterwards comes from the new start and is not left over from the click.
        Launch(() => Assert.False(Screen.FullScreen));
        AwaitWindow(WinID.UILoginMainPage);
        Assert.True(Screen.FullScreen);
    }

    [Fact]
    public void The_backpacks_tabs_sort_its_items_and_gear_cannot_be_used_up()
    {
        ReachLobby();
        Click("Backpack");
        Click("Gear");
        AssertShown("Bronze Helm", "Health +20 a level");
        // The missing button counts only because the gear's own text has been seen first.
        Assert.Null(Reachable("Use"));

        Click("Supplies");
        AssertShown("Long-life Peach", "Incense +120");
    }

    [Fact]
    public void The_boards_red_point_goes_out_once_each_notice_has_been_open()
    {
        ReachLobby();
        // Each visit must bring the next notice in this order, and the red point is required
        // before all three. A board that put it out after the first or second visit fails.
        foreach (string news in (string[])["The moon is lit", "Heroes rise by", "is open all night"])
        {
            Assert.True(HasRedPoint("Notices"));
            Click("Notices");
            AwaitWords(news);
            Click("Close");
        }
        Await(() => !HasRedPoint("Notices"));
    }

    [Theory]
    [InlineData("Heroes", "Raise Jin Yu", "将烬羽升至")]
    [InlineData("Backpack", "Long-life Peach", "三千年一熟")]
    [InlineData("Notices", "The moon is lit", "月亮已经点上")]
    [InlineData("Chat", "Say something", "说点什么")]
    [InlineData("Settings", "Log out", "退出登录")]
    public void An_entry_answers_and_what_it_opens_follows_the_language(string entry, string english, string chinese)
    {
        ReachLobby();
        Click(entry);
        AwaitWords(english);
        // The window stays open through the switch, so its words have to change in place.
        Language.Switch(SupportedLanguages.Chinese);
        AwaitWords(chinese);
        // 万 stands for ten thousand: 12.8万 is 128,000, so figures follow the language in their
        // unit as well as the words around them.
        AwaitWords("12.8万");
    }

    [Fact]
    public void The_settings_show_at_the_next_visit_what_was_chosen_before_the_logout()
    {
        ReachLobby();
        Click("Settings");
        Click("2");
        Click("Name");
        // Selects the old name, so that the typed one replaces it and is not added to it.
        InputFeed.KeyPress(Key.LeftControl, Key.A);
        InputFeed.Text("Shen");
        Step();
        Click("Rename");
        AwaitWords("Your name has been changed");
        // The choice has to reach both the running clock and the stored preferences; either alone
        // would lose it now or at the next start.
        Assert.Equal((120, 120), (GameClock.TargetFrameRate, Preferences.Get(Config.FRAME_RATE_KEY, 0)));

        Click("LogOut");
        Click("Settings");
        // Waits for the window first; before it is there, the missing "LogOut" below would prove
        // nothing.
        Await(() => Reachable("2") != null);
        Assert.Null(Reachable("LogOut"));
        // Only switched-on toggles that belong to a group count. Distinct folds repeated labels
        // and Order makes the place in the scene irrelevant, so "EN" comes before "Finest".
        Assert.Equal(["EN", "Finest"], SceneObject.FindAll<Toggle>().Where(plate => plate is { IsOn: true, Group: not null })
            .Select(plate => plate.GetAllBelow<Text>()[0].Content).Distinct().Order());
        Click("Close");
        Enter();
        AssertShown("Shen");
    }

    [Theory]
    [InlineData("World")]
    [InlineData("Cross")]
    public void Two_running_clients_hear_each_other_and_read_no_mark_up(string channel)
    {
        const string Greeting = "Anybody on the road?", Reply = "<size=400><color=red>Here</color></size>";
        ReachLobby();
        Click("Chat");
        // The chat opens on "World", so only another channel needs a click.
        if (channel != "World")
            Click(channel);

        Click("Field");
        InputFeed.Text(Greeting);
        Step();
        Click("Send");
        // The input field holds the same words until they are sent, so texts inside it are left
        // out and only the line in the list counts.
        Await(() => SceneObject.FindAll<Text>().Any(text => text.Content == Greeting && text.GetAbove<InputField>() == null));

        using var other = new GameProgram();
        var visit = new Visit().Click(200, 710).Click(channel == "World" ? 370 : 498, 158).Click(600, 634).Type(Reply).Look();
        // The recorded client runs to its end before this one goes on; its reply is awaited here
        // afterwards.
        GameRun run = visit.Run(other, "--server", World.Files.Address);

        AwaitWords(NewEmojiText.Escape(Reply));
        Assert.All(SceneObject.FindAll<Text>().Where(text => text.Content.Contains("<size")), text => Assert.False(text.RichText));
        AssertShown("行者 10002");

        // The other one's own bubble is the second, below the greeting.
        var picture = run.Pictures.Values.Single();
        // Picture rows count downwards, so 342 lies below 255. The blue part must be above 60 in
        // the upper bubble and from 37 to 59 in the lower, which tells the two bubbles apart.
        Assert.Equal((true, true), (picture.GetPixel(403, 255).Blue > 60, picture.GetPixel(403, 342).Blue is > 36 and < 60));
    }

    [Fact]
    public void A_line_of_chat_shows_its_faces_and_a_heros_name_leads_to_that_hero_who_answers_a_click()
    {
        ReachLobby();
        Click("Chat");
        Click("Field");
        InputFeed.Text("Lan [0x02|900=rage] ");
        Step();
        Click("wink");
        Click("Send");
        Await(() => SceneObject.FindFirst<NewEmojiText>()?.Transform.ChildCount > 0);
        var line = SceneObject.FindFirst<NewEmojiText>()!;
        // Single asks for exactly one face, although the line holds both a typed text in brackets
        // and a picked face.
        Assert.Equal("face-6", line.GetAllBelow<Image>().Single().Sprite!.Name);

        // Glyph 0 is the "L" of "Lan", so the click falls on the hero's name.
        ClickOnGlyph(line, 0);

        AwaitWords("Raise Lan to level");
        // The figure has to be at rest before the click, so that the attack that follows is the
        // answer to it.
        Await(() => Motion() == "idle");
        ClickAt(Global.uiCamera!.WorldToScreen(Hero()!.GetPointByIndex(RolePoints.Center)!.Transform.Position).To2D());
        Await(() => Motion() == "attack");
        Await(() => Motion() == "idle");

        // Null while no figure is there, and Motion passes that null on, so the waits above keep
        // asking instead of failing.
        static RoleWarrior? Hero() => SceneObject.FindAll<RoleWarrior>().SingleOrDefault(hero => hero.Name == "Figure");
        static string? Motion() => Hero()?.SkeletonGraphic?.Player?.Current(0)?.AnimationName;
    }

    [Fact]
    public void The_chat_follows_new_lines_through_a_change_of_channel_and_of_language()
    {
        ReachLobby();
        Click("Chat");
        Await(() => Reachable("Send") != null);
        var list = SceneObject.FindFirst<ChatLoopListControll>()!.scroller;
        Say(12);
        // Indexes start at 0: with 12 lines, 11 means that the newest one is in view.
        Assert.Equal(11, list.EndDataIndex);

        Click("Cross");
        // The lines were said in "World", so the other channel must be empty and not show them
        // too.
        Assert.Equal(0, list.NumberOfCells);
        Click("World");
        Language.Switch(SupportedLanguages.Chinese);
        Assert.Equal((12, 11), (list.NumberOfCells, list.EndDataIndex));

        // In the lobby's foot, which has no room for faces, and where the wide colon must not shorten the name.
        AssertShown("Line 12");
        AssertShown("Wanderer 10001：");

        // Starts from an empty list: each line is sent only when the count equals the number of
        // the one before, which keeps their order certain.
        void Say(int count)
        {
            foreach (int number in Enumerable.Range(1, count))
            {
                SceneObject.FindFirst<InputField>()!.Content = $"Line {number} [wink]";
                Click("Send");
                Await(() => list.NumberOfCells == number);
            }
        }
    }

    [Fact]
    public void The_chat_opens_at_its_newest_line_and_follows_others_unless_the_player_reads_further_up()
    {
        ReachLobby();
        foreach (int number in Enumerable.Range(1, 11))
            Hear(number);
        AwaitWords("Line 11");
        Click("Chat");
        Await(() => Reachable("Send") != null);
        var list = SceneObject.FindFirst<ChatLoopListControll>()!.scroller;
        Assert.Equal(10, list.EndDataIndex);

        Hear(12);
        Await(() => list.NumberOfCells == 12);
        Assert.Equal(11, list.EndDataIndex);

        list.ScrollPosition = 0;
        Hear(13);
        Await(() => list.NumberOfCells == 13);
        Assert.Equal(0, list.StartDataIndex);

        // The number serves as the message's id too, so no two lines share one.
        void Hear(int number) => World.Server.Push(Uid, new ChatMessageNotify
        {
            ChannelType = (uint)CHAT_CHANNEL_TYPE.ChanneltypeWorld,
            Msg = new() { Sid = (ulong)number, SenderUid = 1, SenderName = "Lan", Message = $"Line {number}" },
        });
    }

    [Fact]
    public void The_notice_board_is_complete_when_it_is_first_seen()
    {
        ReachLobby();
        Await(() => Reachable("Notices") != null);
        Vector2 entry = Reachable("Notices")!.Value;
        InputFeed.MouseDown(entry);
        InputFeed.MouseUp(entry);
        // Stops at the first frame in which the board can be seen. The titles are then checked
        // once, without waiting, so a board that fills up later fails.
        Await(() => UIManagerNew.Instance.GetWinInstance(Notices)?.Get<CanvasGroup>()!.Alpha > 0);

        Assert.All(["Welcome to Amber Ferry", "Of Incense and Peaches", "The Tea House Is Open"], title => Assert.Contains(title, Words));
    }

    [Theory]
    [InlineData("its layer is switched off and on")]
    [InlineData("the player clicks again")]
    [InlineData("it is asked for again as it comes")]
    public void A_window_that_waits_for_a_late_answer_comes_also_when(string somethingHappens)
    {
        ReachLobby();
        Await(() => Reachable("Notices") != null);
        Vector2 entry = Reachable("Notices")!.Value;
        // Only the answer to MailGetReq is late; other requests go on as usual, so the window is
        // the one thing kept waiting.
        Disturb(message => message is MailGetReq ? RequestFault.Late : RequestFault.None);
        ClickAt(entry);
        AwaitWindow(Notices);
        UIWin board = UIManagerNew.Instance.GetWinInstance(Notices)!;
        CanvasGroup content = board.Get<CanvasGroup>()!;

        // The words of the case choose the branch: "layer", "click", or neither for the third.
        // Rewording a case can change what it tests.
        if (somethingHappens.Contains("layer"))
        {
            Step(2, Frame);
            board.Transform.Parent!.Owner.Active = false;
            board.Transform.Parent.Owner.Active = true;
        }
        else if (somethingHappens.Contains("click"))
        {
            Step(7, Frame);
            // Still invisible after seven frames, which proves that the second click comes during
            // the wait and not after it.
            Assert.Equal(0, content.Alpha);
            ClickAt(entry);
        }
        else
        {
            // Here the second request is timed to the moment when the board begins to show.
            Await(() => content.Alpha > 0);
            UIManager.OpenWinDirectly(Notices);
        }

        Step(20, Frame);
        Assert.True(IsOpen(Notices));
        Assert.Equal(1, content.Alpha);
    }

    [Fact]
    public void A_link_in_a_notice_opens_the_window_that_it_names()
    {
        ReachLobby();
        Click("Notices");
        AwaitWords("The moon is lit");
        Step(10, Frame);
        var notice = SceneObject.FindFirst<RichText>()!;

        // The place of "Six" in the raw content serves as the glyph's number, so it has to be
        // searched in Content and not in the text as seen.
        ClickOnGlyph(notice, notice.Content.IndexOf("Six", StringComparison.Ordinal));

        Await(() => Words.Contains("Raise Jin Yu") && !Words.Contains("The moon is lit"));
        Await(() => ChosenTab() == "Heroes");
    }

    [Fact]
    public void Another_notice_has_its_own_icons_and_underlines_from_the_first_frame()
    {
        ReachLobby();
        Click("Notices");
        AwaitWords("The moon is lit");
        Step(10, Frame);
        var notice = SceneObject.FindFirst<RichText>()!;
        Vector2 row = PointOfGlyph(SceneObject.FindAll<Text>().Single(text => text.Content == "Of Incense and Peaches"), 0);

        InputFeed.MouseDown(row);
        InputFeed.MouseUp(row);
        Step(1, Frame);
        // Taken one frame after the click and compared with the state ten frames later, so icons
        // that move or appear late are found out.
        string[] atFirst = Pictures();
        Step(10, Frame);

        Assert.Equal(3, atFirst.Length);
        Assert.Equal(Pictures(), atFirst);

        // Place and size are written out as text and sorted, so the order of the children plays no
        // part in the comparison.
        string[] Pictures() =>
            [.. notice.GetAllBelow<Image>().Select(image => $"{image.Transform.LocalPosition} {image.RectTransform.Size}").Order()];
    }

    /// <summary>Each as a whole text, once the figures have counted their way there.</summary>
    private void AssertShown(params string[] texts) =>
        Await(() => !texts.Except(Words.Split('\n')).Any(), $"not all of {string.Join(", ", texts)} are shown");

    /// <summary>
    /// Compares only the end of a line, so the player's name in front of it does not matter.
    /// </summary>
    private static bool IsNews(string ending) =>
        SceneObject.FindAll<Horseracelampitem>().Any(line => line.Get<Text>()!.Content.EndsWith(ending));

    /// <summary>
    /// Single throws when no tab or more than one is chosen, so each call also checks that rule.
    /// The parent's name is tested first, because only the buttons under "Tabs" are expected to
    /// have a child "Chosen".
    /// </summary>
    private static string ChosenTab() => SceneObject.FindAll<Button>().Where(tab => tab.Get<TabButton>() == null)
        .Single(tab => tab.Transform.Parent!.Name == "Tabs" && tab.Transform.FindChild("Chosen")!.Owner.Active).Name;

    /// <summary>
    /// Throws unless exactly one listener bears the entry's name, so a renamed entry fails loudly
    /// and does not pass for one without a point.
    /// </summary>
    private static bool HasRedPoint(string entry) =>
        SceneObject.FindAll<UINewMsgHintListener>().Single(listener => listener.Name == entry)._objHintImage!.Active;
}
