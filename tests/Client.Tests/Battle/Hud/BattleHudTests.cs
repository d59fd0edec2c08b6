/*
 * Checks what the battle screen shows around its warriors: HP numbers, skill texts, the black
 * mask, combo counters, the guild boss bar and dropped rewards. A test builds the component it
 * needs with Make, fills its fields by hand, calls it and lets simulated time pass. The timeline
 * scale in Context is shared by the components: the tests pause with 0 and hurry with 12.
 * Visibility is mostly read from scales and child counts, since hidden items may stay in the
 * scene.
 */
using System.Numerics;
using Engine.Animation;
using Engine.Scene;
using Engine.UI;
using glib;
using Pbdef;
using Context = BattleRecordPlayerTimelineContext;

namespace Client.Tests;

public sealed class BattleHudTests : WarriorTest
{
    /// <summary>
    /// A gain turns red into green but leaves blue as it is, and a change of zero shows no number
    /// at all.
    /// </summary>
    [Theory]
    [InlineData(-120, DamageTextType.Red, "Red -120")]
    [InlineData(120, DamageTextType.Red, "Green +120")]
    [InlineData(120, DamageTextType.Blue, "Blue +120")]
    [InlineData(0, DamageTextType.Red, null)]
    public void A_number_takes_its_colour_from_its_cause_and_sign(int change, DamageTextType asked, string? shown)
    {
        var warrior = Admit();

        Context.TextManager!.PreformWarriorHpChange(warrior, change, asked, isContinue: false, default);

        Assert.Equal(shown, NumbersOver(warrior).SingleOrDefault());
    }

    [Fact]
    public void A_number_waits_out_a_pause_never_hurries_and_is_used_again()
    {
        G.S.DataSystem.Set(BattleDataSystemUtils.BattleFight, true);
        var warrior = Stand();
        Context.TextManager!.PreformWarriorHpChange(warrior, -1, DamageTextType.Red, isContinue: false, default);
        // Kept so that the second number can be shown to reuse this very object.
        Transform number = warrior.ShowHpContent!.Child(0);

        Context.SetTimelineScale(0);
        Pass(3);
        Context.SetTimelineScale(12);
        // Three seconds of pause have used up none of the number's time, and a scale of 12 does
        // not shorten it to a twelfth: it still needs all of NumberSeconds.
        Assert.Equal(NumberSeconds, SecondsUntil(() => NumbersOver(warrior) is []), 0.04);

        Context.TextManager.PreformWarriorHpChange(warrior, 2, DamageTextType.Red, isContinue: false, default);
        Assert.Same(number, warrior.ShowHpContent.Child(0));
        Assert.Equal(["Green +2"], NumbersOver(warrior));
        Assert.Equal(NumberSeconds, SecondsUntil(() => NumbersOver(warrior) is []), 0.04);
    }

    [Fact]
    public void A_number_that_is_hidden_for_a_moment_is_over()
    {
        var warrior = Stand();
        Context.TextManager!.PreformWarriorHpChange(warrior, -1, DamageTextType.Red, isContinue: false, default);
        warrior.ShowHpContent!.Owner.Active = false;
        Step();
        warrior.ShowHpContent.Owner.Active = true;
        Assert.Empty(NumbersOver(warrior));

        Context.TextManager.PreformWarriorHpChange(warrior, 2, DamageTextType.Red, isContinue: false, default);
        // The full time again shows that nothing left over from the interrupted number ends this
        // one early.
        Assert.Equal(NumberSeconds, SecondsUntil(() => NumbersOver(warrior) is []), 0.04);
    }

