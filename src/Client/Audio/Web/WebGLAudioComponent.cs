using Engine.Scene;

/// <summary>Plays a sound from the content server in the web build; does nothing here.</summary>
public sealed class WebGLAudioComponent : Component
{
    public bool autoPlay = true;
    public string? cdnAssetAudioPath;

    public void Play(Action? startPlayCallBack)
    {
    }
}
