namespace Velquin.Content;

/// <summary>The kit's texts and the two faces they are set in.</summary>
[Helper]
public static class Texts
{
    private const string Sans = "Preload/Fonts/Sans";
    private const string Serif = "Preload/Fonts/Serif";

    /// <summary>One line that fills its parent, at the left and in the middle of its height.</summary>
    /// <param name="content">"@Key" shows that text of the table, and follows the language while the label lives.</param>
    public static OText Label(this Component parent, string name, string content, TextStyle? style = null) =>
        parent.Label<OText>(name, content, style);

    /// <summary>The same with another kind of text, such as <see cref="RichText"/>.</summary>
    public static T Label<T>(this Component parent, string name, string content, TextStyle? style = null) where T : Text
    {
        style ??= TextStyle.Body;
        var text = parent.Child(name).Add<T>();
        if (content is ['@', _, ..])
        {
            var translation = text.Add<Language>();
            translation.key = Require.Text(content[1..]);
            translation.font = FontType.DoNotChange;
        }
        else
        {
            text.Content = content;
        }
        text.Font = Catalog.Get<Font>(style.Serif ? Serif : Sans);
        text.Size = style.Size;
        text.Style = style.Bold ? FontStyle.Bold : FontStyle.Normal;
        text.Color = style.Color;
        text.Anchor = Anchor.MiddleLeft;
        text.HorizontalOverflow = HorizontalOverflow.Overflow;
        text.VerticalOverflow = VerticalOverflow.Overflow;
        text.TakesPointer = false;
        return style.Outlined ? text.Outlined(Palette.Ink, Math.Max(3.4f, style.Size / 4f)) : text;
    }

    /// <summary>Running text that wraps at its width and begins at the top.</summary>
    public static OText Paragraph(this Component parent, string name, string content, TextStyle? style = null) =>
        parent.Paragraph<OText>(name, content, style);

    public static T Paragraph<T>(this Component parent, string name, string content, TextStyle? style = null) where T : Text =>
        parent.Label<T>(name, content, style).Aligned(Anchor.UpperLeft).With(text =>
        {
            text.HorizontalOverflow = HorizontalOverflow.Wrap;
            text.LineSpacing = 1.08f;
            text.Get<Language>()?.wrap = true;
        });

    /// <summary>The name of a section, over a short brass line.</summary>
    public static OText Heading(this Component parent, string name, string content, float width = 240)
    {
        var text = parent.Label(name, content, TextStyle.Name with { Size = 16 }).Sized(width, 22);
        text.Stripe("Line", Palette.Brass).At(0, 23, 36, 1.6f);
        return text;
    }

    /// <summary>A number as it rises from a fighter; a critical one stands on a wine star.</summary>
    public static RectTransform FloatingNumber(
        this Component parent, string name, string content, Color color, int size = 30, bool critical = false)
    {
        var number = parent.Child(name).Sized(size * 3.8f, size * 2.1f);
        if (critical)
            number.Picture("Star", Sprites.Widget("burst")).Fill();

        number.Label("Label", content, new TextStyle(size, color)).Centered().With(label => label.Style = FontStyle.BoldItalic)
            .Graded(Color.Lerp(color, Color.White, 0.7f), color).Edged(Palette.Ink, size / 10f);
        return number;
    }

    public static T Aligned<T>(this T text, Anchor anchor) where T : Text => text.With(_ => text.Anchor = anchor);

    public static T Centered<T>(this T text) where T : Text => text.Aligned(Anchor.MiddleCenter);

    public static T Right<T>(this T text) where T : Text => text.Aligned(Anchor.MiddleRight);

    /// <summary>Sets the text smaller, down to 14, where it would not fit its box: English runs twice as long as Chinese.</summary>
    public static T Shrinking<T>(this T text) where T : Text
    {
        text.BestFit = true;
        text.MinSize = Math.Min(14, text.Size);
        text.MaxSize = text.Size;
        text.HorizontalOverflow = HorizontalOverflow.Wrap;
        text.VerticalOverflow = VerticalOverflow.Truncate;
        return text;
    }

    public static T Outlined<T>(this T text, Color color, float width) where T : Text
    {
        text.StrokeColor = color;
        text.StrokeWidth = width;
        return text;
    }

    /// <summary>From one colour at the top of each glyph to another at its foot. It goes before <see cref="Edged"/>.</summary>
    public static TextColorGradient Graded(this Text text, Color top, Color foot) => text.Add<TextColorGradient>().With(gradient =>
    {
        gradient.direction = TextColorGradient.ColorDirection.vertical;
        gradient.color0 = top;
        gradient.color1 = foot;
    });

    /// <summary>
    /// An outline that a shader draws: unlike <see cref="Outlined"/> it stays behind gradients and scales without new glyphs.
    /// </summary>
    public static UITextOutline Edged(this Component text, Color color, float width) => text.Add<UITextOutline>().With(outline =>
    {
        outline._outlineColor = color;
        outline._outlineWidth = width;
    });

    [Assets]
    private static void AddFonts()
    {
        Catalog.AddFont(Sans, "Noto Sans CJK SC", "Noto Sans SC", "Source Han Sans SC", "PingFang SC", "Microsoft YaHei");
        Catalog.AddFont(Serif, "Noto Serif CJK SC", "Noto Serif SC", "Source Han Serif SC", "Songti SC", "SimSun");
    }
}
