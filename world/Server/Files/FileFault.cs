namespace Velquin.Server;

/// <summary>How a <see cref="FileHost"/> can spoil an answer.</summary>
public enum FileFault
{
    None,

    /// <summary>404.</summary>
    Missing,

    /// <summary>500.</summary>
    Error,

    /// <summary>A proper answer that holds only the first half of the file.</summary>
    Truncated,

    /// <summary>One byte is wrong.</summary>
    Corrupted,

    /// <summary>The connection ends in the middle of the body.</summary>
    CutOff,

    /// <summary>As <see cref="CutOff"/>, and the host stays away until <see cref="FileHost.Resume"/>.</summary>
    Vanish,
}
