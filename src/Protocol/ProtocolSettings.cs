namespace Protocol;

/// <summary>The values on which client and server must agree: the section "protocol" of the settings file.</summary>
public sealed class ProtocolSettings
{
    public const string SectionName = "protocol";

    /// <summary>Every byte of a packet's body is XOR-ed with it.</summary>
    public byte ContentKey { get; set; }

    /// <summary>The sum over a body is XOR-ed with it.</summary>
    public uint ChecksumKey { get; set; }

    /// <summary>Four counts; byte i of a body enters the sum shifted left by entry i modulo 4.</summary>
    public int[] ChecksumShifts { get; set; } = new int[4];

    /// <summary>Hides where the preamble's time stamp stands.</summary>
    public byte PreambleMaskA { get; set; }

    /// <summary>Hides the preamble's second random number.</summary>
    public byte PreambleMaskB { get; set; }

    /// <summary>Hides the preamble's time stamp and CRC.</summary>
    public uint PreambleMaskC { get; set; }

    /// <summary>The calendar time from which the preamble's time stamp counts seconds.</summary>
    public DateTime PreambleEpoch { get; set; }
}
