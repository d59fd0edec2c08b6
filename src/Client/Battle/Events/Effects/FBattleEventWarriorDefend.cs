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
    private bool dontMoveDefend;

    public static EventOrder Order(
        NormalBattleStepWarriorPos defender, NormalBattleStepWarriorPos attacker,
        BattleRecordPlayerSkillRuntimeItem package, TimelineActionDef definition, bool standsStill)
    {
        var order = EventOrder.For<FBattleEventWarriorDefend>(out ParamDataBusFull slots, defender, attacker);
        slots.ExtendedData1 = package;
        slots.ExtendedData2 = definition;
        slots.bool0 = standsStill;
        return order;
    }

    public override void HandleTrigger(float seconds)
    {
        BattleRecordPlayerWarrior? defender = WarriorAt(_defenderIndex, _defenderPos);
        BattleRecordPlayerWarrior? attacker = WarriorAt(_attackerIndex, _attackerPos);
        if (actionDef is not { } look || defender is null || !defender.IsAlive() || attacker?.IsAlive() == false)
            return;

        if (!dontMoveDefend)
            defender.Defend(look.DefendIsReBack, _defenderIndex == Formation.OwnSide);

        Transform? parent = (look.DefensSpineParticleOnHeroDown ? Context.AllHeroDownParent : defender.containerEffectUp)?.Transform;
        Vector2 offset = look.DefendIsSpineParticle ? look.DefendParticleVelocity : Vector2.Zero;
        if (Effect is not { } effect ||
            EffectSpot.At(parent, defender.GetPointByIndex(look.DefendParticleBombPoint)?.Transform, offset) is not { } spot)
            return;

        int direction = DefendDirection(_defenderIndex);
        SceneObject spark = look.DefendIsSpineParticle
            ? effect.ShowSkeleton(spot, ScaleAt(_defenderPos), look.DefendSpineParticleName, direction, IsSoul(attacker))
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
