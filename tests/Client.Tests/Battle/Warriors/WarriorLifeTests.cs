/*
 * Follows a warrior through entering, being hurt, dying, coming back and moving about the field.
 * Three ways to change HP are compared: PreformHpChange adds without killing, StrightDied adds and
 * kills at zero, and RefreshDead sets the value. The tests on movement start a second move or
 * reset while a first is under way, and check that the older one no longer has a say. Time passes
 * only through Pass, Step and StepUntil, so the durations given to the moves and those waited for
 * belong together.
 */
using System.Numerics;
using Engine.Scene;
using Engine.Tweening;
using glib;
using Pbdef;
using static BattleRecordPlayerWarrior.WarriorState;

namespace Client.Tests;

public sealed class WarriorLifeTests : WarriorTest
{
    /// <summary>
    /// The warrior starts with 500 of 1,000 HP. A blow of -700 stops at 0 and leaves it alive, and
    /// int.MaxValue, which would overflow when added to 500, stops at 1,000. At once, -499 leaves 1
    /// and -500 kills. A jump takes the amount as the new value, so 1200 becomes 1000 and -3
    /// becomes 0.
    /// </summary>
    [Theory]
    [InlineData("blow", -700, 0, Alive)]
    [InlineData("blow", int.MaxValue, 1000, Alive)]
    [InlineData("at once", -499, 1, Alive)]
    [InlineData("at once", -500, 0, Died)]
    [InlineData("jump", 1200, 1000, Alive)]
    [InlineData("jump", -3, 0, Died)]
    public void Hp_stays_within_its_limits_and_only_some_changes_kill(
        string how, int amount, int hp, BattleRecordPlayerWarrior.WarriorState state)
    {
        var warrior = Stand();

        Action<int> change =
            how switch { "blow" => by => warrior.PreformHpChange(by), "jump" => warrior.RefreshDead, _ => warrior.StrightDied };
        change(amount);

        Assert.Equal((hp, state), (warrior.CurrentHp, warrior.CurrentWarriorState));
        // The bars are hidden on one who has died, so the search includes inactive objects.
        Assert.Equal(hp / 1000f, warrior.GetBelow<UIFillSlicedImage>(inactive: true)!.sliceFillAmount);
        Assert.Equal(state == Died ? "die" : "idle", Playing(warrior));
    }

    [Fact]
    public void Each_life_ends_with_one_death()
    {
        var warrior = Stand(side: 2, pos: 3);
        int deaths = 0;
        // The number in the key joins side and position: 2 * 65536 + 3 = 131075.
        G.S.DataSystem.AddDataChangeListener("WarriorBuffChange-131075", _ => deaths++);

        warrior.PreformHpChange(-500);
        // The blow above only took the HP to 0; this call makes the death. Neither the second
        // check nor the healing and the attack that follow may tell of another or wake the
        // warrior.
        warrior.CheckCanDied();
        warrior.CheckCanDiedSoul();
        warrior.PreformHpChange(300);
        warrior.StartAni("attack", false);
        Pass(2 * AnimationSeconds);
        Assert.Equal((1, 0, "die"), (deaths, warrior.CurrentHp, Playing(warrior)));

        // Unlike PreformHpChange, StrightDied can lift a dead warrior above 0. That starts a new
        // life, so losing the 10 HP again counts as the second death.
        warrior.StrightDied(10);
        warrior.StrightDied(-10);
        Assert.Equal(2, deaths);

        warrior.RespawnByHp(250);
        Assert.Equal((250, "idle", true), (warrior.CurrentHp, Playing(warrior), warrior._containerUIRoot!.Owner.Active));
    }

    [Fact]
    public void One_who_is_healed_back_to_life_does_not_die_again_after_a_blow()
    {
        var warrior = Stand();
        warrior.StrightDied(-500);
        warrior.StrightDied(10);
        // Healing changes HP and state but not the picture: the figure lies there until something
        // else is played.
        Assert.Equal("die", Playing(warrior));

        warrior.Defend(isReBack: false, isLeft: true);
        Pass(AnimationSeconds + 0.1);
        Assert.Equal("idle", Playing(warrior));
    }

