/*
 * Builds in code what a battle would otherwise load: config tables, models, effects, icons and
 * damage numbers, written as asset bundles. The constructor fills the tables, makes the field,
 * ships the assets together with a warrior template and only then starts the pool. Tests get a
 * warrior from Admit or Stand, change it through Give and read it through Playing, EffectsOn,
 * NumbersOver and ReferencesTo. Loading stays asynchronous as in the client, so what a warrior
 * shows is there only after some frames.
 */
using Engine;
using Engine.Animation;
using Engine.Graphics;
using Engine.Scene;
using Engine.Skeletons;
using Engine.UI;
using Pbdef;
using static BattleDataSystemUtils;

namespace Client.Tests;

/// <summary>
/// Base of tests with warriors on a field. The hero has the models 1 and 2, whose animations all last half a second. The buffs 1 to 3
/// and 38 bring the states of those numbers; 11 to 15 have an icon and an effect.
/// </summary>
public abstract class WarriorTest : BattleTest
{
    /// <summary>
    /// AnimationSeconds is the length of the animations from SkeletonWith, NumberSeconds that of
    /// the clip of a damage number. Waiting times in the tests are derived from them.
    /// </summary>
    protected const float AnimationSeconds = 0.5f, NumberSeconds = 1;
    protected const uint Freeze = 1, Stun = 2, Petrify = 3, Soul = 38, Burn = 11;

    /// <summary>
    /// One static object that goes into the table of every test, so no test may change it.
    /// </summary>
    protected static readonly HERONEW_CONF Hero = new() { Id = 1, ModelRes = { 1, 2 } };

    protected WarriorTest() : base("common/battlebufficontemplete", "common/battledamagetexttemplete")
    {
        var buffs = new BUFF_CONF_ARR();
        // These have neither icon nor effect of their own, so they do not disturb tests that count
        // either.
        foreach (uint state in (uint[])[Freeze, Stun, Petrify, Soul])
            buffs.Arr.Add(new BUFF_CONF { Id = state, Effect = { new() { StateId = state } } });
        for (uint id = Burn; id < Burn + 5; id++)
            buffs.Arr.Add(new BUFF_CONF { Id = id, Icon = "flame", Ani = { new() { Res = "flame" } } });
        LoadTable(buffs);
        LoadTable(new HERONEW_CONF_ARR { Arr = { Hero } });

        Field = Make<BattleRecordPlayerWarriorManager>();
        Field._containerWarriors = Field.Transform;
        // Covers the making of the assets and of the warrior template, which serve as patterns for
        // copies and do not take part in the battle themselves.
        using (SceneObject.Authoring())
        {
            ShipLooks();
            Field._warriorTemplate = NewWarrior().Owner;
        }
        // Timeline events find the field and the damage numbers through this static context, so it
        // has to point at the objects of the current test.
        BattleRecordPlayerTimelineContext.WarriorManager = Field;
        BattleRecordPlayerTimelineContext.TextManager = Make<BattleRecordPlayerDamageTextManager>();
        // Comes last, because the pool's icon and damage number must have been shipped by then.
        Finish(BattlePool.Init());
    }

    protected BattleRecordPlayerWarriorManager Field { get; }

    /// <summary>A test may end while a model is still on its way.</summary>
    public override void Dispose()
    {
        // Has to happen before the base cleans up, while frames can still be run to finish the
        // requests.
        StepUntil(() => GameAssets.Requests.All(request => request.isDone));
        base.Dispose();
    }

    /// <summary>
    /// Null as long as the model is not loaded or nothing is playing.
    /// </summary>
    protected static string? Playing(RoleWarrior warrior) => warrior.SkeletonGraphic?.Player?.Current(0)?.AnimationName;

    /// <summary>
    /// Counts hidden effects as well, so only a destroyed one disappears from the result.
    /// </summary>
    protected static BuffSpineProperty[] EffectsOn(RoleWarrior warrior) => warrior.GetAllBelow<BuffSpineProperty>(inactive: true);

