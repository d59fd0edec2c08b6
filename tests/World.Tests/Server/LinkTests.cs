/*
 * Checks the link layer below the game's requests: the bytes of a packet, the joining of chunks,
 * and when a connection is refused, delayed or hung up. Many tests write raw bytes made with
 * RawClient's Header, Checksum and Scrambled, so that they can also send what a proper client
 * would not. Waiting is done by advancing the fake clock, and faults are switched on through the
 * port's Faults.
 */
using System.Net.Sockets;
using Pbdef;
using Protocol;
using Velquin.Server;
using static World.Tests.RawClient;

namespace World.Tests;

public sealed class LinkTests : GameServerTest
{
    private const uint Heartbeat = (uint)CmdId.COnline;

    /// <summary>
    /// Each stream is paired with words that the server's log must contain. The flag holds the
    /// chunk's size above its two lowest bits, which are 1 if more follows and 2 for the last
    /// chunk. So 2017 &lt;&lt; 2 | 1 claims one byte more than a chunk may have, and 1 &lt;&lt; 2 |
    /// 2 ends a body of 9 bytes after a single one.
    /// </summary>
    public static TheoryData<string, byte[]> BrokenStreams => new()
    {
        { "preamble", [.. Preamble()[..63], 1] },
        { "magic", [.. Preamble(), .. new byte[32]] },
        { "too long", [.. Preamble(), .. Header(-1, Heartbeat, 1, 0)] },
        { "packet has the wrong checksum", [.. Preamble(), .. Header(1, Heartbeat, 1, 0), 0] },
        { "chunk has the wrong checksum", [.. Preamble(), .. Header(9, Heartbeat, 1, 0, flag: 1 << 2 | 1), 0] },
        { "flag", [.. Preamble(), .. Header(5000, Heartbeat, 1, 0, flag: 2017 << 2 | 1)] },
        { "add up", [.. Preamble(), .. Header(9, Heartbeat, 1, Checksum([0]), flag: 1 << 2 | 2), 0] },
    };

    [Fact]
    public void Speaks_the_agreed_bytes()
    {
        RawClient client = Connect();

        // The checksum of an empty body is not looked at: 12345 is answered here, just as 0 is
        // elsewhere. The answer's 39 bytes are a header of 32 and a body of 7.
        client.Write(Header(0, Heartbeat, 2, checksum: 12345));
        Assert.Equal([.. Header(7, Heartbeat, 2, 0x54F4F7D9), .. Scrambled(Hex("10 80 D0 EA B6 B7 33"))], client.Read(39));

        client.Write(Header(0, (uint)CmdId.CReLogin, 3, 0, uid: 10001));
        Assert.Equal([.. Header(2, 1000003, 3, 0x5A17C5A9), 0x65, 0x6E], client.Read(34));

        Server.Game.Push(new SystemOfflineNotify { Type = 1 });
        Assert.Equal(Hex("00000002 C738 0001 0000000000000000 0001870F 00000000 5A17C1A9 00000000 656C"), client.Read(34));

        client.Write(Hex("00000004 C738 0001 0000000000000000 000F4241 00000001 5A35C7B9 00000000 676F656F"));
        var login = Assert.IsType<LoginRsp>(client.Receive().Message);
        Assert.Equal((10001ul, 1767225600ul), (login.UserData!.PropertyInfo!.Base!.Uid, login.ServerTimeStamp));
    }

    [Fact]
    public void Joins_chunks_and_forgets_those_of_an_unfinished_request()
    {
        string text = new('x', 5000);
        // This handler echoes the text to anyone, so the client needs no login and the length
        // limit of the real chat does not apply.
        Server.Requests.Handle<ChatReq>((_, request) => new ChatRsp { NewMsg = new() { Message = request.Message } }, Access.Anyone);
        byte[] body = Scrambled(new ChatReq { Message = text }.ToByteArray());
        // Each chunk's header gives the length of the whole body but the checksum of its own
        // bytes. Here the body makes two chunks of 2016 bytes, flagged 1, and a shorter last one,
        // flagged 2.
        byte[] Chunk(uint sequence, byte[] bytes) =>
        [
            .. Header(body.Length, (uint)CmdId.CChat, sequence, Checksum(bytes), bytes.Length << 2 | (bytes.Length < 2016 ? 2 : 1)),
            .. bytes,
        ];

        RawClient client = Connect();
        // Request 1 is left unfinished. Were its chunk not dropped when request 2 begins, the
        // joined body would be wrong.
        client.Write(Chunk(1, body[..2016]));
        // In writes of seven bytes no header arrives whole, so the server must gather it from
        // several reads.
        foreach (byte[] piece in body.Chunk(2016).SelectMany(bytes => Chunk(2, bytes)).Chunk(7))
            client.Write(piece);

        (_, uint sequence, IMessage answer) = client.Receive();
        Assert.Equal((2u, text), (sequence, ((ChatRsp)answer).NewMsg!.Message));
    }

    [Theory]
    [MemberData(nameof(BrokenStreams))]
    public void Hangs_up_on_a_broken_stream(string fault, byte[] bytes)
    {
        // The bytes bring their own preamble, or a broken one, so the client must not send its
        // greeting first.
        RawClient client = Connect(greets: false);
        client.Write(bytes);
        client.AssertHungUp();

        // A new client is still served, so a broken stream costs only its own link, and leaves
        // exactly one line in the log.
        Connect().Ask<OnlineRsp>(new OnlineReq());
        Assert.Contains(fault, Assert.Single(Log));
    }

