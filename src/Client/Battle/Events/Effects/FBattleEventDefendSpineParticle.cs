/*
 * Plays a skeletal effect on one defender when the event triggers. Setup puts the defender's side
 * and position, the package, the definition and the attacker into the shared record, and ReadParam
 * copies them out and requests the template. HandleTrigger then looks up the warriors, works out
 * the spot, shows the copy and announces it as a DefenderEffect with IsHit false.
 */
using Engine.Scene;
using glib;
using Pbdef;
using Context = BattleRecordPlayerTimelineContext;
using LevelContext = LevelFightBattleRecordPlayerTimelineContext;

/// <summary>A skeletal effect on one defender.</summary>
public sealed class FBattleEventDefendSpineParticle : FBattleEffectEvent
{
    private uint _defenderIndex;
    private uint _defenderPos;
    private NormalBattleStepWarriorData? _attacker;
    private TimelineActionDef? actionDef;

    public static EventSetup Setup(
        NormalBattleStepWarriorPos defender, NormalBattleStepWarriorData? attacker,
        BattleRecordPlayerSkillRuntimeItem package, TimelineActionDef definition)
    {
        var setup = EventSetup.For<FBattleEventDefendSpineParticle>(out ParamDataBusFull slots, defender);
        slots.ExtendedData2 = package;
        slots.ExtendedData3 = definition;
        slots.ExtendedData4 = attacker;
        return setup;
    }

    public override void HandleTrigger(float seconds)
    {
        // The defender is looked up at trigger time, so nothing is shown if its position is empty
        // by then.
        if (actionDef is not { } definition || Effect is not { } effect || WarriorAt(_defenderIndex, _defenderPos) is not { } defender)
            return;

        int direction = DefendDirection(_defenderIndex);
        SceneObject? below = isLevelFight ? LevelContext.AllHeroDownParent : Context.AllHeroDownParent;
        // The parent decides the layer, the bone point below only the place: an effect in the
        // lower layer still appears at the defender's bone.
        Transform? parent = definition.SingleDefendSpineParticleOnHeroDown ? below?.Transform : defender.containerEffectUp?.Transform;
        Transform? point = defender.GetPointByIndex(definition.SingleDefendSpineParticleStartBonePoint)?.Transform;
        if (EffectSpot.At(parent, point, EffectSpot.Facing(definition.SingleDefendSpineParticleStartVelocity, direction)) is not { } spot)
            return;

        // The attacker may be missing; it only feeds the soul look and the announcement, so the
        // effect plays without it.
        BattleRecordPlayerWarrior? attacker = WarriorAt(_attacker?.WarriorPos);
        SceneObject copy =
            effect.ShowSkeleton(spot, ScaleAt(_defenderPos), definition.SingleDefendSpineParticleName, direction, IsSoul(attacker));
        new DefenderEffect(copy, defender, attacker, IsHit: false).Tell();
    }

    protected override void ReadParam(ParamDataBusFull slots)
    {
        (_defenderIndex, _defenderPos) = (slots.uInt0, slots.uInt1);
        actionDef = slots.ExtendedData3 as TimelineActionDef;
        _attacker = slots.ExtendedData4 as NormalBattleStepWarriorData;
        isLevelFight = slots.bool2;
        // Needs actionDef, so it must come after that assignment.
        RequestTemplate(slots.ExtendedData2, actionDef?.Res);
    }
}
