/*
 * Checks which parent and position battle effects get, how long a setup's parameters stay
 * readable, and how often the tribe sign is placed. The constructor puts named anchors at distinct
 * x positions. A test then ships a package, populates a record through the base class, and either
 * plays it and looks for the effect in the scene or counts the events placed on the timeline.
 * Parent name and x are compared together, because an effect can hang on one object and stand at
 * the position of another.
 */
using System.Numerics;
using Engine.Scene;
using Pbdef;
using Context = BattleRecordPlayerTimelineContext;

namespace Client.Tests;

/// <summary>Where the events of a record put their effects, and the events that only scripts place.</summary>
public sealed class BattleEventTests : ReplayTest
{
    /// <summary>
    /// The x values differ (hero -100, front place 200, foe 250, foe centre 300), so a resulting x
    /// tells which anchor was used. No centre for the allies is set here, which is what the
    /// CenterOfAlly row relies on.
    /// </summary>
    public BattleEventTests()
    {
        Context.AllHeroDownParent = new SceneObject("Ground");
        Context.BattleBossUp = new SceneObject("Above the boss");
        Context.BattleRecordPlayerProperty = Make<BattleRecordPlayerProperty>();
        Context.BattleRecordPlayerProperty.enemyPoint = At("Foe centre", x: 300);
        Context.BattleRecordPlayerProperty.placeHoldersRight1 = At("Front place", x: 200);
        Hero.containerEffectUp = At("Over the hero", x: -100);
        Hero._containerRoles = At("Figure", x: -100).Transform;
        Hero.Transform.LocalPosition = new Vector3(-100, 0, 0);
        Foe().Transform.LocalPosition = new Vector3(250, 50, 0);
    }

    /// <summary>
    /// The expected x is the anchor's plus the start offset of 10: -100 + 10 = -90 for the hero,
    /// 250 + 10 = 260 for the foe. Parent and position are chosen separately: TargetFrontOfRow
    /// hangs on "Over the hero" but stands at 200 + 10 = 210. On top without following, the
    /// anchor's position drops out and just the 10 remains.
    /// </summary>
    [Theory]
    [InlineData(EnumTarget.Attacker, "", "Over the hero", -90)]
    [InlineData(EnumTarget.Attacker, "follows", "Figure", -90)]
    [InlineData(EnumTarget.Attacker, "below", "Ground", -90)]
    [InlineData(EnumTarget.AttackerTarget, "", "Warrior[2,1]@1", 260)]
    [InlineData(EnumTarget.CenterOfEnemy, "below", "Ground", 310)]
    [InlineData(EnumTarget.TargetFrontOfRow, "", "Over the hero", 210)]
    [InlineData(EnumTarget.AttackerTarget, "on top", "Above the boss", 10)]
    [InlineData(EnumTarget.AttackerTarget, "on top, follows", "Above the boss", -90)]
    [InlineData(EnumTarget.AttackerTarget, "on top, below", null, 0)]
    [InlineData(EnumTarget.CenterOfAlly, "", null, 0)]
    public void A_skills_effect_hangs_where_its_action_says_and_is_dropped_without_its_anchor(
        EnumTarget target, string flags, string? parent, float x)
    {
        ClientSkillConfTimelineAction action = Act("SpineParticle", 10);
        action.Res = "spark";
        action.SpineParticleStartTarget = (uint)target;
        action.SpineParticleStartVelocityX = 10;
        action.SpineParticleIsFollowHero = flags.Contains("follows");
        action.SpineParticleOnHeroDown = flags.Contains("below");
        action.SpineParticleAllUITop = flags.Contains("on top");
        ShipPackage(1, AddSpark, action);
        Populate(RecordOf(Attack(1, -10)));
        Idle();
        PlayThrough();

        // A dropped effect gives (null, 0), so the 0 in those rows is the fallback and not a
        // position. SingleOrDefault also throws if the effect was shown twice.
        Transform? effect = SceneObject.FindAll<AutoDeactiveSpineParticle>().SingleOrDefault()?.Transform;
        Assert.Equal((parent, x), (effect?.Parent!.Name, effect?.Position.X ?? 0));
    }

