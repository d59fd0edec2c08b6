/*
 * Registers the short sounds of buttons, panels, cloud screens, tips and rewards under one path
 * prefix. Each sound has a small method that starts a mix, adds wind, wood or bells at given
 * times, and ends with reverb. Where several notes follow one another, a Score places them by
 * steps; single strokes are added directly.
 */
using Velquin.ContentPacker.Sound;
using static Velquin.ContentPacker.Sound.Instruments;

namespace Velquin.Content.Sounds;

/// <summary>The small sounds of the screens: wood, paper and bells, all in the five-tone scale of the music.</summary>
internal static class InterfaceSounds
{
    /// <summary>
    /// Part of every key below, and ResultSounds builds its keys on it too, so a change here moves
    /// those sounds as well.
    /// </summary>
    public const string Bundle = "audio/_default/";

    [Assets]
    private static void Add()
    {
        Catalog.AddSound(Bundle + "uiclick", 0.22f, Click);
        Catalog.AddSound(Bundle + "UI_click_button.ogg", 0.22f, Click);
        Catalog.AddSound(Bundle + "AudioNames.PanelShow", 0.18f, PanelShow);
        // Popups that scale ask for this name, blank and all.
        Catalog.AddSound(Bundle + " AudioNames.PanelShow", 0.18f, PanelShow);
        Catalog.AddSound(Bundle + "AudioNames.PanelHide", 0.13f, PanelHide);
        // The first cloud sound sweeps up from 280 to 900 hertz, the second down from 900 to 320.
        // The bells climb in both.
        Catalog.AddSound(Bundle + "UI_load_clouds_01.ogg", 0.2f, () => Clouds(280, 900, "A4 D5 E5"));
        Catalog.AddSound(Bundle + "UI_load_clouds_02.ogg", 0.2f, () => Clouds(900, 320, "F#5 A5 D6"));
        Catalog.AddSound(Bundle + "UI_tip.ogg", 0.16f, Tip);
        Catalog.AddSound(Bundle + "UI_reward.ogg", 0.3f, Reward);
    }

    private static StereoMix Click() => new StereoMix(0.22f).Add(0, Wood(81)).Add(0, Wood(69), 0.45f).Reverberate(0.25f, 0.12f);

    /// <summary>
    /// Wind sweeps up and the two zither notes follow at 0.07 and 0.14 seconds, within its 0.24.
    /// PanelHide answers with a falling wind and one knock.
    /// </summary>
    private static StereoMix PanelShow()
    {
        var mix = new StereoMix(0.9f).Add(0, Wind(0.24f, 600, 1700), 0.8f);
        new Score(mix, 0.07f).Play(Zither, ". A4 D5", 0.6f);
        return mix.Reverberate(0.7f, 0.2f);
    }

    private static StereoMix PanelHide() =>
        new StereoMix(0.4f).Add(0, Wind(0.18f, 1500, 500)).Add(0.11f, Wood(62), 0.4f).Reverberate(0.4f, 0.15f);

    private static StereoMix Clouds(float fromHertz, float toHertz, string bells)
    {
        // Two winds on opposite sides make the sound wide. The second starts 0.1 seconds later and
        // a fifth higher in frequency, such as 336 against 280 hertz, but both end on the same
        // pitch.
        var mix = new StereoMix(1.8f).Add(0, Wind(1.1f, fromHertz, toHertz), 1, -0.6f)
            .Add(0.1f, Wind(1.1f, fromHertz * 1.2f, toHertz), 1, 0.6f);
        // The two rests put in front hold the bells back by 0.26 seconds, so callers pass notes
        // only.
        new Score(mix, 0.13f).Play(Bell, ". . " + bells, 0.07f);
        return mix.Reverberate(1.2f, 0.35f);
    }

    private static StereoMix Tip() => new StereoMix(1.2f).Add(0, Bell(81)).Add(0.09f, Bell(86), 0.6f).Reverberate(0.8f, 0.2f);

    private static StereoMix Reward()
    {
        var mix = new StereoMix(2.4f);
        // The zither run fills steps 0 to 7. The eight rests of the bell let it enter right after,
        // at 8 × 0.065 = 0.52 seconds; a longer run needs as many more rests.
        new Score(mix, 0.065f)
            .Play(Zither, "D4 F#4 A4 B4 D5 E5 F#5 A5", 0.7f, -0.25f)
            .Play(Bell, ". . . . . . . . D6 . A5 . F#6", 0.4f, 0.25f);
        return mix.Reverberate(1.4f, 0.35f);
    }
}
