/// <summary>One line of the chat: who spoke and when, and a bubble as large as the words.</summary>
public sealed class ChatBubblePart : Part
{
    private const float WidestText = 560, Gap = 14;

    public required HeadImage head;
    public required SceneObject portrait, newsSign, ownSkin;
    public required Text speaker, note;
    public required NewEmojiText text;
    public required RectTransform bubble;

    public void Show(ChatLine line)
    {
        portrait.Active = !line.IsNews;
        newsSign.Active = line.IsNews;
        ownSkin.Active = line.IsOwn;
        head.Show(line.Message.Head);
        string time = Utils.FormatHHMMData((long)line.Message.SendTime);
        speaker.Content = line.IsNews ? Localized.Of("Chat.System") : line.Speaker;
        note.Content = line.IsNews ? time : $"{Localized.Level(line.Message.Level)}   {time}";
        note.RectTransform.AnchoredPosition = note.RectTransform.AnchoredPosition with { X = speaker.PreferredWidth + 12 };
        Fit(line);
    }

    /// <summary>Gives the bubble the words and their size, and answers the height of the whole line.</summary>
    public float Fit(ChatLine line)
    {
        // The text fills the bubble but for a margin, is never wider than that, and its height follows from its width.
        text.Content = ChatMarkup.Of(line.Text);
        Vector2 margin = -text.RectTransform.SizeDelta;
        bubble.SizeDelta = bubble.SizeDelta with { X = WidestText + margin.X };
        bubble.SizeDelta = bubble.SizeDelta with { X = MathF.Ceiling(text.PreferredWidth) + 2 + margin.X };
        bubble.SizeDelta = bubble.SizeDelta with { Y = MathF.Ceiling(text.PreferredHeight) + margin.Y };
        return bubble.SizeDelta.Y - bubble.AnchoredPosition.Y + Gap;
    }
}
