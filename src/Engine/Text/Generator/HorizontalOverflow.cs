namespace Engine.Text;

/// <summary>What becomes of a line that is wider than its box.</summary>
public enum HorizontalOverflow
{
    Wrap,
    Overflow,
}
