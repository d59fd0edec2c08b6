using System.Numerics;
using Engine;
using Engine.Input;
using Engine.Scene;
using Engine.Tweening;

/// <summary>A panel that pops in, and closes at the next press anywhere.</summary>
public sealed class TapShowItem : Component
{
    private Action? _onTapEmpty;

    [Authored]
    private bool _isShown;

    [Authored("_scaleTweenGap")]
    public float PopSeconds { get; set; } = 0.4f;

    public override void EachFrame()
    {
        // A quick tap goes down and up within one frame.
        bool isPressed = Pointer.IsDown || Pointer.WentDown;
        if (!_isShown || !isPressed || Transform.LocalScale != Vector3.One)
            return;

        if (_onTapEmpty is not null)
            _onTapEmpty();
        else
            Hide();
    }

    public override void Destroying() => _onTapEmpty = null;

    /// <param name="onTapEmpty">Called in place of closing, in every frame of the press.</param>
    public void Show(Action? onTapEmpty)
    {
        _onTapEmpty = onTapEmpty;
        _isShown = true;
        Owner.Active = true;
        Tween.KillAllOn(Transform);
        Transform.LocalScale = Vector3.Zero;
        Transform.TweenScale(1, PopSeconds).Ease(Ease.OutBack);
    }

    public void Hide()
    {
        _isShown = false;
        Tween.KillAllOn(Transform);
        Transform.TweenScale(0, PopSeconds).Ease(Ease.InBack).OnComplete(() => Owner.Active = false);
    }
}
