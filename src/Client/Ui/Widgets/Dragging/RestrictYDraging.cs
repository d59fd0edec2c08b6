/*
 * Moves the widget along y only, clamped to bounds that are authored or set by calls; new bounds
 * take effect at the next drag.
 */
using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.UI;

/// <summary>Is dragged up and down within bounds of its anchored position.</summary>
[NeedsRectTransform]
public sealed class RestrictYDraging : BoundedDrag
{
    [ForScripts]
    public SceneObject? one;

    [Authored]
    private float _minY, _maxY;

    public void SetMin(float y) => _minY = y;

    public void SetMax(float y) => _maxY = y;

    public override void OnDrag(PointerEvent eventData)
    {
        var own = (RectTransform)Transform;
        Vector2 at = own.AnchoredPosition;
        // If the bounds are crossed, the minimum wins; x is kept.
        own.AnchoredPosition = at with { Y = Drags.Within(at.Y + Drags.Step(this, eventData).Y, _minY, _maxY) };
    }
}
