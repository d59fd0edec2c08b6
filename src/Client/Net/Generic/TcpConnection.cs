using System.Net.Sockets;
using Engine;

namespace glib;

/// <summary>
/// The socket under the framework's TCP channel: no preamble, and every buffer goes out at once. Its events are raised on worker
/// threads, and mean what those of the game's <see cref="global::TcpConnection"/> do.
/// </summary>
public sealed class TcpConnection
{
    public const int ReceiveBufferSize = 65_535;

    private readonly SocketLink _link;
    private string? _remoteIpAddr;
    private int _remotePort;
    private volatile Socket? _connectedSocket;

    public TcpConnection() => _link = new SocketLink(ReceiveBufferSize, OnConnected, OnDataReceived, HandleException, OnReleased);

    public event Action? OnConnectedEvent;

    public event Action? OnClosedEvent;

    public event Action<byte[], int, int>? OnReceiveMsgEvent;

    internal AwaitedAnswers Answers => _link.Answers;

    /// <param name="remoteIpAddr">An IP literal.</param>
    /// <param name="localPort">The server's port.</param>
    public void Initialize(string? remoteIpAddr, int localPort) => (_remoteIpAddr, _remotePort) = (remoteIpAddr, localPort);

    public void Connect() => _link.Connect(_remoteIpAddr, _remotePort);

    public void Disconnect() => _link.Close();

    public void ReleaseSocket()
    {
        _link.Close();
        OnReleased();
    }

    public bool IsConnected() => _connectedSocket is { } socket && socket == _link.Current;

    /// <summary>Without a connection this is a failure like any other: it is logged, ends a connect under way, and gives false.</summary>
    public bool Send(byte[] buffer) => DoSend(buffer);

    private bool DoSend(byte[] buffer)
    {
        if (_connectedSocket is { } socket && socket == _link.Current)
            return _link.Send(socket, buffer, OnDataSent);

        _link.Close();
        HandleException(new SocketException((int)SocketError.NotConnected));
        return false;
    }

    private void OnConnected(Socket socket)
    {
        _connectedSocket = socket;
        Guarded.Raise(OnConnectedEvent);
    }

    private void OnDataReceived(byte[] bytes, int count) => OnReceiveMsgEvent?.Invoke(bytes, 0, count);

    /// <summary>No buffer waits for the one before it.</summary>
    [ForScripts]
    private void OnDataSent()
    {
    }

    private void HandleException(Exception error)
    {
        NetLog.Failure(SocketLink.LogPrefix, error);
        OnReleased();
    }

    private void OnReleased() => Guarded.Raise(OnClosedEvent);
}
