/*
 * Tests how a battle record becomes a timeline and what the warriors look like after it is played,
 * skipped or given up. A test ships packages, builds a record with the helpers of the base class
 * and populates it; it then checks either the frames of the placed events or the HP and state of
 * the warriors. Placing and playing are separate stages, so a test that looks at frames alone need
 * not play. Several tests interrupt the sequence on purpose, with a skip, a disposal, a late load
 * or a script hook, and check that the result stays the same or that nothing is left over.
 */
using System.Collections;
using Engine;
using Engine.Assets;
using Engine.Graphics;
using Engine.Routines;
using Engine.Scene;
using glib;
using Pbdef;
using Protocol;
using static BattleRecordPlayerWarrior.WarriorState;
using static NormalInstanceActionId;

namespace Client.Tests;

public sealed class PopulatorTests : ReplayTest
{
    /// <summary>Where the first skill's own frames begin: the battle, its round and the action each open with ten.</summary>
    private const int Start = 30;

    /// <summary>
    /// Even an empty battle has to play to its end and report completion, or PlayThrough would run
    /// out of frames.
    /// </summary>
    [Fact]
    public void Without_a_record_the_battle_is_ten_empty_frames()
    {
        Populate(null);
        PlayThrough();
        Assert.Equal(10, Timeline._fSequence!.Length);
    }

    /// <summary>
    /// With a package of 100 frames the step ends 96 frames after the skill begins: 30 + 96 = 126,
    /// 140 + 96 = 236, 518 + 96 = 614. Without a package it ends one frame after the hit, 295 and
    /// 296. The name is shown for skill 2 but not for the plain attack, and the empty step places
    /// none of the listed events. The timeline closes right behind the last step end, at 615.
    /// </summary>
    [Fact]
    public void Every_kind_of_step_takes_its_frames_and_the_last_one_ends()
    {
        ShipPackage(1, Hit(40));
        ShipPackage(2, Hit(40));
        NormalBattleSkillStepAction combined = Attack(1, -1);
        combined.Attacker!.WarriorPos!.WarriorPos = 1500;
        Populate(RecordOf(Attack(1, -1), Attack(2, -1), Attack(NoPackage, -1), new(), combined));

        Assert.Equal([10], FramesOf<FBattleEventRound>());
        Assert.Equal([125], FramesOf<FBattleEventShowSkillName>());
        Assert.Equal([340], FramesOf<FBattleEventShowCombineName>());
        Assert.Equal([70, 180, 295, 558], FramesOf<FBattleEventWarriorHpDamage>());
        Assert.Equal([126, 236, 296, 614], FramesOf<FBattleEventStepEnd>());
        Assert.Equal(615, Timeline._fSequence!.Length);
    }

    /// <summary>
    /// The attack without a package neither resets the two lengths nor adds to them, so both still
    /// hold the 100 frames of skill 1.
    /// </summary>
    [Fact]
    public void An_attack_without_a_package_leaves_the_length_of_the_last_package()
    {
        ShipPackage(1, Hit(40));
        Populate(RecordOf(Attack(1, -1), Attack(NoPackage, -1)));

        Assert.Equal((100, 100), (Populator.currentSkillLength, Populator.currentTotalBattleRecordLength));
    }

    /// <summary>
    /// The last hit takes what is left, whatever its percent: of 901 the first two take 270 each
    /// and the third 361, ending at 99. Percents of zero mean equal shares. Shield and HP harm are
    /// split as one sum: 30 + 100 gives 65 a hit, so the first takes 30 from the shield and 35 from
    /// the HP (965), the second 65 (900). A hit that the shield absorbs whole raises no HP event.
    /// </summary>
    [Theory]
    [InlineData(new uint[] { 30, 30, 40 }, -901, 0, new[] { 730, 460, 99 }, 0)]
    [InlineData(new uint[] { 10, 10 }, -500, 0, new[] { 950, 500 }, 0)]
    [InlineData(new uint[] { 0, 0 }, -100, -30, new[] { 965, 900 }, 1)]
    [InlineData(new uint[] { 0, 0 }, -100, -200, new[] { 900 }, 2)]
    [InlineData(new uint[] { 0, 0 }, 0, -200, new int[0], 2)]
    public void The_hits_share_the_harm_and_the_shield_goes_first(uint[] percents, int hp, int shield, int[] hpAfterHits, int shieldHits)
    {
        ShipPackage(1, [.. percents.Select((percent, index) => Hit(10 + 10 * (uint)index, percent))]);
        NormalBattleSkillStepAction action = Attack(1, hp);
        action.Damage!.DefenderList[0].Defender!.DataChange!.ShieldDelta = shield;
        Populate(RecordOf(action));
        PlayThrough();

        Assert.Equal(hpAfterHits, HpAfterHits.Select(hit => hit.Hp));
        Assert.Equal(shieldHits, FramesOf<FBattleEventShieldHpDelta>().Length);
    }

