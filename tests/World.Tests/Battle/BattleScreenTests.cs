/*
 * Plays battles through the screen and checks both what the player sees and what is paid. A test
 * reaches the lobby, starts a battle with March or a click, steps frames until a result or some
 * disturbance, and leaves with GoOn, which also checks that nothing of the battle remains. Gold is
 * the common yardstick: it stays at 128,400 while a won first level is unconfirmed and rises by
 * 10,200 once. Disturbances such as logout, kick or server loss must change neither that sum nor
 * the clean return to the lobby.
 */
using Engine.Input;
using Engine.Platform;
using Engine.Scene;
using Engine.UI;
using glib;
using Pbdef;
using Velquin.Server;
using Context = BattleRecordPlayerTimelineContext;

namespace World.Tests;

/// <summary>The battle screen as a player uses it, and whatever may come between.</summary>
public sealed class BattleScreenTests : BattleTest
{
    private const long GoldAfterFirstLevel = 128_400 + 10_200;

    private static int Playhead => Timeline.GetCurrentFrame();

    [Fact]
    public void A_won_battle_can_be_seen_again_and_pays_once_when_the_player_goes_on()
    {
        ReachLobby();
        March();
        WatchToTheEnd();
        Click("Replay");
        // The old result has to vanish first, or the wait for the end would be met at once by the
        // result of the first showing.
        Await(() => !HasResult);
        WatchToTheEnd();
        // Two showings have ended by now, yet nothing is paid, because payment comes only with
        // going on.
        Assert.Equal(128_400, Gold);

        GoOn();
        AwaitWords("Amber Ferry 1-2");
        Assert.Equal(GoldAfterFirstLevel, Gold);
    }

    [Fact]
    public void The_combo_counter_comes_with_the_second_hit_and_its_harm()
    {
        ReachLobby();
        March(speed: 0);
        // Gathers each text that the counter shows in 300 frames, so the checks below cover the
        // whole stretch and not one lucky moment.
        HashSet<string> hits = [];
        for (int frame = 0; frame < 300; frame++)
        {
            Step(1, Frame);
            foreach (BattleEffectItem counter in SceneObject.FindAll<BattleEffectItem>().Where(IsSeen))
            {
                hits.Add(counter.battleAttackNumText!.Content);
                Assert.NotEqual("0", counter.battleAttackDamageText!.Content);
            }
        }
        Assert.Contains("2", hits);
        Assert.Empty(hits.Intersect(["", "0", "1"]));

        // Counters that are scaled to nothing or fully transparent are still found in the scene.
        // They are passed over, since their texts are not on show.
        static bool IsSeen(BattleEffectItem counter) =>
            counter.Transform.LocalScale.X > 0 && counter.Transform.FindChild("Body")!.Get<CanvasGroup>()!.Alpha > 0;
    }

    [Fact]
    public void Who_goes_on_clicking_at_the_result_does_not_click_through_into_the_lobby()
    {
        ReachLobby();
        March();
        WatchToTheEnd();
        Await(() => Reachable("Onward") != null);
        // The point is taken once and kept. The later clicks, 12 over 2.4 seconds, therefore land
        // on the same spot even when the button is gone and the lobby lies there.
        var onward = Reachable("Onward")!.Value;
        for (int click = 0; click < 12; click++)
        {
            ClickAt(onward);
            Pass(0.2, Frame);
        }

        Await(() => !IsOpen(BattleWindow) && Reachable("March") != null);
        // Gives a window that a stray click may have opened a second to appear before the current
        // panel is checked.
        Pass(1, Frame);
        Assert.Equal(WinID.UILobbyMain, UIManager.GetCurrentShowPanel());
    }

    [Fact]
    public void The_back_key_pauses_and_asks_and_the_speed_is_remembered()
    {
        ReachLobby();
        March(speed: 0);
        Click("Speed");
        Pass(3, Frame);

        // The first press closes no more than what lies above the battle.
        UIManager.OpenWinDirectly(WinID.UIBattleTest);
        AwaitWindow(WinID.UIBattleTest);
        InputFeed.KeyPress(Key.Escape);
        Pass(1, Frame);
        Assert.DoesNotContain("Skip the rest", Words);
        InputFeed.KeyPress(Key.Escape);
        AwaitWords("Skip the rest");
        // The frame of the timeline is the measure of the pause: it must be the same after two
        // seconds and must grow again after Resume.
        int paused = Playhead;
        Pass(2, Frame);
        Assert.Equal(paused, Playhead);

        Click("Resume");
        Await(() => Playhead > paused);
        Click("Pause");
        Click("SkipRest");
        // The limit of 40 frames tells a skip from a battle that merely plays on to its end.
        StepUntil(() => HasResult, mostFrames: 40, Frame);
        InputFeed.KeyPress(Key.Escape);
        Click("Guild");
        AwaitWords("Antlered Colossus");
        // This is the guild battle, for which the test set no speed. March stored 0, so the
        // doubled scale can only come from the single click on Speed in the battle before.
        Assert.Equal(BattleDataSystemUtils.BattleX2Speed, Context.TimeScale);
    }

