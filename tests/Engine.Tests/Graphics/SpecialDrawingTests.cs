/*
 * Covers drawing paths with rules of their own: shader replacement, lines, camera targets,
 * compressed textures, skeletons, preloading and fades, and also when an animator restarts. Most
 * drawing tests set up a scene through Look or a plain window and then read single pixels or whole
 * columns. The expected numbers depend on the scale of that view, so a change of the default
 * window or camera size would upset them together.
 */
using System.Numerics;
using Engine.Animation;
using Engine.Graphics;
using Engine.Scene;
using Engine.Skeletons;
using Engine.UI;

namespace Engine.Tests;

public sealed class SpecialDrawingTests : DrawingTest
{
    private static readonly Color32 Red = Color.Red, Green = Color.Green, Black = Color.Black;

    [Fact]
    public void A_replacement_draws_what_shares_its_tag_and_reads_a_global_texture()
    {
        Camera camera = Look();
        SpriteDrawer tagged = Square(-2), plain = Square(2);
        tagged.SharedMaterial = new Material(Tagged("Solid", "finish(vec4(1.0));"));
        // Both tagged shaders carry Kind Opaque, so the left square is drawn with the replacement,
        // which samples the green global texture. The right square has the default material
        // without that tag and is left out, hence black.
        camera.SetReplacement(Tagged("Replacing", "finish(texture(_Shared, uv));"), "Kind");
        Shader.SetGlobalTexture("_Shared", Painted(2, (_, _) => Color.Green));
        Assert.Equal([Green, Black], [Pixel(19, 32), Pixel(45, 32)]);

        // Without a replacement the objects return to their own materials: solid white on the
        // left, the sprite's colour on the right.
        camera.SetReplacement(null, "");
        plain.Color = Color.Red;
        Assert.Equal([Color32.White, Red], [Pixel(19, 32), Pixel(45, 32)]);

        static Shader Tagged(string name, string body) => Shader.Register(
            $"@shader \"{name}\"\n@property _Shared texture\n@tag Kind Opaque\n@include ui\n@fragment\nvoid main() {{ {body} }}", name)!;
    }

    [Fact]
    public void A_line_of_half_a_pixel_is_faint_and_has_no_gaps()
    {
        Look();
        LineDrawer line = Make<LineDrawer>();
        line.Points = [new(-4, -1, 0), new(4, 1.3f, 0)];
        // A width of 0.08 is 0.08 * 6.4 = 0.51 pixels. The slope stretches it to about 0.53 per
        // column, so the brightness of each column must sum to nearly that; a gap would fall below
        // 0.4.
        line.StartWidth = line.EndWidth = 0.08f;
        Step();

        Texture picture = Picture.Capture()!;
        Assert.All(Enumerable.Range(10, 44), x => Assert.InRange(picture.GetPixels(x, 0, 1, 64).Sum(pixel => pixel.R / 255f), 0.4f, 0.7f));
    }

    [Fact]
    public void A_line_that_turns_back_in_depth_keeps_its_width()
    {
        Look();
        LineDrawer line = Make<LineDrawer>();
        // Seen from the front the line runs right and then back over itself, differing only in
        // depth. Row 34 lies off the middle, and column 50 just before the turn at 32 + 3 * 6.4 =
        // 51.2, so a line pinched at the turn would miss it.
        line.Points = [new(-3, 0, 0), new(3, 0, 1), new(-3, 0, 2)];
        Assert.Equal([Color32.White, Color32.White], [Pixel(32, 34), Pixel(50, 34)]);
    }

    [Theory]
    [InlineData(0.4f)]
    [InlineData(1.2f)]
    [InlineData(2.4f)]
    public void A_translucent_line_does_not_cover_itself_in_a_bend(float radius)
    {
        Look();
        LineDrawer line = Make<LineDrawer>();
        // Gives 17 points of a quarter circle, from (0, radius) to (radius, 0), which join the two
        // straight ends. Half the line's width is 1, so at radius 0.4 the inner edge folds over
        // itself, while 1.2 and 2.4 leave it room.
        var bend = Enumerable.Range(0, 17).Select(i => MathF.SinCos(i * MathF.PI / 32));
        line.Points = [new(-4.5f, radius, 0), .. bend.Select(turn => new Vector3(turn.Sin, turn.Cos, 0) * radius), new(radius, -4.5f, 0)];
        (line.StartWidth, line.EndWidth, line.Color) = (2, 2, Color.White.WithAlpha(0.5f));
        Step();
        // White at alpha 0.5 over black gives about 128, and a spot covered twice about 191.
        // Anything above 129 therefore counts as an overlap, and two pixels are allowed.
        Assert.InRange(Picture.Capture()!.GetPixels().Count(pixel => pixel.R > 129), 0, 2);
    }

