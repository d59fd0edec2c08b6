/*
 * Runs the lobby fight through whole turns and checks order, damage, effects, freezing and changes
 * of place. The constructor loads the tables, builds the places and named spots that the fight
 * needs and counts announced turns in _turns. A test first ships a skill package whose actions are
 * set to frames, then calls Begin with a target rule and the monsters' places, and steps until a
 * turn or a hit has come. The package has to be there before Begin, as the fight loads its skills
 * from it.
 */
using System.Numerics;
using Engine.Assets;
using Engine.Scene;
using Engine.Skeletons;
using glib;
using Pbdef;

namespace Client.Tests;

/// <summary>The lobby's endless fight, with one hero. A hero's skill takes half of a monster's HP.</summary>
public sealed class EndlessFightTests : LevelFightTest
{
    private const uint All = 2, MonsterId = 7;

    private readonly LevelFightControll _fight;
    /// <summary>
    /// Counts the turns of both sides. The monsters open, so odd turns are theirs and even ones
    /// belong to the hero.
    /// </summary>
    private int _turns;

    public EndlessFightTests()
    {
        LoadTable(new NPCNEW_CONF_ARR { Arr = { new NPCNEW_CONF { Id = MonsterId, HeroId = 1 } } });
        LoadTable(new LEVEL_CONF_ARR { Arr = { new LEVEL_CONF { Id = 10001010, ChapterId = 1 } } });
        _fight = Make<LevelFightControll>();
        _fight.containerWarriors = Make<RectTransform>(_fight.Transform);
        _fight.warriorTemplate = BattleRecordPlayerTimelineContext.WarriorManager!._warriorTemplate;
        _fight.leftHolders = Holders(side: 1);
        _fight.rightHolders = Holders(side: 2);
        _fight.allHeroDownParent = Spot("Ground");
        _fight.centerOfMine = Spot("Own centre");
        _fight.centerOfMiddle = Spot("Middle");
        _fight.centerOfEnemy = Spot("Foe centre");
        _fight.OnStartFight = () => _turns++;

        // The names matter: tests recognise the parent of an effect by them.
        SceneObject?[] Holders(int side) => [.. Enumerable.Range(1, 6).Select(place => Spot($"Place {side},{place}"))];
        SceneObject Spot(string name) => Make<RectTransform>(_fight.Transform, name).Owner;
    }

    private BattleRecordPlayerWarrior[] Warriors => _fight.containerWarriors!.GetAllBelow<BattleRecordPlayerWarrior>();

    /// <summary>
    /// Sorted by place, so with monsters at "12" index 1 is the one in place 2.
    /// </summary>
    private BattleRecordPlayerWarrior[] Monsters =>
        [.. Warriors.Where(warrior => warrior.GetGamerIndex() == 2).OrderBy(monster => monster.GetGamerPos())];

    public override void Dispose()
    {
        Engine.EngineObject.Destroy(_fight.Owner);
        // Requests still under way must finish before the base class clears up what they use.
        StepUntil(() => GameAssets.Requests.All(request => request.isDone));
        base.Dispose();
    }

    [Fact]
    public void The_sides_take_turns_and_a_fallen_wave_comes_back_to_open_the_next_after_a_pause()
    {
        ShipPackage(1, Hit(10), Hit(20));
        Begin(All, "12");
        int[] hpAfterTurns = [.. Enumerable.Range(1, 4).Select(turn =>
        {
            // The last hit of the package comes at frame 20, so after frame 50 the turn's damage
            // is complete.
            StepUntil(() => _turns == turn && _fight._fSequence!.CurrentFrame > 50);
            return Monsters[1].CurrentHp;
        })];
        // The monsters' turns 1 and 3 leave their own HP alone, while the hero's turns 2 and 4
        // take 500 each: 1000, 500, 500, 0.
        Assert.Equal([1000, 500, 500, 0], hpAfterTurns);
        Assert.DoesNotContain(Monsters, monster => monster.IsAlive());

        StepUntil(() => Monsters.All(monster => monster.IsAlive()));
        Assert.InRange(SecondsUntil(() => _turns == 5), 2.5, 3.2);
        Pass(1);
        // Turn 5 is the monsters' again, so the new wave still has its full HP a second into it.
        Assert.Equal(1000, Monsters[1].CurrentHp);
    }

