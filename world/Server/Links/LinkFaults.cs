using System.Buffers.Binary;

namespace Velquin.Server;

/// <summary>The ways in which a <see cref="Port"/> can be told to be a bad server. They combine; the default is good behaviour.</summary>
public readonly record struct LinkFaults
{
    /// <summary>Requests are read, but neither carried out nor answered.</summary>
    public bool Silent { get; init; }

    /// <summary>A request makes the server hang up instead of carrying it out.</summary>
    public bool DropOnRequest { get; init; }

    /// <summary>Everything leaves this much later, by the server's clock, and stays in order.</summary>
    public TimeSpan Delay { get; init; }

    /// <summary>Everything leaves in writes of this many bytes: 1 is byte by byte, 0 is no cutting.</summary>
    public int CutEvery { get; init; }

    /// <summary>A client notices this only in packets that have a body.</summary>
    public bool WrongChecksum { get; init; }

    /// <summary>Headers announce a longer body than a client takes.</summary>
    public bool OversizedLength { get; init; }

    internal void Damage(Span<byte> packet)
    {
        if (WrongChecksum)
            packet[PacketFormat.ChecksumAt] ^= 0xFF;
        if (OversizedLength)
            BinaryPrimitives.WriteInt32BigEndian(packet[PacketFormat.LengthAt..], 2 * PacketFormat.LargestBody);
    }
}
