/*
 * Turns the chosen skill or state into a battle step and runs it through the populator of the
 * record player. Cast and ToggleState each build an action and hand it to Play, which replaces the
 * running routine with Show. Show first goes through SetTheStage, which waits for the assets and
 * builds a new field if the line-up differs, and then fills the timeline and starts it. The field
 * and its line-up are kept between casts, so warriors carry their losses and states over until the
 * stage is set anew.
 */
using Engine.Routines;
using static NormalInstanceActionId;

/// <summary>Makes a record of one step from what its knobs say, and plays it on a real field.</summary>
public sealed class BattleDemo : ScriptComponent
{
    private const uint FrontMiddle = 2, FullHp = 9000;
    private const int Harm = -1240, Healing = 640, ShieldPoints = 900;

    /// <summary>What the warriors take to come down, and a skill's effects to load.</summary>
    private const float EntrySeconds = 1.2f, LoadSeconds = 0.2f;

    public static readonly string[] Tables = [nameof(HERONEW_CONF), nameof(SKILL_CONF), nameof(BUFF_CONF), nameof(TRIBE_CONF)];

    public SceneObject FieldTemplate = null!, Backdrop = null!, Scenery = null!;
    public Dropdown SkillKnob = null!, FigureKnob = null!;
    public List<Exhibit> Skills = [];
    public uint[] Figures = [], Party = [], Foes = [], States = [];
    public uint ShieldState, SoulState;

    public int ChosenFigure, ChosenState;
    public bool FromTheRight, IsDodged;

    private readonly BattleRecordPlayerTimelinePopulator _populator = new(listenRoundChange: false);
    private NormalBattleRecordData _lineUp = new();
    /// <summary>
    /// What the present field was built for; null has SetTheStage build it anew even if nothing was
    /// chosen differently.
    /// </summary>
    private (int Figure, bool FromTheRight, uint CasterPlace)? _shownLineUp;
    private FieldPart? _field;
    private RoutineHandle? _loading, _showing;
    private bool _isPlaying;

    /// <summary>Also chooses the figure that has the skill.</summary>
    public int ChosenSkill
    {
        get;
        set
        {
            field = value;
            // A skill's id without its last digit is looked up among the figures: 1234 looks for
            // 123. If that is absent, IndexOf gives -1 and the first figure is taken.
            FigureKnob.Index = Math.Max(0, Array.IndexOf(Figures, Skills[value].Id / 10));
        }
    }

    public int ChosenSpeed
    {
        get;
        set
        {
            field = value;
            ApplySpeed();
        }
    }

    private uint CasterSide => FromTheRight ? Formation.FoeSide : Formation.OwnSide;

    /// <summary>
    /// Where the chosen figure stands in the line-up. A From that is no formation place falls back
    /// to the front middle here, while Cast still writes it into the record as the attacker's
    /// position unless it is 0.
    /// </summary>
    private uint CasterPlace => Formation.IsPlace(Skills[ChosenSkill].From) ? Skills[ChosenSkill].From : FrontMiddle;

    private uint OtherSide => FromTheRight ? Formation.OwnSide : Formation.FoeSide;

    // Not on this object, whose routines end when the page is made full size.
    public override void OnStart()
    {
        Part.On<RegionPart>(Scenery).Show(1);
        _loading = RoutineProxy.Start(LoadBattleAssets());
        // SetTheStage waits for _loading, which therefore has to be set first.
        _showing = RoutineProxy.Start(SetTheStage());
    }

    public override void OnDestroyed()
    {
        RoutineProxy.Stop(_showing);
        _populator.Dispose();
        _field?.Close();
    }

    public void CastNext()
    {
        SkillKnob.Index = (ChosenSkill + 1) % Skills.Count;
        Cast();
    }

    public void Cast()
    {
        Exhibit skill = Skills[ChosenSkill];
        var action = new NormalBattleSkillStepAction { SkillId = skill.Id, Damage = new(), InstantActions = new() };
        action.Attacker = new() { WarriorPos = At(CasterSide, skill.From == 0 ? FrontMiddle : skill.From) };
        foreach (uint place in skill.Targets)
        {
            var target = new NormalBattleStepWarriorData { WarriorPos = At(skill.Help == 0 ? OtherSide : CasterSide, place) };
            var defender = new NormalBattleDefender { Defender = target };
            action.Damage.DefenderList.Add(defender);
            // Help comes as an instant action, harm as a change of hit points in the damage list.
            // A dodged blow gets only the mode, and no loss.
            if (skill.Help != 0)
                Add(action, skill.Help, target.WarriorPos).P1 = skill.Help == ClientActionId_AddShield ? ShieldPoints : Healing;
            else if (IsDodged)
                defender.DefendMode = NormalBattleStepDefendMode.NbsdefendModeMiss;
            else
                target.DataChange = new() { HpDelta = Harm };
        }
        Play(action);
    }

    /// <summary>Puts the state on the foe in the middle, or takes it off again.</summary>
    public void ToggleState()
    {
        uint state = States[ChosenState];
        // With no field or no such warrior the comparison with null is false, so the state counts
        // as off.
        bool isOn = _field?.warriors.GetWarrior(OtherSide, FrontMiddle)?.GetCurrentStayBuffs.ContainsKey(state) == true;
        NormalBattleStepWarriorPos foe = At(OtherSide, FrontMiddle);
        var action = new NormalBattleSkillStepAction { InstantActions = new() };
        Add(action, ClientActionId_BuffChange, foe).StateList.Add(new BuffWord(state, isOn ? 0u : 1).Packed);
        if (state == ShieldState)
            Add(action, isOn ? ClientActionId_RemoveShield : ClientActionId_AddShield, foe).P1 = ShieldPoints;
        // Taking this state off also brings the foe back, with 9000 hit points; putting it on adds
        // no such action.
        if (state == SoulState && isOn)
            Add(action, ClientActionId_Respawn, foe).P1 = (int)FullHp;
        Play(action);
    }

