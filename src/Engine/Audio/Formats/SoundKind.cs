using Engine.Assets;

namespace Engine.Audio;

/// <summary>Sound files as assets. They are always decoded whole, in the background when loaded that way.</summary>
internal sealed class SoundKind() : AssetKind("sound", typeof(SoundClip), ".wav", ".ogg", ".mp3")
{
    public override object Decode(AssetFile file) => SoundFile.Decode(file.ReadBytes());

    public override EngineObject Create(AssetFile file, object decoded) => new SoundClip((Samples)decoded);
}
