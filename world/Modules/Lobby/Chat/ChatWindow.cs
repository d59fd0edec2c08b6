using static Pbdef.CHAT_CHANNEL_TYPE;

/// <summary>The chat, with a tab for the world and one for the cross-server room. News are heard in the world.</summary>
public sealed class ChatWindow : LivePart
{
    private const float NearTheEnd = 40;

    public required TabGroup tabs;
    public required ChatLoopListControll lines;

    /// <summary>The list's hidden template, which also measures the lines.</summary>
    public required ChatBubblePart bubble;
    public required NoMessageWrapper quiet;

    /// <summary>Its children are buttons, named as their faces are typed.</summary>
    public required Transform faces;
    public required InputField field;
    public required Button send;

    private readonly List<ChatLine> _shown = [];
    private string? _language;
    private bool _isCross;

    protected override string[] Keys => [ChatLog.Key];

    private TidalScroller Scroller => lines.scroller;

    public void OnCreate()
    {
        send.Clicked.Add(Send);
        field.Submitted.Add(_ => Send());
        field.Content = ChatLog.Current.Draft;
        field.Edited.Add(text => ChatLog.Current.Draft = text);
        foreach (Button face in faces.GetAllBelow<Button>(inactive: true))
            face.Clicked.Add(() => TypeFace(face.Name));

        tabs.onChanged = number =>
        {
            _isCross = number == 1;
            Refresh();
            ScrollToEnd();
            field.BeginEditing();
        };
    }

    // Only now has the list been created.
    public void OnStart()
    {
        lines.FlushData();
        ScrollToEnd();
    }

    public void OnFirstRender() => field.BeginEditing();

    protected override void Refresh()
    {
        // Whoever has scrolled back to read is left there, unless they speak themselves.
        bool follows = Scroller.ScrollPosition >= Scroller.ScrollSize - NearTheEnd;
        ChatLine[] heard = [.. ChatLog.Current.Lines.Where(line => line.Channel == ChanneltypeCrossChat == _isCross)];
        int known = CountShown(heard);
        if (known == 0)
        {
            lines.CleanData();
            _shown.Clear();
        }

        foreach (ChatLine line in heard[known..])
        {
            _shown.Add(line);
            lines.AddNewRow(new Data { data = line, cellSize = bubble.Fit(line) }, ShowLine);
        }

        _language = Language.CurrentLanguage;
        Scroller._Resize(keepPosition: true);
        quiet.ShowIf(heard.Length == 0);
        if (follows || heard is [.., { IsOwn: true }])
            ScrollToEnd();
    }

    /// <summary>
    /// How many of the first lines are the last of the list already. Those stay as they are, and so do older ones that the log has
    /// dropped: nothing moves under a reader's eyes.
    /// </summary>
    private int CountShown(ChatLine[] heard)
    {
        int count = Array.IndexOf(heard, _shown.LastOrDefault()) + 1;
        return _language == Language.CurrentLanguage && _shown.TakeLast(count).SequenceEqual(heard[..count]) ? count : 0;
    }

    private void ShowLine(CellView row)
    {
        var part = On<ChatBubblePart>(row.Owner);
        part.Show((ChatLine)row.data!);
        part.text.EmojiFillHandler = (image, face, _) => image.Sprite = faces.FindChild(face)!.Get<Image>()!.Sprite;
        part.text.HyperLinkClick = name =>
            LobbyModule.Leave(sceneObject, LobbyModule.HeroesId, new ParamDataBusFull { uInt0 = ChatMarkup.HeroNamed(name) });
    }

    private void ScrollToEnd() => Scroller.ScrollPosition = Scroller.ScrollSize;

    private void TypeFace(string face)
    {
        string typed = $"{field.Content}[{face}]";
        if (typed.Length <= field.CharacterLimit)
            field.Content = typed;

        field.BeginEditing();
        field.Select(field.Content.Length, field.Content.Length);
    }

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
