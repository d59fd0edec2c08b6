/*
 * Sets up a small battle and offers the steps with which the derived tests build and play records.
 * The constructor loads the tables before it adds the warriors that depend on them, then listens
 * for hits and logs them in HpAfterHits. A test ships its packages, composes a record from Attack,
 * Effect and RecordOf, calls Populate and then PlayThrough, or uses Begin when it wants to
 * interrupt the loading. Completions counts the reported ends and is what PlayThrough waits for.
 */
using Engine.Assets;
using Engine.Scene;
using Engine.Skeletons;
using glib;
using Pbdef;
using Protocol;

namespace Client.Tests;

/// <summary>
/// Base of tests that play records: three warriors of 1,000 HP a side, without looks. The skills 1 to 9 name the packages of the same
/// number, which a test ships; any other skill has none. Skill 1 is the plain attack.
/// </summary>
public abstract class ReplayTest : BattleTest
{
    protected const int FullHp = 1000;
    /// <summary>
    /// NoPackage lies outside the skill ids 1 to 9 of the table, so no resource name leads to a
    /// package.
    /// </summary>
    protected const uint NoPackage = 99, SoulBuff = 7;
    protected const uint StrongTribe = 1, WeakTribe = 2;

    private readonly BattleRecordPlayerWarriorManager _warriors;

    protected ReplayTest()
    {
        _warriors = Make<BattleRecordPlayerWarriorManager>();
        var skills = new SKILL_CONF_ARR();
        // The resource name is the id itself and has to match the folder that ShipPackage writes,
        // "skills/1" for skill 1.
        skills.Arr.AddRange(Enumerable.Range(1, 9).Select(id => new SKILL_CONF { Id = (uint)id, SkillResName = $"{id}" }));
        LoadTable(skills);
        LoadTable(new HERONEW_CONF_ARR { Arr = { new HERONEW_CONF { Id = 1, NormalSkillId = 1, ModelRes = { 1 } } } });
        var soul = new BUFF_CONF { Id = SoulBuff, Effect = { new() { StateId = (uint)BATTLE_STATE.Soul } } };
        LoadTable(new BUFF_CONF_ARR { Arr = { soul } });
        LoadTable(new TRIBE_CONF_ARR { Arr = { new TRIBE_CONF { Id = StrongTribe, Restraint = WeakTribe } } });
        ShipFiles("preload/skillmeta", writer => writer.Add("Skills.bytes", new TextFile([])));
        using (SceneObject.Authoring())
        {
            var model = new SceneObject("model");
            Make<SkeletonGraphic>(model.Transform, "animation");
            ShipFiles("heros/1", writer => writer.Add("model", model));
            _warriors._warriorTemplate = Make<BattleRecordPlayerWarrior>().Owner;
        }

        BattleDataSystemUtils.soulNormalMaterial = UiShaders.NewMaterial(UiShaders.Grey);
        BattleRecordPlayerTimelineContext.WarriorManager = _warriors;
        _warriors._containerWarriors = _warriors.Transform;
        // The six numbers map to side and place by division: 0 to 2 become side 1, places 1 to 3,
        // and 4 becomes side 2, place 2.
        for (uint place = 0; place < 6; place++)
        {
            var entry = new NormalBattleGamerFormationWarrior { WarriorId = 1, CurrentHp = FullHp, MaxHp = FullHp };
            _warriors.AddWarrior(place / 3 + 1, place % 3 + 1, 1, _warriors.Owner, entry, 1);
        }
        // The HP is read at the moment of the event, so the list keeps the course of the battle
        // and not just its end. The place does not tell the side: hero and foe on place 1 look
        // alike here.
        EventCenter.AddListener(BattleDataSystemUtils.BattleHpDamageChangedHero, hit =>
            HpAfterHits.Add((((BattleRecordPlayerWarrior)hit!).GetGamerPos(), ((BattleRecordPlayerWarrior)hit).CurrentHp)));
    }

    protected BattleRecordPlayerTimelinePopulator Populator { get; } = new(listenRoundChange: true);

    protected List<(uint Place, int Hp)> HpAfterHits { get; } = [];

    protected int Completions { get; private set; }

    /// <summary>
    /// Looked up anew at each use, since a new battle may register another timeline. It needs a
    /// populated record first.
    /// </summary>
    protected static BattleTimelineBuilder Timeline => (BattleTimelineBuilder)G.S.DataSystem.Get("__timeline__Fight")!;

    protected BattleRecordPlayerWarrior Hero => _warriors.GetWarrior(1, 1)!;

    protected static NormalBattleStepWarriorPos FoePlace(uint place) => new() { GamerIndex = 2, WarriorPos = place };

