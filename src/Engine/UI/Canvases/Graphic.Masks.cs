using System.Numerics;
using Engine.Graphics;
using Engine.Scene;

namespace Engine.UI;

public abstract partial class Graphic
{
    /// <summary>Raised with the new state when a clip mask has culled it or shows it again.</summary>
    public Signal<bool> CullStateChanged => field ??= new();

    /// <summary>Fills the list with the live graphics on enabled canvases, in the order of drawing: the topmost comes last.</summary>
    public static void CollectInDrawOrder(List<Graphic> graphics)
    {
        graphics.Clear();
        DrawOrder.Refresh();
        for (float depth = float.NegativeInfinity, next; !float.IsNaN(depth); depth = next)
            next = CollectAt(depth, graphics);
    }

    /// <summary>A clip mask has culled it or shows it again; see <see cref="Paint.IsCulled"/>.</summary>
    public virtual void CullingChanged()
    {
    }

    /// <summary>Whether a screen point lies on it and within the rectangles of its masks.</summary>
    public bool Covers(Vector2 screenPoint)
    {
        if (Canvas is not { } canvas)
            return false;
        Camera? camera = canvas.PointerCamera;
        if (!RectTransform.ContainsScreenPoint(screenPoint, camera, out Vector2 local) || !CoversLocal(local))
            return false;

        for (Transform? above = Maskable ? MaskedParent(Transform) : null; above is not null; above = MaskedParent(above))
        {
            bool isMask = above.Get<ClipMask>() is { IsLive: true } || above.Get<StencilMask>() is { IsLive: true };
            if (isMask && !((RectTransform)above).ContainsScreenPoint(screenPoint, camera, out _))
                return false;
        }
        return true;
    }

    void IPainter.Submit(ref DrawScope scope)
    {
        if (scope.Space is null || scope.HidesGraphics)
            return;

        StencilMask? mask = this.Get<StencilMask>() is { IsLive: true } found ? found : null;
        if (mask is null || mask.ShowsGraphic)
            DrawOrder.Add(Paint, scope, Maskable || mask is not null);
        if (mask is not null)
            scope.MaskBelow ??= Paint;
    }

    void IPainter.OnCulled(bool culled)
    {
        CullStateChanged.Invoke(culled);
        CullingChanged();
    }

    /// <summary>The parent, unless masks end here because a canvas sorts by itself.</summary>
    public static Transform? MaskedParent(Transform transform) =>
        transform.Get<Canvas>() is { OverrideSorting: true } ? null : transform.Parent;

    /// <summary>Whether a point of its rectangle counts as part of it.</summary>
    protected virtual bool CoversLocal(Vector2 point) => true;

    /// <summary>
    /// Adds what the cameras of one depth draw, the overlay being the deepest; answers the next depth, or NaN after the last.
    /// </summary>
    private static float CollectAt(float depth, List<Graphic> graphics)
    {
        float next = float.NaN;
        float ownDepth = 0;
        IDrawSpace? space = null;
        foreach (ref readonly DrawItem item in DrawOrder.Items)
        {
            if (item.Paint.Owner is not Graphic graphic || item.State.Stencil == StencilStep.Lower)
                continue;
            if (!ReferenceEquals(space, item.State.Space))
            {
                space = item.State.Space;
                ownDepth = ((Canvas)space!).PointerCamera?.Depth ?? float.PositiveInfinity;
            }

            if (ownDepth == depth && !(graphics is [.., var last] && ReferenceEquals(last, graphic)))
                graphics.Add(graphic);
            else if (ownDepth > depth)
                next = float.MinNumber(next, ownDepth);
        }
        return next;
    }
}
