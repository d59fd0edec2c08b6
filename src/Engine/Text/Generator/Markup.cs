using System.Globalization;

namespace Engine.Text;

internal enum TagKind
{
    Bold,
    Italic,
    Size,
    Color,
    Material,
    Quad,
}

/// <summary>A tag in a text. <paramref name="Size"/> belongs to size and quad tags, <paramref name="Ratio"/> to quad tags.</summary>
internal readonly record struct Tag(
    int Start, int Length, TagKind Kind, bool Closes, float Size = 0, float Ratio = 1, Color Color = default);

/// <summary>Finds the tags of rich text. Whatever is unknown, malformed or without its partner stays plain text.</summary>
internal static class Markup
{
    /// <summary>Players write texts too, and must not be able to fill the screen or the glyph texture with one letter.</summary>
    private const float LargestSize = 500;

    private static readonly List<Tag> Found = [];
    private static readonly List<int> Open = [];

    /// <summary>The tags that count in that much of a text, in order and properly nested. The list is valid until the next call.</summary>
    public static List<Tag> Parse(string text, int length)
    {
        Found.Clear();
        Open.Clear();
        for (var start = text.IndexOf('<'); start >= 0 && start < length; start = text.IndexOf('<', start + 1))
        {
            var end = start + 1 + text.AsSpan(start + 1).IndexOfAny('<', '>');
            if (text[end] == '>' && Read(text.AsSpan(start + 1, end - start - 1), start) is { } tag)
                Pair(tag);
        }

        // A tag that is open where the text is cut off has its partner in the rest.
        if (length == text.Length)
            DropOpenFrom(0);
        Found.RemoveAll(static tag => tag.Length == 0);
        return Found;
    }

    private static void Pair(Tag tag)
    {
        if (tag.Closes)
        {
            var depth = Open.Count - 1;
            while (depth >= 0 && Found[Open[depth]].Kind != tag.Kind)
                depth--;
            if (depth < 0)
                return;
            DropOpenFrom(depth + 1);
            Open.RemoveAt(depth);
        }
        else if (tag.Kind != TagKind.Quad)
        {
            Open.Add(Found.Count);
        }
        Found.Add(tag);
    }

    private static void DropOpenFrom(int depth)
    {
        while (Open.Count > depth)
        {
            Found[Open[^1]] = default;
            Open.RemoveAt(Open.Count - 1);
        }
    }

    private static Tag? Read(ReadOnlySpan<char> inner, int start)
    {
        var length = inner.Length + 2;
        var closes = inner.StartsWith('/');
        inner = closes ? inner[1..] : inner;
        var nameLength = inner.IndexOfAny('=', ' ') is >= 0 and var index ? index : inner.Length;
        if (KindOf(inner[..nameLength]) is not { } kind)
            return null;

        var tag = new Tag(start, length, kind, closes);
        var rest = inner[nameLength..];
        if (closes || kind is TagKind.Bold or TagKind.Italic)
            return rest.IsEmpty ? tag : null;
        if (kind == TagKind.Quad)
            return tag with { Size = Math.Min(Attribute(rest, " size=") ?? 0, LargestSize), Ratio = Attribute(rest, " width=") ?? 1 };
        if (!rest.StartsWith('='))
            return null;

        var value = rest[1..].Trim("\"' ");
        return kind switch
        {
            TagKind.Size => Number(value) is { } size ? tag with { Size = Math.Clamp(size, 1, LargestSize) } : null,
            TagKind.Color => Color.TryParseHtml(value, out var color) ? tag with { Color = color } : null,
            _ => tag,
        };
    }

    private static TagKind? KindOf(ReadOnlySpan<char> name) => name switch
    {
        "b" => TagKind.Bold,
        "i" => TagKind.Italic,
        "size" => TagKind.Size,
        "color" => TagKind.Color,
        "material" => TagKind.Material,
        "quad" => TagKind.Quad,
        _ => null,
    };

    private static float? Attribute(ReadOnlySpan<char> attributes, string key)
    {
        var start = attributes.IndexOf(key);
        if (start < 0)
            return null;
        var value = attributes[(start + key.Length)..];
        return Number(value.IndexOfAny(' ', '/') is >= 0 and var end ? value[..end] : value);
    }

    private static float? Number(ReadOnlySpan<char> text) =>
        float.TryParse(text, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out var value) && float.IsFinite(value)
            ? value
            : null;
}
