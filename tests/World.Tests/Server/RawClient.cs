/*
 * Talks to the server over a blocking socket and builds headers, checksums and scrambled bodies by
 * itself. Send numbers the requests upwards from 1, and Receive undoes the scrambling and checks
 * the checksum of each message. Answer and Notification both take the very next message and fail
 * if it is of another type or sequence, so a test must read in the order of arrival; AskPastPushes
 * is the way around that. LogIn sets the number that later headers claim.
 */
using System.Buffers.Binary;
using System.Net.Sockets;
using Pbdef;
using Protocol;
using Velquin.Server;

namespace World.Tests;

/// <summary>A blocking client that knows the wire format by heart, with the fixed keys of <see cref="Keys"/>.</summary>
internal sealed class RawClient : IDisposable
{
    private readonly TcpClient _client;
    private readonly NetworkStream _stream;
    private uint _sequence;

    /// <summary>
    /// Without the greeting nothing is sent, which leaves the first bytes to the caller. A read
    /// that gets nothing for 30 seconds throws instead of hanging the test.
    /// </summary>
    public RawClient(Port port, bool greets = true)
    {
        _client = new TcpClient(Port.Host, port.Number) { NoDelay = true, ReceiveTimeout = 30_000 };
        _stream = _client.GetStream();
        if (greets)
            Write(Preamble());
    }

    /// <summary>
    /// Scrambled and Checksum follow these values, but the bytes in Preamble are written out and
    /// have to be changed by hand along with the masks.
    /// </summary>
    public static ProtocolSettings Keys { get; } = new()
    {
        ContentKey = 0x6D,
        ChecksumKey = 0x5A17C3E9,
        ChecksumShifts = [3, 9, 14, 20],
        PreambleMaskA = 0x35,
        PreambleMaskB = 0xC2,
        PreambleMaskC = 0x71A9D40B,
    };

    /// <summary>What the headers claim.</summary>
    public ulong Uid { get; set; }

    /// <summary>
    /// Also true when the other side has closed the link, so it doesn't promise that there are
    /// bytes to read.
    /// </summary>
    public bool HasInput => _client.Client.Poll(TimeSpan.FromMilliseconds(50), SelectMode.SelectRead);

    public static byte[] Hex(string text) => Convert.FromHexString(text.Replace(" ", ""));

    /// <summary>
    /// 64 bytes in all.
    /// </summary>
    public static byte[] Preamble() =>
        [0, 0, 0, 0, 0x36, 0xCB, .. new byte[17], .. Hex("71A9D7E3"), .. new byte[13], .. Hex("6C8F5FC1"), .. new byte[20]];

    /// <summary>
    /// Gives 32 bytes, highest byte first: the length at 0, the number of the player at 8, the
    /// command at 16, the sequence at 20, the checksum at 24 and the flag at 28. Receive reads from
    /// the same places.
    /// </summary>
    public static byte[] Header(int length, uint command, uint sequence, uint checksum, int flag = 0, ulong uid = 0) =>
        Hex($"{length:X8} C738 0001 {uid:X16} {command:X8} {sequence:X8} {checksum:X8} {flag:X8}");

    /// <summary>
    /// Applying the same key twice restores the bytes, so this serves both directions.
    /// </summary>
    public static byte[] Scrambled(byte[] bytes) => [.. bytes.Select(value => (byte)(value ^ Keys.ContentKey))];

    /// <summary>
    /// Each byte is shifted by its place modulo 4, and the low 32 bits of the sum are mixed with
    /// the key. The bytes 1 and 2 give 8 + 1,024 = 0x408, and so 0x5A17C7E1; an empty body gives
    /// the key itself.
    /// </summary>
    public static uint Checksum(byte[] bytes) =>
        (uint)bytes.Select((value, index) => (long)value << Keys.ChecksumShifts[index % 4]).Sum() ^ Keys.ChecksumKey;

    public void Dispose() => _client.Dispose();

    public void Write(byte[] bytes) => _stream.Write(bytes);

    public byte[] Read(int count)
    {
        var bytes = new byte[count];
        _stream.ReadExactly(bytes);
        return bytes;
    }

    /// <summary>
    /// The sum works because a request is known to one of the two mappers and the other has to give
    /// 0 for it.
    /// </summary>
    public void Send(IMessage request) =>
        Send(PbMsgToCmdIdMapper.GetSendMsgCmdId(request) + ScriptCommands.GetSendMsgCmdId(request), request.ToByteArray());

    public void Send(uint command, byte[] body) =>
        Write([.. Header(body.Length, command, ++_sequence, Checksum(body), uid: Uid), .. Scrambled(body)]);

    public (uint Command, uint Sequence, IMessage Message) Receive()
    {
        byte[] header = Read(32);
        uint Field(int offset) => BinaryPrimitives.ReadUInt32BigEndian(header.AsSpan(offset));
        byte[] body = Scrambled(Read((int)Field(0)));
        // The checksum covers the plain body, so it is compared after the unscrambling.
        Assert.Equal(Checksum(body), Field(24));

        Type type = PbMsgToCmdIdMapper.GetRecvMsgType(Field(16)) ?? ScriptCommands.GetRecvMsgType(Field(16))!;
        IMessage message = MessageType.Of(type).Create();
        message.MergeFrom(body);
        return (Field(16), Field(20), message);
    }

    /// <summary>
    /// Knows only the latest request, so each answer has to be read before the next request is
    /// sent.
    /// </summary>
    public T Answer<T>() => Expect<T>(_sequence);

    public T Notification<T>() => Expect<T>(0);

    public T Ask<T>(IMessage request)
    {
        Send(request);
        return Answer<T>();
    }

    /// <summary>Passes over the pushes that come before the answer.</summary>
    public T AskPastPushes<T>(IMessage request)
    {
        Send(request);
        while (true)
        {
            if (Receive().Message is T answer)
                return answer;
        }
    }

    public LoginRsp LogIn(string guest)
    {
        var answer = Ask<LoginRsp>(new LoginReq { LoginPlatformData = new() { LoginPlatform = LoginPlatform.Guest, DeviceUuid = guest } });
        // A refused login sets the number back to 0.
        Uid = answer.UserData?.PropertyInfo!.Base!.Uid ?? 0;
        return answer;
    }

    public void AssertHungUp()
    {
        try
        {
            // Either an orderly end or a reset counts as hung up; a byte still waiting to be read
            // fails the check.
            Assert.Equal(-1, _stream.ReadByte());
        }
        catch (IOException error) when (error.InnerException is SocketException { SocketErrorCode: SocketError.ConnectionReset })
        {
            // The server had not read everything.
        }
    }

    private T Expect<T>(uint sequence)
    {
        (_, uint actual, IMessage message) = Receive();
        T expected = Assert.IsType<T>(message);
        Assert.Equal(sequence, actual);
        return expected;
    }
}
