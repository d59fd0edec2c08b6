/*
 * Plays the skeletal effect of a skill for a normal attacker, a combined attack or a passive
 * skill. The two Setup overloads put different list types into the same slot, and ReadParam's
 * casts show which of them was used. HandleTrigger chooses the path from that and from the
 * attacker's position, and all three paths end in Play. Play finds the spot in a boss layer, at
 * the attacker or at the target, then settles size, soul look and sibling order.
 */
using System.Numerics;
using Engine.Scene;
using glib;
using Pbdef;
using Protocol;
using Context = BattleRecordPlayerTimelineContext;

/// <summary>The skeletal effect of a skill: at the attacker, at its targets, or in a layer of the boss.</summary>
public sealed class FBattleEventSpineParticle : FBattleEffectEvent
{
    /// <summary>The flare before a great skill, which all packages share.</summary>
    internal const string SharedFlare = "skill_2_baoqi";

    /// <summary>The position whose scale a passive skill's effect has.</summary>
    private const uint PassivePosition = 6;

    private NormalBattleStepWarriorData? attackerData;
    private RepeatedField<NormalBattleDefender>? defenders;
    /// <summary>
    /// Read from the same slot as defenders. The element types differ, so at most one of the two
    /// lists is set, and a null defenders list marks a passive skill.
    /// </summary>
    private RepeatedField<NormalBattleStepWarriorPos>? stepDefenders;
    private TimelineActionDef? actionDef;

    public static EventSetup Setup(
        NormalBattleStepWarriorData? attacker, RepeatedField<NormalBattleDefender> defenders,
        BattleRecordPlayerSkillRuntimeItem package, TimelineActionDef definition)
    {
        var setup = EventSetup.For<FBattleEventSpineParticle>(out ParamDataBusFull slots);
        slots.ExtendedData0 = attacker;
        slots.ExtendedData1 = defenders;
        slots.ExtendedData2 = package;
        slots.ExtendedData3 = definition;
        return setup;
    }

    /// <summary>For a passive skill, which has no attacker.</summary>
    public static EventSetup Setup(
        RepeatedField<NormalBattleStepWarriorPos> targets, BattleRecordPlayerSkillRuntimeItem package, TimelineActionDef definition)
    {
        // Slot 0 is left unset, so attackerData reads as null.
        var setup = EventSetup.For<FBattleEventSpineParticle>(out ParamDataBusFull slots);
        slots.ExtendedData1 = targets;
        slots.ExtendedData2 = package;
        slots.ExtendedData3 = definition;
        return setup;
    }

    public override void HandleTrigger(float seconds)
    {
        // Without a definition the target falls back to 0, which has no effect because Play then
        // returns at once.
        var target = (EnumTarget)(actionDef?.SpineParticleStartTarget ?? 0);
        // The passive case must be tested first, as it has no attacker data. After it, position
        // 1000 is a combined attack and position 6 a normal one; a missing position compares as
        // false, takes the normal path and shows nothing there.
        if (defenders is null)
            ProcessPassiveSpineParticle(target);
        else if (attackerData?.WarriorPos?.WarriorPos >= FirstCombinedPosition)
            ProcessCombineSpineParticle(target);
        else
            ProcessNormalSpineParticle(target);
    }

    public void ProcessCombineSpineParticle(EnumTarget target)
    {
        // A combined attack has no warrior, so null is passed as the attacker. Play then finds the
        // place through the target lookup, even for EnumTarget.Attacker.
        if (attackerData?.WarriorPos is { GamerIndex: var side })
            Play(target, null, AttackDirection(side), ScaleAt(side));
    }

    /// <summary>Also disposes the package, which may belong to nobody else.</summary>
    public override void Dispose()
    {
        _runTimeItem?.Dispose();
        base.Dispose();
    }

    protected override void ReadParam(ParamDataBusFull slots)
    {
        attackerData = slots.ExtendedData0 as NormalBattleStepWarriorData;
        defenders = slots.ExtendedData1 as RepeatedField<NormalBattleDefender>;
        stepDefenders = slots.ExtendedData1 as RepeatedField<NormalBattleStepWarriorPos>;
        actionDef = slots.ExtendedData3 as TimelineActionDef;
        // The shared flare comes from a global template, so neither the package slot nor Res is
        // read for it.
        if (actionDef?.SpineParticleName == SharedFlare)
            template = Global.assets.bundleSkillBaoQiAssetTemplate;
        else
            RequestTemplate(slots.ExtendedData2, actionDef?.Res);
    }

    private void ProcessNormalSpineParticle(EnumTarget target)
    {
        if (attackerData?.WarriorPos is { GamerIndex: var side } position && WarriorAt(position) is { } attacker)
            Play(target, attacker, AttackDirection(side), ScaleAt(side));
    }

    private void ProcessPassiveSpineParticle(EnumTarget target)
    {
        // With no attacker to take a side from, the direction is fixed at 1 and the scale comes
        // from PassivePosition. Nothing plays if the slot held neither kind of list.
        if (stepDefenders is not null)
            Play(target, null, 1, ScaleAt(PassivePosition));
    }

