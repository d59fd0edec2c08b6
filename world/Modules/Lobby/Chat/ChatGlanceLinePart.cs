using static Pbdef.CHAT_CHANNEL_TYPE;

/// <summary>A line of the chat behind the tag of its channel, cut off where the room ends.</summary>
public sealed class ChatGlanceLinePart : Part
{
    private const float Gap = 4;

    public required SceneObject world, cross, news;
    public required EllipsisOnOverflowText speaker, words;

    public void Show(ChatLine line)
    {
        world.Active = line.Channel == ChanneltypeWorld;
        cross.Active = line.Channel == ChanneltypeCrossChat;
        news.Active = line.IsNews;
        speaker.text = line.IsNews ? "" : line.Speaker;

        // The colon, which is wide in Chinese, takes nothing from the name.
        Text name = speaker.Get<Text>()!;
        if (!line.IsNews)
            name.Content = Localized.Of("Chat.Said", name.Content);
        var room = (RectTransform)words.Transform;
        room.OffsetMin = room.OffsetMin with { X = line.IsNews ? 0 : name.PreferredWidth + Gap };
        words.text = ChatMarkup.WithoutFaces(line.Text);
    }
}
