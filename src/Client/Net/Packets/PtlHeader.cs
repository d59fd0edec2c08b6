using System.Diagnostics.CodeAnalysis;
using Protocol;
using static System.Buffers.Binary.BinaryPrimitives;

/// <summary>The 32 big-endian bytes in front of every packet, and the scrambling and the checksum of the body behind them.</summary>
public sealed class PtlHeader
{
    public const int HEADER_LENGTH = 32;

    internal const ushort MagicNumber = 51000;
    internal const uint MoreChunksFollow = 1;
    internal const uint LastChunk = 2;

    private static readonly byte CONTENT_ENCRYPT_KEY = Settings.ContentKey;
    private static readonly uint CKSUM_ENCRYPT_KEY = Settings.ChecksumKey;
    private static readonly int[] ShiftBits = Settings.ChecksumShifts;

    /// <summary>The values that client and server must agree on.</summary>
    internal static ProtocolSettings Settings => SettingsFile.Section<ProtocolSettings>(ProtocolSettings.SectionName);

    public ushort Magic { get; set; }

    public ushort Version { get; set; }

    public ulong Uid { get; set; }

    public uint CmdId { get; set; }

    /// <summary>An answer carries the number of its request.</summary>
    public uint Seq { get; set; }

    /// <summary>The length of the whole body, also in each chunk of a split request.</summary>
    public uint BodyLength { get; set; }

    /// <summary>Covers the plain body of a whole packet, but the scrambled bytes of a chunk.</summary>
    public uint Cksum { get; set; }

    /// <summary>0 for a whole packet. For a chunk: four times its length, plus 1 when more follow or 2 when it is the last.</summary>
    public uint Flag { get; set; }

    public static void Encode(BinaryWriter writer, PtlHeader header)
    {
        Span<byte> bytes = stackalloc byte[HEADER_LENGTH];
        header.WriteTo(bytes);
        writer.Write(bytes);
    }

    public static PtlHeader Decode(BinaryReader reader)
    {
        Span<byte> bytes = stackalloc byte[HEADER_LENGTH];
        reader.ReadExactly(bytes);
        var header = new PtlHeader();
        header.ReadFrom(bytes);
        return header;
    }

    public static PtlHeader Clone(PtlHeader source) => (PtlHeader)source.MemberwiseClone();

    /// <summary>Scrambles plain bytes and restores scrambled ones, in place.</summary>
    [return: NotNullIfNotNull(nameof(bytes))]
    public static byte[]? EncryptDecryptContent(byte[]? bytes)
    {
        Scramble(bytes);
        return bytes;
    }

    /// <summary>No bytes give a random number: nobody checks an empty body.</summary>
    public static uint CalcCksum(byte[]? bytes) => bytes is { Length: > 0 } ? Checksum(bytes) : (uint)Random.Shared.Next();

    public static bool VerifyCksum(PtlHeader header, byte[]? bytes) => CalcCksum(bytes) is not 0 and var sum && sum == header.Cksum;

    public int GetLength() => HEADER_LENGTH;

    public void Dispose()
    {
    }

    internal static void Scramble(Span<byte> bytes)
    {
        foreach (ref byte value in bytes)
            value ^= CONTENT_ENCRYPT_KEY;
    }

    internal static uint Checksum(ReadOnlySpan<byte> bytes)
    {
        uint sum = 0;
        for (int i = 0; i < bytes.Length; i++)
            sum += (uint)bytes[i] << ShiftBits[i & 3];
        return sum ^ CKSUM_ENCRYPT_KEY;
    }

    internal void ReadFrom(ReadOnlySpan<byte> bytes)
    {
        BodyLength = ReadUInt32BigEndian(bytes);
        Magic = ReadUInt16BigEndian(bytes[4..]);
        Version = ReadUInt16BigEndian(bytes[6..]);
        Uid = ReadUInt64BigEndian(bytes[8..]);
        CmdId = ReadUInt32BigEndian(bytes[16..]);
        Seq = ReadUInt32BigEndian(bytes[20..]);
        Cksum = ReadUInt32BigEndian(bytes[24..]);
        Flag = ReadUInt32BigEndian(bytes[28..]);
    }

    /// <summary>This header and the body in one array, as they go over the wire.</summary>
    internal byte[] Frame(ReadOnlySpan<byte> body)
    {
        byte[] packet = new byte[HEADER_LENGTH + body.Length];
        WriteTo(packet);
        body.CopyTo(packet.AsSpan(HEADER_LENGTH));
        return packet;
    }

    private void WriteTo(Span<byte> bytes)
    {
        WriteUInt32BigEndian(bytes, BodyLength);
        WriteUInt16BigEndian(bytes[4..], Magic);
        WriteUInt16BigEndian(bytes[6..], Version);
        WriteUInt64BigEndian(bytes[8..], Uid);
        WriteUInt32BigEndian(bytes[16..], CmdId);
        WriteUInt32BigEndian(bytes[20..], Seq);
        WriteUInt32BigEndian(bytes[24..], Cksum);
        WriteUInt32BigEndian(bytes[28..], Flag);
    }
}
