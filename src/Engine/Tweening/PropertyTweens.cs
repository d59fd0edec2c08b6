/*
 * Builds tweens from a pair of closures, one reading the current value and one writing it, plus a
 * function that blends two values. Single numbers go through Number, which supplies the blend;
 * colours bring their own. The object holding the value is also handed over as the target.
 */
using System.Numerics;
using Engine.Audio;
using Engine.Graphics;
using Engine.UI;

namespace Engine.Tweening;

/// <summary>Tweens of colours, alphas and other single values. Their target is the object that holds the value.</summary>
public static class PropertyTweens
{
    /// <summary>
    /// Blends all four channels, alpha included, as one vector.
    /// </summary>
    public static ValueTween<Color> TweenColor(this Graphic graphic, Color to, float seconds) =>
        new(graphic, () => graphic.Color, value => graphic.Color = value, to, seconds, static (a, b, share) => Vector4.Lerp(a, b, share));

    /// <summary>
    /// Each write takes the colour as it is at that moment and replaces only its alpha, so changes
    /// made to the other channels meanwhile survive.
    /// </summary>
    public static ValueTween<float> TweenAlpha(this Graphic graphic, float to, float seconds) =>
        Number(graphic, () => graphic.Color.A, value => graphic.Color = graphic.Color.WithAlpha(value), to, seconds);

    public static ValueTween<float> TweenAlpha(this CanvasGroup group, float to, float seconds) =>
        Number(group, () => group.Alpha, value => group.Alpha = value, to, seconds);

    public static ValueTween<float> TweenAlpha(this Material material, float to, float seconds) =>
        Number(material, () => material.Color.A, value => material.Color = material.Color.WithAlpha(value), to, seconds);

    public static ValueTween<float> TweenValue(this Slider slider, float to, float seconds) =>
        Number(slider, () => slider.Value, value => slider.Value = value, to, seconds);

    public static ValueTween<float> TweenOrthographicSize(this Camera camera, float to, float seconds) =>
        Number(camera, () => camera.OrthographicSize, value => camera.OrthographicSize = value, to, seconds);

    public static ValueTween<float> TweenVolume(this SoundSource source, float to, float seconds) =>
        Number(source, () => source.Volume, value => source.Volume = value, to, seconds);

    /// <summary>
    /// float.Lerp does not clamp: from 0.2 to 1, a share of 1.1 gives 1.08, so an ease that
    /// overshoots can carry the value past its goal.
    /// </summary>
    private static ValueTween<float> Number(EngineObject target, Func<float> get, Action<float> set, float to, float seconds) =>
        new(target, get, set, to, seconds, float.Lerp);
}
