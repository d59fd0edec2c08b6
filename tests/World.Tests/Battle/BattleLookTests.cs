/*
 * Plays made-up battle records in the client and checks what is then seen and heard. Cast and
 * Effect build the actions, and Watch puts them in place of the steps of a computed fight, serves
 * the record and returns once the warriors stand idle. The test then steps frames and looks at
 * figures, numbers and sounds in the scene. Warrior looks into the field that Watch has opened, so
 * it comes after Watch.
 */
using System.Numerics;
using Engine.Audio;
using Engine.Scene;
using Engine.Skeletons;
using Engine.UI;
using Pbdef;
using Velquin.Server;
using static NormalInstanceActionId;

namespace World.Tests;

/// <summary>What the world's scripts add to the client's warriors comes when it should, and leaves everybody as they were.</summary>
public sealed class BattleLookTests : BattleTest
{
    private const uint Own = Formation.OwnSide, Foe = Formation.FoeSide;
    /// <summary>
    /// Places count within a side and mean the same on both, so a warrior is found only by side and
    /// place together.
    /// </summary>
    private const uint Lancer = 1, Guard = 2, Dancer = 3, Archer = 4;
    private const int FullHp = 1000;

    [Theory]
    [InlineData(Own, Foe)]
    [InlineData(Foe, Own)]
    public void A_ribbon_bears_its_actor_on_the_actors_side_and_the_thrown_come_down_again(uint side, uint other)
    {
        // Cast aims at the opposite side, so the one thrown is the other side's Lancer.
        Watch(Cast(Skill.Hillshaker, side, Guard, Lancer));
        Transform model = Warrior(other, Lancer).RoleObj!.Transform;

        Await(() => Words.Contains("Hillshaker"));
        Pass(0.3, Frame);
        var face = SceneObject.FindAll<BattleShowTextItem>().Single().Transform.FindChild("Ribbon/Face")!.Get<Image>()!;
        Assert.Equal("guard", face.Sprite!.Name);
        Assert.Contains("Rong Yue", Words);
        // The own side's ribbon lies left of the field's middle, the foe's does not.
        Assert.Equal(side == Own, face.Transform.Position.X < Field!.Transform.Position.X);

        // The skip must come while the model is in the air; otherwise the last check would not
        // show that a throw cut short is undone.
        StepUntil(() => model.LocalPosition.Y > 80, mostFrames: 40, Frame);
        Click("Skip");
        WatchToTheEnd();
        Assert.Equal(Vector3.Zero, model.LocalPosition);
    }

    [Fact]
    public void An_arrow_flies_all_the_way_and_one_who_dodges_it_leaves_an_after_image()
    {
        NormalBattleSkillStepAction shot = Cast(Skill.ArcherAttack, Own, Archer, Dancer);
        // Cast records a hit that costs 1 HP, so both the mode and the loss are changed to make it
        // a miss.
        shot.Damage!.DefenderList[0].DefendMode = NormalBattleStepDefendMode.NbsdefendModeMiss;
        shot.Damage.DefenderList[0].Defender!.DataChange = null;
        Watch(shot);
        BattleRecordPlayerWarrior target = Warrior(Foe, Dancer);
        float from = Warrior(Own, Archer).Transform.Position.X, to = target.Transform.Position.X;

        List<float> way = [];
        StepUntil(() =>
        {
            // The arrow is looked for below its target, and known by an animation that its
            // skeleton data holds.
            var arrow = target.GetAllBelow<SkeletonGraphic>().FirstOrDefault(effect => effect.Data?.FindAnimation("effect1") != null);
            if (arrow is { Transform.LocalScale.Y: > 0 })
                way.Add((arrow.Transform.Position.X - from) / (to - from));
            return SceneObject.Find("AfterImage") != null;
        }, mostFrames: 400, Frame / 2);

        // Equal to its own sorted copy means that the arrow never moved back.
        Assert.Equal(way.Order(), way);
        // The pattern needs at least four samples, the first near the archer and the last near the
        // target, so an arrow that jumps across fails.
        Assert.True(way is [< 0.3f, _, _, .., > 0.8f], string.Join(' ', way));
        Assert.NotEqual(RoleActionAniNames.HIT, AnimationOf(target));
        StepUntil(() => SceneObject.Find("AfterImage") == null, mostFrames: 20, Frame);
    }

