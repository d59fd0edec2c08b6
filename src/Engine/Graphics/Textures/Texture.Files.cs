using System.Runtime.InteropServices;
using Engine.Assets;
using SkiaSharp;

namespace Engine.Graphics;

public partial class Texture : IDecodable<Texture>
{
    // A few bytes of file can claim any size.
    private const int MaxDecodedPixels = 8192 * 8192;

    /// <summary>The size of a picture file in pixels, without decoding it; null when the bytes are no picture. Any thread.</summary>
    public static Int2? SizeOf(ReadOnlySpan<byte> file)
    {
        using var codec = OpenCodec(file);
        return codec is null ? null : new Int2(codec.Info.Width, codec.Info.Height);
    }

    /// <summary>Decodes PNG, JPEG, WebP or the first frame of a GIF; null for other bytes and for damaged files. Any thread.</summary>
    /// <param name="longestSide">A larger picture is scaled down to it.</param>
    public static Texture? Decode(ReadOnlySpan<byte> file, bool readable = true, int longestSide = MaxSize)
    {
        using var codec = OpenCodec(file);
        if (codec is not { Info: { Width: > 0 and <= MaxSize and var width, Height: > 0 and <= MaxSize and var height } }
            || width * height > MaxDecodedPixels)
            return null;

        float scale = longestSide / (float)Math.Max(width, height);
        if (scale < 1)
        {
            width = Math.Max(1, (int)(width * scale));
            height = Math.Max(1, (int)(height * scale));
        }

        var pixels = SKData.Create(width * height * 4);
        bool isWhole = scale < 1
            ? ReadScaled(codec, scale, StraightRgba(width, height), pixels.Data)
            : codec.GetPixels(StraightRgba(width, height), pixels.Data) == SKCodecResult.Success;
        if (!isWhole)
        {
            pixels.Dispose();
            return null;
        }

        FlipRows(pixels.Span, width * 4);
        var texture = new Texture(width, height, TextureFormat.Rgba32, false, null) { _passingPixels = pixels };
        if (readable)
            texture.KeepDecodedPixels();
        return texture;
    }

    static Texture? IDecodable<Texture>.Decode(byte[] bytes, bool readable) => Decode(bytes, readable);

    public byte[] EncodePng() => Encode(SKEncodedImageFormat.Png, 100);

    /// <param name="quality">1 to 100.</param>
    public byte[] EncodeJpeg(int quality = 75) => Encode(SKEncodedImageFormat.Jpeg, Math.Clamp(quality, 1, 100));

    /// <summary>Makes a decoded texture readable. It must not have been drawn.</summary>
    internal void KeepDecodedPixels()
    {
        _pixels = StoredPixels.ToArray();
        IsReadable = true;
        FreePassingPixels();
    }

    private void FreePassingPixels()
    {
        _passingPixels?.Dispose();
        _passingPixels = null;
    }

    private unsafe byte[] Encode(SKEncodedImageFormat format, int quality)
    {
        var pixels = MemoryMarshal.AsBytes(GetPixels().AsSpan());
        FlipRows(pixels, Width * 4);
        fixed (byte* first = pixels)
        {
            using var picture = new SKPixmap(StraightRgba(Width, Height), (nint)first);
            using var file = picture.Encode(format, quality) ?? throw new IOException($"'{Name}' could not be encoded as {format}.");
            return file.ToArray();
        }
    }

    private static SKCodec? OpenCodec(ReadOnlySpan<byte> file)
    {
        if (file.IsEmpty)
            return null;
        using var data = SKData.CreateCopy(file);
        var codec = SKCodec.Create(data);
        if (codec?.EncodedFormat
            is SKEncodedImageFormat.Png or SKEncodedImageFormat.Jpeg or SKEncodedImageFormat.Webp or SKEncodedImageFormat.Gif)
            return codec;
        codec?.Dispose();
        return null;
    }

    private static bool ReadScaled(SKCodec codec, float scale, SKImageInfo target, nint pixels)
    {
        // A JPEG can be read at a fraction of its size, which spares most of the time and room.
        SKSizeI size = codec.GetScaledDimensions(scale);

        // With premultiplied colours, or what hides in transparent pixels would show at the edges.
        using var large = new SKBitmap(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var small = new SKBitmap(target.WithAlphaType(SKAlphaType.Premul));
        return codec.GetPixels(large.Info, large.GetPixels()) == SKCodecResult.Success
            && large.ScalePixels(small, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear))
            && small.PeekPixels().ReadPixels(target, pixels, target.RowBytes);
    }

    private static SKImageInfo StraightRgba(int width, int height) => new(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul);

    // Files begin with the top row.
    private static void FlipRows(Span<byte> pixels, int rowBytes)
    {
        var spare = new byte[rowBytes];
        for (int low = 0, high = pixels.Length - rowBytes; low < high; low += rowBytes, high -= rowBytes)
        {
            pixels.Slice(low, rowBytes).CopyTo(spare);
            pixels.Slice(high, rowBytes).CopyTo(pixels[low..]);
            spare.CopyTo(pixels[high..]);
        }
    }
}
