/*
 * Moves the widget along x only, by the pointer's step in canvas units, clamped to bounds that are
 * authored or set by calls.
 */
using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.UI;

/// <summary>Is dragged left and right within bounds of its anchored position.</summary>
[NeedsRectTransform]
public sealed class RestrictXDraging : BoundedDrag
{
    [ForScripts]
    public SceneObject? one;

    [Authored]
    private float _minx, _maxx;

    public void SetMin(float x) => _minx = x;

    public void SetMax(float x) => _maxx = x;

    public float GetMaxX() => _maxx;

    public override void OnDrag(PointerEvent eventData)
    {
        var own = (RectTransform)Transform;
        Vector2 at = own.AnchoredPosition;
        // At canvas scale 2, a pointer movement of 10 adds 5; y is kept.
        own.AnchoredPosition = at with { X = Drags.Within(at.X + Drags.Step(this, eventData).X, _minx, _maxx) };
    }
}
