/*
 * Drives RoleWarrior through loading, swapping, animating and clicking a hero's model, and then
 * the effect components that destroy themselves after playing. Most model tests go through Show,
 * which requests a model by number and steps until its callback has run. They then compare the
 * object that stands there and the reference counts of the model assets, so that a stale model or
 * an unreleased one shows up. The effect tests change the static timeline scale while an effect
 * runs and measure how long it lives.
 */
using System.Numerics;
using Engine;
using Engine.Input;
using Engine.Particles;
using Engine.Scene;
using Engine.Skeletons;
using Engine.UI;

namespace Client.Tests;

public sealed class RoleWarriorTests : WarriorTest
{
    /// <summary>
    /// The border lies between 5 and 6 stars. Later tests use this to get model 2 by passing star
    /// 6.
    /// </summary>
    [Theory]
    [InlineData(5, 1)]
    [InlineData(6, 2)]
    [InlineData(12, 2)]
    public void Stars_choose_the_model(uint stars, uint model) => Assert.Equal(model, RoleWarrior.GetModelResByStar(Hero, stars));

    /// <summary>
    /// The attack displaces the hit, which gets its turn afterwards, and the walk is turned down,
    /// so it is missing from the list. The time covers three passes: attack, hit and one round of
    /// idling.
    /// </summary>
    [Fact]
    public void Animations_play_by_weight_and_end_in_idling()
    {
        var warrior = Stand();
        List<string> completed = [];
        warrior.SetAniCompleteCallBack(completed.Add);

        warrior.PlayAnimation("hit", loop: false);
        warrior.PlayAnimation("attack", loop: false);
        warrior.PlayAnimationNotRepeat("walk", loop: true);
        Pass(3 * AnimationSeconds + 0.1);

        Assert.Equal(["attack", "hit", "idle"], completed);
    }

    [Fact]
    public void The_speed_that_was_set_during_the_entrance_counts()
    {
        var warrior = Admit();

        // There is no SkeletonGraphic yet at this point, so the warrior has to remember the speed
        // and apply it when the model arrives.
        warrior.SetTimeScale(8);
        StepUntil(() => warrior.SkeletonGraphic != null);

        Assert.Equal(8, warrior.SkeletonGraphic!.TimeScale);
    }

    [Fact]
    public void Only_the_model_that_is_shown_is_spared_a_load()
    {
        var role = Make<RoleWarrior>();
        Show(role, 1);
        SceneObject first = role.RoleObj!;
        Show(role, 1);
        Assert.Same(first, role.RoleObj);

        // The number asked for next is the same as before, so the role must forget it on
        // unloading, or the call would be taken for a repeat and leave nothing on show.
        role.UnloadLastHero();
        Show(role, 1);
        Assert.NotNull(role.SkeletonGraphic);

        // Six stars bring model 2, so the following Show is a real change back. Afterwards one
        // reference to model 1 may remain and none to model 2.
        Finish(role.SetUpRoleNotEffectsAsync(Hero, isFlip: false, 1, star: 6, "idle"));
        Show(role, 1);
        Step();
        Assert.Equal((1, 0), (ReferencesTo("Heros/1/model"), ReferencesTo("Heros/2/model")));
        Assert.Single(role.GetAllBelow<SkeletonGraphic>());

        // Cleaning up by hand and then destroying the owner must together bring the count to
        // exactly zero.
        role.Destroying();
        EngineObject.DestroyNow(role.Owner);
        Assert.Equal(0, ReferencesTo("Heros/1/model"));
    }

    [Fact]
    public void A_model_on_a_screen_that_was_never_shown_goes_with_it()
    {
        // The owner is inactive before the component is added and stays so, which means that the
        // release cannot depend on the object ever having been active.
        var role = new SceneObject("Page") { Active = false }.Add<RoleWarrior>();
        Show(role, 1);
        EngineObject.DestroyNow(role.Owner);
        Assert.Equal(0, ReferencesTo("Heros/1/model"));
    }