    /// <summary>
    /// Hits go round the defenders. With three hits on two foes, the first foe is struck by hits
    /// one and three and loses 150 each time, while the second loses its 300 at once. With fewer
    /// hits than foes, the third foe still gets its full harm.
    /// </summary>
    [Theory]
    [InlineData(2, 2, "1:700 2:700")]
    [InlineData(3, 2, "1:850 2:700 1:700")]
    [InlineData(2, 3, "1:700 2:700 3:700")]
    public void Hits_in_turn_give_each_defender_its_harm_once(int hits, int defenders, string expected)
    {
        ShipPackage(1, [.. Enumerable.Range(1, hits).Select(hit => Hit(10 * (uint)hit, inTurn: true))]);
        Populate(RecordOf(Attack(1, [.. Enumerable.Repeat(-300, defenders)])));
        PlayThrough();
        Assert.Equal(expected, string.Join(' ', HpAfterHits.Select(hit => $"{hit.Place}:{hit.Hp}")));
    }

    /// <summary>
    /// Turns are given in the order of the list, but play goes by frame. In turn, the hit at frame
    /// 30 is listed first and belongs to foe 1, so foe 2 falls first, at frame 10. Otherwise the
    /// hit at frame 10 takes its 20 percent (800) and the later one the rest.
    /// </summary>
    [Theory]
    [InlineData(false, "1:800 1:0")]
    [InlineData(true, "2:0 1:0")]
    public void Hits_that_a_package_lists_out_of_order_kill_with_the_last_that_plays(bool inTurn, string expected)
    {
        ShipPackage(1, Hit(30, 80, inTurn), Hit(10, 20, inTurn));
        Populate(RecordOf(Attack(1, inTurn ? [-FullHp, -FullHp] : [-FullHp])));
        PlayThrough();
        Assert.Equal(expected, string.Join(' ', HpAfterHits.Select(hit => $"{hit.Place}:{hit.Hp}")));
        Assert.False(Foe().IsAlive());
    }

    /// <summary>
    /// Half of 3000 already exceeds the foe's HP at the first hit, yet death waits until one frame
    /// past the last hit at 20. The second foe loses 1 HP and adds no death. Buff 1 has no row in
    /// the buff table and so does not make a soul.
    /// </summary>
    [Theory]
    [InlineData(false, new[] { Start + 21 })]
    [InlineData(true, new int[0])]
    public void Death_follows_the_last_hit_unless_a_soul_buff_does(bool becomesSoul, int[] deaths)
    {
        ShipPackage(1, Hit(10, 50), Hit(20, 50), Outcome(21, "10"));
        NormalBattleSkillStepAction action = Attack(1, -3000, -1);
        action.InstantActions!.Effects.Add(Effect(ClientActionId_BuffChange, 0, TIME_POINT.SkillSettlementPost));
        action.InstantActions.Effects[0].StateList.Add(new BuffWord(becomesSoul ? SoulBuff : 1, 1).Packed);
        Populate(RecordOf(action));
        Assert.Equal(deaths, FramesOf<FBattleEventWarriorDied>());
    }

