/// <summary>The last two lines of the chat, in the lobby's foot.</summary>
public sealed class ChatGlancePart : LivePart
{
    public required ChatGlanceLinePart line;
    public required SceneObject quiet;

    private PartList<ChatGlanceLinePart>? _lines;

    protected override string[] Keys => [ChatLog.Key];

    protected override void Refresh()
    {
        (_lines ??= new(line)).Show(ChatLog.Current.Lines.TakeLast(2), (part, said) => part.Show(said));
        quiet.Active = ChatLog.Current.Lines.Count == 0;
    }
}