    [Fact]
    public void Texts_of_one_moment_come_ten_frames_apart()
    {
        var floating = Make<BattleRecordPlayerWarriorModeAnimationManager>();
        floating._objDeaSkillEffect = Make<CommonAniationComplete>();
        Make<RectTransform>(floating._objDeaSkillEffect.Transform);
        Make<Text>(floating._objDeaSkillEffect.Transform);
        // The first text is a key with a translation, the second is not, so it appears unchanged.
        Translate("Skill.Name = Warm Hands");

        floating.PlayOnlyTextEffect("Skill.Name");
        floating.PlayOnlyTextEffect("as it stands");

        // StepUntil counts from its own call, so the two texts appear in frames 10 and 20. The
        // template is not a child of the component, which leaves only its copies to be counted.
        Assert.Equal(10, StepUntil(() => floating.GetAllBelow<Text>().Length == 1));
        Assert.Equal(10, StepUntil(() => floating.GetAllBelow<Text>().Length == 2));
        Assert.Equal(["Warm Hands", "as it stands"], floating.GetAllBelow<Text>().Select(text => text.Content));
    }

    [Fact]
    public void Texts_that_were_hidden_when_a_pause_ended_do_not_stand_still()
    {
        var name = Make<BattleShowTextItem>();
        name.animator = Animate(name.Owner, AnimatorPlan.ParameterKind.Bool, 1).Get<Animator>();
        var floating = Make<BattleRecordPlayerWarriorModeAnimationManager>();
        floating._objTemplateDodge = Animate(new SceneObject("Dodge"), AnimatorPlan.ParameterKind.Bool, 1);
        Context.SetTimelineScale(0);
        // Both animations begin while the scale is 0 and are hidden while it returns to 1, so they
        // have to take up the current scale when they are shown again.
        name.SetSkillValue("Warm Hands");
        floating.PlayDefendModeAnimation(null, default);

        name.Owner.Active = floating.Owner.Active = false;
        Context.SetTimelineScale(1);
        name.Owner.Active = floating.Owner.Active = true;

        Assert.Equal([1, 1], new[] { name.animator!, floating.GetBelow<Animator>()! }.Select(animator => animator.Speed));
    }

    [Fact]
    public void The_mask_outlasts_the_fade_of_the_skill_before_and_puts_everybody_back()
    {
        var mask = Make<BattleRecordBlackMaskManager>();
        mask.blackMask = Make<Image>();
        mask.blackMaskWarriorContent = Make<RectTransform>();
        Transform holder = Make<RectTransform>();
        // The distinct positions, -100 for the hero and 300 for the boss's holder, show at the end
        // that each warrior is back in its own place.
        holder.LocalPosition = new Vector3(300, 0, 0);
        var hero = Admit(x: -100);
        var boss = Field.AddBossWarrior(2, 2, 1, Field.Owner, new NormalBattleGamerFormationWarrior { WarriorId = 1 }, holder, 1)!;

        mask.Add(hero);
        mask.Remove();
        Step();
        // One frame after Remove its fade is still under way. When that fade ends it must not hide
        // the mask or send back the warriors of this new skill.
        mask.Add(hero);
        mask.Add(boss);
        Pass(1);
        Assert.Equal((Vector3.One, 0.7f), (mask.blackMask.Transform.LocalScale, mask.blackMask.Color.A));
        Assert.Equal(2, mask.blackMaskWarriorContent.ChildCount);

        mask.Remove();
        Pass(1);
        Assert.Equal(Vector3.Zero, mask.blackMask.Transform.LocalScale);
        Assert.Equal((-100, 300, 0), (hero.Transform.Position.X, boss.Transform.Position.X, mask.blackMaskWarriorContent.ChildCount));
    }