    /// <summary>
    /// The skip comes after the hit and before the outcome at frame 50. It must still apply the
    /// pending effect: 1000 - 400 + 300 = 900, or a revival with 300. The hit itself must not be
    /// applied a second time.
    /// </summary>
    [Theory]
    [InlineData(ClientActionId_HpDelta, -400, 300, 900)]
    [InlineData(ClientActionId_Respawn, -5000, 300, 300)]
    public void A_skip_ends_where_playing_does_when_an_effect_follows_the_hit(NormalInstanceActionId kind, int harm, int gain, int lastHp)
    {
        // The outcome is listed ahead of the hit and its time points include an entry that is not
        // a number; neither may change the result.
        ShipPackage(1, Outcome(50, "x, 10"), Hit(10));
        NormalBattleSkillStepAction action = Attack(1, harm);
        action.InstantActions!.GroupEffects.Add(new() { Effects = { Effect(kind, gain, TIME_POINT.SkillSettlementPost) } });
        Populate(RecordOf(action));
        Populator.PlayStart();
        StepUntil(() => Timeline.GetCurrentFrame() > Start + 20);
        Assert.Equal(kind != ClientActionId_Respawn, Foe().IsAlive());

        Populator.PlayLastFrame();
        Assert.Equal((lastHp, true), (Foe().CurrentHp, Foe().IsAlive()));
    }

    /// <summary>
    /// In the buff case the foe ends with 0 HP and still counts as alive, because a soul does.
    /// </summary>
    [Theory]
    [InlineData(ClientActionId_Respawn, 300)]
    [InlineData(ClientActionId_BuffChange, 0)]
    public void What_follows_a_hit_follows_it_also_without_a_package(NormalInstanceActionId kind, int lastHp)
    {
        NormalBattleSkillStepAction action = Attack(NoPackage, -5000);
        action.InstantActions!.Effects.Add(Effect(kind, 300, TIME_POINT.SkillSettlementPost));
        action.InstantActions.Effects[0].StateList.Add(new BuffWord(SoulBuff, 1).Packed);
        Populate(RecordOf(action));
        PlayThrough();
        Assert.Equal((lastHp, true), (Foe().CurrentHp, Foe().IsAlive()));
    }

    /// <summary>
    /// The buff is given at the start of the action, before the killing blow, so the count of 0
    /// shows that death or revival cleared it. The shipped package matters to the first case alone.
    /// </summary>
    [Theory]
    [InlineData(1u)]
    [InlineData(NoPackage)]
    public void Who_is_killed_and_revived_in_one_action_leaves_the_buffs_of_the_former_life_behind(uint skill)
    {
        ShipPackage(1, Hit(10), Outcome(11, "10"));
        NormalBattleSkillStepAction action = Attack(skill, -5000);
        action.InstantActions!.Effects.Add(Effect(ClientActionId_BuffChange, 0, TIME_POINT.ActionStart));
        action.InstantActions.Effects[0].StateList.Add(new BuffWord(1, 1).Packed);
        action.InstantActions.Effects.Add(Effect(ClientActionId_Respawn, 300, TIME_POINT.SkillSettlementPost));
        Populate(RecordOf(action));
        PlayThrough();
        Assert.Equal((300, 0), (Foe().CurrentHp, Foe().GetCurrentStayBuffs.Count));
    }

    /// <summary>
    /// The second revival replaces the HP of the first: the result is 200, neither 300 nor the sum
    /// of 500. A skip has to apply the two in the same order as playing does.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_last_of_two_revivals_counts_played_or_skipped(bool isSkipped)
    {
        ShipPackage(1, Hit(10), Outcome(20, "10"), Outcome(30, "11"));
        NormalBattleSkillStepAction action = Attack(1, -5000);
        action.InstantActions!.Effects.Add(Effect(ClientActionId_Respawn, 300, TIME_POINT.SkillSettlementPost));
        action.InstantActions.Effects.Add(Effect(ClientActionId_Respawn, 200, TIME_POINT.AnyDamage));
        Populate(RecordOf(action));
        if (isSkipped)
            Populator.PlayLastFrame();
        else
            PlayThrough();
        Assert.Equal(200, Foe().CurrentHp);
    }