    [Fact]
    public void Stone_and_drooping_last_as_long_as_their_causes()
    {
        NormalBattleInstantAction wound = Effect(ClientActionId_HpDelta), cure = Effect(ClientActionId_HpDelta);
        NormalBattleInstantAction stone = Effect(ClientActionId_BuffChange), thaw = Effect(ClientActionId_BuffChange);
        // This takes 900 of 1000 HP, so the victim lives on but droops until the cure.
        wound.P1 = -FullHp * 9 / 10;
        cure.P1 = FullHp;
        stone.StateList.Add(new BuffWord((uint)Buff.Petrify, 1).Packed);
        thaw.StateList.Add(new BuffWord((uint)Buff.Petrify, 0).Packed);
        // A shot at the Dancer follows each effect, which keeps the effects apart in time without
        // touching the Lancer, whose looks are recorded.
        Watch([.. new[] { wound, stone, thaw, cure }.SelectMany(effect =>
            new[] { new() { InstantActions = new() { Effects = { effect } } }, Cast(Skill.ArcherAttack, Own, Archer, Dancer) })]);
        BattleRecordPlayerWarrior victim = Warrior(Foe, Lancer);

        List<(string? Animation, string? Shader)> looks = [];
        StepUntil(() =>
        {
            var look = (AnimationOf(victim), victim.SkeletonGraphic!.Material?.Shader?.Name);
            // Only changes are noted, so a look that lasts many frames appears once.
            if (look != looks.LastOrDefault())
                looks.Add(look);
            return HasResult;
        }, mostFrames: 400, Frame);

        // The wound gives "hit" and then "hurt", stone adds the shader and thawing removes it, and
        // the cure brings back "idle". The idle time before the wound is skipped.
        Assert.Equal(
            [("hit", null), ("hurt", null), ("hurt", UiShaders.ToneRamp), ("hurt", null), ("idle", null)],
            looks.SkipWhile(look => look.Animation == "idle"));
    }

    [Fact]
    public void One_who_is_revived_unfolds_from_nothing()
    {
        NormalBattleInstantAction death = Effect(ClientActionId_HpDelta), revival = Effect(ClientActionId_Respawn);
        death.P1 = -FullHp;
        revival.P1 = FullHp;
        Watch(
            new() { InstantActions = new() { Effects = { death } } },
            Cast(Skill.ArcherAttack, Own, Archer, Dancer),
            new() { InstantActions = new() { Effects = { revival } } },
            Cast(Skill.ArcherAttack, Own, Archer, Dancer));
        BattleRecordPlayerWarrior revived = Warrior(Foe, Lancer);
        // The death must be seen first, since the wait for life below would otherwise end at once.
        Await(() => !revived.IsAlive());

        StepUntil(revived.IsAlive, mostFrames: 400, Frame);
        List<float> heights = [];
        for (int frame = 0; frame < 6; frame++)
        {
            // Measured before the step, so the first height is from the very frame in which the
            // warrior counts as alive again.
            heights.Add(HeightOf(revived));
            Step(1, Frame);
        }
        Assert.Equal(heights.Order(), heights);
        // Growth alone would also hold for a constant height, so the first must be below half of
        // the last.
        Assert.True(heights[0] < heights[^1] / 2, string.Join(' ', heights));
    }

    [Fact]
    public void What_a_guard_loses_for_another_is_shown_where_he_steps_in()
    {
        NormalBattleSkillStepAction shot = Cast(Skill.ArcherAttack, Own, Archer, Dancer);
        NormalBattleInstantAction loss = Effect(ClientActionId_HpDelta), wound = Effect(ClientActionId_HpDelta);
        (loss.P1, loss.TimePoint, loss.AidWarrior) = (-100, (uint)TIME_POINT.SkillSettlementPost, At(Foe, Dancer));
        shot.InstantActions = new() { Effects = { loss } };
        wound.P1 = -7;
        Watch(shot, Cast(Skill.ArcherAttack, Own, Archer, Dancer), new() { InstantActions = new() { Effects = { wound } } });

        // The -1 is the shot's own hit on the Dancer.
        Assert.Equal(["-1", "-100"], FirstNumbersOver(Dancer, count: 2));
        // That -7 is the first number over the Lancer shows that the -100 did not appear there as
        // well.
        Assert.Equal(["-7"], FirstNumbersOver(Lancer, count: 1));

        static IEnumerable<string?> FirstNumbersOver(uint place, int count)
        {
            Transform numbers = Warrior(Foe, place)._hpContent!;
            StepUntil(() => numbers.ChildCount == count, mostFrames: 400, Frame);
            return numbers.GetAllBelow<Text>().Select(text => text.Content);
        }
    }