    [Fact]
    public void Survives_an_unknown_command_and_an_unreadable_body()
    {
        RawClient client = Connect(Server.Plain, greets: false);
        client.Send(42, []);
        client.Send((uint)CmdId.CLogin, [0x0A, 0x7F]);
        // An answer to the second request shows that the unknown command before it has not ended
        // the link.
        AssertCode(ErrorCode.EProtoUnmarshalErr, client.Answer<LoginRsp>().Ret);
    }

    [Fact]
    public void Hangs_up_only_after_a_long_silence()
    {
        RawClient client = Connect();
        // Six minutes pass in steps of two, and each request starts the count anew. The last
        // request is then followed by 2 + 2 = 4 minutes of silence, which is too long.
        for (int i = 0; i < 3; i++)
        {
            client.Ask<OnlineRsp>(new OnlineReq());
            Clock.Advance(TimeSpan.FromMinutes(2));
        }
        Clock.Advance(TimeSpan.FromMinutes(2));
        client.AssertHungUp();
    }

    [Fact]
    public void Stops_and_resumes_on_the_same_port()
    {
        RawClient client = LoggedIn("ann");
        Server.Stop();
        client.AssertHungUp();
        Assert.Throws<SocketException>(() => Connect());

        Server.Resume();
        // The same guest name gets the same uid, so the world has outlived the stop.
        Assert.Equal(client.Uid, LoggedIn("ann").Uid);
    }

    [Fact]
    public void Announces_a_shutdown_and_leaves_time_to_hang_up()
    {
        RawClient client = LoggedIn("ann");
        Server.ShutDown("Back soon");
        Assert.Equal("Back soon", client.Notification<ServerWillShutdownNotify>().AdditionalMessage);
        Assert.Throws<SocketException>(() => Connect());
        // During the two seconds of grace the old link stays open, but requests on it go
        // unanswered.
        client.Send(new OnlineReq());
        Assert.False(client.HasInput);

        Clock.Advance(TimeSpan.FromSeconds(2));
        client.AssertHungUp();
    }

    [Fact]
    public void Refuses_new_clients_for_a_while()
    {
        RawClient early = LoggedIn("ann");
        Server.Game.Refuse(TimeSpan.FromSeconds(10));
        Clock.Advance(TimeSpan.FromSeconds(9));
        Assert.Throws<SocketException>(() => Connect());
        // Only newcomers are refused; a link that was open before is served throughout.
        early.Ask<OnlineRsp>(new OnlineReq());

        Clock.Advance(TimeSpan.FromSeconds(1));
        LoggedIn("bob");
    }

    [Fact]
    public void Answers_late_or_never_or_hangs_up()
    {
        int received = 0;
        Server.Requests.Received += _ => Interlocked.Increment(ref received);
        RawClient client = Connect();

        Server.Game.Faults = new() { Silent = true };
        client.Send(new OnlineReq());
        // The server must have taken the request before the faults change or the clock moves, or
        // it would meet the next setting. The counter is raised on a server thread, hence
        // Interlocked.
        WaitUntil(() => received == 1);

        Server.Game.Faults = new() { Delay = TimeSpan.FromSeconds(5) };
        client.Send(new OnlineReq());
        WaitUntil(() => received == 2);
        Clock.Advance(TimeSpan.FromSeconds(4));
        Assert.False(client.HasInput);
        Clock.Advance(TimeSpan.FromSeconds(1));
        client.Answer<OnlineRsp>();

        Server.Game.Faults = new() { DropOnRequest = true };
        client.Send(new OnlineReq());
        client.AssertHungUp();
    }

    [Fact]
    public void Cuts_and_damages_packets()
    {
        RawClient client = Connect();
        // The request is the same each time and the clock stands still, so the answers can differ
        // only by the fault.
        byte[] AnswerWith(LinkFaults faults)
        {
            Server.Game.Faults = faults;
            client.Write(Header(0, Heartbeat, 1, 0));
            return client.Read(39);
        }

        byte[] sound = AnswerWith(default);
        Assert.Equal(sound, AnswerWith(new() { CutEvery = 1 }));
        // Bytes 24 to 27 of the header hold the checksum, and the first four the length, highest
        // byte first. 8 << 20 is 8 MiB.
        Assert.NotEqual(sound[24..28], AnswerWith(new() { WrongChecksum = true })[24..28]);
        Assert.True(Convert.ToUInt32(Convert.ToHexString(AnswerWith(new() { OversizedLength = true })[..4]), 16) > 8 << 20);
    }

    [Fact]
    public void Drops_a_client_that_does_not_read()
    {
        LoggedIn("ann");
        // The 200 MiB sent are far more than the socket buffers take for a client that never
        // reads. The count is checked without waiting, so the client must be gone by the time the
        // last SendRaw returns.
        var megabyte = new byte[1 << 20];
        for (int i = 0; i < 200; i++)
            Server.Game.SendRaw(megabyte);
        Assert.Equal(0, Server.Game.OpenConnections);
    }
}
