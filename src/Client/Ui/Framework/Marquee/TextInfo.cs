/// <summary>One message of the marquee.</summary>
public sealed class TextInfo
{
    /// <summary>Stands still before it scrolls, scrolls at half speed, and brings the bar's decoration.</summary>
    public const uint HighlightType = 5;

    /// <summary>While such a line shows, <see cref="HorseracelampManager.Stop"/> takes the decoration away at once.</summary>
    public const uint EndOfHighlightType = 7;

    public string msg = "";
    public uint type;
}
