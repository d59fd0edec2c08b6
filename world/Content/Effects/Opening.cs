namespace Velquin.Content.Effects;

/// <summary>How a sprite appears.</summary>
internal enum Opening
{
    /// <summary>Grows from its origin, a little too far.</summary>
    Pop,

    /// <summary>Stands up from lying flat.</summary>
    Rise,

    /// <summary>Unrolls sideways.</summary>
    Unroll,
    Fade,
}