    /// <summary>
    /// The skip happens while the foe is a soul, well before the outcome at frame 90. The final
    /// state must then be settled: alive with 300 HP if a revival was still to come, otherwise dead
    /// with 0.
    /// </summary>
    [Theory]
    [InlineData(0, Died)]
    [InlineData(300, Alive)]
    public void A_soul_does_not_outlast_a_skip(int revivedWith, BattleRecordPlayerWarrior.WarriorState ending)
    {
        ShipPackage(1, Hit(10), Outcome(20, "10"), Outcome(90, "11"));
        NormalBattleSkillStepAction action = Attack(1, -5000);
        action.InstantActions!.Effects.Add(Effect(ClientActionId_BuffChange, 0, TIME_POINT.SkillSettlementPost));
        action.InstantActions.Effects[0].StateList.Add(new BuffWord(SoulBuff, 1).Packed);
        if (revivedWith > 0)
            action.InstantActions.Effects.Add(Effect(ClientActionId_Respawn, revivedWith, TIME_POINT.AnyDamage));
        Populate(RecordOf(action));
        Populator.PlayStart();
        StepUntil(() => Foe().CurrentWarriorState == Soul);

        Populator.PlayLastFrame();
        Assert.Equal((revivedWith, ending), (Foe().CurrentHp, Foe().CurrentWarriorState));
    }

    /// <summary>
    /// The action has neither attacker nor damage, and its list of single effects is empty, so the
    /// time point can be found through the group alone.
    /// </summary>
    [Fact]
    public void A_group_of_effects_fires_at_a_time_point_that_no_single_effect_has()
    {
        var action = new NormalBattleSkillStepAction { InstantActions = new() };
        action.InstantActions.GroupEffects.Add(new() { Effects = { Effect(ClientActionId_HpDelta, -50, TIME_POINT.RoundStart) } });
        Populate(RecordOf(action));
        PlayThrough();
        Assert.Equal(FullHp - 50, Foe().CurrentHp);
    }

    /// <summary>
    /// The HP values alternate between foe and hero: 990, then 900 by the counter. The effect of -5
    /// raises no hit event but brings the foe to 985, so the next attack leaves 975; had it played
    /// twice, that would be 970. The last counter leaves the hero at 800.
    /// </summary>
    [Theory]
    [InlineData(1u)]
    [InlineData(NoPackage)]
    public void A_counter_attack_plays_its_own_effects_once_and_leaves_the_record_whole(uint counterSkill)
    {
        ShipPackage(1, Hit(10), Outcome(11, "10"));
        NormalBattleSkillStepAction[] actions = [Attack(1, -10), Attack(NoPackage, -10)];
        foreach (NormalBattleSkillStepAction action in actions)
            action.Damage!.DefenderList[0].CounterAttk = new() { SkillId = counterSkill, CounterAttkData = new() { HpDelta = -100 } };
        actions[0].InstantActions!.Effects.Add(Effect(ClientActionId_HpDelta, -5, TIME_POINT.SkillSettlementPost));
        actions[0].InstantActions!.Effects[0].IsCounterAttack = 1;
        NormalBattleRecordData record = RecordOf(actions);
        byte[] before = record.ToByteArray();

        Populate(record);
        PlayThrough();
        Populator.Dispose();

        Assert.Equal([990, 900, 975, 800], HpAfterHits.Select(hit => hit.Hp));
        // The bytes are compared after disposal, so a change made to the record while placing,
        // playing or cleaning up would show.
        Assert.Equal(before, record.ToByteArray());
    }

    /// <summary>
    /// Waiting without playing places no more than the first stretch, here 7 of 40 hits; the rest
    /// follows as play advances. The forty steps share one action object, so a change made to it
    /// while placing one step would carry over into the next.
    /// </summary>
    [Fact]
    public void A_long_record_is_placed_in_stretches_and_is_not_complete_before_its_last_step()
    {
        ShipPackage(1, Hit(10));
        Populate(RecordOf(Enumerable.Repeat(Attack(1, -10), 40)));
        Pass(2);
        Assert.Equal((false, 7), (Populator.PopularEnd, FramesOf<FBattleEventWarriorHpDamage>().Length));

        PlayThrough(speed: 200);
        Assert.Equal(FullHp - 400, Foe().CurrentHp);
        Pass(2);
        Assert.Equal(1, Completions);
    }

