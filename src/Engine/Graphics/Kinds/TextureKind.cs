using Engine.Assets;

namespace Engine.Graphics;

/// <summary>A picture file as a texture, which all entries that name the file share.</summary>
internal sealed class TextureKind() : AssetKind(KindName, typeof(Texture), ".png", ".jpg", ".jpeg", ".webp", ".gif")
{
    public const string KindName = "texture";

    internal override string TwinKind => SpriteKind.KindName;

    internal override bool IsOnePerFile => true;

    public override object Decode(AssetFile file) =>
        Texture.Decode(file.ReadBytes(), readable: false)
            ?? throw new InvalidDataException($"\"{file.Path}\" is no picture, or is damaged or too large");

    public override EngineObject Create(AssetFile file, object decoded)
    {
        // Published first, because the alpha texture in its settings may be this very one.
        Texture texture = file.Publish((Texture)decoded);
        PictureSettings settings = file.ReadSettings<PictureSettings>();
        texture.Filter = settings.Filter;
        texture.Wrap = settings.Wrap;
        texture.HasMipmaps = settings.Mipmaps;
        if (settings.Readable)
            texture.KeepDecodedPixels();
        texture.Apply();
        return texture;
    }
}
