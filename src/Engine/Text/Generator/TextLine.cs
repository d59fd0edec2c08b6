namespace Engine.Text;

/// <summary>A line of a laid-out text, in pixels from the pivot.</summary>
public readonly record struct TextLine(int FirstCharacter, float Height, float Top, float Baseline);
