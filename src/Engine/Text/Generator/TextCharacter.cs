namespace Engine.Text;

/// <summary>Where the cursor stands before a UTF-16 unit and how far the unit moves it, in pixels from the pivot.</summary>
public readonly record struct TextCharacter(float X, float Width);
