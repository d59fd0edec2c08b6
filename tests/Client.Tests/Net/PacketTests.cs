/*
 * Checks the wire format and the helpers around it without a server: headers, checksums, the
 * splitting of long bodies, reassembly by PacketReader, and the printing and comparing of
 * messages. The packet tests build bytes with PtlPackageUtil or PtlHeader, then decode them
 * through HeaderOf or feed them to a PacketReader. Expected bytes and checksums are written out as
 * constants, so a change of format fails here even when encoder and decoder still agree with each
 * other.
 */
using System.Text;
using glib;
using Pbdef;
using Protocol;

namespace Client.Tests;

public sealed class PacketTests : ClientTest
{
    private static PtlPackage Zeros(int length)
    {
        byte[] body = new byte[length];
        return new PtlPackage(PtlPackageUtil.CreateHeader(body, 1000, 1), PtlHeader.EncryptDecryptContent(body));
    }

    private static PtlHeader HeaderOf(byte[] packet) => PtlHeader.Decode(new BinaryReader(new MemoryStream(packet)));

    [Fact]
    public void A_login_is_these_very_bytes()
    {
        G.S.DataSystem.Set("uid", 0x0102030405060708UL);
        var login = new LoginReq { LoginPlatformData = new() { LoginPlatform = LoginPlatform.Guest } };

        byte[] packet = PtlPackageUtil.CreatePtlPackage(login, 1000001, 1, false, null).GetBuffer()!;

        // The first 32 bytes are the header and the last four the body, whose length of 4 opens
        // the packet. The uid set above appears in big-endian order, and 000F4241 is command
        // 1000001 with sequence 1 after it.
        Assert.Equal("00000004 C738 0001 0102030405060708 000F4241 00000001 5A35C7B9 00000000 676F656F".Replace(" ", ""),
            Convert.ToHexString(packet));
        var again = new MemoryStream();
        PtlHeader.Encode(new BinaryWriter(again), HeaderOf(packet));
        Assert.Equal(packet[..32], again.ToArray());
    }

    /// <summary>
    /// Each expected flag of a split body is four times the length of its piece, plus 1 for the
    /// first or 2 for the last: 2017 bytes give 2016 * 4 + 1 = 8065 and 1 * 4 + 2 = 6. A body of
    /// 2016 still fits in one piece and has flag 0. The checksum covers the piece, while BodyLength
    /// keeps the whole length.
    /// </summary>
    [Theory]
    [InlineData(2016, new uint[] { 0 }, new uint[] { 0x5A17C3E9 })]
    [InlineData(2017, new uint[] { 8065, 6 }, new uint[] { 0xFACE2729, 0x5A17C081 })]
    [InlineData(4032, new uint[] { 8065, 8066 }, new uint[] { 0xFACE2729, 0xFACE2729 })]
    public void Long_bodies_are_split(int length, uint[] flags, uint[] checksums)
    {
        PtlHeader[] headers = [.. Zeros(length).GetSplitBuffer().Select(HeaderOf)];

        Assert.Equal(flags, headers.Select(header => header.Flag));
        Assert.Equal(checksums, headers.Select(header => header.Cksum));
        Assert.All(headers, header => Assert.Equal((uint)length, header.BodyLength));
    }

    [Fact]
    public void A_disposed_package_leaves_its_queued_bytes_alone()
    {
        PtlPackage package = Zeros(10);
        byte[] queued = package.GetBuffer()!;
        // A copy, since queued is the array handed out by the package and would show it if Dispose
        // wrote there.
        byte[] before = [.. queued];

        package.Dispose();

        Assert.Equal(before, queued);
    }

    [Fact]
    public void The_crc_is_the_standard_one_across_updates()
    {
        var crc = new CrcUtil();
        crc.Update("1234"u8.ToArray());
        crc.Update("-56789-"u8.ToArray(), 1, 5);

        // Offset plus count would overflow an int here. The refused call must also leave the
        // running value alone: 0xCBF43926 is the well-known CRC-32 of 123456789, fed above as 1234
        // and 56789.
        Assert.Throws<ArgumentOutOfRangeException>("offset", () => crc.Update(new byte[4], 2, int.MaxValue));
        Assert.Equal(0xCBF43926, crc.Value);
    }

    [Fact]
    public void Packets_survive_every_split()
    {
        var random = new Random(1);
        byte[][] bodies = [.. random.GetItems([0, 1, 33, 64], 2000).Select(length => random.GetItems<byte>([1, 2, 3], length))];
        byte[] stream = [.. bodies.SelectMany(body => new PtlHeader { BodyLength = (uint)body.Length }.Frame(body))];
        List<byte[]> read = [];
        var reader = new PacketReader(longestBody: 64, (_, body) => read.Add([.. body]));

        // Pieces of 1 to 149 bytes cut through the 32-byte headers and can also hold several
        // packets. The body lengths include zero and the permitted maximum of 64.
        for (int at = 0, count; at < stream.Length; at += count)
            reader.Feed(stream.AsSpan(at, count = Math.Min(random.Next(1, 150), stream.Length - at)));

        Assert.Equal(bodies, read);
    }

