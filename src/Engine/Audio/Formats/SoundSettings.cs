namespace Engine.Audio;

/// <summary>What a bundle says about a sound.</summary>
[Authored]
public sealed class SoundSettings
{
    /// <summary>For music: an Ogg or MP3 file stays compressed and is decoded while it plays, which saves 10 MB a minute.</summary>
    public bool Streamed;
}
