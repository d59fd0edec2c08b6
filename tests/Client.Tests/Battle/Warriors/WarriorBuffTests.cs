/*
 * Puts buffs and shields on a warrior and checks the icons, effects, animations and asset
 * references that follow. Give sets the number of layers of a buff, and zero layers take it off.
 * Models and effects load over several frames, so a test either waits with StepUntil or acts on
 * purpose while a load is still under way. Several tests depend on the order in which Freeze,
 * Petrify, Stun and Soul come and go.
 */
using Engine;
using Engine.Scene;
using Engine.UI;
using glib;
using static BattleDataSystemUtils;
using static BattleRecordPlayerWarrior.WarriorState;

namespace Client.Tests;

public sealed class WarriorBuffTests : WarriorTest
{
    /// <summary>
    /// Path of the effect that the buffs 11 to 15 share; ReferencesTo counts who still holds it.
    /// </summary>
    private static readonly string Flame = string.Format(BuffResPath, "flame");

    [Fact]
    public void A_buff_comes_lasts_and_goes_with_its_effect_and_icon()
    {
        var warrior = Stand();

        Give(warrior, Burn);
        Give(warrior, Burn, layers: 3);
        // The effect has the animations "1", "2" and "3"; "2" is the one that it reaches while the
        // buff lasts.
        StepUntil(() => EffectsOn(warrior) is [{ mainSpine.Player: var player }] && player?.Current(0)?.AnimationName == "2");
        // Three layers given after one make 3 and not 4: the new number replaces the old.
        Assert.Equal("3", warrior._buffManager!.GetBelow<Text>()!.Content);

        Give(warrior, Burn, layers: 0);
        // The icon goes at once, but the effect object stays for one closing animation of 0.5
        // seconds. After 0.6 seconds it must be gone and its asset released.
        Assert.Equal((0, 1), (warrior._buffManager!.Transform.ChildCount, EffectsOn(warrior).Length));
        Pass(AnimationSeconds + 0.1);
        Assert.Equal((0, 0), (EffectsOn(warrior).Length, ReferencesTo(Flame)));
    }

    [Fact]
    public void A_fifth_buff_gets_an_icon_only_when_there_is_room()
    {
        var warrior = Stand();
        for (uint buff = Burn; buff < Burn + 5; buff++)
            Give(warrior, buff);
        Assert.Equal(4, warrior._buffManager!.Transform.ChildCount);

        // This leaves three icons for four buffs. The fifth buff had none, and the change of its
        // layers lets it take the free place: 3 + 1 = 4.
        Give(warrior, Burn, layers: 0);
        Give(warrior, Burn + 4, layers: 2);

        Assert.Equal(4, warrior._buffManager.Transform.ChildCount);
    }

    [Theory]
    [InlineData("taken off", 0)]
    [InlineData("taken off and put on again", 2)]
    [InlineData("dead", 0)]
    [InlineData("destroyed", 0)]
    public void Effects_that_load_too_late_leave_nothing_behind(string meanwhile, int effects)
    {
        var warrior = Stand();
        // No frame passes between here and the change below, so both effects are still loading
        // when the buff and the shield go.
        PutOn();

        if (meanwhile == "dead")
        {
            warrior.StrightDied(-500);
        }
        else if (meanwhile == "destroyed")
        {
            EngineObject.DestroyNow(warrior.Owner);
        }
        else
        {
            Give(warrior, Burn, layers: 0);
            warrior.RemoveShield(false);
        }
        if (effects > 0)
            PutOn();
        // Loads the same two assets to their end, so the warrior's own requests have had their
        // chance to finish. Unloading at once keeps these fetches out of the reference count
        // below.
        Finish(GameAssets.Fetch<SceneObject>(Flame, request => request.Unload()));
        Finish(GameAssets.Fetch<SceneObject>(BuffShieldResPath, request => request.Unload()));
        Step(2);

        // Put on twice, the flame and the shield must still give one effect apiece, which makes 2.
        // A late first load that was also shown would make it more.
        Assert.Equal(effects, SceneObject.FindAll<BuffSpineProperty>().Count());
        Assert.Equal(effects, ReferencesTo(Flame) + ReferencesTo(BuffShieldResPath));

        void PutOn()
        {
            Give(warrior, Burn);
            warrior.ControlShield(100);
        }
    }

