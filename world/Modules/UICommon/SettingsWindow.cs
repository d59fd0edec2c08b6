/*
 * Ties a slider and a switch to each of two volumes in the game's settings. Both pairs run through
 * Connect, which gets its access to the volume as delegates. Changes go straight into Settings,
 * and Preferences is saved when the window is destroyed.
 */
using Engine.Platform;

/// <summary>The volumes and the language. Every change counts at once.</summary>
public sealed class SettingsWindow
{
    public const string Id = "Embed/UICommon/UISettings";

    /// <summary>A volume of 0 is not stored: silence is the switch's matter.</summary>
    private const float Quietest = 0.01f;

    public Slider music = null!;
    public Toggle musicOn = null!;
    public Slider sound = null!;
    public Toggle soundOn = null!;

    public void OnCreate()
    {
        Connect(music, musicOn, () => Settings.music, volume => Settings.music = volume, off => Settings.musicOff = off);
        Connect(sound, soundOn, () => Settings.sound, volume => Settings.sound = volume, off => Settings.soundOff = off);
    }

    public void OnDestroyed() => Preferences.Save();

    private static void Connect(Slider slider, Toggle isOn, Func<float> volume, Action<float> setVolume, Action<bool> setOff)
    {
        slider.Value = volume();
        isOn.IsOn = volume() > 0;
        slider.Interactable = volume() > 0;
        slider.Changed.Add(value =>
        {
            // With the switch off the slider's value is dropped. With it on, 0 is stored as 0.01,
            // so volume() stays above 0.
            if (isOn.IsOn)
                setVolume(Math.Max(value, Quietest));
        });
        isOn.Changed.Add(on =>
        {
            // Comes before volume() is read, so the slider shows the volume under the new state.
            setOff(!on);
            slider.Value = volume();
            slider.Interactable = on;
        });
    }
}