    /// <summary>
    /// Lists what is placed, whether or not it has played; inactive objects are included so that
    /// events outside their frames count as well.
    /// </summary>
    protected static int[] FramesOf<T>() where T : FBattleEvent =>
        [.. Timeline.timelineSceneObject!.GetAllBelow<T>(inactive: true).Select(placed => placed.FromFrame)];

    protected static ClientSkillConfTimelineAction Act(string kind, uint frame) =>
        new() { Type = kind, StartFrame = frame, EndFrame = frame + 5 };

    /// <summary>
    /// A percent of 0 leaves the harm to be shared equally among the hits. With inTurn, a hit
    /// strikes the next defender instead of all of them.
    /// </summary>
    protected static ClientSkillConfTimelineAction Hit(uint frame, uint percent = 0, bool inTurn = false) =>
        new() { Type = "HpSettlement", StartFrame = frame, EndFrame = frame + 5, HpSettlePercent = percent, HpSettleIsStepType = inTurn };

    protected static ClientSkillConfTimelineAction Outcome(uint frame, string timePoints) =>
        new() { Type = "SkillActiveTimePoint", StartFrame = frame, EndFrame = frame + 5, ActiveTimePoint = timePoints };

    /// <summary>A package of 100 frames.</summary>
    protected static void ShipPackage(uint id, params ClientSkillConfTimelineAction[] actions) => ShipPackage(id, _ => { }, actions);

    /// <param name="addEffect">May add the template "spark", which the package lists.</param>
    protected static void ShipPackage(uint id, Action<BundleWriter> addEffect, params ClientSkillConfTimelineAction[] actions)
    {
        // The resource "spark" is listed even if the bundle does not hold it; a test that needs
        // the effect passes AddSpark.
        var package = new ClientSkillConf { Length = 100, TimeLine = new(), Resources = { new() { Name = "spark", Path = "spark" } } };
        package.TimeLine.Actions.AddRange(actions);
        ShipFiles($"skills/{id}", writer =>
        {
            writer.Add("_package.pbc.bytes", new TextFile(package.ToByteArray()));
            addEffect(writer);
        });
    }

    protected static void AddSpark(BundleWriter writer)
    {
        using (SceneObject.Authoring())
            writer.Add("spark", new SceneObject("spark"));
    }

    /// <summary>The hero harms the foes, from the first on.</summary>
    protected static NormalBattleSkillStepAction Attack(uint skill, params int[] changes)
    {
        var attacker = new NormalBattleStepWarriorData { WarriorPos = new() { GamerIndex = 1, WarriorPos = 1 } };
        var action = new NormalBattleSkillStepAction { Attacker = attacker, SkillId = skill, Damage = new(), InstantActions = new() };
        // The changes go to foe places 1, 2 and so on, so more than three would name places
        // without a warrior. Harm is negative. Damage and InstantActions are set so that tests can
        // add to them without a null check.
        action.Damage.DefenderList.AddRange(changes.Select((change, index) => new NormalBattleDefender
        {
            Defender = new() { WarriorPos = FoePlace((uint)index + 1), DataChange = new() { HpDelta = change } },
        }));
        return action;
    }

    /// <summary>On the first foe.</summary>
    protected static NormalBattleInstantAction Effect(NormalInstanceActionId kind, int amount, TIME_POINT moment) =>
        new() { Id = (uint)kind, P1 = amount, TimePoint = (uint)moment, Warriors = { FoePlace(1) } };

    /// <summary>All in the first round.</summary>
    protected static NormalBattleRecordData RecordOf(params IEnumerable<NormalBattleSkillStepAction> actions)
    {
        var record = new NormalBattleRecordData();
        record.StepList.AddRange(actions.Select(action => new NormalBattleStep { Round = 1, Action = action }));
        return record;
    }

    protected BattleRecordPlayerWarrior Foe(uint place = 1) => _warriors.GetWarrior(2, place)!;

    /// <summary>
    /// Returns before anything is guaranteed to be placed. The completion handler is set from the
    /// callback of the populating routine, so it belongs to the record being populated.
    /// </summary>
    protected void Begin(NormalBattleRecordData? record) =>
        RoutineProxy.Start(Populator.PopulateTimeline(record, () => Populator.SetCompleteHandler(() => Completions++)));

    /// <summary>Until it can be played.</summary>
    protected void Populate(NormalBattleRecordData? record)
    {
        Begin(record);
        // Waits for the first stretch alone; the rest of a long record is placed during play.
        StepUntil(() => Populator.SubsectionPopulateComplete);
    }

    protected void PlayThrough(float speed = 4)
    {
        // Compares with the count from before, so a second battle in the same test waits for its
        // own end. The limit of 5000 frames turns a battle that hangs into a failure.
        int before = Completions;
        Populator.SetTimeScale(speed);
        Populator.PlayStart();
        StepUntil(() => Completions > before, mostFrames: 5000);
    }
}
