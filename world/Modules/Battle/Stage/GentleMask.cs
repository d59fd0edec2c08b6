/// <summary>
/// Lies on the black mask, and keeps it from flashing. It fades behind the warriors, so that those who have just stood in the light
/// do not blink; and it is fainter at the high speeds, at which it comes and goes several times a second.
/// </summary>
public sealed class GentleMask : ScriptComponent
{
    public BattleRecordBlackMaskManager mask = null!;
    public CanvasGroup strength = null!;

    private bool _isInFront = true;

    public override void LateFrame()
    {
        if (BattleRecordPlayerTimelineContext.TimeScale is > 0 and var speed)
            strength.Alpha = Math.Min(BattleDataSystemUtils.BattleX2Speed / speed, 1);

        bool isAnybodyLit = mask.blackMaskWarriorContent!.ChildCount > 0;
        if (isAnybodyLit == _isInFront)
            return;

        _isInFront = isAnybodyLit;
        Transform.SiblingIndex = isAnybodyLit ? mask.allDownEffectParent!.SiblingIndex - 1 : 0;
    }
}
