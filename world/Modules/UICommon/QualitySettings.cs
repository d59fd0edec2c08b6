using Engine.Platform;

/// <summary>The lines of the settings that concern the picture: how many frames a second, and full screen.</summary>
public sealed class QualitySettings
{
    private const string FullScreenKey = "FullScreen";

    private const int DesktopFrameRate = 60;

    /// <summary>In the order of the plates.</summary>
    private static readonly int[] FrameRates = [30, DesktopFrameRate, 120];

    public ToggleGroup frameRate = null!;
    public Toggle fullScreen = null!;

    /// <summary>Goes to full screen if the player chose that last. The first start on a desktop chooses a frame rate that suits it.</summary>
    public static void Restore()
    {
        Screen.FullScreen |= Preferences.Get(FullScreenKey, 0) != 0;
        bool isDesktop = App.Kind is PlatformKind.Windows or PlatformKind.MacOS or PlatformKind.Linux;
        if (isDesktop && Preferences.Get(Config.FRAME_RATE_KEY, 0) == 0 && DeviceQuality.level > DeviceQuality.Level.Low)
            SetFrameRate(DesktopFrameRate);
    }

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
        fullScreen.Changed.Add(SetFullScreen);
    }

    private static void SetFrameRate(int rate)
    {
        Config.TargetFrameRate = rate;
        Utils.SetTagetFrameRate(rate);
        Preferences.Save();
    }

    private static void SetFullScreen(bool isOn)
    {
        Screen.FullScreen = isOn;
        Preferences.Set(FullScreenKey, isOn ? 1 : 0);
        Preferences.Save();
    }
}
