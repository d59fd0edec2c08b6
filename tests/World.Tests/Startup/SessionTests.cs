/*
 * Follows a player through login, logout, lost connections, farewells of the server and damaged
 * files, with client and server running together in one test. ReachLobby or ReachLoginPage sets
 * the start, Enter and LogOut move between the two screens, and World.Server is stopped, resumed
 * or made to push in between. Uid tells who is logged in and is 0 when nobody is. Tests that break
 * the connection take the logged "Connection" errors at their end. Where a test disposes World, it
 * opens a new one in its place, because the later steps and the cleanup work with that property.
 */
using System.Numerics;
using Engine;
using Engine.Input;
using Engine.Platform;
using Engine.Scene;
using Engine.UI;
using glib;
using Pbdef;
using Protocol;
using Velquin.Server;

namespace World.Tests;

/// <summary>From the login page into the lobby, and every way back.</summary>
public sealed class SessionTests : GameTest
{
    private const string Reconnecting = "Connecting again";

    [Fact]
    public void A_player_logs_out_comes_back_as_another_and_then_as_the_first()
    {
        ReachLobby();
        ulong guest = Uid;

        LogOut();
        // A logout clears the player as well as the status; the comparisons of Uid below rely on
        // that.
        Assert.Equal((0ul, GameStatus.Login), (Uid, Global.gameStatus));
        Click("Account");
        Click("Named");
        // The field is still empty, so the click must bring this message and no login.
        AwaitWords("Enter a name first");
        Click("Name");
        InputFeed.KeyPress(Key.Y);
        InputFeed.Text("yun");
        Step();
        Click("Named");
        Enter();
        Assert.NotEqual(guest, Uid);
        Assert.Equal(GameStatus.Playing, Global.gameStatus);
        ulong named = Uid;

        LogOut();
        Assert.Equal((int)named, Utils.GetLastLoginUIDFromCache());
        // The guest's account has to outlive the login under a name, so that choosing Guest gives
        // the first Uid again and not a new player.
        Click("Account");
        Click("Guest");
        Enter();
        Assert.Equal(guest, Uid);
    }

    [Fact]
    public void A_double_click_on_the_account_leaves_its_field_ready_for_typing()
    {
        ReachLoginPage();
        Await(() => Reachable("Account") != null);
        Vector2 button = Reachable("Account")!.Value;
        ClickAt(button);
        Await(() => Selectable.Selected is InputField);
        // The second click goes to where the button was, although the field is selected by now. If
        // it took the selection away, the text would not arrive in the field.
        ClickAt(button);
        InputFeed.Text("yun");
        Step();
        Assert.Equal("yun", (Selectable.Selected as InputField)?.Content);
    }

    [Fact]
    public void A_second_copy_of_the_game_on_the_same_folder_refuses_to_start()
    {
        // World already holds TempFolder, so the second program has to end with exit code 1 and
        // say why.
        using var second = new GameProgram();
        Assert.Contains("open already", second.Run(1, options: ["--data", TempFolder]).Expect(1).Log);

        // Once the first world is disposed, the same folder must open again.
        World.Dispose();
        World = OpenWorld();
    }

    [Theory]
    [InlineData(false, "is forgotten when you quit")]
    [InlineData(true, "is damaged")]
    public void A_guest_whose_account_is_not_kept_is_told_once_and_stays_the_same_for_this_run(bool isFile, string words)
    {
        ReachLoginPage();
        // Both cases spoil the place of the secrets before the first login: a lone brace is not
        // complete JSON, and a directory of that name keeps a file from being written there.
        string path = Path.Combine(App.PersistentPath, SecretStore.FileName);
        if (isFile)
            File.WriteAllText(path, "{");
        else
            Directory.CreateDirectory(path);
        Click("Enter");
        AwaitWords(words);
        Click("Ok");
        AwaitWindow(WinID.UILobbyMain);
        ulong guest = Uid;

        LogOut();
        // Enter gets through without another Ok, so the warning does not come a second time, and
        // the Uid shows that the account was remembered for this run.
        Enter();
        Assert.Equal(guest, Uid);
        TakeErrors(SecretStore.FileName);
    }

    [Fact]
    public void Whoever_played_under_a_name_is_told_when_that_is_lost_with_the_preferences()
    {
        string folder = Directory.CreateDirectory(Path.Combine(TempFolder, "Data")).FullName;
        // Written before the launch, so that the client meets the broken preferences when it first
        // reads them.
        File.WriteAllText(Path.Combine(folder, Preferences.FileName), "{");
        ReachLoginPage();
        Click("Enter");
        AwaitWords("log out and enter it again");
        Click("Ok");
        AwaitWindow(WinID.UILobbyMain);
    }

