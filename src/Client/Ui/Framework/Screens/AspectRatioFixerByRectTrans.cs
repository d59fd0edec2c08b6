/*
 * Resizes the window whenever its shape departs from the set one. Create builds a stretched object
 * on its own canvas, whose SizeChanged calls Fix, and a timer watches for the end of full screen.
 * Both lead to SetAspectRatio, which works from static state.
 */
using System.Numerics;
using Engine;
using Engine.Platform;
using Engine.Scene;
using Engine.UI;

/// <summary>Keeps the window at one shape and within a range of widths. It learns of a resize by filling a canvas of its own.</summary>
[NeedsRectTransform]
public sealed class AspectRatioFixerByRectTrans : Component
{
    public static bool enabled = true;

    public float aspectRatioWidth = 16, aspectRatioHeight = 9;

    private const float minWidth = 640, defaultWidth = 1334, maxWidth = 4096;
    private const float CheckSeconds = 0.2f;

    private static bool _fullScreenLastState;

    static AspectRatioFixerByRectTrans() => GameLoop.Resetting += () => (enabled, _fullScreenLastState) = (true, false);

    public override void Created()
    {
        // Recorded before Fix, which chooses the width by it.
        _fullScreenLastState = Screen.FullScreen;
        Fix();
        CallLater(CheckFullScreenChanged, 0, CheckSeconds);
    }

    public override void SizeChanged() => Fix();

    public static void Create(Transform? root)
    {
        if (root == null)
            return;

        var holder = new SceneObject("_AspectRatioFixerByRectTransRoot");
        holder.Transform.SetParent(root, keepWorld: false);
        holder.Add<Canvas>().SortingOrder = int.MinValue;

        // Scaling would hide a resize that keeps the shape.
        holder.Add<CanvasScaler>().IsEnabled = false;

        var area = (RectTransform)new SceneObject("_AspectRatioFixerByRectTrans", typeof(RectTransform)).Transform;
        area.SetParent(holder.Transform, keepWorld: false);
        area.AnchorMin = Vector2.Zero;
        area.AnchorMax = Vector2.One;
        area.OffsetMin = Vector2.Zero;
        area.OffsetMax = Vector2.Zero;
        area.Owner.Add<AspectRatioFixerByRectTrans>();
    }

    public static void SetAspectRatio(float newAspectWidth, float newAspectHeight, bool apply)
    {
        // While switched off, even the recorded full-screen state stays as it was.
        if (!enabled)
            return;

        float aspect = newAspectWidth / newAspectHeight;
        // The largest fitting width is taken: at 16:9, a window of 1600 by 1200 becomes 1600 by
        // 900. If full screen was recorded last, 1334 gives 1334 by 750.
        float width = _fullScreenLastState ? defaultWidth : Math.Clamp(Math.Min(Screen.Width, aspect * Screen.Height), minWidth, maxWidth);
        var size = Vector2.Round(new Vector2(width, width / aspect));
        _fullScreenLastState = Screen.FullScreen;
        // Setting the size can bring another SizeChanged; the comparison ends that chain once the
        // size is right.
        if (apply && size != Utils.GetResolution())
            Screen.SetSize((int)size.X, (int)size.Y, Screen.FullScreen);
    }

    public void DelayEnable() => enabled = true;

    private void Fix() => SetAspectRatio(aspectRatioWidth, aspectRatioHeight, true);

    private void CheckFullScreenChanged()
    {
        // Does nothing if a resize has already run Fix and recorded the windowed state.
        if (_fullScreenLastState && !Screen.FullScreen)
            Fix();
    }
}
