namespace Engine.Tweening;

/// <summary>A tween whose cycle lasts a given time. One that is no positive, finite number ends at the next update.</summary>
public abstract class TimedTween : Tween
{
    private protected TimedTween(EngineObject? target, float seconds) : base(target) =>
        CycleLength = seconds > 0 && float.IsFinite(seconds) ? seconds : 0;

    private protected sealed override double CycleLength { get; }

    private protected sealed override void Show(int cycle, double seconds)
    {
        float share = CycleLength == 0 ? 1 : (float)(seconds / CycleLength);
        bool returning = LoopKind == LoopKind.BackAndForth && cycle % 2 == 1;
        Apply(Eased(returning ? 1 - share : share), LoopKind == LoopKind.Incremental ? cycle : 0);
    }

    /// <summary>Sets the value.</summary>
    /// <param name="share">The share of the way; some eases leave the range of 0 to 1.</param>
    /// <param name="laps">Whole ways that an incremental loop has behind it.</param>
    private protected abstract void Apply(float share, int laps);
}
