/*
 * Plays a skeletal effect on one defender when its moment in the timeline comes. Setup packs the
 * fighters, the fight and the definition into numbered slots, and ReadParam takes them out again
 * under the same numbers. HandleTrigger lets the base go on only while the defender lives, and
 * Show then finds the place and creates the effect.
 */
using Engine.Scene;
using glib;

/// <summary>A skeletal effect on one defender of the endless fight.</summary>
public sealed class FBattleEventLevelDefendSpineParticle : FBattleLevelEffectEvent
{
    private BattleRecordPlayerWarrior? _defender, _attacker;

    public static EventSetup Setup(
        LevelFightControll fight, BattleRecordPlayerWarrior attacker, BattleRecordPlayerWarrior defender, TimelineActionDef definition)
    {
        var setup = EventSetup.For<FBattleEventLevelDefendSpineParticle>(out ParamDataBusFull slots);
        slots.ExtendedData1 = defender;
        slots.ExtendedData2 = fight;
        slots.ExtendedData3 = definition;
        slots.ExtendedData4 = attacker;
        return setup.InLevelFight();
    }

    /// <summary>
    /// The defender may have died between Setup and this moment; the effect is then skipped.
    /// </summary>
    public override void HandleTrigger(float seconds)
    {
        if (_defender != null && _defender.IsAlive())
            base.HandleTrigger(seconds);
    }

    protected override void ReadParam(ParamDataBusFull slots)
    {
        _defender = slots.ExtendedData1 as BattleRecordPlayerWarrior;
        _attacker = slots.ExtendedData4 as BattleRecordPlayerWarrior;
        Prepare(slots.ExtendedData2, slots.ExtendedData3);
    }

    protected override void Show(EffectTemplate effect, TimelineActionDef definition)
    {
        if (_defender == null)
            return;

        int direction = DefendDirection(_defender.GetGamerIndex());
        // The definition chooses between the ground layer and the defender's own upper container.
        Transform? parent = definition.SingleDefendSpineParticleOnHeroDown ? Ground : _defender.containerEffectUp?.Transform;
        Transform? point = _defender.GetPointByIndex(definition.SingleDefendSpineParticleStartBonePoint)?.Transform;
        // Without a spot nothing is created, and no DefenderEffect is told.
        if (EffectSpot.At(parent, point, Shrunk(definition.SingleDefendSpineParticleStartVelocity, direction)) is not { } spot)
            return;

        SceneObject copy =
            effect.ShowSkeleton(spot, SmallScaleAt(_defender.GetGamerPos()), definition.SingleDefendSpineParticleName, direction);
        new DefenderEffect(copy, _defender, _attacker, IsHit: false).Tell();
    }
}
