/*
 * Watches the endless fight on the lobby's stage. AwaitHit shows that it runs, by a damage event
 * from one of its own warriors, and AssertResting that it stands still; between the two the tests
 * open windows, fight battles, cut the link and log out. Others follow single monsters through a
 * wave, compare Holdings over a long run to find leaks, and check the chest by the gold and the
 * words on the screen.
 */
using Engine.Input;
using Engine.Scene;
using Engine.Skeletons;
using Engine.UI;
using glib;
using Pbdef;
using Velquin.Server;

namespace World.Tests;

/// <summary>The endless fight and the chest in the real lobby.</summary>
[Collection(MemoryCollection.Name)]
public sealed class LobbyStageTests : BattleTest
{
    /// <summary>
    /// Looked up in the scene at each use, so it stays right when a new login builds the lobby
    /// again.
    /// </summary>
    private static LevelFightControll Fight => SceneObject.FindFirst<LevelFightControll>()!;

    private static BattleRecordPlayerWarrior[] Warriors => Fight.containerWarriors!.GetAllBelow<BattleRecordPlayerWarrior>();

    [Fact]
    public void The_fight_rests_under_windows_and_battles_and_goes_on_after_them_a_new_level_and_a_new_login()
    {
        ReachLobby();
        foreach (string window in (string[])["Heroes", "Notices", "Settings", "Road"])
        {
            // Also shows that the fight has gone on since the last window closed; without it, a
            // fight that had stopped for good would pass as resting.
            AwaitHit();
            Click(window);
            AssertResting();
            InputFeed.KeyPress(Key.Escape);
        }

        AwaitHit();
        March(speed: 0);
        AssertResting();
        Click("Skip");
        GoOn();
        AwaitWords("Amber Ferry 1-2");
        AwaitHit();

        // Takes the server away under the running game. The new world opens on the same folder and
        // so knows the player.
        World.Dispose();
        AwaitWords("Connecting again");
        World = OpenWorld();
        Await(() => !Words.Contains("Connecting again"));
        AwaitHit();

        EventCenter.Invoke(EventNames.Logout);
        Enter();
        AwaitHit();
        // A stage that was filled twice after the new login would show more than six heroes.
        Assert.Equal(6, Warriors.Count(warrior => warrior.GetGamerIndex() == Formation.OwnSide));
        TakeErrors("Connection");
    }

    [Fact]
    public void Beaten_monsters_are_not_seen_again_when_the_dark_lifts()
    {
        ReachLobby();
        AwaitHit();
        BattleRecordPlayerWarrior[] beaten = [.. Warriors.Where(warrior => warrior.GetGamerIndex() == Formation.FoeSide)];
        // The late answer draws out the time between the end of the battle and the new level, in
        // which the old monsters could be seen.
        Disturb(request => request is CampaignConfirmBattleReq ? RequestFault.Late : RequestFault.None);
        March();
        Click("Skip");
        Click("Onward");
        // The condition is run for each frame, so the check inside it covers the whole way back to
        // the lobby. The lobby counts as seen as soon as the dark is not fully opaque, even at
        // 0.9, and its canvas is enabled.
        StepUntil(() =>
        {
            bool isDark = SceneObject.Find("Dark")?.Get<Graphic>() is { Color.A: 1 };
            bool isSeen = !isDark && UIManagerNew.Instance.GetWinInstance(WinID.UILobbyMain)!.Get<Canvas>()!.IsEnabled;
            Assert.False(isSeen && beaten.Any(monster => monster != null && monster.IsLive));
            return !IsOpen(BattleWindow);
        }, mostFrames: 100, Frame);
    }

    [Fact]
    public void The_fight_rests_during_a_visit_to_the_dungeon_and_goes_on_after_it()
    {
        ReachLobby();
        AwaitHit();
        Click("Dungeon");
        AwaitWords(" floor");
        AssertResting();
        Click("Skip");
        Click("Back");
        Click("Leave");
        AwaitHit();
    }

    [Fact]
    public void Each_monster_of_a_wave_that_returns_is_lowered_once()
    {
        ReachLobby();
        AwaitHit();
        BattleRecordPlayerWarrior[] monsters = [.. Warriors.Where(warrior => warrior.GetGamerIndex() == Formation.FoeSide)];
        foreach (BattleRecordPlayerWarrior monster in monsters)
        {
            // Takes off the full health, which is enough whatever the monster has lost already.
            monster.PreformHpChange(-monster.MaxHp);
            monster.CheckCanDied();
        }
        int entrances = 0;
        EventCenter.AddListener(BattleEvents.Entered, _ => entrances++);
        StepUntil(() => entrances > 0, mostFrames: 300, Frame);

        // Starts at one for each monster, because they are already being lowered when the watch
        // begins. After that a lowering is counted when the time of the appearing animation falls:
        // from 0.05 to 0.10 it plays on, from 0.10 to 0.00 it has begun anew. Any other animation
        // counts as the greatest time, so a later return to the appearing one is caught as well.
        int lowerings = monsters.Length;
        float[] times = new float[monsters.Length];
        for (int frame = 0; frame < 40; frame++)
        {
            Step(1, Frame);
            foreach (var (index, monster) in monsters.Index())
            {
                TrackEntry playing = monster.SkeletonGraphic!.Player!.Current(0)!;
                float time = playing.AnimationName == RoleActionAniNames.APPEAR ? playing.Time : float.MaxValue;
                if (time < times[index])
                    lowerings++;
                times[index] = time;
            }
        }
        Assert.Equal((monsters.Length, monsters.Length), (entrances, lowerings));
    }

