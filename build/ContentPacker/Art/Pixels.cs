using System.Runtime.InteropServices;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace Velquin.ContentPacker.Art;

/// <summary>A picture in memory: red, green, blue and straight alpha, the top row first.</summary>
internal sealed class Pixels(int width, int height)
{
    private const uint AlphaMask = 0xFF000000;

    // The SVG library keeps shared tables while it parses; the drawing itself, which takes the time, runs side by side.
    private static readonly Lock Parsing = new();

    private readonly uint[] _values = new uint[width * height];

    public int Width => width;

    public int Height => height;

    private SKImageInfo Layout => new(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul);

    /// <summary>Draws a document, moved from its own units to pixels by a matrix.</summary>
    public static Pixels Draw(XElement document, SKMatrix toPixels, int width, int height)
    {
        document.SetAttributeValue("width", width);
        document.SetAttributeValue("height", height);
        document.Elements().Last().SetAttributeValue("transform",
            FormattableString.Invariant($"matrix({toPixels.ScaleX} 0 0 {toPixels.ScaleY} {toPixels.TransX} {toPixels.TransY})"));

        using var svg = new SKSvg();
        lock (Parsing)
            svg.FromSvg(document.ToString(SaveOptions.DisableFormatting));

        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Clear();
        surface.Canvas.DrawPicture(svg.Picture);
        var pixels = new Pixels(width, height);
        pixels.Pinned(address => surface.ReadPixels(pixels.Layout, address, width * sizeof(uint), 0, 0));
        return pixels;
    }

    /// <summary>The smallest rectangle that holds everything visible; empty for a clear picture.</summary>
    public SKRectI Visible()
    {
        var visible = SKRectI.Empty;
        for (int y = 0; y < height; y++)
        {
            var row = Row(y);
            int first = row.IndexOfAnyInRange(0x02000000u, uint.MaxValue);
            if (first < 0)
                continue;

            var line = new SKRectI(first, y, row.LastIndexOfAnyInRange(0x02000000u, uint.MaxValue) + 1, y + 1);
            visible = visible.IsEmpty ? line : SKRectI.Union(visible, line);
        }
        return visible;
    }

    /// <summary>Copies a part of another picture here and repeats its outermost pixels, so that filtering meets no other.</summary>
    public void Paste(Pixels source, SKRectI part, int x, int y, int rim)
    {
        for (int line = -rim; line < part.Height + rim; line++)
        {
            var from = source.Row(part.Top + Math.Clamp(line, 0, part.Height - 1)).Slice(part.Left, part.Width);
            var to = Row(y + line);
            from.CopyTo(to[x..]);
            to.Slice(x - rim, rim).Fill(from[0]);
            to.Slice(x + part.Width, rim).Fill(from[^1]);
        }
    }

    /// <summary>Gives clear pixels the colour of their visible neighbours; filtered with black ones, light edges would darken.</summary>
    public void SpreadColour(int distance)
    {
        for (int pass = 0; pass < distance; pass++)
        {
            uint[] before = [.. _values];
            for (int i = 0; i < before.Length; i++)
            {
                if (before[i] != 0)
                    continue;

                uint sideways = Math.Max(i % width > 0 ? before[i - 1] : 0, i % width < width - 1 ? before[i + 1] : 0);
                uint upright = Math.Max(i >= width ? before[i - width] : 0, i + width < before.Length ? before[i + width] : 0);
                _values[i] = Math.Max(sideways, upright) & ~AlphaMask;
            }
        }
    }

    public byte[] EncodePng() => Pinned(address =>
    {
        using var pixmap = new SKPixmap(Layout, address);
        using var data = pixmap.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Up, zLibLevel: 3))!;
        return data.ToArray();
    });

    private Span<uint> Row(int y) => _values.AsSpan(y * width, width);

    private T Pinned<T>(Func<nint, T> use)
    {
        using var pin = new PinnedGCHandle<uint[]>(_values);
        return use(Marshal.UnsafeAddrOfPinnedArrayElement(_values, 0));
    }
}
