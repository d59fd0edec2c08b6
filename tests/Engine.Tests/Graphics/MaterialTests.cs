/*
 * Follows shaders, materials, sprites and textures from source text or file bytes to the pixel on
 * the screen. Shaders are registered from text or loaded from a bundle that BundleWriter builds in
 * memory, put on an image through a material, and judged by the colour that Pixel reads after a
 * frame. Other tests cover errors, which must be logged in one line, encoding and shrinking of
 * pictures, and the release of graphics memory.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Engine.Assets;
using Engine.Graphics;
using Engine.Platform;
using Engine.Scene;
using Engine.UI;

namespace Engine.Tests;

public sealed class MaterialTests : DrawingTest
{
    /// <summary>
    /// Without BLUE, red shows _Level and green the second of the _Steps. With it, blue is the
    /// texture's blue times the x of the second texture coordinates, which the vertex stage hands
    /// on as given.
    /// </summary>
    private const string Everything = """
        @shader "Test/Everything"
        @property _Level float 0.2
        @property _Steps floats 3
        @property _Other texture
        @keyword BLUE
        @include ui
        @vertex
        out float given;
        void main() { passOn(aPosition); given = aUv2.x + aPosition.x * 0.0; }
        @fragment
        in float given;
        void main()
        {
        #ifdef BLUE
            finish(vec4(0, 0, texture(_Other, uv).b * given, 1));
        #else
            finish(vec4(_Level, _Steps[1], 0, 1));
        #endif
        }
        """;

    [Fact]
    public void A_shader_that_comes_with_every_load_of_its_bundle_is_compiled_once()
    {
        OpenWindow();
        var writer = new BundleWriter("effects");
        writer.AddFile("Plain", "shader", "@shader Test/Plain\n@include ui\n@fragment\nvoid main() { finish(tint); }"u8.ToArray());
        for (int load = 0; load < 20; load++)
        {
            Bundle bundle = Bundle.FromBytes(writer.ToBytes(), Origin.Publisher)!;
            Assert.True(bundle.Load<Shader>("Plain") != null);
            bundle.Unload(withObjects: true);
        }

        // The name is gone with the last unload, yet one program remains and has served all twenty
        // loads. No frame is drawn here, so no other program is expected among the first hundred
        // names.
        Assert.Null(Shader.Find("Test/Plain"));
        Assert.Equal(1, Enumerable.Range(1, 100).Count(handle => Window.Current!.Gl.IsProgram((uint)handle)));
    }

    [Fact]
    public void A_shader_gets_values_keywords_textures_and_extra_channels()
    {
        Transform canvas = OpenWindow();
        Box(canvas, Color.White);
        Image image = Box(canvas, Color.White);
        // White boxes in the default material lie before and after the image, so the change of
        // material has to work in both directions. This one stays clear of the pixel that is read.
        Box(canvas, Color.White, 0, 0, 4, 4);
        image.Owner.Add<GiveUv2>();
        Material material = image.Material = new Material(Shader.Register(Everything, "everything.shader"));
        // The default of 0.2 gives 0.2 * 255 = 51, and the unset _Steps count as zero.
        Assert.Equal(new Color32(51, 0, 0), Pixel());

        material.SetFloat("_Level", 1);
        material.SetFloats("_Steps", [0, 0.4f]);
        Assert.Equal(new Color32(255, 102, 0), Pixel());

        material.EnableKeyword("BLUE");
        material.SetTexture("_Other", Painted(1, (_, _) => new Color(0, 0, 0.8f)));
        // 0.8 from the texture times 0.5 from GiveUv2 is 0.4, or 102.
        Assert.Equal(new Color32(0, 0, 102), Pixel());
    }

    [Fact]
    public void Alpha_comes_from_the_alpha_texture_of_a_sprite_or_from_an_a8_texture()
    {
        Transform canvas = OpenWindow();
        var sprite = new Sprite(Painted(1, (_, _) => Color.Green)) { AlphaTexture = Painted(1, (_, _) => new Color(0.4f, 0, 0)) };
        Box(canvas, Color.White, 0, 0, 8, 8, sprite);
        var glyphs = new Texture(3, 3, TextureFormat.A8) { Filter = TextureFilter.Point };
        Box(canvas, Color.Red, 16, 16, 48, 48, new Sprite(glyphs));
        // The alpha is the red of the alpha texture: 0.4 * 255 = 102 over black.
        Assert.Equal(new Color32(0, 102, 0), Pixel(4, 4));

        // The texture has been drawn once by now, so the change must also reach the copy in
        // graphics memory, which is what Apply is for.
        glyphs.SetAlphaBlock(1, 2, 1, 1, [51]);
        glyphs.Apply();
        // Three texels across 48 pixels are 16 pixels each, so texel (1, 2) covers x from 32 to 48
        // and y from 48 to 64. (40, 40) lies in the untouched texel below.
        Assert.Equal((new Color32(51, 0, 0), new Color32(0, 0, 0)), (Pixel(40, 56), Pixel(40, 40)));
    }

    [Theory]
    [InlineData("alpha", 60, 162)]
    [InlineData("add", 100, 202)]
    [InlineData("multiply", 60, 100)]
    [InlineData("none", 0, 255)]
    public void Each_blend_mode_weighs_by_alpha_in_its_own_way(string mode, int red, int green)
    {
        Transform canvas = OpenWindow();
        Box(canvas, new Color32(100, 100, 100));
        string text = $"@shader Blend\n@state blend {mode}\n@include ui\n@fragment\nvoid main() {{ finish(tint); }}";
        Box(canvas, Color.Green.WithAlpha(0.4f)).Material = new Material(Shader.Register(text, "blend.shader"));

        // Green at alpha 0.4 is laid over grey 100. Alpha gives red 100 * 0.6 = 60 and green 60 +
        // 102 = 162; add leaves 100 and gives 100 + 102 = 202; multiply gives 60 and 100 * (0.6 +
        // 0.4) = 100; none replaces the grey. One step of rounding is allowed.
        Color32 seen = Pixel();
        Assert.True(Math.Abs(seen.R - red) <= 1 && Math.Abs(seen.G - green) <= 1, $"{seen}");
    }

    [Theory]
    [InlineData("Uncompilable", "@include ui\n@fragment\nvoid main() { finish(nonsense); }", "bad.shader(4): ")]
    [InlineData("Malformed", "@state blend sideways", "bad.shader(2): ")]
    public void A_wrong_shader_is_one_line_with_its_place_and_the_rest_draws(string name, string text, string place)
    {
        Transform canvas = OpenWindow();
        Box(canvas, Color.Green);
        Box(canvas, Color.Red).Material = new Material(Shader.Register($"@shader {name}\n{text}", "bad.shader"));

        Assert.Equal((Color32)Color.Green, Pixel());
        Assert.Null(Shader.Find(name));
        Assert.DoesNotContain('\n', ExpectError(place).Text);
    }

    [Fact]
    public void The_default_material_ignores_writes_and_a_renderers_own_is_a_copy()
    {
        Image image = Make<Image>();
        image.Material!.Color = Color.Red;
        EngineObject.DestroyNow(image.Material);
        // Neither the write nor the destruction may touch the default, which other graphics draw
        // with.
        Assert.True(Graphic.DefaultMaterial != null && Graphic.DefaultMaterial.Color == Color.White);

        var shared = new Material(Shader.Default) { Color = Color.Blue };
        SpriteDrawer drawer = Make<SpriteDrawer>();
        drawer.SharedMaterial = shared;
        // Reading Material gives the drawer a copy of its own, and the second reading below
        // returns that same copy.
        drawer.Material.Color *= 0.5f;
        Assert.Equal((Color.Blue, Color.Blue * 0.5f), (shared.Color, drawer.Material.Color));
    }

    [Fact]
    public void Pictures_materials_and_shaders_come_back_from_a_bundle_in_a_template()
    {
        var writer = new BundleWriter("art");
        var sharp = new PictureSettings { Filter = TextureFilter.Point };
        AssetAddress picture = writer.AddFile("sheet", "texture", Frame.Texture.EncodePng(), sharp);
        // The upper right corner of Frame, which is yellow.
        var corner = new PictureSettings { Rect = new Rect(16, 16, 8, 8), Border = Vector4.One };
        // GiveTo ties an object to its address in the bundle and hands it back, so the atlas and
        // the template can refer to the entry.
        Sprite sprite = writer.AddPart("corner", "sprite", picture, corner).GiveTo(corner.MakeSprite(Frame.Texture));
        writer.Add("atlas", new SpriteAtlas([sprite]));
        string text = "@shader Packed\n@property _Tint color\n@include ui\n@fragment\nvoid main() { finish(mainTexel(uv) * _Tint); }";
        AssetAddress shader = writer.AddFile("packed", "shader", System.Text.Encoding.UTF8.GetBytes(text));
        var material = new Material(shader.GiveTo(Shader.Register(text, "")!));
        material.SetColor("_Tint", Color.Green);
        // The shader does not declare _Steps, and the values must still survive the trip.
        material.SetFloats("_Steps", [1, 2]);
        using (SceneObject.Authoring())
        {
            Image image = new SceneObject("Corner").Add<Image>();
            (image.Sprite, image.Material) = (sprite, writer.Add("tint", material));
            writer.Add("corner-image", image.Owner);
        }

        Bundle bundle = Bundle.FromBytes(writer.ToBytes(), Origin.Publisher)!;
        Image loaded = EngineObject.Copy(bundle.Load<SceneObject>("corner-image")!, OpenWindow()).Get<Image>()!;

        // Yellow times the green tint is green. The red or the blue corner would have come out
        // black.
        Assert.Equal((Color32)Color.Green, Pixel());
        // The sprite shares the texture that the bundle gives out under its own name, and is not
        // given a second copy.
        Assert.Same(bundle.Load<Texture>("sheet"), loaded.MainTexture);
        Assert.Same(bundle.Load<SpriteAtlas>("atlas")!.Find("corner"), loaded.Sprite);
        Assert.Equal(("sheet", TextureFilter.Point), (loaded.MainTexture.Name, loaded.MainTexture.Filter));
        Assert.Equal([1f, 2f], loaded.Material!.GetFloats("_Steps").ToArray());
    }

    [Fact]
    public void A_wrong_picture_is_one_line_with_its_file()
    {
        var writer = new BundleWriter("art");
        // Sixty bytes are only the beginning of the PNG.
        writer.AddFile("torn", "sprite", Frame.Texture.EncodePng()[..60]);
        // The rectangle would reach to 20 + 8 = 28 in a picture 24 wide.
        writer.AddFile("beyond", "sprite", Frame.Texture.EncodePng(), new PictureSettings { Rect = new Rect(20, 0, 8, 8) });
        Bundle bundle = Bundle.FromBytes(writer.ToBytes(), Origin.Publisher)!;

        Assert.Null(bundle.Load<Sprite>("torn"));
        ExpectError("art/torn: \"torn.png\" is no picture");
        Assert.Null(bundle.Load<Sprite>("beyond"));
        ExpectError("art/beyond: the rectangle");
    }

    [Fact]
    public void Pixels_survive_encoding_with_their_rows_and_straight_alpha()
    {
        // At alpha 10 colours multiplied by alpha would shrink to a few steps, 200 to about 8, and
        // could not be restored exactly.
        Texture texture = Painted(2, (x, y) => new Color32((byte)(x * 200), (byte)(y * 200), 77, 10));
        Assert.Equal(texture.GetPixels(), Texture.Decode(texture.EncodePng())!.GetPixels());
        Assert.Equal(new Int2(2, 2), Texture.SizeOf(texture.EncodeJpeg()));
        // Without readable pixels the texture can be decoded, but GetPixel throws.
        Assert.Throws<TextureNotReadableException>(() => Texture.Decode(texture.EncodePng(), readable: false)!.GetPixel(0, 0));
    }

    [Fact]
    public void A_picture_that_is_made_smaller_keeps_its_rows_and_shows_no_hidden_colours()
    {
        // The upper rows are green but fully transparent, and plain averaging would let that green
        // bleed into the edge.
        Texture large = Painted(64, (_, y) => y < 30 ? Color.Red : Color.Green.WithAlpha(0));
        Texture small = Texture.Decode(large.EncodePng(), longestSide: 9)!;

        Assert.Equal([Color.Red, Color.Clear], [small.GetPixel(4, 0), small.GetPixel(4, 8)]);
        // One of the nine rows mixes red and hidden green, as each covers about seven of the old
        // ones.
        Assert.All(small.GetPixels(), pixel => Assert.Equal(0, pixel.G));
    }

    [Fact]
    public void The_graphics_memory_of_a_dropped_texture_is_freed()
    {
        RawImage image = Put<RawImage>(OpenWindow(), 0, 0, 64, 64);
        uint handle = DrawOnce(image);
        Assert.True(Window.Current!.Gl.IsTexture(handle));

        image.Texture = null;
        // Lets the canvas drop the texture before unused assets are looked for; the two steps
        // after that give the release time to reach the graphics library.
        Step();
        AssetStore.UnloadUnused();
        Step(2);
        Assert.False(Window.Current.Gl.IsTexture(handle));
    }

    /// <summary>
    /// Kept out of line so that no reference to the texture lingers in the caller's frame, where it
    /// could keep the texture alive.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static uint DrawOnce(RawImage image)
    {
        image.Texture = Frame.Texture;
        Step();
        return image.Texture.Gpu!.Handle;
    }

    private sealed class GiveUv2 : MeshEffect
    {
        public override void Modify(MeshBuilder mesh)
        {
            // The loop variable is a reference, so the write goes into the mesh and not into a
            // copy.
            foreach (ref UiVertex vertex in mesh.Vertices)
                vertex.Uv2.X = 0.5f;
        }
    }
}