    private void Play(EnumTarget target, BattleRecordPlayerWarrior? attacker, int direction, float scale)
    {
        if (actionDef is not { } definition || Effect is not { } effect)
            return;

        Vector2 offset = EffectSpot.Facing(definition.SpineParticleStartVelocity, direction);
        // The boss layer takes precedence over the attacker and the target.
        bool inBossLayer = definition.SpineParticleAllUITop;
        bool atAttacker = !inBossLayer && attacker is not null && target == EnumTarget.Attacker;
        EffectSpot? spot =
            inBossLayer ? SpotInBossLayer(definition, attacker, offset) :
            atAttacker ? SpotAtAttacker(definition, attacker!, Context.AllHeroDownParent?.Transform, offset) :
            SpotAtTarget(definition, target, attacker, offset);
        if (spot is null)
            return;

        // SpineParticleIsNormalSize counts only in the boss layer, where it replaces the battle
        // scale with 1.
        bool hasOwnSize = inBossLayer && definition.SpineParticleIsNormalSize;
        // The soul look is dropped only in the upper boss layer at battle scale. For a soul
        // attacker, AllUITop alone gives isSoul false; adding OnHeroDown or IsNormalSize gives
        // true again.
        bool keepsColors = inBossLayer && !definition.SpineParticleOnHeroDown && !hasOwnSize;
        bool isSoul = IsSoul(attacker) && !keepsColors;
        SceneObject copy = effect.ShowSkeleton(spot.Value, hasOwnSize ? 1 : scale, definition.SpineParticleName, direction, isSoul);
        // Puts the copy first in its parent. With SpineParticleIsFollowHero that parent is the
        // attacker's own _containerRoles, not the ground layer.
        if (atAttacker && definition.SpineParticleOnHeroDown)
            copy.Transform.MoveFirst();
    }

    private static EffectSpot? SpotInBossLayer(TimelineActionDef definition, BattleRecordPlayerWarrior? attacker, Vector2 offset)
    {
        Transform? layer = (definition.SpineParticleOnHeroDown ? Context.BattleBossDown : Context.BattleBossUp)?.Transform;
        // Following needs an attacker, so combined and passive effects sit under the layer itself,
        // without a bone point.
        return attacker is not null && definition.SpineParticleIsFollowHero
            ? EffectSpot.At(layer, attacker.GetPointByIndex(definition.SpineParticleStartBonePoint)?.Transform, offset)
            : EffectSpot.Under(layer, offset);
    }

    /// <param name="ground">The layer below all warriors.</param>
    internal static EffectSpot? SpotAtAttacker(TimelineActionDef definition, BattleRecordPlayerWarrior attacker, Transform? ground,
        Vector2 offset)
    {
        // Following the hero wins over the ground layer: with both flags set, the parent is
        // _containerRoles. The bone point gives the place in all three cases.
        Transform? parent =
            definition.SpineParticleIsFollowHero ? attacker._containerRoles :
            definition.SpineParticleOnHeroDown ? ground :
            attacker.containerEffectUp?.Transform;
        return EffectSpot.At(parent, attacker.GetPointByIndex(definition.SpineParticleStartBonePoint)?.Transform, offset);
    }

    private EffectSpot? SpotAtTarget(TimelineActionDef definition, EnumTarget target, BattleRecordPlayerWarrior? attacker, Vector2 offset)
    {
        // Rows matter only for effects above the warriors; a ground effect goes on to the single
        // anchor even if its target is a row.
        if (!definition.SpineParticleOnHeroDown && LiesInARow(target))
            return SpotInRow(target, attacker, offset);

        // The list that is set picks the overload; only the one for defenders also takes the
        // attacker's position.
        Transform? anchor = defenders is null
            ? Context.GetTargetTrans(target, stepDefenders)
            : Context.GetTargetTrans(target, defenders, attackerData?.WarriorPos);
        // Above the warriors the anchor is itself the parent. On the ground it only gives the
        // place, and the parent is the layer below all heroes.
        if (!definition.SpineParticleOnHeroDown)
            return EffectSpot.Under(anchor, offset);

        if (anchor == null)
            Debug.LogError(NoAnchorError);
        return EffectSpot.At(Context.AllHeroDownParent?.Transform, anchor, offset);
    }

    private EffectSpot? SpotInRow(EnumTarget target, BattleRecordPlayerWarrior? attacker, Vector2 offset)
    {
        WarriorProperty row = defenders is null
            ? Context.GetTargetProperty(target, stepDefenders)
            : Context.GetTargetProperty(target, defenders);
        // A row without a parent is an error only if there is no attacker either; with one it is
        // just a debug note. Either way the spot is still worked out.
        if (row.parentTrans == null && attacker is null)
            Debug.LogError(NoAnchorError);
        else if (row.parentTrans == null)
            Log.Debug(NoAnchorError);
        return EffectSpot.At(InFront(attacker, row.parentTrans), row.targetWorldPosition, offset);
    }
}
