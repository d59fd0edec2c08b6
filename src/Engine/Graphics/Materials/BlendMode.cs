namespace Engine.Graphics;

/// <summary>How a shader's colour meets what is already drawn.</summary>
public enum BlendMode
{
    Alpha,
    Add,
    Multiply,
    None,
}
