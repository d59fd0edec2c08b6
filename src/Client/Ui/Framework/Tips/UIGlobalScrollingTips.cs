using Engine;

/// <summary>The window that carries the scrolling tips of the whole game.</summary>
public sealed class UIGlobalScrollingTips : UICommonWindow
{
    [Authored]
    internal CommonScrollingTips? _commonScrollingTips;

    public void ShowTips(string? message)
    {
        if (_commonScrollingTips != null)
            _commonScrollingTips.ShowTips(message);
    }
}
