/*
 * Sends each request as one datagram through UdpConnection and feeds what comes back through a
 * PacketReader into a MessageExchange, which CheckPerFrame dispatches on the main thread.
 * Initialize comes first: it wires the events and the periodic checks and already opens a
 * receiver, while Open lets CheckPerSecond replace that receiver. An overdue heartbeat, a failed
 * socket, a changed network, a return from pause and, on request, plain silence all end in
 * SwitchToNewConnection. The receiving thread only stamps the time, feeds the reader or raises a
 * flag, so that sockets are replaced on the main thread.
 */
using Engine;
using Engine.Platform;
using Pbdef;
using Protocol;

/// <summary>
/// The game's packets as datagrams: no preamble, no splitting, compiled messages only. Its cure for every trouble is to move to the
/// next free local port. Main thread only.
/// </summary>
[ForScripts]
public sealed class UdpCommunicationChannel
{
    public const int PTL_BUFFER_SIZE = 65_535;

    private const string LogPrefix = "UdpCommunicationChannel:";
    private const long HeartbeatInterval = 5_000;
    private const long LongestHeartbeatGap = 15_000;
    private const long LongestSilence = 3_000;
    /// <summary>
    /// Must be tested for before any subtraction: now minus long.MinValue overflows to a negative
    /// number, which would pass for a very recent time.
    /// </summary>
    private const long Never = long.MinValue;

    private static uint s_seqCurrent;

    private readonly UdpConnection _connection = new();
    private readonly MessageExchange _exchange = new(LogPrefix);
    private readonly PacketReader _reader;
    private readonly GameStopwatch _stopwatch = new();
    private CommunicationCheckStub? _checks;
    private Reachability _networkReachability = App.Reachability;
    private long _lastOnlineSendTicks = Never;
    private long _lastOnlineRspDateTime;

    // The receiving thread uses these too.
    private volatile bool _currentlyOpen;
    private volatile bool _needReconnect;
    private long _lastPackageRecvTicks = Never;

    /// <summary>
    /// Built here because a field initializer can't refer to _exchange, another instance field.
    /// </summary>
    public UdpCommunicationChannel() => _reader = new PacketReader(PTL_BUFFER_SIZE, _exchange.Receive);

    /// <summary>Raised for the first local port and for every later one.</summary>
    public event Action? OnReceiverEstablishedEvent;

    private CommunicationCheckStub Checks => _checks ??= CommunicationCheckStub.Instance;

    /// <summary>Opens the receiver; it is kept alive only after <see cref="Open"/>.</summary>
    /// <param name="port">The local port; 0 for the next free one.</param>
    public void Initialize(string? ipAddr, int port, string remoteIpAddr, int remotePort, bool doSymCrypt, string? symCryptKey)
    {
        _exchange.Open(doSymCrypt, symCryptKey);
        // Subscribed before the connection is initialized, because that call opens the receiver
        // and raises the event at once; a later handler would miss it and no heartbeat would
        // start.
        _connection.OnReceiverEstablishedEvent += OnConnected;
        _connection.OnClosedEvent += OnConnectionClosed;
        _connection.OnReceiveMsgEvent += OnReceiveMsg;
        _connection.Initialize(ipAddr, port, remoteIpAddr, remotePort);
        Checks.RegPerFrameCallback(CheckPerFrame);
        Checks.RegPerSecondCallback(CheckPerSecond);
        Checks.RegApplicationPauseCallback(OnApplicationPause);
    }

    public void Open()
    {
        if (_currentlyOpen)
            return;
        _currentlyOpen = true;
        _networkReachability = App.Reachability;
        _connection.OpenReceiver();
    }

    public void Close()
    {
        // Cleared before the receiver closes, because closing raises OnConnectionClosed on the
        // spot, which copies this flag into _needReconnect. In the other order a reconnect would
        // stay pending and replace the socket soon after the next Open.
        _currentlyOpen = false;
        _connection.CloseReceiver();
        StopOnlineMsgSending();
    }

    /// <summary>Pending requests end without an answer. Leaves the socket alone: <see cref="Close"/> first.</summary>
    public void Dispose()
    {
        _exchange.Close();
        _connection.OnReceiverEstablishedEvent -= OnConnected;
        _connection.OnClosedEvent -= OnConnectionClosed;
        _connection.OnReceiveMsgEvent -= OnReceiveMsg;
        Checks.UnregPerFrameCallback(CheckPerFrame);
        Checks.UnregPerSecondCallback(CheckPerSecond);
        Checks.UnregApplicationPauseCallback(OnApplicationPause);
        StopConnectChecking();
        StopOnlineMsgSending();
    }

    /// <summary>A message that is too long for one packet is not sent, and runs into its time-out.</summary>
    public void SendMsg(IMessage protoMsg, Action<IMessage?>? onResponse = null)
    {
        if (_exchange.AddCompiledRequest(protoMsg, ref s_seqCurrent, onResponse) is { } package)
            _connection.Send(package.GetBuffer());
    }

