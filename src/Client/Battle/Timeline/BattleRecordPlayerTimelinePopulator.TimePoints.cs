/*
 * Matches the effects and passive skills that the record lists for an action with time points, and
 * puts an event on the timeline for each match. The time points come either as an array from the
 * battle's flow, through TriggeredSkillActived, or as text in a package, through
 * ProcessTimePointActive; both paths end in InstanceActionControl and PassiveSkillControl. Frames
 * count from the pointer _currentStartAt, so it has to stand at the right start before either is
 * called.
 */
using System.Collections;
using Engine;
using Engine.Sequencing;
using Pbdef;
using Protocol;
using Kind = BattleRecordPlayerTimelineActionId;

// The record says at which time point each side effect and passive skill fires. The plans and packages say at which frame that is.
public sealed partial class BattleRecordPlayerTimelinePopulator
{
    // Who becomes a soul in the current skill, and at which of its frames.
    private RepeatedField<NormalBattleStepWarriorPos>? addedSoulWarriors;
    /// <summary>
    /// Counts from the start of the package, not of the timeline, and means something only while
    /// addedSoulWarriors is set.
    /// </summary>
    private int addedSoulFrame;

    /// <summary>
    /// Parts that are not whole numbers are dropped without an error, so "3,x,7" gives 3 and 7.
    /// </summary>
    private static List<int> GetTimePointsBySkill(string text)
    {
        List<int> timePoints = [];
        foreach (string part in text.Split(','))
        {
            if (int.TryParse(part, out int timePoint))
                timePoints.Add(timePoint);
        }
        return timePoints;
    }

    /// <summary>
    /// The time point has to be one of these three, and a single state word whose buff carries the
    /// Soul state is enough. The buff id is packed into the word, hence the unpacking before the
    /// lookup.
    /// </summary>
    private static bool MakesSouls(NormalBattleInstantAction effect) =>
        (NormalInstanceActionId)effect.Id == NormalInstanceActionId.ClientActionId_BuffChange &&
        (TIME_POINT)effect.TimePoint is TIME_POINT.MainDamageCalcPost or TIME_POINT.SkillBeAttack or TIME_POINT.SkillSettlementPost &&
        effect.StateList.Any(word => IsSoulBuff(BuffConfigManager.Instance.GetBuffConfById(BuffWord.Unpack(word).Id)));

    private static bool IsSoulBuff(BUFF_CONF? buff) => buff?.Effect.Any(halo => halo.StateId == (uint)BATTLE_STATE.Soul) == true;

    /// <summary>For the time points of the battle's own flow and of the plain plans.</summary>
    private void TriggeredSkillActived(int from, int to, NormalBattleSkillStepAction action, TIME_POINT[] timePoints)
    {
        foreach (TIME_POINT timePoint in timePoints)
        {
            // At the same time point, the action's own effects are scheduled before those of its
            // passive skills.
            foreach (NormalBattleInstantAction effect in action.InstantActions.EffectsAt(timePoint))
                InstanceActionControl(from, to, effect);
            foreach (NormalBattlePassiveSkillTriggerItem passive in action.PassiveSkills.Items())
            {
                // A passive skill and the effects inside it carry separate time points. Either can
                // match without the other, so both are tested.
                if (passive.TimePoint == (uint)timePoint)
                    PassiveSkillControl(from, to, passive, _currentStartAt);
                foreach (NormalBattleInstantAction effect in passive.InstantActions.EffectsAt(timePoint))
                    InstanceActionControl(from, to, effect);
            }
        }
    }

    /// <summary>For the time points that an action of a package names.</summary>
    private void ProcessTimePointActive(
        TimelineActionDef definition, BattleRecordPlayerSkillRuntimeItem package, NormalBattleSkillStepAction action)
    {
        if (string.IsNullOrEmpty(definition.ActiveTimePoint))
            return;

        List<int> timePoints = GetTimePointsBySkill(definition.ActiveTimePoint);
        ProcessInstanceActionsByTimePoint(timePoints, action.InstantActions, package, definition);
        foreach (NormalBattlePassiveSkillTriggerItem passive in action.PassiveSkills.Items())
        {
            if (timePoints.Contains((int)passive.TimePoint))
                PassiveSkillControl(definition.StartFrame, definition.EndFrame, passive, _currentStartAt);
            ProcessInstanceActionsByTimePoint(timePoints, passive.InstantActions, package, definition);
        }
    }

