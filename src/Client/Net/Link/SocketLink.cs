using System.Net;
using System.Net.Sockets;
using Engine;

/// <summary>
/// One TCP socket at a time, under both kinds of connection: it connects, keeps reading and sends in order.
/// Its callbacks run on worker threads, without a lock. A socket that was closed or replaced reports nothing any more, and the
/// callbacks for its last bytes have ended before its successor reports that it is connected.
/// </summary>
/// <param name="received">The bytes are valid during the call only.</param>
/// <param name="failed">The socket has failed; it is gone already.</param>
/// <param name="closedByServer">The same after the server has closed the stream.</param>
internal sealed class SocketLink(
    int receiveBufferSize, Action<Socket> connected, Action<byte[], int> received, Action<Exception> failed, Action closedByServer)
{
    public const string LogPrefix = "TcpConnection:";

    private volatile Socket? _socket;
    private Task _lastRun = Task.CompletedTask;

    public AwaitedAnswers Answers { get; } = new();

    /// <summary>The socket in use, connecting or connected.</summary>
    public Socket? Current => _socket;

    /// <param name="address">An IP literal; names are not looked up here.</param>
    public void Connect(string? address, int port)
    {
        if (string.IsNullOrEmpty(address) || port == 0)
        {
            Debug.LogError(LogPrefix, "Connect:Dns.GetHostAddresses returns nothing");
            return;
        }

        Close();
        try
        {
            var server = new IPEndPoint(IPAddress.Parse(address), port);
            var socket = new Socket(server.AddressFamily, SocketType.Stream, ProtocolType.Tcp)
            {
                LingerState = new LingerOption(false, 0),
                NoDelay = true,
            };
            Debug.Log(LogPrefix, "Start Connect To ", server);
            Answers.Watch(server);
            _socket = socket;
            _lastRun = Run(socket, server, _lastRun);
        }
        catch (Exception error)
        {
            Debug.LogError(LogPrefix, "Tcp socket create failed:", error.Message, "\n", error.StackTrace);
        }
    }

    public void Close()
    {
        TryClose(_socket);
        Answers.Forget();
    }

    /// <summary>Answers whether the send could begin. Sends leave in the order in which they began.</summary>
    public bool Send(Socket socket, byte[] buffer, Action sent)
    {
        if (socket != _socket)
            return false;
        Answers.Expect(buffer);
        _ = SendAsync(socket, buffer, sent);
        if (socket == _socket)
            return true;
        Answers.Forget();
        return false;
    }

    private async Task Run(Socket socket, IPEndPoint server, Task previousRun)
    {
        IDisposable connecting = MainThread.Working($"connecting to {server}");
        try
        {
            await socket.ConnectAsync(server).ConfigureAwait(ConfigureAwaitOptions.ForceYielding);
            await previousRun.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
            await MainThread.BetweenFrames().ConfigureAwait(false);
            if (socket != _socket)
                return;
            Debug.Log(LogPrefix, "Connected");
            connected(socket);
            connecting.Dispose();
            await Read(socket).ConfigureAwait(false);
        }
        catch (Exception error)
        {
            await MainThread.BetweenFrames().ConfigureAwait(false);
            Fail(socket, error);
        }
        finally
        {
            connecting.Dispose();
            await previousRun.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        }
    }

    private async Task Read(Socket socket)
    {
        byte[] buffer = new byte[receiveBufferSize];
        while (true)
        {
            int count = await socket.ReceiveAsync(buffer.AsMemory()).ConfigureAwait(false);
            await MainThread.BetweenFrames().ConfigureAwait(false);
            if (socket != _socket)
                return;
            if (Debug.enabled)
                Debug.Log("DataReceived:", count);
            if (count == 0)
            {
                Fail(socket, null);
                return;
            }
            received(buffer, count);
            Answers.Settle();
        }
    }

    private async Task SendAsync(Socket socket, byte[] buffer, Action sent)
    {
        try
        {
            await socket.SendAsync(buffer.AsMemory()).ConfigureAwait(false);
            sent();
        }
        catch (Exception error)
        {
            Fail(socket, error);
        }
    }

    /// <param name="error">Null when the server has closed the stream.</param>
    private void Fail(Socket socket, Exception? error)
    {
        using IDisposable reporting = MainThread.Working();
        if (!TryClose(socket))
            return;

        Answers.Forget();
        if (error != null)
        {
            Guarded.Run(failed, error);
            return;
        }
        Debug.LogError(LogPrefix, "OnDataReceived:Server Close the Connection!");
        Guarded.Run(closedByServer);
    }

    private bool TryClose(Socket? socket)
    {
        if (socket == null || Interlocked.CompareExchange(ref _socket, null, socket) != socket)
            return false;
        socket.Dispose();
        return true;
    }
}
