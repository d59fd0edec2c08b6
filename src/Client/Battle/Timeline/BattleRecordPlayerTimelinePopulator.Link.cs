/*
 * Builds the timeline of a skill that has a loaded package, for an action as well as for a
 * counter-attack. Link schedules what precedes the skill, moving the start on after each part, and
 * then hands the package's timeline actions to ScheduleAction. Hits are only gathered in
 * LinkedSkill and settled together at the end, as each share depends on how many hits there are.
 * ProcessCounterAttack comes last and may call Link again for those who strike back. The aid
 * description, the effects set aside and the added souls are shared between these calls, so the
 * order of the steps matters.
 */
using System.Collections;
using Pbdef;
using Protocol;
using Kind = BattleRecordPlayerTimelineActionId;

// Turns the actions of a skill package into events for the warriors of one action of the record.
public sealed partial class BattleRecordPlayerTimelinePopulator
{
    /// <summary>
    /// The start moves on by this much once the banner is scheduled, so the skill begins 5 frames
    /// into a banner that lasts 70.
    /// </summary>
    private const int BannerLead = 5;
    private const int BannerFrames = 70;
    private const int SkeletonEffectEndFrame = 60;
    private const int CombineSignalFrames = 10;
    private const int CombineBombFrames = 30;
    private const int CombineNameFrames = 178;

    /// <summary>
    /// One object serves all packages: Link describes it before scheduling a skill and resets it
    /// afterwards, so its numbers hold only in between.
    /// </summary>
    private readonly AidWarriorProperty aidWarriorProperty = new();

    private static bool CheckAidWarrior(NormalBattleSkillStepAction action) =>
        action.InstantActions.AllEffects().Any(effect => effect.AidWarrior is not null);

    /// <summary>One use of a package, and then the counter-attacks upon it.</summary>
    private IEnumerator Link(BattleRecordPlayerSkillRuntimeItem package, NormalBattleSkillStepAction action, bool isCountAttack)
    {
        if (package.SkillConf is not { } conf || action.Attacker?.WarriorPos is not { } attacker)
            yield break;

        // A counter-attack already carries the effects that were set aside for it, and they are
        // still marked. Setting them aside again would take them out of its own action before they
        // are scheduled.
        if (!isCountAttack)
        {
            SetCounterEffectsAside(action);
            ProcessWarriorShowSkillName(attacker, action.SkillId);
        }

        aidWarriorProperty.Describe(conf, CheckAidWarrior(action));
        TriggeredSkillActived(0, OpeningFrames, action, ActionTimePoints);
        Advance(OpeningFrames);
        ProcessWarriorShowCombineTittle(attacker);

        // CheckDiedAfterSettleHp spares a warrior who is among these souls. Souls left from an
        // earlier skill could keep a defender from dying in this one.
        addedSoulWarriors = null;
        var skill = new LinkedSkill(package, action, attacker);
        foreach (TimelineActionDef definition in conf.TimelineActionDefList)
            ScheduleAction(skill, definition);
        // Must follow the whole loop: turns, equal shares and the rest for the last hit can be
        // worked out only when all hits are known.
        SettleHits(skill.Hits, action);
        // Comes before the counter-attacks, since one without a package describes nothing and
        // would otherwise find the numbers of this skill.
        aidWarriorProperty.Reset();

        // The start has to pass the skill before the counter-attacks are scheduled from it. A
        // counter-attack also comes through here, but CounterAttackOf gives its target no counter
        // of its own, so the chain ends there.
        yield return IncreaseStartPointer(conf.Length);
        yield return ProcessCounterAttack(action);
    }

    /// <summary>
    /// Moves the effects marked for counter-attacks out of the action itself, so that they do not
    /// play with the attack. CounterAttackOf later adds them to the action that it makes.
    /// </summary>
    private void SetCounterEffectsAside(NormalBattleSkillStepAction action)
    {
        RepeatedField<NormalBattleInstantAction> effects = action.InstantActions?.Effects ?? [];
        // Runs backwards because RemoveAt shifts what follows. The effects are therefore collected
        // in reverse: of A, B and C with A and C marked, the list receives C, then A, and B stays.
        for (int i = effects.Count - 1; i >= 0; i--)
        {
            if (effects[i].IsCounterAttack != 1)
                continue;

            countAttackInstantActions.Add(effects[i]);
            effects.RemoveAt(i);
        }
    }

