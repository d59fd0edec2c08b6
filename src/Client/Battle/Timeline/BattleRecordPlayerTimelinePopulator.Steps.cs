/*
 * Walks the recorded battle in order and lays its events one after another on the timeline.
 * ParseRecordData schedules the start of the battle, then opens a round whenever its number
 * changes and passes each action on. An action with a package goes to Link; the others get a plain
 * plan with fixed frames. ProcessCounterAttack, called by both ways of attacking, builds an action
 * for each defender who strikes back. All of them schedule from a shared start and then move it
 * on, so the calls must keep the order in which things are to be seen.
 */
using System.Collections;
using Pbdef;
using Protocol;

// The walk over rounds, steps and counter-attacks, and the plain plans for an action that has no package.
public sealed partial class BattleRecordPlayerTimelinePopulator
{
    /// <summary>What the start of the battle, of a round and of an action each take.</summary>
    private const int OpeningFrames = 10;

    private const int StepEndFrames = 15;
    private const int PlainSwingFrames = 50;
    private const int PlainAttackFrames = 60;
    /// <summary>
    /// Also how far the start moves after an action without an attacker, whose own events end by
    /// frame 3.
    /// </summary>
    private const int DeathCheckFrames = 5;

    private static readonly TIME_POINT[] RoundTimePoints = [TIME_POINT.RoundStart];
    private static readonly TIME_POINT[] ActionTimePoints = [TIME_POINT.ActionStart];

    /// <summary>
    /// A plain plan has no package to say when each time point comes, so these are all triggered
    /// together. ActionStart is among them because only Link triggers it separately.
    /// </summary>
    private static readonly TIME_POINT[] DefaultTimePoints =
    [
        TIME_POINT.ActionStart, TIME_POINT.SkillTrigger, TIME_POINT.SkillAttack, TIME_POINT.SkillSettlementPre,
        TIME_POINT.MainDamageCalcPost, TIME_POINT.SkillBeAttack, TIME_POINT.MainDamageCalcPre,
    ];

    // Before the hit, a revival or a soul buff would come to somebody who still stands.
    private static readonly TIME_POINT[] TimePointsAfterHit = [TIME_POINT.SkillSettlementPost, TIME_POINT.AnyDamage];

    // The effects that the current action has handed on to its counter-attacks.
    private readonly List<NormalBattleInstantAction> countAttackInstantActions = [];
    private uint currentRound;

    /// <summary>The loaded package of a skill, if it has something to show.</summary>
    private static BattleRecordPlayerSkillRuntimeItem? PackageOf(uint skillId) =>
        SkillPackageCache.PackageIdOf(skillId) is { } id and not 0 &&
        BattleSkillManager.Instance.GetSkillRunTimeItem(id) is { SkillConf.Length: > 0 } package ? package : null;

    private IEnumerator ParseRecordData(int targetRound)
    {
        ScheduleBattleStart();
        Advance(OpeningFrames);
        foreach ((int index, NormalBattleStep step) in (_recordData?.StepList ?? []).Index())
        {
            // Stands before the check for an action, so that a step without one still passes on
            // its combined attack data.
            ProcessCombineAttackRuntimeData(step.CombinedAttackData);
            if (step.Action is not { } action)
                continue;

            // The round is opened by its first step that has an action, as the effects of the
            // round's start are looked up in that action.
            if (step.Round != currentRound)
                BeginRound(step.Round, action);
            yield return ProcessNormalBattleSkillStepAction(action, index);

            // The action has already moved the start, so these frames count from its end. The
            // start is not moved again, and the next step overlaps this event.
            if (action.Attacker?.WarriorPos is { } attacker)
                Schedule(FBattleEventStepEnd.Setup(attacker), 1, StepEndFrames);
            lastStepIndex = index;
        }
    }

