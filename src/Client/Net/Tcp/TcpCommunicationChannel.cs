using Engine;
using Protocol;

/// <summary>
/// The channel to the game server, and a second one to the chat server. This half numbers requests, reads packets on the socket's
/// thread and hands them over once a frame; the other half keeps the link up. A request is called back once, on the main thread:
/// with its answer, or without a message after 15 s or as soon as no answer can come. Requests are never repeated.
/// </summary>
public sealed partial class TcpCommunicationChannel : IMessageSender
{
    /// <summary>The longest body that is accepted.</summary>
    public const int PTL_BUFFER_SIZE = 8 << 20;

    internal const string LogPrefix = "TcpCommunicationChannel:";

    private static uint s_seqCurrent;

    private readonly TcpConnection _connection = new();
    private readonly ScriptMapper _scriptMapper = new();
    private readonly MessageExchange _exchange;
    private CommunicationCheckStub? _checks;

    // Guards the two below.
    private readonly Lock _recvHeadCritical = new();
    private readonly PacketReader _reader;
    private readonly ReceiveProgress _progress = new();

    // Guards the two below, and keeps the chunks of one request together.
    private readonly Lock _sendMutex = new();
    private readonly Queue<MsgToSend> _backupMsgSendList = new();
    private bool _invokingEvent;

    public TcpCommunicationChannel()
    {
        _exchange = new MessageExchange(LogPrefix, _scriptMapper);
        _reader = new PacketReader(PTL_BUFFER_SIZE, OnPacket);
    }

    /// <summary>A label for whoever owns the channel.</summary>
    public string? ConnectionFlag { get; set; }

    /// <summary>Call it once, before the first connect.</summary>
    public void Initialize(string? remoteIpAddr, int remotePort, bool doSymCrypt, string? symCryptKey)
    {
        _exchange.Open(doSymCrypt, symCryptKey);
        _connection.OnConnectedEvent += OnConnected;
        _connection.OnClosedEvent += OnClosed;
        _connection.OnReceiveMsgEvent += OnReceiveMsg;
        _connection.Initialize(remoteIpAddr, remotePort, useSsl: true);

        _checks = CommunicationCheckStub.Instance;
        _checks.RegPerFrameCallback(CheckPerFrame);
        _checks.RegPerSecondCallback(CheckPerSecond);
        _checks.RegApplicationPauseCallback(OnApplicationPause);
    }

    /// <summary>Pending requests end without an answer. Leaves the socket alone: <see cref="Close"/> first.</summary>
    public void Dispose()
    {
        _exchange.Close();
        _currentlyOpen = false;
        StopReconnectRoutine();
        _connection.OnConnectedEvent -= OnConnected;
        _connection.OnConnectedEvent -= OnReconnected;
        _connection.OnClosedEvent -= OnClosed;
        _connection.OnReceiveMsgEvent -= OnReceiveMsg;
        _checks?.UnregPerFrameCallback(CheckPerFrame);
        _checks?.UnregPerSecondCallback(CheckPerSecond);
        _checks?.UnregApplicationPauseCallback(OnApplicationPause);
    }

    /// <summary>A message that has no command id is logged and ends without an answer. Any thread.</summary>
    public void SendMsg(IMessage? protoMsg, Action<IMessage?>? onResponse = null)
    {
        if (protoMsg != null)
            Send(new MsgToSend(protoMsg, null, onResponse));
    }

    /// <summary>Does nothing for the command id 0. Any thread.</summary>
    public void SendMsgCustomCmdId(IMessage? protoMsg, uint cmdId, Action<IMessage?>? onResponse = null)
    {
        if (protoMsg != null && cmdId != 0)
            Send(new MsgToSend(protoMsg, cmdId, onResponse));
    }

    /// <summary>Sends the package again while the link is up, and gives it a new time-out if it is still pending.</summary>
    public PtlPackage? ResendMsg(PtlPackage? package)
    {
        if (package?.ReqHeader is not { } header || !_connection.IsConnected())
            return package;

        _exchange.RestartTimeout(header.Seq);
        lock (_sendMutex)
            SendPackage(package);
        Debug.Log(LogPrefix, "ResendMsg:(", header.Seq, ",", header.CmdId, ")");
        return package;
    }

