using System.Numerics;

namespace Engine.Scene;

/// <summary>
/// A transform with a rectangle, hung between two anchors that are fractions of the parent's rectangle.
/// Its local position is its pivot point.
/// </summary>
public sealed class RectTransform : Transform
{
    private Vector2 _anchorMin = new(0.5f);
    private Vector2 _anchorMax = new(0.5f);
    private Vector2 _pivot = new(0.5f);
    private Vector2 _sizeDelta = new(100);

    private Vector2 _corner = new(-50);
    private Vector2 _size = new(100);

    internal RectTransform()
    {
    }

    [Authored]
    public Vector2 AnchorMin
    {
        get => _anchorMin;
        set => Change(ref _anchorMin, value);
    }

    [Authored]
    public Vector2 AnchorMax
    {
        get => _anchorMax;
        set => Change(ref _anchorMax, value);
    }

    [Authored]
    public Vector2 Pivot
    {
        get => _pivot;
        set => Change(ref _pivot, value);
    }

    /// <summary>How much larger the rectangle is than the space between its anchors.</summary>
    [Authored]
    public Vector2 SizeDelta
    {
        get => _sizeDelta;
        set => Change(ref _sizeDelta, value);
    }

    /// <summary>The pivot's distance from its place between the anchors.</summary>
    [Authored]
    public Vector2 AnchoredPosition
    {
        get => _anchoredPosition;
        set
        {
            if (value != _anchoredPosition && !IsDestroyed)
            {
                _anchoredPosition = value;
                PlaceAnew(new Vector3(_anchorPoint + value, LocalPosition.Z));
            }
        }
    }

    public Vector3 AnchoredPosition3D
    {
        get => new(_anchoredPosition, LocalPosition.Z);
        set
        {
            AnchoredPosition = value.AsVector2();
            Place(LocalPosition with { Z = value.Z });
        }
    }

    /// <summary>The lower left corner's distance from the lower left anchor.</summary>
    public Vector2 OffsetMin
    {
        get => _anchoredPosition - _sizeDelta * _pivot;
        set => SetOffsets(value, OffsetMax);
    }

    /// <summary>The upper right corner's distance from the upper right anchor.</summary>
    public Vector2 OffsetMax
    {
        get => _anchoredPosition + _sizeDelta * (Vector2.One - _pivot);
        set => SetOffsets(OffsetMin, value);
    }

    /// <summary>The rectangle's own size, which differs from <see cref="SizeDelta"/> under stretched anchors.</summary>
    public Vector2 Size
    {
        get => _size;
        set => SizeDelta = value - ParentRect.Size * (_anchorMax - _anchorMin);
    }

    /// <summary>In local space, where the pivot is the origin.</summary>
    public Rect Rect => new(_corner.X, _corner.Y, _size.X, _size.Y);

    /// <summary>Bottom left, top left, top right, bottom right.</summary>
    public Vector3[] WorldCorners
    {
        get
        {
            var corners = new Vector3[4];
            GetWorldCorners(corners);
            return corners;
        }
    }

    private protected override Vector3 SavedPosition
    {
        get => new(0, 0, LocalPosition.Z);
        set => Place(LocalPosition with { Z = value.Z });
    }

    private (Vector2 Corner, Vector2 Size) ParentRect => Parent is RectTransform parent ? (parent._corner, parent._size) : default;

    /// <summary><see cref="WorldCorners"/> without a new array.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        Vector2 far = _corner + _size;
        corners[0] = PointToWorld(new Vector3(_corner, 0));
        corners[1] = PointToWorld(new Vector3(_corner.X, far.Y, 0));
        corners[2] = PointToWorld(new Vector3(far, 0));
        corners[3] = PointToWorld(new Vector3(far.X, _corner.Y, 0));
    }

    internal override void CopyPlacement(Transform source)
    {
        base.CopyPlacement(source);
        if (source is RectTransform rect)
        {
            _anchorMin = rect._anchorMin;
            _anchorMax = rect._anchorMax;
            _pivot = rect._pivot;
            _sizeDelta = rect._sizeDelta;
            _anchoredPosition = rect._anchoredPosition;
            FollowParentRect();
        }
    }

    internal override void FollowParentRect()
    {
        (Vector2 parentCorner, Vector2 parentSize) = ParentRect;
        Vector2 span = _anchorMax - _anchorMin;
        _anchorPoint = parentCorner + parentSize * (_anchorMin + span * _pivot);
        Place(new Vector3(_anchorPoint + _anchoredPosition, LocalPosition.Z));

        Vector2 size = parentSize * span + _sizeDelta;
        Vector2 corner = Vector2.Zero - size * _pivot;
        if (size == _size && corner == _corner)
            return;

        (_size, _corner) = (size, corner);
        foreach (Transform child in Children)
            child.FollowParentRect();

        foreach (Component component in Owner.Components)
            component.OnRectChanged();

        foreach (Component component in Parent is null ? [] : Parent.Owner.Components)
            component.OnChildRectChanged();
    }

    private protected override void OnPlacedDirectly() => _anchoredPosition = LocalPosition.AsVector2() - _anchorPoint;

    private void Change(ref Vector2 setting, Vector2 value)
    {
        if (value != setting && !IsDestroyed)
        {
            setting = value;
            FollowParentRect();
        }
    }

    private void SetOffsets(Vector2 min, Vector2 max)
    {
        SizeDelta = max - min;
        AnchoredPosition = min + (max - min) * _pivot;
    }
}
