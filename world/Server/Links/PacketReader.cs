/*
 * Turns a client's byte stream into checked, unscrambled packets, joining bodies that arrive in
 * chunks. Where a preamble is expected, it must be read before the first packet, as both come off
 * the same stream in order. Each header overwrites the last in one buffer, from which fields are
 * decoded on demand, so one read must end before the next begins.
 */
using System.Buffers.Binary;
using static Velquin.Server.PacketFormat;

namespace Velquin.Server;

/// <summary>Reads what a client sends. Whatever breaks the format raises <see cref="InvalidDataException"/>.</summary>
internal sealed class PacketReader(Stream stream, PacketFormat format)
{
    private const int LargestChunk = 2016;
    private const uint MoreChunks = 1, LastChunk = 2;

    private readonly byte[] _header = new byte[HeaderLength];
    private MemoryStream? _chunks;
    private uint _chunksSequence;

    public async Task ReadPreambleAsync(CancellationToken cancel) =>
        Require(format.IsPreamble(await ReadAsync(PreambleLength, cancel)), "the preamble is wrong");

    public async Task<Packet> ReadPacketAsync(CancellationToken cancel)
    {
        byte[]? body = null;
        while (body == null)
        {
            await stream.ReadExactlyAsync(_header, cancel);
            Require(Field(MagicAt) == MagicAndVersion, "a header has the wrong magic number or version");
            // The field is unsigned, so a negative length reads as a huge one and fails here; the
            // later cast to int therefore cannot overflow.
            Require(Field(LengthAt) <= LargestBody, "a packet is too long");
            body = Field(FlagAt) == 0 ? await ReadWholeAsync(cancel) : await ReadChunkAsync(cancel);
        }
        return new Packet(Field(CommandAt), Field(SequenceAt), BinaryPrimitives.ReadUInt64BigEndian(_header.AsSpan(UidAt)), body);
    }

    private async Task<byte[]> ReadWholeAsync(CancellationToken cancel)
    {
        // A whole packet abandons any chunks still waiting for their last one.
        _chunks = null;
        byte[] body = await ReadAsync((int)Field(LengthAt), cancel);
        format.Scramble(body);
        Require(body.Length == 0 || format.Checksum(body) == Field(ChecksumAt), "a packet has the wrong checksum");
        return body;
    }

    /// <summary>The whole body after its last chunk, null after the others.</summary>
    private async Task<byte[]?> ReadChunkAsync(CancellationToken cancel)
    {
        // The flag holds the chunk's length above two bits of kind: 8065 is 2016 << 2 | 1, a full
        // chunk with more to come.
        uint length = Field(FlagAt) >> 2, kind = Field(FlagAt) & 3;
        Require(length is > 0 and <= LargestChunk && kind is MoreChunks or LastChunk, "a chunk has an impossible flag");

        // Unlike that of a whole packet, the checksum of a chunk covers the scrambled bytes.
        byte[] chunk = await ReadAsync((int)length, cancel);
        Require(format.Checksum(chunk) == Field(ChecksumAt), "a chunk has the wrong checksum");

        // Another sequence number starts a new body and drops an unfinished one.
        if (_chunks == null || _chunksSequence != Field(SequenceAt))
            (_chunks, _chunksSequence) = (new MemoryStream(), Field(SequenceAt));
        _chunks.Write(chunk);
        // Chunk headers announce the length of the joined body: earlier chunks must stay below it,
        // and the last must reach it exactly.
        Require(kind == LastChunk ? _chunks.Length == Field(LengthAt) : _chunks.Length < Field(LengthAt), "the chunks do not add up");
        if (kind == MoreChunks)
            return null;

        byte[] body = _chunks.ToArray();
        _chunks = null;
        format.Scramble(body);
        return body;
    }

    private async Task<byte[]> ReadAsync(int count, CancellationToken cancel)
    {
        var bytes = new byte[count];
        await stream.ReadExactlyAsync(bytes, cancel);
        return bytes;
    }

    private uint Field(int offset) => BinaryPrimitives.ReadUInt32BigEndian(_header.AsSpan(offset));

    private static void Require(bool condition, string fault)
    {
        if (!condition)
            throw new InvalidDataException(fault);
    }
}
