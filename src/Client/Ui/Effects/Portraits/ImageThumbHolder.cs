/*
 * Uploads raw ASTC 8 x 8 blocks to a texture and shows it on this image. Created starts a routine
 * that takes the bytes from _imageData or, failing that, from the asset at _altImagePath, and
 * passes them with the name to Show. Show has Decode work out the size, then sets the texture and
 * enables the component. The texture belongs to this object, which destroys it at its own end.
 */
using System.Collections;
using Engine;
using Engine.Assets;
using Engine.Graphics;
using Engine.UI;

/// <summary>
/// Shows an ASTC thumbnail with blocks of 8 x 8 for a while. Its size stands in the asset's name, as in "a.b.512.256", or in the file's
/// header. A template keeps the component disabled: it enables itself once it has looked at the data.
/// </summary>
public sealed class ImageThumbHolder : RawImage
{
    public const int MAX_WIDTH = 1024;
    public const int MAX_HEIGHT = 1024;

    private const int HeaderLength = 16;
    private const int BlockSide = 8;
    private const int BlockBytes = 16;

    [Authored]
    internal TextFile? _imageData;

    /// <summary>The asset path of the data, where none is assigned.</summary>
    [Authored]
    internal string _altImagePath = "";

    [Authored]
    internal float _maxShowingTime = 300;

    private Texture? _loadedTexture;

    private static ReadOnlySpan<byte> Magic => [0x13, 0xAB, 0xA1, 0x5C];

    public static bool CheckSupportAstc() => Texture.Supports(TextureFormat.Astc8x8);

    public override void Created()
    {
        // Zero, a negative time or float.MaxValue sets no timer, so the image stays until
        // something else hides it.
        if (_maxShowingTime is > 0 and < float.MaxValue)
            CallLater(Hide, _maxShowingTime);
        RunRoutine(AddFlashLoadingComponent());
    }

    public override void Destroying()
    {
        Texture = null;
        Destroy(_loadedTexture);
    }

    public void Hide() => Owner.Active = false;

    /// <summary>
    /// Three bytes, lowest first: 0x00, 0x02, 0x00 give 512.
    /// </summary>
    private static int ReadAstcDim(ReadOnlySpan<byte> data, int offset) => data[offset] | data[offset + 1] << 8 | data[offset + 2] << 16;

    /// <summary>
    /// Needs at least four parts, so "a.b.512.256" gives 512 x 256, but "a.512.256" gives null and
    /// leaves the size to the header.
    /// </summary>
    private static Int2? SizeInName(string name) =>
        name.Split('.') is [_, _, .., var first, var second] && int.TryParse(first, out int width) && int.TryParse(second, out int height)
            ? new Int2(width, height)
            : null;

    private static Texture? Decode(string name, ReadOnlySpan<byte> data)
    {
        // A size in the name wins, and the data is then taken as blocks from its first byte. A
        // name that asks for more than 1024 on a side falls through to the header.
        if (SizeInName(name) is { X: <= MAX_WIDTH, Y: <= MAX_HEIGHT } size)
            return FromBlocks(size.X, size.Y, data);
        if (data.Length < HeaderLength || !data.StartsWith(Magic))
            return null;

        (int width, int height) = (ReadAstcDim(data, 7), ReadAstcDim(data, 10));
        Debug.Log($"AddFlashLoadingComponent blockx={data[4]}, blocky={data[5]}, blockz={data[6]}, "
            + $"dimx={width}, dimy={height}, dimz={ReadAstcDim(data, 13)}");
        return data[4] == BlockSide && data[5] == BlockSide ? FromBlocks(width, height, data[HeaderLength..]) : null;
    }

    private static Texture? FromBlocks(int width, int height, ReadOnlySpan<byte> blocks)
    {
        // The sides are checked before they are multiplied. Partial blocks count as whole ones:
        // 100 pixels need 13 blocks, and 512 x 256 needs 64 * 32 * 16 = 32768 bytes. Longer data
        // passes.
        if (width is < 1 or > Texture.MaxSize || height is < 1 or > Texture.MaxSize
            || blocks.Length < Blocks(width) * Blocks(height) * BlockBytes)
            return null;

        var texture = new Texture(width, height, TextureFormat.Astc8x8);
        texture.LoadRaw(blocks);
        texture.Apply();
        return texture;

        static int Blocks(int pixels) => (pixels + BlockSide - 1) / BlockSide;
    }

    private IEnumerator AddFlashLoadingComponent()
    {
        if (!CheckSupportAstc())
            yield break;

        if (_imageData != null)
        {
            Show(_imageData.Name, _imageData.Bytes);
        }
        else if (_altImagePath != "")
        {
            GameAssetRequest request = GameAssets.LoadAsync<TextFile>(_altImagePath);
            try
            {
                yield return request;
                if (request.asset is TextFile file)
                    Show(_altImagePath, file.Bytes);
            }
            finally
            {
                // Comes after Show, which has read the bytes by then, and also runs when the asset
                // is no TextFile.
                request.Unload();
            }
        }
    }

    private void Show(string name, byte[] data)
    {
        if (data.Length == 0)
            return;

        // Data that can't be decoded gives null, and the component is enabled all the same,
        // without a texture.
        _loadedTexture = Decode(name, data);
        Texture = _loadedTexture;
        IsEnabled = true;
    }
}
