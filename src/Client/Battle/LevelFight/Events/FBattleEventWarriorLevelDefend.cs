/*
 * Makes one defender react to one blow; a skill with three targets schedules three of these. The
 * trigger starts the recoil at once and then lets the base class show the spark, which may come
 * later if its template is still loading. Setup and ReadParam must agree on the slots, whose order
 * differs from that of the other effect events here.
 */
using System.Numerics;
using Engine.Scene;
using glib;

/// <summary>A defender of the endless fight recoils, and the spark of the hit shows on it.</summary>
public sealed class FBattleEventWarriorLevelDefend : FBattleLevelEffectEvent
{
    private BattleRecordPlayerWarrior? _defender, _attacker;

    public static EventSetup Setup(
        LevelFightControll fight, BattleRecordPlayerWarrior attacker, BattleRecordPlayerWarrior defender, TimelineActionDef definition)
    {
        var setup = EventSetup.For<FBattleEventWarriorLevelDefend>(out ParamDataBusFull slots);
        slots.ExtendedData0 = defender;
        slots.ExtendedData1 = fight;
        slots.ExtendedData2 = definition;
        slots.ExtendedData3 = attacker;
        return setup;
    }

    public override void HandleTrigger(float seconds)
    {
        // A defender who has already fallen gets no spark either, because the base trigger that
        // marks the effect as due is not reached.
        if (actionDef is null || levelFightControll == null || _attacker == null || _defender == null || !_defender.IsAlive())
            return;

        _defender.Defend(actionDef.DefendIsReBack, _defender.GetGamerIndex() == Formation.OwnSide);
        base.HandleTrigger(seconds);
    }

    protected override void ReadParam(ParamDataBusFull slots)
    {
        _defender = slots.ExtendedData0 as BattleRecordPlayerWarrior;
        _attacker = slots.ExtendedData3 as BattleRecordPlayerWarrior;
        Prepare(slots.ExtendedData1, slots.ExtendedData2);
    }

    protected override void Show(EffectTemplate effect, TimelineActionDef definition)
    {
        if (_defender == null)
            return;

        // The spark hangs in the ground layer or in the defender's own upper container, but its
        // position comes from the bomb point in both cases.
        Transform? parent = definition.DefensSpineParticleOnHeroDown ? Ground : _defender.containerEffectUp?.Transform;
        // Only a skeletal spark is shifted by the package's offset; particles sit exactly on the
        // point.
        Vector2 offset = definition.DefendIsSpineParticle ? Shrunk(definition.DefendParticleVelocity, 1) : Vector2.Zero;
        if (EffectSpot.At(parent, _defender.GetPointByIndex(definition.DefendParticleBombPoint)?.Transform, offset) is not { } spot)
            return;

        int direction = DefendDirection(_defender.GetGamerIndex());
        SceneObject spark = definition.DefendIsSpineParticle
            ? effect.ShowSkeleton(spot, SmallScaleAt(_defender.GetGamerPos()), definition.DefendSpineParticleName, direction)
            : effect.ShowParticles(spot, 1, direction);
        new DefenderEffect(spark, _defender, _attacker, IsHit: true).Tell();
    }
}