    /// <summary>
    /// Everything here shares the first 10 frames; ParseRecordData moves the start only afterwards.
    /// </summary>
    private void ScheduleBattleStart()
    {
        ProcessStartInstanlActionEffects(_recordData?.PreStartActions);
        foreach ((int index, NormalBattlePassiveSkillTriggerItem passive) in (_recordData?.PreStartPassiveSkills).Items().Index())
        {
            if (passive.TimePoint == (uint)TIME_POINT.BattleStart)
                PassiveSkillControl(index, OpeningFrames, passive, _currentStartAt);
            // Outside the condition on purpose: each effect is checked for its own time point,
            // whatever the passive skill's is.
            ProcessStartInstanlActionEffects(passive.InstantActions);
        }
    }

    private void ProcessStartInstanlActionEffects(NormalBattleInstantActionList? list)
    {
        if (list is null)
            return;

        ScheduleAFrameApart(list.Effects);
        foreach (NormalBattleInstantActionGroup group in list.GroupEffects)
            ScheduleAFrameApart(group.Effects);
    }

    /// <summary>
    /// The index serves as the first frame and also counts the effects that are passed over: with
    /// only 0 and 2 due at the battle's start, they begin at frames 0 and 2. Each list begins again
    /// at 0.
    /// </summary>
    private void ScheduleAFrameApart(RepeatedField<NormalBattleInstantAction> effects)
    {
        foreach ((int index, NormalBattleInstantAction effect) in effects.Index())
        {
            if (effect.TimePoint == (uint)TIME_POINT.BattleStart)
                InstanceActionControl(index, OpeningFrames, effect);
        }
    }

    private void ProcessCombineAttackRuntimeData(RepeatedField<NormalBattleCombinedAttackRuntimeData> sides)
    {
        if (sides.Count > 0)
            Schedule(FBattleEventCombineDataChange.Setup(sides), 0, 1);
    }

    private void BeginRound(uint round, NormalBattleSkillStepAction action)
    {
        currentRound = round;
        Schedule(FBattleEventRound.Setup((int)round, announce: _listenRoundChange), 0, 1);
        TriggeredSkillActived(0, OpeningFrames, action, RoundTimePoints);
        Advance(OpeningFrames);
    }

    /// <summary>
    /// Chooses the plan: no attacker or skill 0 gives effects only, no package gives the plain
    /// attack, and a package goes to Link if the attacker has a position. Additional hits then run
    /// through here as full actions.
    /// </summary>
    private IEnumerator ProcessNormalBattleSkillStepAction(NormalBattleSkillStepAction action, int stepIndex)
    {
        // Effects set aside for the counter-attacks of an earlier action, or of an earlier
        // additional hit, must not reach those of this one.
        countAttackInstantActions.Clear();
        if (action.Attacker is null || action.SkillId == 0)
        {
            ProcessDefaultWithoutAttacker(action);
            yield break;
        }

        // Has to finish before PackageOf, which only finds packages that are loaded and longer
        // than 0 frames.
        yield return BattleSkillManager.Instance.InitRecordSkills(action);
        BattleRecordPlayerSkillRuntimeItem? package = PackageOf(action.SkillId);
        if (package is not null)
        {
            currentSkillLength = package.SkillConf!.Length;
            currentTotalBattleRecordLength += currentSkillLength;
        }

        if (package is null)
            yield return ProcessDefaultSkill(action);
        else if (action.Attacker.WarriorPos is not null)
            yield return Link(package, action, isCountAttack: false);
        else
            ProcessDefaultWithoutAttacker(action);

        foreach (NormalBattleSkillStepAction hit in action.AdditionalHitActions)
            yield return ProcessNormalBattleSkillStepAction(hit, stepIndex);
    }

    /// <summary>
    /// No effects are set aside on this path, so those marked for counter-attacks stay with the
    /// action, and plain or packaged counters get none.
    /// </summary>
    private IEnumerator ProcessDefaultSkill(NormalBattleSkillStepAction action)
    {
        SchedulePlainAttack(action, hitFrame: PlainAttackFrames);
        yield return ProcessCounterAttack(action);
    }