    /// <summary>
    /// Skill 2, used by step 10 alone, loads three seconds late while the battle runs at speed 12.
    /// Play has to wait for it: were the clock to run on, several hits would be caught up in a
    /// single frame and mostInOneFrame would exceed 1.
    /// </summary>
    [Fact]
    public void A_package_that_arrives_late_holds_the_battle_up_and_nothing_flashes_by()
    {
        const string Class = nameof(BattleRecordPlayerSkillRuntimeItem), Load = nameof(BattleRecordPlayerSkillRuntimeItem.LoadSkill);
        ShipPackage(1, Hit(10));
        ShipPackage(2, Hit(10));
        Assert.True(Hotfixer.FixMethod(Class, Load, new Func<object, uint, object, IEnumerator>(LoadLate).Method));
        int hitsBefore = 0, mostInOneFrame = 0;
        try
        {
            Populate(RecordOf(Enumerable.Range(0, 40).Select(step => Attack(step == 10 ? 2u : 1, -10))));
            Populator.SetTimeScale(12);
            Populator.PlayStart();
            // The condition runs on each step, so it also serves to count the hits that have come
            // since the previous one.
            StepUntil(() =>
            {
                mostInOneFrame = Math.Max(mostInOneFrame, HpAfterHits.Count - hitsBefore);
                hitsBefore = HpAfterHits.Count;
                return Completions > 0;
            });
        }
        finally
        {
            // The hook outlives the test unless it is taken out, hence the finally block.
            Hotfixer.FixMethod(Class, Load, null);
        }
        Assert.Equal((40, 1), (HpAfterHits.Count, mostInOneFrame));

        // The hook is passed as a bare method without a target, so it has to be static; the
        // package it stands in for arrives as the first argument. It ends by calling the replaced
        // loader, so the skill does load.
        static IEnumerator LoadLate(object package, uint id, object done)
        {
            yield return Wait.Seconds(id == 2 ? 3 : 0);
            yield return Hotfixer.CallOriginMethod(Class, Load, package, [id, done]);
        }
    }

    /// <summary>
    /// The stray action at frame 30,000 must not stretch the timeline. The length has to stay
    /// between 125 and 140, which fits the 100 frames of the package.
    /// </summary>
    [Fact]
    public void An_action_that_lies_far_behind_the_end_of_its_package_does_not_hold_the_result_back()
    {
        ShipPackage(1, Hit(10), Act("ChangeDir", 30_000));
        Populate(RecordOf(Attack(1, -10)));
        Assert.InRange(Timeline._fSequence!.Length, Start + 95, Start + 95 + 15);
    }

    /// <summary>
    /// The wait after the skip gives a second, delayed report time to appear.
    /// </summary>
    [Fact]
    public void A_skip_after_the_end_does_not_report_it_again()
    {
        Populate(RecordOf(Attack(NoPackage, -10)));
        PlayThrough();
        Populator.PlayLastFrame();
        Pass(2);
        Assert.Equal(1, Completions);
    }

    /// <summary>
    /// Foe 1 loses 40 x 10 and keeps 600; foe 2 would lose 1200 and dies, which needs the steps
    /// that were not placed yet. The second skip must have no effect. Completion follows about one
    /// second after the skip, and no hit events are raised on the way.
    /// </summary>
    [Fact]
    public void A_skip_shows_also_what_was_not_placed_and_completes_once()
    {
        ShipPackage(1, Hit(10));
        Populate(RecordOf(Enumerable.Repeat(Attack(1, -10, -30), 40)));
        Populator.PlayStart();
        Populator.PlayLastFrame();
        Populator.PlayLastFrame();

        Assert.InRange(SecondsUntil(() => Completions > 0), 1, 1.1);
        Assert.Equal((600, false), (Foe(1).CurrentHp, Foe(2).IsAlive()));
        Pass(3);
        Assert.Equal((1, 0), (Completions, HpAfterHits.Count));
    }

