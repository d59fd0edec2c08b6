using Engine;
using Engine.Graphics;
using Engine.Scene;
using Engine.Tweening;

/// <summary>Fades the sprite beside it in and out again whenever it is enabled. Both delays count from that moment.</summary>
public sealed class AutoFadeOutSpriteRenderer : Component
{
    [Authored]
    internal float _fadeInTime = 0.35f, _fadeInDelay = 0.5f, _fadeOutTime = 0.5f, _fadeOutDelay = 1;

    [Authored]
    internal bool _autoDestroy = true;

    private Tween? _fading;

    public override void Enabled()
    {
        if (this.Get<SpriteDrawer>() is not { } sprite)
            return;

        sprite.Color = Color.White.WithAlpha(0);
        _fading = new TweenSequence().Insert(_fadeInDelay, Fade(1, _fadeInTime)).Insert(_fadeOutDelay, Fade(0, _fadeOutTime))
            .OnComplete(_autoDestroy ? () => Destroy(Owner) : null);

        Tween Fade(float to, float seconds) =>
            Tween.Value(() => sprite.Color.A, alpha => sprite.Color = sprite.Color.WithAlpha(alpha), to, seconds);
    }

    // An earlier showing's fade must not destroy the next one.
    public override void Disabled() => _fading?.Kill();
}
