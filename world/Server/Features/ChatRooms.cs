/*
 * Keeps the latest messages of the world channel and of each room in memory, and passes new ones
 * on to whoever shares the channel. HistoryOf ties it together: it maps a channel and a player to
 * one queue, and that queue decides what is read back, where a new message goes and who hears it.
 * For the rooms, a client first asks on the game link for the address and its room number, then
 * uses the chat link. Changing rooms stores the new number and invites the player again.
 */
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
    /// <summary>
    /// Sign raises this for chat messages and announcements alike, so both draw on one sequence,
    /// which starts at 1.
    /// </summary>
    private ulong _lastMessageId;

    internal ChatRooms(GameServer server)
    {
        _server = server;
        RequestRouter requests = server.Requests;
        requests.Handle<CrossChatLoginReq>(Invite);
        requests.Handle<CrossChatGetRoomListReq>(ListRooms);
        requests.Handle<CrossChatChangeRoomReq>(ChangeRoom);
        requests.Handle<CrossChatOnlineReq>((context, _) => context.Succeed(), Access.PlayerOnEitherLink);
        requests.Handle<ChatInitReq>(Open, Access.PlayerOnEitherLink);
        requests.Handle<ChatGetHistoryMessageReq>(Recall, Access.PlayerOnEitherLink);
        requests.Handle<ChatReq>(Say, Access.PlayerOnEitherLink);
    }

    /// <summary>Asks every client to log in to the chat again. Unless forced, a client obeys at most once in five seconds.</summary>
    public void DemandRelogin(bool forced) =>
        _server.Chat.Push((uint)CmdId.CCrossChatNeedRelogin, new CommonRsp { Uint32Data0 = forced ? 1u : 0u });

    /// <summary>The same for one client, not forced.</summary>
    internal static void DemandRelogin(Connection link) => link.Send((uint)CmdId.CCrossChatNeedRelogin, 0, new CommonRsp());

    /// <summary>Tells everybody who is online of the caller's deed. Clients word it in their own language.</summary>
    /// <param name="textKey">A text with places for the player's name, the subject and the number.</param>
    internal void Announce(RequestContext context, string textKey, string subjectKey, uint number)
    {
        // The message text holds the two keys with a space between them, and the number travels in
        // Param1. The news enters no history, so it can't be recalled later.
        DbChatMessage news = Sign($"{textKey} {subjectKey}", context);
        news.Param1 = number;
        var notification = new ChatMessageNotify { Msg = news, ChannelType = (uint)CHAT_CHANNEL_TYPE.ChanneltypeSystem };
        // OfType drops the null links, so players without a game link are passed over. The caller
        // is not left out.
        foreach (Connection link in _server.Players.All.Select(player => player.GameLink).OfType<Connection>())
            context.Push(link, notification);
    }

    private CrossChatLoginRsp Invite(RequestContext context, CrossChatLoginReq request)
    {
        context.Player.InviteToChat(context.Now);
        return new CrossChatLoginRsp
        {
            ServerIp = Port.Host,
            ServerPort = (uint)_server.Chat.Number,
            ServerIndex = context.Player.ChatRoom,
        };
    }

    private CrossChatGetRoomListRsp ListRooms(RequestContext context, CrossChatGetRoomListReq request)
    {
        // A start of 0 counts as 1. A start of 8 lists rooms 8, 9 and 10, and one above 10 gives
        // an empty list with the same total.
        var answer = new CrossChatGetRoomListRsp { StartIndex = Math.Max(request.StartId, 1), TotalCount = RoomCount };
        for (uint room = answer.StartIndex; room <= RoomCount; room++)
            answer.PageRoomList.Add(new() { RoomId = room });
        return answer;
    }

    private IMessage? ChangeRoom(RequestContext context, CrossChatChangeRoomReq request)
    {
        // Room 0 must stay out of reach: the room number is the index into the histories, and
        // index 0 belongs to the world channel.
        if (request.NewRoomId is 0 or > RoomCount)
            return context.Refuse(ErrorCode.ECrossChatInvalidRoomId);
        if (request.NewRoomId == context.Player.ChatRoom)
            return context.Refuse(ErrorCode.ECrossChatChangeSameRoom);

        // The move counts from here on, before the client has logged in again: HistoryOf now gives
        // this player the new room's queue.
        context.Player.ChatRoom = request.NewRoomId;
        context.Player.InviteToChat(context.Now);
        return new CrossChatChangeRoomRsp { ServerIp = Port.Host, ServerPort = (uint)_server.Chat.Number, ServerIndex = request.NewRoomId };
    }

    private ChatInitRsp Open(RequestContext context, ChatInitReq request)
    {
        var answer = new ChatInitRsp();
        answer.WorldMsgs.AddRange(HistoryOf(World, context.Player)!);
        return answer;
    }

    private IMessage? Recall(RequestContext context, ChatGetHistoryMessageReq request)
    {
        // The request names only a channel. Which room is read follows from the player's own room
        // number, so another room's history can't be asked for.
        if (HistoryOf(request.ChannelType, context.Player) is not { } history)
            return context.Refuse(ErrorCode.EChatGetHistoryMessageFailed);
        var answer = new ChatGetHistoryMessageRsp();
        answer.Msgs.AddRange(history);
        return answer;
    }

    private IMessage? Say(RequestContext context, ChatReq request)
    {
        // All checks come before Sign and Enqueue, so a refused message uses up no id and leaves
        // the history as it was.
        if (string.IsNullOrWhiteSpace(request.Message) || HistoryOf(request.ChannelType, context.Player) is not { } history)
            return context.Refuse(ErrorCode.EChatSendInvalidParam);
        if (request.Message.Length > LongestMessage)
            return context.Refuse(ErrorCode.EStringTooLong);

        DbChatMessage message = Sign(request.Message, context);
        history.Enqueue(message);
        // One message comes in and at most one goes out, so a queue holds no more than 50: the
        // 51st pushes out the oldest.
        if (history.Count > HistoryLength)
            history.Dequeue();

        var notification = new ChatMessageNotify { Msg = message, ChannelType = request.ChannelType };
        foreach (Player other in _server.Players.All)
        {
            // Queues are compared by reference. On the world channel everyone has the same one. On
            // the cross-server channel a speaker in room 3 is heard by others in room 3, while a
            // player in room 4 has a different queue and is skipped.
            bool isListening = other != context.Player && HistoryOf(request.ChannelType, other) == history;
            // The channel picks the link, and a listener whose link is null gets no notification
            // but can still find the message in the history.
            if (isListening && (request.ChannelType == World ? other.GameLink : other.ChatLink) is { } link)
                context.Push(link, notification);
        }
        return new ChatRsp { NewMsg = message };
    }

    private DbChatMessage Sign(string text, RequestContext context)
    {
        UserPropertyBlockBase speaker = context.Player.Data.PropertyInfo!.Base!;
        return new DbChatMessage
        {
            Sid = ++_lastMessageId,
            Message = text,
            SendTime = (ulong)context.Now.ToUnixTimeSeconds(),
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
