/// <summary>The notice board. A notice counts as read once it has been open.</summary>
public sealed class NoticesWindow : LivePart
{
    public required VirtualList list;
    public required SceneObject sheet;
    public required NoMessageWrapper nothing;
    public required Text title, sender;
    public required RichText text;

    private readonly List<VirtualListItem> _rows = [];
    private DbMailItem[]? _notices;
    private DbMailItem? _chosen;

    protected override string[] Keys => [];

    public void OnCreate()
    {
        // A link in a notice names a window of the lobby.
        text.SetListener((_, window) => LobbyModule.Leave(sceneObject, window!));
        list.OnReleaseItem = row => _rows.Remove(row);
        list.OnRequestItem = row =>
        {
            _rows.Add(row);
            ShowRow(row);
        };
    }

    public void OnOpen(ParamDataBusFull? data)
    {
        sceneObject.Get<WindowMotion>()!.WaitWhile(() => _notices == null);
        ServerRequests.Ask<MailGetRsp>(new MailGetReq(), Show);
    }

    private void Show(MailGetRsp answer)
    {
        if (sceneObject == null)
            return;

        _notices = [.. answer.MailList];
        list.Rebuild(_notices.Length);
        list.Fill();
        Choose(Array.Find(_notices, notice => !notice.Readed) ?? _notices.FirstOrDefault());
    }

    protected override void Refresh()
    {
        _rows.ForEach(ShowRow);
        sheet.Active = _chosen != null;
        nothing.ShowIf(_notices is []);

        var wording = TableRow.Get<MAIL_CONF>(_chosen?.TemplateId ?? 0);
        title.Content = Localized.Of(wording.Title);
        text.Content = Localized.Of(wording.Content);

        // Icons and underlines are placed by the text's first EachFrame after its layout. Laid out now, it has them in this very frame.
        text.UpdateMesh();
        sender.Content = Localized.Of(wording.Name);
    }

    private void ShowRow(VirtualListItem row)
    {
        DbMailItem notice = _notices![row.Index];
        On<NoticeRowPart>(row.sceneObject).Show(notice, notice == _chosen, Choose);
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
