/*
 * Plays a skill's particle effect once for the attacker and its targets together. Setup fills
 * slots 0 to 3 and ReadParam reads them back, so the two must change together. Show works out
 * direction and offset from the attacker, and FindSpot decides where the effect stands.
 */
using System.Numerics;
using Engine.Scene;
using glib;

/// <summary>The particle effect of a skill in the endless fight.</summary>
public sealed class FBattleEventLevelEngineParticle : FBattleLevelEffectEvent
{
    private BattleRecordPlayerWarrior? attacker;
    private List<BattleRecordPlayerWarrior>? defenders;

    public static EventSetup Setup(
        LevelFightControll fight, BattleRecordPlayerWarrior attacker, List<BattleRecordPlayerWarrior> defenders,
        TimelineActionDef definition)
    {
        var setup = EventSetup.For<FBattleEventLevelEngineParticle>(out ParamDataBusFull slots);
        slots.ExtendedData0 = attacker;
        slots.ExtendedData1 = defenders;
        slots.ExtendedData2 = fight;
        slots.ExtendedData3 = definition;
        return setup;
    }

    protected override void ReadParam(ParamDataBusFull slots)
    {
        attacker = slots.ExtendedData0 as BattleRecordPlayerWarrior;
        defenders = slots.ExtendedData1 as List<BattleRecordPlayerWarrior>;
        Prepare(slots.ExtendedData2, slots.ExtendedData3);
    }

    protected override void Show(EffectTemplate effect, TimelineActionDef definition)
    {
        if (attacker == null)
            return;

        // The same direction goes into the offset and the particles, so that both face alike.
        int direction = AttackDirection(attacker.GetGamerIndex());
        if (FindSpot(definition, attacker, Shrunk(definition.ParticleStartVelocity, direction)) is { } spot)
            effect.ShowParticles(spot, FBattleEventEngineParticle.LevelFightScale, direction);
    }

    private EffectSpot? FindSpot(TimelineActionDef definition, BattleRecordPlayerWarrior caster, Vector2 offset)
    {
        var target = (EnumTarget)definition.ParticleStartTarget;
        // An effect that starts at the attacker needs no anchor, so the defenders are not
        // consulted.
        if (target == EnumTarget.Attacker)
            return FBattleEventEngineParticle.SpotAtAttacker(definition, caster, offset);

        Transform? anchor = levelFightControll!.GetTargetTrans(target, defenders);
        // A missing anchor is logged only for targets that lie in a row; in either case
        // SpotAtAnchor still gets the null and may return no spot, and then Show displays nothing.
        if (anchor == null && LiesInARow(target))
            Debug.LogError(NoAnchorError);
        return SpotAtAnchor(target, anchor, caster, offset);
    }
}
