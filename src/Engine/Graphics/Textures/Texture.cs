using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine.Graphics;

/// <summary>
/// A picture to draw with; row 0 is the bottom row. Written pixels show after <see cref="Apply"/>, which sends only the part that changed.
/// </summary>
public partial class Texture : EngineObject
{
    /// <summary>The longest side that a texture may have.</summary>
    public const int MaxSize = 16384;

    private static readonly HashSet<TextureFormat> Unsupported = [TextureFormat.Astc8x8];

    // The blocks as they came for ASTC, one byte a pixel for A8, else four in the order of Color32, whatever the format says about raw
    // bytes.
    private byte[]? _pixels;

    // In place of those, the pixels of a file that are only on their way to graphics memory. They lie outside the managed heap,
    // which would not give their room back to the system.
    private SKData? _passingPixels;
    private PixelArea _written;

    public Texture(int width, int height, TextureFormat format = TextureFormat.Rgba32, bool mipmaps = false)
        : this(width, height, format, mipmaps, pixels: null)
    {
        if (format == TextureFormat.Astc8x8)
            return;
        _pixels = new byte[width * height * BytesPerPixel];
        IsReadable = true;
        KeepOpaque(Whole);
    }

    private protected Texture(int width, int height, TextureFormat format, bool mipmaps, byte[]? pixels)
    {
        if (width is < 1 or > MaxSize || height is < 1 or > MaxSize)
            throw new ArgumentOutOfRangeException(nameof(width), $"A texture cannot be {width} x {height} pixels.");
        Width = width;
        Height = height;
        Format = format;
        HasMipmaps = mipmaps;
        _pixels = pixels;
    }

    /// <summary>One white pixel. It is shared by all, so it cannot be destroyed.</summary>
    public static Texture White { get; } =
        new(1, 1, TextureFormat.Rgba32, false, [255, 255, 255, 255]) { Name = "White", IsReadable = true };

    /// <summary>What all textures take in graphics memory, mipmaps included.</summary>
    public static long GraphicsBytes { get; internal set; }

    /// <summary>How many textures have a copy in graphics memory.</summary>
    public static int GraphicsCount { get; internal set; }

    public int Width { get; }
    public int Height { get; }
    public TextureFormat Format { get; }
    public bool HasMipmaps { get; internal set; }
    public bool IsReadable { get; private set; }
    public Vector2 TexelSize => new(1f / Width, 1f / Height);

    public TextureFilter Filter
    {
        get;
        set => Picture.Set(ref field, value);
    } = TextureFilter.Bilinear;

    public TextureWrap Wrap
    {
        get;
        set => Picture.Set(ref field, value);
    }

    /// <summary>The copy in graphics memory, made when the texture is first drawn.</summary>
    internal GpuTexture? Gpu { get; set; }

    /// <summary>What has been applied and not yet sent.</summary>
    internal PixelArea Unsent { get; private set; }

    internal ReadOnlySpan<byte> StoredPixels => _passingPixels is null ? _pixels : _passingPixels.AsSpan();
    internal int BytesPerPixel => Format == TextureFormat.A8 ? 1 : 4;
    internal PixelArea Whole => new(0, 0, Width, Height);

    private byte[] Pixels => IsReadable ? _pixels! : throw new TextureNotReadableException(Name);
    private Span<Color32> Colors => MemoryMarshal.Cast<byte, Color32>(Pixels.AsSpan());

    /// <summary>Whether textures of this format can be drawn, which for ASTC the driver decides. The others draw transparent.</summary>
    public static bool Supports(TextureFormat format) => !Unsupported.Contains(format);

    /// <summary>Changes the answer of <see cref="Supports"/>, so that tests reach both ways of its callers.</summary>
    public static void SetSupported(TextureFormat format, bool supported) =>
        _ = supported ? Unsupported.Remove(format) : Unsupported.Add(format);

    /// <summary>A place outside the texture is read as <see cref="Wrap"/> says.</summary>
    public Color GetPixel(int x, int y) => Read(Wrapped(y, Height) * Width + Wrapped(x, Width));

    /// <summary>A place outside the texture is passed over.</summary>
    public void SetPixel(int x, int y, Color color)
    {
        if ((uint)x < Width && (uint)y < Height)
            SetBlock(x, y, 1, 1, [(Color32)color]);
    }

    public Color32[] GetPixels() => GetPixels(0, 0, Width, Height);

    /// <summary>A block of pixels, row by row from the bottom.</summary>
    public Color32[] GetPixels(int x, int y, int width, int height)
    {
        CheckBlock(x, y, width, height, width * height);
        var block = new Color32[width * height];
        for (int i = 0; i < block.Length; i++)
            block[i] = Read((y + i / width) * Width + x + i % width);
        return block;
    }

    public void SetPixels(ReadOnlySpan<Color32> colors) => SetBlock(0, 0, Width, Height, colors);

    /// <summary>Writes a block of pixels, given row by row from the bottom.</summary>
    public void SetBlock(int x, int y, int width, int height, ReadOnlySpan<Color32> colors)
    {
        var area = CheckBlock(x, y, width, height, colors.Length);
        for (int row = 0; row < height; row++)
        {
            var line = colors.Slice(row * width, width);
            int start = (y + row) * Width + x;
            if (Format != TextureFormat.A8)
            {
                line.CopyTo(Colors[start..]);
                continue;
            }
            for (int i = 0; i < width; i++)
                Pixels[start + i] = line[i].A;
        }
        KeepOpaque(area);
        _written = _written.Including(area);
    }

