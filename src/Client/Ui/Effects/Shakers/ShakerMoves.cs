using System.Numerics;
using Engine.Animation;
using Engine.Scene;
using Engine.Tweening;

/// <summary>What <see cref="UIShaker"/> and <see cref="ButtonShaker"/> do alike.</summary>
internal static class ShakerMoves
{
    /// <summary>An element's animator would overwrite the scale, so it is off while a shaker moves the element.</summary>
    public static void Switch(this Animator? animator, bool on)
    {
        if (animator != null)
            animator.IsEnabled = on;
    }

    /// <summary>What answers presses beside the shaker would otherwise take its scale at rest from the middle of a pop.</summary>
    public static void RecordRestScale(this Component shaker)
    {
        shaker.Get<UIButtonScale>()?.Init();
        shaker.Get<UIClickAudio>()?.TakeRestScale();
    }

    /// <summary>Springs from half size to full size, in place of whatever else moved the element.</summary>
    public static Tween Pop(this Transform element, float seconds)
    {
        Tween.KillAllOn(element);
        element.LocalScale = new Vector3(0.5f);
        return element.TweenScale(1, seconds).Ease(Ease.OutBack);
    }
}
