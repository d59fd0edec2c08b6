/*
 * Changes a live scene and checks what reached the window, by pixels and vertices, and what it
 * cost, by the counters TimesDrawn and DrawCalls and by allocated bytes. A counting test first
 * steps until the picture rests, notes the counter, makes its change and steps several times more,
 * so that a needless redraw is counted as well. Pixel is often read straight after a change with
 * no Step between, so these tests rely on it to bring the picture up to date.
 */
using System.Numerics;
using Engine.Graphics;
using Engine.Platform;
using Engine.Scene;
using Engine.UI;
using SDL;

namespace Engine.Tests;

/// <summary>The picture is kept from frame to frame, so every kind of change must reach it, and nothing else may cost anything.</summary>
public sealed class RedrawTests : DrawingTest
{
    /// <summary>
    /// Maps a name to a change of the white top image and the colour then expected at (16, 16).
    /// Blue means that the top image no longer covers the blue box, black that both are gone, and
    /// another colour that the top was drawn anew. The fade leaves white at 0.2 over blue: red and
    /// green 0.2, blue 0.2 + 0.8 = 1. The clip gives black because the parent is 8 by 8 and the
    /// pixel lies outside it.
    /// </summary>
    private static readonly Dictionary<string, (Action<Image> Change, Color Seen)> Changes = new()
    {
        ["colour"] = (top => top.Color = Color.Green, Color.Green),
        ["place"] = (top => top.RectTransform.AnchoredPosition = new Vector2(500), Color.Blue),
        ["place of the parent"] = (top => top.Transform.Parent!.LocalPosition = new Vector3(500), Color.Black),
        ["size"] = (top => top.RectTransform.SizeDelta = new Vector2(4), Color.Blue),
        ["scale zero"] = (top => top.Transform.LocalScale = Vector3.Zero, Color.Blue),
        ["disabled"] = (top => top.IsEnabled = false, Color.Blue),
        ["inactive"] = (top => top.Owner.Active = false, Color.Blue),
        ["destroyed"] = (EngineObject.DestroyNow, Color.Blue),
        ["sibling order"] = (top => top.Transform.MoveFirst(), Color.Blue),
        ["sprite"] = (top => top.Sprite = new Sprite(Painted(2, (_, _) => Color.Red)), Color.Red),
        ["pixels"] = (top => top.MainTexture.CopyFrom(Painted(2, (_, _) => Color.Green)), Color.Green),
        ["texture destroyed"] = (top => EngineObject.DestroyNow(top.MainTexture), Color.Blue),
        ["material value"] = (top => top.Material!.Color = Color.Red, Color.Red),
        ["material without shader"] = (top => top.Material!.Shader = null, Color.Blue),
        ["material queue"] = (top => top.Material!.Queue = 2000, Color.Blue),
        ["fade"] = (top => top.FadeAlpha(0.2f, 0), new Color(0.2f, 0.2f, 1)),
        ["group"] = (top => top.Owner.Add<CanvasGroup>().Alpha = 0, Color.Blue),
        ["canvas disabled"] = (top => top.Canvas!.IsEnabled = false, Color.Black),
        ["own order"] = (top => (top.GetOrAdd<Canvas>().OverrideSorting, top.Canvas!.SortingOrder) = (true, int.MinValue), Color.Blue),
        ["clip"] = (top => top.Transform.Parent!.Owner.Add<ClipMask>(), Color.Black),
    };

    /// <summary>
    /// Hands the test just the names; the test looks up the delegate and the colour itself, so a
    /// new entry in Changes becomes a case without further work.
    /// </summary>
    public static TheoryData<string> ChangeNames => [.. Changes.Keys];

    [Theory]
    [MemberData(nameof(ChangeNames))]
    public void A_change_is_drawn_once_and_then_the_picture_rests(string change)
    {
        Transform holder = Put<CanvasGroup>(OpenWindow(), 0, 0, 8, 8).Transform;
        Box(holder, Color.Blue);
        Image top = Box(holder, Color.White, sprite: new Sprite(Painted(2, (_, _) => Color.White)));
        // A material of its own keeps the material cases from changing the blue box as well, whose
        // colour must stay visible below.
        top.Material = new Material(Shader.Default);
        Assert.Equal(Color32.White, Pixel(16, 16));
        Step(2);
        long before = Picture.TimesDrawn;

        Changes[change].Change(top);
        // Five steps for one change: the first may draw, and the four after it must not. The count
        // is checked before Pixel is called, so whatever that reading costs stays out of it.
        Step(5);

        Assert.Equal(before + 1, Picture.TimesDrawn);
        Assert.Equal((Color32)Changes[change].Seen, Pixel(16, 16));
    }

