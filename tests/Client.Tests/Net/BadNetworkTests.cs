/*
 * Puts the connection through drops, damaged packets and wrong lengths, and checks the requests
 * made meanwhile. Request numbers each request and keeps a list of what its callback received;
 * AssertOneCallbackEach later compares the two. The server's Faults cut the stream into pieces,
 * and its connection count shows whether the client had to reconnect. LogIn runs before the login
 * listener is added, so _logins counts only later logins.
 */
using System.Buffers.Binary;
using Pbdef;
using Protocol;
using Velquin.Server;

namespace Client.Tests;

/// <summary>Whatever the network does, every request is called back once, the player is back in the end, and no secret is logged.</summary>
public sealed class BadNetworkTests : LinkTest
{
    /// <summary>
    /// A fixed seed makes a failing run repeatable, as long as the order of the calls to it stays
    /// the same.
    /// </summary>
    private readonly Random _random = new(5);
    /// <summary>
    /// The list at index i belongs to the request numbered i + 1, and a null in it is a call
    /// without an answer.
    /// </summary>
    private readonly List<List<IMessage?>> _callbacks = [];
    private int _logins;

    public BadNetworkTests()
    {
        // The answer names its request, so that a mix-up shows.
        Server.Requests.Handle<CheckUpdateReq>((_, request) => new CheckUpdateRsp { ServerVersion = request.ClientVersion }, Access.Anyone);
        LogIn();
        Network.AddMsgListener((uint)CmdId.CLogin, _ => _logins++);
    }

    [Fact]
    public void Two_hundred_disconnects_in_a_row()
    {
        for (int drop = 0; drop < 200; drop++)
        {
            Server.Game.Faults = new LinkFaults { CutEvery = _random.Next(40) };
            Request(_random.Next(1, 5));
            Step(_random.Next(4), 0.1);

            Server.Game.DropConnections();
            Await(() => !Network.NetworkConnected());
            // None or one request is sent while the connection is down, so that case is covered as
            // well.
            Request(_random.Next(2));
            // Taken once the connection is gone, so that the wait below ends with a new login and
            // not with an earlier one.
            int before = _logins;
            StepUntil(() => _logins > before && Network.NetworkConnected(), seconds: 0.25);
        }

        int answered = AssertOneCallbackEach();
        // At least 50 requests must be answered and 50 given up, or the run would not have tried
        // both ways out.
        Assert.InRange(answered, 50, _callbacks.Count - 50);
        // The first connection and one for each of the 200 drops make 201; more would mean
        // needless attempts.
        Assert.Equal(201, Server.Game.AcceptedConnections);
    }

    [Fact]
    public void Ten_thousand_damaged_packets_in_random_pieces()
    {
        var good = new SystemMessageNotify { Message = "good" };
        // The fields that are set lie inside UserData, which protobuf writes with its length in
        // front, so a body cut anywhere is short and cannot be decoded.
        var withSecret = new LoginRsp { UserData = new() { LoginPlatformData = new() { AccessToken = Secret }, Firstchangename = 1 } };
        int goodOnes = 0;
        Network.AddMsgListener(PbMsgToCmdIdMapper.GetRecvMsgCmdId(good), _ => goodOnes++);

        for (int round = 1; round <= 100; round++)
        {
            List<byte> stream = [];
            for (int i = 0; i < 100; i++)
                stream.AddRange(i % 2 == 0 ? WithAFlippedBit(Packet(withSecret)) : WithACutBody(withSecret));
            // The good packet closes each round; it is heard only if the client is still in step
            // after the hundred damaged ones.
            stream.AddRange(Packet(good));

            Server.Game.Faults = new LinkFaults { CutEvery = _random.Next(20, 3000) };
            Server.Game.SendRaw([.. stream]);
            Request(1);
            Step(1, 0.15);
            Await(() => goodOnes == round);
        }

        Assert.Equal(_callbacks.Count, AssertOneCallbackEach());
        Assert.Equal(10_000, TakeErrors("Decode rsp error:"));
        // No damaged login answer passed for a login, and the first connection lasted through all
        // the rounds.
        Assert.Equal((0, 1), (_logins, Server.Game.AcceptedConnections));
    }

    [Theory]
    [InlineData(2u)]
    [InlineData(1000u)]
    [InlineData(8u << 20)]
    [InlineData(uint.MaxValue)]
    public void A_wrong_length_that_puts_the_stream_out_of_step(uint length)
    {
        List<object?> busy = Hear(EventNames.NetworkBuzyStateChanged);
        TimeSpan patience = AwaitedAnswers.Patience;
        ExpectNoAnswers();
        byte[] packet = Packet(new SystemMessageNotify { Message = "lost" });
        // The length stands in the first four bytes, so this overwrites it and leaves the rest of
        // the packet as it was.
        BinaryPrimitives.WriteUInt32BigEndian(packet, length);

        Server.Game.SendRaw(packet);
        Request(3);
        Assert.InRange(SecondsRunUntil(() => busy.Count > 0), 1, 63);
        // Restored before the final check, because that ends with a request that must be answered.
        AwaitedAnswers.Patience = patience;

        Assert.Equal(0, AssertOneCallbackEach());
        TakeErrors("body length exceed buffer size!");
        TakeErrors("Decode rsp error:");
    }

    private byte[] WithAFlippedBit(byte[] packet)
    {
        // Bits are flipped only behind the header, so the length stays right and the following
        // packet is still found. The array passed in is changed itself.
        packet[_random.Next(PtlHeader.HEADER_LENGTH, packet.Length)] ^= (byte)(1 << _random.Next(8));
        return packet;
    }

    /// <summary>The checksum is right, so this one reaches the decoder.</summary>
    private byte[] WithACutBody(IMessage message)
    {
        byte[] body = message.ToByteArray();
        body = body[.._random.Next(1, body.Length)];
        // The header is made from the cut body before that is encrypted, so length and checksum
        // fit what is sent.
        PtlHeader header = PtlPackageUtil.CreateHeader(body, PbMsgToCmdIdMapper.GetRecvMsgCmdId(message), 0);
        return header.Frame(PtlHeader.EncryptDecryptContent(body));
    }

    private void Request(int count)
    {
        for (int i = 0; i < count; i++)
        {
            _callbacks.Add([]);
            // The list is added first, so the count is already this request's number, starting at
            // 1.
            Network.SendMessage(new CheckUpdateReq { ClientVersion = (uint)_callbacks.Count }, _callbacks[^1].Add);
        }
    }

    /// <summary>Answers how many of the callbacks brought a message.</summary>
    private int AssertOneCallbackEach()
    {
        // Requests that are still open get time to be answered or given up before the callbacks
        // are counted.
        Run(17);
        Assert.All(_callbacks, (calls, i) =>
        {
            if (Assert.Single(calls) is { } answer)
                Assert.Equal((uint)i + 1, Assert.IsType<CheckUpdateRsp>(answer).ServerVersion);
        });
        // One more request has to be answered, which shows that the player is connected again at
        // the end.
        Assert.Equal(0, Assert.IsType<ChatInitRsp>(Ask(Network.SendMessage, new ChatInitReq())).Ret);
        return _callbacks.Count(calls => calls[0] != null);
    }
}
