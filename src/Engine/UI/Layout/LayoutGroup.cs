using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Scene;
using Engine.Text;

namespace Engine.UI;

/// <summary>Places the active children of its object in sibling order, and anchors them to its upper left corner.</summary>
public abstract class LayoutGroup : LayoutComponent, IPreferredSize
{
    private readonly List<RectTransform> _children = [];

    private protected LayoutGroup()
    {
    }

    [Authored]
    public Insets Padding { get; set => Change(ref field, value); }

    [Authored]
    public Anchor ChildAlignment { get; set => Change(ref field, value); }

    public float PreferredWidth => Padding.Total(0) + Measure(Children(), 0);

    public float PreferredHeight => Padding.Total(1) + Measure(Children(), 1);

    /// <summary>From now on the children look after themselves, also for a change that was noted for this group.</summary>
    public override void Disabled()
    {
        base.Disabled();
        foreach (Transform child in Transform.Children)
            LayoutQueue.Mark(child);
    }

    /// <summary>Lays out a rectangle and everything below it inside the call.</summary>
    public static void RebuildNow(RectTransform? rect)
    {
        if (rect != null)
            LayoutQueue.Rebuild(rect, wholeTree: true);
    }

    /// <summary>Asks for a new layout of a rectangle, and of the groups that depend on it, before the frame is drawn.</summary>
    public static void MarkForRebuild(RectTransform? rect) => LayoutQueue.Mark(rect);

    internal void Arrange(int axis) => Arrange(Children(), axis, RectTransform.Size[axis] - Padding.Total(axis));

    internal override void OnChildrenChanged() => Mark();

    internal override void OnChildRectChanged() => Mark();

    internal override void OnRectChanged() => Mark();

    /// <summary>The room that the children ask for, without the padding.</summary>
    private protected abstract float Measure(ReadOnlySpan<RectTransform> children, int axis);

    private protected abstract void Arrange(ReadOnlySpan<RectTransform> children, int axis, float room);

    /// <summary>Sizes a child and puts it that far right of (axis 0) or below (axis 1) the padding.</summary>
    private protected void Place(RectTransform child, int axis, float offset, float size)
    {
        child.AnchorMin = child.AnchorMax = Vector2.UnitY;
        child.SizeDelta = child.SizeDelta.WithElement(axis, size);
        offset += Padding.Before(axis);
        float position = axis == 0 ? offset + size * child.Pivot.X : -offset - size * (1 - child.Pivot.Y);
        child.AnchoredPosition = child.AnchoredPosition.WithElement(axis, position);
    }

    private ReadOnlySpan<RectTransform> Children()
    {
        _children.Clear();
        foreach (Transform child in Transform.Children)
        {
            if (child is RectTransform { Owner.Active: true } rect && rect.GetEnabled<LayoutElement>() is not { IgnoresLayout: true })
                _children.Add(rect);
        }
        return CollectionsMarshal.AsSpan(_children);
    }
}
