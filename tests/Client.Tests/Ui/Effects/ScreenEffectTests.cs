/*
 * Checks effects that are drawn or moved on screen: the blurred background, the depth texture,
 * highlights, slanted and dashed images, dents, drawn lines and timed objects. The tests set up a
 * component, let frames or seconds pass, and compare pixels, vertices, sizes or states. The blur
 * tests build their manager with NewBlurManager and read rows of pixels back from its 800 by 600
 * target. Screen size and some switches are static, so a test sets those it depends on.
 */
using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Particles;
using Engine.Platform;
using Engine.Scene;
using Engine.UI;

namespace Client.Tests;

public sealed class ScreenEffectTests : WidgetTest
{
    [Fact]
    public void Requests_of_one_frame_share_one_blurred_picture_that_keeps_its_brightness_at_any_size()
    {
        Window.Open("Test", 100, 100, offscreen: true);
        BgBlurManager manager = NewBlurManager();
        foreach (int width in (int[])[100, 200])
        {
            Screen.SetSize(width, 100, fullScreen: false);
            // Covers the left half of the screen. The bar of the first round stays in the scene
            // but lies within the wider one of the second.
            Put<Image>(0, 0, width / 2, 100);
            List<object?> heard = [];
            // Both requests come before the single Step, which has to answer them in order and
            // with their own arguments.
            manager.DoRefreshAndHide(heard.Add, "first");
            manager.DoRefreshAndHide((a, b) => heard.AddRange(a, b), "second", "third");
            Step();

            Assert.Equal(["first", "second", "third"], heard);
            Assert.False(manager.Owner.Active);
            var row = new Texture(800, 1);
            RenderTarget.Active = manager.TargetRenderTexture;
            row.ReadPixels(new Rect(0, 300, 800, 1));
            // The bar's edge falls at 400 in the 800 wide target, for either screen width. 100 and
            // 700 lie far from it and must keep full white and black; 410 lies just beyond it,
            // where the blur gives something between.
            Assert.Equal(1, row.GetPixel(100, 0).R, 0.01);
            Assert.InRange(row.GetPixel(410, 0).R, 0.05, 0.45);
            Assert.Equal(0, row.GetPixel(700, 0).R, 0.01);
        }
    }

    [Fact]
    public void Fine_strokes_blur_into_an_even_tone()
    {
        Window.Open("Test", 640, 60, offscreen: true);
        BgBlurManager manager = NewBlurManager();
        for (int x = 0; x < 640; x += 5)
            Put<Image>(x, 0, 2, 60);
        manager.DoRefreshAndHide(null);
        Step();

        var row = new Texture(400, 1);
        RenderTarget.Active = manager.TargetRenderTexture;
        row.ReadPixels(new Rect(200, 300, 400, 1));
        // Strokes 2 wide at every fifth pixel cover 2/5 of the area, so an even blur comes to
        // about 0.4. The row takes the middle 400 pixels and leaves out both ends.
        Assert.All(row.GetPixels(), pixel => Assert.InRange(pixel.R / 255f, 0.35f, 0.45f));
    }

    [Fact]
    public void Without_a_radius_fine_strokes_stay_sharp()
    {
        // The window is as wide as the target, so one screen pixel falls on one target pixel.
        Window.Open("Test", 800, 60, offscreen: true);
        BgBlurManager manager = NewBlurManager();
        manager.GetTargetRawImage().Get<GaussFuzzyTexture>()!.SetRidius = 0;
        Put<Image>(400, 0, 4, 60);
        manager.DoRefreshAndHide(null);
        Step();

        var row = new Texture(8, 1);
        RenderTarget.Active = manager.TargetRenderTexture;
        // Starts two pixels before the stroke at 400, which gives two dark, four white and two
        // dark pixels.
        row.ReadPixels(new Rect(398, 300, 8, 1));
        Assert.Equal([0, 0, 255, 255, 255, 255, 0, 0], row.GetPixels().Select(pixel => (int)pixel.R));
    }

