/*
 * Turns the actions worked out beforehand into timed events on the timeline builder.
 * ParseRecordData waits for the skills and then passes the actions on one by one; each gets the
 * events of its skill's package, or a plain attack if there is no usable one. Frames in a
 * definition count from the start of their action, and _currentStartAt makes them frames of the
 * whole fight. PopulateTimeline sets that counter to 0 beforehand and takes its final value as the
 * length of the fight, so the actions must be laid out in order.
 */
using System.Collections;
using Pbdef;
using Protocol;
using Kind = BattleRecordPlayerTimelineActionId;

// Laying the actions out on the timeline, one after the other.
public sealed partial class LevelFightTimelinePopulator
{
    /// <summary>The frames of the attack that stands in for a package which is missing.</summary>
    private const int SubstituteBlow = 50, SubstituteLength = 60;

    /// <summary>The first frame of the next action.</summary>
    private int _currentStartAt;

    /// <summary>The fight itself is silent.</summary>
    [ForScripts]
    public void ProcessSkilPlayAudio(BattleRecordPlayerSkillRuntimeItem package, TimelineActionDef definition) =>
        AddDuring(FBattleEventPlayAudio.Setup(definition, package), definition);

    /// <summary>Every defender that has no HP left falls, heroes too.</summary>
    [ForScripts]
    public void ProcessWarriorCheckDie(LevelBattleProperty action, TimelineActionDef definition) =>
        action.denfeners.ForEach(defender => AddDuring(FBattleEventWarriorDied.Setup(defender.Place), definition));

    /// <summary>
    /// A change below 0 is damage, so callers negate damageHp, which counts a loss as positive.
    /// </summary>
    private static EventSetup Hit(BattlePlayerWarrior defender, int change, bool changesHp) => FBattleEventWarriorHpDamage.Setup(
        attacker: null, defender.Place, change, DamageTextType.White, NormalBattleStepAttackMode.NbsattkModeNormal,
        isSeries: false, frame: 0, changesHp);

    private IEnumerator ParseRecordData(List<LevelBattleProperty> actions)
    {
        // This has to end before the loop, which looks the packages up without waiting for them.
        yield return BattleSkillManager.Instance.InitSkills(actions);
        foreach (LevelBattleProperty action in actions.TakeWhile(_ => !isDisposed))
        {
            ProcessSimpleStep(action);
            // Spreads the work over several frames. TakeWhile checks isDisposed again before each
            // action, so a disposal in between ends the loop.
            yield return null;
        }
    }

    private void ProcessSimpleStep(LevelBattleProperty action)
    {
        // A skill with no package, or with package 0, adds neither events nor frames, so the next
        // action takes over its start.
        if (SkillPackageCache.PackageIdOf(action.skillId) is not ({ } packageId and not 0))
            return;

        if (BattleSkillManager.Instance.GetLevelSkillRuneTimeItem(packageId) is { SkillConf: { Length: > 0 } model } package)
        {
            Link(action, package, model.TimelineActionDefList);
            _currentStartAt += model.Length;
        }
        else
        {
            PlaceSubstitute(action);
            // If a package of 90 frames is followed by a substitute, they begin at 0 and 90, and
            // the action after them at 150.
            _currentStartAt += SubstituteLength;
        }
    }

    private void PlaceSubstitute(LevelBattleProperty action)
    {
        var swing = new TimelineActionDef { EndFrame = SubstituteBlow, PlayAniName = RoleActionAniNames.ATTACK };
        AddDuring(FBattleEventPlaySpineAnimation.Setup(action.attacker.Place, swing, loops: false), swing);
        foreach (BattlePlayerWarrior defender in action.denfeners)
        {
            bool isMonster = defender.gameIndex == Formation.FoeSide;
            // The hits begin at frame 50, where the swing ends. Abs keeps the change from rising
            // above 0: a damageHp of 20 gives -20.
            AddTimeline(Hit(defender, -Math.Abs(defender.damageHp), changesHp: isMonster), SubstituteBlow, SubstituteLength);
        }
    }

    private void Link(LevelBattleProperty action, BattleRecordPlayerSkillRuntimeItem package, List<TimelineActionDef> definitions)
    {
        NormalBattleStepWarriorPos attacker = action.attacker.Place;
        var attackerData = new NormalBattleStepWarriorData { WarriorPos = attacker };
        RepeatedField<NormalBattleDefender> targets =
            [.. action.denfeners.Select(defender => new NormalBattleDefender { Defender = new() { WarriorPos = defender.Place } })];

        foreach (TimelineActionDef definition in definitions)
        {
            // They share one record, so each is scheduled before the next is made.
            IEnumerable<EventSetup> setups = definition.Type switch
            {
                Kind.PlaySpineAnimation => [FBattleEventPlaySpineAnimation.Setup(attacker, definition, definition.IsLoop)],
                Kind.SpineParticle => [FBattleEventSpineParticle.Setup(attackerData, targets, package, definition)],
                Kind.MoveToOrBack => [FBattleEventWarriorMoveToOrBack.Setup(attacker, targets, definition)],
                Kind.DisableByTime => [FBattleEventDisableByTime.Setup(attacker, definition)],
                Kind.ChangeDir => [FBattleEventChangeDir.Setup(attacker)],
                Kind.DefenderDefend => targets.Positions()
                    .Select(target => FBattleEventWarriorDefend.Setup(target, attacker, package, definition, standsStill: false)),
                Kind.DefendSpineParticle => targets.Positions()
                    .Select(target => FBattleEventDefendSpineParticle.Setup(target, attackerData, package, definition)),
                _ => [],
            };
            // The Select queries are lazy, so each Setup runs only after the event before it has
            // been added. Collecting them in a list first would break that order.
            foreach (EventSetup setup in setups)
                AddDuring(setup, definition);
        }
        // The switch yields nothing for settlements. They are gathered here because a share
        // depends on how many there are.
        Settle(action, definitions.FindAll(definition => definition.Type == Kind.HpSettlement));
    }

    /// <summary>The settlements show equal shares of the damage. Only monsters fall.</summary>
    private void Settle(LevelBattleProperty action, List<TimelineActionDef> settlements)
    {
        foreach ((int index, TimelineActionDef settlement) in settlements.Index())
        {
            foreach (BattlePlayerWarrior defender in action.denfeners)
            {
                int share = BattleDataSystemUtils.GetSettleTargetByIndex(settlement, -defender.damageHp, index, settlements.Count);
                AddDuring(Hit(defender, share, changesHp: true), settlement);
                // The fall waits for the last settlement in list order, one frame after its start:
                // at 41 if it starts at 40. HP may be below 0 by then, as 30 less 45 leaves -15,
                // hence the test for less than 1.
                if (index == settlements.Count - 1 && defender is { gameIndex: Formation.FoeSide, hp: < 1 })
                    AddTimeline(FBattleEventWarriorDied.Setup(defender.Place), settlement.StartFrame + 1, settlement.EndFrame);
            }
        }
    }

    private void AddDuring(EventSetup setup, TimelineActionDef definition) =>
        AddTimeline(setup, definition.StartFrame, definition.EndFrame);

    /// <summary>
    /// With _currentStartAt at 150, an event for frames 10 to 30 of its action runs from 160 to
    /// 180.
    /// </summary>
    private void AddTimeline(EventSetup setup, int start, int end) =>
        _timelineBuilder.AddAction(setup.EventType, setup.InLevelFight().Parameters, _currentStartAt + start, _currentStartAt + end);
}
