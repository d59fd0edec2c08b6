using Protocol;
using static System.Buffers.Binary.BinaryPrimitives;

namespace Velquin.Server;

/// <summary>The bytes on a link. It shares no code with the client on purpose: each side is a check on the other.</summary>
internal sealed class PacketFormat(ProtocolSettings settings)
{
    public const int PreambleLength = 64;
    public const int HeaderLength = 32;
    public const int LargestBody = (8 << 20) - HeaderLength;

    // Where the fields of the header stand; all are big-endian.
    public const int LengthAt = 0, MagicAt = 4, UidAt = 8, CommandAt = 16, SequenceAt = 20, ChecksumAt = 24, FlagAt = 28;

    public const uint MagicAndVersion = 51000u << 16 | 1;

    /// <summary>The time stamp in it is the client's local time in an unknown zone, so it is not judged.</summary>
    public bool IsPreamble(ReadOnlySpan<byte> bytes)
    {
        int position = (bytes[0] + bytes[1] + bytes[2] + bytes[3]) % 15;
        return (bytes[4 + position] ^ settings.PreambleMaskA) < 16
            && (bytes[5 + position] ^ settings.PreambleMaskB) < 16
            && (Crc32([.. bytes[..40], .. bytes[44..]]) ^ settings.PreambleMaskC) == ReadUInt32BigEndian(bytes[40..]);
    }

    /// <summary>One packet whatever the size: the client joins no chunks.</summary>
    public byte[] Write(uint command, uint sequence, ReadOnlySpan<byte> body)
    {
        if (body.Length > LargestBody)
            throw new InvalidOperationException($"A message of {body.Length} bytes is more than a client takes.");

        var packet = new byte[HeaderLength + body.Length];
        WriteInt32BigEndian(packet.AsSpan(LengthAt), body.Length);
        WriteUInt32BigEndian(packet.AsSpan(MagicAt), MagicAndVersion);
        WriteUInt32BigEndian(packet.AsSpan(CommandAt), command);
        WriteUInt32BigEndian(packet.AsSpan(SequenceAt), sequence);
        WriteUInt32BigEndian(packet.AsSpan(ChecksumAt), Checksum(body));
        body.CopyTo(packet.AsSpan(HeaderLength));
        Scramble(packet.AsSpan(HeaderLength));
        return packet;
    }

    public uint Checksum(ReadOnlySpan<byte> bytes)
    {
        uint sum = 0;
        for (int i = 0; i < bytes.Length; i++)
            sum += (uint)bytes[i] << settings.ChecksumShifts[i % 4];
        return sum ^ settings.ChecksumKey;
    }

    /// <summary>Its own inverse.</summary>
    public void Scramble(Span<byte> bytes)
    {
        foreach (ref byte value in bytes)
            value ^= settings.ContentKey;
    }

    private static uint Crc32(ReadOnlySpan<byte> bytes)
    {
        uint crc = uint.MaxValue;
        foreach (byte value in bytes)
        {
            crc ^= value;
            for (int bit = 0; bit < 8; bit++)
                crc = crc >> 1 ^ (crc & 1) * 0xEDB88320;
        }
        return ~crc;
    }
}
