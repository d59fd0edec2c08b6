namespace Engine.Audio;

/// <summary>What a bundle says about a sound.</summary>
[Authored]
public sealed class SoundSettings
{
    /// <summary>For music: the sound stays in its bundle's file and is read while it plays, which saves 10 MB a minute.</summary>
    public bool Streamed;
}
