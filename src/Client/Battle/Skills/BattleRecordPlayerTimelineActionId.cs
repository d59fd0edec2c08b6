/// <summary>The kinds of action in a skill package. Any other text is ignored.</summary>
public sealed class BattleRecordPlayerTimelineActionId
{
    /// <summary>
    /// Each value is the constant's own name, and TimelineActionDef.Type holds the text as the
    /// package stores it. Renaming a constant therefore changes the text that it matches, and
    /// stored actions of that kind would no longer equal it.
    /// </summary>
    public const string AttackerAttack = nameof(AttackerAttack);
    public const string DefenderDefend = nameof(DefenderDefend);
    public const string LayeredSpineAnimation = nameof(LayeredSpineAnimation);
    public const string MoveToOrBack = nameof(MoveToOrBack);
    /// <summary>
    /// ParseFromPb compares Type with this text, case included, to set HpDamageTotalCount. It looks
    /// only at the actions that the file has just added: a file with three of them gives 3,
    /// whatever the model held before.
    /// </summary>
    public const string HpSettlement = nameof(HpSettlement);
    public const string InstantEffect = nameof(InstantEffect);
    public const string BlackMask = nameof(BlackMask);
    public const string ScreenShake = nameof(ScreenShake);
    public const string ShowSkillName = nameof(ShowSkillName);
    public const string DisableByTime = nameof(DisableByTime);
    public const string EngineParticle = nameof(EngineParticle);
    public const string SpineParticle = nameof(SpineParticle);
    public const string PlaySpineAnimation = nameof(PlaySpineAnimation);
    public const string ChangeDir = nameof(ChangeDir);
    public const string CheckDie = nameof(CheckDie);
    public const string SkillActiveTimePoint = nameof(SkillActiveTimePoint);
    public const string DefendSpineParticle = nameof(DefendSpineParticle);
    public const string ChangeParent = nameof(ChangeParent);
    public const string TogetherOrReset = nameof(TogetherOrReset);
    public const string CameraMoveAndDepth = nameof(CameraMoveAndDepth);
    public const string PlayAudio = nameof(PlayAudio);
}