    /// <summary>
    /// In the first round nothing stands there when the load is stopped; in the second, the
    /// previous model does. In both, the number of the stopped request must not pass for the model
    /// on show, or Show would not bring the right object.
    /// </summary>
    [Fact]
    public void A_model_whose_load_was_stopped_is_loaded_again_also_when_the_last_one_still_stands_there()
    {
        var role = Make<RoleWarrior>();
        foreach (uint model in Hero.ModelRes)
        {
            role.SetUpRoleNotEffects(model, 1, "idle", isFilp: false, () => Assert.Fail("It was stopped."));
            RoutineProxy.StopAll();
            Show(role, model);
            Assert.Equal($"model {model}(Clone)", role.RoleObj?.Name);
        }
    }

    [Fact]
    public void A_model_that_was_fading_out_when_its_load_was_stopped_is_loaded_again()
    {
        var role = Make<RoleWarrior>();
        Show(role, 1);
        role.SetUpRoleNotEffects(2, 1, "idle", isFilp: false);
        // Asking for model 1 again while it gives way to model 2 leaves it half faded when the
        // routines stop. If the role then took it for a model on show, its alpha would stay below
        // 1.
        role.SetUpRoleNotEffects(1, 1, "idle", isFilp: false);
        role.StopAllCortinue();

        Show(role, 1);
        Pass(0.5);

        Assert.Equal(1, role.SkeletonGraphic!.Color.A);
    }

    /// <summary>In long frames the load takes longer than the entrance.</summary>
    [Theory]
    [InlineData(FrameSeconds)]
    [InlineData(0.5)]
    public void A_model_that_an_entrance_has_replaced_is_loaded_again(double frame)
    {
        // The entrance brings model 2 for its six stars, although Show has put model 1 there in
        // the meantime. The last request for 1 must therefore load again and not rely on the
        // number that was shown before.
        var role = Make<RoleWarrior>();
        role.SetupRole(Hero, isFlip: false, 1, star: 6, "idle", showBlood: true);
        Show(role, 1, frame);
        SceneObject replaced = role.RoleObj!;
        // The local variable keeps its reference; comparing it with null becomes true because the
        // engine's objects count as null once they are destroyed.
        StepUntil(() => replaced == null && role.SkeletonGraphic != null);

        Show(role, 1);
        Step();
        Assert.Equal((1, 0), (ReferencesTo("Heros/1/model"), ReferencesTo("Heros/2/model")));
    }

    /// <summary>
    /// The second attempt asks for the same number, which a failed load must not have left marked
    /// as shown.
    /// </summary>
    [Fact]
    public void A_model_that_fails_is_never_reported_as_shown()
    {
        var role = Make<RoleWarrior>();

        for (int attempt = 0; attempt < 2; attempt++)
        {
            role.SetUpRoleNotEffects(404, 1, "idle", isFilp: false, () => Assert.Fail("There is no model."));
            // Fetching the same path waits until that load has ended, and the callback gives its
            // own request back. The extra step lets the role react before the next attempt.
            Finish(GameAssets.Fetch<SceneObject>("Heros/404/model", request => request.Unload()));
            Step();
        }

        Assert.NotEqual(0, TakeErrors("404"));
    }

    /// <summary>
    /// The offsets lie on either side of two edges: the bound ends between 40 and 60 from the
    /// middle, the figure itself between 8 and 40.
    /// </summary>
    [Theory]
    [InlineData(false, 40, 1)]
    [InlineData(false, 60, 0)]
    [InlineData(true, 40, 0)]
    [InlineData(true, 8, 1)]
    public void A_click_counts_within_the_bound_or_only_on_the_figure(bool onFigureOnly, float offset, int expected)
    {
        int clicks = 0;
        RoleWarrior role = Clickable(() => clicks++);
        role.TransparentClickEnable = onFigureOnly;

        Vector2 point = role.Transform.Position.To2D() + new Vector2(offset, 0);
        InputFeed.MouseDown(point);
        InputFeed.MouseUp(point);
        Step(3);

        Assert.Equal(expected, clicks);
    }

