using Engine.Scene;

/// <summary>A line of chat in an inline text.</summary>
public sealed class MyChatItem : Component
{
    public InlineText text = null!;

    public string Text
    {
        get => text.Content;
        set => text.Content = value;
    }
}
