using Microsoft.Win32.SafeHandles;

namespace Engine.Assets;

/// <summary>Bytes that lie in memory or stay in their file, to be read piece by piece. Any number of threads may do so at once.</summary>
internal sealed class ByteSection
{
    private readonly ReadOnlyMemory<byte> _bytes;

    // Unless it is closed before, its finalizer does that once nobody refers to any section of the file.
    private readonly SafeFileHandle? _file;
    private readonly long _start;

    /// <param name="bytes">Stay in use: the caller must not change them afterwards.</param>
    public ByteSection(ReadOnlyMemory<byte> bytes)
    {
        _bytes = bytes;
        Length = bytes.Length;
    }

    private ByteSection(SafeFileHandle file, long start, long length)
    {
        _file = file;
        _start = start;
        Length = length;
    }

    public long Length { get; }

    /// <summary>The whole of a file, which may be renamed or deleted afterwards.</summary>
    public static ByteSection OfFile(string path)
    {
        SafeFileHandle file = File.OpenHandle(path, share: FileShare.ReadWrite | FileShare.Delete);
        return new ByteSection(file, 0, RandomAccess.GetLength(file));
    }

    /// <summary>Fills the span from an offset on, as far as the section goes, and answers the number of bytes.</summary>
    public int Read(long offset, Span<byte> bytes)
    {
        int wanted = (int)Math.Clamp(Length - offset, 0, bytes.Length);
        if (_file is null)
        {
            _bytes.Span.Slice((int)Math.Min(offset, Length), wanted).CopyTo(bytes);
            return wanted;
        }

        int done = 0;
        while (done < wanted && RandomAccess.Read(_file, bytes[done..wanted], _start + offset + done) is > 0 and var count)
            done += count;
        return done;
    }

    /// <summary>A part of it, cut off where the section ends.</summary>
    public ByteSection Slice(long start, long length)
    {
        start = Math.Clamp(start, 0, Length);
        length = Math.Clamp(length, 0, Length - start);
        return _file is null ? new ByteSection(_bytes.Slice((int)start, (int)length)) : new ByteSection(_file, _start + start, length);
    }

    /// <summary>The same bytes in memory, read now unless they are there.</summary>
    public ByteSection InMemory()
    {
        if (_file is null)
            return this;

        if (Length > Array.MaxLength)
            throw new IOException("the file is too long");

        byte[] bytes = GC.AllocateUninitializedArray<byte>((int)Length);
        return Read(0, bytes) == bytes.Length ? new ByteSection(bytes) : throw new EndOfStreamException("the file has become shorter");
    }

    /// <summary>Ends the reading of every section of the same file.</summary>
    public void CloseFile() => _file?.Dispose();

    public Stream ToStream() => new SectionStream(this);

    private sealed class SectionStream(ByteSection section) : Stream
    {
        public override bool CanRead => true;

        public override bool CanSeek => true;

        public override bool CanWrite => false;

        public override long Length => section.Length;

        public override long Position { get; set; }

        public override int Read(byte[] buffer, int offset, int count) => Read(buffer.AsSpan(offset, count));

        public override int Read(Span<byte> buffer)
        {
            int count = section.Read(Position, buffer);
            Position += count;
            return count;
        }

        public override long Seek(long offset, SeekOrigin origin)
        {
            long from = origin == SeekOrigin.Begin ? 0 : origin == SeekOrigin.Current ? Position : Length;
            if (from + offset < 0)
                throw new IOException("the file is too short");

            Position = from + offset;
            return Position;
        }

        public override void Flush()
        {
        }

        public override void SetLength(long value) => throw new NotSupportedException();

        public override void Write(byte[] buffer, int offset, int count) => throw new NotSupportedException();
    }
}
