/*
 * Walks the road of levels, fights from it and rehearses levels that are cleared. Tests get to a
 * position on the road by winning, by changing the server's data or, through OpenRoadAt, by
 * setting the client's own. They judge the result by the words on the screen, by what the pointer
 * can reach and by the static battle state behind Field and Covers, which a rehearsal must leave
 * clean.
 */
using System.Numerics;
using Engine.Input;
using Engine.Platform;
using Engine.Scene;
using glib;
using Pbdef;

namespace World.Tests;

/// <summary>The road of levels, and the rehearsal of one that has been cleared.</summary>
public sealed class LanternRoadTests : GameTest
{
    private const string Road = "Windows/Road/UIRoad", Rehearsal = "Windows/Rehearsal/UIRehearsal", Battle = "Battle/Screen/UIBattle";

    /// <summary>
    /// Null while no recorded fight has its warriors in place, which the tests take as the sign
    /// that a rehearsal has been cleared away.
    /// </summary>
    private static BattleRecordPlayerWarriorManager? Field => BattleRecordPlayerTimelineContext.WarriorManager;

    /// <summary>
    /// The keys under which fights are frozen, copied at each call; a missing dictionary counts as
    /// none.
    /// </summary>
    private static string[] Covers => [.. BattleDataSystemUtils.freezeDicts?.Keys.ToArray() ?? []];

    [Fact]
    public void A_level_that_is_won_from_the_road_lights_the_next_and_can_be_rehearsed_for_nothing()
    {
        ReachLobby();
        Click("Road");
        Click("Level2");
        Assert.Contains("Reed Bank", Words);
        // Level 2 is not cleared yet, so it offers no rehearsal.
        Assert.Null(Reachable("Rehearse"));

        Click("March");
        Click("Skip");
        Click("Onward");
        AwaitWords("1 of 20 lit");
        Assert.Contains("Old Pine Slope", Words);
        // Read after the battle has paid out, so that only the rehearsal could change it.
        object? gold = G.S.DataSystem.Get(UserDataKey.golds);

        Click("Level1");
        Click("Rehearse");
        // Asks for four foes as well as for none alive, since an empty field would otherwise pass
        // as a victory.
        StepUntil(() => Field?.GetWarriorsByIndex(2) is { Count: 4 } foes && !foes.Exists(foe => foe.IsAlive()), 2000, Frame);
        Await(() => !IsOpen(Rehearsal) && Reachable("Rehearse") != null, "the road is not back");
        Assert.Equal(gold, G.S.DataSystem.Get(UserDataKey.golds));

        Click("Back");
        Await(() => Reachable("Heroes") != null && Covers is [], "the lobby is not back");
        Await(() => SceneObject.FindFirst<AutoDeactiveSpineParticle>() == null);
        Await(() => SceneObject.FindFirst<BattleRecordPlayerDamageText>() != null, "the lobby's fight has not gone on");
    }

    [Fact]
    public void The_last_lantern_counts_once_it_is_won_and_stays_open()
    {
        ReachLobby();
        World.Server.Change(Uid, data =>
        {
            // At level 20 the 19 before it are lit and the last is still to be won.
            data.PveLevelInfo = new() { CurrentChapterId = 4, CurrentLevelId = 20 };
            foreach (HeroItem hero in data.HeroInfo!.Heros)
                hero.Attribute[(uint)ATTR_TYPE.Hp] = hero.Attribute[(uint)ATTR_TYPE.Attack] = 99_999;
        });
        // The change was made on the server; the road may be opened only when it has reached the
        // client.
        AwaitWords("Snow Heaven 4-5");
        Click("Road");
        // The count shown before each battle: the first win takes it from 19 to 20, and the two
        // that follow must leave it at 20.
        foreach (int lit in (int[])[19, 20, 20])
        {
            AwaitWords($"{lit} of 20 lit");
            Click("March");
            Click("Skip");
            Click("Onward");
            AwaitWords("20 of 20 lit");
        }
        Click("Back");
        AwaitWords("Snow Heaven 4-5");
    }

    [Fact]
    public void A_rehearsal_can_be_left_at_any_moment_and_by_a_logout()
    {
        OpenRoadAt(level: 2);
        Click("Level1");
        // The rounds share one road and one login, so what a rehearsal left behind at 0.1 seconds
        // would disturb the later ones.
        foreach (double seconds in (double[])[0.1, 0.6, 2, 4])
        {
            Click("Rehearse");
            AwaitWindow(Rehearsal);
            Pass(seconds, Frame);
            InputFeed.KeyPress(Key.Escape);
            Await(() => !IsOpen(Rehearsal));
            Pass(0.2, Frame);
            Assert.True(IsOpen(Road) && Field is null && !BattleDataSystemUtils.IsBattleFight);
            // Only the rehearsal's own key must be gone, as the road is still open; after the
            // logout below no key may be left.
            Assert.DoesNotContain(Rehearsal, Covers);
        }

        Click("Rehearse");
        Pass(4, Frame);
        EventCenter.Invoke(EventNames.Logout);
        Pass(3, Frame);
        Assert.True(Field is null && !BattleDataSystemUtils.IsBattleFight);
        Assert.Empty(Covers);
    }