    [Fact]
    public void One_who_is_skipped_in_the_middle_of_a_run_is_home_again_with_his_bars()
    {
        ReachLobby();
        Click("Guild");
        BattleRecordPlayerWarrior? runner = null;
        Await(() =>
        {
            // A hero counts as running when his bars are hidden and his figure stands more than 50
            // units to the right of its container. Find gives null while nobody does, and the wait
            // goes on.
            runner = Field?.GetWarriorsByIndex(Formation.OwnSide)
                .Find(hero => !hero._containerUIRoot!.Owner.Active && hero._containerRoles!.LocalPosition.X > 50);
            return runner != null;
        });
        Click("Skip");
        Pass(0.5, Frame);

        // Position and bars are compared as one pair, because a skip that cuts the run short must
        // restore both.
        Assert.Equal((runner!.GetOriginalPos, true), (runner._containerRoles!.LocalPosition, runner._containerUIRoot!.Owner.Active));
    }

    [Fact]
    public void The_bar_of_the_boss_ends_on_the_boxes_that_are_paid_even_after_a_skip()
    {
        ReachLobby();
        Click("Guild");
        Click("Skip");
        WatchToTheEnd();

        int rewards = SceneObject.FindAll<Transform>().Count(slot => slot.Name.StartsWith("Reward") && slot.Parent!.Name == "Rewards");
        BattleGuildBossDropManager bar = Context.GuildBossDropManager!;
        Assert.Equal($"{rewards}", bar.guildPrizeCount!.Content);
        // The figure beside the bar names all boxes, but the shelf holds no more than it has
        // slots, so the smaller number is expected there.
        Assert.Equal(Math.Min(rewards, bar.guildPrizePosObj!.Length), bar.guildPrizePosObj.Count(slot => slot.Transform.ChildCount > 0));
        GoOn();
        Await(() => Gold == 128_400 + 3_000);
    }

    [Fact]
    public void The_boxes_of_the_boss_fill_their_shelf_from_the_left_and_again_in_a_replay()
    {
        ReachLobby();
        // Replay is clicked on the result of the guild battle, so the second round checks that the
        // shelf is emptied and filled anew.
        foreach (string start in (string[])["Guild", "Replay"])
        {
            Click(start);
            Await(() => !HasResult);
            WatchToTheEnd();

            Transform[] slots = [.. Context.GuildBossDropManager!.guildPrizePosObj!.Select(slot => slot.Transform)];
            float[] boxes = [.. slots.Where(slot => slot.ChildCount > 0).Select(slot => slot.LocalPosition.X).Order()];
            var wells = slots[0].Parent!.GetAllBelow<Transform>().Where(part => part.Name == "Well");
            // With one box or a full shelf the order of filling could not be seen, so the record
            // has to lie between.
            Assert.InRange(boxes.Length, 2, slots.Length - 1);
            // The sorted places of the filled slots must equal those of the first wells. Three
            // boxes, for example, must stand in the first three wells, without a gap.
            Assert.Equal(wells.Select(well => well.LocalPosition.X).Take(boxes.Length), boxes);
        }
    }

    [Fact]
    public void The_battle_test_spars_six_against_six_for_nothing_and_can_show_the_hp_in_figures()
    {
        ReachLobby();
        UserPrefs.SetInt("showhp", 1);
        InputFeed.KeyPress(Key.Y);
        Click("Spar");
        Await(() => Field?.ListWarriorCache.Count == 12);
        // The line breaks ask for the figure as a text of its own, so that it is not found inside
        // a longer number.
        AwaitWords($"\n{Field!.ListWarriorCache[0].MaxHp}\n");
        Click("Skip");
        GoOn();
        Assert.Equal(128_400, Gold);
    }

