namespace Engine.UI;

/// <summary>A component that is told when a press that began on it ends, wherever that is, or is lost to another object's drag.</summary>
public interface IPointerUp
{
    void PointerUp(PointerEvent pointer);
}
