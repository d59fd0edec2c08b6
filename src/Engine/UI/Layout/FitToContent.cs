using System.Numerics;
using Engine.Scene;

namespace Engine.UI;

/// <summary>Gives its object the preferred size of the text, image or layout group on it. The object grows away from its pivot.</summary>
public sealed class FitToContent : LayoutComponent
{
    [Authored]
    public bool FitsWidth { get; set => Change(ref field, value); }

    [Authored]
    public bool FitsHeight { get; set => Change(ref field, value); }

    /// <summary>Null on an axis that it leaves alone.</summary>
    internal float? SizeFor(int axis)
    {
        if (!(axis == 0 ? FitsWidth : FitsHeight))
            return null;
        float? content = LayoutQueue.ContentSize(Transform, axis);
        return Transform.GetEnabled<LayoutElement>()?.SizeFor(axis, content) ?? content;
    }

    internal void Fit(int axis)
    {
        if (SizeFor(axis) is { } size)
            RectTransform.Size = RectTransform.Size.WithElement(axis, size);
    }

    internal override void OnRectChanged() => base.Mark();

    /// <summary>Where it no longer sizes its object, the group above does.</summary>
    private protected override void Mark()
    {
        base.Mark();
        LayoutQueue.Mark(Transform.Parent);
    }
}