    [Fact]
    public void An_effect_that_is_hidden_for_a_skill_still_goes_with_its_buff()
    {
        G.S.DataSystem.Set(BattleFight, true);
        var warrior = Stand();
        Give(warrior, Burn);
        StepUntil(() => EffectsOn(warrior).Length == 1);

        warrior.StartAni("attack", false);
        Give(warrior, Burn, layers: 0);
        warrior.EndAni("attack");
        Pass(1);

        // EffectsOn finds inactive objects too, so an empty result means that the effect was
        // destroyed and is not merely hidden.
        Assert.Empty(EffectsOn(warrior));
    }

    [Fact]
    public void Ice_and_stone_hold_a_warrior_until_both_are_gone_at_any_speed()
    {
        var warrior = Stand();
        Give(warrior, Freeze);
        // The material of the ice is loaded, so it arrives some frames after the buff.
        StepUntil(() => warrior.SkeletonGraphic!.Material != null);
        Give(warrior, Petrify);
        Assert.True(warrior.SkeletonGraphic!.Material!.IsGrey());

        Give(warrior, Freeze, layers: 0);
        // Petrify still holds, so the speed of 4 is only remembered: the figure stays at 0 and
        // does not react to the blow.
        warrior.SetTimeScale(4);
        warrior.Defend(isReBack: false, isLeft: true);
        Assert.Equal((0, "idle"), (warrior.SkeletonGraphic.TimeScale, Playing(warrior)));

        // With the last hold gone, the remembered speed takes effect and the special material is
        // taken off.
        Give(warrior, Petrify, layers: 0);
        Assert.Equal((4, null), (warrior.SkeletonGraphic.TimeScale, warrior.SkeletonGraphic.Material));
    }

    /// <summary>
    /// In the second and third rows Petrify, Soul and Freeze all arrive and Freeze ends. With Soul
    /// first the warrior moves again; with Petrify before Soul it stays still. In the rows where
    /// Petrify ends it stays still, even if nothing else holds it.
    /// </summary>
    [Theory]
    [InlineData(Freeze, false, Freeze, Soul)]
    [InlineData(Freeze, false, Soul, Petrify, Freeze)]
    [InlineData(Freeze, true, Petrify, Soul, Freeze)]
    [InlineData(Petrify, true, Petrify, Soul)]
    [InlineData(Petrify, true, Soul, Freeze, Petrify)]
    [InlineData(Petrify, true, Freeze, Soul, Petrify)]
    public void What_came_first_decides_whether_a_soul_that_is_released_moves_again(uint ends, bool isStill, params uint[] arrivals)
    {
        var warrior = Stand();
        Array.ForEach(arrivals, buff => Give(warrior, buff));
        Give(warrior, ends, layers: 0);
        Assert.Equal((isStill, BattleRecordPlayerWarrior.WarriorState.Soul), (warrior.IsFreeze, warrior.CurrentWarriorState));
    }

    [Theory]
    [InlineData(true, Soul, Freeze)]
    [InlineData(false, Soul, Freeze)]
    [InlineData(false, Petrify, Soul)]
    public void Ice_or_stone_of_a_former_life_holds_nobody(bool hasFallen, uint endsFirst, uint endsLast)
    {
        var warrior = Stand();
        Give(warrior, Soul);
        // Gives whichever of the two is not Soul: Petrify in the last row, Freeze in the others.
        Give(warrior, endsFirst == Soul ? endsLast : endsFirst);
        Give(warrior, endsFirst, layers: 0);
        Give(warrior, endsLast, layers: 0);
        if (hasFallen)
            warrior.Die();
        warrior.Respawn();
        Assert.False(warrior.IsFreeze);

        // A new hold that comes and goes must also release the warrior, which would fail if
        // something of the former life were still remembered.
        Give(warrior, Petrify);
        Give(warrior, Petrify, layers: 0);
        Assert.False(warrior.IsFreeze);
    }

