using Engine;
using Engine.Platform;

/// <summary>
/// The player's volumes and options: read from the preferences once, saved and applied when they change. A muted channel reads as
/// volume 0, and a volume of 0 is not taken. The sound volume belongs to the player, all else to the device.
/// </summary>
public static class Settings
{
    public const float defaultSound = 0.8f;
    public const float defaultMusic = 0.8f;
    public const float defaultVoice = 0.8f;

    private const string SoundOffKey = PrefsKeys.SoundOff;
    private const string MusicKey = PrefsKeys.MusicValue;
    private const string MusicOffKey = PrefsKeys.MusicOff;
    private const string VoiceKey = PrefsKeys.VoliceValue;
    private const string VoiceOffKey = PrefsKeys.VoliceOff;
    private const string VibrateKey = "vibrate";
    private const string SacrificeKey = PrefsKeys.Issacrifice;
    private const string RecruitSkipKey = PrefsKeys.IsRecruitSkip;
    private const string ImageUrlKey = PrefsKeys.Imageurl;

    // By full key, so that the next player does not get the volume of the last.
    private static readonly Dictionary<string, float> Volumes = [];
    private static readonly Dictionary<string, bool> Switches = [];
    private static float _globalVolumeMultiplier = 1;

    // The sound volume is read in every frame in which something sounds, and a key is a new text each time.
    private static (ulong Uid, uint ServerId) _soundKeyOwner;
    private static string? _soundKey;

    static Settings() => GameLoop.Resetting += () =>
    {
        Volumes.Clear();
        Switches.Clear();
        _globalVolumeMultiplier = 1;
    };

    public static float sound
    {
        get => soundOff ? 0 : Volume(SoundKey, defaultSound);
        set => SetVolume(SoundKey, value, ApplySound);
    }

    public static float music
    {
        get => musicOff ? 0 : Volume(MusicKey, defaultMusic);
        set => SetVolume(MusicKey, value, ApplyMusic);
    }

    public static float voice
    {
        get => voiceOff ? 0 : Volume(VoiceKey, defaultVoice);
        set => SetVolume(VoiceKey, value, ApplyVoice);
    }

    public static bool soundOff
    {
        get => Switch(SoundOffKey, false);
        set => SetSwitch(SoundOffKey, soundOff, value, ApplySound);
    }

    public static bool musicOff
    {
        get => Switch(MusicOffKey, false);
        set => SetSwitch(MusicOffKey, musicOff, value, ApplyMusic);
    }

    public static bool voiceOff
    {
        get => Switch(VoiceOffKey, false);
        set => SetSwitch(VoiceOffKey, voiceOff, value, ApplyVoice);
    }

    public static bool vibrate
    {
        get => Switch(VibrateKey, true);
        set => SetSwitch(VibrateKey, vibrate, value, null);
    }

    /// <summary>A factor on all that is playing, which silences the game during a recording. It is not saved.</summary>
    public static float GlobalVolumeMultiplier
    {
        get => _globalVolumeMultiplier;
        set
        {
            _globalVolumeMultiplier = value;
            ApplyMusic();
            ApplySound();
            ApplyVoice();
        }
    }

    private static string SoundKey
    {
        get
        {
            var player = (Global.userData.Uid, Global.userData.ServerId);
            if (_soundKey is null || player != _soundKeyOwner)
            {
                _soundKey = UserPrefs.GetKey(PrefsKeys.SoundValue);
                _soundKeyOwner = player;
            }
            return _soundKey;
        }
    }

    public static int Getsacrifice() => Preferences.Get(SacrificeKey, 0);

    public static void Setsacrifice(int number) => Preferences.Set(SacrificeKey, number);

    public static int GetRecruitSkip() => Preferences.Get(RecruitSkipKey, 0);

    public static void SetRecruitSkip(int number) => Preferences.Set(RecruitSkipKey, number);

    public static string GetImageurl() => Preferences.Get(ImageUrlKey, "");

    public static void SetImageurl(string? url) => Preferences.Set(ImageUrlKey, url);

    private static float Volume(string key, float fallback) =>
        Volumes.TryGetValue(key, out float volume) ? volume : Volumes[key] = Preferences.Get(key, fallback);

    private static bool Switch(string key, bool fallback) =>
        Switches.TryGetValue(key, out bool isOn) ? isOn : Switches[key] = Preferences.Get(key, fallback ? 1 : 0) != 0;

    private static void SetVolume(string key, float volume, Action apply)
    {
        volume = Math.Min(volume, 1);
        if (!(volume > 0) || volume == Volumes.GetValueOrDefault(key))
            return;

        // The store saves by itself a moment later. A slider sets this in every frame, which must not wait for the disk.
        Volumes[key] = volume;
        Preferences.Set(key, volume);
        apply();
    }

    private static void SetSwitch(string key, bool wasOn, bool isOn, Action? apply)
    {
        if (isOn == wasOn)
            return;

        Switches[key] = isOn;
        Preferences.Set(key, isOn ? 1 : 0);
        Preferences.Save();
        apply?.Invoke();
    }

    private static void ApplySound() => AudioPlayer.Instance.ChangeSoundVolume(sound * _globalVolumeMultiplier);

    private static void ApplyMusic() => AudioPlayer.Instance.ChangeMusicVolume(music * _globalVolumeMultiplier);

    private static void ApplyVoice() => AudioRecordPlayer.Instance?.Volume = voice * _globalVolumeMultiplier;
}
