using Protocol;
using static Pbdef.CHAT_CHANNEL_TYPE;

/// <summary>What the player has heard, on both links. It lies in the session's data, so parts can watch it and a logout ends it.</summary>
public sealed class ChatLog
{
    public const string Key = "chatLog";

    /// <summary>Raised with each <see cref="ChatLine"/> of news as it arrives.</summary>
    public const string NewsArrived = "ChatNewsArrived";

    private const int LongestLog = 100;

    private readonly List<ChatLine> _lines = [];
    private bool _isCrossConnected;

    public static ChatLog Current
    {
        get
        {
            if (PlayerData.Data<ChatLog>(Key) is not { } log)
            {
                log = new ChatLog();
                G.S.DataSystem.SetDontInvoke(Key, log);
            }
            return log;
        }
    }

    /// <summary>The oldest first.</summary>
    public IReadOnlyList<ChatLine> Lines => _lines;

    /// <summary>What the player has typed and not sent.</summary>
    public string Draft { get; set; } = "";

    /// <summary>After every login: listens, and fetches what was said meanwhile.</summary>
    public void Connect()
    {
        GNetworkManager link = G.S.CommunicationSystem;
        link.AddMsgListener((uint)CmdId.CChatMessageNotify, Hear);
        ServerRequests.Ask<ChatInitRsp>(new ChatInitReq(), answer => Recall(ChanneltypeWorld, answer.WorldMsgs));

        _isCrossConnected = false;
        link.ConnectCrossChatServer(_ =>
        {
            _isCrossConnected = true;
            link.AddCrossChatMsgListener((uint)CmdId.CChatMessageNotify, Hear);
            ServerRequests.AskChat<ChatGetHistoryMessageRsp>(
                new ChatGetHistoryMessageReq { ChannelType = (uint)ChanneltypeCrossChat },
                answer => Recall(ChanneltypeCrossChat, answer.Msgs));
        });
    }

    /// <param name="onFailure">Called when the line has not arrived. The player has been told why.</param>
    public void Say(CHAT_CHANNEL_TYPE channel, string text, Action onFailure)
    {
        var request = new ChatReq { ChannelType = (uint)channel, Message = text };
        void Said(ChatRsp answer) => Add(channel, answer.NewMsg);
        if (channel != ChanneltypeCrossChat)
        {
            ServerRequests.Ask<ChatRsp>(request, Said, onFailure);
        }
        else if (_isCrossConnected)
        {
            ServerRequests.AskChat<ChatRsp>(request, Said, onFailure);
        }
        else
        {
            Tip.Show("Chat.Connecting");
            onFailure();
        }
    }

    private void Hear(IMessage? message)
    {
        if (message is ChatMessageNotify heard)
            Add((CHAT_CHANNEL_TYPE)heard.ChannelType, heard.Msg);
    }

    private void Add(CHAT_CHANNEL_TYPE channel, DbChatMessage? message)
    {
        if (message == null)
            return;

        var line = new ChatLine(channel, message);
        _lines.Add(line);
        Publish();
        if (line.IsNews)
            EventCenter.Invoke(NewsArrived, line);
    }

    private void Recall(CHAT_CHANNEL_TYPE channel, IEnumerable<DbChatMessage> history)
    {
        ChatLine[] all = [.. _lines, .. history.Select(message => new ChatLine(channel, message))];
        _lines.Clear();
        _lines.AddRange(all.DistinctBy(When).OrderBy(When));
        Publish();

        // A server counts its messages anew after a restart.
        static (ulong, ulong) When(ChatLine line) => (line.Message.SendTime, line.Message.Sid);
    }

    private void Publish()
    {
        _lines.RemoveRange(0, Math.Max(_lines.Count - LongestLog, 0));
        G.S.DataSystem.InvokeActive(Key);
    }
}