    [Fact]
    public void Of_many_numbers_over_one_warrior_the_newest_stay()
    {
        const int MoreThanThePoolTakesBack = 130;
        var wounds = new NormalBattleSkillStepAction { InstantActions = new() };
        // Each wound costs one more than the last, so a number tells its place in the order.
        for (int harm = 1; harm <= MoreThanThePoolTakesBack; harm++)
        {
            wounds.InstantActions.Effects.Add(Effect(ClientActionId_HpDelta));
            wounds.InstantActions.Effects[^1].P1 = -harm;
        }
        Watch(wounds);
        Transform numbers = Warrior(Foe, Lancer).ShowHpContent!;
        StepUntil(() => numbers.ChildCount > 0, mostFrames: 200, Frame);

        // Four stay out of 130, which are 127 to 130.
        Assert.Equal(["-127", "-128", "-129", "-130"], numbers.GetAllBelow<Text>().Select(text => text.Content));
    }

    [Fact]
    public void The_joint_arts_waves_change_the_scene_for_a_while()
    {
        Watch(Cast(Skill.JointArt, Own, place: 1000, Lancer));
        StepUntil(() => SceneObject.Find("Flood") != null, mostFrames: 200, Frame);
        // Waiting for the flood to be gone means something only after it has been seen.
        StepUntil(() => SceneObject.Find("Flood") == null, mostFrames: 60, Frame);
    }

    [Fact]
    public void A_hero_who_is_raised_on_its_page_plays_its_own_sound()
    {
        ReachLobby();
        Click("Heroes");
        AwaitWords("Raise Jin Yu");
        Pass(2, Frame);
        // Battle figures are hero figures too and must be left out, as Single fails on more than
        // one.
        RoleWarrior hero = SceneObject.FindAll<RoleWarrior>().Single(figure => figure is not BattleRecordPlayerWarrior);
        Assert.Null(hero.GetBelow<SoundSource>());

        Settings.sound = 0.1f;
        Click("Raise");
        Await(() => hero.GetBelow<SoundSource>() is { IsPlaying: true }, "the hero is silent");
        Assert.Equal(0.1f, hero.GetBelow<SoundSource>()!.HeardVolume);

        Await(() => hero.GetBelow<SoundSource>() is { IsPlaying: false });
        // Hiding and showing the hero must not start the finished sound again.
        hero.Owner.Active = false;
        hero.Owner.Active = true;
        Assert.False(hero.GetBelow<SoundSource>()!.IsPlaying);
    }

    [Fact]
    public void A_battle_is_as_loud_as_the_sounds_are_set_and_falls_silent_with_them()
    {
        Watch(Cast(Skill.Hillshaker, Own, Guard, Lancer));
        // Set after the battle has opened, so the field has to take up a volume that changes while
        // it is shown.
        Settings.sound = 0.1f;
        Await(() => Field!.Get<SoundSource>() is { IsPlaying: true }, "the skill is silent");
        Assert.Equal(0.1f, LoudestSound());

        Settings.soundOff = true;
        // Switching sounds off silences the source without stopping it.
        Assert.True(Field!.Get<SoundSource>()!.IsPlaying);
        Assert.Equal(0, LoudestSound());

        // Clips named BG_ are left out, and so are sources without a clip, because null is not
        // equal to false. Max throws when nothing else is playing.
        static float LoudestSound() => SceneObject.FindAll<SoundSource>()
            .Where(source => source.IsPlaying && source.Clip?.Name.StartsWith("BG_", StringComparison.Ordinal) == false)
            .Max(source => source.HeardVolume);
    }

