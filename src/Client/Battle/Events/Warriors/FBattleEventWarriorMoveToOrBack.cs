/*
 * Moves the attacker for the length of its action in the package. One definition serves both ways:
 * IsMoveTo decides between running to an anchor found from the targets and going back. The
 * manager, the speed and the anchor all come from the same context, that of the level fight or of
 * the ordinary battle.
 */
using Engine.Scene;
using Engine.Sequencing;
using Engine.Tweening;
using glib;
using Pbdef;
using Protocol;
using Context = BattleRecordPlayerTimelineContext;
using LevelContext = LevelFightBattleRecordPlayerTimelineContext;

/// <summary>The attacker runs to its target, or back to its place.</summary>
public sealed class FBattleEventWarriorMoveToOrBack : FBattleWarriorEvent
{
    private RepeatedField<NormalBattleDefender>? targetList;
    private TimelineActionDef? actionDef;
    private bool isLevelFight;

    public static EventSetup Setup(
        NormalBattleStepWarriorPos mover, RepeatedField<NormalBattleDefender> targets, TimelineActionDef definition)
    {
        var setup = EventSetup.For<FBattleEventWarriorMoveToOrBack>(out ParamDataBusFull slots, mover);
        slots.ExtendedData1 = targets;
        slots.ExtendedData3 = definition;
        return setup;
    }

    public override void HandleTrigger(float seconds)
    {
        BattleRecordPlayerWarriorManager? manager = isLevelFight ? LevelContext.WarriorManager : Context.WarriorManager;
        // An empty target list stops the way back too, though that needs no target.
        if (manager is not { IsActive: true } || Warrior is not { } mover || actionDef is null || targetList is not { Count: > 0 })
            return;

        float timeScale = isLevelFight ? LevelContext.TimeScale : Context.TimeScale;
        // Turns frames into real seconds. At 30 frames a second, frames 10 to 25 at double speed
        // take 15 / 30 / 2 = 0.25 seconds. The cast keeps the fraction.
        float duration = (float)(actionDef.EndFrame - actionDef.StartFrame) / Sequence.FrameRate / timeScale;
        if (!actionDef.IsMoveTo)
        {
            mover.MoveBack(duration, (Ease)actionDef.MoveBackType);
            return;
        }

        var target = (EnumTarget)actionDef.MoveTarget;
        Transform? anchor =
            isLevelFight ? LevelContext.GetTargetTrans(target, targetList) : Context.GetTargetTrans(target, targetList, null);
        // Without an anchor the attacker stays where it is.
        if (anchor != null)
            mover.MoveTo(anchor, actionDef.MoveVelocity, duration, (Ease)actionDef.MoveType);
    }

    protected override void ReadParam(ParamDataBusFull slots)
    {
        base.ReadParam(slots);
        targetList = slots.ExtendedData1 as RepeatedField<NormalBattleDefender>;
        actionDef = slots.ExtendedData3 as TimelineActionDef;
        // This picks the context for the whole of HandleTrigger, so manager, speed and anchor
        // cannot be mixed.
        isLevelFight = slots.bool2;
    }
}
