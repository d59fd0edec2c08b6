using Engine;
using Engine.Scene;
using Engine.Tweening;
using Engine.UI;

/// <summary>Fades the image on its object in and out.</summary>
public sealed class FadeImage : Component
{
    public float duration = 0.3f;

    /// <summary>Fades also switch the object on and off.</summary>
    public bool autoActive = true;
    public float minAlpha, maxAlpha = 1;

    [Authored]
    internal bool mVisible;

    private Tween? tween;

    /// <summary>Writing it shows or hides the object at once, in place of any fade.</summary>
    public bool visible
    {
        get => mVisible;
        set
        {
            mVisible = value;
            tween?.Kill();
            UIUtils.SetAlpha(this.Get<Image>(), WantedAlpha);
            Owner.Active = value;
        }
    }

    private float WantedAlpha => mVisible ? maxAlpha : minAlpha;

    public override void Created() => visible = mVisible;

    public void FadeIn()
    {
        if (mVisible)
            return;

        mVisible = true;
        if (autoActive)
            Owner.Active = true;
        Fade();
    }

    public void FadeOut()
    {
        if (!mVisible)
            return;

        mVisible = false;
        Fade();
    }

    private void Fade()
    {
        tween?.Kill();
        tween = this.Get<Image>()?.TweenAlpha(WantedAlpha, duration).OnComplete(() =>
        {
            if (autoActive && !mVisible)
                Owner.Active = false;
        });
    }
}
