/*
 * Setup packs the warrior, the name and the loop flag into the timeline's parameter slots;
 * ReadParam takes them from the same slots, and the trigger and the finish act on the stored
 * fields.
 */
using glib;

/// <summary>A warrior of the endless fight plays an animation for as long as this lasts; without a name, its attack.</summary>
public sealed class FBattleEventLevelPlaySpineAnimation : FBattleEvent
{
    private BattleRecordPlayerWarrior? _battleRecordPlayerWarrior;
    private string? _playAniName;
    private bool _isLoop;

    public static EventSetup Setup(BattleRecordPlayerWarrior warrior, string? animation, bool loops)
    {
        var setup = EventSetup.For<FBattleEventLevelPlaySpineAnimation>(out ParamDataBusFull slots);
        slots.ExtendedData0 = warrior;
        slots.String0 = animation;
        slots.bool0 = loops;
        return setup;
    }

    public override void HandleTrigger(float seconds)
    {
        // A null name becomes ATTACK in this call alone. The field stays null, so HandleFinish
        // sends no EndAni for an attack started this way.
        if (_battleRecordPlayerWarrior != null && _playAniName != "")
            _battleRecordPlayerWarrior.StartAni(_playAniName ?? RoleActionAniNames.ATTACK, _isLoop);
    }

    public override void HandleFinish()
    {
        if (_battleRecordPlayerWarrior != null && !string.IsNullOrEmpty(_playAniName))
            _battleRecordPlayerWarrior.EndAni(_playAniName);
    }

    protected override void ReadParam(ParamDataBusFull slots)
    {
        _battleRecordPlayerWarrior = slots.ExtendedData0 as BattleRecordPlayerWarrior;
        _playAniName = slots.String0;
        _isLoop = slots.bool0;
    }
}
