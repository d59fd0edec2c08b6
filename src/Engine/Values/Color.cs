using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>A colour with straight alpha; each part runs from 0 to 1 and is used as stored, without a colour space.</summary>
public record struct Color(float R, float G, float B, float A = 1)
{
    public static Color White => new(1, 1, 1);
    public static Color Black => new(0, 0, 0);
    public static Color Grey => new(0.5f, 0.5f, 0.5f);
    public static Color Red => new(1, 0, 0);
    public static Color Green => new(0, 1, 0);
    public static Color Blue => new(0, 0, 1);
    public static Color Yellow => new(1, 1, 0);
    public static Color Clear => default;

    /// <summary>The colour 0xRRGGBB.</summary>
    public static Color FromRgb(uint rgb, float alpha = 1) =>
        new((rgb >> 16 & 255) / 255f, (rgb >> 8 & 255) / 255f, (rgb & 255) / 255f, alpha);

    /// <summary>Reads #RGB, #RGBA, #RRGGBB, #RRGGBBAA or a colour's name; gives transparent black when it is none of them.</summary>
    public static bool TryParseHtml(ReadOnlySpan<char> text, out Color color)
    {
        uint rgba;
        bool known = text.StartsWith('#') ? TryParseDigits(text[1..], out rgba) : ColorNames.TryFind(text, out rgba);
        color = known ? FromRgb(rgba >> 8, (rgba & 255) / 255f) : Clear;
        return known;
    }

    /// <summary>The colour between two others; <paramref name="t"/> is held within 0 and 1.</summary>
    public static Color Lerp(Color from, Color to, float t) => Vector4.Lerp(from, to, Math.Clamp(t, 0, 1));

    public readonly Color WithAlpha(float alpha) => this with { A = alpha };

    /// <summary>"RRGGBB" or "RRGGBBAA", without the leading "#".</summary>
    public readonly string ToHtml(bool withAlpha = false)
    {
        Color32 bytes = this;
        return withAlpha ? $"{bytes.R:X2}{bytes.G:X2}{bytes.B:X2}{bytes.A:X2}" : $"{bytes.R:X2}{bytes.G:X2}{bytes.B:X2}";
    }

    public static implicit operator Vector4(Color c) => new(c.R, c.G, c.B, c.A);
    public static implicit operator Color(Vector4 v) => new(v.X, v.Y, v.Z, v.W);
    public static Color operator +(Color a, Color b) => (Vector4)a + (Vector4)b;
    public static Color operator -(Color a, Color b) => (Vector4)a - (Vector4)b;
    public static Color operator *(Color a, Color b) => (Vector4)a * (Vector4)b;
    public static Color operator *(Color a, float factor) => (Vector4)a * factor;

    private static bool TryParseDigits(ReadOnlySpan<char> digits, out uint rgba)
    {
        rgba = 0;
        if (digits.Length is not (3 or 4 or 6 or 8)
            || !uint.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint value))
            return false;

        if (digits.Length <= 4)
        {
            for (int digit = digits.Length - 1; digit >= 0; digit--)
                rgba = rgba << 8 | (value >> digit * 4 & 15) * 17;
        }
        else
        {
            rgba = value;
        }
        if (digits.Length is 3 or 6)
            rgba = rgba << 8 | 255;
        return true;
    }
}
