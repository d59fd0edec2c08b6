/*
 * Sets screen sizes and checks how windows, backgrounds, safe areas and margins adapt, and how
 * world rectangles map to the UI. Components that read their settings on waking are added to
 * inactive objects or after the screen is set, so the order of the set-up lines matters. The notch
 * test replaces the platform and host for the set-up alone, with NotchedHost standing in for the
 * phone.
 */
using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Platform;
using Engine.Scene;
using Engine.UI;

namespace Client.Tests;

public sealed class ScreenTests : WindowTest
{
    [Theory]
    [InlineData(960, 540)]
    [InlineData(1024, 768)]
    [InlineData(2340, 1080)]
    [InlineData(3840, 2160)]
    [InlineData(5120, 1440)]
    [InlineData(777, 1203)]
    public void After_a_resize_the_reference_screen_just_fits_and_a_background_just_covers(int width, int height)
    {
        UIWin window = Open(Stage.Add<UIWin>("Page"));
        RectTransform background = Make<RectTransform>(window.Transform);
        background.SizeDelta = Config.ReferenceResolution;
        background.Owner.Add<FullScreenScaler>();
        // A very different shape first, so that the size under test is always a real change.
        Screen.SetSize(3000, 700);
        Step();

        Screen.SetSize(width, height);
        Step();

        // How many reference screens fit into the window along each axis. The smaller must be 1,
        // so nothing is cut off, and the background takes the larger, so no strip stays bare: with
        // 1.2 by 1 it is scaled by 1.2.
        Vector2 room = ((RectTransform)window.Transform).Size / Config.ReferenceResolution;
        Assert.Equal(1, Math.Min(room.X, room.Y), 0.001);
        Assert.Equal(Math.Max(room.X, room.Y), background.LocalScale.X, 0.001);
    }

    /// <summary>
    /// The shape is 16 to 9 and the side that is too long is cut: 1280 by 900 becomes 1280 by 720.
    /// Windows below 640 by 360 grow to that, even when their shape is already right.
    /// </summary>
    [Theory]
    [InlineData(1280, 900, 1280, 720)]
    [InlineData(2000, 720, 1280, 720)]
    [InlineData(500, 400, 640, 360)]
    [InlineData(320, 180, 640, 360)]
    public void The_fixer_brings_the_window_back_to_its_shape(int width, int height, int fixedWidth, int fixedHeight)
    {
        AspectRatioFixerByRectTrans.Create(new SceneObject().Transform);
        Step();
        Screen.SetSize(width, height);
        Step(2);

        Assert.Equal((fixedWidth, fixedHeight), (Screen.Width, Screen.Height));
    }

    [Theory]
    [InlineData(PlatformKind.Android, 40)]
    [InlineData(PlatformKind.Linux, 0)]
    public void Only_a_phone_is_asked_for_its_notch(PlatformKind kind, float inset)
    {
        (PlatformKind kindBefore, IHostBridge hostBefore) = (App.Kind, App.Host);
        (App.Kind, App.Host) = (kind, System.Reflection.DispatchProxy.Create<IHostBridge, NotchedHost>());
        Screen.SetSize(2340, 1080);
        RectTransform area = WindowStage.Child(null, "Safe");
        // The components read the platform and host as they are added, so both can be put back
        // before the assertions.
        area.Owner.Add<SafeAreaAdaptiver>().Owner.Add<SafeAreaRectMask>();
        (App.Kind, App.Host) = (kindBefore, hostBefore);

        // An 80 pixel notch gives an inset of 40 on both sides, as shares of the width: 40 / 2340
        // and 2300 / 2340.
        Assert.Equal((new Vector2(inset / 2340, 0), new Vector2((2340 - inset) / 2340, 1)), (area.AnchorMin, area.AnchorMax));
        Assert.Equal(inset > 0, area.Get<ClipMask>() != null);
    }

    [Theory]
    [InlineData(1500, 2436, 1125, 0.572)]
    [InlineData(1500, 768, 1024, 1)]
    [InlineData(1000, 768, 1024, 0)]
    public void Margins_move_towards_those_of_the_target_shape(int screenWidth, float targetWidth, float targetHeight, double share)
    {
        Screen.SetSize(screenWidth, 750);
        RectTransform area = WindowStage.Child(null, "Panel");
        // Inactive until the target resolution is set, so the margins are worked out from it and
        // not from a default.
        area.Owner.Active = false;
        area.Owner.Add<SliderPanelAdaptiver>().targetResolution = new Vector2(targetWidth, targetHeight);
        area.Owner.Active = true;

        // The share says how far the margins have gone towards 46 and -32, and it stays within 0
        // and 1. A share of 0.572 gives about 26.3 on the left.
        Assert.Equal(46 * share, area.OffsetMin.X, 0.05);
        Assert.Equal(-32 * share, area.OffsetMax.Y, 0.05);
    }

    [Fact]
    public void A_rectangle_of_the_world_lands_on_the_same_pixels_in_the_ui()
    {
        Screen.SetSize(1920, 900);
        Camera camera = Make<Camera>().Owner.Add<GameCamera>().Get<Camera>()!;
        (camera.Orthographic, camera.OrthographicSize, camera.Transform.Position) = (true, 4, new Vector3(1, 0, -10));
        // The sign is mirrored by its scale of -1, and its rectangle must still have a positive
        // width with the smaller corner first.
        RectTransform sign = Make<RectTransform>(), space = WindowStage.Child(Global.canvas!.Content!.Transform, "Space");
        (sign.SizeDelta, sign.LocalScale, space.LocalScale) = (new Vector2(2, 1), new Vector3(-1, 1, 1), new Vector3(0.5f));
        Step();

        Rect pixels = UIUtils.WorldSpaceToScreen(sign), inUi = UIUtils.WorldSpaceToUISpace(sign, space);

        // An orthographic size of 4 shows 8 units over 900 pixels, 112.5 pixels each, so a sign 2
        // units wide covers 225.
        Assert.Equal(225, pixels.Width, 0.1);
        // The space is scaled by half, so its own numbers differ from pixels and are turned back
        // into world points first.
        Assert.Equal(0, Vector2.Distance(pixels.Min, space.PointToWorld(inUi.Min.To3D()).To2D()), 0.1);
        Assert.Equal(0, Vector2.Distance(pixels.Max, space.PointToWorld(inUi.Max.To3D()).To2D()), 0.1);
    }

    /// <summary>A phone whose notch is 80 pixels high.</summary>
    public class NotchedHost : System.Reflection.DispatchProxy
    {
        /// <summary>
        /// The second argument carries the name of the host method. Every call but the one for the
        /// notch height gets a host object back.
        /// </summary>
        protected override object Invoke(System.Reflection.MethodInfo? method, object?[]? args) =>
            args![1] is "getNotchHeight" ? 80 : new HostObject("Activity");
    }
}
