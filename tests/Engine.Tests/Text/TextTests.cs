/*
 * Checks text by what a frame leaves behind: the mesh in text.Paint, the texture its UVs point
 * into, the captured picture and the log. SystemText makes a label with a system font, Step runs
 * the frame, and TexelsOf cuts a quad's alphas out of the texture so that they can be compared. A
 * test therefore sets up its text, steps, and only then reads.
 */
using System.Numerics;
using Engine.Assets;
using Engine.Graphics;
using Engine.Platform;
using Engine.Text;
using Engine.UI;
using SkiaSharp;

namespace Engine.Tests;

public sealed class TextTests : ControlTest
{
    [Theory]
    [InlineData(CanvasMode.Overlay, 1)]
    [InlineData(CanvasMode.Camera, 1.44f)]
    public void The_picture_holds_the_glyphs_texel_for_pixel_wherever_the_text_lies(CanvasMode mode, float scale)
    {
        using var window = Window.Open("Text", 321, 181, offscreen: true);
        var camera = Make<Camera>();
        camera.Orthographic = true;
        (Canvas.Mode, Canvas.Camera, Canvas.ScaleFactor) = (mode, camera, scale);
        UI.Text text = SystemText("囊", 16);

        // A fraction such as 20.3 would smear the glyph over neighbouring pixels if it were drawn
        // there unrounded, and the comparison below would fail.
        foreach (float place in new[] { 20, 20.3f, 31.5f })
        {
            text.RectTransform.AnchoredPosition = new Vector2(place);
            Step();

            // Both lists run row by row and drop the near-black values, so the glyph's place falls
            // out and its shape remains.
            int[] drawn = [.. Picture.Capture()!.GetPixels().Select(pixel => (int)pixel.R).Where(value => value > 2)];
            int[] made = [.. TexelsOf(text, 0).Where(value => value > 2)];
            // Guards against two empty lists being equal. At scale 1.44 the bounds are about 207
            // and 531 texels, so the glyph must be made at the scaled size, not stretched.
            Assert.InRange(made.Length, 100 * scale * scale, 256 * scale * scale);
            Assert.Equal(made, drawn, (a, b) => Math.Abs(a - b) <= 1);
        }
    }

    [Fact]
    public void Strokes_lie_behind_all_glyphs_fade_with_them_and_follow_effects()
    {
        UI.Text text = SystemText("a中", 40);
        (text.StrokeWidth, text.StrokeColor, text.Color) = (10, Color.Blue, Color.White.WithAlpha(0.2f));
        text.Owner.Add<Lifting>();

        Step();

        ReadOnlySpan<UiVertex> vertices = text.Paint.Vertices;
        // Lifting leaves separate triangles: 2 glyphs, each with a stroke quad and a fill quad, at
        // 6 vertices a quad make 24. The 12 stroke vertices come first and so are drawn behind.
        Assert.Equal(24, vertices.Length);
        for (int i = 0; i < 12; i++)
        {
            // The stroke colour is opaque, so its alpha of 51 (0.2 * 255) must come from the text
            // colour.
            Assert.Equal((new Color32(0, 0, 255, 51), new Color32(255, 255, 255, 51)), (vertices[i].Color, vertices[i + 12].Color));
            // A stroke quad reaches past its glyph by half the stroke width, 10 / 2, on both axes.
            Assert.Equal(new Vector3(5, 5, 0), Vector3.Abs(vertices[i].Position - vertices[i + 12].Position));
        }
    }

    [Fact]
    public void When_one_text_overfills_the_texture_all_are_right_in_the_same_frame()
    {
        UI.Text early = SystemText("口", 30);
        Step();
        (Texture first, int[] texels) = (early.Paint.Texture!, TexelsOf(early, 0));

        // Its glyphs still fit; their strokes do not.
        UI.Text large = SystemText(string.Concat(Enumerable.Range(0x56D0, 18).Select(code => (char)code)), 200);
        (large.Font, large.StrokeWidth, large.VerticalOverflow) = (early.Font, 40, VerticalOverflow.Overflow);
        Step();

        // A new texture shows that the old one overflowed; without that the checks below would
        // prove nothing.
        Assert.NotSame(first, early.Font.Texture());
        Assert.All([early, large], text => Assert.Same(early.Font.Texture(), text.Paint.Texture));
        // The early text was not changed itself, yet its UVs must point at the same glyph in the
        // new texture.
        Assert.Equal(texels, TexelsOf(early, 0));
        Assert.Equal(2 * 18 * 4, large.Paint.Vertices.Length);
        Assert.All(Enumerable.Range(0, 2 * 18), quad => Assert.Contains(255, TexelsOf(large, quad)));
    }

