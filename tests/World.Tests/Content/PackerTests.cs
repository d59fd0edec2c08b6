/*
 * Tests the packer on tiny drawings, scenes and shaders written into a temporary folder. Art and
 * Dye put the sources there, the nested classes play the authors that ask for them, and Pack turns
 * both into bundles, which Open makes loadable again. The constructor always writes paints.svg,
 * since Plate takes its fill from it. Several tests rely on the cache folder and on the one packer
 * being kept between calls to Pack.
 */
using System.Numerics;
using Engine;
using Engine.Assets;
using Engine.Graphics;
using Engine.Platform;
using Engine.Scene;
using Engine.Skeletons;
using Engine.UI;
using Velquin.ContentPacker;
using Velquin.ContentPacker.Authoring;
using Velquin.Testing;

namespace World.Tests;

public sealed class PackerTests : EngineTest
{
    /// <summary>
    /// The rectangle is 15 high in a view of 10, so 5 units hang over at the bottom. The fill leads
    /// two folders up, so the drawing has to lie two folders deep under Art.
    /// </summary>
    private const string Plate = """
        <svg id="plate" viewBox="0 0 20 10" overflow="visible" data-slice="1 2 3 4">
          <rect width="20" height="15" fill="url(../../paints.svg#dye)"/>
        </svg>
        """;

    private readonly Packer _packer;

    public PackerTests()
    {
        _packer = new Packer(TempFolder, Path.Combine(TempFolder, "Cache"), "Desk");
        Dye("#FF0000");
    }

    /// <summary>
    /// Sizes are divided by PixelsPerUnit to compare them in units of the drawing. The slices 1 2 3
    /// 4 arrive as a border of 4 3 2 1, because the two count the sides in opposite order.
    /// </summary>
    [Fact]
    public void A_template_finds_its_sprite_in_another_bundle_with_slices_and_overhang()
    {
        Art("Ui/Common/sheet.svg", Plate + """<svg id="other" viewBox="0 0 8 8"><circle r="8" fill="blue"/></svg>""");

        var bundles = Open(_packer.Pack([typeof(Screens)]));

        Assert.Equal(["ui/common"], bundles["Desk"].Load<BundleManifest>(BundleManifest.AssetName)!.AllDependencies("windows/bag"));
        var image = bundles["windows/bag"].Load<SceneObject>("Satchel")!.Get<Image>()!;
        var sprite = image.Sprite!;
        Assert.Equal(new Vector2(20, 10), sprite.Rect.Size / image.PixelsPerUnit);
        Assert.Equal(new Vector4(4, 3, 2, 1), sprite.Border / image.PixelsPerUnit);
        // The 5 units of overhang appear as negative padding, with up to one unit more for the
        // edge. The other end has nothing but that edge.
        Assert.InRange(sprite.Padding.Y / image.PixelsPerUnit, -6, -5);
        Assert.InRange(sprite.Padding.W / image.PixelsPerUnit, -1, 0);
        var middle = sprite.Rect.Size / 2;
        Assert.False(sprite.Texture.IsReadable);
        // The packed texture cannot be read back, so the color is taken from the sprite in the
        // catalog.
        Assert.Equal(Color.Red,
            (Color)Catalog.PixelsOf(Catalog.Get<Sprite>($"Ui/Common/{sprite.Name}")).GetPixel((int)middle.X, (int)middle.Y));
    }

    /// <summary>
    /// MadeCount tells how many drawings the latest Pack made: two at first and none on a repeat.
    /// The new dye touches only paints.svg, yet the sheet that refers to it is drawn again while
    /// the moon is not, and only the sheet's bundle differs.
    /// </summary>
    [Fact]
    public void Only_what_changed_or_refers_to_a_change_is_drawn_again()
    {
        Art("Ui/Common/sheet.svg", Plate);
        Art("Ui/Sky/moon.svg", """<circle r="9" fill="white"/>""");
        var first = _packer.Pack([typeof(Screens)]);
        Assert.Equal(2, _packer.MadeCount);

        Assert.Equal(first.Bundles, _packer.Pack([typeof(Screens)]).Bundles);
        Assert.Equal(0, _packer.MadeCount);

        Dye("#00FF00");
        var third = _packer.Pack([typeof(Screens)]);
        Assert.Equal(1, _packer.MadeCount);
        Assert.Equal(["ui/common"], third.Bundles.Keys.Where(name => !third.Bundles[name].SequenceEqual(first.Bundles[name])));
    }

