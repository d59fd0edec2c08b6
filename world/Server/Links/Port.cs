using System.Net;
using System.Net.Sockets;
using Protocol;

namespace Velquin.Server;

/// <summary>One listening port of the server with its connections, and the switches that make it misbehave. Safe on any thread.</summary>
public sealed class Port
{
    private readonly GameServer _server;
    private readonly List<Connection> _connections = [];
    private Socket? _socket;
    private bool _listening;
    private ITimer? _endOfRefusal;

    internal Port(GameServer server, string name, bool expectsPreamble)
    {
        _server = server;
        Name = name;
        ExpectsPreamble = expectsPreamble;
    }

    public static string Host { get; } = IPAddress.Loopback.ToString();

    public int Number { get; private set; }

    /// <summary>As the client takes it, such as "127.0.0.1:18001".</summary>
    public string Address => $"{Host}:{Number}";

    public LinkFaults Faults
    {
        get { lock (_server.Gate) return field; }
        set { lock (_server.Gate) field = value; }
    }

    public int OpenConnections
    {
        get { lock (_server.Gate) return _connections.Count; }
    }

    /// <summary>How many connections there have been, the open ones included.</summary>
    public int AcceptedConnections { get; private set; }

    internal string Name { get; }

    internal bool ExpectsPreamble { get; }

    /// <summary>Sends a notification on every connection, logged in or not.</summary>
    public void Push(IMessage notification) => Push(Commands.IdOf(notification), notification);

    /// <summary>The same under any command id.</summary>
    public void Push(uint command, IMessage notification) => ForEachConnection(link => link.Send(command, 0, notification));

    /// <summary>Sends these very bytes on every connection, whether they are packets or not.</summary>
    public void SendRaw(byte[] bytes) => ForEachConnection(link => link.SendRaw(bytes));

    /// <summary>Hangs up on every client without a word.</summary>
    public void DropConnections() => ForEachConnection(link => link.Close());

    /// <summary>Refuses new connections for that long, by the server's clock. Those that are open stay.</summary>
    public void Refuse(TimeSpan duration)
    {
        lock (_server.Gate)
        {
            StopListening();
            ITimer? timer = null;
            timer = _server.Options.Clock.CreateTimer(_ => EndRefusal(), null, duration, Timeout.InfiniteTimeSpan);
            _endOfRefusal = timer;

            void EndRefusal()
            {
                lock (_server.Gate)
                {
                    if (_endOfRefusal == timer)
                        Listen();
                }
            }
        }
    }

    /// <summary>A socket that is bound but does not listen refuses clients and keeps the number from other programs.</summary>
    internal void Reserve(int number)
    {
        _socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        _socket.Bind(new IPEndPoint(IPAddress.Loopback, number));
        Number = ((IPEndPoint)_socket.LocalEndPoint!).Port;
    }

    internal void Listen()
    {
        ObjectDisposedException.ThrowIf(_socket == null, _server);
        CancelRefusal();
        if (_listening)
            return;
        Socket listener = _socket;
        listener.Listen();
        _listening = true;
        _ = Task.Run(() => AcceptAsync(listener));
    }

    internal void Stop(IMessage? farewell = null)
    {
        StopListening();
        if (farewell == null)
            DropConnections();
        else
            ForEachConnection(link => link.Dismiss(farewell));
    }

    internal void Release()
    {
        CancelRefusal();
        _socket?.Dispose();
        _socket = null;
        _listening = false;
        DropConnections();
    }

    internal void Forget(Connection connection) => _connections.Remove(connection);

    private async Task AcceptAsync(Socket listener)
    {
        while (true)
        {
            try
            {
                Admit(await listener.AcceptAsync(), listener);
            }
            catch (Exception error) when (error is SocketException or ObjectDisposedException)
            {
                lock (_server.Gate)
                {
                    if (listener != _socket)
                        return;
                }
                _server.Options.Log($"The {Name} port could not accept a client: {error.Message}");
                await Task.Delay(100);
            }
        }
    }

    private void Admit(Socket client, Socket listener)
    {
        lock (_server.Gate)
        {
            if (listener != _socket)
            {
                client.Dispose();
                return;
            }
            var connection = new Connection(_server, this, client);
            _connections.Add(connection);
            AcceptedConnections++;
            connection.Start();
        }
    }

    private void StopListening()
    {
        CancelRefusal();
        if (!_listening)
            return;
        _listening = false;
        _socket!.Dispose();
        Reserve(Number);
    }

    private void CancelRefusal()
    {
        _endOfRefusal?.Dispose();
        _endOfRefusal = null;
    }

    private void ForEachConnection(Action<Connection> action)
    {
        lock (_server.Gate)
            Array.ForEach([.. _connections], action);
    }
}
