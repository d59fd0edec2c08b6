namespace Velquin.Content;

/// <summary>
/// Makes and places the objects of a template. Places are given as in a drawing: from the parent's upper left corner, y downwards.
/// Place a parent before its children; every call answers what it was called on.
/// </summary>
[Helper]
public static class Placement
{
    /// <summary>An empty child that fills its parent until it is placed.</summary>
    public static RectTransform Child(this Component parent, string name)
    {
        var child = new SceneObject(name, typeof(RectTransform)) { Layer = parent.Owner.Layer };
        child.Transform.SetParent(parent.Transform, false);
        return child.Transform.Area().Fill();
    }

    /// <summary>A child without a size, at the parent's middle or that far from it. What lies in it turns about it.</summary>
    public static RectTransform EmptyChild(this Component parent, string name, float x = 0, float y = 0) =>
        parent.Child(name).Sized(0, 0).With(child => child.AnchoredPosition = new Vector2(x, -y));

    /// <summary>The rectangle of the component's object.</summary>
    public static RectTransform Area(this Component component) => (RectTransform)component.Transform;

    /// <summary>A further component on the same object.</summary>
    public static T Add<T>(this Component component) where T : Component => component.Owner.Add<T>();

    /// <summary>A piece of a widget by its path, such as the "Label" of a button.</summary>
    public static T Find<T>(this Component widget, string path) where T : Component =>
        widget.Transform.FindChild(path)?.Get<T>()
            ?? throw new ContentException($"\"{widget.Name}\" has no {typeof(T).Name} at \"{path}\"");

    /// <summary>Places by the upper left corner and gives a size.</summary>
    public static T At<T>(this T item, float x, float y, float width, float height) where T : Component =>
        item.Sized(width, height).At(x, y);

    /// <summary>Places by the upper left corner.</summary>
    public static T At<T>(this T item, float x, float y) where T : Component
    {
        var size = item.Area().Rect.Size;
        return item.Around(x + size.X / 2, y + size.Y / 2);
    }

    /// <summary>Places by the middle.</summary>
    public static T Around<T>(this T item, float x, float y) where T : Component
    {
        var area = item.Area();
        Attach(area, ShareOf(Anchor.UpperLeft));
        area.AnchoredPosition = new Vector2(x, -y) + area.SizeDelta * (area.Pivot - new Vector2(0.5f));
        return item;
    }

    /// <summary>Puts the middle on a corner, an edge or the middle of the parent, moved by x and y, and keeps it there.</summary>
    public static T On<T>(this T item, Anchor anchor, float x = 0, float y = 0) where T : Component
    {
        var (share, parent) = (ShareOf(anchor), ParentSize(item.Area()));
        return item.Around(share.X * parent.X + x, (1 - share.Y) * parent.Y + y).Pin(anchor);
    }

    public static T Sized<T>(this T item, float width, float height) where T : Component
    {
        var area = item.Area();
        Attach(area, (area.AnchorMin + area.AnchorMax) / 2);
        area.SizeDelta = new Vector2(width, height);
        return item;
    }

    /// <summary>Leaves the item where it is, and makes it follow that corner or edge when the parent has another size.</summary>
    public static T Pin<T>(this T item, Anchor anchor) where T : Component
    {
        Attach(item.Area(), ShareOf(anchor));
        return item;
    }

    /// <summary>Leaves the item where it is, and makes its width follow the parent's.</summary>
    public static T Widen<T>(this T item) where T : Component
    {
        var area = item.Area();
        Attach(area, area.AnchorMin with { X = 0 }, area.AnchorMax with { X = 1 });
        return item;
    }

    /// <summary>Leaves the item where it is, and makes its height follow the parent's.</summary>
    public static T Heighten<T>(this T item) where T : Component
    {
        var area = item.Area();
        Attach(area, area.AnchorMin with { Y = 0 }, area.AnchorMax with { Y = 1 });
        return item;
    }

    /// <summary>Fills the parent but for a margin; a negative one reaches beyond it.</summary>
    public static T Fill<T>(this T item, float margin = 0) where T : Component => item.Fill(margin, margin, margin, margin);

    public static T Fill<T>(this T item, float sides, float ends) where T : Component => item.Fill(sides, ends, sides, ends);

    public static T Fill<T>(this T item, float left, float top, float right, float bottom) where T : Component
    {
        var area = item.Area();
        (area.AnchorMin, area.AnchorMax) = (Vector2.Zero, Vector2.One);
        (area.OffsetMin, area.OffsetMax) = (new Vector2(left, bottom), new Vector2(-right, -top));
        return item;
    }

    /// <summary>Leaves the item where it is, and makes it turn, scale and grow about that point of its own.</summary>
    public static T Hinged<T>(this T item, Anchor pivot) where T : Component
    {
        var area = item.Area();
        var (min, max) = (area.OffsetMin, area.OffsetMax);
        area.Pivot = ShareOf(pivot);
        (area.OffsetMin, area.OffsetMax) = (min, max);
        return item;
    }

    public static T Scaled<T>(this T item, float scale, bool mirrored = false) where T : Component
    {
        item.Transform.LocalScale = new Vector3(mirrored ? -scale : scale, scale, 1);
        return item;
    }

    /// <summary>Switches the object on or off; scripts show what begins hidden.</summary>
    public static T Shown<T>(this T item, bool shown) where T : Component
    {
        item.Owner.Active = shown;
        return item;
    }

    /// <summary>Sets further fields in the middle of a chain of calls.</summary>
    public static T With<T>(this T item, Action<T> change) where T : Component
    {
        change(item);
        return item;
    }

    private static Vector2 ShareOf(Anchor anchor) => new((int)anchor % 3 * 0.5f, 1 - (int)anchor / 3 * 0.5f);

    private static Vector2 ParentSize(RectTransform area) => (area.Parent as RectTransform)?.Rect.Size ?? Vector2.Zero;

    private static void Attach(RectTransform area, Vector2 point) => Attach(area, point, point);

    /// <summary>Changes the anchors without moving the rectangle.</summary>
    private static void Attach(RectTransform area, Vector2 anchorMin, Vector2 anchorMax)
    {
        var parent = ParentSize(area);
        var min = area.OffsetMin + parent * (area.AnchorMin - anchorMin);
        var max = area.OffsetMax + parent * (area.AnchorMax - anchorMax);
        (area.AnchorMin, area.AnchorMax) = (anchorMin, anchorMax);
        (area.OffsetMin, area.OffsetMax) = (min, max);
    }
}
