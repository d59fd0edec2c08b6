/*
 * Checks layout, mesh building, clipping, pointer hits and fades of canvases by reading
 * rectangles, counters and paint values, with no pixels involved. Screen.SetSize stands in for a
 * window where the size matters. Some tests read results right after a change, because the layout
 * has to follow without a frame; those about meshes, culling and fades step frames first, because
 * that work is done once a frame.
 */
using System.Numerics;
using Engine.Graphics;
using Engine.Platform;
using Engine.Scene;
using Engine.Time;
using Engine.UI;

namespace Engine.Tests;

/// <summary>All of this holds without a window.</summary>
public sealed class CanvasTests : DrawingTest
{
    [Theory]
    [InlineData(0, 4)]
    [InlineData(0.5f, 2)]
    [InlineData(1, 1)]
    public void A_root_canvas_follows_scaler_and_screen_at_once(float match, float scale)
    {
        Canvas canvas = Make<Canvas>(), nested = Make<Canvas>(canvas.Transform);
        CanvasScaler scaler = canvas.Owner.Add<CanvasScaler>();
        (scaler.ReferenceResolution, scaler.Match) = (new Vector2(100, 200), match);
        // The width asks for 400 / 100 = 4 and the height for 200 / 200 = 1. A match of 0.5 gives
        // 2, the geometric mean, and not 2.5.
        Screen.SetSize(400, 200);

        var rect = (RectTransform)canvas.Transform;
        Assert.Equal((scale, new Vector2(400, 200) / scale), (nested.ScaleFactor, rect.SizeDelta));
        // The size is divided by the scale, but the corners in the world still span the whole
        // screen.
        Assert.Equal((Vector3.Zero, new Vector3(400, 200, 0)), (rect.WorldCorners[0], rect.WorldCorners[2]));
    }

    [Theory]
    [InlineData(false, 200)]
    [InlineData(true, 300)]
    public void A_camera_canvas_follows_its_camera_at_once_and_zooms_only_when_asked(bool zooms, float cornerOnScreen)
    {
        Screen.SetSize(200, 200);
        Camera camera = Make<Camera>();
        (camera.Orthographic, camera.OrthographicSize) = (true, 8);
        Canvas canvas = Make<Canvas>();
        (canvas.Mode, canvas.Camera, canvas.ZoomsWithCamera) = (CanvasMode.Camera, camera, zooms);
        // Lets the canvas settle at size 8, which is the size that zooming is measured from.
        Step();

        camera.OrthographicSize = 4;
        camera.Transform.Position = new Vector3(3, 0, 0);
        camera.Transform.Position = new Vector3(7, 1, 0);

        // No step comes between the moves and this reading. Halving the camera's size doubles a
        // zooming canvas about the centre at 100, so its corner goes from 200 to 100 + 2 * 100 =
        // 300; the other canvas is refitted and stays at 200.
        Vector3 corner = camera.WorldToScreen(((RectTransform)canvas.Transform).WorldCorners[2]);
        Assert.True(Vector3.Distance(new Vector3(cornerOnScreen, cornerOnScreen, 100), corner) < 0.01f, $"{corner}");
    }

    [Fact]
    public void A_copy_that_gets_its_parent_late_lies_there_as_its_model_does()
    {
        Screen.SetSize(400, 200);
        Canvas screen = Make<Canvas>(), model = Put<Canvas>(screen.Transform, 10, 20, 30, 40);
        model.Transform.LocalScale = new Vector3(0.5f);
        Canvas copy = EngineObject.Copy(model), copyOfRoot = EngineObject.Copy(copy);
        Step();

        foreach (RectTransform late in new[] { copy, copyOfRoot }.Select(canvas => (RectTransform)canvas.Transform))
        {
            // Without a parent the copy is a root canvas and is stretched to the screen. The
            // model's own rectangle must survive that and return once the copy has a parent.
            Assert.Equal(new Vector2(400, 200), late.SizeDelta);
            late.SetParent(screen.Transform, keepWorld: false);
            Assert.Equal(((RectTransform)model.Transform).WorldCorners, late.WorldCorners);
        }
    }

    [Fact]
    public void A_mesh_is_built_once_a_frame_and_only_when_its_shape_has_changed()
    {
        Transform canvas = Make<Canvas>().Transform;
        Counting image = Make<Counting>(canvas);
        // A sibling, so that MoveLast below really changes the order.
        Make<Image>(canvas);
        (image.Color, image.RectTransform.SizeDelta) = (Color.Red, new Vector2(30));
        Step(2);
        // Two changes and two frames make one fill.
        Assert.Equal(1, image.Fills);

        image.Color = Color.Red;
        image.RectTransform.AnchoredPosition = Vector2.One;
        image.Transform.MoveLast();
        Step();
        // An equal colour, a new position and a new place among siblings leave the shape alone.
        Assert.Equal(1, image.Fills);

        canvas.Get<Canvas>()!.ScaleFactor = 2;
        Step();
        Assert.Equal(2, image.Fills);
    }