    [Fact]
    public void What_happens_to_a_warrior_is_told()
    {
        List<string> told = [];
        string[] names = [BattleEvents.Entered, BattleEvents.Harmed, BattleEvents.Revived, BattleEvents.Dodged];
        // Cuts the 13 letters of "BattleWarrior" off the event's name, so that the list reads
        // "Entered", "Harmed" and so on, followed by the warrior that was passed along.
        Array.ForEach(names, name => EventCenter.AddListener(name, who => told.Add($"{name["BattleWarrior".Length..]} {who}")));
        EventCenter.AddListener(BattleEvents.StateChanged, change => told.Add($"{((WarriorStateChange)change!).HasBegun}"));

        var warrior = Stand();
        Expect("Entered");
        // Neither healing to 800 nor setting the HP to 200 is told, although the second is a loss.
        warrior.PreformHpChange(300);
        warrior.RefreshDead(200);
        Expect();
        warrior.PreformHpChange(-1);
        Expect("Harmed");
        warrior.PlayDefendModeAnimation(NormalBattleStepDefendMode.NbsdefendModeMiss);
        Expect("Dodged");
        Give(warrior, Petrify);
        warrior.StrightDied(-500);
        // Death ends the petrification, and the end of that state is told after the harm.
        Assert.Equal(["True", $"Harmed {warrior}", "False"], told);
        told.Clear();

        warrior.RespawnByHp(10);
        Expect("Revived");
        // Only the return from death is told as a revival. Here the warrior is already alive, and
        // a fall through RefreshDead and this last way to respawn stay silent.
        warrior.RespawnByHp(20);
        warrior.RefreshDead(0);
        warrior.RespawnUsedByLevelFight();
        Expect();

        // Compares everything told since the last call, in order, and clears the list. Called with
        // no names, it demands silence.
        void Expect(params string[] events)
        {
            Assert.Equal(events.Select(name => $"{name} {warrior}"), told);
            told.Clear();
        }
    }

    [Fact]
    public void A_counter_attack_in_brief_shows_its_number_and_changes_no_hp()
    {
        BattleRecordPlayerWarrior attacker = Stand(side: 1), defender = Stand(side: 2);
        var counter = Make<FBattleEventCounterAttack>();
        // The second entry names who is hit, by side and position, which is the attacker; the
        // third is the one who strikes back and plays the attack.
        counter.SetupInitParam(new ParamDataBusFull
        {
            ExtendedData1 = new NormalBattleWarriorCounterAttack { CounterAttkData = new() { HpDelta = 70 } },
            ExtendedData2 = new NormalBattleStepWarriorData { WarriorPos = new() { GamerIndex = 1, WarriorPos = 1 } },
            ExtendedData3 = defender,
        });
        counter.HandleTrigger(0);

        Assert.Equal(["Green +70"], NumbersOver(attacker));
        Assert.Equal((500, "attack"), (attacker.CurrentHp, Playing(defender)));
    }

    [Fact]
    public void One_who_falls_while_entering_stays_down_without_bars()
    {
        // Admit and not Stand: the warrior has to die before its model is there.
        var warrior = Admit();

        warrior.StrightDied(-500);
        StepUntil(() => warrior.SkeletonGraphic != null);
        // Long enough for an entrance that was not called off to stand the warrior up again or to
        // show its bars.
        Pass(3);

        Assert.Equal(("die", false), (Playing(warrior), warrior._containerUIRoot!.Owner.Active));
    }