    private void ProcessInstanceActionsByTimePoint(
        List<int> timePoints, NormalBattleInstantActionList? list, BattleRecordPlayerSkillRuntimeItem package, TimelineActionDef definition)
    {
        foreach (NormalBattleInstantAction effect in list.AllEffects())
        {
            if (MakesSouls(effect))
            {
                addedSoulFrame = definition.StartFrame;
                addedSoulWarriors = effect.Warriors;
            }

            // Those of the action's start came before the package.
            if (effect.TimePoint == (uint)TIME_POINT.ActionStart || !timePoints.Contains((int)effect.TimePoint))
                continue;

            TriggerSkillParticle(effect, package, definition);
            InstanceActionControl(definition.StartFrame, definition.EndFrame, effect);
        }
    }

    private void TriggerSkillParticle(
        NormalBattleInstantAction effect, BattleRecordPlayerSkillRuntimeItem package, TimelineActionDef definition)
    {
        if (effect.TriggerByMainSkill != 1 || effect.Warriors.Count == 0)
            return;

        foreach (ActiveResConf resource in definition.ActiveResources ?? [])
        {
            if (resource.InstanceId != effect.Id)
                continue;

            // The offset shifts only the start of the particle; its end stays that of the action.
            // A start of 10 and an offset of 5 give 15, to which Schedule then adds the pointer.
            int from = definition.StartFrame + resource.ResourcesStartFrameVelocity;
            Schedule(FBattleEventInstanceActionParticle.Setup(effect.Warriors, package, resource), from, definition.EndFrame);
        }
    }

    /// <summary>
    /// Ids without a case schedule nothing. The cases that use ScheduleAndBook also enter the
    /// effect for the booking of HP.
    /// </summary>
    private void InstanceActionControl(int from, int to, NormalBattleInstantAction effect)
    {
        switch ((NormalInstanceActionId)effect.Id)
        {
            case NormalInstanceActionId.ClientActionId_BuffChange:
                Schedule(FBattleInstantEvent.Setup<FBattleEventBuff>(effect), from, to);
                break;
            case NormalInstanceActionId.ClientActionId_HpDelta or NormalInstanceActionId.ClientActionId_ConsumeHp:
                ScheduleAndBook<FBattleEventHpDelta>(from, to, effect);
                ProcessWarriorMoveReBack(effect);
                ScheduleShieldChange(from, to, effect);
                break;
            case NormalInstanceActionId.ClientActionId_Respawn:
                ScheduleAndBook<FBattleEventRespawn>(from, to, effect);
                break;
            case NormalInstanceActionId.ClientActionId_Vimpire:
                ScheduleAndBook<FBattleEventVimpire>(from, to, effect);
                break;
            case NormalInstanceActionId.ClientActionId_AddShield:
                Schedule(FBattleInstantEvent.Setup<FBattleEventAddShield>(effect), from, to);
                break;
            case NormalInstanceActionId.ClientActionId_RemoveShield:
                Schedule(FBattleInstantEvent.Setup<FBattleEventRemoveShield>(effect), from, to);
                break;
        }
    }

    private void ScheduleAndBook<T>(int from, int to, NormalBattleInstantAction effect) where T : FBattleInstantEvent
    {
        // The note holds a frame of the whole timeline, whereas Schedule adds the pointer itself.
        // With the pointer at 300 and a from of 20, the note says 320, the frame at which the
        // event starts.
        _unbookedEffects.Add((_currentStartAt + from, effect));
        Schedule(FBattleInstantEvent.Setup<T>(effect), from, to);
    }

