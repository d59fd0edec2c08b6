/// <summary>A coloured character of a typed text, and its place in the plain text.</summary>
public record struct PlayTextProperty(int valueIndex, char value);
