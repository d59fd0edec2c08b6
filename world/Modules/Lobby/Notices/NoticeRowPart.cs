/// <summary>One notice in the board's list.</summary>
public sealed class NoticeRowPart : PressablePart
{
    public required Text title, sender;
    public required SceneObject chosen, unread;

    public void Show(DbMailItem notice, bool isChosen, Action<DbMailItem> choose)
    {
        var wording = TableRow.Get<MAIL_CONF>(notice.TemplateId);
        title.Content = Localized.Of(wording.Title);
        sender.Content = Localized.Of(wording.Name);
        chosen.Active = isChosen;
        // NoticesWindow sets Readed before it refreshes its rows, so the mark goes without waiting
        // for the server.
        unread.Active = !notice.Readed;
        // Assigned, not added: a row shown again for another notice drops the earlier one.
        Clicked = () => choose(notice);
    }
}
