/*
 * Turns a move action of the package into a tween of the attacker. The anchor is looked up at the
 * trigger, not when the turn is laid out, so the run goes to whatever the target list yields at
 * that moment.
 */
using Engine.Sequencing;
using Engine.Tweening;
using glib;

/// <summary>The attacker of the endless fight runs to its target, or back to its place.</summary>
public sealed class FBattleEventWarriorLevelMoveToOrBack : FBattleEvent
{
    private BattleRecordPlayerWarrior? _warrior;
    private List<BattleRecordPlayerWarrior>? targetList;
    private TimelineActionDef? actionDef;
    private LevelFightControll? levelFightControll;

    public static EventSetup Setup(
        LevelFightControll fight, BattleRecordPlayerWarrior mover, List<BattleRecordPlayerWarrior> targets, TimelineActionDef definition)
    {
        var setup = EventSetup.For<FBattleEventWarriorLevelMoveToOrBack>(out ParamDataBusFull slots);
        slots.ExtendedData0 = mover;
        slots.ExtendedData1 = targets;
        slots.ExtendedData2 = fight;
        slots.ExtendedData3 = definition;
        return setup;
    }

    public override void HandleTrigger(float seconds)
    {
        // An empty target list also stops the way back, though that needs no anchor.
        if (_warrior == null || levelFightControll == null || actionDef is not { } move || targetList is not { Count: > 0 })
            return;

        // Frames become seconds, shortened by the speed factor. With a frame rate of 30 and a
        // factor of 1.5, frames 10 to 40 would take 30 / 30 / 1.5, about 0.67 seconds.
        float duration = (float)(move.EndFrame - move.StartFrame) / Sequence.FrameRate / BattleDataSystemUtils.BattleX1Speed;
        if (!move.IsMoveTo)
            _warrior.MoveBack(duration, (Ease)move.MoveBackType);
        else if (levelFightControll.GetTargetTrans((EnumTarget)move.MoveTarget, targetList) is { } anchor)
            _warrior.MoveTo(anchor, move.MoveVelocity, duration, (Ease)move.MoveType);
    }

    protected override void ReadParam(ParamDataBusFull slots)
    {
        _warrior = slots.ExtendedData0 as BattleRecordPlayerWarrior;
        targetList = slots.ExtendedData1 as List<BattleRecordPlayerWarrior>;
        levelFightControll = slots.ExtendedData2 as LevelFightControll;
        actionDef = slots.ExtendedData3 as TimelineActionDef;
    }
}
