using Engine.Routines;
using Engine.Scene;
using Engine.Tweening;

/// <summary>One message of a <see cref="UIScrollingTips"/>, with everything that must stop when its object goes back to the pool.</summary>
public sealed class UIScrollingTipsItem
{
    /// <summary>Null once the item has been recycled.</summary>
    public SceneObject? ItemInstance;
    public RoutineHandle? DelayHideRoutine;

    private readonly List<Tween> _playingTweens = [];

    public void AddTween(Tween tween) => _playingTweens.Add(tween);

    public void KillAllTween()
    {
        _playingTweens.ForEach(tween => tween.Kill());
        _playingTweens.Clear();
    }
}
