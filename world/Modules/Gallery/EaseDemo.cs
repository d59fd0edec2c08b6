/// <summary>Tweens its object across the parent: evenly to the right, and upwards by an ease.</summary>
public sealed class EaseDemo : ScriptComponent
{
    private const float Seconds = 1.6f, Rest = 0.5f;

    public Ease Ease;

    private Tween? _round;

    public override void OnStart()
    {
        var dot = (RectTransform)Transform;
        var end = dot.AnchoredPosition + ((RectTransform)dot.Parent!).Rect.Size;
        _round = new TweenSequence()
            .Append(dot.TweenAnchoredPosition(TweenAxis.X, end.X, Seconds).Ease(Ease.Linear))
            .Join(dot.TweenAnchoredPosition(TweenAxis.Y, end.Y, Seconds).Ease(Ease))
            .AppendPause(Rest).Loops(-1);
    }

    public override void OnDestroyed() => _round?.Kill();
}
