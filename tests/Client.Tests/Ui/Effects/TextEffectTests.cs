/*
 * Puts text effects on real labels, steps a frame, and reads back what was drawn: mesh corners,
 * material values, captured pixels or atlas cells. An effect sits on the same owner as its label
 * and shows in the mesh only after a step, so each test changes something, steps, and then looks.
 * The glyph quads keep one corner order (top left, top right, bottom right, bottom left), and the
 * index arithmetic in the tests rests on it. The glow tests also need a factory, which may appear
 * after the glow that uses it.
 */
using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Platform;
using Engine.Scene;
using Engine.UI;

namespace Client.Tests;

public sealed class TextEffectTests : WidgetTest
{
    [Theory]
    [InlineData(1.5f, "4")]
    [InlineData(2.5f, "8")]
    [InlineData(9, "12")]
    public void An_outline_widens_each_glyph_without_stretching_it(float width, string samples)
    {
        OText text = Label("A b");
        Step();
        // Copied into an array because the next step builds the mesh again and both states are
        // compared below.
        UiVertex[] plain = [.. text.Paint.Vertices];
        text.Owner.Add<UITextOutline>().OutlineWidth = width;
        Step();

        UiVertex[] widened = [.. text.Paint.Vertices];
        Assert.EndsWith(samples, text.RenderMaterial.Shader!.Name);
        // The first corner is the top left one, so it moves left and up by the full width: for 1.5
        // by (-1.5, 1.5).
        Assert.Equal(plain[0].Position + new Vector3(-width, width, 0), widened[0].Position);
        // A quad that grew while its texture range stayed the same would lower this ratio and
        // stretch the letter.
        Assert.Equal(TexelsAcross(plain), TexelsAcross(widened), 1e-6);
        // The label contains a space. A quad without width would make a ratio of 0 / 0 here, which
        // is NaN.
        Assert.DoesNotContain(widened, vertex => float.IsNaN(vertex.Uv0.X));

        static float TexelsAcross(UiVertex[] quad) => (quad[1].Uv0.X - quad[0].Uv0.X) / (quad[1].Position.X - quad[0].Position.X);
    }

    [Fact]
    public void Equal_outlines_draw_together_stay_in_their_glyphs_and_do_not_follow_one_another()
    {
        Window.Open("Test", 200, 100, offscreen: true);
        UITextOutline first = Label("I").Owner.Add<UITextOutline>(), second = Label("MW@#", x: 100).Owner.Add<UITextOutline>();
        first._outlineColor = second._outlineColor = Color.Red;
        first.OutlineWidth = second.OutlineWidth = 8;
        Step();
        Assert.Equal(1, Picture.DrawCalls);

        // A neighbour in the font's texture would show as a second white stroke.
        Texture picture = Picture.Capture()!;
        // Green is tested first because white has red in it too. The row covers the left half of
        // the window, where the "I" stands, and its first run without background must be red,
        // white, red, with about 8 pixels of red on each side.
        string row = string.Concat(picture.GetPixels(0, 50, 100, 1).Select(pixel => pixel.G > 128 ? 'w' : pixel.R > 128 ? 'r' : '.'));
        Assert.Matches(@"^r{7,9}w+r{7,9}$", row.Split('.', StringSplitOptions.RemoveEmptyEntries)[0]);

        first.OutlineWidth = 2;
        // Labels with equal outlines share one draw call, yet narrowing the first to 2 must leave
        // the second at 8.
        Assert.Equal(8, second.Graphic!.RenderMaterial.GetFloat("_OutlineWidth"));
    }

