namespace Engine.UI;

/// <summary>How an image spreads its sprite over its rectangle.</summary>
public enum ImageType
{
    Simple,

    /// <summary>The corners keep their size, edges and middle stretch.</summary>
    Sliced,

    /// <summary>The corners keep their size, edges and middle repeat.</summary>
    Tiled,

    /// <summary>Only a part shows, as in a bar or a dial.</summary>
    Filled,
}
