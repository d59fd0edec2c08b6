using Engine.Scene;
using Engine.UI;

/// <summary>Plays a sound when the button beside it is clicked.</summary>
public sealed class UIClickSound : Component
{
    public string? clickAudioName = "UI_click_button.ogg";

    // PENDING(AudioPlayer): _parms = new AudioParms(clickAudioName, Sound, 0) at creation, disposed at destruction; Stop(_audioId) when disabled
    public override void Created() => this.Get<Button>()?.Clicked.Add(OnClickAudio);

    public void OnClickAudio()
    {
        // PENDING(AudioPlayer): _audioId = AudioPlayer.Instance.Play(_parms, null);
    }
}