    /// <summary>As "Red -120".</summary>
    protected static string[] NumbersOver(BattleRecordPlayerWarrior warrior) =>
        [.. warrior.ShowHpContent!.GetAllBelow<Text>().Select(text => $"{text.Name} {text.Content}")];

    /// <summary>
    /// Layers are the new total and not an increase, and 0 takes the buff off.
    /// </summary>
    protected static void Give(BattleRecordPlayerWarrior warrior, uint buff, uint layers = 1) =>
        warrior.ChangeBuff([new BuffWord(buff, layers).Packed]);

    protected static int ReferencesTo(string path)
    {
        GameAssetRequest request = GameAssets.LoadAsync<SceneObject>(path);
        // Gives the request's own reference back before the count is read, so the result is what
        // others still hold. Reading first would add one.
        request.Unload();
        return request.ReferencedCount;
    }

    /// <summary>A clip of that length for each parameter, which reports its end.</summary>
    protected static CommonAniationComplete Animate(SceneObject item, AnimatorPlan.ParameterKind kind, float seconds, params string[] names)
    {
        // State 0 is empty and is where the animator starts. The states from 1 on follow the order
        // of the names, and each is entered through the parameter of its name.
        item.Add<Animator>().Plan = new AnimatorPlan
        {
            Parameters = [.. names.Select(name => new AnimatorPlan.Parameter { Name = name, Kind = kind })],
            States =
                [new(), .. names.Select(name => new AnimatorPlan.State { Name = name, Clip = new Clip().Call(seconds, "OnAniationEnd") })],
            Transitions = [.. names.Select(name => new AnimatorPlan.Transition { To = name, Conditions = [new() { Parameter = name }] })],
        };
        return item.Add<CommonAniationComplete>();
    }

    /// <summary>A warrior with 500 of 1,000 HP that has only just begun to enter.</summary>
    protected BattleRecordPlayerWarrior Admit(uint side = 1, uint pos = 1, float x = 0, float y = 0)
    {
        // The warrior stands at the origin of this place, so x and y decide where it is on the
        // field.
        var place = new SceneObject("Place");
        place.Transform.LocalPosition = new(x, y, 0);
        var entry = new NormalBattleGamerFormationWarrior { WarriorId = 1, CurrentHp = 500, MaxHp = 1000 };
        return Field.AddWarrior(side, pos, 1, place, entry, 1)!;
    }

    /// <summary>The same when it stands idle, with its bars shown.</summary>
    protected BattleRecordPlayerWarrior Stand(uint side = 1, uint pos = 1, float x = 0, float y = 0)
    {
        BattleRecordPlayerWarrior warrior = Admit(side, pos, x, y);
        // The bars are faded in at the end of the entrance, so full opacity serves as the sign
        // that it is over.
        StepUntil(() => warrior._containerUIRoot!.Alpha == 1);
        return warrior;
    }

    /// <summary>
    /// Sets by hand the references that a component needs to its parts. A field that the warrior
    /// comes to use must be filled here too, or it is null in the tests.
    /// </summary>
    private static BattleRecordPlayerWarrior NewWarrior()
    {
        var warrior = Make<BattleRecordPlayerWarrior>();
        warrior._containerRoles = Make<RectTransform>(warrior.Transform);
        warrior._containerUIRoot = Make<CanvasGroup>(warrior.Transform);
        warrior._hpContent = Make<RectTransform>(warrior.Transform);
        warrior._buffManager = Make<BattleRecordPlayerWarriorBuffManager>(warrior.Transform);
        warrior.containerSoulStateRoot = Make<RectTransform>(warrior.Transform).Owner;
        warrior.soulStateTemplate = new SceneObject("Step");

        var bar = Make<BattleRecordWarriorBlood>();
        bar.bloodSliceImage = Make<UIFillSlicedImage>(bar.Transform);
        // All three kinds of bar are copies of one template, so tests tell them apart by their
        // order and not by their look.
        warrior.greendBloodTemplate = bar.Owner;
        warrior.redBloodTemplate = bar.Owner;
        warrior.shieldBloodTemplate = bar.Owner;
        return warrior;
    }

