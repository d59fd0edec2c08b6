using System.Buffers.Binary;
using Engine.Time;
using Protocol;

/// <summary>Makes the 64 bytes that open a connection to the game server: a masked time stamp and a CRC among random bytes.</summary>
public static class HeadBufferHelper
{
    private const int Length = 64;
    private const int FirstMarkerPlace = 4;
    private const int FirstStampPlace = 20;
    private const int CrcPlace = 40;
    private const int AfterCrc = CrcPlace + sizeof(uint);

    public static byte[] GetHeadBuffer()
    {
        ProtocolSettings settings = PtlHeader.Settings;
        byte[] bytes = new byte[Length];
        Random.Shared.NextBytes(bytes);

        // The first four bytes say where the marker is, and the marker says where the time stamp is.
        int marker = FirstMarkerPlace + (bytes[0] + bytes[1] + bytes[2] + bytes[3]) % 15;
        int stampShift = Random.Shared.Next(16);
        bytes[marker] = (byte)(stampShift ^ settings.PreambleMaskA);
        bytes[marker + 1] = (byte)(Random.Shared.Next(16) ^ settings.PreambleMaskB);

        uint stamp = (uint)Math.Max(0, (GameClock.LocalNow - settings.PreambleEpoch).Ticks / TimeSpan.TicksPerSecond);
        BinaryPrimitives.WriteUInt32BigEndian(bytes.AsSpan(FirstStampPlace + stampShift), stamp ^ settings.PreambleMaskC);

        var crc = new CrcUtil();
        crc.Update(bytes, 0, CrcPlace);
        crc.Update(bytes, AfterCrc, Length - AfterCrc);
        BinaryPrimitives.WriteUInt32BigEndian(bytes.AsSpan(CrcPlace), (uint)crc.Value ^ settings.PreambleMaskC);
        return bytes;
    }
}
