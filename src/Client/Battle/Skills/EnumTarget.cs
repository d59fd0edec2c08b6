/// <summary>Where on the field a move or an effect of a skill aims.</summary>
public enum EnumTarget
{
    Attacker,
    AttackerTarget,

    /// <summary>The middle of the whole field.</summary>
    CenterOfAlly,
    CenterOfEnemy,
    CenterOfMine,

    /// <summary>The middle one of the three places, in front or behind, among which the target stands.</summary>
    TargetMiddleOfCol,

    /// <summary>The target's place, or the one in front of it.</summary>
    TargetFrontOfRow,

    /// <summary>Between the sides, level with the target.</summary>
    TargetMiddleOfMiddle,
    Combine,
}
