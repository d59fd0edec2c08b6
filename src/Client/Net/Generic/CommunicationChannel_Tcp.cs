using System.Collections;
using Engine;
using Engine.Platform;
using Engine.Routines;
using Engine.Time;
using Pbdef;
using Protocol;

namespace glib;

/// <summary>
/// A leaner twin of <see cref="TcpCommunicationChannel"/> for the scripts: compiled messages only, short bodies, a heartbeat every
/// five seconds. It tries one reconnect; when that fails, the script must connect again. Main thread only.
/// </summary>
public sealed class CommunicationChannel_Tcp : ICommunicationChannel, IRoutineInitializable, IInitializable
{
    public const int PTL_BUFFER_SIZE = 65_535;

    private const string LogPrefix = TcpCommunicationChannel.LogPrefix;
    private const int ChecksPerHeartbeat = 5;
    private const long LongestSilence = 15_000;
    private const long LongestHarmlessPause = 15_000;

    private static readonly Wait ReconnectDelay = Wait.RealSeconds(3);
    private static uint s_seqCurrent;

    private readonly TcpConnection _connection = new();
    private readonly MessageExchange _exchange = new(LogPrefix);
    private readonly PacketReader _reader;
    private CommunicationCheckStub? _checks;
    private Reachability _networkReachability = App.Reachability;
    private int _onlineSeconds;
    private long _pauseAt = GameClock.Milliseconds;
    private RoutineHandle? _reconnectRoutine;

    // The socket's threads use these too.
    private volatile bool _currentlyOpen;
    private volatile bool _currentlyNeedReconnect;
    private bool _reconnecting;
    private long _lastOnlineRspDateTime;

    /// <summary>The pieces make no difference: this channel always speaks the game's packets.</summary>
    public CommunicationChannel_Tcp(
        ICommunicationRootPtl? rootPtl, ICommunicationDataFormater? dataFormatter, ICommunicationTarget? target, object? param) =>
        _reader = new PacketReader(PTL_BUFFER_SIZE, OnPacket);

    /// <summary>A reconnect has connected; after the first one, any later connect too. Raised on a worker thread.</summary>
    public event Action? OnReconnectedEvent;

    /// <summary>True on the main thread when a reconnect is decided, false on a worker thread when the link is up again.</summary>
    public event Action<bool>? OnReconnectStateChangedEvent;

    public IEnumerator InitializeInRoutine(object? context) => this.InitializeInOneStep(context);

    public void Initialize(object? context)
    {
    }

