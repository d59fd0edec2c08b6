using Engine.Graphics;
using Engine.Scene;

namespace Engine.UI;

/// <summary>
/// Cuts the graphics below it to its rectangle, upright in the plane of the canvas, and culls those that lie wholly outside.
/// Much cheaper than a <see cref="StencilMask"/>.
/// </summary>
[NeedsRectTransform]
public sealed class ClipMask : Component, IDrawSetting
{
    private readonly ClipArea _area;

    public ClipMask() => _area = new ClipArea(this);

    public override void Enabled() => DrawOrder.MarkChanged();

    public override void Disabled() => DrawOrder.MarkChanged();

    /// <summary>The nearest live one above a graphic's object that reaches it.</summary>
    public static ClipMask? Above(Graphic graphic)
    {
        for (Transform? above = Graphic.MaskedParent(graphic.Transform); above is not null; above = Graphic.MaskedParent(above))
        {
            if (above.Get<ClipMask>() is { IsLive: true } mask)
                return mask;
        }
        return null;
    }

    void IDrawSetting.Apply(ref DrawScope scope)
    {
        if (IsLive)
            scope.ClipBelow = _area;
    }
}