    [Fact]
    public void A_failing_graphic_is_logged_and_the_others_are_built()
    {
        Transform canvas = Make<Canvas>().Transform;
        Make<Counting>(canvas).Then = _ => throw new InvalidOperationException("no mesh");
        // The image's quad has only four vertices, so index 99 is out of range.
        Make<Counting>(canvas).Then = mesh => mesh.AddTriangle(0, 1, 99);
        Counting restless = Make<Counting>(canvas);
        // Marks itself as changed in the middle of its own fill, which must not keep the step from
        // ending.
        restless.Then = _ => restless.MarkVertices();
        Step();

        ExpectError("no mesh");
        ExpectError("names a vertex");
        Assert.Equal(4, restless.Paint.Vertices.Length);
    }

    [Fact]
    public void A_clip_mask_culls_what_leaves_it_and_lets_go_of_what_is_taken_out()
    {
        Transform canvas = Make<Canvas>().Transform;
        ClipMask mask = Put<ClipMask>(canvas, 0, 0, 100, 100);
        Image image = Box(mask.Transform, Color.White, 90, 0, 20, 20);
        List<bool> reports = [];
        image.CullStateChanged.Add(reports.Add);
        Step();
        // The image spans 90 to 110 and the mask ends at 100, so the pointer hits only the part
        // inside.
        Assert.Equal((true, false), (image.Covers(new Vector2(95, 5)), image.Covers(new Vector2(105, 5))));

        foreach (Action change in new Action[]
        {
            () => image.RectTransform.AnchoredPosition += new Vector2(20, 0),
            () => image.RectTransform.AnchoredPosition -= new Vector2(20, 0),
            () => ((RectTransform)mask.Transform).OffsetMax = new Vector2(50, 100),
            () => image.Transform.SetParent(canvas),
        })
        {
            change();
            Step();
        }
        // The image moves out to 110 and back to 90, then the mask shrinks to 50, then the image
        // leaves the mask. The first step reports nothing, as the image was partly visible from
        // the start.
        Assert.Equal([true, false, true, false], reports);
    }

    [Fact]
    public void Transparent_pixels_let_the_pointer_through()
    {
        Image disc = Box(Make<Canvas>().Transform, Color.White, sprite: Disc);
        disc.AlphaHitThreshold = 0.5f;
        // (32, 60) is about 28.5 from the disc's centre and opaque; (4, 60) is about 39.6 away,
        // beyond the radius of 31.5.
        Assert.Equal((true, false), (disc.Covers(new Vector2(32, 60)), disc.Covers(new Vector2(4, 60))));
    }

    [Fact]
    public void A_snapping_canvas_puts_edges_on_whole_pixels()
    {
        Screen.SetSize(101, 101);
        Canvas canvas = Make<Canvas>();
        (canvas.SnapsToPixels, canvas.ScaleFactor) = (true, 2);
        Image image = Box(canvas.Transform, Color.White, 1.1f, 2.4f, 10.2f, 10);

        // At scale 2 the edges lie at 2.2, 4.8 and 22.6 pixels and snap to 2, 5 and 23. The width
        // is therefore 21 / 2 = 10.5; rounding the width by itself would give 10.
        Vector3 corner = image.Transform.PointToWorld(image.AdjustedRect.Min.To3D());
        Assert.True(Vector3.Distance(new Vector3(2, 5, 0), corner) < 0.001f, $"{corner}");
        Assert.Equal(10.5f, image.AdjustedRect.Width, 0.001f);
    }

    [Fact]
    public void A_fade_can_ignore_the_time_scale_and_leaves_the_colour()
    {
        Image image = Make<Image>(Make<Canvas>().Transform);
        GameClock.Scale = 0;
        image.FadeAlpha(0, 1, realTime: true);
        Pass(0.5);
        Assert.Equal(0.5f, image.Paint.Alpha, 0.02f);
        Pass(0.5);
        // The fade works on the paint alone, and the image's colour keeps its alpha of 1.
        Assert.Equal((0, 1), (image.Paint.Alpha, image.Color.A));
    }

    private sealed class Counting : Image
    {
        public int Fills { get; private set; }

        public Action<MeshBuilder>? Then { get; set; }

        public override void FillMesh(MeshBuilder mesh)
        {
            Fills++;
            // The base fills first, so Then gets a mesh that already holds the image's quad.
            base.FillMesh(mesh);
            Then?.Invoke(mesh);
        }
    }
}
