using System.Numerics;
using Engine;
using Engine.Platform;
using Engine.Scene;

/// <summary>
/// Keeps its rectangle clear of a phone's notch. The safe area is asked of the host once a process; a desktop has no notch.
/// </summary>
[NeedsRectTransform]
public sealed class SafeAreaAdaptiver : Component
{
    /// <summary>The height of the band that popups put over the notch.</summary>
    public const int DangerAreaHight_IphoneX = 102;

    private static Rect s_safeArea;
    private static Vector2 s_resolution;

    private ScreenOrientation _currentOrientation = Screen.Orientation;

    static SafeAreaAdaptiver() => GameLoop.Resetting += () =>
    {
        s_safeArea = default;
        s_resolution = default;
        HasDangerArea = false;
    };

    public static bool HasDangerArea { get; private set; }

    /// <summary>Has no effect.</summary>
    [ForScripts]
    public static bool SimulateSafeAreaInEditor
    {
        get => false;
        set { }
    }

    public override void Created() => DoApplySafeArea();

    public override void SizeChanged()
    {
        if (Screen.Orientation != _currentOrientation)
            DoApplySafeArea();
    }

    /// <summary>In pixels. The notch is taken off both ends by halves, so that the area stays when the phone is turned over.</summary>
    public static Rect GetSafeArea()
    {
        Vector2 screen = Utils.GetResolution();
        s_resolution = screen;
        float notch = NotchHeight();
        Rect area = Screen.Orientation switch
        {
            ScreenOrientation.LandscapeLeft or ScreenOrientation.LandscapeRight => new(notch / 2, 0, screen.X - notch, screen.Y),
            ScreenOrientation.Portrait or ScreenOrientation.PortraitUpsideDown => new(0, notch / 2, screen.X, screen.Y - notch),
            _ => new(Vector2.Zero, screen),
        };
        HasDangerArea = area.Size != screen;
        Debug.Log($"s_resolution.x:{screen.X}  s_resolution.y:{screen.Y}");
        Debug.Log($"notchHeight:{notch}");
        Debug.Log(Screen.Orientation);
        Debug.Log($"x:{area.XMin}--y:{area.YMin}--w-{area.Width}--h-{area.Height}");
        Debug.Log($"[SafeAreaAdaptiver] GetSafeArea:{area}");
        return area;
    }

    public void DoApplySafeArea()
    {
        _currentOrientation = Screen.Orientation;
        if (s_safeArea.Size == Vector2.Zero)
            s_safeArea = GetSafeArea();
        if (s_safeArea.Min != Vector2.Zero)
            ApplySafeArea(s_safeArea);
    }

    public void ApplySafeArea(Rect area)
    {
        var own = (RectTransform)Transform;
        (own.AnchorMin, own.AnchorMax) = (area.Min / s_resolution, area.Max / s_resolution);
    }

    private static int NotchHeight() => HostActivity.Ask("getNotchHeight", 0);
}