    [Fact]
    public void The_volume_that_a_newcomer_sets_on_the_login_page_holds_in_the_lobby()
    {
        ReachLoginPage();
        // Nobody is logged in yet, and a newcomer has no volume of their own, so this value has to
        // be carried over.
        Settings.sound = 0.1f;
        Enter();
        Assert.Equal(0.1f, Settings.sound);

        Settings.sound = 0.3f;
        LogOut();
        // Now the player has a volume of their own, 0.3, and the 0.6 set on the login page must
        // give way to it.
        Settings.sound = 0.6f;
        Enter();
        Assert.Equal(0.3f, Settings.sound);
    }

    [Fact]
    public void What_follows_a_pause_depends_on_its_length()
    {
        ReachLobby();
        List<string> raised = [];
        foreach (string name in (string[])[EventNames.OnGameRePlayed, EventNames.GameUpdated, EventNames.Logout])
            EventCenter.AddListener(name, _ => raised.Add(name));

        // The values sit on both sides of the limits at 60 and 300 seconds. Five pauses give four
        // events: none for 0, a replay for 59.9, an update for 60 and 299.9, and a logout for 300.
        foreach (double seconds in (double[])[0, 59.9, 60, 299.9, 300])
        {
            GameLoop.NotifyPaused(true);
            Time.Advance(seconds);
            GameLoop.NotifyPaused(false);
        }

        Assert.Equal([EventNames.OnGameRePlayed, EventNames.GameUpdated, EventNames.GameUpdated, EventNames.Logout], raised);
        AwaitWindow(WinID.UILoginMainPage);
        TakeErrors("Connection");
        Enter();
    }

    [Fact]
    public void A_server_that_stops_and_starts_again_finds_its_player_waiting()
    {
        ReachLobby();
        ulong player = Uid;
        World.Dispose();
        AwaitWords(Reconnecting);

        World = OpenWorld();
        // Changed on the new server while the client is away. The name can reach the client only
        // if it fetches the player's data again, so waiting for it proves more than a restored
        // connection.
        World.Server.Change(player, data => data.PropertyInfo!.Base!.Name = "Meanwhile");
        Await(() => Global.userData.Nick_name == "Meanwhile" && !Words.Contains(Reconnecting));

        Assert.True(IsOpen(WinID.UILobbyMain));
        Assert.Equal(player, Uid);
        // The chat has a connection of its own, which may come back later than that of the game.
        Await(() => World.Server.Chat.OpenConnections == 1, "the chat has not found its new port");
        TakeErrors("Connection");
    }

    [Fact]
    public void The_reconnect_window_stays_until_the_player_is_logged_in_again()
    {
        ReachLobby();
        World.Server.Stop();
        AwaitWindow("Embed/UICommon/UIReconnect");
        World.Server.Resume();
        Await(() => !IsOpen("Embed/UICommon/UIReconnect"));

        IMessage? answer = null;
        // Sent as soon as the window has gone. If it closed on the bare connection, before the
        // login was repeated, this request would not be answered with 0.
        G.S.CommunicationSystem.SendMessage(new ChatInitReq(), message => answer = message);
        Await(() => answer != null);

        Assert.Equal(0, Assert.IsType<ChatInitRsp>(answer).Ret);
        TakeErrors("Connection");
    }

    [Fact]
    public void A_player_who_will_not_wait_is_told_that_the_server_is_away_and_can_try_again()
    {
        ReachLobby();
        World.Server.Stop();
        Click("GiveUp");
        Click("Enter");
        AwaitWords("The server does not answer");

        World.Server.Resume();
        Click("Retry");
        AwaitWindow(WinID.UILobbyMain);
        TakeErrors("Connection");
    }

    [Fact]
    public void A_relogin_that_is_refused_is_told_and_leads_to_the_login_page()
    {
        ReachLobby();
        // Only the repeated login is refused; an ordinary LoginReq still passes, which the Enter
        // below needs.
        Disturb(request => request is ReLoginReq ? RequestFault.Refused : RequestFault.None);
        World.Server.Game.DropConnections();

        Click("Ok");
        Enter();
        TakeErrors("Connection");
    }

    [Theory]
    [InlineData(true, "has ended your session")]
    [InlineData(false, "is shutting down")]
    public void A_farewell_of_the_server_is_shown_and_leads_to_the_login_page(bool kick, string reason)
    {
        ReachLobby();
        if (kick)
            World.Server.Kick(Uid, "Back at ten");
        else
            World.Server.ShutDown("Back at ten");
        AwaitWords(reason);
        // The farewell also ends the connection. Three seconds give a reconnect the time to start
        // and cover the message, which must not happen.
        Pass(3, Frame);
        Assert.Contains("Back at ten", Words);
        Assert.DoesNotContain(Reconnecting, Words);

        Click("Ok");
        World.Server.Resume();
        Enter();
        TakeErrors("Connection");
    }