    /// <summary>
    /// Begin is used because Populate would wait until the first stretch is placed. Zero frames
    /// gives the record up right after the start, the others during or after loading and placing. A
    /// leftover hit of the first record would show as an extra entry or as 990 where 993 is
    /// expected.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    [InlineData(60)]
    public void A_record_that_is_given_up_at_any_moment_leaves_nothing_in_the_next(int framesBefore)
    {
        ShipPackage(1, Hit(10));
        Begin(RecordOf(Enumerable.Repeat(Attack(1, -10), 40)));
        Step(framesBefore);
        Populator.DisposeContinueBattleRecord();

        Populate(RecordOf(Attack(1, -7)));
        Pass(2);
        PlayThrough();
        Assert.Equal([(1u, FullHp - 7)], HpAfterHits);
    }

    /// <summary>
    /// Two attacks use the same broken package, so a report for each use would give two errors.
    /// Both still land their harm: 1000 - 20 = 980.
    /// </summary>
    [Fact]
    public void A_damaged_package_is_reported_once_and_shown_as_a_plain_attack()
    {
        ShipFiles("skills/1", writer => writer.Add("_package.pbc.bytes", new TextFile([0x1A, 0x7F, 1])));
        Populate(RecordOf(Attack(1, -10), Attack(1, -10)));
        PlayThrough();

        ExpectError("skill package 1 is damaged");
        Assert.Equal(FullHp - 20, Foe().CurrentHp);
    }

    /// <summary>
    /// MoveZVelocity acts as the size on which a zoom ends, so the camera must stop at exactly 5.
    /// Raising the speed while the first zoom runs tests that its remainder does not overwrite the
    /// second, which starts where the first one stops.
    /// </summary>
    [Fact]
    public void The_camera_ends_on_the_last_zoom_although_the_speed_rose_during_the_first()
    {
        Global.uiCamera = Make<Camera>();
        ShipPackage(1, Zoom(from: 0, to: 80, size: 3), Zoom(from: 80, to: 90, size: 5));
        Populate(RecordOf(Attack(1, -10)));
        Populator.PlayStart();
        StepUntil(() => Timeline.GetCurrentFrame() > Start);
        Populator.SetTimeScale(12);
        BattleRecordPlayerTimelineContext.SetTimelineScale(12);
        Pass(2);

        Assert.Equal(5, Global.uiCamera.OrthographicSize);

        static ClientSkillConfTimelineAction Zoom(uint from, uint to, float size) => new()
        {
            Type = "CameraMoveAndDepth",
            StartFrame = from,
            EndFrame = to,
            CameraMoveAndDepthIsMoveZ = true,
            CameraMoveAndDepthMoveZVelocity = size,
        };
    }

    /// <summary>
    /// Two effects at different moments name the same helper, yet there is one move, at frame 20,
    /// where the action opens and before the skill's own frames.
    /// </summary>
    [Fact]
    public void The_aid_move_is_placed_once_in_a_skill()
    {
        ShipPackage(1, Hit(60), Outcome(61, "10"));
        NormalBattleSkillStepAction action = Attack(1, -10);
        foreach (TIME_POINT moment in (TIME_POINT[])[TIME_POINT.ActionStart, TIME_POINT.SkillSettlementPost])
        {
            action.InstantActions!.Effects.Add(Effect(ClientActionId_HpDelta, -5, moment));
            action.InstantActions.Effects[^1].AidWarrior = FoePlace(2);
        }
        Populate(RecordOf(action));
        Assert.Equal([Start - 10], FramesOf<FBattleEventWarriorMoveReback>());
    }

