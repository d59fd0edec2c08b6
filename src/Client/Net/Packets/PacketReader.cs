/// <summary>
/// Turns bytes that arrive in any pieces back into packets, without allocating. The header and the body that it hands out are
/// valid during that call only. One thread at a time.
/// </summary>
/// <param name="longestBody">Also the size of its one buffer.</param>
internal sealed class PacketReader(int longestBody, Action<PtlHeader, ArraySegment<byte>> onPacket)
{
    // Pinned: its pages take no memory until they are written, which a collection that moved it would do to all of them.
    private readonly byte[] _buffer = GC.AllocateUninitializedArray<byte>(longestBody, pinned: true);
    private readonly PtlHeader _header = new();
    private bool _hasHeader;
    private int _filled;

    /// <summary>The header whose body has not arrived in full, or null.</summary>
    public PtlHeader? Awaited => _hasHeader ? _header : null;

    /// <summary>How much of the awaited body is there, from 0 to below 1.</summary>
    public float Progress => (float)_filled / _header.BodyLength;

    /// <summary>A header has announced more than fits, so the stream is out of step. All input is dropped until the reset.</summary>
    public bool IsOversized => _hasHeader && _header.BodyLength > _buffer.Length;

    public void Reset()
    {
        _hasHeader = false;
        _filled = 0;
    }

    public void Feed(ReadOnlySpan<byte> bytes)
    {
        while (!IsOversized && Fill(ref bytes, _hasHeader ? (int)_header.BodyLength : PtlHeader.HEADER_LENGTH))
        {
            int length = _filled;
            _filled = 0;
            _hasHeader = !_hasHeader;
            if (_hasHeader)
                _header.ReadFrom(_buffer);
            else
                onPacket(_header, new ArraySegment<byte>(_buffer, 0, length));
        }
    }

    /// <summary>Moves input into the buffer until it holds that many bytes; answers whether it does.</summary>
    private bool Fill(ref ReadOnlySpan<byte> bytes, int wanted)
    {
        int count = Math.Min(bytes.Length, wanted - _filled);
        bytes[..count].CopyTo(_buffer.AsSpan(_filled));
        bytes = bytes[count..];
        _filled += count;
        return _filled == wanted;
    }
}
