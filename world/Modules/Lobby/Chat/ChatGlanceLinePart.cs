using static Pbdef.CHAT_CHANNEL_TYPE;

/// <summary>A line of the chat behind the tag of its channel, cut off where the room ends.</summary>
public sealed class ChatGlanceLinePart : Part
{
    private const int MostThatFit = 80;

    public required SceneObject world, cross, news;
    public required Text speaker, text;

    public void Show(ChatLine line)
    {
        (world.Active, cross.Active, news.Active) = (line.Channel == ChanneltypeWorld, line.Channel == ChanneltypeCrossChat, line.IsNews);
        speaker.Content = line.IsNews ? "" : Words.Of("Chat.Said", line.Speaker);
        text.Rect().OffsetMin = text.Rect().OffsetMin with { X = line.IsNews ? 0 : speaker.PreferredWidth + 4 };

        string whole = text.Content = line.Text;
        for (int length = Math.Min(whole.Length - 1, MostThatFit); length >= 0 && text.PreferredWidth > text.Rect().Rect.Width; length--)
        {
            if (!char.IsLowSurrogate(whole[length]))
                text.Content = whole[..length] + "…";
        }
    }
}
