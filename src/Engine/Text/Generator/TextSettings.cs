using System.Numerics;

namespace Engine.Text;

/// <summary>Everything but the characters that decides how a text is laid out. Sizes and extents are in local units.</summary>
public record struct TextSettings()
{
    public Font? Font { get; set; }

    /// <summary>0 takes the font's default size.</summary>
    public int Size { get; set; }

    public FontStyle Style { get; set; }

    /// <summary>Factor on the distance from one line to the next.</summary>
    public float LineSpacing { get; set; } = 1;

    public Color Color { get; set; } = Color.White;

    public Anchor Anchor { get; set; }

    public HorizontalOverflow HorizontalOverflow { get; set; }

    public VerticalOverflow VerticalOverflow { get; set; }

    /// <summary>Size of the box; an axis of 0 or less sets no limit.</summary>
    public Vector2 Extents { get; set; }

    public Vector2 Pivot { get; set; }

    /// <summary>Pixels per local unit. It makes glyphs finer and never changes where lines break.</summary>
    public float ScaleFactor { get; set; } = 1;

    public bool RichText { get; set; } = true;

    /// <summary>Takes the largest size from <see cref="MinSize"/> to <see cref="MaxSize"/> at which the text fits its box.</summary>
    public bool BestFit { get; set; }

    public int MinSize { get; set; }

    public int MaxSize { get; set; }

    /// <summary>Makes <see cref="TextGenerator.Bounds"/> enclose the lines instead of being the box.</summary>
    public bool UpdateBounds { get; set; }

    /// <summary>Aligns what the glyphs cover instead of their advances and line heights.</summary>
    public bool AlignByGeometry { get; set; }
}