    /// <summary>
    /// Damage counts for the side opposite the attacker and healing for the attacker's own side, so
    /// damage from side 1 shows on the right and healing by side 1 on the left.
    /// </summary>
    [Theory]
    [InlineData(1, -20_000_001, "right")]
    [InlineData(1, 30, "left")]
    [InlineData(2, -30, "left")]
    public void A_combo_shows_from_the_second_hit_on_the_side_that_takes_it(long side, int change, string where)
    {
        var combos = Make<BattleRecordDoubleEffectManager>();
        BattleEffectItem[] counters = [Counter("left"), Counter("right")];
        combos.leftEffectItem = counters[0];
        combos.rightEffectItem = counters[1];

        // The upper 32 bits of the id hold the side and the lower ones tell the attackers of a
        // side apart, so side 1 gives 4294967297.
        combos.ProcessAttack(side << 32 | 1, 1, change);
        Assert.Null(Shown());
        combos.ProcessAttack(side << 32 | 1, 1, change);
        Pass(0.5);
        // Two hits of 20,000,001 make 40,000,002. A float could not hold the single hit exactly,
        // as its whole numbers have gaps above 16,777,216.
        Assert.Equal($"{where} 2 {2 * Math.Abs(change)}", Shown());

        // Another lower half starts a new combo: the counter of the last one goes away, and this
        // first hit shows nothing yet.
        combos.ProcessAttack(side << 32 | 2, 1, change);
        Pass(0.2);
        Assert.Null(Shown());
        combos.ProcessAttack(side << 32 | 2, 1, change);
        Assert.Equal(1.7, SecondsUntil(() => Shown() == null), 0.08);

        // A counter is hidden by a scale of zero, not by deactivation. SingleOrDefault also fails
        // the test if both counters show at once.
        string? Shown() => counters.Where(item => item.Transform.LocalScale != Vector3.Zero)
            .Select(item => $"{item.Name} {item.battleAttackNumText!.Content} {item.battleHpDamageText!.Content}").SingleOrDefault();
    }

    [Theory]
    [InlineData("coming", 0.05)]
    [InlineData("going", 1.65)]
    public void A_combo_that_is_hidden_for_a_moment_is_over_and_none_begins_unseen(string state, double after)
    {
        var combos = Make<BattleRecordDoubleEffectManager>();
        BattleEffectItem counter = combos.rightEffectItem = Counter(state);
        Hit();
        Hit();
        // After 0.05 seconds the counter is still appearing; after 1.65 it is about to end, as a
        // combo stays for about 1.7 seconds after its last hit.
        Pass(after);
        Assert.Equal(Vector3.One, counter.Transform.LocalScale);

        counter.Owner.Active = false;
        counter.Owner.Active = true;
        Pass(2);
        Assert.Equal(Vector3.Zero, counter.Transform.LocalScale);

        counter.Owner.Active = false;
        // Hits on a hidden counter must not make it pop up when its object is activated again.
        Hit();
        Hit();
        counter.Owner.Active = true;
        Assert.Equal(Vector3.Zero, counter.Transform.LocalScale);

        // The combo is already past its second hit, so a single further one is enough to show it.
        Hit();
        Assert.Equal(Vector3.One, counter.Transform.LocalScale);

        void Hit() => combos.ProcessAttack(1L << 32 | 1, 1, -10);
    }

