/// <summary>The notice board. A notice counts as read once it has been open.</summary>
public sealed class NoticesWindow : LivePart
{
    public required NoticeRowPart row;
    public required SceneObject sheet, nothing;
    public required Text title, text, sender;

    private PartList<NoticeRowPart>? _rows;
    private DbMailItem[]? _notices;
    private DbMailItem? _chosen;

    protected override string[] Keys => [];

    public void OnOpen(ParamDataBusFull? data) => ServerRequests.Ask<MailGetRsp>(new MailGetReq(), answer =>
    {
        if (sceneObject == null)
            return;
        _notices = [.. answer.MailList];
        Choose(Array.Find(_notices, notice => !notice.Readed) ?? _notices.FirstOrDefault());
    });

    protected override void Refresh()
    {
        (_rows ??= new(row)).Show(_notices ?? [], (part, notice) => part.Show(notice, notice == _chosen, Choose));
        (sheet.Active, nothing.Active) = (_chosen != null, _notices is []);

        var wording = Rows.Get<MAIL_CONF>(_chosen?.TemplateId ?? 0);
        (title.Content, text.Content, sender.Content) = (Words.Of(wording.Title), Words.Of(wording.Content), Words.Of(wording.Name));
    }

    private void Choose(DbMailItem? notice)
    {
        _chosen = notice;
        if (notice is { Readed: false })
        {
            notice.Readed = true;
            ServerRequests.Ask<MailReadRsp>(new MailReadReq { Sid = notice.Sid });
        }
        Refresh();
    }
}
