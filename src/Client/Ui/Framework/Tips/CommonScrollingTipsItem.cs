using Engine;
using Engine.UI;

/// <summary>The text of one scrolling tip. It uses nothing of its base class, which scripts know it by.</summary>
public sealed class CommonScrollingTipsItem : UIScrollingTips
{
    [Authored]
    internal Text? _textMessage;

    public void SetMessageText(string? message) => _textMessage?.Content = message ?? "";
}
