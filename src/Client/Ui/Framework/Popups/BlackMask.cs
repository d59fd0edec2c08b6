/*
 * Static calls raise or lower a shared count, and the mask is shown while that count is above
 * zero. Active then fades through the visible property, while ActiveImmediately switches at once
 * through SetActive; both record the state in mVisible. Created must have run first, since calls
 * without an instance are ignored and not counted.
 */
using Engine.Scene;
using Engine.Tweening;
using Engine.UI;

/// <summary>The one dimming image that callers share by count: it goes when all who switched it on have switched it off.</summary>
public sealed class BlackMask : Component
{
    public const float Alpha = 122 / 255f;

    private const float FadeSeconds = 0.3f;
    private const float FadeOutDelay = 0.4f;

    private static int s_activeTimes;
    private static BlackMask? s_instance;

    private bool mVisible;
    private Image? blackImg;
    private float _alpha = Alpha;

    /// <summary>Setting it fades the mask.</summary>
    public bool visible
    {
        get => mVisible;
        set
        {
            if (value == mVisible)
                return;

            mVisible = value;
            Owner.Active = true;
            // Ends the earlier fade, so that two tweens do not pull at the same alpha. A mask
            // shown again within the 0.4 seconds of delay thus never starts to fade out.
            Tween.KillAllOn(blackImg);
            blackImg?.TweenAlpha(value ? _alpha : 0, FadeSeconds)
                .Delay(value ? 0 : FadeOutDelay)
                .OnStart(() => ActiveBlackImg(mVisible || blackImg.IsEnabled))
                .OnComplete(() => ActiveBlackImg(mVisible && blackImg.IsEnabled));
        }
    }

    public override void Created()
    {
        s_instance = this;
        s_activeTimes = 0;
        blackImg = this.GetBelow<Image>(inactive: true);
        UIUtils.SetAlpha(blackImg, 0);
        Owner.Active = false;
    }

    public static void Active(bool active) => Active(active, Alpha);

    public static void Active(bool active, float alpha)
    {
        if (s_instance == null)
            return;
        // Stored first, because the setter of visible reads it as the target of the fade.
        s_instance._alpha = alpha;
        s_instance.visible = Count(active);
    }

    public static void ActiveImmediately(bool active)
    {
        if (s_instance != null)
            s_instance.SetActive(Count(active));
    }

    /// <summary>Shows or hides the mask without a fade.</summary>
    public void SetActive(bool active)
    {
        if (mVisible == active)
            return;

        mVisible = active;
        Owner.Active = active;
        Tween.KillAllOn(blackImg);
        UIUtils.SetAlpha(blackImg, active ? _alpha : 0);
        ActiveBlackImg(active);
    }

    public void ActiveBlackImg(bool active) => blackImg?.IsEnabled = active;

    /// <summary>Answers whether anybody still wants the mask.</summary>
    private static bool Count(bool active)
    {
        // Two calls with true and one with false leave 1, so the mask stays. The floor of 0 keeps
        // a surplus false from cancelling the next true.
        s_activeTimes = Math.Max(0, s_activeTimes + (active ? 1 : -1));
        return s_activeTimes > 0;
    }
}