    [Fact]
    public void A_drag_on_a_model_goes_to_its_panel_and_is_no_click()
    {
        RoleWarrior role = Clickable(() => Assert.Fail("That was a drag."));
        var panel = Make<PanelDragControl>();
        List<object?> snaps = [];
        panel.InitDragProperty(null, snaps.Add);
        panel.CanDrag = true;
        role.EventAssistor!.DragEventController = panel;

        Vector2 start = role.Transform.Position.To2D();
        InputFeed.MouseDown(start);
        Step();
        // The moves come in separate frames, so that the pointer is seen to travel 40 to the left
        // before it is released. The panel reports this as a single -1.
        foreach (float left in (float[])[20, 40])
        {
            InputFeed.MouseMove(start - new Vector2(left, 0));
            Step();
        }
        InputFeed.MouseUp(start - new Vector2(40, 0));
        Step(2);

        Assert.Equal([-1], snaps);
    }

    [Fact]
    public void A_listed_effect_of_an_animation_goes_with_it_even_while_it_loads()
    {
        const string Effect = "HeroEffects/1_attack_1/prefab";
        using (SceneObject.Authoring())
            ShipEffect(Effect);
        BattleDataSystemUtils.LoadConfComplete(true, null, """{ "HeroEffects": ["1_attack_1"] }"""u8.ToArray());
        var role = Make<RoleWarrior>();
        // A time scale of 0 holds the attack still, so it cannot run out while its effect loads.
        Finish(role.SetUpRoleNotEffectsAsync(Hero, isFlip: false, 1, star: 0, "idle", timeScale: 0, playAddtionEffect: true));

        // The second attack begins while the effect of the first is still loading. Five more steps
        // give a late duplicate time to appear; one effect and one reference must be left.
        role.PlayAnimation("attack", loop: false);
        role.PlayAnimation("attack", loop: false);
        StepUntil(() => EffectsOn(role).Length > 0);
        Step(5);
        Assert.Equal((1, 1), (EffectsOn(role).Length, ReferencesTo(Effect)));

        SkeletonGraphic shown = EffectsOn(role)[0].mainSpine!;
        // Registers the effect's skeleton as one that follows the role's speed, which SetTimeScale
        // has to pass on.
        EffectsOn(role)[0].Owner.Add<RoleWarriorSpine>().warriorSpineProperties = [new() { spineAnimation = shown }];
        role.SetTimeScale(2);
        Assert.Equal(2, shown.TimeScale);

        role.BackIdleOrFadeOut("attack");
        Step();
        Assert.Equal((0, 0), (EffectsOn(role).Length, ReferencesTo(Effect)));
    }

    /// <summary>
    /// Without looping, the last particle can be born at 0.5 s and lives 0.5 s, so the effect ends
    /// after 1 s. A looping system has no such end: maxLifetime cuts it off at 3 s, and an error is
    /// logged.
    /// </summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 3)]
    public void Particles_go_with_the_last_of_them_or_at_their_limit(bool loop, double seconds)
    {
        var system = Make<ParticleSystem>();
        system.Loops = loop;
        system.Duration = 0.5f;
        system.StartLifetime = 0.5f;
        var effect = system.Owner.Add<AutoDestoryParticle>();
        effect.maxLifetime = 3;

        Assert.Equal(seconds, SecondsUntil(() => effect == null), 0.2);
        Assert.Equal(loop ? 1 : 0, TakeErrors("Loop particle"));
    }