    /// <summary>
    /// A key is measured over what the previous cut left. In the last case the first cut is at
    /// 0.25, and the key 0.5 then falls at 0.25 + 0.5 * 0.75 = 0.625.
    /// </summary>
    [Theory]
    [InlineData(new[] { 0f }, new[] { 0, 1f })]
    [InlineData(new[] { 0, 0.5f, 1 }, new[] { 0, 0.5f, 1 })]
    [InlineData(new[] { 0, 0.25f, 0.5f, 1 }, new[] { 0, 0.25f, 0.625f, 1 })]
    public void A_gradient_cuts_each_glyph_at_its_keys(float[] keys, float[] cuts)
    {
        OText text = Label("H");
        text.Owner.Add<TextGradient>().gradientColor = new Gradient(keys.Select(key => new Gradient.ColorKey(key, Color.Red)), []);
        Step();

        // The distinct heights, top first, become shares of the glyph's height below: 0 is the top
        // edge and 1 the bottom edge.
        float[] heights = [.. text.Paint.Vertices.ToArray().Select(vertex => vertex.Position.Y).Distinct().OrderDescending()];
        Assert.Equal(cuts, heights.Select(y => MathF.Round((heights[0] - y) / (heights[0] - heights[^1]), 3)));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void A_bent_text_still_reads_from_left_to_right_on_half_a_circle(float bend)
    {
        OText text = Label("HHHHHHHHHHHH");
        text.Style = Engine.Text.FontStyle.Bold;
        text.Size = 10;
        text.Owner.Add<TextColorGradient>().bend = bend;
        Step();

        ReadOnlySpan<UiVertex> corners = text.Paint.Vertices;
        // The text is laid along half a circle, so its width equals pi times the radius.
        float radius = text.PreferredWidth / MathF.PI;
        // From the bottom left corner of the first letter to the bottom right corner of the last
        // is the diameter. The wide tolerance allows for letters that are flat pieces of the arc.
        Assert.Equal(2 * radius, corners[^2].Position.X - corners[3].Position.X, 10.0);
        // Corner 23 belongs to the sixth of twelve letters, close to the middle: a radius above
        // the ends for a bend of 1, below them for -1.
        Assert.Equal(bend * radius, corners[23].Position.Y - corners[3].Position.Y, 7.0);
    }

    [Theory]
    [InlineData(85, 49, 158)]
    [InlineData(85, 30, 98)]
    [InlineData(84, 30, 255)]
    public void A_glow_cell_holds_the_distance_from_the_glyphs_edge(byte red, int x, byte grey)
    {
        // The left 40 columns are the glyph. Ten pixels outside it gives 158 and ten inside gives
        // 98, 30 to either side of 128. A red of 84 no longer counts as glyph, so the whole cell
        // is far from any edge and holds 255.
        Texture cell = Painted(80, (column, _) => column < 40 ? new Color32(red, 0, 0) : Color.Black);
        GlowImageFactory.GenerateGlowTexture(cell);

        Assert.Equal(grey, ((Color32)cell.GetPixel(x, 40)).A);
    }

    [Fact]
    public void Glows_share_cells_follow_a_growing_atlas_and_give_back_only_their_own()
    {
        UITextSoftGlow few = Glowing("a aa");
        Step(3);
        // The glow has already run for three frames without a factory and must pick this one up.
        GlowImageFactory factory = NewFactory();
        Step(3);
        GlowAtlas atlas = factory.AtlasOf(few.Get<Text>()!.Font.Name);
        // Three letters with four corners each; the space gets no quad.
        Assert.Equal(3 * 4, few._targetImage!.Paint.Vertices.Length);

        UITextSoftGlow many = Glowing("abcdefghijklmnopq");
        Step(3);
        // The first glow's own text did not change, so it is marked to rebuild against the atlas
        // that has grown meanwhile.
        few.Graphic!.MarkVertices();
        Step();
        Assert.Equal(400, atlas.Texture.Width);
        Assert.Same(atlas.Texture, few._targetImage.Material!.GetTexture("_GlowTex"));
        // The letters a to q are 17, and the "a" of both glows takes one cell.
        Assert.Equal(17, atlas.Items.Values.Where(item => item.charValid).DistinctBy(item => item.xy).Count());

        EngineObject.Destroy(many.Owner);
        // Cells are given back with a delay, and this wait outlasts it. The space and the "a" stay
        // because the first glow still uses them.
        Pass(1.1);
        Assert.Equal([' ', 'a'], atlas.Items.Keys.Order());
    }

    private OText Label(string content, float x = 0)
    {
        OText text = Put<OText>(x);
        text.Content = content;
        text.Size = 40;
        text.Anchor = Engine.Text.Anchor.MiddleCenter;
        text.HorizontalOverflow = Engine.Text.HorizontalOverflow.Overflow;
        return text;
    }

    private UITextSoftGlow Glowing(string content)
    {
        var glow = Label(content).Owner.Add<UITextSoftGlow>();
        glow._targetImage = Put<Image>();
        return glow;
    }

    private GlowImageFactory NewFactory()
    {
        var factory = Make<GlowImageFactory>();
        factory._assistCamera = Make<Camera>(factory.Transform);
        factory._assistText = Label("");
        return factory;
    }
}