    /// <summary>A hero's plain attack has no banner.</summary>
    private void ProcessWarriorShowSkillName(NormalBattleStepWarriorPos attacker, uint skillId)
    {
        // Without a banner the start is not moved either, so the skill begins 5 frames earlier
        // than one with a banner.
        if (FBattleEvent.WarriorAt(attacker)?.HeroConfig is not { } hero || skillId == hero.NormalSkillId)
            return;

        // When the sides were swapped, the first gamer of the record has the index 2.
        uint sideOfFirst = _recordData?.GamerA?.GamerIndex is { } index and not 0 ? index : 1;
        NormalBattleGamer? gamer = attacker.GamerIndex == sideOfFirst ? _recordData?.GamerA : _recordData?.GamerB;
        NormalBattleGamerFormationWarrior? listed =
            gamer?.GamerFormation?.WarriorList.FirstOrDefault(warrior => warrior.PosInFormation == attacker.WarriorPos);
        // An attacker who is not in the formation list has no icon, and the event below gets side
        // 0 instead of a gamer's index.
        string? icon = listed is null ? null : HeroConfigManager.Instance.GetIconRes(listed.WarriorId, listed.WarriorStar);

        Schedule(FBattleEventShowSkillName.Setup(attacker, skillId, icon, side: listed is null ? 0 : attacker.GamerIndex), 0, BannerFrames);
        Advance(BannerLead);
    }

    /// <summary>
    /// For a combined attacker the skill waits 30 + 178 = 208 frames: the bomb effect is signalled
    /// at 0 and the name at 30. Any other position returns at once and costs no time.
    /// </summary>
    private void ProcessWarriorShowCombineTittle(NormalBattleStepWarriorPos attacker)
    {
        if (attacker.WarriorPos is < FBattleEvent.FirstCombinedPosition or > FBattleEvent.LastCombinedPosition)
            return;

        Schedule(FBattleEventCombinePlayBombEffect.Setup(attacker), 0, CombineSignalFrames);
        Advance(CombineBombFrames);
        Schedule(FBattleEventShowCombineName.Setup(attacker), 0, CombineSignalFrames);
        Advance(CombineNameFrames);
    }

    /// <summary>
    /// A kind that is not listed, or whose condition fails, schedules nothing and raises no error.
    /// Most events take both frames from the definition.
    /// </summary>
    private void ScheduleAction(LinkedSkill skill, TimelineActionDef definition)
    {
        NormalBattleSkillStepAction action = skill.Action;
        RepeatedField<NormalBattleDefender>? defenders = action.Damage?.DefenderList;
        switch (definition.Type)
        {
            case Kind.PlaySpineAnimation:
                ProcessWarriorPlaySpineAnimation(definition.StartFrame, definition.EndFrame, definition, action);
                break;
            case Kind.LayeredSpineAnimation:
                ProcessLayeredSpineAnimation(action, definition);
                break;
            case Kind.MoveToOrBack when defenders is { Count: > 0 }:
                Schedule(FBattleEventWarriorMoveToOrBack.Setup(skill.Attacker, defenders, definition), definition);
                break;
            case Kind.ChangeDir:
                Schedule(FBattleEventChangeDir.Setup(skill.Attacker), definition);
                break;
            case Kind.DisableByTime:
                Schedule(FBattleEventDisableByTime.Setup(skill.Attacker, definition), definition);
                break;
            case Kind.ChangeParent:
                Schedule(FBattleEventChangeParent.Setup(definition, skill.WarriorsMovedBy(definition)), definition);
                break;
            case Kind.TogetherOrReset:
                Schedule(FBattleEventTargetTogetherOrReset.Setup(definition, FBattleEvent.WarriorsAt(defenders.Positions())), definition);
                break;
            case Kind.DefenderDefend:
                ProcessWarriorDefend(skill, definition);
                break;
            case Kind.DefendSpineParticle:
                ProcessWarriorSingleDefendParticle(skill, definition);
                break;
            // Only the start comes from the definition. The end is fixed at frame 60, whatever end
            // the definition gives.
            case Kind.SpineParticle when defenders is not null:
                EventSetup effect = FBattleEventSpineParticle.Setup(action.Attacker, defenders, skill.Package, definition);
                Schedule(effect, definition.StartFrame, SkeletonEffectEndFrame);
                break;
            // Nothing is scheduled yet; SettleHits does that once the loop in Link has gathered
            // all hits.
            case Kind.HpSettlement:
                skill.AddHit(definition, _currentStartAt);
                break;
            case Kind.SkillActiveTimePoint:
                ProcessTimePointActive(definition, skill.Package, action);
                break;
            case Kind.BlackMask:
                Schedule(FBattleEventScreenBlackMask.Setup(action, definition), definition);
                break;
            case Kind.ScreenShake:
                Schedule(FBattleEventScreenShake.Setup(skill.Attacker, definition), definition);
                break;
            case Kind.CameraMoveAndDepth:
                Schedule(FBattleEventCameraMoveAndDepth.Setup(definition), definition);
                break;
            // The setting is read while the timeline is being built, so with the sound off no
            // audio event exists at all.
            case Kind.PlayAudio when !Settings.soundOff:
                Schedule(FBattleEventPlayAudio.Setup(definition, skill.Package), definition);
                break;
        }
    }

