using System.Net.Sockets;
using System.Threading.Channels;
using Protocol;

namespace Velquin.Server;

/// <summary>
/// One client's link: a task that reads requests and one that writes what is queued, so that a slow client holds up nobody else.
/// Its operations are called under the server's lock.
/// </summary>
internal sealed class Connection
{
    private const long LargestBacklog = 64 << 20;

    // Clients send a heartbeat every 18 s.
    private static readonly TimeSpan LongestSilence = TimeSpan.FromMinutes(3);

    // A client that sees the link end before it has read why would connect again.
    private static readonly TimeSpan TimeToHangUp = TimeSpan.FromSeconds(2);

    private readonly GameServer _server;
    private readonly PacketFormat _format;
    private readonly NetworkStream _stream;
    private readonly Channel<Parcel> _outbox = Channel.CreateUnbounded<Parcel>(new UnboundedChannelOptions { SingleReader = true });
    private readonly CancellationTokenSource _end;
    private long _backlog;
    private bool _dismissed;
    private bool _closed;

    public Connection(GameServer server, Port port, Socket socket)
    {
        _server = server;
        _format = new PacketFormat(server.Options.Protocol);
        _stream = new NetworkStream(socket, ownsSocket: true);
        _end = new CancellationTokenSource(LongestSilence, server.Options.Clock);
        socket.NoDelay = true;
        Port = port;
    }

    public Port Port { get; }

    /// <summary>Whom this link speaks for. Only a login, or on the chat port an invitation, makes it so; never a packet's header.</summary>
    public Player? Player { get; set; }

    public void Start()
    {
        _ = Task.Run(() => RunAsync(ReadAsync));
        _ = Task.Run(() => RunAsync(WriteAsync));
    }

    /// <summary>Clients number their requests from 1, so the sequence number 0 answers none.</summary>
    public void Push(IMessage notification) => Send(Commands.IdOf(notification), 0, notification);

    public void Send(uint command, uint sequence, IMessage message)
    {
        byte[] packet = _format.Write(command, sequence, message.ToByteArray());
        Port.Faults.Damage(packet);
        SendRaw(packet);
    }

    public void SendRaw(byte[] bytes)
    {
        if (Interlocked.Add(ref _backlog, bytes.Length) > LargestBacklog)
        {
            Close("it does not read what it is sent");
            return;
        }
        LinkFaults how = Port.Faults;
        _outbox.Writer.TryWrite(new Parcel(bytes, Task.Delay(how.Delay, _server.Options.Clock), how.CutEvery));
    }

    /// <summary>Says a last word, listens no more, and hangs up unless the client does.</summary>
    public void Dismiss(IMessage farewell)
    {
        if (_dismissed)
            return;
        _dismissed = true;
        Player?.Leave(this, _server.Options.Clock.GetUtcNow());
        _end.CancelAfter(TimeToHangUp + Port.Faults.Delay);
        Push(farewell);
    }

    public void Close(string? fault = null)
    {
        if (_closed)
            return;
        _closed = true;
        _dismissed = true;
        Player?.Leave(this, _server.Options.Clock.GetUtcNow());
        Port.Forget(this);
        _outbox.Writer.Complete();
        _end.CancelAfter(Timeout.Infinite);
        _stream.Dispose();
        if (fault != null)
            _server.Options.Log($"The {Port.Name} port hung up on a client: {fault}");
    }

    private async Task RunAsync(Func<CancellationToken, Task> work)
    {
        string? fault = null;
        try
        {
            await work(_end.Token);
        }
        catch (Exception error) when (error is IOException or ObjectDisposedException or OperationCanceledException)
        {
            // One of the two sides has hung up, which is how every link ends.
        }
        catch (Exception error)
        {
            fault = error is InvalidDataException ? error.Message : error.ToString();
        }
        lock (_server.Gate)
            Close(fault);
    }

    private async Task ReadAsync(CancellationToken cancel)
    {
        var reader = new PacketReader(new BufferedStream(_stream), _format);
        if (Port.ExpectsPreamble)
            await reader.ReadPreambleAsync(cancel);
        while (true)
        {
            Packet packet = await reader.ReadPacketAsync(cancel);
            lock (_server.Gate)
            {
                if (_dismissed)
                    continue;
                _end.CancelAfter(LongestSilence);
                _server.Requests.Serve(this, packet);
            }
        }
    }

    private async Task WriteAsync(CancellationToken cancel)
    {
        // Packets that wait together leave in one write.
        var output = new BufferedStream(_stream, 1 << 16);
        await foreach (Parcel parcel in _outbox.Reader.ReadAllAsync(cancel))
        {
            if (!parcel.Due.IsCompleted)
            {
                await output.FlushAsync(cancel);
                await parcel.Due.WaitAsync(cancel);
            }

            ReadOnlyMemory<byte> rest = parcel.Bytes;
            for (; parcel.CutEvery > 0 && rest.Length > parcel.CutEvery; rest = rest[parcel.CutEvery..])
            {
                await output.WriteAsync(rest[..parcel.CutEvery], cancel);
                await output.FlushAsync(cancel);
            }
            await output.WriteAsync(rest, cancel);
            if (parcel.CutEvery > 0 || !_outbox.Reader.TryPeek(out _))
                await output.FlushAsync(cancel);
            Interlocked.Add(ref _backlog, -parcel.Bytes.Length);
        }
    }

    private readonly record struct Parcel(byte[] Bytes, Task Due, int CutEvery);
}