    [Fact]
    public void Anti_aliasing_softens_an_edge_within_a_pixel_and_follows_the_window()
    {
        // The edge at 32.45 covers 45 percent of pixel column 32 but not its centre at 32.5, so
        // one sample per pixel gives 0 and several give something between.
        Box(OpenWindow(), Color.White, width: 32.45f, height: 200);
        Assert.Equal(0, Pixel().R);

        Screen.AntiAliasing = 2;
        Assert.InRange(Pixel().R, 60, 200);
        Screen.SetSize(100, 100);
        // Row 90 exists only after the window has grown to 100, so a multisampled target that kept
        // its old size would fail here.
        Assert.InRange(Pixel(32, 90).R, 60, 200);
        Screen.AntiAliasing = 0;
        Assert.Equal(0, Pixel().R);
    }

    [Fact]
    public void A_text_lies_on_whole_pixels_only_while_its_canvas_is_on_the_screen()
    {
        Canvas canvas = OpenWindow().Get<Canvas>()!;
        UI.Text text = Put<UI.Text>(canvas.Transform, 10.3f, 0, 40, 20);
        (text.Font, text.Content) = (BlockFont.Font, "a");
        Step();
        // On the screen 10.3 is moved to the whole pixel 10. In the world the fraction is kept, so
        // the same first vertex lies 0.3 further right.
        float onScreen = DrawList.Shared.Vertices.Positions[0].Position.X;

        canvas.Mode = CanvasMode.World;
        Step();
        Assert.Equal(0.3, DrawList.Shared.Vertices.Positions[0].Position.X - onScreen, 0.01);
    }

    [Fact]
    public void A_drawn_object_still_moves_after_its_transform_was_replaced()
    {
        OpenWindow();
        Make<Camera>().Orthographic = true;
        SpriteDrawer drawer = Make<SpriteDrawer>();
        drawer.Sprite = new Sprite(Painted(100, (_, _) => Color.Red));
        // Starts far out of view, so the centre can turn red only if the move made after the
        // replacement reaches what is drawn.
        drawer.Transform.Position = new Vector3(500, 0, 10);
        Step();

        // Adding a RectTransform puts a new transform in place of the old one. The Step after it
        // lets the renderer settle before the move, and drawer.Transform must be read again to get
        // the new one.
        drawer.Owner.Add<RectTransform>();
        Step();
        drawer.Transform.Position = new Vector3(0, 0, 10);

        Assert.Equal((Color32)Color.Red, Pixel());
    }

    [Fact]
    public void Destroying_the_texture_of_an_empty_raw_image_leaves_the_plain_images_whole()
    {
        Transform canvas = OpenWindow();
        Box(canvas, Color.Red);
        Step();

        // The raw image was given no texture, so MainTexture yields what stands in for one.
        // Destroying that must not take away what the plain box, which has no sprite, is drawn
        // with.
        EngineObject.DestroyNow(Put<RawImage>(canvas, 0, 0, 1, 1).MainTexture);

        Assert.Equal((Color32)Color.Red, Pixel());
    }

