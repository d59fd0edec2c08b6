namespace Engine.UI;

/// <summary>The kinds of pointer event, one for each handler interface.</summary>
public enum PointerEventKind
{
    Enter,
    Exit,
    Down,
    Up,
    Click,
    DragBegin,
    Drag,
    DragEnd,
    Scroll,
}