    /// <summary>Call it once, before the first connect.</summary>
    public void Initialize(string? remoteIpAddr, int remotePort, bool doSymCrypt, string? symCryptKey)
    {
        _exchange.Open(doSymCrypt, symCryptKey);
        _connection.OnConnectedEvent += OnConnected;
        _connection.OnClosedEvent += OnClosed;
        _connection.OnReceiveMsgEvent += OnReceiveMsg;
        _connection.Initialize(remoteIpAddr, remotePort);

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

    public void Connect()
    {
        _currentlyOpen = true;
        _networkReachability = App.Reachability;
        StartConnection();
    }

    public void Open()
    {
        if (!_currentlyOpen)
            Connect();
    }

    /// <summary>Opens the channel and waits for that many tries.</summary>
    /// <param name="autoReconnect">Has no effect.</param>
    public IEnumerator OpenInRoutine(bool autoReconnect, int retryTimes)
    {
        if (_currentlyOpen)
            yield break;
        _currentlyOpen = true;
        yield return LinkRules.TryToConnect(retryTimes, () => _currentlyOpen, StartConnection, IsConnected, _connection.Disconnect);
    }

    public void Close()
    {
        if (!_currentlyOpen)
            return;
        _currentlyOpen = false;
        StopReconnectRoutine();
        _connection.Disconnect();
    }

    public bool IsConnected() => _currentlyOpen && _connection.IsConnected();

    /// <param name="onResponse">Gets the answer, or null: after 15 s, or in the next frame when none can come.</param>
    public void SendMsg(IMessage protoMsg, Action<IMessage?>? onResponse = null)
    {
        foreach (byte[] buffer in _exchange.AddCompiledRequest(protoMsg, ref s_seqCurrent, onResponse)?.GetSplitBuffer() ?? [])
            _connection.Send(buffer);
    }

    public void AddMsgListener(uint cmdId, Action<IMessage?> msgListener) => _exchange.AddListener(cmdId, msgListener);

    public void RemoveMsgListener(uint cmdId, Action<IMessage?> msgListener) => _exchange.RemoveListener(cmdId, msgListener);

    public void ClearAllListeners() => _exchange.ClearListeners();

    /// <summary>First the listeners, then the callbacks.</summary>
    public void CheckPerFrame() => _exchange.Dispatch(answersFirst: false);

    /// <summary>Time-outs, the heartbeat, and the decision to reconnect.</summary>
    public void CheckPerSecond()
    {
        _exchange.ExpireRequests();

        bool isUp = _connection.IsConnected();
        _onlineSeconds = isUp ? _onlineSeconds + 1 : 0;
        if (_onlineSeconds == ChecksPerHeartbeat)
        {
            _onlineSeconds = 0;
            SendOnlineMsg();
        }

        bool isSilent = GameClock.Milliseconds - Volatile.Read(ref _lastOnlineRspDateTime) > LongestSilence;
        bool needsReconnect = isUp ? LinkRules.NetworkChanged(ref _networkReachability) || isSilent : _currentlyNeedReconnect;
        if (_currentlyOpen && needsReconnect && !_reconnecting)
            _reconnectRoutine = RoutineProxy.StartWithoutStop(DelayReconnect());
    }

    private void StartConnection()
    {
        StopReconnectRoutine();
        _currentlyNeedReconnect = false;
        PtlPackageUtil.RememberUid();
        _connection.Connect();
    }

    private void OnConnected()
    {
        _reader.Reset();
        NoteSignOfLife();
    }

    private void OnClosed() => _currentlyNeedReconnect = _currentlyOpen;

    private void OnReceiveMsg(byte[] bytes, int offset, int count)
    {
        _reader.Feed(bytes.AsSpan(offset, count));
        if (_reader.IsOversized)
            throw new InvalidDataException($"A body of {_reader.Awaited!.BodyLength} bytes does not fit the receive buffer.");

        // An answer that is still coming in is not late, and the heartbeat's waits behind it.
        if (_reader.Awaited is { } header && _exchange.RestartTimeout(header.Seq))
            NoteSignOfLife();
    }

    private void OnPacket(PtlHeader header, ArraySegment<byte> body)
    {
        _exchange.Receive(header, body);
        _connection.Answers.Answered(header.Seq);
    }

    private void OnApplicationPause(bool pause)
    {
        if (pause)
            _pauseAt = GameClock.Milliseconds;
        else if (_currentlyOpen && !_reconnecting && GameClock.Milliseconds - _pauseAt > LongestHarmlessPause)
            Reconnect();
    }

    private IEnumerator DelayReconnect()
    {
        ChangeReconnectState(true);
        yield return ReconnectDelay;
        _reconnectRoutine = null;
        if (_currentlyOpen)
            Reconnect();
    }

    private void Reconnect()
    {
        Debug.Log(LogPrefix, "Start Reconnect");
        ChangeReconnectState(true);
        StartConnection();
    }

    private void ChangeReconnectState(bool reconnecting)
    {
        if (Interlocked.Exchange(ref _reconnecting, reconnecting) == reconnecting)
            return;
        if (reconnecting)
        {
            // Whichever connect comes next ends the state, also one that the script begins.
            _connection.OnConnectedEvent -= OnReconnected;
            _connection.OnConnectedEvent += OnReconnected;
        }
        Guarded.Raise(OnReconnectStateChangedEvent, reconnecting);
    }

    private void OnReconnected()
    {
        ChangeReconnectState(false);
        Guarded.Raise(OnReconnectedEvent);
    }

    private void StopReconnectRoutine()
    {
        RoutineProxy.Stop(_reconnectRoutine);
        _reconnectRoutine = null;
    }

    private void SendOnlineMsg() => SendMsg(new OnlineReq(), OnOnlineRsp);

    private void OnOnlineRsp(IMessage? message) => NoteSignOfLife();

    private void NoteSignOfLife() => Volatile.Write(ref _lastOnlineRspDateTime, GameClock.Milliseconds);
}
