using System.Runtime.InteropServices;
using Engine.Assets;
using SkiaSharp;

namespace Engine.Graphics;

public partial class Texture : IDecodable<Texture>
{
    // A few bytes of file can claim any size.
    private const int MaxDecodedPixels = 8192 * 8192;

    /// <summary>The size of a picture file in pixels, without decoding it; none when the bytes are no picture. Any thread.</summary>
    public static Int2? SizeOf(ReadOnlySpan<byte> file)
    {
        using var codec = OpenCodec(file);
        return codec is null ? null : new Int2(codec.Info.Width, codec.Info.Height);
    }

    /// <summary>Decodes PNG, JPEG, WebP or the first frame of a GIF; none for other bytes and for damaged files. Any thread.</summary>
    public static Texture? Decode(ReadOnlySpan<byte> file, bool readable = true)
    {
        using var codec = OpenCodec(file);
        if (codec is not { Info: { Width: > 0 and <= MaxSize and var width, Height: > 0 and <= MaxSize and var height } }
            || width * height > MaxDecodedPixels)
            return null;

        var pixels = SKData.Create(width * height * 4);
        if (codec.GetPixels(StraightRgba(width, height), pixels.Data) != SKCodecResult.Success)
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
