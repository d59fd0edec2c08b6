using Engine.Scene;
using Engine.Text;

namespace Engine.UI;

/// <summary>
/// What rows and columns share. The group sizes a child that has a <see cref="LayoutElement"/> or, with
/// <see cref="UsePreferredSizes"/>, a content; any other child keeps its size and is only placed.
/// </summary>
public abstract class StackLayout : LayoutGroup
{
    private readonly int _mainAxis;
    private readonly List<Wish> _wishes = [];

    private protected StackLayout(int mainAxis) => _mainAxis = mainAxis;

    [Authored]
    public float Spacing { get; set => Change(ref field, value); }

    /// <summary>Spare width goes to the children that the group sizes, and to the slots of the others.</summary>
    [Authored]
    public bool ExpandWidth { get; set => Change(ref field, value); }

    /// <summary>Spare height goes to the children that the group sizes, and to the slots of the others.</summary>
    [Authored]
    public bool ExpandHeight { get; set => Change(ref field, value); }

    /// <summary>Texts, images and inner groups get their preferred size; short of width they give way, so texts wrap.</summary>
    [Authored]
    public bool UsePreferredSizes { get; set => Change(ref field, value); }

    private protected override float Measure(ReadOnlySpan<RectTransform> children, int axis)
    {
        float size = 0;
        foreach (RectTransform child in children)
            size = axis == _mainAxis ? size + WishOf(child, axis).Size : Math.Max(size, WishOf(child, axis).Size);
        return axis == _mainAxis ? size + Gaps(children.Length) : size;
    }

    private protected override void Arrange(ReadOnlySpan<RectTransform> children, int axis, float room)
    {
        if (axis == _mainAxis)
        {
            Stack(children, axis, room);
            return;
        }

        foreach (RectTransform child in children)
        {
            Wish wish = WishOf(child, axis);
            float size = Math.Clamp(room, wish.Size - wish.Give, wish.IsSized && Expands(axis) ? float.MaxValue : wish.Size);
            Place(child, axis, (room - size) * ChildAlignment.Share(axis), size);
        }
    }

    private void Stack(ReadOnlySpan<RectTransform> children, int axis, float room)
    {
        float spare = room - Gaps(children.Length), give = 0;
        _wishes.Clear();
        foreach (RectTransform child in children)
        {
            _wishes.Add(WishOf(child, axis));
            spare -= _wishes[^1].Size;
            give += _wishes[^1].Give;
        }

        float share = ChildAlignment.Share(axis);
        float extra = spare > 0 && Expands(axis) ? spare / children.Length : 0;
        float squeeze = spare < 0 && give > 0 ? Math.Min(1, -spare / give) : 0;
        float offset = spare > 0 && !Expands(axis) ? spare * share : 0;
        for (int i = 0; i < children.Length; i++)
        {
            Wish wish = _wishes[i];
            float slot = wish.Size + extra - wish.Give * squeeze;
            float size = wish.IsSized ? slot : wish.Size;
            Place(children[i], axis, offset + (slot - size) * share, size);
            offset += slot + Spacing;
        }
    }

    private Wish WishOf(RectTransform child, int axis)
    {
        if (child.GetEnabled<FitToContent>()?.SizeFor(axis) is { } fitted)
            return new Wish(fitted, IsSized: false);

        LayoutElement? element = child.GetEnabled<LayoutElement>();
        float? content = UsePreferredSizes ? LayoutQueue.ContentSize(child, axis) : null;
        if ((element?.SizeFor(axis, content) ?? content) is { } size)
        {
            size = Math.Max(0, size);
            return new Wish(size, IsSized: true, axis == 0 ? size - Math.Clamp(element?.SizeFor(axis, null) ?? 0, 0, size) : 0);
        }
        return element is not null && Expands(axis) ? new Wish(0, IsSized: true) : new Wish(child.SizeDelta[axis], IsSized: false);
    }

    private bool Expands(int axis) => axis == 0 ? ExpandWidth : ExpandHeight;

    private float Gaps(int count) => Spacing * Math.Max(0, count - 1);

    /// <summary>The size a child asks for, whether the group may change it, and by how much it may fall short.</summary>
    private readonly record struct Wish(float Size, bool IsSized, float Give = 0);
}
