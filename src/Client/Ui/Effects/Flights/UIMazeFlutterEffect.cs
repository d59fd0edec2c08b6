using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.Tweening;

/// <summary>Slides an element from wherever it has been put back to its anchor.</summary>
[NeedsRectTransform]
public sealed class UIMazeFlutterEffect : Component
{
    private const float Seconds = 0.5f;

    public Curve? posCirve;

    public void PlayAnima(Action? endAction) =>
        ((RectTransform)Transform).TweenAnchoredPosition(Vector2.Zero, Seconds).Ease(posCirve).OnComplete(endAction);
}
