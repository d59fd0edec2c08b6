/*
 * Exercises the helpers that play a skeleton once, replay it at intervals, load it by path or
 * name, or keep drops in pools. Tests build a small skeleton or ship one as an asset, start the
 * helper, and step time. They then look at how long the object lived, which player its graphic
 * holds, or whether requests for the asset still have references. Several destroy the owner in the
 * middle of a load, since a load that ends later must still give back what it fetched.
 */
using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.Skeletons;

namespace Client.Tests;

/// <summary>The small helpers that scripts have for skeletons and effects.</summary>
public sealed class SkeletonHelperTests : WarriorTest
{
    /// <summary>
    /// The scale is 2 when the animation starts and 1 right afterwards. The pass still takes
    /// AnimationSeconds / 2, so the speed is taken once, at the start. Reversing shows as -1 in the
    /// X scale.
    /// </summary>
    [Fact]
    public void One_pass_keeps_the_speed_at_which_it_began_and_then_goes()
    {
        var stage = Make<BattleRecordPlayerWarriorSpineAnimationManager>();
        BattleRecordPlayerTimelineContext.SetTimelineScale(2);
        stage.SetAutoReverse(true);
        stage.PlayNewAnimation(SkeletonWith("idle"), RolePoints.Top, new Vector2(3, 4));
        BattleRecordPlayerTimelineContext.SetTimelineScale(1);

        Transform shown = stage.Transform.Child(0);
        Assert.Equal((new Vector3(3, 4, 0), new Vector3(-1, 1, 1)), (shown.LocalPosition, shown.LocalScale));
        Assert.Equal(AnimationSeconds / 2, SecondsUntil(() => shown == null), 0.04);
    }

