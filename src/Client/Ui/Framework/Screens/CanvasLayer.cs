using System.Numerics;
using Engine.Scene;
using Engine.UI;

/// <summary>
/// Sizes three rectangles of a canvas that matches the screen's width: as if it matched the height, the width, or what fits.
/// </summary>
public sealed class CanvasLayer : ScreenFollower
{
    /// <summary>The nearest one above, unless the template names one.</summary>
    public CanvasScaler? scaler;
    public RectTransform? matchHeight, matchWidth, adaptive;

    public override void Created()
    {
        if (scaler == null)
            scaler = this.GetAbove<CanvasScaler>();
    }

    public override void FirstFrame() => Adaptive();

    public static Vector2 GetResolution() => Utils.GetResolution();

    public void Adaptive()
    {
        if (scaler == null)
            throw new InvalidOperationException($"{Name} has no canvas scaler above it.");

        Vector2 reference = scaler.ReferenceResolution;
        float factor = Aspect.Of(reference) / Aspect.OfScreen;
        (Vector2, float) byHeight = (new Vector2(Aspect.OfScreen * reference.Y, reference.Y), factor);
        (Vector2, float) byWidth = (((RectTransform)scaler.Transform).SizeDelta, 1);
        Apply(matchHeight, byHeight);
        Apply(matchWidth, byWidth);
        Apply(adaptive, factor <= 1 ? byHeight : byWidth);
    }

    private protected override void FollowScreen() => Adaptive();

    private static void Apply(RectTransform? area, (Vector2 Size, float Scale) fit)
    {
        if (area != null)
            (area.SizeDelta, area.LocalScale) = (fit.Size, new Vector3(fit.Scale));
    }
}