    [Fact]
    public void Receiving_allocates_only_the_messages()
    {
        const int Count = 1000;
        Debug.enabled = false;
        byte[] packet = PtlPackageUtil.CreatePtlPackage(new OnlineRsp { ServerTime = 5 }, 1000, 0, false, null).GetBuffer()!;
        var exchange = new MessageExchange("", new ScriptMapper());
        var reader = new PacketReader(100, exchange.Receive);
        IMessage? last = null;
        exchange.AddListener(1000, message => last = message);

        long Allocated(Action once)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            for (int i = 0; i < Count; i++)
                once();
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }

        Action receive = () =>
        {
            reader.Feed(packet);
            exchange.Dispatch(answersFirst: true);
        };
        // A first round keeps one-time allocations out of the measured one.
        Allocated(receive);

        // Over 1000 rounds the difference may be 1000 bytes, on average one byte a round, so a
        // single extra object per round fails the test.
        Assert.InRange(Allocated(receive) - Allocated(() => last = new OnlineRsp()), -Count, Count);
    }

    [Fact]
    public void Messages_print_lists_first_and_without_secrets()
    {
        var rooms = new CrossChatGetRoomListRsp { Ret = 3, PageRoomList = { new() { RoomId = 7 } } };

        Assert.Equal(
            "{\n PageRoomList:[\n  [0]:{\n   RoomId:7\n   RoomState:0\n  }\n ]\n Ret:3\n StartIndex:0\n TotalCount:0\n}\n",
            ProtocolHelper.ToString(null, rooms, 0));
        Assert.Equal(
            " {\n  Account:ann\n  Password:***\n  ConfirmPass:\n }\n",
            ProtocolHelper.ToString(null, new RegisterReq { Account = "ann", Password = "x" }, 1));
        Assert.StartsWith("{\n LoginPlatformData:\n ClientVersion:0\n", ProtocolHelper.ToString(null, new LoginReq(), 0));
        Assert.Contains("\n Record:3 bytes\n", ProtocolHelper.ToString(null, new DataRecord { Record = [1, 2, 3] }, 0));
        IMessage[] withSecrets =
        [
            new CdKeyRewardReq { Cdkey = "GIFT-1" }, new ChatReq { OpenId = "GIFT-1" }, new BindAccountReq { BindingOpenid = "GIFT-1" },
            new UserCreateOrderReq { Orderdata = new() { Openid = "GIFT-1", PayAccount = "GIFT-1" } },
        ];
        Assert.All(withSecrets, message => Assert.DoesNotContain("GIFT-1", ProtocolHelper.ToString(null, message, 0)));

        var text = new StringBuilder();
        ProtocolHelper.PrintObject(null, new MapField<uint, uint> { [1] = 2 }, text, 0);
        Assert.Equal("{\n 1:2,\n}\n", text.ToString());
    }

    [Fact]
    public void Messages_are_compared_by_what_goes_over_the_wire()
    {
        RepeatedField<ReLoginRsp> some = [new() { Ret = 1 }, new()];

        // A Ret of 0 is the default, which protobuf does not write, so it has the same bytes as a
        // message without Ret.
        Assert.True(PbByteDataCompareUtil.IsRepeatedFieldSameInBinary(some, [ProtocolHelper.Copy(some[0]), new() { Ret = 0 }], 0));
        Assert.False(PbByteDataCompareUtil.IsRepeatedFieldSameInBinary(some, [new() { Ret = 2 }, new()], 0));
        Assert.False(PbByteDataCompareUtil.IsRepeatedFieldSameInBinary(some, [some[0]], 0));
        Assert.False(PbByteDataCompareUtil.IsSameInBinary(new ReLoginRsp(), null, 0));
    }

    /// <summary>
    /// A text is found under the name of the code or under its number; 12345 has neither and gets
    /// the bad-network text with the number appended. The one argument cannot fill both {0} and
    /// {1}, so that text comes back unformatted.
    /// </summary>
    [Theory]
    [InlineData((int)ErrorCode.EBackpackItemInsufficient, "Not enough gold")]
    [InlineData(54321, "By number")]
    [InlineData(12345, "Bad network(12345)")]
    [InlineData((int)ErrorCode.EUnknown, "{0} and {1}")]
    public void Every_error_code_has_a_text(int code, string expected)
    {
        Translate(
            "E.EBackpackItemInsufficient = Not enough {0}", "E.54321 = By number", "E.EUnknown = {0} and {1}",
            "Common.badNetworks0 = Bad network", "Common.badNetworks1 = Bad network", "Common.badNetworks2 = Bad network");

        Assert.Equal(expected, ErrorCodeHelper.FormatErrorMessage(code, "gold"));
    }
}
