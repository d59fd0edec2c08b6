/*
 * Places one skeletal effect of a skill package for the caster or for its targets. ReadParam hands
 * the fight and the definition to Prepare in the base class, which requests the effect if needed
 * and calls Show once the trigger has come and the effect is there. Show asks FindSpot for the
 * parent and anchor, and shows nothing if it gets no spot.
 */
using System.Numerics;
using Engine.Scene;
using glib;

/// <summary>The skeletal effect of a skill in the endless fight. One that would cover the whole screen is left out.</summary>
public sealed class FBattleEventLevelSpineParticle : FBattleLevelEffectEvent
{
    private BattleRecordPlayerWarrior? attacker;
    private List<BattleRecordPlayerWarrior>? defenders;

    public static EventSetup Setup(
        LevelFightControll fight, BattleRecordPlayerWarrior attacker, List<BattleRecordPlayerWarrior> defenders,
        TimelineActionDef definition)
    {
        var setup = EventSetup.For<FBattleEventLevelSpineParticle>(out ParamDataBusFull slots);
        slots.ExtendedData0 = fight;
        slots.ExtendedData1 = attacker;
        slots.ExtendedData2 = defenders;
        slots.ExtendedData3 = definition;
        return setup;
    }

    protected override void ReadParam(ParamDataBusFull slots)
    {
        attacker = slots.ExtendedData1 as BattleRecordPlayerWarrior;
        defenders = slots.ExtendedData2 as List<BattleRecordPlayerWarrior>;
        // Returning before Prepare leaves the base's fight and definition unset, so the trigger
        // later finds nothing to show and no template is requested.
        if (slots.ExtendedData3 is not TimelineActionDef { SpineParticleAllUITop: false } definition)
            return;

        // The shared flare does not come from the skill's package. Prepare requests a template
        // only while this field is null, so it must be set first.
        if (definition.SpineParticleName == FBattleEventSpineParticle.SharedFlare)
            template = Global.assets.bundleSkillBaoQiAssetTemplate;
        Prepare(slots.ExtendedData0, definition);
    }

    protected override void Show(EffectTemplate effect, TimelineActionDef definition)
    {
        if (attacker == null)
            return;

        uint side = attacker.GetGamerIndex();
        int direction = AttackDirection(side);
        var target = (EnumTarget)definition.SpineParticleStartTarget;
        if (FindSpot(definition, target, attacker, Shrunk(definition.SpineParticleStartVelocity, direction)) is not { } spot)
            return;

        SceneObject copy = effect.ShowSkeleton(spot, SmallScaleAt(side), definition.SpineParticleName, direction);
        if (target == EnumTarget.Attacker && definition.SpineParticleOnHeroDown)
            copy.Transform.MoveFirst();
    }

    private EffectSpot? FindSpot(TimelineActionDef definition, EnumTarget target, BattleRecordPlayerWarrior caster, Vector2 offset)
    {
        if (target == EnumTarget.Attacker)
            return FBattleEventSpineParticle.SpotAtAttacker(definition, caster, Ground, offset);

        // The base class calls Show only with a fight present, hence the null-forgiving operator.
        Transform? anchor = levelFightControll!.GetTargetTrans(target, defenders);
        if (!definition.SpineParticleOnHeroDown)
            return SpotAtAnchor(target, anchor, caster, offset);

        // A missing anchor is only logged here; the spot is still asked for, and Show gives up if
        // that yields null.
        if (anchor == null)
            Debug.LogError(NoAnchorError + ",直接删除");
        return EffectSpot.At(Ground, anchor, offset);
    }
}
