using Pbdef;
using Protocol;

namespace Velquin.Server;

/// <summary>
/// The chat. The world channel reaches every player on the game link, the cross-server channel those of one room on the chat link.
/// A speaker gets the own message in the answer, everybody else as a notification.
/// </summary>
public sealed class ChatRooms
{
    public const uint RoomCount = 10;
    public const int LongestMessage = 500;

    private const int HistoryLength = 50;
    private const uint World = (uint)CHAT_CHANNEL_TYPE.ChanneltypeWorld;
    private const uint CrossServer = (uint)CHAT_CHANNEL_TYPE.ChanneltypeCrossChat;

    private readonly GameServer _server;

    // The world channel at 0, then the rooms by their numbers.
    private readonly Queue<DbChatMessage>[] _histories =
        [.. Enumerable.Range(0, (int)RoomCount + 1).Select(_ => new Queue<DbChatMessage>())];
    private ulong _lastMessageId;

    internal ChatRooms(GameServer server)
    {
        _server = server;
        RequestRouter requests = server.Requests;
        requests.Handle<CrossChatLoginReq>(Invite);
        requests.Handle<CrossChatGetRoomListReq>(ListRooms);
        requests.Handle<CrossChatChangeRoomReq>(ChangeRoom);
        requests.Handle<CrossChatOnlineReq>((call, _) => call.Succeed(), Access.PlayerOnEitherLink);
        requests.Handle<ChatInitReq>(Open, Access.PlayerOnEitherLink);
        requests.Handle<ChatGetHistoryMessageReq>(Recall, Access.PlayerOnEitherLink);
        requests.Handle<ChatReq>(Say, Access.PlayerOnEitherLink);
    }

    /// <summary>Asks every client to log in to the chat again. Unless forced, a client obeys at most once in five seconds.</summary>
    public void DemandRelogin(bool forced) =>
        _server.Chat.Push((uint)CmdId.CCrossChatNeedRelogin, new CommonRsp { Uint32Data0 = forced ? 1u : 0u });

    /// <summary>Tells everybody who is online of the caller's deed. Clients word it in their own language.</summary>
    /// <param name="textKey">A text with places for the player's name, the subject and the number.</param>
    internal void Announce(Call call, string textKey, string subjectKey, uint number)
    {
        DbChatMessage news = Sign($"{textKey} {subjectKey}", call);
        news.Param1 = number;
        var notification = new ChatMessageNotify { Msg = news, ChannelType = (uint)CHAT_CHANNEL_TYPE.ChanneltypeSystem };
        foreach (Connection link in _server.Players.All.Select(player => player.GameLink).OfType<Connection>())
            call.Push(link, notification);
    }

    private CrossChatLoginRsp Invite(Call call, CrossChatLoginReq request)
    {
        call.Player.InviteToChat(call.Now);
        return new CrossChatLoginRsp { ServerIp = Port.Host, ServerPort = (uint)_server.Chat.Number, ServerIndex = call.Player.ChatRoom };
    }

    private CrossChatGetRoomListRsp ListRooms(Call call, CrossChatGetRoomListReq request)
    {
        var answer = new CrossChatGetRoomListRsp { StartIndex = Math.Max(request.StartId, 1), TotalCount = RoomCount };
        for (uint room = answer.StartIndex; room <= RoomCount; room++)
            answer.PageRoomList.Add(new() { RoomId = room });
        return answer;
    }

    private IMessage? ChangeRoom(Call call, CrossChatChangeRoomReq request)
    {
        if (request.NewRoomId is 0 or > RoomCount)
            return call.Refuse(ErrorCode.ECrossChatInvalidRoomId);
        if (request.NewRoomId == call.Player.ChatRoom)
            return call.Refuse(ErrorCode.ECrossChatChangeSameRoom);

        call.Player.ChatRoom = request.NewRoomId;
        call.Player.InviteToChat(call.Now);
        return new CrossChatChangeRoomRsp { ServerIp = Port.Host, ServerPort = (uint)_server.Chat.Number, ServerIndex = request.NewRoomId };
    }

    private ChatInitRsp Open(Call call, ChatInitReq request)
    {
        var answer = new ChatInitRsp();
        answer.WorldMsgs.AddRange(HistoryOf(World, call.Player)!);
        return answer;
    }

    private IMessage? Recall(Call call, ChatGetHistoryMessageReq request)
    {
        if (HistoryOf(request.ChannelType, call.Player) is not { } history)
            return call.Refuse(ErrorCode.EChatGetHistoryMessageFailed);
        var answer = new ChatGetHistoryMessageRsp();
        answer.Msgs.AddRange(history);
        return answer;
    }

    private IMessage? Say(Call call, ChatReq request)
    {
        if (string.IsNullOrWhiteSpace(request.Message) || HistoryOf(request.ChannelType, call.Player) is not { } history)
            return call.Refuse(ErrorCode.EChatSendInvalidParam);
        if (request.Message.Length > LongestMessage)
            return call.Refuse(ErrorCode.EStringTooLong);

        DbChatMessage message = Sign(request.Message, call);
        history.Enqueue(message);
        if (history.Count > HistoryLength)
            history.Dequeue();

        var notification = new ChatMessageNotify { Msg = message, ChannelType = request.ChannelType };
        foreach (Player other in _server.Players.All)
        {
            bool isListening = other != call.Player && HistoryOf(request.ChannelType, other) == history;
            if (isListening && (request.ChannelType == World ? other.GameLink : other.ChatLink) is { } link)
                call.Push(link, notification);
        }
        return new ChatRsp { NewMsg = message };
    }

    private DbChatMessage Sign(string text, Call call)
    {
        UserPropertyBlockBase speaker = call.Player.Data.PropertyInfo!.Base!;
        return new DbChatMessage
        {
            Sid = ++_lastMessageId,
            Message = text,
            SendTime = (ulong)call.Now.ToUnixTimeSeconds(),
            SenderUid = speaker.Uid,
            SenderSvrId = speaker.ServerId,
            SenderName = speaker.Name,
            Level = speaker.Level,
            VipLevel = speaker.VipLevel,
            Head = speaker.Head,
            HeadFrame = speaker.HeadFrame,
            ChatFrame = speaker.ChatFrame,
        };
    }

    /// <summary>Null for a channel that this world does not have.</summary>
    private Queue<DbChatMessage>? HistoryOf(uint channel, Player player) => channel switch
    {
        World => _histories[0],
        CrossServer => _histories[player.ChatRoom],
        _ => null,
    };
}