    [Fact]
    public void A_shifted_leaf_follows_every_later_change_of_itself_and_its_parents()
    {
        Transform canvas = OpenWindow(), group = Make<RectTransform>(canvas).Transform, other = Make<RectTransform>(canvas).Transform;
        Transform[] all = [Box(group, Color.Red).Transform, Box(other, Color.Red).Transform, group, other];
        // The fixed seed repeats the same sequence in each run, so a failing round can be
        // reproduced.
        var random = new Random(1);
        for (int round = 0; round < 300; round++)
        {
            for (int changes = random.Next(4); changes > 0; changes--)
            {
                Transform target = all[random.Next(all.Length)];
                // Case 1 only reads the world position. Such a read may bring cached values up to
                // date between two changes, so the next change has to mark them again. Cases 2 and
                // 3 both move, which makes moves twice as frequent as scalings.
                _ = random.Next(4) switch
                {
                    0 => target.LocalScale = new Vector3(random.Next(1, 3)),
                    1 => target.Position,
                    _ => target.LocalPosition = new Vector3(random.Next(50), random.Next(50), 0),
                };
            }
            Step();

            // Not through the world matrix, whose reading would hide a mark that was missed.
            for (int box = 0; box < 2; box++)
            {
                // Starts from the lower corner of a box 64 wide around its centre and climbs to
                // the root, scaling before moving at each level. A leaf with scale 2 at (10, 20)
                // gives -64 + 10 = -54 and -64 + 20 = -44.
                var corner = new Vector3(-32, -32, 0);
                for (Transform? at = all[box]; at is not null; at = at.Parent)
                    corner = corner * at.LocalScale + at.LocalPosition;
                // A box has four vertices, so the second one begins at index 4. Exact equality
                // works because small whole numbers have no rounding in a float.
                Assert.Equal(corner, DrawList.Shared.Vertices.Positions[4 * box].Position);
            }
        }
    }

    [Fact]
    public void What_does_not_show_causes_no_picture()
    {
        Transform canvas = OpenWindow();
        Camera camera = Make<Camera>();
        Canvas viewed = Make<Canvas>();
        (viewed.Mode, viewed.Camera, camera.Transform.EulerAngles) = (CanvasMode.Camera, camera, new Vector3(10, 20, 30));
        // A visible box on the canvas of a tilted camera: its pose must come out the same in each
        // frame, or the picture would never rest.
        Box(viewed.Transform, Color.Red);
        Image hidden = Box(canvas, Color.Red);
        hidden.Owner.Add<CanvasGroup>().Alpha = 0;
        Step(2);
        long before = Picture.TimesDrawn;

        // Moves an image whose group has alpha 0, then adds an object without a drawing component;
        // neither alters a pixel, so the counter must stand still.
        hidden.RectTransform.AnchoredPosition += Vector2.One;
        _ = new SceneObject("Draws nothing");
        Step(5);

        Assert.Equal(before, Picture.TimesDrawn);
    }

    [Fact]
    public void The_picture_follows_the_window_through_resizing_and_reopening()
    {
        Transform canvas = OpenWindow();
        canvas.Owner.Add<CanvasScaler>().ReferenceResolution = new Vector2(64);
        Box(canvas, Color.Red, 32, 32, 32, 32, new Sprite(Painted(2, (_, _) => Color.White)));
        Assert.Equal((Color32)Color.Red, Pixel(40, 40));

        Screen.SetSize(128, 128);
        // The scaler keeps 64 units across the window. At 128 pixels the factor is 2 and the box
        // starts at 64; at 32 pixels it is 0.5 and the box starts at 16.
        Assert.Equal((Color.Black, Color.Red), ((Color)Pixel(63, 63), (Color)Pixel(127, 127)));

        Window.Current!.Dispose();
        // One frame runs with no window at all. The box uses a texture of its own, so that texture
        // too must appear in the window opened next.
        Step();
        Window.Open("Again", 32, 32, offscreen: true);
        Assert.Equal((Color.Black, Color.Red), ((Color)Pixel(15, 15), (Color)Pixel(16, 16)));
    }

    [Fact]
    public void A_minimised_window_is_not_drawn_and_an_uncovered_one_is()
    {
        Image box = Box(OpenWindow(), Color.Red);
        Step(2);
        long before = Picture.TimesDrawn;

        Desktop(SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED);
        box.Color = Color.Green;
        Step(3);
        // The colour was changed while minimised, so the change must be kept and not drawn yet.
        Assert.Equal(before, Picture.TimesDrawn);
        Desktop(SDL_EventType.SDL_EVENT_WINDOW_RESTORED);
        Desktop(SDL_EventType.SDL_EVENT_WINDOW_EXPOSED);
        Step(3);
        // Restoring and exposing account for one picture each and the three idle steps for none,
        // hence before + 2. The tuple reads TimesDrawn before Pixel runs.
        Assert.Equal((before + 2, (Color32)Color.Green), (Picture.TimesDrawn, Pixel()));

        static void Desktop(SDL_EventType change)
        {
            // The full name is needed because the local function hides the class of the same name.
            Velquin.Testing.Desktop.Tell(change);
            Step();
        }
    }