    [Fact]
    public void One_who_is_stunned_in_the_ice_shows_it_after_the_thaw()
    {
        var warrior = Stand();
        Array.ForEach([Freeze, Stun], buff => Give(warrior, buff));
        // The ice keeps the stun from being shown, but the stun must not be forgotten.
        Assert.Equal("idle", Playing(warrior));

        Give(warrior, Freeze, layers: 0);
        Assert.Equal("stun", Playing(warrior));
    }

    [Fact]
    public void A_stunned_warrior_plays_nothing_else()
    {
        var warrior = Stand();

        Give(warrior, Stun);
        warrior.StartAni("attack", false);
        // Three animation lengths are enough for the attack, or a single run of the stun, to have
        // ended and given way to something else.
        Pass(3 * AnimationSeconds);
        Assert.Equal("stun", Playing(warrior));

        Give(warrior, Stun, layers: 0);
        Assert.Equal("idle", Playing(warrior));
    }

    [Fact]
    public void A_soul_rises_counts_its_steps_and_falls_when_its_buff_ends()
    {
        var warrior = Stand();
        warrior.StrightDied(-500);
        Pass(2 * AnimationSeconds);

        // Soul raises the fallen warrior without giving HP: healing by 100 leaves it at 0, though
        // it counts as alive.
        Give(warrior, Soul);
        warrior.PreformHpChange(100);
        Assert.Equal((true, "idle", 0, 2), (warrior.IsAlive(), Playing(warrior), warrior.CurrentHp, Markers()));
        warrior.CheckSoulStateChanged();
        Assert.Equal(1, Markers());

        // The end of the buff changes only the state. The fall is not played, and the markers are
        // not cleared, before CheckCanDiedSoul is called.
        Give(warrior, Soul, layers: 0);
        Assert.Equal((Died, "idle"), (warrior.CurrentWarriorState, Playing(warrior)));
        warrior.CheckCanDiedSoul();
        Assert.Equal(("die", 0), (Playing(warrior), Markers()));

        // The template of the step markers is named "Step" in WarriorTest, so its copies are found
        // by the start of their name.
        int Markers() => warrior.GetAllBelow<Transform>().Count(piece => piece.Name.StartsWith("Step", StringComparison.Ordinal));
    }

    [Fact]
    public void A_shield_shows_only_the_points_that_it_had()
    {
        var warrior = Stand();
        warrior.InitShieldMaxHp(100);

        warrior.ControlShield(100);
        warrior.ControlShield(0);
        warrior.ControlShield(-25);
        // The shield's bar is the last of the fill images, after the one for HP: 100 - 25 leaves
        // 75 of 100.
        Assert.Equal(0.75f, warrior.GetAllBelow<UIFillSlicedImage>()[^1].sliceFillAmount);
        // Only 75 points are left, so a loss of 150 is shown as -75. The removal then has nothing
        // left to show, and the change by 0 shows no number either.
        warrior.ControlShield(-150);
        warrior.RemoveShield(showShieldBloodChange: true);

        Assert.Equal(["Blue +100", "Blue -25", "Blue -75"], NumbersOver(warrior));
        Assert.Single(warrior.GetAllBelow<UIFillSlicedImage>());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_shield_that_came_to_the_fallen_shows_when_it_grows_in_their_next_life(bool fallsWhileItLoads)
    {
        var warrior = Stand();
        if (fallsWhileItLoads)
            warrior.ControlShield(100);
        // This blow takes the HP to 0 without killing. The warrior falls when the Soul that is
        // given next ends.
        warrior.PreformHpChange(-500);
        Give(warrior, Soul);
        Give(warrior, Soul, layers: 0);
        if (!fallsWhileItLoads)
            warrior.ControlShield(100);
        Pass(1);
        Assert.Empty(EffectsOn(warrior));

        warrior.Respawn();
        warrior.ControlShield(100);
        StepUntil(() => EffectsOn(warrior).Length == 1);
    }
}