    /// <summary>
    /// The sparks are gone after 0.2 s, while the smoke keeps the effect alive. In battle time the
    /// loop adds 0.22, 0 and 0.1 s to the first 0.5 s, so at 0.82 s the smoke still has its five
    /// particles. A burst fired again would show as a count of sparks above 0.
    /// </summary>
    [Fact]
    public void Particles_wait_out_a_pause_and_no_burst_is_fired_again()
    {
        ParticleSystem sparks = Burst(lifetime: 0.2f), smoke = Burst(lifetime: 1, sparks.Transform);
        sparks.Owner.Add<AutoDestoryParticle>().Init(null, null, levelFight: false);
        Pass(0.5);

        foreach (float scale in (float[])[2.2f, 0, 1])
        {
            BattleRecordPlayerTimelineContext.SetTimelineScale(scale);
            Pass(scale == 0 ? 3 : 0.1);
            Assert.Equal((0, 5), (sparks.Count, smoke.Count));
        }

        BattleRecordPlayerTimelineContext.SetTimelineScale(0);
        sparks.Owner.Active = false;
        BattleRecordPlayerTimelineContext.SetTimelineScale(1);
        sparks.Owner.Active = true;
        // The smoke had only about 0.2 s left, so this span fits a whole new run, begun on being
        // shown again and at the speed that was set while hidden.
        Assert.InRange(SecondsUntil(() => sparks == null), 0.5, 1.5);

        static ParticleSystem Burst(float lifetime, Transform? parent = null)
        {
            var system = Make<ParticleSystem>(parent);
            system.Loops = false;
            system.Duration = 0.1f;
            system.StartLifetime = lifetime;
            // With no steady rate the burst is the only source, which makes the expected counts
            // exact.
            system.Rate = 0;
            system.Bursts = [new() { Count = 5 }];
            return system;
        }
    }

    /// <summary>
    /// Although the play is asked to loop, the effect ends after one pass. The speed changes from 0
    /// to 2 while the effect is hidden, so it must be read again on activation; the pass then takes
    /// half of AnimationSeconds.
    /// </summary>
    [Fact]
    public void An_effect_follows_the_battles_speed_and_then_releases_its_template()
    {
        GameAssetRequest request = Finish(GameAssets.LoadAsync<SceneObject>("Heros/1/model"));
        var effect = EngineObject.Copy((SceneObject)request.asset!).Add<AutoDeactiveSpineParticle>();
        effect.Init(request, null, levelFight: false);

        effect.Play("attack", index: -1, isLoop: true);
        BattleRecordPlayerTimelineContext.SetTimelineScale(0);
        Pass(2);
        effect.Owner.Active = false;
        BattleRecordPlayerTimelineContext.SetTimelineScale(2);
        effect.Owner.Active = true;

        Assert.Equal(AnimationSeconds / 2, SecondsUntil(() => effect == null), 0.04);
        Assert.Equal(0, request.ReferencedCount);
    }

    /// <summary>
    /// Play is called while the figure is inactive, so the pass must be timed from the moment it is
    /// shown.
    /// </summary>
    [Fact]
    public void An_effect_that_begins_on_a_hidden_figure_ends_once_that_is_shown()
    {
        var figure = new SceneObject("Figure") { Active = false };
        var graphic = Make<SkeletonGraphic>(figure.Transform);
        graphic.Data = SkeletonWith("attack");
        var effect = graphic.Owner.Add<AutoDeactiveSpineParticle>();

        effect.Play("attack", index: 1, isLoop: false);
        figure.Active = true;

        Assert.Equal(AnimationSeconds, SecondsUntil(() => effect == null), 0.04);
    }

    /// <summary>
    /// Steps until the role reports the model, also when that model already stands there. The frame
    /// length can be raised to change whether a load or an entrance finishes first.
    /// </summary>
    private static void Show(RoleWarrior role, uint model, double frame = FrameSeconds)
    {
        bool isShown = false;
        role.SetUpRoleNotEffects(model, 1, "idle", isFilp: false, () => isShown = true);
        StepUntil(() => isShown, seconds: frame);
    }

    /// <summary>
    /// The canvas needs its CanvasInput for pointer events to reach the role, and the role must be
    /// its child. The handler is added before the model exists, so it also has to work for a model
    /// that loads later.
    /// </summary>
    private static RoleWarrior Clickable(Action onClick)
    {
        var canvas = Make<Canvas>();
        canvas.Owner.Add<CanvasInput>();
        var role = Make<RoleWarrior>(canvas.Transform);
        role.AddClickEvent(PointerEventKind.Click, onClick);
        Finish(role.SetUpRoleNotEffectsAsync(Hero, isFlip: false, 1, star: 0, "idle"));
        Pass(0.3);
        return role;
    }
}
