/*
 * Moves the widget by the pointer's step in canvas units and clamps both axes to bounds that are
 * authored or set by SetMin and SetMax.
 */
using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.UI;

/// <summary>Is dragged within bounds of its anchored position.</summary>
[NeedsRectTransform]
public sealed class RestrictDraging : BoundedDrag
{
    [Authored]
    private float _minX, _maxX, _minY, _maxY;

    /// <summary>Where the last drag has put it.</summary>
    public Vector3 currentPos { get; private set; }

    public void SetMin(float minX, float minY) => (_minX, _minY) = (minX, minY);

    public void SetMax(float maxX, float maxY) => (_maxX, _maxY) = (maxX, maxY);

    public override void OnDrag(PointerEvent? eventData)
    {
        if (eventData is null)
            return;

        var own = (RectTransform)Transform;
        Vector2 target = own.AnchoredPosition + Drags.Step(this, eventData);
        // With a maximum x of 98, a step of 5 from 95 ends at 98. Setting new bounds moves nothing
        // until the next drag.
        own.AnchoredPosition = new Vector2(Drags.Within(target.X, _minX, _maxX), Drags.Within(target.Y, _minY, _maxY));
        currentPos = own.AnchoredPosition.To3D();
    }
}
