using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using Engine;
using Engine.Time;

/// <summary>The socket under the <see cref="UdpCommunicationChannel"/>: datagrams to and from one peer, on a free local port.</summary>
public sealed class UdpConnection
{
    public const int ReceiveBufferSize = 65_535;
    public const int ListenerStartPort = 25_247;

    private const string LogPrefix = "UdpConnection:";
    private const int PortAfterWrapping = 2048;
    private const int MostBindAttempts = 100;

    private static int s_lastValidLocalPort;

    private string? _localIpAddr;
    private int _localPort;
    private IPEndPoint? _remoteEndPoint;
    private volatile Socket? _localListenerSocket;

    public event Action? OnReceiverEstablishedEvent;

    /// <summary>Raised on a worker thread when the socket has failed.</summary>
    public event Action? OnClosedEvent;

    /// <summary>One datagram as bytes, offset and count, on a worker thread; a handler must copy what it wants to keep.</summary>
    public event Action<byte[], int, int>? OnReceiveMsgEvent;

    internal bool IsReceiving => _localListenerSocket != null;

    /// <summary>Opens the receiver at once.</summary>
    /// <param name="localIpAddr">Empty for any address.</param>
    /// <param name="localPort">0 for the next free one.</param>
    public void Initialize(string? localIpAddr, int localPort, string remoteIpAddr, int remotePort)
    {
        _localIpAddr = localIpAddr;
        _remoteEndPoint = new IPEndPoint(IPAddress.Parse(remoteIpAddr), remotePort);
        _localPort = localPort != 0
            ? localPort
            : FindNextAvailablePort(s_lastValidLocalPort != 0 ? s_lastValidLocalPort + 1 : ListenerStartPort);
        OpenReceiver();
    }

    /// <summary>The first port from there on that nobody listens on, with either protocol; 0 when there is none.</summary>
    public static int FindNextAvailablePort(int startPort)
    {
        try
        {
            IPGlobalProperties device = IPGlobalProperties.GetIPGlobalProperties();
            HashSet<int> taken = [.. device.GetActiveUdpListeners().Concat(device.GetActiveTcpListeners()).Select(place => place.Port)];
            for (int port = startPort; port <= IPEndPoint.MaxPort; port++)
            {
                if (!taken.Contains(port))
                    return port;
            }
            Debug.LogError("FindNextAvailablePort:", "Not able to find a free port.");
        }
        catch (Exception error)
        {
            Debug.LogError("FindNextAvailablePort:", error.Message);
        }
        return 0;
    }

    /// <summary>Chooses the port for the next <see cref="OpenReceiver"/>, and answers whether there is one.</summary>
    public bool CheckAndSetNextAvailablePort()
    {
        int port = FindNextAvailablePort(_localPort + 1 >= IPEndPoint.MaxPort ? PortAfterWrapping : _localPort + 1);
        if (port != 0)
            _localPort = port;
        return port != 0;
    }

    /// <summary>Does nothing while a receiver is open.</summary>
    public void OpenReceiver()
    {
        if (IsReceiving)
            return;

        s_lastValidLocalPort = _localPort;
        try
        {
            Socket socket = Bind();
            _localListenerSocket = socket;
            _ = Receive(socket);
            Guarded.Raise(OnReceiverEstablishedEvent);
        }
        catch (Exception error)
        {
            Debug.LogError(LogPrefix, "Udp socket create failed:", error.Message, "\n", error.StackTrace);
        }
    }

    public void CloseReceiver()
    {
        Interlocked.Exchange(ref _localListenerSocket, null)?.Dispose();
        Guarded.Raise(OnClosedEvent);
    }

    public void Send(byte[]? bytes)
    {
        if (_remoteEndPoint == null || _localListenerSocket is not { } socket)
        {
            Debug.LogError("remote addr not set");
            return;
        }

        try
        {
            socket.SendTo(bytes!, _remoteEndPoint);
            OnDataSent();
        }
        catch (Exception error)
        {
            Debug.LogError(error.Message);
        }
    }

    private Socket Bind()
    {
        IPAddress anyAddress = _remoteEndPoint?.AddressFamily == AddressFamily.InterNetworkV6 ? IPAddress.IPv6Any : IPAddress.Any;
        IPAddress address = string.IsNullOrEmpty(_localIpAddr) ? anyAddress : IPAddress.Parse(_localIpAddr);
        for (int attempt = 1; ; attempt++)
        {
            var local = new IPEndPoint(address, _localPort);
            var socket = new Socket(address.AddressFamily, SocketType.Dgram, ProtocolType.Udp);
            try
            {
                Debug.Log(LogPrefix, "UC:Start Bind To ", local, "@", GameClock.LocalNow);
                socket.Bind(local);
                return socket;
            }
            catch (SocketException error)
            {
                socket.Dispose();
                Debug.LogError("UdpSocketBining:", error.Message);
                if (attempt == MostBindAttempts || !CheckAndSetNextAvailablePort())
                    throw;
            }
        }
    }

    private async Task Receive(Socket socket)
    {
        await Task.CompletedTask.ConfigureAwait(ConfigureAwaitOptions.ForceYielding);
        byte[] buffer = new byte[ReceiveBufferSize];
        var sender = new SocketAddress(socket.AddressFamily);
        try
        {
            SocketAddress? peer = _remoteEndPoint?.Serialize();
            while (await socket.ReceiveFromAsync(buffer, SocketFlags.None, sender).ConfigureAwait(false) is var count)
            {
                if (!sender.Equals(peer))
                    continue;
                if (count == 0 || socket != _localListenerSocket)
                    break;
                OnDataReceived(buffer, count);
            }
        }
        catch (Exception error)
        {
            if (socket == _localListenerSocket)
                HandleException(error);
        }

        // A receiver that was replaced must not close its successor.
        if (Interlocked.CompareExchange(ref _localListenerSocket, null, socket) != socket)
            return;
        socket.Dispose();
        Guarded.Raise(OnClosedEvent);
    }

    private void OnDataReceived(byte[] bytes, int count) => OnReceiveMsgEvent?.Invoke(bytes, 0, count);

    /// <summary>Has nothing to do: a datagram has left when its send returns.</summary>
    [ForScripts]
    private void OnDataSent()
    {
    }

    private void HandleException(Exception error) => NetLog.Failure(LogPrefix, error);
}