    [Fact]
    public void The_depth_picture_comes_with_the_games_start_and_goes_during_a_film()
    {
        Screen.SetSize(2400, 1080, fullScreen: false);
        var settings = Make<Camera>().Owner.Add<DepthCameraSettings>();
        EventCenter.Invoke(EventNames.GameStart);
        Texture depth = Shader.GetGlobalTexture("_CustomDepthTexture")!;
        // The height is limited to 1024 and the width follows: 2400 * 1024 / 1080 = 2275.6, cut to
        // 2275. The 400 by 800 screen further down is below the limit and keeps its size.
        Assert.Equal((2275, 1024), (depth.Width, depth.Height));

        DepthCameraSettings.DisableRenderForMovie = true;
        Step(2);
        Assert.Null(Shader.GetGlobalTexture("_CustomDepthTexture"));
        // The switch is static and would reach other tests if it stayed on. RenderEnable then has
        // to bring the same texture back at once, without a frame.
        DepthCameraSettings.DisableRenderForMovie = false;
        settings.RenderEnable(true);
        Assert.Same(depth, Shader.GetGlobalTexture("_CustomDepthTexture"));

        Screen.SetSize(400, 800, fullScreen: false);
        Step();
        depth = Shader.GetGlobalTexture("_CustomDepthTexture")!;
        Assert.Equal((400, 800), (depth.Width, depth.Height));
    }

    [Fact]
    public void A_second_highlight_cancels_the_time_out_of_the_first()
    {
        var highlight = Make<Highlighting3D>();
        highlight.StartHighlight(3, 0.5f, 0.5f);
        Pass(2);
        // The first highlight would end one second from now. Five seconds later the mask must
        // still be there, so the time of 0 sets no end of its own.
        highlight.StartHighlight(0, 0.5f, 0.5f);
        Pass(5);
        Assert.Equal(0.5f, highlight.GetMaskAlpha());

        int calls = 0;
        highlight.StopHighlightAndWait(() => calls++);
        Pass(1);
        Assert.Equal((0, 1), (highlight.GetMaskAlpha(), calls));
    }

    /// <summary>
    /// The numbers are the x of vertices 0, 1, 2 and 4, and 0 0 100 100 without a slant. At 45
    /// degrees a corner moves by the height, 100. A slanted top moves vertices 1 and 2, giving 0
    /// 100 200 100; a single corner moves only 1, and symmetry moves 2 the other way, giving 0 100
    /// 0 100.
    /// </summary>
    [Theory]
    [InlineData(true, false, false, "0 100 200 100")]
    [InlineData(false, false, false, "100 0 100 200")]
    [InlineData(true, false, true, "0 100 0 100")]
    [InlineData(false, false, true, "-100 0 100 200")]
    [InlineData(true, true, false, "0 100 100 100")]
    [InlineData(false, true, false, "0 0 100 200")]
    public void A_slant_moves_the_corners_that_it_names_in_both_triangles(bool top, bool single, bool symmetry, string corners)
    {
        var tilt = Put<Image>().Owner.Add<UITiltImage>();
        (tilt._Top, tilt._SingleCorner, tilt._Symmetry) = (top, single, symmetry);
        tilt._TiltAngle = MathF.PI / 4;
        Step();

        int[] x = [.. tilt.Graphic!.Paint.Vertices.ToArray().Select(vertex => (int)MathF.Round(vertex.Position.X + 50))];
        Assert.Equal(corners, $"{x[0]} {x[1]} {x[2]} {x[4]}");
        // The two triangles share a diagonal. Its ends occur in both, as 0 and 5 and as 2 and 3,
        // and would tear apart if only one of each pair moved.
        Assert.Equal((x[0], x[2]), (x[5], x[3]));
    }

    /// <summary>
    /// 96 is six dashes of 16, and 120 is three of 40.
    /// </summary>
    [Theory]
    [InlineData(16, 96)]
    [InlineData(40, 120)]
    public void A_dashed_line_is_a_whole_number_of_dashes_long(int dash, float length)
    {
        Image line = Put<Image>(parent: Put<Image>());
        line.Sprite = new Sprite(new Texture(dash, 2));
        line.RectTransform.AnchorMax = Vector2.One;
        line.RectTransform.SizeDelta = new Vector2(-10, 0);
        line.Owner.Add<DashLineFixedWidth>();
        Step();

        Assert.Equal(length, line.RectTransform.Rect.Width);
    }

