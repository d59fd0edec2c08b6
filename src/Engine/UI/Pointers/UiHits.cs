using System.Numerics;
using Engine.Scene;

namespace Engine.UI;

/// <summary>Finds the graphics that take a pointer at a screen point. <see cref="ScreenPoints"/> tells where it meets them.</summary>
public static class UiHits
{
    private static readonly List<Graphic> Drawn = [];

    /// <summary>All hits, the topmost first.</summary>
    public static List<Graphic> Under(Vector2 point)
    {
        List<Graphic> hits = [];
        Graphic.CollectInDrawOrder(hits);
        hits.RemoveAll(graphic => !IsHit(graphic, point));
        hits.Reverse();
        return hits;
    }

    public static Graphic? Top(Vector2 point)
    {
        Graphic.CollectInDrawOrder(Drawn);
        Graphic? hit = null;
        for (int i = Drawn.Count - 1; i >= 0 && hit is null; i--)
            hit = IsHit(Drawn[i], point) ? Drawn[i] : null;
        Drawn.Clear();
        return hit;
    }

    private static bool IsHit(Graphic graphic, Vector2 point)
    {
        // The rows that a long list has scrolled out of sight are passed over cheaply. An empty mesh says nothing about its rectangle.
        if (!graphic.TakesPointer || graphic.Paint is { IsCulled: true, Vertices.IsEmpty: false } || !graphic.Covers(point))
            return false;

        Canvas canvas = graphic.Canvas!;
        if (canvas.Transform.GetEnabled<CanvasInput>() is null || !CanvasGroup.AllowsPointers(graphic.Transform))
            return false;
        foreach (Component component in graphic.Owner.Components)
        {
            if (component is IPointerFilter filter && component.IsLive && !Accepts(filter, point, canvas))
                return false;
        }
        return true;
    }

    private static bool Accepts(IPointerFilter filter, Vector2 point, Canvas canvas)
    {
        try
        {
            return filter.AcceptsHit(point, canvas.PointerCamera);
        }
        catch (Exception exception)
        {
            GameConsole.Exception(exception, filter);
            return false;
        }
    }
}
