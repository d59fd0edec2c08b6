using System.Net.Sockets;
using Engine;
using Engine.Time;

/// <summary>
/// The socket under the game's TCP channel. It opens every connection with the preamble and leaves 120 ms between two sends.
/// It knows nothing of packets and never reconnects by itself. Its events are raised on worker threads.
/// </summary>
public sealed class TcpConnection
{
    public const int ReceiveBufferSize = 4096;
    public const long MIN_SEND_INTERVAL = 120;

    private readonly SocketLink _link;
    private string? _remoteIpAddr;
    private int _remotePort;

    // The lock on the queue guards all of these.
    private readonly Queue<byte[]> _sendQueue = new();
    private volatile Socket? _connectedSocket;
    private byte[]? _headBuffer;
    private long _lastSendTimeStamp = -MIN_SEND_INTERVAL;
    private ITimer? _checkCallTimer;

    public TcpConnection() => _link = new SocketLink(ReceiveBufferSize, OnConnected, OnDataReceived, HandleSendException, OnReleased);

    /// <summary>What a handler sends goes out after the preamble.</summary>
    public event Action? OnConnectedEvent;

    /// <summary>The connection has failed or the server has closed it. <see cref="Disconnect"/> does not raise this.</summary>
    public event Action? OnClosedEvent;

    /// <summary>Bytes, offset and count; a handler must copy what it wants to keep.</summary>
    public event Action<byte[], int, int>? OnReceiveMsgEvent;

    internal AwaitedAnswers Answers => _link.Answers;

    /// <param name="remoteIpAddr">An IP literal.</param>
    /// <param name="localPort">The server's port.</param>
    /// <param name="useSsl">Has no effect: the servers speak plain TCP.</param>
    public void Initialize(string? remoteIpAddr, int localPort, bool useSsl) => ResetRemoteHost(remoteIpAddr, localPort);

    /// <summary>Takes effect at the next <see cref="Connect"/>.</summary>
    public void ResetRemoteHost(string? serverIp, int serverPort) => (_remoteIpAddr, _remotePort) = (serverIp, serverPort);

    /// <summary>Replaces the socket and returns at once. What was queued for the old one is dropped.</summary>
    public void Connect()
    {
        DropQueue();
        _link.Connect(_remoteIpAddr, _remotePort);
    }

    public void Disconnect() => _link.Close();

    public void ReleaseSocket()
    {
        _link.Close();
        DropQueue();
        OnReleased();
    }

    public bool IsConnected() => _connectedSocket is { } socket && socket == _link.Current;

    /// <summary>Queues the buffer, also during a connect; without a socket it is dropped. The caller learns neither. Any thread.</summary>
    public bool Send(byte[] buffer)
    {
        if (_link.Current == null)
            return true;
        lock (_sendQueue)
            _sendQueue.Enqueue(buffer);
        CheckQueueAndSend();
        return true;
    }

    private void OnConnected(Socket socket)
    {
        SendHeadBuffer(socket);
        Guarded.Raise(OnConnectedEvent);
    }

    private void SendHeadBuffer(Socket socket)
    {
        byte[] preamble = HeadBufferHelper.GetHeadBuffer();
        lock (_sendQueue)
        {
            _connectedSocket = socket;
            _headBuffer = preamble;
        }
        CheckQueueAndSend();
    }

    private void OnDataReceived(byte[] bytes, int count) => OnReceiveMsgEvent?.Invoke(bytes, 0, count);

    private void HandleSendException(Exception error)
    {
        NetLog.Failure(SocketLink.LogPrefix, error);
        OnReleased();
    }

    /// <summary>Leaves the queue alone: a new connect may have begun meanwhile, and what is queued since is its own.</summary>
    private void OnReleased() => Guarded.Raise(OnClosedEvent);

    private void OnCheckCall(object? state) => CheckQueueAndSend();

    private void CheckQueueAndSend()
    {
        Socket socket;
        byte[] buffer;
        lock (_sendQueue)
        {
            if (!IsConnected() || (_headBuffer == null && _sendQueue.Count == 0))
                return;
            if (_lastSendTimeStamp + MIN_SEND_INTERVAL - GameClock.Milliseconds is > 0 and var tooSoonBy)
            {
                _checkCallTimer?.Dispose();
                _checkCallTimer = TimeSource.Current.CreateTimer(
                    OnCheckCall, null, TimeSpan.FromMilliseconds(tooSoonBy), Timeout.InfiniteTimeSpan);
                return;
            }

            socket = _connectedSocket!;
            buffer = _headBuffer ?? _sendQueue.Dequeue();
            _headBuffer = null;
            _lastSendTimeStamp = GameClock.Milliseconds;
        }
        _link.Send(socket, buffer, OnDataSent);
    }

    private void OnDataSent()
    {
        lock (_sendQueue)
            _lastSendTimeStamp = GameClock.Milliseconds;
        CheckQueueAndSend();
    }

    private void DropQueue()
    {
        lock (_sendQueue)
            _sendQueue.Clear();
    }
}
