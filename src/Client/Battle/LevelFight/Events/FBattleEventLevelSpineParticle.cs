using System.Numerics;
using Engine.Scene;
using glib;

/// <summary>The skeletal effect of a skill in the endless fight. One that would cover the whole screen is left out.</summary>
public sealed class FBattleEventLevelSpineParticle : FBattleLevelEffectEvent
{
    private BattleRecordPlayerWarrior? attacker;
    private List<BattleRecordPlayerWarrior>? defenders;

    public static EventOrder Order(
        LevelFightControll fight, BattleRecordPlayerWarrior attacker, List<BattleRecordPlayerWarrior> defenders,
        TimelineActionDef definition)
    {
        var order = EventOrder.For<FBattleEventLevelSpineParticle>(out ParamDataBusFull slots);
        slots.ExtendedData0 = fight;
        slots.ExtendedData1 = attacker;
        slots.ExtendedData2 = defenders;
        slots.ExtendedData3 = definition;
        return order;
    }

    protected override void ReadParam(ParamDataBusFull slots)
    {
        attacker = slots.ExtendedData1 as BattleRecordPlayerWarrior;
        defenders = slots.ExtendedData2 as List<BattleRecordPlayerWarrior>;
        if (slots.ExtendedData3 is not TimelineActionDef { SpineParticleAllUITop: false } look)
            return;

        if (look.SpineParticleName == FBattleEventSpineParticle.SharedFlare)
            template = Global.assets.bundleSkillBaoQiAssetTemplate;
        Prepare(slots.ExtendedData0, look);
    }

    protected override void Show(EffectTemplate effect, TimelineActionDef look)
    {
        if (attacker == null)
            return;

        uint side = attacker.GetGamerIndex();
        int direction = AttackDirection(side);
        var target = (EnumTarget)look.SpineParticleStartTarget;
        if (FindSpot(look, target, attacker, Shrunk(look.SpineParticleStartVelocity, direction)) is not { } spot)
            return;

        SceneObject copy = effect.ShowSkeleton(spot, SmallScaleAt(side), look.SpineParticleName, direction);
        if (target == EnumTarget.Attacker && look.SpineParticleOnHeroDown)
            copy.Transform.MoveFirst();
    }

    private EffectSpot? FindSpot(TimelineActionDef look, EnumTarget target, BattleRecordPlayerWarrior caster, Vector2 offset)
    {
        if (target == EnumTarget.Attacker)
            return FBattleEventSpineParticle.SpotAtAttacker(look, caster, Ground, offset);

        Transform? anchor = levelFightControll!.GetTargetTrans(target, defenders);
        if (!look.SpineParticleOnHeroDown)
            return SpotAtAnchor(target, anchor, caster, offset);

        if (anchor == null)
            Debug.LogError(NoAnchorError + ",直接删除");
        return EffectSpot.At(Ground, anchor, offset);
    }
}
