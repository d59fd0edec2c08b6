using Pbdef;
using Protocol;

namespace Velquin.Server;

/// <summary>
/// The notices. They travel as letters that everybody has got: the client finds the wording in its own table and language, and a
/// player's data only remembers which were read.
/// </summary>
internal sealed class NoticeBoard
{
    private const string ReadKey = "notice.read";

    private readonly Tables _tables;

    public NoticeBoard(GameServer server)
    {
        _tables = server.Tables;
        server.Requests.Handle<MailGetReq>(List);
        server.Requests.Handle<MailReadReq>(MarkRead);
    }

    public static bool HasRead(UserData data, ulong id) =>
        data.CommonKeyValueStr?.Data.Any(pair => pair.Key == ReadKey && pair.Value == $"{id}") == true;

    private MailGetRsp List(RequestContext context, MailGetReq request)
    {
        var answer = new MailGetRsp();
        foreach (uint id in _tables.Notices.Keys.Order())
            answer.MailList.Add(new DbMailItem { Sid = id, TemplateId = id, Readed = HasRead(context.Player.Data, id) });
        return answer;
    }

    private IMessage? MarkRead(RequestContext context, MailReadReq request)
    {
        if (!_tables.Notices.Keys.Any(id => id == request.Sid))
            return context.Refuse(ErrorCode.EMailNotExist);

        UserData data = context.Player.Data;
        if (!HasRead(data, request.Sid))
            (data.CommonKeyValueStr ??= new()).Data.Add(new KeyValuePairStringString { Key = ReadKey, Value = $"{request.Sid}" });
        RedPoints.Update(context, _tables);
        return context.Succeed();
    }
}
