namespace Velquin.Content;

/// <summary>The colours of the lantern theatre. What is usable, chosen or acting is lamp-coloured; the rest is dark lacquer.</summary>
public static class Palette
{
    /// <summary>Every outline.</summary>
    public static readonly Color Ink = Color.FromRgb(0x0A1220);

    /// <summary>Panels, from dark to raised, and their hairlines.</summary>
    public static readonly Color
        Night = Color.FromRgb(0x101C30),
        Lacquer = Color.FromRgb(0x16263F),
        Slot = Color.FromRgb(0x213655),
        Line = Color.FromRgb(0x3A5680),
        Brass = Color.FromRgb(0xB0803F);

    /// <summary>Text on dark, text of lesser weight, text of what cannot be used, and text on lit things.</summary>
    public static readonly Color
        Glow = Color.FromRgb(0xFFF4D6),
        Mute = Color.FromRgb(0x9DB2CE),
        Faded = Color.FromRgb(0x7F90AC),
        Seal = Color.FromRgb(0x4A1B16);

    /// <summary>Lit things.</summary>
    public static readonly Color
        Lamp = Color.FromRgb(0xFFDD94),
        Gold = Color.FromRgb(0xF5B44A),
        Ember = Color.FromRgb(0xDD7E2C);

    /// <summary>Alarm and refusal.</summary>
    public static readonly Color
        Coral = Color.FromRgb(0xF0734A),
        Cinnabar = Color.FromRgb(0xD2452F),
        Wine = Color.FromRgb(0x7A2230);

    /// <summary>Gain and consent.</summary>
    public static readonly Color
        Mint = Color.FromRgb(0x8EDDB9),
        Jade = Color.FromRgb(0x2F9680);

    /// <summary>Further dyes.</summary>
    public static readonly Color
        Sky = Color.FromRgb(0x7FB6E6),
        Azure = Color.FromRgb(0x3973B8),
        Lilac = Color.FromRgb(0xC09BEB),
        Plum = Color.FromRgb(0x7B52AE);

    /// <summary>The cold light inside monsters.</summary>
    public static readonly Color Ghost = Color.FromRgb(0xA6F3E2);

    /// <summary>What lies over a screen that sleeps behind a window.</summary>
    public static readonly Color Dusk = Color.FromRgb(0x060D1C, 0.72f);

    private static readonly uint[] Qualities = [0xC9D2DC, 0xA5EBC0, 0xA6D8FB, 0xDDB8FA, 0xFFEFB0, 0xFFB08A];

    /// <summary>The light tone of a quality, from 1 (plain) to 6 (cinnabar).</summary>
    public static Color Quality(int quality) => Color.FromRgb(Qualities[quality - 1]);
}
