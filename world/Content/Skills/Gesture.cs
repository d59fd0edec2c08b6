namespace Velquin.Content.Skills;

/// <summary>An animation that every figure has, with the second of its own time at which its blow falls.</summary>
internal sealed record Gesture(string Animation, float Blow)
{
    public static Gesture Strike { get; } = new(RoleActionAniNames.ATTACK, 0.26f);

    /// <summary>The second blow follows the first by a fifth of a second at normal speed.</summary>
    public static Gesture TwoStrikes { get; } = new(RoleActionAniNames.SKILL_1, 0.26f);

    /// <summary>Rises, gathers strength and strikes.</summary>
    public static Gesture GreatStrike { get; } = new(RoleActionAniNames.SKILL_2, 1);

    /// <summary>Rises and stays aloft; the blow is the moment of arriving there.</summary>
    public static Gesture Invoke { get; } = new(FigureAnimations.Invoke, 0.48f);
}