    [Fact]
    public void An_opaque_line_has_no_gaps_where_its_points_are_rounded()
    {
        Look();
        LineDrawer line = Make<LineDrawer>();
        // Rounding the height to tenths turns a gentle slope into flat and 45 degree pieces: i = 1
        // gives 0, i = 2 gives 0.1, i = 3 and 4 stay there. Each change of direction is a joint
        // that could open a gap.
        line.Points = [.. Enumerable.Range(-45, 91).Select(i => new Vector3(i * 0.1f, MathF.Round(i * 0.3f) * 0.1f, 0))];
        line.StartWidth = line.EndWidth = 2;
        Step();
        Texture picture = Picture.Capture()!;
        // A width of 2 is 12.8 pixels, so each column away from the ends should hold 12 to 14
        // fully lit ones.
        Assert.All(Enumerable.Range(8, 48), x => Assert.InRange(picture.GetPixels(x, 0, 1, 64).Count(pixel => pixel.R > 250), 12, 14));
    }

    [Fact]
    public void Each_copy_of_a_camera_makes_its_authored_target()
    {
        // Active is set to false before the camera is added, and the copies wake only after both
        // exist. Each must then make a target from TargetSize, and a copy of a running camera must
        // not share the one already made.
        var template = new SceneObject { Active = false }.Add<Camera>();
        template.TargetSize = new Vector2(80, 40);
        SceneObject[] copies = [EngineObject.Copy(template.Owner), EngineObject.Copy(template.Owner)];
        Array.ForEach(copies, copy => copy.Active = true);

        Assert.Equal(new Vector2(80, 40), copies[0].Get<Camera>()!.PixelSize);
        Assert.NotSame(copies[0].Get<Camera>()!.Target, copies[1].Get<Camera>()!.Target);
        Assert.NotSame(copies[0].Get<Camera>()!.Target, EngineObject.Copy(copies[0]).Get<Camera>()!.Target);
    }

    [Fact]
    public void A_copied_camera_keeps_the_target_that_code_gave_it()
    {
        Camera camera = Make<Camera>();
        // A target assigned by code, unlike one made from TargetSize, is shared by the copy.
        camera.Target = new RenderTarget(8, 8);

        Assert.Same(camera.Target, EngineObject.Copy(camera.Owner).Get<Camera>()!.Target);
    }

    [Fact]
    public void The_driver_draws_ASTC_blocks()
    {
        RawImage image = Put<RawImage>(OpenWindow(), 0, 0, 64, 64);
        // Must come before the texture is made: a driver without the format skips the test instead
        // of failing it.
        Assert.SkipUnless(Texture.Supports(TextureFormat.Astc8x8), "This driver does not know ASTC.");
        image.Texture = new Texture(8, 8, TextureFormat.Astc8x8);
        // An ASTC block always takes 16 bytes, so these fill the whole 8 by 8 texture with one
        // block.
        image.Texture.LoadRaw([0xFC, 0xFD, 255, 255, 255, 255, 255, 255, 0, 0, 255, 255, 0, 0, 255, 255]);
        image.Texture.Apply();

        Assert.Equal(Green, Pixel());
    }

    [Fact]
    public void A_skeleton_in_the_world_rests_at_time_scale_zero_and_a_cleared_slot_stays_empty()
    {
        Look();
        var drawer = Make<SkeletonDrawer>();
        drawer.Data = new SkeletonData
        {
            Picture = Painted(2, (_, _) => Color.Red),
            Slots = [new() { Name = "hat", Attachment = "cap" }],
            Skins = [new() { Attachments = [new() { Slot = "hat", Name = "cap", Region = new(0, 0, 2, 2), Area = new(-1, -1, 2, 2) }] }],
            Animations = [new() { Name = "idle", Length = 1 }],
        };
        drawer.Initialize(overwrite: false);
        drawer.Player!.Set(0, "idle", loop: true);
        drawer.TimeScale = 0;
        // At time scale 0 the skeleton must still be drawn once, but then cause no further picture
        // in the five steps counted below.
        Assert.Equal(Red, Pixel());
        Step();
        long drawn = Picture.TimesDrawn;
        Step(5);
        Assert.Equal(drawn, Picture.TimesDrawn);

        drawer.TimeScale = 1;
        // An unknown slot name must pass without an error. After the real slot is cleared the
        // looping animation runs on, and it must not bring the attachment back.
        drawer.ClearSlot("no such slot");
        drawer.ClearSlot("hat");
        Step(5);
        Assert.Equal(Black, Pixel());
    }

