/// <summary>The standard CRC-32, continued over any number of updates.</summary>
public sealed class CrcUtil
{
    private const uint CrcSeed = uint.MaxValue;
    private const uint Polynomial = 0xEDB88320;

    private static readonly uint[] CrcTable = [.. Enumerable.Range(0, 256).Select(TableEntry)];

    private uint crc;

    /// <summary>The CRC of everything fed so far.</summary>
    public long Value
    {
        get => crc;
        set => crc = (uint)value;
    }

    /// <summary>One table step, without the inversions before and after.</summary>
    public static uint ComputeCrc32(uint oldCrc, byte value) => CrcTable[(byte)(oldCrc ^ value)] ^ oldCrc >> 8;

    public void Reset() => crc = 0;

    /// <summary>Feeds the low eight bits.</summary>
    public void Update(int value) => crc = ComputeCrc32(crc ^ CrcSeed, (byte)value) ^ CrcSeed;

    public void Update(byte[] buffer) => Update(buffer, 0, buffer?.Length ?? 0);

    public void Update(byte[] buffer, int offset, int count)
    {
        ArgumentNullException.ThrowIfNull(buffer);
        if (count < 0)
            throw new ArgumentOutOfRangeException(nameof(count), "Count cannot be less than zero");
        if (offset < 0 || offset > buffer.Length - count)
            throw new ArgumentOutOfRangeException(nameof(offset));

        foreach (byte value in buffer.AsSpan(offset, count))
            Update(value);
    }

    private static uint TableEntry(int index)
    {
        uint entry = (uint)index;
        for (int bit = 0; bit < 8; bit++)
            entry = (entry & 1) != 0 ? Polynomial ^ entry >> 1 : entry >> 1;
        return entry;
    }
}