    /// <summary>
    /// Rules 3 and 4 prefer places 1 to 3 and 4 to 6 respectively, and each takes the other group
    /// when its own is empty. Rule 5 hits places 2 and 5 together and spares 3.
    /// </summary>
    [Theory]
    [InlineData(3, "246", "2")]
    [InlineData(3, "46", "46")]
    [InlineData(4, "246", "46")]
    [InlineData(4, "12", "12")]
    [InlineData(5, "235", "25")]
    [InlineData(6, "325", "3")]
    [InlineData(7, "51", "5")]
    [InlineData(8, "532", "3")]
    [InlineData(9, "32", "3")]
    [InlineData(23, "4", "4")]
    public void The_rule_of_a_skill_says_whom_it_hits(uint rule, string monsters, string hit)
    {
        ShipPackage(1, Hit(10));
        Begin(rule, monsters);
        // The start of turn 3 ends the hero's first turn, so the recorded hits come from exactly
        // one use of the skill.
        StepUntil(() => _turns == 3);
        Assert.Equal(hit, string.Concat(HpAfterHits.Select(harmed => harmed.Place).Order()));
    }

    [Theory]
    [InlineData(EnumTarget.Attacker, true, "Ground")]
    [InlineData(EnumTarget.AttackerTarget, false, "Warrior[2,5]@1")]
    [InlineData(EnumTarget.AttackerTarget, true, "Ground")]
    [InlineData(EnumTarget.CenterOfAlly, false, "Middle")]
    [InlineData(EnumTarget.CenterOfEnemy, false, "Foe centre")]
    [InlineData(EnumTarget.CenterOfMine, false, "Own centre")]
    [InlineData(EnumTarget.TargetMiddleOfCol, false, "Place 2,5")]
    [InlineData(EnumTarget.TargetFrontOfRow, false, "Place 2,2")]
    [InlineData(EnumTarget.Combine, false, null)]
    public void An_effect_hangs_where_its_action_says_in_the_frame_of_the_blow(EnumTarget target, bool isBelow, string? parent)
    {
        ClientSkillConfTimelineAction effect = Act("SpineParticle", 10);
        effect.Res = "spark";
        effect.SpineParticleStartTarget = (uint)target;
        effect.SpineParticleOnHeroDown = isBelow;
        using (SceneObject.Authoring())
            ShipPackage(1, writer => writer.Add("spark", Make<SkeletonGraphic>().Owner), effect, Hit(10));
        Begin(All, "5");

        // Without an animation's name an effect stays, so the monster's own is cleared away first.
        StepUntil(() => _turns == 2);
        Array.ForEach(_fight.GetAllBelow<AutoDeactiveSpineParticle>(), old => Engine.EngineObject.Destroy(old.Owner));
        // The effect and the blow share frame 10, so the effect must already hang in its place
        // when the first hit is recorded.
        StepUntil(() => HpAfterHits.Count > 0);
        // Combine shows no effect, so the chain yields null and matches the row's null parent.
        Assert.Equal(parent, _fight.GetAllBelow<AutoDeactiveSpineParticle>().SingleOrDefault()?.Transform.Parent!.Name);
    }

    [Fact]
    public void The_flare_that_all_skills_share_is_shown_and_not_the_packages_own_effect()
    {
        ClientSkillConfTimelineAction flare = Act("SpineParticle", 10);
        flare.Res = "spark";
        // The action still names "spark", which the package really holds, so finding the flare
        // proves that this name takes precedence over the resource.
        flare.SpineParticleName = "skill_2_baoqi";
        flare.SpineParticleStartTarget = (uint)EnumTarget.CenterOfEnemy;
        ShipPackage(1, AddSpark, flare);
        using (SceneObject.Authoring())
            Global.assets.bundleSkillBaoQiAssetTemplate = new SceneObject("flare");
        Begin(All, "5");
        StepUntil(() => _fight.GetAllBelow<AutoDeactiveSpineParticle>().Length > 0);

        Assert.StartsWith("flare", _fight.GetBelow<AutoDeactiveSpineParticle>()!.Name);
    }

    [Fact]
    public void The_particles_of_a_monster_are_small_and_turned_towards_the_heroes()
    {
        ClientSkillConfTimelineAction particles = Act("EngineParticle", 10);
        particles.Res = "spark";
        particles.ParticleStartTarget = (uint)EnumTarget.CenterOfEnemy;
        ShipPackage(1, AddSpark, particles);
        Begin(All, "5");
        StepUntil(() => _fight.GetAllBelow<AutoDestoryParticle>().Length > 0);

        Transform shown = _fight.GetBelow<AutoDestoryParticle>()!.Transform;
        // The monsters move first, and seen from their side the centre of the enemy is the heroes'
        // own centre.
        Assert.Equal("Own centre", shown.Parent!.Name);
        // A unit step to the right becomes 0.7 to the left: the particles are scaled to 0.7 and
        // face the other way.
        Assert.Equal(-0.7f, (shown.PointToWorld(Vector3.UnitX) - shown.Position).X, 0.001f);
    }