    [Fact]
    public void A_skills_sound_waits_through_a_pause_and_ends_with_a_skip()
    {
        Watch(Cast(Skill.Hillshaker, Own, Guard, Lancer));
        Await(() => Field!.Get<SoundSource>() is { IsPlaying: true }, "the skill is silent");
        SoundSource sound = Field!.Get<SoundSource>()!;
        Click("Pause");
        // Read after the pause has begun; five seconds later the position must be exactly the
        // same.
        float heard = sound.Time;
        Pass(5, Frame);
        Assert.Equal((false, heard), (sound.IsPlaying, sound.Time));

        Click("Resume");
        Assert.True(sound.IsPlaying && sound.Time > heard);
        Click("Skip");
        Assert.False(sound.IsPlaying);
    }

    private static BattleRecordPlayerWarrior Warrior(uint side, uint place) => Field!.GetWarrior(side, place)!;

    /// <summary>
    /// Null as long as there is no skeleton, player or current animation, which lets Watch simply
    /// go on waiting.
    /// </summary>
    private static string? AnimationOf(RoleWarrior warrior) => warrior.SkeletonGraphic?.Player?.Current(0)?.AnimationName;

    /// <summary>
    /// Distance between the lowest and highest vertex of the mesh as now posed: -5 and 95 give 100.
    /// A mesh without vertices throws.
    /// </summary>
    private static float HeightOf(RoleWarrior warrior)
    {
        float[] heights = [.. warrior.SkeletonGraphic!.CurrentMesh!.Vertices.ToArray().Select(vertex => vertex.Position.Y)];
        return heights.Max() - heights.Min();
    }

    private static NormalBattleStepWarriorPos At(uint side, uint place) => new() { GamerIndex = side, WarriorPos = place };

    private static NormalBattleSkillStepAction Cast(Skill skill, uint side, uint place, uint target)
    {
        // The struck warrior stands on the side opposite the attacker and loses 1 HP; tests that
        // need another outcome change the result.
        var struck = new NormalBattleStepWarriorData { WarriorPos = At(side == Own ? Foe : Own, target) };
        struck.DataChange = new() { HpDelta = -1 };
        var action = new NormalBattleSkillStepAction { SkillId = (uint)skill, Attacker = new() { WarriorPos = At(side, place) } };
        action.Damage = new() { DefenderList = { new NormalBattleDefender { Defender = struck } } };
        return action;
    }

    /// <summary>
    /// The foe's Lancer is the one affected, at the start of the action; callers fill in the amount
    /// or states, and may move the time point.
    /// </summary>
    private static NormalBattleInstantAction Effect(NormalInstanceActionId kind) =>
        new() { Id = (uint)kind, TimePoint = (uint)TIME_POINT.ActionStart, Warriors = { At(Foe, Lancer) } };

    /// <summary>Begins a battle of the party against its like that has only these actions, and ends when all have landed.</summary>
    private void Watch(params NormalBattleSkillStepAction[] actions)
    {
        ReachLobby();
        // A computed fight supplies a complete record with both parties; only its course is
        // replaced.
        NormalBattleRecordData record = Fight.Play(Records.Tables, Records.Party(0, Uid), Records.Party(), seed: 0);
        // Passive skills from the computed fight would otherwise act before the given steps.
        record.PreStartPassiveSkills = null;
        record.StepList.Clear();
        record.StepList.AddRange(actions.Select(action => new NormalBattleStep { Round = 1, Action = action }));
        foreach (var (_, entry) in record.Warriors())
        {
            // Everyone gets the same HP, so that the amounts in the tests are known shares of the
            // whole.
            entry.MaxHp = FullHp;
            entry.CurrentHp = FullHp;
            entry.LastHp = FullHp;
        }
        Serve(record);
        March(speed: 0);
        // Exactly twelve warriors must be idle in the same frame; one without an animation yet
        // keeps the wait going.
        Await(() => Field!.ListWarriorCache.Count(warrior => AnimationOf(warrior) == RoleActionAniNames.IDLE) == 12);
    }
}
