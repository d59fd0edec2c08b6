using System.Numerics;
using Engine.Scene;

namespace Engine.Graphics;

/// <summary>The rectangle of a clip mask within those around it, in the plane of its root canvas.</summary>
internal sealed class ClipArea(Component mask)
{
    private Matrix4x4 _worldToCanvas;

    public ClipArea? Outer { get; set; }

    public IDrawSpace? Space { get; set; }

    public Rect Rect { get; private set; }

    /// <summary>Whether the last <see cref="Refresh"/> found another rectangle.</summary>
    public bool HasChanged { get; private set; }

    /// <summary>The outer area must have been refreshed before.</summary>
    public void Refresh()
    {
        Matrix4x4.Invert(Space!.Transform.LocalToWorld, out _worldToCanvas);
        var transform = (RectTransform)mask.Transform;
        Rect rect = InCanvas(transform.Rect, transform);
        rect = Outer?.Rect.Intersect(rect) ?? rect;
        HasChanged = !rect.Equals(Rect);
        Rect = rect;
    }

    public bool Excludes(Paint paint, Transform transform)
    {
        // The mesh of a quad source says nothing of where its quads are.
        if (paint.QuadSource is not null)
            return false;

        Bounds bounds = paint.Bounds;
        return Rect.Width <= 0 || Rect.Height <= 0 || !Rect.Overlaps(InCanvas(new Rect(bounds.Min.To2D(), bounds.Size.To2D()), transform));
    }

    private Rect InCanvas(Rect local, Transform transform)
    {
        Matrix4x4 toCanvas = transform.LocalToWorld * _worldToCanvas;
        Vector2 center = Vector2.Transform(local.Center, toCanvas);
        Vector2 size = Vector2.Abs(toCanvas.X.AsVector2() * local.Width) + Vector2.Abs(toCanvas.Y.AsVector2() * local.Height);
        return new Rect(center - size / 2, size);
    }
}
