/*
 * Shows the particle effect of a skill at the attacker, at a single target anchor, or in front of
 * a row of targets. Setup packs the attacker and the defenders into one slot, and ReadParam
 * unpacks them, prepares the particle manager and requests the template. On the trigger, FindSpot
 * picks the place by the definition's start target, and HandleTrigger shows the particles there,
 * or nothing if no spot is found.
 */
using System.Numerics;
using Engine.Scene;
using glib;
using Pbdef;
using Protocol;
using Context = BattleRecordPlayerTimelineContext;
using LevelContext = LevelFightBattleRecordPlayerTimelineContext;

/// <summary>The particle effect of a skill. Level fights and scripts place it; the record populator does not.</summary>
public sealed class FBattleEventEngineParticle : FBattleEffectEvent
{
    /// <summary>
    /// Particles in a level fight are shown at this scale, those in a normal battle at 1.
    /// </summary>
    internal const float LevelFightScale = 0.7f;

    private BattleRecordPlayerWarrior? attacker;
    private RepeatedField<NormalBattleDefender>? defenders;
    private TimelineActionDef? actionDef;

    public static EventSetup Setup(
        BattleRecordPlayerWarrior? attacker, RepeatedField<NormalBattleDefender> defenders,
        BattleRecordPlayerSkillRuntimeItem package, TimelineActionDef definition)
    {
        var setup = EventSetup.For<FBattleEventEngineParticle>(out ParamDataBusFull slots);
        // The order counts: ReadParam takes entry 0 as the attacker and entry 1 as the defenders.
        slots.ExtendedData1 = new object?[] { attacker, defenders };
        slots.ExtendedData2 = package;
        slots.ExtendedData3 = definition;
        return setup;
    }

    public override void HandleTrigger(float seconds)
    {
        if (actionDef is not { } definition || attacker == null || Effect is not { } effect)
            return;

        int direction = AttackDirection(attacker.GetGamerIndex());
        if (FindSpot(definition, attacker, EffectSpot.Facing(definition.ParticleStartVelocity, direction)) is { } spot)
            effect.ShowParticles(spot, isLevelFight ? LevelFightScale : 1, direction);
    }

    internal static EffectSpot? SpotAtAttacker(TimelineActionDef definition, BattleRecordPlayerWarrior caster, Vector2 offset)
    {
        // The center point serves in two ways: a moving effect is put under it directly, while one
        // that stays has containerEffectUp as its parent and takes only its place from the center.
        Transform? center = caster.GetPointByIndex(RolePoints.Center)?.Transform;
        return definition.ParticleIsMove
            ? EffectSpot.Under(center, offset)
            : EffectSpot.At(caster.containerEffectUp?.Transform, center, offset);
    }

    protected override void ReadParam(ParamDataBusFull slots)
    {
        // Slot 1 must hold the two-element array from Setup, though either element may be null.
        var involved = (object?[])slots.ExtendedData1!;
        attacker = involved[0] as BattleRecordPlayerWarrior;
        defenders = involved[1] as RepeatedField<NormalBattleDefender>;
        actionDef = slots.ExtendedData3 as TimelineActionDef;
        isLevelFight = slots.bool2;
        BattleRecordEngineParticleManager.Instance.Init();
        RequestTemplate(slots.ExtendedData2, actionDef?.Res);
    }

    private EffectSpot? FindSpot(TimelineActionDef definition, BattleRecordPlayerWarrior caster, Vector2 offset)
    {
        var target = (EnumTarget)definition.ParticleStartTarget;
        if (target == EnumTarget.Attacker)
            return SpotAtAttacker(definition, caster, offset);

        // A target that is not a row has one transform as its anchor, and the effect goes directly
        // under it. Level fights have a context of their own to ask.
        if (!LiesInARow(target))
        {
            Transform? anchor = isLevelFight
                ? LevelContext.GetTargetTrans(target, defenders)
                : Context.GetTargetTrans(target, defenders, null);
            return EffectSpot.Under(anchor, offset);
        }

        WarriorProperty row = isLevelFight
            ? LevelContext.GetTargetProperty(target, defenders)
            : Context.GetTargetProperty(target, defenders);
        // A row without a parent is logged, but the spot is still worked out from InFront and the
        // row's world position.
        if (row.parentTrans == null)
            Debug.LogError(NoAnchorError);
        return EffectSpot.At(InFront(caster, row.parentTrans), row.targetWorldPosition, offset);
    }
}