    [Fact]
    public void A_preloaded_picture_is_sent_before_anything_draws_it()
    {
        RawImage image = Put<RawImage>(OpenWindow(), 0, 0, 64, 64);
        // Inactive, so no drawing can have sent the texture; only Preload can explain a Gpu object
        // and an empty Unsent.
        image.Owner.Active = false;
        image.Texture = Painted(2, (_, _) => Color.Green);
        Picture.Preload(image.Owner);
        Assert.True(image.Texture is { Gpu: not null, Unsent.IsEmpty: true });

        image.Owner.Active = true;
        Assert.Equal(Green, Pixel());
    }

    [Fact]
    public void What_has_no_size_is_not_walked_and_comes_back_as_it_has_become()
    {
        Image image = Box(OpenWindow(), Color.Red);
        image.Transform.LocalScale = Vector3.Zero;
        Assert.Equal(Black, Pixel());
        Assert.Equal(0, DrawOrder.Items.Length);

        // The colour changes while the image is left out of the walk. Coming back red would mean
        // that the change was lost or old vertices were reused.
        image.Color = Color.Green;
        Step();
        image.Transform.LocalScale = Vector3.One;
        Assert.Equal(Green, Pixel());
    }

    [Fact]
    public void A_fade_whose_routine_is_ended_does_not_stay_half_way()
    {
        Image image = Box(OpenWindow(), Color.Red);
        image.FadeAlpha(0, 1);
        // Stops halfway through a fade of one second. Ending the routine must leave the final
        // alpha of 0, not a half red image.
        Pass(0.5);
        image.Owner.EndRoutines();

        Assert.Equal(Black, Pixel());
    }

    [Fact]
    public void An_animator_starts_afresh_with_each_activation_and_at_no_other_time()
    {
        var animator = Make<Animator>();
        animator.Plan = new AnimatorPlan { States = [new() { Name = "rest" }, new() { Name = "run" }] };
        // The state is set before the component is disabled and its object switched off and on.
        // The activation must still send it back to the first state, although the component is
        // enabled only afterwards.
        animator.Play("run");
        animator.IsEnabled = false;
        animator.Owner.Active = false;
        animator.Owner.Active = true;
        animator.IsEnabled = true;
        Assert.Equal("rest", animator.CurrentState().Name);

        // A parent's hook runs before the animator's own.
        var parent = Make<Starter>();
        animator.Transform.SetParent(parent.Transform);
        parent.Owner.Active = false;
        // Starter plays "run" during this activation, before the animator's own hook, which must
        // not reset the state to "rest". RepeatEnabled is no new activation, so it must keep "run"
        // too.
        parent.Owner.Active = true;
        animator.Owner.RepeatEnabled();
        Assert.Equal("run", animator.CurrentState().Name);
    }

    /// <summary>
    /// Gives a view along +z onto objects at z = 0, at 6.4 pixels to a unit in a window 64 wide. A
    /// square at x = -2 lies around 32 - 12.8 = 19.2, hence pixel 19 in the tests.
    /// </summary>
    private static Camera Look()
    {
        OpenWindow();
        var camera = Make<Camera>();
        camera.Orthographic = true;
        camera.Transform.Position = -Vector3.UnitZ;
        return camera;
    }

    private static SpriteDrawer Square(float x)
    {
        var drawer = Make<SpriteDrawer>();
        drawer.Sprite = new Sprite(Painted(100, (_, _) => Color.White));
        drawer.Transform.Position = Vector3.UnitX * x;
        return drawer;
    }

    private sealed class Starter : Component
    {
        /// <summary>
        /// Finds nothing when the component is first made, since the animator becomes a child only
        /// later; hence the null check.
        /// </summary>
        public override void Enabled() => this.GetBelow<Animator>()?.Play("run");
    }
}