    [Theory]
    [InlineData("a", 65_536)]
    [InlineData("\U00020BB7", 65_535)]
    public void A_text_that_no_mesh_can_hold_shows_its_beginning(string letter, int quads)
    {
        const string tag = "<color=red>";
        UI.Text text = Label($"{tag}{string.Concat(Enumerable.Repeat(letter, 70_000))}</color>", 100, 50);
        text.VerticalOverflow = VerticalOverflow.Overflow;

        Step();

        // The counts fit one quad per char, tag included: 11 + 65,525 letters make 65,536. A
        // surrogate pair takes two, and 11 + 2 * 32,762 stops at 65,535 rather than split a pair.
        Assert.Equal(4 * quads, text.Paint.Vertices.Length);
        Assert.Equal((Color32)Color.Red, text.Paint.Vertices[4 * tag.Length].Color);
    }

    [Fact]
    public void Changing_a_label_every_frame_allocates_nothing()
    {
        string[] contents = ["Gold 1234567", "<b>金币</b> <color=#FFAA00>76543</color>"];
        UI.Text text = SystemText("", 18);
        text.StrokeWidth = 4;
        text.Owner.Add<FitToContent>().FitsWidth = true;

        long before = 0;
        for (int frame = 0; frame < 40; frame++)
        {
            // The first 20 frames warm up caches and buffers with both contents; the 20 after them
            // are measured.
            before = frame == 20 ? GC.GetAllocatedBytesForCurrentThread() : before;
            text.Content = contents[frame % 2];
            Step();
        }

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Theory]
    [InlineData("file", "")]
    [InlineData("second family", "")]
    [InlineData("no family", "none of the font families Nowhere, Nothing")]
    [InlineData("broken file", "fonts/Face: it is no TTF or OTF font")]
    [InlineData("nothing", "no file, no family and no texture")]
    public void A_wrong_font_gives_one_line_and_the_text_can_still_be_read(string source, string line)
    {
        var writer = new BundleWriter("fonts");
        byte[] file = source switch { "file" => SystemFontFile(), "broken file" => [1, 2, 3], _ => [] };
        // EndsWith matches both family cases; they differ in whether the second name follows a
        // missing first one.
        string[] families = source.EndsWith("family") ? ["Nowhere", source == "no family" ? "Nothing" : "Noto Serif CJK SC"] : [];
        writer.AddFile("Face", "font", file, new FontSettings { Families = families });
        UI.Text text = SystemText("a中", 20);

        text.Font = Bundle.FromBytes(writer.ToBytes(), Origin.Publisher)!.Load<Font>("Face");
        Step();

        Assert.All([0, 1], quad => Assert.NotEmpty(TexelsOf(text, quad)));
        // Counted before the expected line is claimed, so a second message would fail here.
        Assert.Equal(line == "" ? 0 : 1, Logged.Count);
        if (line != "")
            _ = source == "no family" ? ExpectWarning(line) : ExpectError(line);
    }

    private UI.Text SystemText(string content, int size)
    {
        UI.Text text = Label(content, 100.5f, 50.5f);
        (text.Font, text.Size) = (Font.FromSystem("Noto Sans CJK SC", 16), size);
        return text;
    }

    /// <summary>The alphas that a quad of the mesh shows, row by row from the bottom.</summary>
    private static int[] TexelsOf(UI.Text text, int quad)
    {
        Texture texture = text.Paint.Texture!;
        // Vertex 3 holds the lowest UV corner and vertex 1 the highest. Scaling both axes by the
        // width needs a square texture, and the indices need a mesh still made of quads.
        Vector2 from = text.Paint.Vertices[4 * quad + 3].Uv0 * texture.Width;
        Vector2 size = text.Paint.Vertices[4 * quad + 1].Uv0 * texture.Width - from;
        return [.. texture.GetPixels((int)from.X, (int)from.Y, (int)size.X, (int)size.Y).Select(texel => (int)texel.A)];
    }

    private static byte[] SystemFontFile()
    {
        using SKStreamAsset stream = SKTypeface.Default.OpenStream();
        using var data = SKData.Create(stream);
        return data.ToArray();
    }

    /// <summary>Moves the mesh and turns it into separate triangles, as the game's own effects do.</summary>
    private sealed class Lifting : MeshEffect
    {
        public override void Modify(MeshBuilder mesh)
        {
            List<UiVertex> triangles = [];
            // The triangles must be taken out before Clear empties the builder.
            mesh.ToTriangles(triangles);
            mesh.Clear();
            mesh.AddTriangles(triangles.ConvertAll(vertex => vertex with { Position = vertex.Position + new Vector3(0, 100, 0) }));
        }
    }
}
