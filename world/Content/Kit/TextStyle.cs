namespace Velquin.Content;

/// <summary>A look of text. Vary one with <c>with</c>: <c>TextStyle.Name with { Size = 24 }</c>.</summary>
/// <param name="Outlined">An ink stroke that keeps the text readable over scenery.</param>
public sealed record TextStyle(int Size, Color Color, bool Bold = false, bool Serif = false, bool Outlined = false)
{
    /// <summary>Lists, labels and running text.</summary>
    public static TextStyle Body { get; } = new(16, Palette.Glow);

    public static TextStyle Muted { get; } = new(16, Palette.Mute);

    public static TextStyle Strong { get; } = new(16, Palette.Glow, Bold: true);

    /// <summary>Tags; nothing is smaller.</summary>
    public static TextStyle Small { get; } = new(14, Palette.Glow, Bold: true);

    /// <summary>Counts and levels that lie on a picture.</summary>
    public static TextStyle Count { get; } = new(15, Palette.Glow, Bold: true, Outlined: true);

    /// <summary>A number that matters: power, price, time left.</summary>
    public static TextStyle Amount { get; } = new(18, Palette.Lamp, Bold: true);

    /// <summary>The words below an icon or a figure, over scenery.</summary>
    public static TextStyle Caption { get; } = new(16, Palette.Glow, Bold: true, Serif: true, Outlined: true);

    /// <summary>Names of heroes, items and sections.</summary>
    public static TextStyle Name { get; } = new(20, Palette.Lamp, Bold: true, Serif: true);

    /// <summary>Titles on lit things.</summary>
    public static TextStyle Title { get; } = new(26, Palette.Seal, Bold: true, Serif: true);
}
