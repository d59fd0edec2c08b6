namespace Engine.UI;

/// <summary>A component that is told of every movement of a drag that began on it.</summary>
public interface IDrag
{
    void Drag(PointerEvent pointer);
}