    [Fact]
    public void The_battle_follows_the_language_and_the_size_of_the_window()
    {
        ReachLobby();
        March(speed: 2);
        AwaitWords("Round 2 / 15");
        // Language and size change while the battle runs, so texts already on the screen have to
        // follow as well as new ones.
        Language.Switch(SupportedLanguages.Chinese);
        Screen.SetSize(1024, 768);
        AwaitWords("/ 15 回合");
        Assert.Contains("空心虎", Words);
        Assert.NotNull(Reachable("Pause"));

        WatchToTheEnd();
        Language.Switch(SupportedLanguages.English);
        Screen.SetSize(2560, 1080);
        AwaitWords("Victory");
        Assert.Contains("Yun Chang", Words);
        GoOn();
    }

    [Fact]
    public void A_logout_at_any_moment_leaves_nothing_behind_and_the_win_is_paid_at_the_next_login()
    {
        ReachLobby();
        foreach (int frames in (int[])[0, 1, 2, 4, 8, 12, 16, 24, 40, 70, 200])
        {
            // Sets the level back, so that each round wins the first level again. The gold is not
            // set back, which is why each round reads it anew and expects 10,200 more.
            World.Server.Change(Uid, data => data.PveLevelInfo!.CurrentLevelId = 1);
            long gold = Gold;
            UserPrefs.SetInt(BattleDataSystemUtils.BattleSpeedKey, Fastest);
            Click("March");
            // Waits for the window only. March would wait for the field, and then a logout during
            // the opening, as with 0 or 1 frames, would never be tried.
            Await(() => UIManagerNew.Instance.IsWinOpened(BattleWindow));
            Step(frames, Frame);
            EventCenter.Invoke(EventNames.Logout);
            AwaitWindow(WinID.UILoginMainPage);
            AssertNothingIsLeft();

            Enter();
            AwaitWords("Amber Ferry 1-2");
            Assert.Equal(gold + 10_200, Gold);
        }
    }

    [Theory]
    [InlineData("Road", "Level1", "Rehearse")]
    [InlineData("Dungeon")]
    public void A_record_that_comes_when_the_player_has_gone_to_another_stage_is_paid_but_not_shown(params string[] way)
    {
        ReachLobby();
        G.S.DataSystem.Set(UserDataKey.campaign_Id, 2u);
        Pass(3, Frame);
        // Only the answer to the battle request is held back, so the clicks on the way to the
        // other stage are answered as usual.
        Disturb(request => request is CampaignBossBattleReq ? RequestFault.Late : RequestFault.None);
        Click("March");
        Array.ForEach(way, Click);
        Pass(3, Frame);

        // A late answer comes with the next request.
        G.S.CommunicationSystem.SendMessage(new OnlineReq());
        Pass(5, Frame);
        Assert.False(IsOpen(BattleWindow));
        // The late record opens no window, but the win behind it still has to be booked.
        Assert.Equal(GoldAfterFirstLevel, Gold);
    }

    [Fact]
    public void A_player_who_is_thrown_out_in_mid_battle_is_told_and_keeps_the_win()
    {
        ReachLobby();
        March(speed: 0);
        Pass(4, Frame);
        World.Server.Kick(Uid);
        Click("Ok");
        Enter();
        AssertNothingIsLeft();
        AwaitWords("Received Coins ×10,200");
        Assert.Equal(GoldAfterFirstLevel, Gold);
        TakeErrors("Connection");
    }

    [Fact]
    public void A_battle_outlasts_the_server_and_is_paid_by_the_next_one()
    {
        ReachLobby();
        March(speed: 0);
        World.Dispose();
        AwaitWords("Connecting again");
        // The new server takes the place of the old one in the field, since the rest of the test
        // and its base work through World.
        World = OpenWorld();
        Await(() => !Words.Contains("Connecting again"));
        // The new server knows of the win but has paid nothing yet. Payment waits until the player
        // goes on.
        Assert.Equal(128_400, Gold);

        Click("Skip");
        GoOn();
        Await(() => Gold == GoldAfterFirstLevel);
        TakeErrors("Connection");
    }

    [Fact]
    public void A_player_who_gives_a_lost_link_up_in_mid_battle_is_paid_at_the_next_login()
    {
        ReachLobby();
        March(speed: 0);
        World.Server.Stop();
        Click("GiveUp");
        AwaitWindow(WinID.UILoginMainPage);
        AssertNothingIsLeft();

        // The same server goes on here, unlike in the test above, so the win only has to outlast
        // the player's session.
        World.Server.Resume();
        Enter();
        Await(() => Gold == GoldAfterFirstLevel);
        TakeErrors("Connection");
    }
}