    /// <param name="definition">Null for the attack of the plain plans.</param>
    private void ProcessWarriorPlaySpineAnimation(int from, int to, TimelineActionDef? definition, NormalBattleSkillStepAction action)
    {
        if (action.Attacker?.WarriorPos is { } attacker)
            Schedule(FBattleEventPlaySpineAnimation.Setup(attacker, definition, loops: definition?.IsLoop ?? false), from, to);
    }

    /// <summary>This kind of action shows nothing.</summary>
    [ForScripts]
    private void ProcessLayeredSpineAnimation(NormalBattleSkillStepAction action, TimelineActionDef definition)
    {
    }

    /// <summary>
    /// Either all defenders react at once, or each such action takes the next in turn from the
    /// skill. A dodge adds its own animation in both cases.
    /// </summary>
    private void ProcessWarriorDefend(LinkedSkill skill, TimelineActionDef definition)
    {
        bool inTurn = definition.DefendIsStepType;
        foreach (NormalBattleDefender defender in inTurn ? skill.NextToDefend() : skill.Action.Defenders())
        {
            if (defender.Defender?.WarriorPos is not { } position || (inTurn && FBattleEvent.WarriorAt(position) is null))
                continue;

            bool dodges = defender.HasDodged();
            // In turn, a defender who dodges gets the defend event with standsStill set, and one
            // who neither dodges nor has a change gets none. When all react together, each one
            // with a position gets the event, and nobody stands still.
            bool standsStill = inTurn && dodges;
            if (!inTurn || dodges || defender.Defender.DataChange is not null)
                Schedule(FBattleEventWarriorDefend.Setup(position, skill.Attacker, skill.Package, definition, standsStill), definition);
            if (dodges)
                Schedule(FBattleEventDamageModeAnimation.Setup(position, defender.DefendMode), definition);
        }
    }

    /// <summary>
    /// Turns are taken from NextToGetEffect here, not from NextToDefend, which picks the defenders
    /// for the defend events.
    /// </summary>
    private void ProcessWarriorSingleDefendParticle(LinkedSkill skill, TimelineActionDef definition)
    {
        bool inTurn = definition.SingleDefendSpineParticleIsStepType;
        foreach (NormalBattleStepWarriorPos position in (inTurn ? skill.NextToGetEffect() : skill.Action.Defenders()).Positions())
            Schedule(FBattleEventDefendSpineParticle.Setup(position, skill.Action.Attacker, skill.Package, definition), definition);
    }

    /// <summary>What a warrior who steps in for another must know of the skill. Frames count from its start.</summary>
    public sealed class AidWarriorProperty
    {
        /// <summary>Somebody is aided in this skill, and the move has not been scheduled.</summary>
        public bool canCheckAidWarrior;
        public int skillLength;
        public int attackStartFrame;
        public int firstDefendStartFrame;
        public int hpSettleEndFrame;

        public void Reset() => Describe(null, isAided: false);

        /// <summary>
        /// With null, every number becomes 0 and nobody counts as aided; that is how Reset works.
        /// </summary>
        internal void Describe(BattleRecordPlayerSkillConf? skill, bool isAided)
        {
            List<TimelineActionDef> actions = skill?.TimelineActionDefList ?? [];
            canCheckAidWarrior = isAided;
            skillLength = skill?.Length ?? 0;
            // Find takes the first match in list order, not the earliest frame: with attacks
            // listed at 40 and then 25, this is 40. A 0 can mean a start at 0 or no such action.
            attackStartFrame = actions.Find(action => action.Type == Kind.PlaySpineAnimation)?.StartFrame ?? 0;
            firstDefendStartFrame = actions.Find(action => action.Type == Kind.DefenderDefend)?.StartFrame ?? 0;
            // The cast to a nullable number makes Max return null for a package without hits,
            // where it would otherwise throw.
            hpSettleEndFrame = actions.Where(action => action.Type == Kind.HpSettlement).Max(action => (int?)action.EndFrame) ?? 0;
        }
    }
}
