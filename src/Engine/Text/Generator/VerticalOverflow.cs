namespace Engine.Text;

/// <summary>What becomes of lines below the box. The first line is never cut off.</summary>
public enum VerticalOverflow
{
    Truncate,
    Overflow,
}
