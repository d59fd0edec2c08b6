using System.Numerics;

namespace Engine.Scene;

/// <summary>What was set on a rectangle, to be put back later. It is copied together with whoever keeps it.</summary>
[Authored]
internal sealed class RectPlacement(RectTransform rect)
{
    public Vector2 AnchorMin = rect.AnchorMin;
    public Vector2 AnchorMax = rect.AnchorMax;
    public Vector2 Pivot = rect.Pivot;
    public Vector2 SizeDelta = rect.SizeDelta;
    public Vector3 Position = rect.AnchoredPosition3D;
    public Vector3 Angles = rect.LocalEulerAngles;
    public Vector3 Scale = rect.LocalScale;

    public void PutBack(RectTransform rect)
    {
        rect.AnchorMin = AnchorMin;
        rect.AnchorMax = AnchorMax;
        rect.Pivot = Pivot;
        rect.SizeDelta = SizeDelta;
        rect.AnchoredPosition3D = Position;
        rect.LocalEulerAngles = Angles;
        rect.LocalScale = Scale;
    }
}
