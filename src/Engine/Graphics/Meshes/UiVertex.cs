using System.Numerics;

namespace Engine.Graphics;

/// <summary>A corner of a triangle. What follows <see cref="Uv0"/> reaches only the shaders that ask for it.</summary>
public struct UiVertex(Vector3 position, Color32 color, Vector2 uv0)
{
    public Vector3 Position = position;
    public Color32 Color = color;
    public Vector2 Uv0 = uv0;
    public Vector2 Uv1;
    public Vector2 Uv2;
    public Vector2 Uv3;
    public Vector3 Normal;
    public Vector4 Tangent;
}