    /// <summary>
    /// A counter-attack lands at frame 50, with the end of the swing, instead of at 60. It needs no
    /// search for further counters, as its target has none.
    /// </summary>
    private void ProcessDefaultSkillStraight(NormalBattleSkillStepAction counter) =>
        SchedulePlainAttack(counter, hitFrame: PlainSwingFrames);

    /// <summary>
    /// Effects come first, then the hit, then what follows it, and last the check for deaths, which
    /// needs the HP settled. The start moves by 60 while that check runs from 60 to 65, so it
    /// reaches into what comes next.
    /// </summary>
    private void SchedulePlainAttack(NormalBattleSkillStepAction action, int hitFrame)
    {
        ProcessWarriorPlaySpineAnimation(0, PlainSwingFrames, null, action);
        TriggeredSkillActived(PlainSwingFrames, PlainAttackFrames, action, DefaultTimePoints);
        ProcessWarriorHpSettlement(hitFrame, action);
        TriggeredSkillActived(PlainAttackFrames, PlainAttackFrames, action, TimePointsAfterHit);
        ProcessWarriorCheckDie(PlainAttackFrames, PlainAttackFrames + DeathCheckFrames, action);
        Advance(PlainAttackFrames);
    }

    /// <summary>
    /// Settles no HP of the defenders: it only triggers the effects and then, from frame 2 to 3,
    /// lets the events look for deaths.
    /// </summary>
    private void ProcessDefaultWithoutAttacker(NormalBattleSkillStepAction action)
    {
        const int EffectFrames = 2;
        TriggeredSkillActived(0, EffectFrames, action, DefaultTimePoints);
        TriggeredSkillActived(0, EffectFrames, action, TimePointsAfterHit);
        ProcessWarriorCheckDie(EffectFrames, EffectFrames + 1, action);
        Advance(DeathCheckFrames);
    }

    /// <summary>Each defender that strikes back gets an action of its own, with the attacker as its only defender.</summary>
    private IEnumerator ProcessCounterAttack(NormalBattleSkillStepAction action)
    {
        foreach (NormalBattleDefender defender in action.Defenders())
        {
            // A defender without counter data, or whose warrior is not found, is passed over and
            // takes no time.
            if (defender.CounterAttk is not { CounterAttkData: { } change } strike ||
                FBattleEvent.WarriorAt(defender.Defender?.WarriorPos) is null)
                continue;

            // Loads the skill of the counter-attack first; otherwise PackageOf could miss it and
            // the plain plan would be used.
            yield return BattleSkillManager.Instance.InitItem(strike.SkillId);
            NormalBattleSkillStepAction counter = CounterAttackOf(defender, action.Attacker, change);
            if (PackageOf(strike.SkillId) is not { } package)
            {
                ProcessDefaultSkillStraight(counter);
                continue;
            }

            currentSkillLength = package.SkillConf!.Length;
            yield return Link(package, counter, isCountAttack: true);
        }
    }

    /// <summary>
    /// Swaps the roles: the defender becomes the attacker, and the former attacker the only target,
    /// with the change that the counter causes.
    /// </summary>
    private NormalBattleSkillStepAction CounterAttackOf(
        NormalBattleDefender defender, NormalBattleStepWarriorData? struck, NormalBattleStepWarriorDataChange change)
    {
        // SkillId stays unset, so this action must go straight to Link or the plain plan.
        // ProcessNormalBattleSkillStepAction would take the 0 for an action without an attacker.
        var counter = new NormalBattleSkillStepAction { Attacker = defender.Defender, Damage = new(), InstantActions = new() };
        var target = new NormalBattleStepWarriorData { WarriorPos = struck?.WarriorPos, DataChange = change };
        counter.Damage.DefenderList.Add(new NormalBattleDefender { Defender = target });
        counter.InstantActions.Effects.AddRange(countAttackInstantActions);
        return counter;
    }
}
