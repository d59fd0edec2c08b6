/*
 * Makes a defender recoil and shows the spark of the hit on it, either skeletal or as particles.
 * Setup records both positions, the package, the definition and whether the defender stands still,
 * and ReadParam restores them and requests the template. HandleTrigger checks that the fighters
 * are alive, starts the recoil, then places the spark and announces it as a DefenderEffect with
 * IsHit true.
 */
using System.Numerics;
using Engine.Scene;
using glib;
using Pbdef;
using Context = BattleRecordPlayerTimelineContext;

/// <summary>A defender recoils, and the spark of the hit shows on it.</summary>
public sealed class FBattleEventWarriorDefend : FBattleEffectEvent
{
    private uint _defenderIndex;
    private uint _defenderPos;
    private uint _attackerIndex;
    private uint _attackerPos;
    private TimelineActionDef? actionDef;
    /// <summary>
    /// Holds back only the recoil; the spark still shows.
    /// </summary>
    private bool dontMoveDefend;

    public static EventSetup Setup(
        NormalBattleStepWarriorPos defender, NormalBattleStepWarriorPos attacker,
        BattleRecordPlayerSkillRuntimeItem package, TimelineActionDef definition, bool standsStill)
    {
        var setup = EventSetup.For<FBattleEventWarriorDefend>(out ParamDataBusFull slots, defender, attacker);
        // The package is in slot 1 and the definition in slot 2 here, one lower than in the other
        // effect events, and ReadParam relies on that.
        slots.ExtendedData1 = package;
        slots.ExtendedData2 = definition;
        slots.bool0 = standsStill;
        return setup;
    }

    public override void HandleTrigger(float seconds)
    {
        BattleRecordPlayerWarrior? defender = WarriorAt(_defenderIndex, _defenderPos);
        BattleRecordPlayerWarrior? attacker = WarriorAt(_attackerIndex, _attackerPos);
        // A dead attacker stops both recoil and spark, but a missing one does not: the comparison
        // with false fails on null.
        if (actionDef is not { } definition || defender is null || !defender.IsAlive() || attacker?.IsAlive() == false)
            return;

        // Comes before the checks on template and spot, so the defender recoils even when no spark
        // can be shown.
        if (!dontMoveDefend)
            defender.Defend(definition.DefendIsReBack, _defenderIndex == Formation.OwnSide);

        Transform? parent = (definition.DefensSpineParticleOnHeroDown ? Context.AllHeroDownParent : defender.containerEffectUp)?.Transform;
        // Only a skeletal spark is offset; particles sit exactly on the bone point.
        Vector2 offset = definition.DefendIsSpineParticle ? definition.DefendParticleVelocity : Vector2.Zero;
        if (Effect is not { } effect ||
            EffectSpot.At(parent, defender.GetPointByIndex(definition.DefendParticleBombPoint)?.Transform, offset) is not { } spot)
            return;

        int direction = DefendDirection(_defenderIndex);
        // The position's scale and the soul look apply to the skeletal kind only; particles are
        // shown at scale 1.
        SceneObject spark = definition.DefendIsSpineParticle
            ? effect.ShowSkeleton(spot, ScaleAt(_defenderPos), definition.DefendSpineParticleName, direction, IsSoul(attacker))
            : effect.ShowParticles(spot, 1, direction);
        new DefenderEffect(spark, defender, attacker, IsHit: true).Tell();
    }

    protected override void ReadParam(ParamDataBusFull slots)
    {
        (_defenderIndex, _defenderPos) = (slots.uInt0, slots.uInt1);
        (_attackerIndex, _attackerPos) = (slots.uInt2, slots.uInt3);
        actionDef = slots.ExtendedData2 as TimelineActionDef;
        dontMoveDefend = slots.bool0;
        RequestTemplate(slots.ExtendedData1, actionDef?.Res);
    }
}
