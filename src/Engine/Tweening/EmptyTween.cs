namespace Engine.Tweening;

/// <summary>A tween that only lets time pass, for the sake of its callbacks.</summary>
internal sealed class EmptyTween(float seconds) : TimedTween(null, seconds)
{
    private protected override void Begin()
    {
    }

    private protected override void Apply(float share, int laps)
    {
    }
}