    [Fact]
    public void A_farewell_that_crosses_the_players_own_logout_is_not_shown()
    {
        ReachLoginPage();
        // Tries eight distances, 0 to 7 frames, between the logout and the farewell. The number is
        // the message of the assertion, so a failure names its distance.
        for (int framesBetween = 0; framesBetween < 8; framesBetween++)
        {
            Enter();
            EventCenter.Invoke(EventNames.Logout);
            Step(framesBetween, Frame);
            // Raised on the client directly, because a push through the server would not arrive in
            // an exactly chosen frame.
            EventCenter.Invoke(EventNames.OnBeKickOutNotify, new BeKickOutNotify());
            Pass(1, Frame);
            Assert.False(Words.Contains("has ended your session"), $"{framesBetween}");
        }
    }

    [Theory]
    [InlineData(1, 0, "under maintenance")]
    [InlineData(0, int.MaxValue, "a newer version")]
    public void The_version_check_can_bar_the_way(uint maintenance, uint oldestAccepted, string message)
    {
        // The answer is changed before the client starts and can ask for it. With int.MaxValue as
        // the oldest accepted version, the client's own is too old.
        CheckUpdateRsp answer = World.Server.Entrance.VersionAnswer;
        (answer.ServerMaintain, answer.Compatibility) = (maintenance, oldestAccepted);
        ReachLoginPage();
        Click("Enter");
        AwaitWords(message);
        Pass(1, Frame);

        // Nobody is logged in, and neither putting it off nor entering is offered.
        Assert.Equal((0ul, null, null), (Uid, Reachable("Later"), Reachable("Enter")));
    }

    [Fact]
    public void Each_push_reaches_its_key_also_after_a_logout()
    {
        ReachLobby();
        LogOut();
        Enter();
        // Inverted in the push below, because a value equal to the old one would not count as a
        // change.
        bool isNew = G.S.DataSystem.Get(UserDataKey.is_new_user) is true;
        var hireList = new FriendHireHeroDataDiffChangeNotify { NextClearTime = 9 };
        var portraits = new PortraitChangeNotify { ProtraitAttrs = { new PortraitAttr() } };
        var gold = new AssetUpdateItem { Type = (uint)ITEM_TYPE.Gold, CurrentValue = 77 };

        // A module of 0 goes first: once the others have arrived, it has too.
        World.Server.Push(Uid, new CommonStartNotify());
        // Each row holds a push, the key it must change and a test of the new value. Bit 40 of
        // NewBoolHints, for example, has to arrive as 1 under msg_hint_40, and ModuleId 7 under
        // customNotifyKey7.
        foreach (var (push, key, isPushed) in ((IMessage, string, Func<object?, bool>)[])
            [
                (new UserDataChangeNotify { Data = new() { IsNewUsr = !isNew } }, UserDataKey.is_new_user, value => value is bool),
                (hireList, "userFriendHireHeroInfo", value => value is FriendHireHeroDataDiffChangeNotify { NextClearTime: 9 }),
                (new AssetUpdateNotify { UpdateItems = { gold } }, UserDataKey.golds, value => value is 77L),
                (new NewMsgHintInfoNotify { NewBoolHints = 1ul << 40 }, "msg_hint_40", value => $"{value}" == "1"),
                (new UserFormationChangeNotify { Data = new() }, "playerHeroBattleArray", value => value is UserFormationInfo),
                (portraits, "portraitAttrs", value => value is IList<PortraitAttr> { Count: 1 }),
                (new CommonStartNotify { ModuleId = 7 }, "customNotifyKey7", value => value is 1u),
                (new CombineChangeNotify { ChangedData = new() }, "userCombineData", value => value is UserCombineData),
            ])
        {
            // Read just before the push, so that a value left by an earlier one cannot pass for
            // its result.
            object? before = G.S.DataSystem.Get(key);
            World.Server.Push(Uid, push);
            Await(() => G.S.DataSystem.Get(key) is var value && !Equals(value, before) && isPushed(value), $"{key} has not changed");
        }
        Assert.Null(G.S.DataSystem.Get("customNotifyKey0"));
    }

    [Fact]
    public void A_new_day_is_announced_once_when_the_old_one_ends_also_after_a_logout()
    {
        ReachLobby();
        // Logging in twice shows whether the first session left something behind that would count
        // each day double.
        LogOut();
        Enter();
        int days = 0;
        EventCenter.AddListener(EventNames.NewDays, _ => days++);

        foreach (int expected in (int[])[0, 1])
        {
            // Ten seconds of the day remain. After 8 the count is unchanged, after 3 more, 11 in
            // all, it has risen by exactly one; the second round repeats this for the following
            // day.
            Time.Advance(NewDays.UpdateRemainTime() - 10);
            Pass(8, Frame);
            Assert.Equal(expected, days);
            Pass(3, Frame);
            Assert.Equal(expected + 1, days);
        }
        TakeErrors("Connection");
    }

