/// <summary>Something that was said in a channel of the chat.</summary>
public sealed record ChatLine(CHAT_CHANNEL_TYPE Channel, DbChatMessage Message)
{
    public bool IsNews => Channel == CHAT_CHANNEL_TYPE.ChanneltypeSystem;

    public bool IsOwn => !IsNews && Message.SenderUid == Global.userData.Uid;

    /// <summary>
    /// On one line and through the word filter. News come as two text keys, the sentence and its subject, and are worded here.
    /// Other players wrote part of this, so it belongs into labels that read no mark-up, or through <see cref="ChatMarkup"/>.
    /// </summary>
    public string Text => OneLine(IsNews && Message.Message.Split(' ') is [var sentence, var subject]
        ? Localized.Of(sentence, Message.SenderName, Localized.Of(subject), Message.Param1)
        : SystemUtil.ChatFilter(Message.Message));

    public string Speaker => OneLine(Message.SenderName);

    private static string OneLine(string text) => text.ReplaceLineEndings(" ");
}
