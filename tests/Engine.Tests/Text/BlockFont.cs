using Engine.Text;

namespace Engine.Tests;

/// <summary>A font whose characters are squares of the font size (10 by default), so that tests can state exact positions.</summary>
internal static class BlockFont
{
    public static Font Font { get; } = Font.FromGlyphs("Blocks", null, [.. " \u00A0*0123456789abcdefghi中文。".Select(Block)], 10);

    private static GlyphInfo Block(char character) =>
        new() { Index = character, Advance = 10, MaxX = char.IsWhiteSpace(character) ? 0 : 10, MaxY = 10 };
}