    [Fact]
    public void A_window_that_is_painted_on_demand_shows_the_scene_to_whoever_reads_it()
    {
        Image box = Box(OpenWindow(), Color.Red);
        Step();
        Picture.PaintsOnDemand = true;
        box.Color = Color.Green;
        var read = new Texture(1, 1);
        // The routine starts before the Step and resumes at the end of that frame. The last
        // picture was red, so reading green proves that the scene was painted for the reader.
        box.RunRoutine(ReadAtEndOfFrame());
        Step();
        Assert.Equal((Color32)Color.Green, (Color32)read.GetPixel(0, 0));

        System.Collections.IEnumerator ReadAtEndOfFrame()
        {
            yield return Engine.Routines.Wait.EndOfFrame();
            read.ReadPixels(new Rect(32, 32, 1, 1));
        }
    }

    [Fact]
    public void A_lively_scene_allocates_nothing()
    {
        Transform canvas = OpenWindow();
        Make<Camera>();
        Transform list = Put<CanvasGroup>(Put<ClipMask>(canvas, 0, 0, 64, 64).Transform, 0, 0, 64, 64).Transform;
        Image[] rows = [.. Enumerable.Range(0, 12).Select(row => Box(list, Color.White, 0, row * 20, 64, 18, Frame))];
        rows[0].Owner.Add<StencilMask>();
        rows[1].Owner.Add<OutlineEffect>();
        rows[2].Type = ImageType.Filled;
        rows[3].Owner.Add<Canvas>().OverrideSorting = true;
        rows[3].Canvas!.SortingOrder = -1;
        Box(rows[0].Transform, Color.Red).Material = new Material(Shader.Find("UI/Additive"));
        CanvasGroup group = list.Get<CanvasGroup>()!;
        // The first run lets buffers grow and code get compiled, so the second measures only the
        // steady state. Both runs must do the same work, or a buffer could still grow in the
        // measured one.
        Animate();

        long before = GC.GetAllocatedBytesForCurrentThread();
        Animate();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        void Animate()
        {
            for (int frame = 0; frame < 48; frame++)
            {
                // The list moves down by up to 5 * 47 = 235 while its rows lie 20 apart, so rows
                // keep entering and leaving the clip of 64. The 48 frames bring each of the 12
                // rows to the front four times.
                list.LocalPosition = new Vector3(0, -5 * frame, 0);
                rows[frame % 12].Transform.MoveFirst();
                rows[1].Color = new Color(frame / 48f, 1, 1);
                rows[2].FillAmount = group.Alpha = frame / 48f;
                Step();
            }
        }
    }

    [Fact]
    public void Neighbours_are_drawn_by_as_few_calls_as_their_textures_allow()
    {
        Transform canvas = OpenWindow();
        // The counts below need four different textures, so each read of Frame has to give a
        // sprite with a texture of its own. With one unit each neighbour breaks the batch, with
        // two a call takes two boxes (40 / 2 = 20), and with four a single call takes all.
        Sprite[] sprites = [Frame, Frame, Frame, Frame];
        for (int i = 0; i < 40; i++)
            Box(canvas, Color.White, sprite: sprites[i % 4]);

        foreach ((int units, int calls) in new[] { (1, 40), (2, 20), (4, 1) })
        {
            DrawList.Shared.Batches.Units = units;
            Step();
            Assert.Equal(calls, Picture.DrawCalls);
        }
    }

    [Fact]
    public void Debug_labels_show_while_a_component_gives_them()
    {
        OpenWindow();
        Labelled labelled = Make<Labelled>();
        Step();
        // Nothing else is in the scene, so a bright pixel can only come from the label, and once
        // the component is disabled the whole picture must be black.
        Assert.Contains(Picture.Capture()!.GetPixels(), pixel => pixel.R > 200);

        labelled.IsEnabled = false;
        Step();
        Assert.DoesNotContain(Picture.Capture()!.GetPixels(), pixel => pixel.R > 0);
    }

    private sealed class Labelled : Component
    {
        public override void DebugLabels(List<string> lines) => lines.Add("HH");
    }
}
