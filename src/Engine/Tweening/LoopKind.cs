namespace Engine.Tweening;

/// <summary>How a tween goes from one cycle into the next. Scripts pass these by number.</summary>
public enum LoopKind
{
    Restart,
    BackAndForth,

    /// <summary>Each cycle goes on from where the last one ended.</summary>
    Incremental,
}
