using Engine;

/// <summary>A point that dents a <see cref="UICrushImage"/>, and its radius, in the image's own units.</summary>
[Authored]
public sealed class UICrushImageForce
{
    public float x, y, r;
}
