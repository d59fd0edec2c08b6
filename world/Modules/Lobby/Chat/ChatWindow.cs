using static Pbdef.CHAT_CHANNEL_TYPE;

/// <summary>The chat, with a tab for the world and one for the cross-server room. News are heard in the world.</summary>
public sealed class ChatWindow : LivePart
{
    private const float NearTheEnd = 40;

    public required ToggleGroup tabs;
    public required ScrollView view;
    public required ChatBubblePart bubble;
    public required SceneObject quiet;
    public required InputField field;
    public required Button send;

    private PartList<ChatBubblePart> _bubbles = null!;
    private bool _isCross;

    protected override string[] Keys => [ChatLog.Key];

    private float Overhang => Math.Max(view.Content!.Rect.Height - view.Viewport!.Rect.Height, 0);

    public void OnCreate()
    {
        _bubbles = new(bubble);
        send.Clicked.Add(Send);
        field.Submitted.Add(_ => Send());
        tabs.OnChosen(number =>
        {
            _isCross = number == 1;
            Refresh();
            ScrollToEnd();
        });
    }

    public void OnFirstRender() => field.BeginEditing();

    protected override void Refresh()
    {
        // Whoever has scrolled back to read is left there, unless they speak themselves.
        bool follows = view.Content!.AnchoredPosition.Y >= Overhang - NearTheEnd;
        ChatLine[] lines = [.. ChatLog.Current.Lines.Where(line => line.Channel == ChanneltypeCrossChat == _isCross)];
        float height = 0;
        _bubbles.Show(lines, (part, line) => height += part.Show(line, top: height));
        view.Content.SizeDelta = view.Content.SizeDelta with { Y = height };
        quiet.Active = lines.Length == 0;
        if (follows || lines is [.., { IsOwn: true }])
            ScrollToEnd();
    }

    private void ScrollToEnd() => view.Content!.AnchoredPosition = view.Content.AnchoredPosition with { Y = Overhang };

    private void Send()
    {
        string text = field.Content.Trim();
        field.Content = "";
        if (text != "")
            ChatLog.Current.Say(_isCross ? ChanneltypeCrossChat : ChanneltypeWorld, text, onFailure: () => GiveBack(text));
        ILBAUtils.ILBA_NextFrameCall(this, nameof(OnFirstRender));
    }

    /// <summary>A line that has not arrived need not be typed again.</summary>
    private void GiveBack(string text)
    {
        if (sceneObject != null && field.Content == "")
            field.Content = text;
    }
}