    /// <summary>Writes a block of an A8 texture, one byte a pixel, given row by row from the bottom.</summary>
    public void SetAlphaBlock(int x, int y, int width, int height, ReadOnlySpan<byte> alphas)
    {
        if (Format != TextureFormat.A8)
            throw new InvalidOperationException($"The texture '{Name}' is {Format}, not A8.");
        _written = _written.Including(CheckBlock(x, y, width, height, alphas.Length));
        for (int row = 0; row < height; row++)
            alphas.Slice(row * width, width).CopyTo(Pixels.AsSpan((y + row) * Width + x));
    }

    /// <summary>The colour at texture coordinates, blended from the four nearest pixels.</summary>
    public Color SampleBilinear(float u, float v)
    {
        float x = u * Width - 0.5f, y = v * Height - 0.5f;
        int left = (int)MathF.Floor(x), bottom = (int)MathF.Floor(y);
        var below = Color.Lerp(GetPixel(left, bottom), GetPixel(left + 1, bottom), x - left);
        var above = Color.Lerp(GetPixel(left, bottom + 1), GetPixel(left + 1, bottom + 1), x - left);
        return Color.Lerp(below, above, y - bottom);
    }

    /// <summary>Takes over all pixels of a texture of the same size, and applies them.</summary>
    public void CopyFrom(Texture source)
    {
        if (source.Width != Width || source.Height != Height)
            throw new ArgumentException($"'{source.Name}' is not {Width} x {Height} pixels.", nameof(source));
        SetPixels(source.GetPixels());
        Apply();
    }

    /// <summary>Fills the texture from bytes in its own <see cref="Format"/>, row by row from the bottom.</summary>
    public void LoadRaw(ReadOnlySpan<byte> bytes)
    {
        int needed = Format switch
        {
            TextureFormat.Astc8x8 => (Width + 7) / 8 * ((Height + 7) / 8) * 16,
            TextureFormat.Rgb24 => Width * Height * 3,
            _ => Width * Height * BytesPerPixel,
        };
        if (bytes.Length < needed)
            throw new ArgumentException($"{Width} x {Height} pixels of {Format} take {needed} bytes, not {bytes.Length}.", nameof(bytes));

        if (Format is TextureFormat.Rgba32 or TextureFormat.A8)
        {
            bytes[..needed].CopyTo(Pixels);
        }
        else if (Format == TextureFormat.Astc8x8)
        {
            _pixels = bytes[..needed].ToArray();
        }
        else
        {
            var colors = Colors;
            for (int i = 0; i < colors.Length; i++)
            {
                colors[i] = Format == TextureFormat.Rgb24
                    ? new(bytes[i * 3], bytes[i * 3 + 1], bytes[i * 3 + 2])
                    : new(bytes[i * 4 + 1], bytes[i * 4 + 2], bytes[i * 4 + 3], bytes[i * 4]);
            }
        }
        _written = Whole;
    }

    /// <summary>
    /// Copies a rectangle of the active render target, or of the window's picture when none is active, to (x, y) of this texture.
    /// Only what lies inside both is copied; without graphics nothing is.
    /// </summary>
    public void ReadPixels(Rect rect, int x = 0, int y = 0)
    {
        int shiftX = x - (int)rect.X, shiftY = y - (int)rect.Y;
        var wanted = new PixelArea(x, y, x + (int)rect.Width, y + (int)rect.Height).Intersect(Whole).Shifted(-shiftX, -shiftY);
        if (Picture.Read(RenderTarget.Active, ref wanted) is { } colors)
            SetBlock(wanted.Left + shiftX, wanted.Bottom + shiftY, wanted.Width, wanted.Height, colors);
    }

    /// <summary>Lets what was written show. Without <paramref name="keepReadable"/> the pixels leave memory once they are sent.</summary>
    public void Apply(bool keepReadable = true)
    {
        Unsent = Unsent.Including(_written);
        _written = default;
        IsReadable &= keepReadable;
        Picture.Invalidate();
    }

    internal void MarkSent()
    {
        Unsent = default;
        FreePassingPixels();
        if (!IsReadable)
            _pixels = null;
    }

    /// <summary>Only a readable texture can be copied.</summary>
    internal override EngineObject CopyAsset() =>
        new Texture(Width, Height, Format, HasMipmaps, [.. Pixels]) { IsReadable = true, Filter = Filter, Wrap = Wrap };

    internal override void RunDestruction()
    {
        if (this != White)
            base.RunDestruction();
    }

    internal override void ReleaseResources()
    {
        Gpu?.Dispose();
        Gpu = null;
        FreePassingPixels();
        Picture.Invalidate();
    }

    private Color32 Read(int index) => Format == TextureFormat.A8 ? new(255, 255, 255, Pixels[index]) : Colors[index];

    private int Wrapped(int place, int size)
    {
        if (Wrap == TextureWrap.Clamp)
            return Math.Clamp(place, 0, size - 1);
        int period = Wrap == TextureWrap.Mirror ? size * 2 : size;
        place = (place % period + period) % period;
        return place < size ? place : period - 1 - place;
    }

    private PixelArea CheckBlock(int x, int y, int width, int height, int given)
    {
        if (x < 0 || y < 0 || width < 0 || height < 0 || width > Width - x || height > Height - y)
            throw new ArgumentOutOfRangeException(nameof(x), $"The block ({x}, {y}, {width} x {height}) leaves the texture '{Name}'.");
        if (given < width * height)
            throw new ArgumentException($"A block of {width} x {height} takes more than {given} pixels.");
        return new(x, y, x + width, y + height);
    }

    private void KeepOpaque(PixelArea area)
    {
        if (Format != TextureFormat.Rgb24)
            return;
        for (int row = area.Bottom; row < area.Top; row++)
        {
            foreach (ref var color in Colors.Slice(row * Width + area.Left, area.Width))
                color.A = 255;
        }
    }
}
