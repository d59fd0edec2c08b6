/*
 * Sends one warrior to another's side and back, in a single call that gets the times for going,
 * staying and returning. Setup gives the times at normal speed, and HandleTrigger fits them to the
 * battle's speed. Both warriors are looked up by place at the trigger.
 */
using System.Numerics;
using Engine;
using Engine.Tweening;
using glib;
using Pbdef;
using Context = BattleRecordPlayerTimelineContext;

/// <summary>A warrior jumps before another, shields it for a while and returns.</summary>
public sealed class FBattleEventWarriorMoveReback : FBattleWarriorEvent
{
    private const string Animation = RoleActionAniNames.HELPDEFEND;

    private uint _targetMoveWarriorIndex;
    private uint _targetMoveWarriorPos;
    private float moveToTime;
    private float moveWaitTime;
    private float moveBackTime;
    private Int2 moveVelocity;

    public static EventSetup Setup(NormalBattleStepWarriorPos mover, NormalBattleStepWarriorPos aided, float moveSeconds, float staySeconds)
    {
        // The mover's place is read back from uInt0 and uInt1, that of the aided from uInt2 and
        // uInt3.
        var setup = EventSetup.For<FBattleEventWarriorMoveReback>(out ParamDataBusFull slots, mover, aided);
        slots.Float0 = moveSeconds;
        slots.Float1 = staySeconds;
        // The way back takes as long as the way there.
        slots.Float2 = moveSeconds;
        return setup;
    }

    public override void HandleTrigger(float seconds)
    {
        BattleRecordPlayerWarrior? aided = WarriorAt(_targetMoveWarriorIndex, _targetMoveWarriorPos);
        if (Warrior is not { } mover || aided is null || Context.WarriorManager is not { IsActive: true })
            return;

        // At a speed of 2, a move of 0.4 seconds takes 0.2. The speed is read once, so a later
        // change does not alter a jump under way.
        float speed = Context.TimeScale;
        var offset = new Vector2(moveVelocity.X, moveVelocity.Y);
        mover.MoveToEndBack(
            aided.Transform, offset, moveToTime / speed, moveWaitTime / speed, moveBackTime / speed, Ease.Linear, Animation);
        mover.StartAni(Animation, true);
    }

    protected override void ReadParam(ParamDataBusFull slots)
    {
        base.ReadParam(slots);
        (_targetMoveWarriorIndex, _targetMoveWarriorPos) = (slots.uInt2, slots.uInt3);
        moveToTime = slots.Float0;
        moveWaitTime = slots.Float1;
        moveBackTime = slots.Float2;
        // Without an Int2 in the slot the offset is zero.
        moveVelocity = slots.ExtendedData3 as Int2? ?? default;
    }
}
