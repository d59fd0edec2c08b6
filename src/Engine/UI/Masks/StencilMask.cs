using Engine.Graphics;
using Engine.Scene;

namespace Engine.UI;

/// <summary>Lets the graphics below it show only where the graphic on its own object is not transparent.</summary>
[NeedsRectTransform]
public class StencilMask : Component
{
    /// <summary>Whether that graphic is seen itself.</summary>
    [Authored]
    public bool ShowsGraphic { get; set => DrawOrder.Set(ref field, value); } = true;

    public override void Enabled() => DrawOrder.MarkChanged();

    public override void Disabled() => DrawOrder.MarkChanged();
}
