using Engine.Assets;

namespace Engine.Audio;

/// <summary>A sound file with its <see cref="SoundSettings"/>.</summary>
internal sealed class SoundKind() : AssetKind("sound", typeof(SoundClip), ".wav", ".ogg", ".mp3")
{
    public override object Decode(AssetFile file) => SoundFile.Open(file.ReadBytes(), file.ReadSettings<SoundSettings>().Streamed);

    public override EngineObject Create(AssetFile file, object decoded) => new SoundClip((Sound)decoded);
}
