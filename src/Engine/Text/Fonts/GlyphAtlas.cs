using Engine.Graphics;
using SkiaSharp;

namespace Engine.Text;

/// <summary>A square one-channel texture that glyphs are drawn into, packed on shelves with one texel between them.</summary>
internal sealed class GlyphAtlas(int side)
{
    private const float Slant = 0.2f;

    /// <summary>Edges mixed without regard to gamma make light strokes on a dark ground look thin; this gives the weight back.</summary>
    private static readonly byte[] Weight = [.. Enumerable.Range(0, 256).Select(v => (byte)MathF.Round(255 * MathF.Pow(v / 255f, 0.8f)))];

    private readonly List<Shelf> _shelves = [];
    private int _usedHeight = 1;

    public Texture Texture { get; } = new(side, side, TextureFormat.A8);

    /// <summary>Draws a shape <paramref name="shift"/> pixels right of the cursor. Answers null when there is no room left.</summary>
    public GlyphInfo? Add(Shape shape, GlyphLook look, float shift)
    {
        using var outline = shape.Face?.Outline(shape.Glyph);
        if (outline is null || outline.IsEmpty)
            return default(GlyphInfo);

        var scale = look.Pixels / Face.Em;
        outline.Transform(new SKMatrix(scale, look.Style.HasFlag(FontStyle.Italic) ? -Slant * scale : 0, shift, 0, scale, 0, 0, 0, 1));
        var stroke = look.Stroke * look.Pixels;
        var box = SKRectI.Ceiling(SKRect.Inflate(outline.TightBounds, stroke / 2, stroke / 2), outwards: true);
        if (box.Width <= 0 || box.Height <= 0)
            return default(GlyphInfo);
        if (Reserve(box.Width, box.Height) is not var (x, y))
            return null;

        Draw(outline, stroke, box, x, y);
        var (left, right) = ((float)x / side, (float)(x + box.Width) / side);
        var (bottom, top) = ((float)y / side, (float)(y + box.Height) / side);
        return new GlyphInfo
        {
            MinX = box.Left,
            MaxX = box.Right,
            MinY = -box.Bottom,
            MaxY = -box.Top,
            UvTopLeft = new(left, top),
            UvTopRight = new(right, top),
            UvBottomRight = new(right, bottom),
            UvBottomLeft = new(left, bottom),
        };
    }

    private void Draw(SKPath outline, float stroke, SKRectI box, int x, int y)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(box.Width, box.Height, SKColorType.Alpha8));
        using var canvas = new SKCanvas(bitmap);
        using var paint = new SKPaint { IsAntialias = true, StrokeWidth = stroke, StrokeJoin = SKStrokeJoin.Round };
        canvas.Clear();
        // Mirrored, because the texture's first row is its lowest.
        canvas.Scale(1, -1);
        canvas.Translate(-box.Left, -box.Bottom);
        canvas.DrawPath(outline, paint);
        if (stroke > 0)
        {
            paint.Style = SKPaintStyle.Stroke;
            canvas.DrawPath(outline, paint);
        }

        var pixels = bitmap.GetPixelSpan();
        foreach (ref var pixel in pixels)
            pixel = Weight[pixel];
        Texture.SetAlphaBlock(x, y, box.Width, box.Height, pixels);
        Texture.Apply();
    }

    private (int X, int Y)? Reserve(int width, int height)
    {
        // Heights are rounded up, so that glyphs of about one height share a shelf.
        var shelfHeight = (height + 4) & ~3;
        var shelf = _shelves.Find(s => s.Height == shelfHeight && s.UsedWidth + width < side);
        if (shelf is null)
        {
            if (_usedHeight + shelfHeight > side || width + 2 > side)
                return null;
            shelf = new Shelf(_usedHeight, shelfHeight);
            _shelves.Add(shelf);
            _usedHeight += shelfHeight;
        }
        var x = shelf.UsedWidth;
        shelf.UsedWidth += width + 1;
        return (x, shelf.Y);
    }

    private sealed record Shelf(int Y, int Height)
    {
        public int UsedWidth { get; set; } = 1;
    }
}
