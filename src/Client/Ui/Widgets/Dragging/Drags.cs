using System.Numerics;
using Engine.Scene;
using Engine.UI;

/// <summary>The arithmetic that the dragged widgets share.</summary>
internal static class Drags
{
    /// <summary>The pointer's movement in units of the widget's canvas, so that it stays under the pointer in any window.</summary>
    public static Vector2 Step(Component widget, PointerEvent pointer) => pointer.Delta / (widget.GetAbove<Canvas>()?.ScaleFactor ?? 1);

    /// <summary>How far a centred map can move each way and still cover its frame; a smaller one stays in the middle.</summary>
    public static Vector2 Overhang(RectTransform map, float scale, RectTransform? frame) =>
        frame == null ? Vector2.Zero : Vector2.Max(Vector2.Zero, (map.Rect.Size * scale - frame.Rect.Size) / 2);

    /// <summary>A clamp that stands crossed bounds: the minimum wins.</summary>
    public static float Within(float value, float min, float max) => Math.Max(min, Math.Min(max, value));
}
