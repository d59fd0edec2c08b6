/*
 * Starts the packaged film and writes its time each frame, or a closing message once it has
 * completed.
 */
using Engine.Platform;

/// <summary>Plays the sample film, and tells where it stands.</summary>
public sealed class VideoDemo : ScriptComponent
{
    public const string Film = "Gallery/lantern.mp4";

    public Text State = null!;

    private VideoPlayerControll _control = null!;
    private string _end = "";

    public override void OnStart()
    {
        _control = this.Get<VideoPlayerControll>()!;
        _control.SetVideoUrl(Path.Join(App.PackagePath, Film));
        // The target image is shown only if there is a texture, so no blank picture appears
        // without one.
        _control.SetVideoStartedHandler(() => _control.video!.TargetImage!.IsEnabled = _control.video.Texture != null);
        // Completion also comes without a picture, so the texture decides which message is kept.
        _control.SetCompleteHandler(() => _end = _control.video!.Texture != null ? "The end" : "No film: this system has no ffmpeg.");
        _control.Play();
    }

    public override void OnFrame()
    {
        // Playing again clears the message, so the time comes back.
        if (_control.video!.IsPlaying)
            _end = "";
        State.Content = _end != "" ? _end : $"{_control.video.Time:0.0} s";
    }
}
