using Engine;

/// <summary>A place of a <see cref="RichText"/> that can be clicked, in its local space.</summary>
public sealed class RichTextEvent
{
    public Rect rect;
    public string name = "";
    public string? parameter;
}
