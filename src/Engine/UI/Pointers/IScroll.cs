namespace Engine.UI;

/// <summary>A component that is told when the wheel turns over its object.</summary>
public interface IScroll
{
    void Scroll(PointerEvent pointer);
}
