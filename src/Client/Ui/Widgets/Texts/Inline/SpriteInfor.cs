using System.Numerics;
using Engine;

/// <summary>Where one frame lies in a <see cref="SpriteAsset"/>.</summary>
[Authored]
public sealed class SpriteInfor
{
    public int Id;
    public Rect Rect;
    public Rect DrawTexCoord;
    public Vector2[]? Uv;
}