    [Fact]
    public void No_rehearsal_begins_while_a_battle_is_on_its_way()
    {
        ReachLobby();
        // Puts the player at level 2, so that level 1 is cleared and can be rehearsed.
        G.S.DataSystem.Set(UserDataKey.campaign_Id, 2u);
        Await(() => Reachable("Guild") != null);
        using (new LateAssets(Battle))
        {
            // The road opens first, and lets clicks through again.
            Press(Reachable("Guild")!.Value);
            // Press lets no frame pass, so the road is asked for before the game has had a frame
            // to act on the first click.
            Press(Reachable("Road")!.Value);
            Click("Level1");
            Click("Rehearse");
        }
        TakeErrors("HotFix");

        AwaitWindow(Battle);
        // Gives a rehearsal that was merely delayed the time to show itself.
        Pass(2, Frame);
        Assert.False(IsOpen(Rehearsal));
    }

    [Fact]
    public void A_landscape_or_a_model_that_is_given_up_while_it_loads_logs_no_error()
    {
        const double LongFrame = 0.3;
        OpenRoadAt(level: 1);
        G.S.DataSystem.Set(UserDataKey.campaign_Id, 16u);
        Step();
        // Follows one frame after the change to 16, so that whatever began to load for that level
        // is given up at once.
        G.S.DataSystem.Set(UserDataKey.campaign_Id, 12u);
        Click("Level10");
        // Each round leaves the rehearsal one long frame later, from 0 up to 15 frames of 0.3
        // seconds, or 4.5 seconds.
        for (int frames = 0; frames < 16; frames++)
        {
            // Drops what the last round loaded and nothing uses any more, so that this round has
            // to load again.
            GameAssets.UnloadUnusedAssets();
            Await(() => Reachable("Rehearse") != null);
            // Click would step two frames of its own; this way the count of frames starts with the
            // first in which the window is open.
            InputFeed.MouseDown(Reachable("Rehearse")!.Value);
            InputFeed.MouseUp(Reachable("Rehearse")!.Value);
            StepUntil(() => IsOpen(Rehearsal));
            Step(frames, LongFrame);
            InputFeed.KeyPress(Key.Escape);
            StepUntil(() => !IsOpen(Rehearsal), seconds: LongFrame);
            Pass(1, Frame);
        }
    }

    [Fact]
    public void The_road_opens_at_the_party_loads_regions_as_they_come_near_and_ends_at_its_ends()
    {
        OpenRoadAt(level: 20);
        Await(() => Reachable("Level20") != null && SceneObject.Find("Chapter_4(Clone)") != null);
        Assert.True(SceneObject.Find("Chapter_1(Clone)") is null);

        // Each drag pulls the road 1000 pixels to the right, in five moves of 200 with a frame
        // after each. The two together must bring the first region near enough to load and stop at
        // the beginning.
        for (int drag = 0; drag < 2; drag++)
        {
            InputFeed.MouseDown(new Vector2(100, 560));
            for (int x = 300; x <= 1100; x += 200, Step(1, Frame))
                InputFeed.MouseMove(new Vector2(x, 560));
            InputFeed.MouseUp(new Vector2(1100, 560));
            Pass(1, Frame);
        }

        Await(() => SceneObject.Find("Chapter_1(Clone)") != null);
        Assert.Equal(30 + 60, Reachable("Level1")!.Value.X, tolerance: 1);
        Assert.Null(Reachable("Earlier"));

        Click("Further");
        Click("Further");
        Await(() => Reachable("Level20") != null && Reachable("Further") is null, "the arrow has not led to the end");
    }

    [Fact]
    public void The_party_is_in_view_again_after_the_window_was_wide_for_a_moment()
    {
        OpenRoadAt(level: 4);
        Await(() => Reachable("Level4") != null);
        Vector2? place = Reachable("Level4");
        // Two frames at the wide size are enough to shift the road; back at 1334 the level must be
        // at exactly the same point as before.
        foreach (int width in (int[])[2600, 1334])
        {
            Screen.SetSize(width, 750);
            Step(2, Frame);
        }
        Assert.Equal(place, Reachable("Level4"));
    }

    /// <summary>
    /// Sets the level in the client's data alone, without the server. The level must be at least 1,
    /// as the count of lit lanterns is one less and an unsigned zero would wrap round: level 2
    /// waits for "1 of 20 lit".
    /// </summary>
    private void OpenRoadAt(uint level)
    {
        ReachLobby();
        G.S.DataSystem.Set(UserDataKey.campaign_Id, level);
        Click("Road");
        AwaitWords($"{level - 1} of 20 lit");
    }
}
