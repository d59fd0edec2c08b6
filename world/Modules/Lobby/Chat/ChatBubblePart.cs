/// <summary>One line of the chat: who spoke and when, and a bubble as large as the words.</summary>
public sealed class ChatBubblePart : Part
{
    private const float WidestText = 560, Gap = 14;

    public required HeadImage head;
    public required SceneObject portrait, newsSign, ownSkin;
    public required Text speaker, note, text;
    public required RectTransform bubble;

    /// <summary>Answers the height that it takes.</summary>
    public float Show(ChatLine line, float top)
    {
        (portrait.Active, newsSign.Active, ownSkin.Active) = (!line.IsNews, line.IsNews, line.IsOwn);
        head.Show(line.Message.Head);
        string time = Utils.FormatHHMMData((long)line.Message.SendTime);
        speaker.Content = line.IsNews ? Words.Of("Chat.System") : line.Speaker;
        note.Content = line.IsNews ? time : $"{Words.Level(line.Message.Level)}   {time}";
        note.RectTransform.AnchoredPosition = note.RectTransform.AnchoredPosition with { X = speaker.PreferredWidth + 12 };

        // The text fills the bubble but for a margin, and its height follows from its width.
        text.Content = line.Text;
        Vector2 margin = -text.RectTransform.SizeDelta;
        bubble.SizeDelta = bubble.SizeDelta with { X = Math.Min(MathF.Ceiling(text.PreferredWidth) + 2, WidestText) + margin.X };
        bubble.SizeDelta = bubble.SizeDelta with { Y = MathF.Ceiling(text.PreferredHeight) + margin.Y };

        var area = (RectTransform)sceneObject.Transform;
        area.AnchoredPosition = area.AnchoredPosition with { Y = -top };
        return bubble.SizeDelta.Y - bubble.AnchoredPosition.Y + Gap;
    }
}
