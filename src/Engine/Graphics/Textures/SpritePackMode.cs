namespace Engine.Graphics;

/// <summary>Whether a packed sprite owns its whole rectangle of the atlas, or only its outline.</summary>
public enum SpritePackMode
{
    Rectangle,
    Tight,
}
