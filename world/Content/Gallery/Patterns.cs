using Engine.Graphics;

namespace Velquin.Content.Gallery;

/// <summary>Pictures that shaders read whole, and which therefore lie in no sheet.</summary>
[Helper]
internal static class Patterns
{
    private const int Side = 128;

    /// <summary>Soft blots from black to white.</summary>
    public static Sprite Noise => Painted(nameof(Noise), at =>
    {
        float waves = MathF.Sin(at.X * 13 + 2 * MathF.Sin(at.Y * 9)) + MathF.Sin(at.Y * 17 + 2 * MathF.Sin(at.X * 7));
        float grey = 0.15f + 0.15f * (waves + 2) / 2 + 0.55f * at.Y;
        return new Color(grey, grey, grey);
    });

    /// <summary>An upright bar of light.</summary>
    public static Sprite Streak => Painted(nameof(Streak), at => Color.White.WithAlpha(MathF.Exp(-MathF.Pow((at.X - 0.5f) * 7, 2))));

    /// <summary>Rows of waves that join at all four edges.</summary>
    public static Sprite Waves => Painted(nameof(Waves), at =>
    {
        float depth = (at.Y * 4 + 0.35f * MathF.Abs(MathF.Sin(at.X * MathF.Tau)) + 1) % 1;
        return Color.Lerp(Color.Lerp(Palette.Line, Palette.Azure, depth), Palette.Sky, MathF.Exp(-MathF.Pow((depth - 0.9f) * 14, 2)));
    });

    public static Material NewMaterial(string name, string shader) =>
        Catalog.Add($"Gallery/Patterns/{name}", UiShaders.NewMaterial(shader));

    private static Sprite Painted(string name, Func<Vector2, Color> paint) => Catalog.GetOrPaint($"Gallery/Patterns/{name}", () =>
    {
        var picture = new Texture(Side, Side);
        picture.SetPixels([.. Enumerable.Range(0, Side * Side).Select(i => (Color32)paint(new Vector2(i % Side, i / Side) / Side))]);
        return picture.EncodePng();
    });
}