    /// <summary>
    /// The first hook sets the frame: 30 for the skill, 30 from the action and 3 more make 63. The
    /// second sets the harm of a hit to -1 - index, so the HP goes 999, 997 and the recorded 100 is
    /// not made up by the last hit.
    /// </summary>
    [Fact]
    public void A_script_can_say_when_an_action_begins_and_how_much_a_hit_shows()
    {
        const string Class = nameof(BattleRecordPlayerTimelinePopulator), Begin = "ExpandTimePointMacro_1", Share = "GetSettleTargetByIndex";
        ShipPackage(1, Hit(10, 50), Hit(20, 50), Act("ChangeDir", 30));
        Assert.True(Hotfixer.FixMethod(Class, Begin, new Func<object, int, object, int>(Later).Method));
        Assert.True(Hotfixer.FixMethod(Class, Share, new Func<object, int, uint, int, int, int, int>(Less).Method));
        try
        {
            Populate(RecordOf(Attack(1, -100)));
        }
        finally
        {
            // The hooks are gone before play begins, so the results show that frames and shares
            // are fixed while the record is placed.
            Hotfixer.FixMethod(Class, Begin, null);
            Hotfixer.FixMethod(Class, Share, null);
        }
        PlayThrough();
        Assert.Equal([Start + 33], FramesOf<FBattleEventChangeDir>());
        Assert.Equal([999, 997], HpAfterHits.Select(hit => hit.Hp));

        static int Later(object populator, int startAt, object definition) => startAt + ((TimelineActionDef)definition).StartFrame + 3;
        static int Less(object populator, int percent, uint key, int change, int index, int count) => -1 - index;
    }

    /// <summary>
    /// The second battle uses the same skill; its effect is placed at frame 12 of the skill only if
    /// the package is available again after the scene has gone.
    /// </summary>
    [Fact]
    public void A_scene_that_goes_in_the_middle_of_a_battle_leaves_the_next_one_its_skills()
    {
        ClientSkillConfTimelineAction effect = Act("SpineParticle", 12);
        effect.Res = "spark";
        ShipPackage(1, AddSpark, effect);
        Populate(RecordOf(Attack(1, -10)));
        UnloadScene();
        Step(2);
        Populate(RecordOf(Attack(1, -10)));
        Assert.Equal([Start + 12], FramesOf<FBattleEventSpineParticle>());
    }

    /// <summary>
    /// Disposal comes while the request for the package is still open. The load may finish
    /// afterwards, and its bundle must then be released too.
    /// </summary>
    [Fact]
    public void A_skill_that_is_loading_when_its_battle_is_given_up_does_not_stay_in_memory()
    {
        ShipPackage(1, Hit(10));
        Begin(RecordOf(Attack(1, -10)));
        StepUntil(() => GameAssets.Requests.Any(request => request is { path: "skills/1/_package.pbc.bytes", isDone: false }));
        Populator.Dispose();
        Idle();
        Assert.DoesNotContain("skills/1", InMemory);
    }

    /// <summary>
    /// The count of references has to return to 2 once the three copies have gone, and again after
    /// two more were shown under an inactive foe that is then destroyed. After disposal no skill
    /// bundle may remain in memory, also when the effect had no time to load.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Each_copy_of_an_effect_even_a_hidden_one_holds_its_template_until_it_goes(bool isDisposedWhileLoading)
    {
        ClientSkillConfTimelineAction defend = Act("DefenderDefend", 10);
        defend.Res = "spark";
        ShipPackage(1, AddSpark, defend, defend);
        Populate(RecordOf(Attack(1, -10)));
        if (!isDisposedWhileLoading)
        {
            Pass(1);
            // Single also checks that the two defend actions share one request for the template.
            GameAssetRequest spark = GameAssets.Requests.Single(request => request.path.EndsWith("spark", StringComparison.Ordinal));
            var effect = new EffectTemplate((SceneObject)spark.asset!, spark, IsLevelFight: false);
            for (int copy = 0; copy < 3; copy++)
                effect.ShowParticles(new EffectSpot(Hero.Transform, default), 1, 1);
            Pass(3);
            Assert.Equal(2, spark.ReferencedCount);

            Foe().Owner.Active = false;
            effect.ShowParticles(new EffectSpot(Foe().Transform, default), 1, 1);
            effect.ShowSkeleton(new EffectSpot(Foe().Transform, default), 1, "play", 1);
            EngineObject.Destroy(Foe().Owner);
            Pass(1);
            Assert.Equal(2, spark.ReferencedCount);
        }

        Populator.Dispose();
        Idle();
        Assert.DoesNotContain(InMemory, bundle => bundle.StartsWith("skills/", StringComparison.Ordinal));
    }
}
