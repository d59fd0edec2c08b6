using System.Numerics;

/// <summary>A picture at its place in a text.</summary>
public sealed class SpriteTagInfo
{
    public int Index;
    public int Id;
    public string? Tag;
    public Vector2 Size;
    public Vector3[] Pos = new Vector3[4];
    public Vector2[] UVs = new Vector2[4];
    public Vector3 NormalPos;
}
