using Engine.Assets;
using Engine.Audio;

/// <summary>A sound file as a clip; its format is told from the data.</summary>
public sealed class I18NResAudio : I18NResWeb
{
    protected override object? DoParseWebContent(WebLoader loader) => loader.As<SoundClip>();
}
