/*
 * Exercises the framework's TCP channel, the UDP channel and the bare TcpConnection over loopback
 * sockets. The TCP tests open _tcp with OpenTcp and disturb Server.Plain. The datagram tests use
 * OpenUdp and play the peer by hand: ReceiveAtPeer yields the client's address and the sequence
 * number that an answer must carry. Dispose closes both channels and the peer before the base
 * class cleans up.
 */
using System.Net;
using System.Net.Sockets;
using Engine;
using Engine.Platform;
using Engine.Time;
using glib;
using Pbdef;
using Protocol;
using Velquin.Server;

namespace Client.Tests;

/// <summary>The two channels that only scripts use: the framework's own, and the one of datagrams.</summary>
public sealed class ScriptChannelTests : LinkTest
{
    private const uint Online = (uint)CmdId.COnline;

    /// <summary>
    /// Port 0 lets the system choose a free port. Receive blocks the test's thread, so the timeout
    /// of 20 seconds turns a missing datagram into an exception instead of a hang.
    /// </summary>
    private readonly UdpClient _peer = new(new IPEndPoint(IPAddress.Loopback, 0)) { Client = { ReceiveTimeout = 20_000 } };
    private readonly UdpCommunicationChannel _udp = new();
    private readonly CommunicationChannel_Tcp _tcp = (CommunicationChannel_Tcp)GCommunicationSystem.Instance.CreateDefaultTcpChannel()!;
    private int _receivers;

    public override void Dispose()
    {
        _tcp.Close();
        _udp.Close();
        _peer.Dispose();

        // Another test run on this machine may have been quicker to the same free port.
        TakeErrors("UdpSocketBining:");
        base.Dispose();
    }

    [Fact]
    public void The_framework_channel_beats_every_five_seconds_and_skips_unknown_commands()
    {
        OpenTcp();
        List<string> order = [];
        _tcp.AddMsgListener(Online, _ => order.Add($"listener at {GameClock.Milliseconds / 1000}"));
        _tcp.AddMsgListener(4242, _ => order.Add("unknown"));

        Server.Plain.SendRaw(Packet(new OnlineRsp { Ret = 1 }, cmdId: 4242));
        _tcp.SendMsg(new OnlineReq(), _ => order.Add("callback"));
        Run(11);

        // The test sends one OnlineReq, so the entries at 5 and 10 seconds stem from the channel's
        // own beats. For an answer, the listener runs before the callback.
        Assert.Equal(["listener at 0", "callback", "listener at 5", "listener at 10"], order);
        Assert.IsType<ChatRsp>(Ask(_tcp.SendMsg, new ChatReq { Message = new string('x', 5000) }));
    }

    [Fact]
    public void The_framework_channel_waits_for_an_answer_that_is_still_arriving()
    {
        OpenTcp();
        ExpectNoAnswers();
        Server.Plain.Faults = new LinkFaults { Silent = true };
        List<bool> states = [];
        List<IMessage?> answers = [];
        _tcp.OnReconnectStateChangedEvent += states.Add;
        _tcp.SendMsg(new CheckUpdateReq(), answers.Add);
        Await(() => Calls<CheckUpdateReq>().Length == 1);

        // The packet carries the sequence of the recorded request, which pairs it with the waiting
        // callback. Its 900 characters and the header make five pieces of up to 200 bytes. With 7
        // seconds before each, the answer takes about 35 seconds, so the pieces that arrive have
        // to extend the wait.
        byte[] packet = Packet(new CheckUpdateRsp { ResUrlRoot = new string('x', 900) }, Calls<CheckUpdateReq>()[0].Sequence);
        foreach (byte[] piece in packet.Chunk(200))
        {
            // Twice that is still in time: a piece is logged a moment before it counts.
            Run(7);
            int received = CountReceived();
            Server.Plain.SendRaw(piece);
            Await(() => CountReceived() > received);
        }

        Await(() => answers.Count > 0);
        Assert.IsType<CheckUpdateRsp>(Assert.Single(answers));
        Assert.Empty(states);

        int CountReceived() => Logged.Count(entry => entry.Text.StartsWith("DataReceived:"));
    }

