/*
 * Shows the skeletal effect of an instant action once on each target that is present when the
 * event triggers. Setup stores the list of positions, the package and the resource entry;
 * ReadParam restores them and requests the template by the entry's ResName. HandleTrigger turns
 * the positions into warriors and gives each its own direction, scale and spot.
 */
using System.Numerics;
using Engine.Scene;
using glib;
using Pbdef;
using Protocol;

/// <summary>The effect of an instant action, on each of its targets.</summary>
public sealed class FBattleEventInstanceActionParticle : FBattleEffectEvent
{
    private RepeatedField<NormalBattleStepWarriorPos>? targetWarriors;
    private ActiveResConf? activeResConf;

    public static EventSetup Setup(
        RepeatedField<NormalBattleStepWarriorPos> targets, BattleRecordPlayerSkillRuntimeItem package, ActiveResConf resource)
    {
        var setup = EventSetup.For<FBattleEventInstanceActionParticle>(out ParamDataBusFull slots);
        slots.ExtendedData1 = targets;
        slots.ExtendedData2 = package;
        slots.ExtendedData3 = resource;
        return setup;
    }

    public override void HandleTrigger(float seconds)
    {
        if (activeResConf is not { } resource || targetWarriors is null || Effect is not { } effect)
            return;

        // Empty positions are dropped here, and a warrior without a usable spot is skipped without
        // ending the loop.
        foreach (BattleRecordPlayerWarrior warrior in WarriorsAt(targetWarriors))
        {
            int direction = AttackDirection(warrior.GetGamerIndex());
            Transform? parent = resource.OnHeroDown ? warrior.containerEffectDown?.Transform : warrior.containerEffectUp?.Transform;
            // Only the sideways part turns with the side: VelocityX 30 gives -30 when direction is
            // -1, while VelocityY stays as it is.
            var offset = new Vector2(resource.VelocityX * direction, resource.VelocityY);
            if (EffectSpot.At(parent, warrior.GetPointByIndex(resource.BonePoint)?.Transform, offset) is { } spot)
                effect.ShowSkeleton(spot, ScaleAt(warrior.GetGamerPos()), resource.AniName, direction);
        }
    }

    protected override void ReadParam(ParamDataBusFull slots)
    {
        targetWarriors = slots.ExtendedData1 as RepeatedField<NormalBattleStepWarriorPos>;
        activeResConf = slots.ExtendedData3 as ActiveResConf;
        isLevelFight = slots.bool2;
        RequestTemplate(slots.ExtendedData2, activeResConf?.ResName);
    }
}
