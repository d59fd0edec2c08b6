/*
 * Starts an animation at the trigger and ends it at the finish, both on the warrior found at the
 * stored place. Both take the name from Animation, so that the one which was started is also the
 * one ended.
 */
using glib;
using Pbdef;

/// <summary>A warrior plays the animation of a package's action for as long as this lasts; without one, its attack.</summary>
public sealed class FBattleEventPlaySpineAnimation : FBattleWarriorEvent
{
    private TimelineActionDef? _playAniName;
    private bool _isLoop;

    /// <summary>
    /// Only a missing definition means the attack. A definition with an empty name stays empty, and
    /// then neither start nor end does anything.
    /// </summary>
    private string Animation => _playAniName is null ? RoleActionAniNames.ATTACK : _playAniName.PlayAniName;

    public static EventSetup Setup(NormalBattleStepWarriorPos warrior, TimelineActionDef? definition, bool loops)
    {
        var setup = EventSetup.For<FBattleEventPlaySpineAnimation>(out ParamDataBusFull slots, warrior);
        slots.ExtendedData0 = definition;
        slots.bool0 = loops;
        return setup;
    }

    public override void HandleTrigger(float seconds)
    {
        if (!string.IsNullOrEmpty(Animation))
            Warrior?.StartAni(Animation, _isLoop);
    }

    public override void HandleFinish()
    {
        if (!string.IsNullOrEmpty(Animation))
            Warrior?.EndAni(Animation);
    }

    protected override void ReadParam(ParamDataBusFull slots)
    {
        base.ReadParam(slots);
        _playAniName = slots.ExtendedData0 as TimelineActionDef;
        _isLoop = slots.bool0;
    }
}