    /// <summary>
    /// The target is at (200, 20) and the offset is (-60, 10). Side 1 ends at (140, 30); for side 2
    /// both parts are mirrored, which gives (260, 10). Without the full scene the offset shrinks to
    /// 0.63 of itself: 200 - 37.8 = 162.2 and 20 + 6.3 = 26.3.
    /// </summary>
    [Theory]
    [InlineData(1, true, 140, 30)]
    [InlineData(2, true, 260, 10)]
    [InlineData(1, false, 162.2f, 26.3f)]
    public void A_move_ends_beside_its_target_and_comes_home(uint side, bool isFullScene, float x, float y)
    {
        G.S.DataSystem.Set(BattleDataSystemUtils.BattleFight, isFullScene);
        var mover = Stand(side, x: -100);
        Transform target = Admit(3 - side, x: 200, y: 20).Transform;

        mover.MoveTo(target, new Vector2(-60, 10), 0.2f, Ease.Linear);
        Pass(0.3);
        Assert.InRange(Vector3.Distance(new Vector3(x, y, 0), mover._containerRoles!.Position), 0, 0.02f);

        // What is still under way must not carry it off again: after a change of speed, a skip or a reset.
        mover.MoveTo(target, Vector2.Zero, 1, Ease.Linear);
        mover.MoveBack(0.1f, Ease.Linear);
        // Outlasts the move of one second that MoveBack interrupted, so a leftover of it would
        // show.
        Pass(1.2);
        Assert.Equal(new Vector3(-100, 0, 0), mover._containerRoles.Position);

        mover.MoveToEndBack(target, Vector2.Zero, 1, 1, 1, Ease.Linear, null);
        mover.ResetPos();
        Pass(0.5);
        Assert.Equal(new Vector3(-100, 0, 0), mover._containerRoles.Position);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void One_who_runs_at_once_after_another_move_stays_with_the_target(bool hasAided)
    {
        G.S.DataSystem.Set(BattleDataSystemUtils.BattleFight, true);
        var runner = Stand();
        Transform target = Admit(side: 2, x: 200).Transform;
        if (hasAided)
        {
            // Out, stay and back take about 0.3 seconds together, so the runner is still on its
            // way out when the attack begins.
            runner.MoveToEndBack(target, Vector2.Zero, 0.1f, 0.1f, 0.1f, Ease.Linear, "helpdefend");
            runner.StartAni("helpdefend", isLoop: true);
        }
        else
        {
            runner.Defend(isReBack: true, isLeft: true);
        }
        Pass(0.05);

        runner.StartAni("attack", isLoop: false);
        runner.MoveTo(target, new Vector2(-60, 0), 0.05f, Ease.Linear);
        Assert.Equal("attack", Playing(runner));
        // Longer than what was left of the earlier move, whose way back would by now have pulled
        // the runner from 200 - 60 = 140.
        Pass(0.4);
        Assert.Equal(140, runner._containerRoles!.Position.X, 0.02f);
        runner.EndAni("attack");
        Pass(AnimationSeconds);
        Assert.Equal("idle", Playing(runner));
    }

    [Fact]
    public void A_pause_halts_one_who_runs_and_the_end_of_the_battle_does_not()
    {
        var runner = Stand();
        runner.MoveTo(Admit(side: 2, x: 200).Transform, Vector2.Zero, 0.4f, Ease.Linear);
        Pass(0.2);
        // The run of 0.4 seconds is halfway through. A whole second at speed 0 must not bring it
        // any further.
        Field.SetTimeScale(0);
        float reached = runner._containerRoles!.Position.X;
        Pass(1);
        Assert.Equal(reached, runner._containerRoles.Position.X);

        Field.SetTimeScale(1);
        Pass(0.1);
        // About 0.1 seconds of the run are left, and the warrior must still arrive at 200.
        Field.BattleCompleteFreezeAll();
        Pass(0.3);
        Assert.Equal(200, runner._containerRoles.Position.X, 0.02f);
    }

    [Fact]
    public void Who_stands_lower_is_drawn_later_also_while_moving()
    {
        var near = Admit(pos: 1, y: -50);
        var far = Admit(pos: 2, y: 50);
        Step();
        // Siblings are drawn in order, so the higher index is in front.
        Assert.True(near.Transform.SiblingIndex > far.Transform.SiblingIndex);

        // A move of no length puts the far one at the same height as the near one, and it has to
        // come out in front.
        far.MoveTo(near.Transform, Vector2.Zero, 0, Ease.Linear);
        Step(2);
        Assert.True(near.Transform.SiblingIndex < far.Transform.SiblingIndex);
    }

    [Fact]
    public void The_manager_makes_nobody_of_what_it_does_not_know()
    {
        // The hero table holds only the id 1, so 404 finds nothing.
        Assert.Null(Field.AddWarrior(1, 1, 1, Field.Owner, new NormalBattleGamerFormationWarrior { WarriorId = 404 }, 1));
        Assert.Null(Field.AddWarrior(1, 1, 1, Field.Owner, heroConfig: null, 0, false, 1, 1));

        var former = Field.AddWarrior(1, 4, 1, Field.Owner, Hero, 0, false, 10, 1);
        var warrior = Field.AddWarrior(1, 4, 1, Field.Owner, Hero, 0, false, 20, 1);
        Step();

        // The second warrior on a position replaces the first. A destroyed object compares equal
        // to null while the variable still refers to it, so Assert.Null would not do here.
        Assert.True(former == null);
        // Side 1 and position 4 give the key 65536 + 4 = 65540.
        Assert.Same(warrior, Field.GetWarriorByDict(65540));
        Assert.Same(warrior, Field.GetRandomWarrior(1));
        Assert.Null(Field.GetRandomWarrior(2));
    }
}