    [Fact]
    public void A_skill_without_a_package_or_with_a_damaged_one_only_costs_a_pause()
    {
        ShipPackage(1, Hit(10));
        ShipFiles("skills/2", writer => writer.Add("_package.pbc.bytes", new TextFile([0xFF])));
        Begin(All, "1");
        foreach (uint skill in (uint[])[NoPackage, 2])
        {
            // The skill is swapped while the fight runs. After six seconds with the unusable one,
            // the good one is taught again, and a further turn shows that the fight did not get
            // stuck.
            Teach(skill, All);
            Pass(6);
            int before = _turns;
            Teach(1, All);
            StepUntil(() => _turns > before);
        }
        Assert.True(TakeErrors("damaged") > 0);
    }

    [Fact]
    public void Frozen_at_any_moment_it_stands_still_and_then_goes_on()
    {
        ShipPackage(1, Hit(10), Hit(60));
        Begin(All, "12");
        // The steps grow by 7 from 1 to 323, so the freezes fall before, between and after hits
        // and into the pauses. As 7 is odd, long freezes of 3 seconds and short ones of 0.1
        // alternate.
        for (int frames = 1; frames < 330; frames += 7)
        {
            Step(frames);
            _fight.ControlFighters(true);
            int hits = HpAfterHits.Count;
            Pass(frames % 2 == 0 ? 0.1 : 3, longestFrame: 0.1);
            Assert.Equal(hits, HpAfterHits.Count);
            Assert.All(Warriors.Where(warrior => warrior.HeroConfig != null), warrior => Assert.True(warrior.IsFreeze));

            _fight.ControlFighters(false);
            // Each round needs a new hit after thawing, so a fight that stays stuck fails at once.
            StepUntil(() => HpAfterHits.Count > hits);
        }
    }

    [Fact]
    public void A_turn_that_is_held_in_the_pause_before_it_comes_after_another_whole_pause()
    {
        ShipPackage(1, Hit(10));
        Begin(All, "1");
        StepUntil(() => _turns == 1);
        // Breaks off the turn and begins the pause before the next one.
        _fight.RefreshPlayersAndNpcs();
        Pass(2);
        _fight.ControlFighters(true);
        Pass(2);
        _fight.ControlFighters(false);
        // Two seconds of the pause had already passed, so going on where it was frozen would leave
        // at most 1.2. The expected 2.5 to 3.2 means that it starts afresh.
        Assert.InRange(SecondsUntil(() => _turns == 2), 2.5, 3.2);
    }

    [Fact]
    public void A_turn_is_announced_before_it_plays_and_the_listener_may_end_it()
    {
        ShipPackage(1, Hit(10));
        _fight.OnStartFight = () =>
        {
            Assert.False(_fight._fSequence!.IsPlaying);
            // Replacing the constructor's handler means that this one has to count the turns. It
            // breaks off the first turn from inside its own announcement.
            if (++_turns == 1)
                _fight.RefreshPlayersAndNpcs();
        };
        Begin(All, "1");
        StepUntil(() => _turns == 1);
        Assert.InRange(SecondsUntil(() => _turns == 2), 2.5, 3.2);
        // The cancelled turn had a hit at frame 10, which must never land.
        Assert.Empty(HpAfterHits);
    }

    [Fact]
    public void A_hero_who_changes_place_stands_on_the_field_once_however_quick_the_changes()
    {
        ShipPackage(1, Hit(10));
        Begin(All, "1");
        foreach (uint place in (uint[])[2, 3, 3, 4, 1, 5, 5])
        {
            var formation = new FormationInfo { FormationItems = { [place] = new() { Hid = 1 } } };
            // The event carries no data, so the new line-up has to be stored before it is raised.
            G.S.DataSystem.Set(UserDataKey.playerHeroBattleArray, new UserFormationInfo { FullFormationInfo = { [1] = formation } });
            EventCenter.Invoke(LevelFightControll.LineUpChanged);
            // After place 2 the fight gets 60 frames to settle. Odd places get one frame and place
            // 4 none, so changes overtake one another, and 3 and 5 are each asked for twice in a
            // row.
            Step(place == 2 ? 60 : (int)place % 2);
        }

        int before = _turns;
        // Three more turns give a late result of an earlier change time to show up as a second
        // hero.
        StepUntil(() => _turns > before + 2);
        Assert.Equal(["Warrior[1,5]@1", "Warrior[2,1]@1"], Warriors.Select(warrior => warrior.Name).Order());
    }

    /// <summary>The chapter's only row is the tutorial, so the level that is given is the one that is shown.</summary>
    private void Begin(uint rule, string monsters)
    {
        Teach(1, rule);
        var level = new LEVEL_CONF { ChapterId = 1, MaxNpcHp = FullHp, MaxNpcAtk = 100 };
        // Each character is a place: '2' minus '0' gives 2, so "246" puts monsters in places 2, 4
        // and 6.
        level.LevelNpcList.AddRange(monsters.Select(place => new NpcStarLevel { Id = MonsterId, Pos = (uint)(place - '0') }));
        _fight.LoadPlayerWarriors(new() { [1] = HeroRow });
        _fight.LoadNpcWarriors(level);
    }
}