    [Fact]
    public void A_dent_follows_its_image_wherever_the_crushed_one_lies_and_effects_at_rest_allocate_nothing()
    {
        UICrushImage crushed = Put<UICrushImage>(300, 200);
        crushed.Sprite = new Sprite(new Texture(4, 4));
        crushed.Owner.Add<UICrushImageAssistant>()._forceAssistImages = [Put<Image>(60, 50, 20, 20, crushed), null];
        // A negative r on an image without a sprite, which has to get through the frames below
        // without failing or allocating.
        Put<UICrushImage>().Owner.Add<UICrushImageAssistant>()._forces = [new() { r = -3 }];
        Type[] others =
        [
            typeof(UIPolarImage), typeof(UIFakeMaskImage), typeof(CommonGlowAnimator), typeof(UIDissolveEffectAssistant), typeof(HeadImage),
            typeof(CustomAdditiveMaskParamHelper), typeof(UISimpleUvAnimation), typeof(UITextSoftGlow), typeof(ShaderForUI),
        ];
        Array.ForEach(others, type => Put<Image>().Owner.Add(type));

        // Enough frames for the runtime to have compiled their loops for good, which allocates.
        Step(40);
        // Nothing of the place 300, 200 appears here, so the dent is measured relative to the
        // crushed image. The null entry adds nothing but zeros.
        Assert.Equal([1, 20, 10, 10, 20, 0, 0, 0, 0, 0], crushed.RenderMaterial.GetFloats("_Forces").ToArray());

        long before = GC.GetAllocatedBytesForCurrentThread();
        Step(30);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void A_line_that_is_armed_under_a_held_pointer_waits_for_the_next_press()
    {
        Transform root = Make<Camera>(Make<RectTransform>(), "UI Camera").Transform.Parent!;
        var mask = Make<LineMask>(Make<RectTransform>(root));
        mask.obs = Make<LineDrawer>().Owner;
        Mouse("down");
        // Armed while the pointer is already down: the move that follows may not draw, since its
        // press came too early.
        mask.isok = true;
        Mouse("move", 60);
        Assert.Equal(0, mask.Transform.ChildCount);
        Mouse("up");

        // Arms the mask again before the press, so the test does not depend on whether the release
        // above cleared isok.
        mask.isok = true;
        Mouse("down");
        Mouse("move", 70);
        Assert.Equal(2, mask.GetBelow<LineDrawer>()!.Points.Length);
        Mouse("up");
        Assert.Equal(0, mask.Transform.ChildCount);
    }

    [Fact]
    public void A_suspended_object_sweeps_evenly_and_a_timer_begins_anew_with_each_showing()
    {
        var suspend = new SceneObject { Active = false }.Add<Suspend>();
        suspend.suspendType = Suspend.SuspendType.UNIFORM;
        suspend.period = 2;
        suspend.range = Vector3.UnitY;
        suspend.Owner.Active = true;
        var timer = Make<AutoDisableObject>();
        // Seconds add up to 1, 3 and 4: the height goes from 0 to 1, takes one period of 2 seconds
        // down to -1 and is back at 0 a second later.
        foreach ((int seconds, int height) in new[] { (1, 1), (2, -1), (1, 0) })
        {
            Pass(seconds);
            Assert.Equal(height, suspend.Transform.Position.Y, 0.03);
        }

        timer.IsEnabled = false;
        timer.IsEnabled = true;
        // The timer had already run for four seconds. Had it gone on from there, one second would
        // be left instead of five.
        Assert.Equal(5, SecondsUntil(() => !timer.Owner.Active), 0.05);
    }

    [Fact]
    public void A_burst_that_its_callback_plays_again_stays_until_that_is_over_too()
    {
        var effect = new SceneObject { Active = false };
        var sparks = effect.Add<ParticleSystem>();
        sparks.Loops = false;
        sparks.Duration = 0.2f;
        int ends = 0;
        effect.Add<AutoDeactiveParticle>().CallBack = _ =>
        {
            if (++ends == 1)
                sparks.Play();
        };
        effect.Active = true;

        StepUntil(() => !effect.Active);
        Assert.Equal(2, ends);
    }

    private static BgBlurManager NewBlurManager()
    {
        // Inactive while it is put together, so that the manager starts with its camera, image and
        // material in place.
        var manager = new SceneObject { Active = false }.Add<BgBlurManager>();
        manager._camera = Make<Camera>(manager.Transform);
        manager._camera.IsEnabled = false;
        var canvas = Make<Canvas>(manager.Transform);
        canvas.Mode = CanvasMode.Camera;
        canvas.Camera = manager._camera;
        manager._targetImage = Put<RawImage>(canvas.Transform, 0, 0, 800, 600);
        manager._targetImage.Material = UiShaders.NewMaterial(UiShaders.GaussianBlur);
        manager._targetImage.Owner.Add<GaussFuzzyTexture>();
        manager.Owner.Active = true;
        return manager;
    }
}