    [Fact]
    public void A_recording_silences_the_game_which_swells_again_afterwards()
    {
        ReachLoginPage();
        AudioRecorder.OnRecordStartCallback!();
        Assert.Equal(0, Settings.GlobalVolumeMultiplier);
        AudioRecorder.OnRecordEndCallback!();
        Pass(0.3, Frame);
        // Neither silent nor at full volume after 0.3 seconds, so the sound rises gradually.
        Assert.InRange(Settings.GlobalVolumeMultiplier, 0.1f, 0.9f);

        // A second recording begins before the sound is back.
        AudioRecorder.OnRecordStartCallback();
        // The rise that was under way has to stop, or the volume would climb during the recording.
        Pass(1, Frame);
        Assert.Equal(0, Settings.GlobalVolumeMultiplier);
        AudioRecorder.OnRecordEndCallback();
        Pass(0.7, Frame);
        Assert.Equal(1, Settings.GlobalVolumeMultiplier);
    }

    [Fact]
    public void A_release_neither_offers_nor_sends_a_name_without_a_password()
    {
        try
        {
            // The platform and the stored name are set inside the launch. The name "yun" lies
            // ready in the preferences, yet the player must enter as a guest.
            Launch(() =>
            {
                GameSettings.Instance.TargetPlatform = Platform.Release;
                Preferences.Set(GlobalConstDefine.G_DATA_KEY_DEBUG_OPEN_ID, "yun");
            });
            Click("Download");
            Await(() => Reachable("Enter") != null);
            Assert.Null(Reachable("Account"));
            Enter();
            Assert.True(Global.isGuest);
        }
        finally
        {
            // Put back even when an assertion fails, since the settings are shared.
            GameSettings.Instance.TargetPlatform = Platform.Default;
        }
    }

    [Fact]
    public void Level_ups_add_up_until_somebody_reads_them()
    {
        ReachLoginPage();
        Click("Enter");
        Await(() => Uid != 0);

        // Before the lobby is there to read them.
        SceneObject.FindFirst<IlUIWin>()!.Owner.EndRoutines();
        foreach (uint level in (uint[])[6, 7])
        {
            var reward = new RewardInfo { PrizeDataAry = { new RewardData() } };
            World.Server.Push(Uid, new PlayerLevelUpNotify { OldLevel = level - 1, CurrentLevel = level, Reward = reward });
        }
        // Level 7 comes with the second push, so both have been handled by then.
        Await(() => Global.userData.Level == 7);

        // The new level fills the upper 32 bits and the old one the lower. Two pushes, 5 to 6 and
        // 6 to 7, add up to one step from 5 to 7, with the rewards of both.
        Assert.Equal(7ul << 32 | 5, G.S.DataSystem.Get("CurrentLevelChangeMsg"));
        Assert.Equal(2, G.S.DataSystem.Get<IList<RewardData>>("CurrentLevelChangeReward")!.Count);
    }

    [Fact]
    public void A_game_that_is_closed_in_any_frame_of_its_way_loses_nothing()
    {
        HashSet<ulong> players = [];
        // Round 0 runs one frame after the button appears, round 1 two, and so on until a round
        // reaches the lobby. The limit of 60 keeps a client that never gets there from looping for
        // ever.
        for (int lastFrame = 0; !IsOpen(WinID.UILobbyMain); lastFrame++)
        {
            // Each start gets one frame further than the last, counted from the end of the logo.
            Assert.True(lastFrame < 60, Words);
            Launch();
            Await(() => (Reachable("Download") ?? Reachable("Enter")) != null);
            for (int frame = 0; frame <= lastFrame; frame++)
            {
                // Clicks in each frame that offers a button, so the way in starts as early as
                // possible.
                if ((Reachable("Download") ?? Reachable("Enter")) is { } button)
                {
                    InputFeed.MouseDown(button);
                    InputFeed.MouseUp(button);
                }
                Step(1, 0.2);
            }
            players.Add(Uid);
        }

        // Rounds that ended before the login added 0. All others must have met the same player, so
        // no early end cost the guest the account.
        Assert.Equal([Uid], players.Except([0ul]));
    }

    /// <summary>
    /// Needs the lobby in front, where Escape leads to the Logout button, and returns only when the
    /// login page is open.
    /// </summary>
    private void LogOut()
    {
        InputFeed.KeyPress(Key.Escape);
        Click("Logout");
        AwaitWindow(WinID.UILoginMainPage);
    }
}
