/*
 * Plays one sound per click of the button on the same object, and stops the latest one when this
 * is disabled.
 */
using Engine.Scene;
using Engine.UI;

/// <summary>Plays a sound when the button beside it is clicked.</summary>
public sealed class UIClickSound : Component
{
    public string? clickAudioName = "UI_click_button.ogg";

    private AudioParms? _parms;
    private int _audioId = -1;

    public override void Created()
    {
        this.Get<Button>()?.Clicked.Add(OnClickAudio);
        // Built once from the name, so a later change of clickAudioName has no effect.
        _parms = new AudioParms(clickAudioName);
    }

    public override void Disabled() => AudioPlayer.StopIfPlaying(_audioId);

    public override void Destroying()
    {
        _parms?.Dispose();
        _parms = null;
        clickAudioName = null;
    }

    public void OnClickAudio()
    {
        if (_parms != null)
            _audioId = AudioPlayer.Instance.Play(_parms, null);
    }
}
