using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Particles;
using Engine.Scene;
using Engine.UI;

/// <summary>Small helpers for screens, most of them for scripts. A missing object makes a setter do nothing.</summary>
public static partial class UIUtils
{
    [ForScripts]
    public static Texture? mask_100;

    public static void SetAlpha(Graphic? graphic, float alpha) => graphic?.Color = graphic.Color.WithAlpha(alpha);

    public static void SetAlpha(OffsetEffect? shadow, float alpha) => shadow?.Color = shadow.Color.WithAlpha(alpha);

    public static void SetColor(Graphic? graphic, Color color)
    {
        if (graphic != null)
            graphic.Color = color;
    }

    public static void SetColor(SceneObject? obj, Color color) => SetColor(Find<Graphic>(obj), color);

    public static void SetColorOCanvasGroup(SceneObject? obj, Color color) => Find<OCanvasGroup>(obj)?.SetColor(color);

    public static void SetRectPos(SceneObject? obj, float x, float y) => Find<RectTransform>(obj)?.AnchoredPosition = new Vector2(x, y);

    /// <summary>A new top-level object that shows the sprite at its own size.</summary>
    public static Image CreatImage(string name, Sprite? sprite)
    {
        Image image = new SceneObject(name, typeof(RectTransform)).Add<OImage>();
        image.Sprite = sprite;
        image.SetNativeSize();
        return image;
    }

    public static void SetUIPatticleScale(SceneObject? obj, float scale) => Find<UiParticles>(obj)?.Scale = scale;

    public static void InitCanvasLayout(SceneObject? obj, BaseLayout.Layer layer) => Find<BaseLayout>(obj)?.InitLayout((int)layer);

    public static bool IsUILayer(SceneObject? obj) => obj != null && obj.LayerName is "UI" or "UIEffect";

    /// <summary>Does nothing when the object has a listener for that kind already.</summary>
    public static void AddEventTrigger(SceneObject obj, PointerEventKind eventType, Action<PointerEvent>? listener)
    {
        PointerTrigger trigger = obj.GetOrAdd<PointerTrigger>();
        if (!trigger.Has(eventType))
            trigger.Add(eventType, listener);
    }

    public static void RemoveEventTrigger(SceneObject? obj, PointerEventKind eventType)
    {
        if (Find<PointerTrigger>(obj)?.Entries is { } entries && entries.Find(entry => entry.Kind == eventType) is { } first)
            entries.Remove(first);
    }

    public static void RemoveButtonListenter(Button? button, Action? callback) => button?.Clicked.Remove(callback);

    /// <summary>The pixels that a rectangle of the UI covers.</summary>
    public static Rect UISpaceToScreen(RectTransform target) => Convert(target, point => Global.uiCamera!.WorldToScreen(point));

    /// <summary>The pixels that a rectangle in the world covers.</summary>
    public static Rect WorldSpaceToScreen(RectTransform target) => Convert(target, point => Global.Camera!.WorldToScreen(point));

    /// <summary>The rectangle in <paramref name="space"/>, a part of the UI, that covers the same pixels as one in the world.</summary>
    public static Rect WorldSpaceToUISpace(RectTransform target, Transform space)
    {
        var content = (RectTransform)Global.canvas!.Content!.Transform;
        return Convert(target, point =>
        {
            Vector3 inView = Global.Camera!.WorldToViewport(point);
            return space.PointToLocal(content.PointToWorld(((inView.To2D() - new Vector2(0.5f)) * content.Size).To3D(inView.Z)));
        });
    }

    private static T? Find<T>(SceneObject? obj) where T : class => obj == null ? null : obj.Get<T>();

    private static Rect Convert(RectTransform target, Func<Vector3, Vector3> fromWorld)
    {
        Vector2 first = fromWorld(target.PointToWorld(target.Rect.Min.To3D())).To2D();
        Vector2 second = fromWorld(target.PointToWorld(target.Rect.Max.To3D())).To2D();
        return Rect.FromCorners(Vector2.Min(first, second), Vector2.Max(first, second));
    }
}
