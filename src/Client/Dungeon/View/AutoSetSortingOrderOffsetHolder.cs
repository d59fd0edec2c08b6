using Engine.Scene;

/// <summary>Has the renderers and the canvas on its object sorted as if they stood <see cref="OffsetY"/> higher.</summary>
public sealed class AutoSetSortingOrderOffsetHolder : Component
{
    public float OffsetX;
    public float OffsetY;
    public float OffsetZ;
}
