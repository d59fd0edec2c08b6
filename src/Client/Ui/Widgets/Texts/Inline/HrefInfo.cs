using Engine;

/// <summary>A link in a text, and the boxes that it covers.</summary>
public sealed class HrefInfo
{
    public readonly List<Rect> Boxes = [];
    public int Id;
    public int StartIndex;
    public int EndIndex;
    public string? Name;
    public string? HrefValue;
}
