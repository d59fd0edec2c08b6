using Engine.Assets;

namespace Engine.Graphics;

/// <summary>A rectangle of a picture file, as its <see cref="PictureSettings"/> tell.</summary>
internal sealed class SpriteKind() : AssetKind(KindName, typeof(Sprite), ".png")
{
    public const string KindName = "sprite";

    internal override string TwinKind => TextureKind.KindName;

    public override object Decode(AssetFile file) => file.Twin!;

    // A wrong picture has been logged by its texture.
    public override EngineObject? Create(AssetFile file, object decoded) =>
        ((AssetFile)decoded).Load() is Texture texture ? file.ReadSettings<PictureSettings>().MakeSprite(texture) : null;
}
