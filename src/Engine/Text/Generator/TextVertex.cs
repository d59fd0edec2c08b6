using System.Numerics;

namespace Engine.Text;

/// <summary>A corner of a glyph: pixels from the pivot, and the place in the font's texture.</summary>
public record struct TextVertex(Vector3 Position, Color32 Color, Vector2 Uv);