    [Fact]
    public void The_boss_bar_earns_a_box_for_each_threshold_also_beyond_32_bits()
    {
        var table = new GUILD_BOSS_TEMPLATE_CONF_ARR();
        // The last threshold does not fit into 32 bits, whose largest value is 4,294,967,295, so a
        // single report of damage can never reach it.
        table.Arr.AddRange(new ulong[] { 0, 1000, 5000, 6_000_000_000 }
            .Select((damage, index) => new GUILD_BOSS_TEMPLATE_CONF { Id = (uint)index + 1, Damage = damage }));
        LoadTable(table);
        var bar = Make<BattleGuildBossDropManager>();
        bar.guildProcessText = Make<Text>();
        bar.guildProcessGreen = Make<UIFillSlicedImage>();
        bar.guildPrizeTemplete = Make<Image>().Owner;
        bar.guildPrizePosObj = [.. Enumerable.Range(0, 5).Select(_ => Make<RectTransform>(bar.Transform).Owner)];
        bar.Init();

        // The threshold of 0 earns the first box at once, and 300 of the next 1000 fill 0.3 of the
        // bar.
        Assert.Equal(("<color=#F5D294>300</color>/1000", 0.3f, 1), After(300));
        // Damage adds up: 300 and 800 make 1100, which passes 1000 and earns the second box. The
        // bar then measures against 5000, so it falls back to 0.22.
        Assert.Equal(("<color=#F5D294>1100</color>/5000", 0.22f, 2), After(800));
        After(uint.MaxValue);
        // 1100 plus twice 4,294,967,295 is 8,589,935,690. The text shows the whole sum, while the
        // fill stops at 1.
        Assert.Equal(("<color=#F5D294>8589935690</color>/6000000000", 1, 4), After(uint.MaxValue));

        int settled = 0;
        // The settlement takes its value as a total and does not add it to the damage so far: 2500
        // of 5000 fills half of the bar. The callback must come exactly once.
        bar.SettlementProcessing(2500, () => settled++);
        Pass(1);
        Assert.Equal((1, 0.5f), (settled, bar.guildProcessGreen.sliceFillAmount));

        (string?, float, int) After(uint damage)
        {
            bar.UpdateBloodAndPrizes(damage, recordDamage: true);
            Pass(0.6);
            // The boxes are the only images below the bar, because the fill and the template were
            // made outside it.
            return (bar.guildProcessText.Content, bar.guildProcessGreen.sliceFillAmount, bar.GetAllBelow<Image>().Length);
        }
    }

    [Fact]
    public void Drops_land_near_the_monster_and_are_collected()
    {
        var drops = Make<BattleLevelRewardManager>();
        drops.goldTemplate = new SceneObject("Coin");
        drops.expTemplate = drops.goldTemplate;
        drops.boxMovePoint = new SceneObject("Chest");

        drops.CreateReward(new Vector3(500, 200, 0), drops.Transform);
        Pass(0.9);
        // The list begins with the component's own transform, which the slice leaves out.
        Transform[] items = drops.GetAllBelow<Transform>()[1..];
        // Three or four items come from each of the two templates; the next test, which sets only
        // the gold one, sees three or four in all.
        Assert.InRange(items.Length, 6, 8);
        Assert.All(items, item => Assert.True(item.LocalPosition is { X: >= 400 and <= 600, Y: >= 170 and <= 230 }));

        Pass(1);
        Assert.Equal(0, drops.Transform.ChildCount);
    }

    [Fact]
    public void The_sample_drops_them_at_its_warrior()
    {
        var sample = Make<TestReward>();
        sample.battleLevelRewardManager = Make<BattleLevelRewardManager>();
        sample.battleLevelRewardManager.goldTemplate = new SceneObject("Coin");
        sample.warriorTrans = Make<RectTransform>();
        sample.warriorTrans.LocalPosition = new Vector3(500, 300, 0);
        // The sample was enabled before its fields were filled, so it is switched off and on to
        // make it drop its rewards now.
        sample.IsEnabled = false;
        sample.IsEnabled = true;

        Assert.InRange(sample.warriorTrans.ChildCount, 3, 4);
        Assert.All(sample.warriorTrans.GetAllBelow<Transform>(), item => Assert.Equal(sample.warriorTrans.Position, item.Position));
    }

    private static BattleEffectItem Counter(string name)
    {
        var item = Make<BattleEffectItem>(name: name);
        item.Transform.LocalScale = Vector3.Zero;
        item.battleAttackNumText = Make<Text>();
        item.battleAttackDamageText = Make<Text>();
        // One Text serves both damage fields, so a test reads the same content whichever of them
        // is written.
        item.battleHpDamageText = item.battleAttackDamageText;
        Animate(item.Owner, AnimatorPlan.ParameterKind.Trigger, 0.1f, "appear", "disappear");
        return item;
    }
}
