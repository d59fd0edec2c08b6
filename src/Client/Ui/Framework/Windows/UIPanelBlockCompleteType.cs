/// <summary>Who ends the input block of a window's opening: its first render, or the window itself when it is ready.</summary>
public enum UIPanelBlockCompleteType
{
    AutoBlockComplete,
    BlockCompleteSelf,
}
