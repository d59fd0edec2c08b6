using System.Numerics;
using Engine.Scene;

/// <summary>Moves a panel's margins towards others, the nearer the screen's shape is to <see cref="targetResolution"/>; once.</summary>
[NeedsRectTransform]
public sealed class SliderPanelAdaptiver : Component
{
    public Vector2 targetResolution = new(768, 1024);
    public float targetLeft = 46, targetTop = 32, targetRight = 46, targetBottom = 16;

    public override void Created()
    {
        float screen = Aspect.OfScreen, reference = Aspect.Reference, target = Aspect.Of(targetResolution);

        // The target may be narrower than the reference; then every screen that is not takes its margins in full.
        float share = screen < reference ? 0 : screen >= target ? 1 : (screen - reference) / (target - reference);
        var area = (RectTransform)Transform;
        area.OffsetMin = Vector2.Lerp(area.OffsetMin, new Vector2(targetLeft, targetBottom), share);
        area.OffsetMax = Vector2.Lerp(area.OffsetMax, new Vector2(-targetRight, -targetTop), share);
    }
}