    private static void ShipLooks()
    {
        // Hero 1 gets "Heros/1/model" and "Heros/2/model". A test can play only the animations
        // that are named here.
        foreach (uint id in Hero.ModelRes)
        {
            var model = new SceneObject($"model {id}");
            var figure = Make<SkeletonGraphic>(model.Transform, "animation");
            figure.Data = SkeletonWith("idle", "appear", "attack", "hit", "stun", "die", "helpdefend");
            figure.TakesPointer = false;
            Make<RectTransform>(figure.Transform, "center");
            Make<RectTransform>(figure.Transform, "bound");
            ShipAsset($"Heros/{id}/model", model, figure.Data, figure.Data.Picture!);
        }
        ShipEffect(BuffShieldResPath);
        ShipEffect(string.Format(BuffResPath, "flame"));
        ShipAsset(soulStateSpineMatPath, UiShaders.NewMaterial(UiShaders.ToneRamp));
        ShipAsset(freezeStateSpineMatPath, UiShaders.NewMaterial(UiShaders.ToneRamp));

        var icon = Make<BattleRecordBuffTemplete>();
        icon.buffCountText = Make<Text>(icon.Transform);
        ShipAsset(BattlePool.BuffIconPath, icon.Owner);

        var number = Make<BattleRecordPlayerDamageText>();
        number._redtext = Make<Text>(number.Transform, "Red");
        number._bluetext = Make<Text>(number.Transform, "Blue");
        number._greentext = Make<Text>(number.Transform, "Green");
        // Has to come before the plan is read below, because it creates the animator. The plan's
        // state 1 holds the only clip, since state 0 is empty.
        number._animEnd = Animate(number.Owner, AnimatorPlan.ParameterKind.Bool, NumberSeconds, BattleRecordPlayerDamageText.SingleHit);
        AnimatorPlan plan = number.Get<Animator>()!.Plan!;
        ShipAsset(BattlePool.DamageTextPath, number.Owner, plan, plan.States[1].Clip!);
    }

    /// <summary>
    /// The three animations last 0.5 seconds each. The material carries the picture of the
    /// skeleton, and both are shipped with the effect.
    /// </summary>
    protected static void ShipEffect(string path)
    {
        var effect = Make<BuffSpineProperty>();
        effect.buffAnimations = ["1", "2", "3"];
        effect.mainSpine = Make<SkeletonGraphic>(effect.Transform);
        effect.mainSpine.Data = SkeletonWith(effect.buffAnimations);

        effect.mainSpine.Material = new Material(Material.Default) { MainTexture = effect.mainSpine.Data.Picture };
        ShipAsset(path, effect.Owner, effect.mainSpine.Data, effect.mainSpine.Material, effect.mainSpine.Data.Picture!);
    }

    /// <summary>A square of 20 about its origin.</summary>
    protected static SkeletonData SkeletonWith(params string[] animations) => new()
    {
        Picture = new Texture(2, 2),
        Bones = [new() { Name = "root" }],
        Slots = [new() { Name = "body", Bone = "root", Attachment = "body" }],
        Skins = [new() { Name = "default", Attachments = [new() { Slot = "body", Name = "body", Area = new Rect(-10, -10, 20, 20) }] }],
        Animations = [.. animations.Select(name => new SkeletonAnimation { Name = name, Length = AnimationSeconds })],
    };

    /// <summary>
    /// Writes one bundle with the asset under the name from its path and whatever it refers to as
    /// "used0", "used1" and so on. Whoever adds a reference to an asset has to pass the target here
    /// as well.
    /// </summary>
    protected static void ShipAsset(string path, EngineObject asset, params EngineObject[] used)
    {
        GameAssetRequest.ParsePath(path, out string name, out string bundle);
        ShipFiles(bundle, writer =>
        {
            writer.Add(name, asset);
            foreach (var (index, other) in used.Index())
            {
                // A picture is stored as a PNG file inside the bundle, and GiveTo ties that entry
                // to the texture that the other assets refer to.
                if (other is Texture picture)
                    writer.AddFile($"used{index}", "texture", picture.EncodePng()).GiveTo(picture);
                else
                    writer.Add($"used{index}", other);
            }
        });
    }
}
