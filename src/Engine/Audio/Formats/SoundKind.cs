/*
 * Turns sound files into clips: Decode opens the sound, and Create wraps that same object.
 */
using Engine.Assets;

namespace Engine.Audio;

/// <summary>A sound file with its <see cref="SoundSettings"/>.</summary>
internal sealed class SoundKind() : AssetKind("sound", typeof(SoundClip), ".wav", ".ogg", ".mp3")
{
    public override object Decode(AssetFile file) => SoundFile.Open(file.Open(), StaysInFile(file));

    public override EngineObject Create(AssetFile file, object decoded) => new SoundClip((Sound)decoded);

    /// <summary>
    /// Decode passes this on, so the setting picks a StreamedSound or whole Samples.
    /// </summary>
    internal override bool StaysInFile(AssetFile file) => file.ReadSettings<SoundSettings>().Streamed;
}
