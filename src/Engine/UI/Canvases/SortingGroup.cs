using Engine.Graphics;
using Engine.Scene;

namespace Engine.UI;

/// <summary>Gives all that draws at and below its object one layer and order; their own then count only among themselves.</summary>
public sealed class SortingGroup : Component, IDrawSetting
{
    [Authored]
    public string SortingLayer { get; set => DrawOrder.Set(ref field, value); } = SortingLayers.Default;

    [Authored]
    public int SortingOrder { get; set => DrawOrder.Set(ref field, value); }

    public override void Enabled() => DrawOrder.MarkChanged();

    public override void Disabled() => DrawOrder.MarkChanged();

    void IDrawSetting.Apply(ref DrawScope scope)
    {
        if (IsLive && scope.Group is null)
        {
            scope.Group = (SortingLayers.OrderOf(SortingLayer, SortingOrder), DrawOrder.NextHierarchyIndex());
            scope.SortAs(this, default);
        }
    }
}