    [Theory]
    [InlineData(false, true)]
    [InlineData(false, false)]
    [InlineData(true, true)]
    public void The_fixed_role_idles_and_holds_its_skeleton_only_while_it_lasts(bool goesWhileLoading, bool isShown)
    {
        ShipSkeleton(BattleRecordPlayerRole.SkeletonPath);
        var role = new SceneObject("Role") { Active = isShown }.Add<BattleRecordPlayerRole>();
        // The second call comes while the first is still loading, and only one graphic may result.
        // It plays "idle" whatever text was passed.
        role.SetupRole("first");
        role.SetupRole("second");
        if (!goesWhileLoading)
        {
            Idle();
            // The search includes inactive objects because one case keeps the role hidden
            // throughout.
            Assert.Equal("idle", Assert.Single(role.GetAllBelow<SkeletonGraphic>(inactive: true)).Player!.Current(0)?.AnimationName);
        }

        EngineObject.DestroyNow(role.Owner);
        Idle();
        Assert.All(GameAssets.Requests.Where(request => request.path == BattleRecordPlayerRole.SkeletonPath),
            request => Assert.Equal(0, request.ReferencedCount));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_reward_model_whose_place_goes_while_it_loads_holds_nothing(bool isShown)
    {
        const string Skeleton = "Heros/7/7SkeletonData";
        ShipSkeleton(Skeleton);
        var place = new SceneObject("Chest") { Active = isShown };
        var config = new DynamicSpineConfig(BattleDataSystemUtils.soulStateSpineMatPath, Skeleton, "idle", startLoop: true);
        // Play is a routine that goes on after the place is destroyed below. It fetches a skeleton
        // and a material, and both must end with no references.
        RoutineProxy.Start(DynamicSpine.Play(place, config, isDestroyOnFinish: false));

        EngineObject.DestroyNow(place);
        Idle();
        Assert.All(GameAssets.Requests.Where(request => request.path == Skeleton || request.path == config.materialPath),
            request => Assert.Equal(0, request.ReferencedCount));
    }

    /// <summary>
    /// The name "7" has to lead to the path Heros/7/7SkeletonData. Both ways of asking must give
    /// the same instance, not two equal ones.
    /// </summary>
    [Fact]
    public void A_heros_skeleton_is_found_by_its_name()
    {
        ShipSkeleton("Heros/7/7SkeletonData");
        var graphic = Make<SkeletonGraphic>();
        SpineHelper.LoadAssets(graphic, "7", "default");
        StepUntil(() => graphic.Player != null);

        Assert.Same(graphic.Data, SpineHelper.GetSkeletonDataAsset("Heros/7/7SkeletonData"));
    }

    [Fact]
    public void An_animation_comes_again_after_each_pause_until_its_component_goes()
    {
        SkeletonGraphic graphic = Figure();
        // The component sits on an inactive object until its fields are set, so it starts with
        // them filled in. Equal bounds of 2 turn its random pause into a fixed one.
        var replay = new SceneObject("Restless") { Active = false }.Add<SpinePlayRandomTime>();
        replay.spineGraphic = graphic;
        replay.spineAnimationName = "attack";
        replay.minTime = 2;
        replay.maxTime = 2;
        replay.Owner.Active = true;

        for (int pass = 0; pass < 2; pass++)
        {
            // A replay gives the graphic a new player, so a change of that reference marks the
            // start of the next pass, one animation plus 2 s later.
            SkeletonPlayer player = graphic.Player!;
            Assert.Equal(AnimationSeconds + 2, SecondsUntil(() => graphic.Player != player), 0.06);
        }
        Pass(1);
        SkeletonPlayer last = graphic.Player!;
        // Only the component is destroyed, and the figure stays. A routine that outlived its
        // component would replace the player during the following 3 s.
        EngineObject.Destroy(replay);
        Pass(3);
        Assert.Same(last, graphic.Player);
    }

    /// <summary>
    /// A looping play has no end and an empty name has nothing to play, so neither reports or hides
    /// anything. The figure is inactive beforehand, so the cases that stay active also show that
    /// the constructor switches it on.
    /// </summary>
    [Theory]
    [InlineData("attack", false, true, 1, false)]
    [InlineData("attack", false, false, 1, true)]
    [InlineData("attack", true, true, 0, true)]
    [InlineData("", false, true, 0, true)]
    public void Only_a_named_single_play_reports_its_end(string animation, bool loops, bool hides, int reports, bool staysActive)
    {
        SkeletonGraphic graphic = Figure();
        graphic.StartAnimation = "idle";
        graphic.Owner.Active = false;
        int ends = 0;
        var play = new SpineObjProperty(graphic.Owner, loops, animation, hides, () => ends++);
        Pass(3 * AnimationSeconds);

        Assert.Equal((reports, reports > 0, staysActive), (ends, play.isCompleted, graphic.Owner.Active));
    }

    /// <summary>
    /// The callback of the first play starts a second one on the same figure. Hiding the figure
    /// after that callback would switch off the new play, so the end must leave the figure active.
    /// </summary>
    [Fact]
    public void A_play_that_hides_its_figure_leaves_it_to_the_next_which_its_end_has_begun()
    {
        SkeletonGraphic graphic = Figure();
        _ = new SpineObjProperty(graphic.Owner, false, "attack", true, () => _ = new SpineObjProperty(graphic.Owner, true, "idle", false, null));
        Pass(2 * AnimationSeconds);

        Assert.True(graphic.Owner.Active);
    }

    [Fact]
    public void A_drop_from_a_pool_shows_a_look_and_comes_back_to_its_own_pool()
    {
        // The host stays inactive until both templates are assigned, because the pools must find
        // them when it wakes.
        var host = new SceneObject("Pools") { Active = false };
        var pools = host.Add<BattleRecordEffectsManager>();
        using (SceneObject.Authoring())
        {
            var template = Make<BattleRecordDropItem>();
            template.boxObj = [.. Enumerable.Range(0, 3).Select(_ => Make<RectTransform>(template.Transform).Owner)];
            Array.ForEach(template.boxObj, look => look!.Active = false);
            pools._textTemplate = template.Owner;
            pools._textTemplateCure = new SceneObject("Healing");
        }
        host.Active = true;

        SceneObject drop = pools.RetriveNormalParticleObj()!;
        drop.Active = true;
        // The template's three looks are all off, so the drop itself must have switched on exactly
        // one.
        Assert.Single(drop.Get<BattleRecordDropItem>()!.boxObj!, look => look!.Active);
        Assert.InRange(drop.Transform.LocalScale.X, 0.8f, 1);

        pools.RecycleNormalParticleObj(drop);
        // The curve pool is asked first: had the drop gone back to the wrong pool, it would come
        // out here.
        Assert.NotSame(drop, pools.RetriveCurveParticleObj());
        Assert.Same(drop, pools.RetriveNormalParticleObj());
        pools.RecycleNormalParticleObj(drop);
        EngineObject.Destroy(host);
        Step(2);
        // Compares with the engine's own operator, since the variable still holds a reference to
        // the destroyed object and Assert.Null would fail. The drop was back in its pool, so it
        // goes with the host.
        Assert.True(drop == null);
    }

    private static SkeletonGraphic Figure()
    {
        var graphic = Make<SkeletonGraphic>();
        graphic.Data = SkeletonWith("idle", "attack");
        return graphic;
    }

    private static void ShipSkeleton(string path)
    {
        SkeletonData skeleton = SkeletonWith("idle");
        ShipAsset(path, skeleton, skeleton.Picture!);
    }
}
