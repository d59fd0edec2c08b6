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
    [Theory]
    [InlineData(5, 1)]
    [InlineData(6, 2)]
    [InlineData(12, 2)]
    public void StarsChooseTheModel(uint stars, uint model) => Assert.Equal(model, RoleWarrior.GetModelResByStar(Hero, stars));

    [Fact]
    public void AnimationsPlayByWeightAndEndInIdling()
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
    public void TheSpeedThatWasSetDuringTheEntranceCounts()
    {
        var warrior = Admit();

        warrior.SetTimeScale(8);
        StepUntil(() => warrior.SkeletonGraphic != null);

        Assert.Equal(8, warrior.SkeletonGraphic!.TimeScale);
    }

    [Fact]
    public void OnlyTheModelThatIsShownIsSparedALoad()
    {
        var role = Make<RoleWarrior>();
        Show(role, 1);
        SceneObject first = role.RoleObj!;
        Show(role, 1);
        Assert.Same(first, role.RoleObj);

        role.UnloadLastHero();
        Show(role, 1);
        Assert.NotNull(role.SkeletonGraphic);

        Finish(role.SetUpRoleNotEffectsAsync(Hero, isFlip: false, 1, star: 6, "idle"));
        Show(role, 1);
        Step();
        Assert.Equal((1, 0), (ReferencesTo("Heros/1/model"), ReferencesTo("Heros/2/model")));
        Assert.Single(role.GetAllBelow<SkeletonGraphic>());

        role.Destroying();
        EngineObject.DestroyNow(role.Owner);
        Assert.Equal(0, ReferencesTo("Heros/1/model"));
    }

    [Fact]
    public void AModelOnAScreenThatWasNeverShownGoesWithIt()
    {
        var role = new SceneObject("Page") { Active = false }.Add<RoleWarrior>();
        Show(role, 1);
        EngineObject.DestroyNow(role.Owner);
        Assert.Equal(0, ReferencesTo("Heros/1/model"));
    }

    [Fact]
    public void AModelThatAnEntranceHasReplacedIsLoadedAgain()
    {
        var role = Make<RoleWarrior>();
        role.SetupRole(Hero, isFlip: false, 1, star: 6, "idle", showBlood: true);
        Show(role, 1);
        SceneObject replaced = role.RoleObj!;
        StepUntil(() => replaced == null && role.SkeletonGraphic != null);

        Show(role, 1);
        Step();
        Assert.Equal((1, 0), (ReferencesTo("Heros/1/model"), ReferencesTo("Heros/2/model")));
    }

    [Fact]
    public void AModelThatFailsIsNeverReportedAsShown()
    {
        var role = Make<RoleWarrior>();

        for (int attempt = 0; attempt < 2; attempt++)
        {
            role.SetUpRoleNotEffects(404, 1, "idle", isFilp: false, () => Assert.Fail("There is no model."));
            Finish(GameAssets.Fetch<SceneObject>("Heros/404/model", request => request.Unload()));
            Step();
        }

        Assert.NotEqual(0, TakeErrors("404"));
    }

    [Theory]
    [InlineData(false, 40, 1)]
    [InlineData(false, 60, 0)]
    [InlineData(true, 40, 0)]
    [InlineData(true, 8, 1)]
    public void AClickCountsWithinTheBoundOrOnlyOnTheFigure(bool onFigureOnly, float offset, int expected)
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
    public void ADragOnAModelGoesToItsPanelAndIsNoClick()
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
    public void AListedEffectOfAnAnimationGoesWithItEvenWhileItLoads()
    {
        const string Effect = "HeroEffects/1_attack_1/prefab";
        using (SceneObject.Authoring())
            ShipEffect(Effect);
        BattleDataSystemUtils.LoadConfComplete(true, null, """{ "HeroEffects": ["1_attack_1"] }"""u8.ToArray());
        var role = Make<RoleWarrior>();
        Finish(role.SetUpRoleNotEffectsAsync(Hero, isFlip: false, 1, star: 0, "idle", timeScale: 0, playAddtionEffect: true));

        role.PlayAnimation("attack", loop: false);
        role.PlayAnimation("attack", loop: false);
        StepUntil(() => EffectsOn(role).Length > 0);
        Step(5);
        Assert.Equal((1, 1), (EffectsOn(role).Length, ReferencesTo(Effect)));

        role.BackIdleOrFadeOut("attack");
        Step();
        Assert.Equal((0, 0), (EffectsOn(role).Length, ReferencesTo(Effect)));
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 3)]
    public void ParticlesGoWithTheLastOfThemOrAtTheirLimit(bool loop, double seconds)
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

    [Fact]
    public void AnEffectFollowsTheBattlesSpeedAndThenReleasesItsTemplate()
    {
        GameAssetRequest request = Finish(GameAssets.LoadAsync<SceneObject>("Heros/1/model"));
        var effect = EngineObject.Copy((SceneObject)request.asset!).Add<AutoDeactiveSpineParticle>();
        effect.Init(request, null, levelFight: false);

        effect.Play("attack", index: -1, isLoop: true);
        BattleRecordPlayerTimelineContext.SetTimelineScale(0);
        Pass(2);
        BattleRecordPlayerTimelineContext.SetTimelineScale(2);

        Assert.Equal(AnimationSeconds / 2, SecondsUntil(() => effect == null), 0.04);
        Assert.Equal(0, request.ReferencedCount);
    }

    private static void Show(RoleWarrior role, uint model)
    {
        bool isShown = false;
        role.SetUpRoleNotEffects(model, 1, "idle", isFilp: false, () => isShown = true);
        StepUntil(() => isShown);
    }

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
