namespace Engine.Animation;

/// <summary>The state that an <see cref="Animator"/> is in.</summary>
/// <param name="Time">Passes played: 0.5 is the middle of the first, 1 its end.</param>
/// <param name="Length">Seconds of one pass at speed 1.</param>
public readonly record struct AnimatorState(string? Name, float Time, float Length, bool Loops);