    private void ScheduleShieldChange(int from, int to, NormalBattleInstantAction effect)
    {
        if (effect.P2 == 0)
            return;

        foreach (NormalBattleStepWarriorPos position in effect.Warriors)
            ProcessControlShieldHp(from, to, position, effect.P2);
    }

    /// <summary>Once in a skill, one of those who take the damage steps before the aided warrior until the last hit is over.</summary>
    private void ProcessWarriorMoveReBack(NormalBattleInstantAction effect)
    {
        if (effect.AidWarrior is null || !aidWarriorProperty.canCheckAidWarrior)
            return;

        // Cleared before the check for warriors, so an effect that names an aided warrior but
        // lists no others still uses up the turn. An effect without an aided warrior leaves it
        // open.
        aidWarriorProperty.canCheckAidWarrior = false;
        if (effect.Warriors.Count == 0)
            return;

        NormalBattleStepWarriorPos mover = effect.Warriors[RandomSource.Shared.Range(0, effect.Warriors.Count)];
        float move = BattleDataSystemUtils.aidWarriorMoveTime;
        // The stay is what remains of the time up to the last hit once the move is taken off. If
        // that hit ends at frame 45, at 30 frames a second and with a move of 0.5 seconds, it is
        // 1.5 - 0.5 = 1 second. When the hits end sooner than the move, it is 0.
        float stay = Math.Max(0, (float)aidWarriorProperty.hpSettleEndFrame / Sequence.FrameRate - move);
        Schedule(FBattleEventWarriorMoveReback.Setup(mover, effect.AidWarrior, moveSeconds: move, staySeconds: stay), 0, 1);
    }

    /// <summary>
    /// The particle check gets the finished frame, startAt plus from, while ScheduleAfter adds
    /// startAt itself and so takes from and to as they are.
    /// </summary>
    private void PassiveSkillControl(int from, int to, NormalBattlePassiveSkillTriggerItem passive, int startAt)
    {
        CheckPassiveSkillParticle(passive, startAt + from);
        ScheduleAfter(startAt, FBattleEventPassiveSkill.Setup(passive), from, to);
    }

    /// <summary>The effects are only for show, so the walk does not wait for their package.</summary>
    private void CheckPassiveSkillParticle(NormalBattlePassiveSkillTriggerItem passive, int frame)
    {
        // Takes the warriors of all effects, whatever their time points; one that several effects
        // name is listed several times.
        RepeatedField<NormalBattleStepWarriorPos> targets = [.. passive.InstantActions.AllEffects().SelectMany(effect => effect.Warriors)];
        if (targets.Count > 0)
            RoutineProxy.Start(WhileCurrent(CheckPassiveSkillRes(passive.SkillId, targets, frame)));
    }

    /// <summary>
    /// The frame is fixed by the caller because the populator may move its pointer while the
    /// package loads. Reading _currentStartAt after the wait could place the particles at a later
    /// skill.
    /// </summary>
    private IEnumerator CheckPassiveSkillRes(uint skillId, RepeatedField<NormalBattleStepWarriorPos> targets, int frame)
    {
        yield return BattleSkillManager.Instance.InitItem(skillId);
        if (SkillPackageCache.PackageIdOf(skillId) is not { } packageId ||
            BattleSkillManager.Instance.GetSkillRunTimeItem(packageId) is not { SkillConf: { } conf } package)
            yield break;

        foreach (TimelineActionDef definition in conf.TimelineActionDefList)
        {
            // One event serves all targets here, while the defend kind below gets an event for
            // each target.
            if (definition.Type == Kind.SpineParticle)
                ScheduleAfter(frame, FBattleEventSpineParticle.Setup(targets, package, definition), definition);
            if (definition.Type != Kind.DefendSpineParticle)
                continue;

            foreach (NormalBattleStepWarriorPos target in targets)
                ScheduleAfter(frame, FBattleEventDefendSpineParticle.Setup(target, null, package, definition), definition);
        }
    }
}