    [Fact]
    public void The_framework_channel_keeps_its_one_reconnect_through_a_second_trouble()
    {
        OpenTcp();
        List<bool> states = [];
        _tcp.OnReconnectStateChangedEvent += states.Add;
        // The change of reachability and the drop 1.5 seconds later are two troubles, yet one
        // reconnect with one pair of states must come out of them.
        App.Reachability = Reachability.Carrier;
        Run(1.5);

        Server.Plain.DropConnections();
        Await(() => !_tcp.IsConnected());
        Run(3);
        Assert.Equal([true, false], states);

        Server.Stop();
        Await(() => !_tcp.IsConnected());
        Run(5);
        Server.Resume();
        Run(60);
        Assert.False(_tcp.IsConnected());

        _tcp.Connect();
        Run(0.1);
        // After the second loss the channel stayed down although the server was back for 60
        // seconds. That loss and the Connect by hand together add one more pair of states.
        Assert.Equal([true, false, true, false], states);
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void A_failing_handler_of_a_reconnect_ends_alone_and_the_link_stays(bool isFramework, bool hearsState)
    {
        TcpCommunicationChannel game = OpenChannel();
        OpenTcp();
        Port port = isFramework ? Server.Plain : Server.Game;
        Func<bool> isConnected = isFramework ? _tcp.IsConnected : game.IsConnected;
        List<string> heard = [];
        Listen(() => throw new InvalidOperationException("a handler broke"));
        Listen(() => heard.Add("the next handler"));

        port.DropConnections();
        Await(() => !isConnected());
        Run(30);

        Assert.Equal((true, 2), (isConnected(), port.AcceptedConnections));
        // The state event is raised twice in a reconnect, with true and with false, the other
        // event once. Both handlers run each time, so there are as many errors as heard entries.
        // Two accepted connections mean that the exceptions caused no further reconnect.
        Assert.Equal(hearsState ? 2 : 1, heard.Count);
        Assert.Equal(heard.Count, TakeErrors("a handler broke"));
        game.Close();

        void Listen(Action handler)
        {
            if (isFramework && hearsState)
                _tcp.OnReconnectStateChangedEvent += _ => handler();
            else if (isFramework)
                _tcp.OnReconnectedEvent += handler;
            else if (hearsState)
                game.OnReconnectStateChangedEvent += _ => handler();
            else
                game.OnReconnectedEvent += handler;
        }
    }

    [Fact]
    public void A_replaced_socket_reports_nothing_and_a_refused_one_once()
    {
        var connection = new glib.TcpConnection();
        int closings = 0;
        connection.OnClosedEvent += () => closings++;
        connection.Initialize(Port.Host, Server.Plain.Number);

        // Each Connect replaces the socket of the one before. Neither that nor the Disconnect
        // below may raise OnClosedEvent, while a refused connection raises it once.
        for (int i = 0; i < 50; i++)
            connection.Connect();
        Await(() => connection.IsConnected() && Server.Plain.OpenConnections == 1);
        connection.Disconnect();
        Step();
        Assert.Equal(0, closings);

        Server.Stop();
        connection.Connect();
        Step();
        Assert.Equal(1, closings);
    }

    [Fact]
    public void A_datagram_may_hold_several_packets_but_must_come_from_the_peer()
    {
        OpenUdp();
        List<string> order = [];
        _udp.AddMsgListener(Online, message => order.Add($"listener {((OnlineRsp)message!).Ret}"));
        _udp.SendMsg(new OnlineReq(), message => order.Add($"callback {((OnlineRsp)message!).Ret}"));
        IPEndPoint client = ReceiveAtPeer(out uint seq);

        using var stranger = new UdpClient();
        // The two bad datagrams go out ahead of the good one, both with the awaited sequence: one
        // from a foreign address, one short of its last byte. Had either been accepted, a 9 or an
        // 8 would stand in the list.
        stranger.Send(Packet(new OnlineRsp { Ret = 9 }, seq), client);
        _peer.Send(Packet(new OnlineRsp { Ret = 8 }, seq).AsSpan(..^1), client);
        _peer.Send([.. Packet(new OnlineRsp { Ret = 1 }), .. Packet(new OnlineRsp { Ret = 2 }, seq)], client);
        Await(() => order.Count == 3);

        Assert.Equal(["listener 1", "listener 2", "callback 2"], order);
    }

    [Fact]
    public void A_send_without_a_socket_is_reported_and_a_failing_handler_spares_the_next_connection()
    {
        var connection = new glib.TcpConnection();
        int closings = 0;
        connection.OnClosedEvent += () =>
        {
            closings++;
            if (closings == 2)
                throw new InvalidOperationException("a handler broke");
        };
        connection.Initialize(Port.Host, Server.Plain.Number);
        // The tuple is evaluated from left to right, so closings is read after Send, which fails
        // without a socket and reports one closing.
        Assert.Equal((false, 1), (connection.Send([1]), closings));

        Server.Stop();
        connection.Connect();
        Await(() => closings == 2);
        Server.Resume();
        connection.Connect();
        Await(connection.IsConnected);

        ExpectError("a handler broke");
        Assert.Equal(2, closings);
        connection.Disconnect();
    }

    [Fact]
    public void Silence_moves_the_receiver_to_another_port_once_and_a_closed_channel_stays_closed()
    {
        OpenUdp();
        _udp.SendMsg(new OnlineReq());
        IPEndPoint first = ReceiveAtPeer(out _);
        _udp.StartConnectChecking();
        // Open sets up the first receiver, and five seconds without a datagram the second, on
        // another port. The checking stops right after, so that the quiet further down does not
        // move it again.
        Assert.Equal(5, SecondsRunUntil(() => _receivers == 2), tolerance: 0.1);
        _udp.StopConnectChecking();

        List<IMessage?> answers = [];
        _udp.SendMsg(new OnlineReq(), answers.Add);
        IPEndPoint second = ReceiveAtPeer(out uint seq);
        _peer.Send(Packet(new OnlineRsp(), seq), second);
        Await(() => answers.Count == 1);
        Run(3);
        Assert.NotEqual(first, second);

        _udp.Close();
        GameLoop.NotifyPaused(true);
        GameLoop.NotifyPaused(false);
        Run(20);
        Assert.Equal(2, _receivers);
    }

    private void OpenTcp()
    {
        _tcp.Initialize(Port.Host, Server.Plain.Number, false, null);
        _tcp.Open();
        // Both ends are awaited, since the client can be connected before the server has counted
        // the link.
        Await(() => _tcp.IsConnected() && Server.Plain.OpenConnections == 1);
    }

    private void OpenUdp()
    {
        _udp.OnReceiverEstablishedEvent += () => _receivers++;
        _udp.Initialize(Port.Host, 0, Port.Host, ((IPEndPoint)_peer.Client.LocalEndPoint!).Port, false, null);
        _udp.Open();
    }

    private IPEndPoint ReceiveAtPeer(out uint seq)
    {
        IPEndPoint? sender = null;
        var header = new PtlHeader();
        header.ReadFrom(_peer.Receive(ref sender));
        seq = header.Seq;
        return sender;
    }
}