    /// <summary>
    /// The arm is drawn first but hangs on the body, so bones and slots come in different orders.
    /// </summary>
    [Fact]
    public void A_rig_puts_parents_first_and_keeps_the_drawing_order()
    {
        Art("Models/Cast/doll.svg", """
            <g id="arm" data-parent="body" data-pivot="14 6"><rect x="14" y="6" width="10" height="2"/></g>
            <g id="body" data-pivot="10 20"><rect x="5" y="4" width="10" height="16"/></g>
            """, "data-rig='hero'");

        var doll = Open(_packer.Pack([typeof(Dolls)]))["models/cast"].Load<SkeletonData>("doll")!;

        // Y points up in the rig and down in the drawing, and each bone is placed relative to its
        // parent. The body at 10 20 becomes (10, -20); the arm at 14 6 becomes 14 - 10 = 4 and -6
        // + 20 = 14.
        Assert.Equal([("root", Vector2.Zero), ("body", new(10, -20)), ("arm", new(4, 14))],
            doll.Bones.Select(bone => (bone.Name, bone.Position)));
        Assert.Equal(["arm", "body"], doll.Slots.Select(slot => slot.Name));
        // The arm's rectangle has its center at 19 7, which seen from the pivot 14 6 is (5, 1), or
        // (5, -1) with Y turned.
        Assert.Equal(new Vector2(5, -1), doll.Skins[0].Attachments[0].Area.Center);
        Assert.NotNull(doll.Picture);
    }

    [Fact]
    public void A_scene_is_loaded_from_the_built_in_files()
    {
        var package = new OutputFolder(Path.Combine(TempFolder, "Package"));
        foreach (var (path, file) in _packer.Pack([typeof(Scenes)]).BuiltIn)
            package.Write($"{BuiltIn.FolderName}/{path}", file);

        (string before, App.PackagePath) = (App.PackagePath, package.Folder);
        SceneLoader.Load("Start");
        // The path is static and shared, so it is put back as soon as the scene is loaded.
        App.PackagePath = before;

        Assert.Equal(["Main", "Page"], SceneLoader.Active.Roots.Select(root => root.Name));
    }

    [Theory]
    [InlineData("<g>\n<rect></g>", "", 3, "rect")]
    [InlineData("\n<rect width='4' height='4' fill='url(../../paints.svg#gone)'/>", "", 3, "#gone\" leads nowhere")]
    [InlineData("<g id='a'/>\n<g id='a'/>", "", 3, "used twice")]
    [InlineData("<svg id='a' viewBox='0 0 4 4' data-slice='1 x'/>", "", 2, "\"x\" in data-slice is no number")]
    [InlineData("<svg id='a'/>", "", 2, "needs a viewBox")]
    [InlineData("<g id='a' data-pivot='0 0' data-parent='b'><circle r='3'/></g>", "data-rig='hero'", 2, "no part \"b\"")]
    public void A_wrong_drawing_is_named_with_its_line(string body, string attributes, int line, string words)
    {
        string file = Art("Ui/Common/sheet.svg", body, attributes);

        string report = Assert.Throws<ContentException>(() => _packer.Pack([])).ToString();

        Assert.StartsWith($"{file}({line}): error: ", report);
        Assert.Contains(words, report);
    }

