/*
 * Draws small scenes through cameras and reads single pixels back, from the offscreen window or
 * from a render target, to check coordinates, drawing order, layers and copies. Pixel steps a
 * frame before it reads, so changes made just before it are in the picture. A test that looks at
 * the window has to call OpenWindow first; the last test leaves it out on purpose.
 */
using System.Numerics;
using Engine.Graphics;
using Engine.Platform;
using Engine.Scene;
using Engine.UI;

namespace Engine.Tests;

public sealed class CameraTests : DrawingTest
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Screen_points_agree_with_the_picture_both_ways(bool orthographic)
    {
        OpenWindow(128, 64);
        // Turning the camera about all three axes makes a mix-up of axes or signs show.
        Camera camera = Make<Camera>();
        (camera.Orthographic, camera.Transform.Position, camera.Transform.EulerAngles) = (orthographic, new(1, 2, -9), new(10, -15, 20));
        SpriteDrawer dot = Make<SpriteDrawer>();
        (dot.Sprite, dot.Transform.Position) = (Disc, camera.ScreenToWorld(new Vector3(100.5f, 20.5f, 8)));

        // The disc was put under the centre of pixel (100, 20), 8 units deep. It covers that pixel
        // but not the one six to the left.
        Assert.Equal((Color.White, Color.Black), ((Color)Pixel(100, 20), (Color)Pixel(94, 20)));
        Assert.True(Vector3.Distance(new Vector3(100.5f, 20.5f, 8), camera.WorldToScreen(dot.Transform.Position)) < 0.001f);
        Ray ray = camera.RayThrough(new Vector2(100.5f, 20.5f));
        Assert.True(Vector3.Distance(ray.At(Vector3.Distance(ray.Origin, dot.Transform.Position)), dot.Transform.Position) < 0.001f);

        // Three units along the camera's own right take the disc off the pixel.
        camera.Transform.Position += camera.Transform.DirectionToWorld(Vector3.UnitX * 3);
        Assert.Equal((Color32)Color.Black, Pixel(100, 20));
    }

    [Fact]
    public void Cameras_draw_by_depth_and_see_only_their_layers_and_canvases()
    {
        OpenWindow();
        (Camera late, Camera early) = (Make<Camera>(), Make<Camera>());
        (late.Depth, late.ClearMode, early.Background) = (1, ClearMode.DepthOnly, Color.Green);
        Canvas front = CanvasOf(late), back = CanvasOf(early);
        back.SortingOrder = 100;
        (Image red, Image blue) = (Box(front.Transform, Color.Red), Box(back.Transform, Color.Blue));
        // Red wins although the blue canvas has sorting order 100, because the camera's depth
        // counts first. Clearing only depth lets the later camera draw over the earlier picture.
        Assert.Equal((Color32)Color.Red, Pixel());
        List<Graphic> order = [];
        Graphic.CollectInDrawOrder(order);
        Assert.Equal([blue, red], order);

        front.Owner.LayerName = "UI";
        // Mask 1 leaves out the layer UI, so red disappears, then blue, and the early camera's
        // background remains.
        late.LayerMask = new LayerMask(1);
        Assert.Equal((Color32)Color.Blue, Pixel());
        back.Owner.LayerName = "UI";
        early.LayerMask = new LayerMask(1);
        Assert.Equal((Color32)Color.Green, Pixel());
    }

    [Fact]
    public void Renderers_and_canvases_share_one_order()
    {
        OpenWindow();
        Camera camera = Make<Camera>();
        camera.Transform.Position = new Vector3(0, 0, -1);
        SpriteDrawer sprite = Make<SpriteDrawer>();
        (sprite.Sprite, sprite.Color) = (Disc, Color.Red);
        Box(CanvasOf(camera).Transform, Color.Blue);
        // At equal order the canvas covers the sprite.
        Assert.Equal((Color32)Color.Blue, Pixel());

        sprite.SortingOrder = int.MaxValue;
        Assert.Equal((Color32)Color.Red, Pixel());
        (sprite.SortingLayer, sprite.SortingOrder) = ("GameLayer", int.MinValue);
        // The sorting layer outranks the order, so even the lowest order stays in front.
        Assert.Equal((Color32)Color.Red, Pixel());
        sprite.Owner.Add<SortingGroup>().SortingOrder = -1;
        // The group's order replaces what the sprite has set for itself, layer included.
        Assert.Equal((Color32)Color.Blue, Pixel());
    }

    [Fact]
    public void A_disabled_camera_renders_pending_changes_into_a_target_with_their_alpha()
    {
        Transform overlay = OpenWindow();
        Camera camera = Make<Camera>();
        (camera.IsEnabled, camera.Background, camera.Target) = (false, Color.Clear, new RenderTarget(16, 8));
        Transform canvas = CanvasOf(camera).Transform;
        Box(canvas, Color.Red, 0, 0, 8, 4);
        Box(canvas, Color.White.WithAlpha(0.6f), 8, 4, 8, 4);

        // No frame has been stepped since the boxes were made, so this call has to build their
        // meshes itself.
        camera.RenderNow();
        RenderTarget.Active = RenderTarget.Temporary(16, 8);
        RenderTarget.Copy(camera.Target, RenderTarget.Active);
        var read = new Texture(32, 32);
        // The rectangle is larger than the 16 x 8 target and is cut to it. The offset of 1 moves
        // target pixel (0, 0) to (1, 1), and (15, 7) to (16, 8).
        read.ReadPixels(new Rect(0, 0, 100, 100), 1, 1);

        Assert.Equal((Color.Red, Color.Clear, 0.6f), (read.GetPixel(1, 1), read.GetPixel(1, 8), read.GetPixel(16, 8).A));
        Put<RawImage>(overlay, 0, 0, 64, 64).Texture = camera.Target;
        // Red fills the lower left quarter of the target, so it would be missing here if the
        // picture were upside down.
        Assert.Equal((Color32)Color.Red, Pixel(8, 8));
    }

    [Fact]
    public void A_screenshot_of_a_resting_picture_is_that_picture()
    {
        Box(OpenWindow(), Color.Red, 0, 0, 64, 8);
        Step(3);
        string file = Path.Combine(TempFolder, "shot.png");
        Screen.SaveNextFrame(file);
        Step();

        Texture shot = Texture.Decode(File.ReadAllBytes(file))!;
        // Row 0 is the bottom one, where the red bar lies.
        Assert.Equal((Color.Red, Color.Black), (shot.GetPixel(0, 0), shot.GetPixel(0, 63)));
    }

    [Fact]
    public void A_target_takes_over_the_resting_picture_of_the_window_as_far_as_that_reaches()
    {
        Box(OpenWindow(), Color.Red, 0, 0, 64, 8);
        Step(3);
        RenderTarget.Active = new RenderTarget(128, 32, mipmaps: true);
        RenderTarget.Active.CopyWindow();

        var read = new Texture(128, 32);
        read.ReadPixels(new Rect(0, 0, 128, 32));
        // Window and target share 64 x 32 pixels. (63, 7) is the bar's last pixel, (63, 8) is
        // empty window, and column 64 lies beyond the window and stays clear.
        Assert.Equal((Color.Red, Color.Black, Color.Clear), (read.GetPixel(63, 7), read.GetPixel(63, 8), read.GetPixel(64, 7)));
    }

    [Fact]
    public void Without_a_window_hooks_run_and_nothing_is_read()
    {
        Camera camera = Make<Camera>();
        Watcher watcher = camera.Owner.Add<Watcher>();
        camera.RenderNow();
        Step();
        Texture texture = Painted(2, (_, _) => Color.Red);
        texture.ReadPixels(new Rect(0, 0, 2, 2));

        // RenderNow and the step each run the pair of hooks once, and the texture keeps its red.
        Assert.Equal(("()()", Color.Red), (watcher.Calls, texture.GetPixel(0, 0)));
    }

    private static Canvas CanvasOf(Camera camera)
    {
        Canvas canvas = Make<Canvas>();
        (canvas.Mode, canvas.Camera) = (CanvasMode.Camera, camera);
        return canvas;
    }

    private sealed class Watcher : Component
    {
        /// <summary>
        /// Collects the calls in order, so a missing or swapped hook shows in the text.
        /// </summary>
        public string Calls = "";

        public override void BeforeCamera() => Calls += "(";

        public override void AfterCamera() => Calls += ")";
    }
}
