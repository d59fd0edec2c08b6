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

    public static EventOrder Order(
        RepeatedField<NormalBattleStepWarriorPos> targets, BattleRecordPlayerSkillRuntimeItem package, ActiveResConf look)
    {
        var order = EventOrder.For<FBattleEventInstanceActionParticle>(out ParamDataBusFull slots);
        slots.ExtendedData1 = targets;
        slots.ExtendedData2 = package;
        slots.ExtendedData3 = look;
        return order;
    }

    public override void HandleTrigger(float seconds)
    {
        if (activeResConf is not { } look || targetWarriors is null || Effect is not { } effect)
            return;

        foreach (BattleRecordPlayerWarrior warrior in targetWarriors.Warriors())
        {
            int direction = AttackDirection(warrior.GetGamerIndex());
            Transform? parent = look.OnHeroDown ? warrior.containerEffectDown?.Transform : warrior.containerEffectUp?.Transform;
            var offset = new Vector2(look.VelocityX * direction, look.VelocityY);
            if (EffectSpot.At(parent, warrior.GetPointByIndex(look.BonePoint)?.Transform, offset) is { } spot)
                effect.ShowSkeleton(spot, ScaleAt(warrior.GetGamerPos()), look.AniName, direction);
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
