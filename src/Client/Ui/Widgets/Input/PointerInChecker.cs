using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Input;
using Engine.Scene;
using Engine.UI;

/// <summary>Tells whether the pointer lies strictly inside the parallelogram that three markers span.</summary>
public sealed class PointerInChecker : Component
{
    /// <summary>A corner and its two neighbours.</summary>
    public Transform _o = null!, _a = null!, _b = null!;

    /// <summary>Null on an overlay canvas.</summary>
    public Camera? RenderCamera => this.GetAbove<Canvas>()?.PointerCamera;

    public bool IsPointerIn
    {
        get
        {
            Vector2 origin = OnScreen(_o);
            Vector2 oa = OnScreen(_a) - origin, ob = OnScreen(_b) - origin, om = Pointer.Position - origin;
            float area = Cross(oa, ob);
            return Owner.Active && Cross(om, ob) / area is > 0 and < 1 && Cross(oa, om) / area is > 0 and < 1;
        }
    }

    private static float Cross(Vector2 first, Vector2 second) => first.X * second.Y - first.Y * second.X;

    private Vector2 OnScreen(Transform marker) => (RenderCamera?.WorldToScreen(marker.Position) ?? marker.Position).To2D();
}