    [Theory]
    [InlineData(EnumTarget.Attacker, "Over the hero", -90)]
    [InlineData(EnumTarget.CenterOfEnemy, "Foe centre", 310)]
    [InlineData(EnumTarget.TargetFrontOfRow, "Over the hero", 210)]
    public void A_script_can_place_particles_of_a_package(EnumTarget target, string parent, float x)
    {
        ShipPackage(1, AddSpark);
        NormalBattleSkillStepAction attack = Attack(1, -10);
        Populate(RecordOf(attack));
        var definition = new TimelineActionDef { Res = "spark", ParticleStartTarget = (int)target, ParticleStartVelocity = new(10, 0) };
        // The package can be looked up here because Populate has already loaded it for the attack.
        BattleRecordPlayerSkillRuntimeItem package = BattleSkillManager.Instance.GetSkillRunTimeItem(1)!;
        EventSetup setup = FBattleEventEngineParticle.Setup(Hero, attack.Damage!.DefenderList, package, definition);
        // The parameters are handed over before another setup is made, since a later setup may
        // empty them.
        Timeline.AddAction(setup.EventType, setup.Parameters, 0, 1);
        Idle();
        Populator.PlayStart();
        StepUntil(() => SceneObject.FindAll<AutoDestoryParticle>().Any());

        Transform effect = SceneObject.FindAll<AutoDestoryParticle>().Single().Transform;
        Assert.Equal((parent, x), (effect.Parent!.Name, effect.Position.X));
    }

    /// <summary>
    /// The defend action at frame 10 is reported as a hit and the separate effect at frame 20 is
    /// not, which gives the order true, false. Both must hang on the defender's own container.
    /// </summary>
    [Fact]
    public void What_a_skill_shows_on_a_defender_is_told_with_the_two_to_whom_it_belongs()
    {
        Foe().containerEffectUp = At("Over the foe", x: 250);
        ClientSkillConfTimelineAction defend = Act("DefenderDefend", 10), effect = Act("DefendSpineParticle", 20);
        defend.Res = "spark";
        defend.DefendIsSpineParticle = true;
        effect.Res = "spark";
        ShipPackage(1, AddSpark, defend, effect);
        List<DefenderEffect> effects = [];
        EventCenter.AddListener(BattleEvents.DefenderEffectShown, shown => effects.Add((DefenderEffect)shown!));

        Populate(RecordOf(Attack(1, -10)));
        Idle();
        PlayThrough();

        Assert.Equal([(Foe(), Hero, true), (Foe(), Hero, false)], effects.Select(shown => (shown.Defender, shown.Attacker, shown.IsHit)));
        Assert.All(effects, shown => Assert.Equal("Over the foe", shown.Effect.Transform.Parent!.Name));
    }

    /// <summary>
    /// Setups of one kind share their parameters: making the second takes them from the first,
    /// whose getter then throws instead of returning the values of place 2.
    /// </summary>
    [Fact]
    public void A_setup_that_the_next_one_has_emptied_is_refused()
    {
        EventSetup first = FBattleEventWarriorDied.Setup(FoePlace(1));
        EventSetup second = FBattleEventWarriorDied.Setup(FoePlace(2));
        Assert.Throws<InvalidOperationException>(() => first.Parameters);
        Assert.Equal(2u, second.Parameters.uInt1);
    }

    /// <summary>
    /// The two hits of skill 1 would give two signs per action if they were not limited, so the
    /// total would be 1 + 2 + 2 = 5 and not 1 + 1 + 1 = 3. The second defender adds none, as it is
    /// not given the weak tribe.
    /// </summary>
    [Fact]
    public void The_tribes_sign_shows_once_in_an_action_and_again_in_the_next_with_or_without_a_package()
    {
        ShipPackage(1, Hit(10, 50), Hit(20, 50));
        Hero.HeroConfig = new HERONEW_CONF { Tribe = StrongTribe };
        Foe().HeroConfig = new HERONEW_CONF { Tribe = WeakTribe };
        Populate(RecordOf(Attack(NoPackage, -10), Attack(1, -10, -10), Attack(1, -10)));

        Assert.Equal(3, FramesOf<FBattleEventWarriorPlayDamageEffect>().Length);
    }

    private static SceneObject At(string name, float x)
    {
        // The spot has no parent, so its local position is also its position in the scene.
        var spot = new SceneObject(name);
        spot.Transform.LocalPosition = new Vector3(x, 0, 0);
        return spot;
    }
}
