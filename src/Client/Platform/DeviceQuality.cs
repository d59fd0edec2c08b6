using System.Collections;
using Engine;
using Engine.Platform;
using Engine.Time;

/// <summary>Rates the device: by its hardware at the first start, and by the frame rates that later starts have measured.</summary>
public static class DeviceQuality
{
    private const string RatingKey = "QualityLevel";
    private const string MeasuredKey = "NewQualityLevel";
    private const string RepeatsKey = "SetQualityLevelTimes";

    private const float SettlingSeconds = 10;
    private const float MeasuringSeconds = 60;
    private const int RepeatsThatConvince = 3;

    private const int ReducedWidth = 640;
    private const int ReducedHeight = 960;
    private const float LongestResizeSeconds = 0.5f;

    private static Level _level;

    static DeviceQuality() => GameLoop.Resetting += () => _level = Level.Undefine;

    /// <summary>How much a device can be asked to do.</summary>
    public enum Level
    {
        Undefine,
        Low,
        Medium,
        High,
    }

    /// <summary>The rating of this run; a measurement changes only that of the next.</summary>
    public static Level level
    {
        get
        {
            if (_level == Level.Undefine)
                _level = StoredOrFirstRating();
            return _level;
        }
    }

    public static void SetAntiAliasing() => Screen.AntiAliasing = level < Level.Medium ? 0 : 2;

    /// <summary>Measures the frame rate for a minute, then refines the stored rating and sets the target frame rate.</summary>
    public static IEnumerator RecordFPS()
    {
        yield return Yielders.GetWaitForSeconds(SettlingSeconds);

        long sum = 0, frames = 0, best = 0;
        for (float start = GameClock.Now; GameClock.Now - start < MeasuringSeconds || frames == 0;)
        {
            // While game time stands still, a frame has no rate.
            if (GameClock.Step > 0)
            {
                long rate = (long)MathF.Ceiling(1 / GameClock.Step);
                sum = sum + rate;
                frames = frames + 1;
                best = Math.Max(best, rate);
            }
            yield return null;
        }

        long average = sum / frames;
        int target = Config.TargetFrameRate;
        Level measured = average < target * 0.6 ? Level.Low : average < target * 0.85 ? Level.Medium : Level.High;
        Debug.Log($"Next GameLogin QualityLevel: {measured} MaxFrame: {best} AverageFrame: {average}");
        Remember((int)measured);
        GameClock.TargetFrameRate = measured == Level.Low ? Config.LowDeviceFrameRate : target;
    }

    public static void ReduceResolution()
    {
        float scale = Math.Min((float)Screen.Width / ReducedWidth, (float)Screen.Height / ReducedHeight);
        Screen.SetSize((int)MathF.Round(Screen.Width / scale), (int)MathF.Round(Screen.Height / scale), fullScreen: true);
    }

    /// <summary>Waits until <see cref="ReduceResolution"/> has taken effect, or half a second.</summary>
    public static IEnumerator WaitForCompletion()
    {
        float start = GameClock.Now;
        do
            yield return null;
        while (Screen.Width != ReducedWidth && Screen.Height != ReducedHeight && GameClock.Now - start < LongestResizeSeconds);
        yield return Yielders.EndOfFrame;
    }

    private static Level StoredOrFirstRating()
    {
        if (Preferences.Has(RatingKey))
            return (Level)Preferences.Get(RatingKey, 0);

        Level rating = RateHardware();
        Debug.Log("[DeviceQuality] Level:" + rating);
        Preferences.Set(RatingKey, (int)rating);
        Preferences.Set(RepeatsKey, 1);
        return rating;
    }

    private static Level RateHardware()
    {
        if (Device.Memory < 800 || Device.Processors < 4 || Device.GraphicsMemory < 300 || !Device.SupportsImageEffects)
            return Level.Low;

        // Each further screenful of 1280 x 720 asks for a quarter more graphics memory.
        float load = (Screen.Width * Screen.Height / 1280f / 720f - 1) * 0.25f + 1;
        return Device.Memory >= 1600 && Device.GraphicsMemory / load > 400 ? Level.High : Level.Medium;
    }

    private static void Remember(int measured)
    {
        int repeats = Preferences.Get(MeasuredKey, 0) == measured ? Preferences.Get(RepeatsKey, 0) + 1 : 1;
        if (repeats >= RepeatsThatConvince && Preferences.Get(RatingKey, 0) != measured)
        {
            Preferences.Set(RatingKey, measured);
            repeats = 0;
        }
        Preferences.Set(MeasuredKey, measured);
        Preferences.Set(RepeatsKey, repeats);
    }
}