    public void AddMsgListener(uint cmdId, Action<IMessage?> msgListener) => _exchange.AddListener(cmdId, msgListener);

    public void RemoveMsgListener(uint cmdId, Action<IMessage?> msgListener) => _exchange.RemoveListener(cmdId, msgListener);

    public void ClearAllListeners() => _exchange.ClearListeners();

    /// <summary>From now on three seconds without a datagram count as trouble.</summary>
    public void StartConnectChecking() => Checks.RegPerSecondCallback(CheckConnectionAvailable);

    public void StopConnectChecking() => Checks.UnregPerSecondCallback(CheckConnectionAvailable);

    /// <summary>First the listeners, then the callbacks.</summary>
    public void CheckPerFrame() => _exchange.Dispatch(answersFirst: false);

    public void CheckPerSecond()
    {
        // Stands before the open check, so that requests still time out while the channel is
        // closed.
        _exchange.ExpireRequests();
        if (!_currentlyOpen)
            return;

        if (_stopwatch.ElapsedMilliseconds - _lastOnlineRspDateTime > LongestHeartbeatGap)
        {
            // Restarts the 15 s, or the same gap would demand another port at every following
            // second.
            _lastOnlineRspDateTime = _stopwatch.ElapsedMilliseconds;
            _needReconnect = true;
        }
        if (LinkRules.NetworkChanged(ref _networkReachability) || _needReconnect)
            SwitchToNewConnection();
    }

    private void OnConnected()
    {
        Checks.RegPerSecondCallback(CheckOnlineMsg);
        // Gives each new port the full 15 s before its heartbeat counts as overdue.
        _lastOnlineRspDateTime = _stopwatch.ElapsedMilliseconds;
        Guarded.Raise(OnReceiverEstablishedEvent);
    }

    /// <summary>
    /// May run on a worker thread, so it only leaves a flag for CheckPerSecond. A deliberate Close
    /// leaves it false.
    /// </summary>
    private void OnConnectionClosed() => _needReconnect = _currentlyOpen;

    private void OnReceiveMsg(byte[] bytes, int offset, int count)
    {
        Volatile.Write(ref _lastPackageRecvTicks, _stopwatch.ElapsedMilliseconds);
        // After a switch the old socket's loop may still be delivering a datagram while the new
        // one starts, and both share this reader.
        lock (_reader)
        {
            // No packet goes on in the next datagram.
            _reader.Reset();
            _reader.Feed(bytes.AsSpan(offset, count));
        }
    }

    private void OnApplicationPause(bool pause)
    {
        if (pause)
            return;
        // Refreshed first, so that the next CheckPerSecond doesn't take a change made during the
        // pause for a new one and switch again.
        _networkReachability = App.Reachability;
        SwitchToNewConnection();
    }

    private void CheckOnlineMsg()
    {
        long now = _stopwatch.ElapsedMilliseconds;
        if (_lastOnlineSendTicks == Never)
        {
            // Brings the first heartbeat forward by a second: a first call at 10,000 stores 9,000,
            // so it goes out at the first check after 14,000 instead of 15,000.
            _lastOnlineSendTicks = now - 1_000;
        }
        else if (now - _lastOnlineSendTicks > HeartbeatInterval)
        {
            _lastOnlineSendTicks = now;
            SendOnlineMsg();
        }
    }

    private void SendOnlineMsg() => SendMsg(new OnlineReq(), OnOnlineRsp);

    private void OnOnlineRsp(IMessage? message) => _lastOnlineRspDateTime = _stopwatch.ElapsedMilliseconds;

    private void StopOnlineMsgSending() => Checks.UnregPerSecondCallback(CheckOnlineMsg);

    private void CheckConnectionAvailable()
    {
        long now = _stopwatch.ElapsedMilliseconds;
        long last = Volatile.Read(ref _lastPackageRecvTicks);
        if (last != Never && now - last <= LongestSilence)
            return;
        // Starts a new 3 s window, both for the very first check, which has nothing to judge yet,
        // and for the port that is about to open. With a last datagram at 10,000, a check at
        // 13,000 still passes and one at 13,001 switches.
        Volatile.Write(ref _lastPackageRecvTicks, now);
        if (last != Never)
            SwitchToNewConnection();
    }

    private void SwitchToNewConnection()
    {
        // The silence check stays registered after Close, and a resume can come then too; this
        // keeps both from reopening the socket. A receiver that Initialize opened is still
        // replaced before Open, and so is a failed one while the channel is open.
        bool wasClosed = !_currentlyOpen && !_connection.IsReceiving;
        if (wasClosed)
            return;
        _connection.CloseReceiver();
        // Has to follow CloseReceiver, whose event sets the flag again while the channel is open;
        // cleared earlier, it would cause a switch every second.
        _needReconnect = false;
        // When no free port is found the old number stays, and OpenReceiver tries that one again.
        _connection.CheckAndSetNextAvailablePort();
        _connection.OpenReceiver();
    }
}
