using Engine.Platform;
using Engine.Scene;
using Engine.UI;

/// <summary>The lines of the settings that concern the picture: how many frames a second, and full screen.</summary>
public sealed class QualitySettings
{
    /// <summary>In the order of the plates.</summary>
    private static readonly int[] FrameRates = [30, 60, 120];

    public ToggleGroup frameRate = null!;
    public Toggle fullScreen = null!;

    public void OnStart()
    {
        foreach (var (plate, rate) in frameRate.GetAllBelow<Toggle>().Zip(FrameRates))
        {
            if (rate == Config.TargetFrameRate)
                plate.IsOn = true;
            plate.Changed.Add(isOn =>
            {
                if (isOn)
                    SetFrameRate(rate);
            });
        }
        fullScreen.IsOn = Screen.FullScreen;
        fullScreen.Changed.Add(isOn => Screen.FullScreen = isOn);
    }

    private static void SetFrameRate(int rate)
    {
        Utils.SetTagetFrameRate(Config.TargetFrameRate = rate);
        Preferences.Save();
    }
}