    [Fact]
    public void A_changed_formation_shows_on_the_stage()
    {
        ReachLobby();
        AwaitHit();
        var formations = (UserFormationInfo)G.S.DataSystem.Get(UserDataKey.playerHeroBattleArray)!;
        formations.FullFormationInfo[(uint)FORMATION_TYPE.Main].FormationItems.Remove(2);
        // The formation was changed in place, so its listeners have to be told.
        G.S.DataSystem.InvokeActive(UserDataKey.playerHeroBattleArray);

        AwaitHit();
        // The places 1 to 6 without the removed 2, sorted because the order in the scene does not
        // matter.
        Assert.Equal("13456", string.Concat(Warriors.Where(hero => hero.GetGamerIndex() == 1).Select(hero => hero.GetGamerPos()).Order()));
    }

    /// <summary>Set VELQUIN_FIGHT_MINUTES for a longer run.</summary>
    [Fact]
    public void A_long_fight_holds_no_more_than_it_did_after_five_minutes()
    {
        ReachLobby();
        Holdings early = After(5);
        // Ten minutes more unless the variable says otherwise; a value that is not a whole number
        // throws.
        Holdings late = After(int.Parse(Environment.GetEnvironmentVariable("VELQUIN_FIGHT_MINUTES") ?? "10"));

        // The counts must match exactly, so the bytes are left out here and compared below, where
        // they may shrink freely but grow by no more than 1,048,576.
        Assert.Equal(early with { Bytes = 0 }, late with { Bytes = 0 });
        Assert.InRange(late.Bytes - early.Bytes, long.MinValue, 1 << 20);

        // Counted in the pause before a wave, when no turn holds its package's effects.
        Holdings After(int minutes)
        {
            Pass(minutes * 60, longestFrame: 0.1);
            // Brings both counts to the same point of the fight: after a hit the sides are set up
            // anew, the running turn is ended and 2.4 seconds pass. Otherwise chance would decide
            // how many objects and references are held.
            AwaitHit();
            Fight.RefreshPlayersAndNpcs();
            Fight.currentSkillRunTimeItem.Dispose();
            Pass(2.4, Frame);

            // How many idle numbers there are depends on the busiest moment so far.
            BattlePool.Clear();
            Step();
            GameAssets.UnloadUnusedAssets();
            ForgetLog();
            return Holdings.Count();
        }
    }

    [Fact]
    public void The_chest_opens_once_and_its_gains_count_when_they_reach_the_purse()
    {
        ReachLobby();
        AwaitWords("00:05:0");
        Click("Chest");
        // The second click must add nothing: the purse ends at 128,400 + 1,440 = 129,840, shown as
        // 129.8k.
        Click("Chest");
        AwaitWords("+1,440");
        // While the gain is still on its way, the purse shows the old sum.
        Assert.Contains("128.4k", Words);
        Assert.NotNull(SceneObject.FindFirst<DynamicSpine>()!.Get<Engine.Skeletons.SkeletonGraphic>()!.Player);

        Await(() => Words.Contains("129.8k") && !Words.Contains("+1,440") && SceneObject.FindFirst<DynamicSpine>() == null);
        Click("Chest");
        AwaitWords("The chest is still empty");
        Assert.Equal(128_400 + 1_440, Gold);
    }

    [Fact]
    public void A_logout_while_the_chest_is_open_costs_neither_its_gains_nor_an_error()
    {
        ReachLobby();
        // Frames between the gain and the logout, at 0.05 seconds each: from at once to 2.4
        // seconds later.
        foreach (int frames in (int[])[0, 3, 14, 38, 48])
        {
            // Resets the chest on the server, so that each round has something to gain.
            World.Server.Change(Uid, data => data.CommonKeyValueStr = new() { Data = { new() { Key = "chest.emptied", Value = "0" } } });
            long gold = Gold;
            Click("Chest");
            Await(() => Gold > gold);
            Step(frames, Frame);
            gold = Gold;
            EventCenter.Invoke(EventNames.Logout);
            Enter();
            Assert.Equal(gold, Gold);
        }
    }

    /// <summary>
    /// Damage in any fight raises this event, so only warriors on the lobby's stage count. The
    /// listener is removed again, as it would otherwise add to the listeners that Holdings counts.
    /// </summary>
    private static void AwaitHit()
    {
        bool isHit = false;
        EventCenter.AddListener(BattleDataSystemUtils.BattleHpDamageChangedHero, Note);
        StepUntil(() => isHit, mostFrames: 300, Frame);
        EventCenter.RemoveListener(BattleDataSystemUtils.BattleHpDamageChangedHero, Note);

        void Note(object? warrior) => isHit |= Warriors.Contains(warrior);
    }

    private static void AssertResting()
    {
        // Lets the fight come to a stop first; in the 4 seconds after that neither its sequence
        // nor the sum of health may change.
        Pass(1.5, Frame);
        var before = State();
        Pass(4, Frame);
        Assert.Equal(before, State());

        static (int, int) State() => (Fight._fSequence!.CurrentFrame, Warriors.Sum(warrior => warrior.CurrentHp));
    }
}