    [Fact]
    public void A_shader_is_packed_for_the_materials_that_use_it()
    {
        string file = Path.Combine(Path.GetDirectoryName(Art("Ui/Water/sheet.svg", Plate))!, "ripple.shader");
        File.WriteAllText(file, "@shader \"Test/Ripple\"\n@include ui\n@fragment\nvoid main() { finish(tint); }");

        var bundles = Open(_packer.Pack([typeof(Ripples)]));

        Assert.Equal("Test/Ripple", bundles["ui/water"].Load<Material>("waves")!.Shader!.Name);
    }

    /// <summary>
    /// Only the paints exist here, so the request in Screens fails. The test opens the reported
    /// source file and expects the call on that very line, so the call must not be split over
    /// several lines.
    /// </summary>
    [Fact]
    public void A_missing_sprite_is_named_with_the_line_that_asked_for_it()
    {
        var mistake = Assert.Throws<ContentException>(() => _packer.Pack([typeof(Screens)]));

        Assert.Equal("there is no Sprite \"Ui/Common/plate\"", mistake.Message);
        Assert.Contains("Catalog.Get<Sprite>", File.ReadAllLines(mistake.File!)[mistake.Line - 1]);
    }

    /// <summary>
    /// The second OutputFolder knows only what is written through it. "same" has equal content and
    /// is not counted, "other" is, and "old/gone" was not written again, so it goes together with
    /// its emptied folder.
    /// </summary>
    [Fact]
    public void A_package_keeps_what_is_the_same_and_drops_what_is_gone()
    {
        string folder = Path.Combine(TempFolder, "Package");
        var first = new OutputFolder(folder);
        foreach (string name in (string[])["same", "other", "old/gone"])
            first.Write(name, [1]);

        var second = new OutputFolder(folder);
        second.Write("same", [1]);
        second.Write("other", [2]);
        second.RemoveLeftovers();

        Assert.Equal(1, second.ChangedCount);
        Assert.Equal(["other", "same"], Directory.GetFileSystemEntries(folder).Select(Path.GetFileName).Order());
        Assert.Equal([2], File.ReadAllBytes(Path.Combine(folder, "other")));
    }

    private static Dictionary<string, Bundle> Open(PackedContent content) =>
        content.Bundles.ToDictionary(bundle => bundle.Key, bundle => Bundle.FromBytes(bundle.Value, Origin.Publisher)!);

    /// <summary>
    /// Both stops have the same color, so the gradient is even and a single pixel can be compared
    /// exactly.
    /// </summary>
    private void Dye(string color) =>
        Art("paints.svg",
            $"""<linearGradient id="dye"><stop stop-color="{color}"/><stop offset="1" stop-color="{color}"/></linearGradient>""");

    /// <summary>
    /// Wraps the body in an svg element and returns the full path, which error reports begin with.
    /// The line break before the body is what the expected line numbers count on.
    /// </summary>
    private string Art(string path, string body, string attributes = "")
    {
        var file = new FileInfo(Path.Combine(TempFolder, "Art", path));
        file.Directory!.Create();
        File.WriteAllText(file.FullName, $"<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 32 32' {attributes}>\n{body}\n</svg>");
        return file.FullName;
    }

    private static class Screens
    {
        [Template("Windows/Bag/Satchel")]
        private static void Satchel(RectTransform root) => root.Owner.Add<Image>().Sprite = Catalog.Get<Sprite>("Ui/Common/plate");
    }

    private static class Scenes
    {
        [Scene("Start")]
        private static SceneObject[] Start() => [new("Main"), Catalog.NewScreen("Page").Owner];
    }

    private static class Ripples
    {
        [Assets]
        private static void Add() => Catalog.Add("Ui/Water/waves", new Material(Catalog.Get<Shader>("Ui/Water/ripple")));
    }

    /// <summary>
    /// Takes the first rig in the catalog, so the test that uses it should draw only one.
    /// </summary>
    private static class Dolls
    {
        [Assets]
        private static void Add() => Catalog.Add(Catalog.Rigs[0].Path, Catalog.Rigs[0].Skeleton);
    }
}
