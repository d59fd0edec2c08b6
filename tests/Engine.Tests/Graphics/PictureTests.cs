/*
 * Builds small scenes with the helpers of the base class, runs one frame and holds the captured
 * picture against one stored under a name. Many cases share one picture, so a wrong pixel in a
 * single cell fails the whole test, and moving a box means storing the picture anew. The last test
 * opens no window: it checks the comparison itself, on which the other tests rest.
 */
using System.Numerics;
using Engine.Graphics;
using Engine.Scene;
using Engine.UI;
using Velquin.Testing;

namespace Engine.Tests;

public sealed class PictureTests : DrawingTest
{
    private static readonly Color Night = Color.FromRgb(0x101C30), Gold = Color.FromRgb(0xF5B44A), Jade = Color.FromRgb(0x2F9680);

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(16)]
    public void Images_of_all_types_look_the_same_however_they_are_batched(int textureUnits)
    {
        Transform canvas = OpenWindow(480, 330);
        // The three cases are held against the same stored picture, so breaking the scene into
        // more batches, as fewer texture units demand, must leave the result alike.
        DrawList.Shared.Batches.Units = textureUnits;
        Box(canvas, Night, 0, 0, 480, 330);
        Cell(0, 0, _ => { });
        Cell(1, 0, image => image.KeepAspect = true);
        Cell(2, 0, image => image.Type = ImageType.Sliced);
        Cell(3, 0, image => (image.Type, image.FillCenter) = (ImageType.Sliced, false));
        Cell(4, 0, image => (image.Type, image.RectTransform.SizeDelta) = (ImageType.Sliced, new Vector2(50, 10)));
        Cell(5, 0, image => image.Type = ImageType.Tiled);
        Cell(6, 0, image => (image.Type, image.Sprite) = (ImageType.Tiled, new Sprite(Frame.Texture)));
        // The packed part is 24 by 24 and the padding adds 24 on one side of each axis, which
        // makes up the 48 by 48 of the full rect. The picture should thus fill a quarter of the
        // cell.
        Cell(7, 0, image => image.Sprite = new Sprite(Frame.Texture, new Rect(0, 0, 48, 48), default)
        {
            PackedRect = new Rect(0, 0, 24, 24),
            Padding = new Vector4(24, 0, 0, 24),
        });
        foreach (FillMethod method in Enum.GetValues<FillMethod>())
        {
            // Methods below Radial90 get origins 0 and 1, the others origins 0 to 3 in both
            // directions: column 5 is origin 5 % 4 = 1 with FillClockwise false. Rows of two
            // columns end at x = 115, which leaves room for the raw image from x = 130.
            for (int column = 0; column < (method < FillMethod.Radial90 ? 2 : 8); column++)
            {
                Image image = Cell(column, 1 + (int)method, image => image.Type = ImageType.Filled);
                (image.FillMethod, image.FillOrigin, image.FillClockwise, image.FillAmount) = (method, column % 4, column < 4, 0.7f);
            }
        }
        // A UvRect of 2 by 2 reads past the edge of the texture, so the wrap mode decides what
        // appears: with Mirror the second copy on each axis is flipped.
        RawImage raw = Put<RawImage>(canvas, 130, 175, 100, 95);
        (raw.Texture, raw.UvRect) = (Frame.Texture, new Rect(0, 0, 2, 2));
        raw.Texture.Wrap = TextureWrap.Mirror;
        Box(canvas, Gold, 250, 185, 70, 70, Disc).Owner.Add<ShadowEffect>().Distance = new Vector2(6, -6);
        OutlineEffect outline = Box(canvas, Jade, 340, 185, 70, 70, Disc).Owner.Add<OutlineEffect>();
        (outline.Color, outline.Distance) = (Color.White, new Vector2(3));

        Step();
        StoredPicture.AssertMatches("images", Picture.Capture());

        // Cells of 50 by 44 lie on a grid of 60 by 54; row 1 starts at 280 - 54 = 226. The setUp
        // action runs after Box, so a case can override the size and the sprite given here.
        Image Cell(int column, int row, Action<Image> setUp)
        {
            Image image = Box(canvas, Color.White, 5 + column * 60, 280 - row * 54, 50, 44, Frame);
            setUp(image);
            return image;
        }
    }

    [Fact]
    public void Masks_and_groups_shape_what_lies_below_them()
    {
        Transform canvas = OpenWindow(400, 100);
        Box(canvas, Night, 0, 0, 400, 100);

        Transform outer = Box(canvas, Color.Grey, 10, 10, 80, 80, Disc).Owner.Add<StencilMask>().Transform;
        Box(outer, Gold, -10, 50, 100, 20);
        // The inner disc reaches past the outer one, 30 + 64 = 94 against 80, so the Jade box
        // below may show only where both discs overlap. Hiding the graphic must not take away its
        // shape as a mask.
        StencilMask inner = Box(outer, Color.White, 30, -20, 64, 64, Disc).Owner.Add<StencilMask>();
        inner.ShowsGraphic = false;
        Box(inner.Transform, Jade, -50, -50, 200, 200);
        // Comes after the inner mask as its sibling, so only the outer disc may cut it. A stencil
        // level left behind by the inner mask would show here.
        Box(outer, Color.Red, -10, 20, 100, 6);
        Box(outer, Color.White, 4, -5, 4, 90).Maskable = false;

        Transform clip = Box(canvas, Color.Grey, 110, 20, 70, 60).Owner.Add<ClipMask>().Transform;
        Box(clip, Color.White, -20, 20, 60, 60, Frame).Transform.LocalEulerAngles = new Vector3(0, 0, 30);
        // Nested clips intersect: 45 to 105 by -15 to 30, within 70 by 60, leaves 45 to 70 by 0 to
        // 30 for this disc.
        Box(Put<ClipMask>(clip, 45, -15, 60, 45).Transform, Gold, -15, -10, 60, 60, Disc);
        Canvas escaping = Box(clip, Jade, 60, 45, 25, 25).Owner.Add<Canvas>();
        (escaping.OverrideSorting, escaping.SortingOrder) = (true, 1);

        CanvasGroup group = Box(canvas, Gold, 210, 20, 80, 60).Owner.Add<CanvasGroup>();
        group.Alpha = 0.5f;
        Box(group.Transform, Color.White, 5, 5, 30, 50).Owner.Add<CanvasGroup>().Alpha = 0.5f;
        Box(group.Transform, Color.White, 45, 5, 30, 50).Owner.Add<CanvasGroup>().IgnoresParents = true;

        // The discs overlap around (350, 45), where additive blending sums all three colours on
        // top of Night.
        foreach ((Color color, int x, int y) in new[] { (Color.Red, 310, 10), (Color.Green, 335, 10), (Color.Blue, 322, 35) })
            Box(canvas, color, x, y, 55, 55, Disc).Material = new Material(Shader.Find("UI/Additive"));

        Step();
        StoredPicture.AssertMatches("masks", Picture.Capture());
    }

    [Fact]
    public void Renderers_and_canvases_share_the_view_of_a_camera()
    {
        Transform overlay = OpenWindow(320, 160);
        Camera camera = Make<Camera>();
        (camera.Background, camera.Transform.Position) = (Night, new Vector3(0, 0, -4));

        SpriteDrawer sprite = Make<SpriteDrawer>();
        (sprite.Sprite, sprite.Transform.LocalScale, sprite.Transform.Position) = (Frame, new Vector3(8), new Vector3(-3, 0, 0));
        sprite.Transform.LocalEulerAngles = new Vector3(0, -50, 0);

        string text = "@shader Solid\n@state depth on, cull back\n@include ui\n@fragment\nvoid main() { finish(tint); }";
        Shader solid = Shader.Register(text, "solid.shader")!;
        // Gold and Jade cross at x = 0: Gold has z = -0.5 at its left end and Jade at its right.
        // Seen from z = -4 each is nearer on one side, so no drawing order gives the right picture
        // without the depth test.
        Triangle(Gold, new(-1.5f, -1, -0.5f), new(-1.5f, 1, -0.5f), new(1.5f, 0, 0.5f));
        Triangle(Jade, new(1.5f, 1, -0.5f), new(1.5f, -1, -0.5f), new(-1.5f, 0, 0.5f));
        // Wound the opposite way to the other two and nearer than both, so it would cover them if
        // back faces were not culled.
        Triangle(Color.Red, new(-2, -2, -1), new(2, -2, -1), new(0, 2, -1));

        LineDrawer line = Make<LineDrawer>();
        line.Points = [new(2.2f, -1.5f, 0), new(2.6f, 1.2f, 0), new(3.4f, -0.5f, 0), new(4.2f, 1, 0)];
        (line.StartWidth, line.EndWidth, line.SortingOrder) = (0.4f, 0.05f, 1);

        Canvas canvas = Make<Canvas>();
        (canvas.Mode, canvas.Camera, canvas.ScaleFactor) = (CanvasMode.Camera, camera, 2);
        Box(canvas.Transform, Color.Blue, 100, 20, 55, 10);
        Box(overlay, Color.White, 280, 30, 24, 24, Frame);

        Step();
        StoredPicture.AssertMatches("world", Picture.Capture());

        void Triangle(Color color, params Vector3[] corners)
        {
            MeshDrawer drawer = Make<MeshDrawer>();
            drawer.Mesh = new Mesh { Positions = corners, Colors = [color, color, color], Indices = [0, 1, 2] };
            drawer.SharedMaterial = new Material(solid);
        }
    }

    [Fact]
    public void Comparing_tolerates_rounding_but_not_a_misplaced_edge()
    {
        Texture stored = Painted(32, (x, _) => x < 16 ? Color.Grey : Color.Black);
        Assert.Null(StoredPicture.Compare(stored, Painted(32, (x, _) => x < 16 ? new Color(0.51f, 0.5f, 0.49f) : Color.Black)));
        // The edge moves by one column in a picture 32 high, hence 1 * 32 = 32 differing pixels; a
        // match gives null instead of a text.
        Assert.Equal("differs in 32 pixels", StoredPicture.Compare(stored, Painted(32, (x, _) => x < 17 ? Color.Grey : Color.Black)));
    }
}