    /// <summary>The listener gets every packet of that command, answers included.</summary>
    public void AddMsgListener(uint cmdId, Action<IMessage?> msgListener) => _exchange.AddListener(cmdId, msgListener);

    public void RemoveMsgListener(uint cmdId, Action<IMessage?> msgListener) => _exchange.RemoveListener(cmdId, msgListener);

    public void ClearAllListeners() => _exchange.ClearListeners();

    /// <summary>From now on packets are also kept, for listeners that come later.</summary>
    public void StartCacheNotify() => _exchange.Cache ??= [];

    /// <summary>Hands the kept packets to the present listeners, also to those that have seen them before.</summary>
    public void StopCacheNotifyAndTrigger()
    {
        List<ReceivedPackageItem>? cached = _exchange.Cache;
        _exchange.Cache = null;
        cached?.ForEach(item => _exchange.Notify(item.cmdId, item.message));
    }

    /// <summary>First the callbacks, then the listeners, then the requests that they have made.</summary>
    public void CheckPerFrame()
    {
        lock (_sendMutex)
            _invokingEvent = true;
        _exchange.Dispatch(answersFirst: true);

        lock (_sendMutex)
        {
            _invokingEvent = false;
            while (_backupMsgSendList.TryDequeue(out MsgToSend deferred))
            {
                if (Debug.enabled)
                    GameConsole.Info("delay send msg:" + deferred.ProtoMsg.GetType());
                Send(deferred);
            }
        }
    }

    private void Send(MsgToSend request)
    {
        (IMessage message, uint? customCmdId, Action<IMessage?>? onResponse) = request;
        lock (_sendMutex)
        {
            if (_invokingEvent)
            {
                _backupMsgSendList.Enqueue(request);
                return;
            }

            uint cmdId = customCmdId ?? FindCmdId(message);
            if (cmdId == 0)
            {
                NetLog.NoCommand(LogPrefix, message);
                MessageExchange.GiveUp(onResponse);
                return;
            }
            NetLog.Message(LogPrefix, customCmdId == null ? "SendMsg:" : "SendMsgCustomCmdId:", message, customCmdId);
            if (_exchange.AddRequest(message, cmdId, Interlocked.Increment(ref s_seqCurrent), onResponse, this) is { } package)
                SendPackage(package);
        }
    }

    private uint FindCmdId(IMessage message) =>
        PbMsgToCmdIdMapper.GetSendMsgCmdId(message) is not 0 and var cmdId ? cmdId : _scriptMapper.GetSendMsgCmdId(message);

    private void SendPackage(PtlPackage package)
    {
        List<byte[]> buffers = package.GetSplitBuffer();
        if (buffers.Count == 0)
            Debug.LogError("Can not encode package:", package.ReqHeader?.CmdId, ", body:", package.ReqBody);
        foreach (byte[] buffer in buffers)
            _connection.Send(buffer);
    }

    private void OnReceiveMsg(byte[] bytes, int offset, int count)
    {
        lock (_recvHeadCritical)
        {
            if (_reader.IsOversized)
                return;

            _reader.Feed(bytes.AsSpan(offset, count));
            if (_reader.IsOversized)
            {
                Debug.LogError(LogPrefix, "OnReceiveMsg,", "body length exceed buffer size! the connection may have be inconsistent!");
                Loom.RunOnMainThread(ReplaceInconsistentLink);
                _connection.Answers.Forget();
            }
            else if (_reader.Awaited is { } header && _progress.TryReport(_reader.Progress))
            {
                // An answer that is still coming in is not late, and the heartbeat's waits behind it.
                if (_exchange.RestartTimeout(header.Seq))
                    NoteSignOfLife();
            }
        }
    }

    private void OnPacket(PtlHeader header, ArraySegment<byte> body)
    {
        _progress.ReportComplete();
        _exchange.Receive(header, body);
        _connection.Answers.Answered(header.Seq);
    }

    private readonly record struct MsgToSend(IMessage ProtoMsg, uint? CustomCmdId, Action<IMessage?>? OnResponse);
}
