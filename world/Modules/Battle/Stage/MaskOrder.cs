/// <summary>
/// Lies on the black mask, and lets it fade behind the warriors. In front of them it would darken those who have just stood in the light.
/// </summary>
public sealed class MaskOrder : ScriptComponent
{
    public BattleRecordBlackMaskManager mask = null!;

    private bool _isInFront = true;

    public override void LateFrame()
    {
        bool isAnybodyLit = mask.blackMaskWarriorContent!.ChildCount > 0;
        if (isAnybodyLit == _isInFront)
            return;

        _isInFront = isAnybodyLit;
        Transform.SiblingIndex = isAnybodyLit ? mask.allDownEffectParent!.SiblingIndex - 1 : 0;
    }
}