    private static NormalBattleStepWarriorPos At(uint side, uint place) => new() { GamerIndex = side, WarriorPos = place };

    /// <summary>
    /// InstantActions must be set before this is called. The effect is returned so that the caller
    /// can fill in P1 or the states.
    /// </summary>
    private static NormalBattleInstantAction Add(
        NormalBattleSkillStepAction action, NormalInstanceActionId kind, NormalBattleStepWarriorPos target)
    {
        var effect = new NormalBattleInstantAction { Id = (uint)kind, TimePoint = (uint)TIME_POINT.SkillSettlementPost };
        effect.TriggerByMainSkill = 1;
        effect.Warriors.Add(target);
        action.InstantActions!.Effects.Add(effect);
        return effect;
    }

    private static IEnumerator LoadBattleAssets()
    {
        foreach (string table in Tables)
            yield return G.ConfDataSystem.LoadConfAsync(table);
        yield return BattlePool.Init();
        yield return FieldPart.LoadSharedAssets();
    }

    private void Play(NormalBattleSkillStepAction action)
    {
        // Ends the former Show wherever it waits, so two never work on the field and the populator
        // at once.
        RoutineProxy.Stop(_showing);
        _showing = RoutineProxy.Start(Show(action));
    }

    private IEnumerator Show(NormalBattleSkillStepAction action)
    {
        // A skill that is cut short leaves its attacker anywhere.
        if (_isPlaying)
            _shownLineUp = null;
        _populator.DisposeContinueBattleRecord();
        yield return SetTheStage();
        // Whoever could not outlive another blow of 1240 is revived first. From 6000, four blows
        // leave 1040, so the fifth cast begins with a respawn.
        foreach (BattleRecordPlayerWarrior warrior in _field!.warriors.ListWarriorCache.Where(warrior => warrior.CurrentHp <= -Harm))
            warrior.Respawn();

        // The line-up outlives a cast, so the former step has to go or it would stay in the record
        // beside the new one.
        _lineUp.StepList.Clear();
        _lineUp.StepList.Add(new NormalBattleStep { Action = action });
        _populator.SetRootObject(Transform);
        yield return _populator.PopulateTimeline(_lineUp);
        yield return Wait.Seconds(LoadSeconds);
        _isPlaying = true;
        _populator.SetCompleteHandler(() => _isPlaying = false);
        ApplySpeed();
        _populator.PlayStart();
    }

    /// <summary>Does nothing while the right warriors stand there.</summary>
    private IEnumerator SetTheStage()
    {
        yield return _loading;
        if (_shownLineUp == (ChosenFigure, FromTheRight, CasterPlace))
            yield break;

        _shownLineUp = (ChosenFigure, FromTheRight, CasterPlace);
        _isPlaying = false;
        _field?.Close();
        Destroy(_field?.sceneObject);
        _field = Part.On<FieldPart>(Copy(FieldTemplate, FieldTemplate.Transform.Parent));
        _field.IsShown = true;
        _field.Open(Backdrop);
        ApplySpeed();
        // AddSide also puts the warriors on _field, so the new field has to be there by now.
        _lineUp = new() { GamerA = AddSide(Formation.OwnSide, Party), GamerB = AddSide(Formation.FoeSide, Foes) };
        yield return Wait.Seconds(EntrySeconds);
    }

    private NormalBattleGamer AddSide(uint side, uint[] heroes)
    {
        var gamer = new NormalBattleGamer { GamerIndex = side, GamerFormation = new() };
        for (uint place = 1; place <= heroes.Length; place++)
        {
            // The chosen figure takes the caster's place, and heroes fill the rest. Places count
            // from 1, the array from 0.
            uint hero = side == CasterSide && place == CasterPlace ? Figures[ChosenFigure] : heroes[place - 1];
            var entry = new NormalBattleGamerFormationWarrior { WarriorId = hero, PosInFormation = place, MaxHp = FullHp };
            // 6000 of 9000, which leaves room for a healing of 640 to show.
            entry.CurrentHp = FullHp * 2 / 3;
            gamer.GamerFormation.WarriorList.Add(entry);
            _field!.AddWarrior(side, entry);
        }
        return gamer;
    }

    /// <summary>
    /// Called for each new field and before each start, as well as on a new choice. Before the
    /// first field stands, only the populator is told.
    /// </summary>
    private void ApplySpeed()
    {
        float speed = BattleDataSystemUtils.GetBattleSpeedByIndex(ChosenSpeed);
        _populator.SetTimeScale(speed);
        _field?.SetTimeScale(speed);
    }

    /// <summary>A skill, and what the made-up record says that it does.</summary>
    [Authored]
    public sealed class Exhibit
    {
        public uint Id;
        public uint[] Targets = [];

        /// <summary>What it does to allies; 0 for a skill that harms foes.</summary>
        public NormalInstanceActionId Help;

        /// <summary>The attacker's position, where that is not the usual one.</summary>
        public uint From;
    }
}
