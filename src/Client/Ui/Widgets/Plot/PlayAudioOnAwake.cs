/*
 * Builds the sound's parameters once at creation; enabling plays them and keeps the returned id,
 * by which disabling stops the sound.
 */
using Engine.Scene;

/// <summary>Plays a named sound for as long as it is enabled, once the game is being played.</summary>
public sealed class PlayAudioOnAwake : Component
{
    private const int Silent = -1;

    public string audioName = "";
    public AudioType type;
    public float duration;
    public float delay;
    public bool loop;

    private AudioParms _parms = new();
    private int _audioId = Silent;

    public override void Created()
    {
        // Later changes to the public fields have no effect, as Enabled reads only this object.
        _parms = new AudioParms(audioName).Type(type).Duration(duration).Delay(delay);
        if (loop)
            _parms.Loop();
    }

    public override void Enabled()
    {
        if (!string.IsNullOrEmpty(_parms.name) && Global.gameStatus == GameStatus.Playing)
            _audioId = AudioPlayer.Instance.Play(_parms, null);
    }

    public override void Disabled()
    {
        if (_audioId != Silent)
            AudioPlayer.Instance.Stop(_audioId);

        // Forgotten, so that disabling after an enabling that played nothing does not stop an old
        // id.
        _audioId = Silent;
    }
}
