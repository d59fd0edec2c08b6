/*
 * Tests how asset bundles are written, opened, searched, resolved against each other and unloaded,
 * along with the built-in files and project settings. The usual path runs from a BundleWriter
 * through its bytes to an opened Bundle, from which assets are loaded by name and type. Several
 * tests share Writers, whose shop bundle refers to its art bundle, so both must be open before the
 * panel's picture can resolve. Background work and sweeps finish only as the test steps frames.
 * Log lines that a test provokes are claimed through ExpectError.
 */
using System.Runtime.CompilerServices;
using Engine.Assets;
using Engine.Graphics;
using Engine.Platform;
using Engine.Scene;

namespace Engine.Tests;

public sealed class BundleTests : AssetTest
{
    [Theory]
    [InlineData("Coin", "exact")]
    [InlineData("COIN.txt", "with extension")]
    [InlineData("rules", "rules")]
    [InlineData("rules.txt", null)]
    [InlineData("Gem", null)]
    public void Names_match_exactly_first_then_without_extension_in_any_case(string asked, string? text)
    {
        // The asked type takes part in the match: "Coin" passes over the texture of that very name
        // and finds the text "coin". "COIN.txt" finds "Coin.txt" by ignoring case, while
        // "rules.txt" must not fall back to "Rules.md", whose extension differs.
        var writer = new BundleWriter("art/icons");
        writer.AddFile("Coin", "texture", Picture());
        writer.AddFile("Coin.txt", "text", Json("with extension"));
        writer.AddFile("coin", "text", Json("exact"));
        // The text starts with a byte order mark and the expected value has none, so loading must
        // strip it.
        writer.AddFile("Rules.md", "text", Json("\uFEFFrules"));
        writer.AddFile("Gem", "texture", Picture());

        Assert.Equal(text, Open(writer).Load<TextFile>(asked)?.Text);
    }

    [Fact]
    public void References_resolve_among_the_loaded_bundles_and_may_go_round_in_a_circle()
    {
        (BundleWriter art, BundleWriter shop) = Writers();
        (Bundle first, Bundle second) = (Open(art), Open(art));
        // Two open bundles now bear the name art/icons. The panel's picture must come from the one
        // opened first.
        SceneObject panel = Open(shop).Load<SceneObject>("Panel")!;
        Sample sample = panel.Get<Sample>()!;

        Assert.Equal(["art/icons"], shop.Dependencies);
        Assert.Same(first.Load<Sprite>("Coin"), sample.Picture);
        Assert.NotSame(second.Load<Sprite>("Coin"), sample.Picture);
        // The sprite Coin is a part of the picture Sheet, so asking for Coin as a texture leads to
        // the sheet's own texture. The reverse works too: Sheet asked for as a sprite is 8 wide,
        // not the 4 of Coin's rectangle.
        Assert.Same(first.Load<Texture>("Sheet"), first.Load<Texture>("Coin"));
        Assert.Equal(("Sheet", 8f), (sample.Picture!.Texture.Name, first.Load<Sprite>("Sheet")!.Rect.Width));
        // Closes the circle: Panel holds the table Prices, whose Template is Panel again, and it
        // must be the same instance.
        Assert.Same(panel, sample.Table!.Template);
        Assert.Equal(shop.ToBytes(), shop.ToBytes());
    }

    [Fact]
    public void A_bundle_that_nobody_vouches_for_shows_pictures_but_brings_no_template_and_stands_in_for_no_other()
    {
        (BundleWriter art, BundleWriter shop) = Writers();
        // The unknown art is opened before the publisher's under the same name. If opening order
        // alone decided, the panel would get its picture from here.
        Bundle strangeArt = Bundle.FromBytes(art.ToBytes(), Origin.Unknown)!;
        Bundle strangeShop = Bundle.FromBytes(shop.ToBytes(), Origin.Unknown)!;
        Bundle ownArt = Open(art);
        SceneObject panel = Open(shop).Load<SceneObject>("Panel")!;

        Assert.NotNull(strangeArt.Load<Sprite>("Coin"));
        Assert.Null(strangeShop.Load<SceneObject>("Panel"));
        ExpectError("nobody vouches for its bundle");
        Assert.Same(ownArt.Load<Sprite>("Coin"), panel.Get<Sample>()!.Picture);
    }

    [Fact]
    public void An_asynchronous_load_decodes_what_the_asset_needs_in_the_background_once()
    {
        var kind = new CountingKind();
        AssetStore.RegisterKind(kind);
        var writer = new BundleWriter("ui/shop");
        // GiveTo ties the address of Slow to a fresh table, so Prices is written with a reference
        // to Slow.
        writer.Add("Prices", new Table { Next = writer.AddFile("Slow", kind.Name, [1]).GiveTo(new Table()) });
        string path = Path.Join(TempFolder, "shop");
        File.WriteAllBytes(path, writer.ToBytes());

        BundleOperation opening = Bundle.FromFileAsync("file://" + path, Origin.Publisher);
        Assert.False(opening.IsDone);
        Step();
        // With the file gone, the loads below can succeed only from what the opening has already
        // read.
        File.Delete(path);
        // The second load is asked for while the first is pending, so both must end in one asset.
        AssetOperation[] loads = [opening.Bundle!.LoadAsync<Table>("Prices"), opening.Bundle.LoadAsync<Table>("Prices")];
        Assert.False(loads[0].IsDone);

        Step();
        Assert.Same(loads[0].Asset, loads[1].Asset);
        Assert.NotNull(((Table)loads[0].Asset!).Next);
        // One entry means a single decode for both loads, and false means it ran off the main
        // thread.
        Assert.Equal([false], kind.DecodedOnMainThread);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Unloading_destroys_the_assets_only_when_asked(bool withObjects)
    {
        Bundle bundle = Open(Writers().Art);
        Sprite coin = bundle.Load<Sprite>("Coin")!;
        // Still pending when the bundle goes. It must end as done with no asset, or whoever waits
        // for it would wait forever.
        AssetOperation late = bundle.LoadAsync<Sprite>("Sheet");
        bundle.Unload(withObjects);
        Step();

        // A destroyed engine object compares equal to null though the reference is still there,
        // which is why coin can be compared with null and then read. The bundle itself counts as
        // destroyed in both cases.
        Assert.Equal((withObjects, withObjects, true), (coin == null, coin!.Texture == null, bundle == null));
        Assert.Equal((true, null), (late.IsDone, late.Asset));
        Assert.Empty(AssetStore.Bundles);
    }

    [Fact]
    public void A_bundle_holds_its_assets_weakly()
    {
        Bundle bundle = Open(Writers().Art);
        WeakReference dropped = LoadAndDrop(bundle);
        Routines.Wait sweep = AssetStore.UnloadUnused();
        StepUntil(() => sweep.IsDone);
        Assert.False(dropped.IsAlive);

        Sprite held = bundle.Load<Sprite>("Coin")!;
        // Unload makes the store forget the sprite without destroying it: the next load builds a
        // new one, and the held one stays usable.
        AssetStore.Unload(held);
        Assert.NotSame(held, bundle.Load<Sprite>("Coin"));
        Assert.True(held != null);
    }

    [Fact]
    public void Sweeps_that_are_asked_for_while_one_runs_share_the_next()
    {
        var gate = new Gate();
        DropHindrance(gate);
        // This first sweep gets stuck in the finalizer of Hindrance. Waiting until the gate is
        // reached ensures that it is running when the others are asked for.
        AssetStore.UnloadUnused();
        Assert.True(SpinWait.SpinUntil(() => gate.IsReached, TimeSpan.FromSeconds(30)));
        int before = GC.CollectionCount(GC.MaxGeneration);

        // Loaded only after the running sweep began to finalize, so it takes the shared next sweep
        // to free it.
        WeakReference dropped = LoadAndDrop(Open(Writers().Art));
        Routines.Wait[] sweeps = [.. Enumerable.Range(0, 20).Select(_ => AssetStore.UnloadUnused())];
        gate.IsOpen = true;
        Step();

        Assert.All(sweeps, sweep => Assert.True(sweep.IsDone));
        Assert.False(dropped.IsAlive);
        // Twenty sweeps of their own would raise the count by at least twenty. The upper bound
        // leaves room for collections that the runtime starts itself.
        Assert.InRange(GC.CollectionCount(GC.MaxGeneration) - before, 1, 5);
    }

    [Fact]
    public void What_is_no_bundle_gives_one_line_and_none()
    {
        byte[] good = Writers().Art.ToBytes();
        // In order: nothing at all, a picture, a bundle without its last 30 bytes, one with the
        // byte at index 11 replaced, and two whose index has an unknown format or lacks its other
        // members.
        byte[][] wrong =
            [[], Picture(), good[..^30], [.. good[..11], 5, .. good[12..]], WithIndex("{'format': 9}"), WithIndex("{'format': 1}")];
        foreach (byte[] bytes in wrong)
        {
            Assert.Null(Bundle.FromBytes(bytes, Origin.Publisher, "icons.bundle"));
            ExpectError("icons.bundle cannot be read as a bundle");
        }

        Assert.Null(Bundle.FromFile(Path.Join(TempFolder, "absent"), Origin.Publisher));
        ExpectError("absent cannot be read");
    }

    [Fact]
    public void No_damaged_byte_and_no_missing_end_raises_an_exception_or_logs_a_stack()
    {
        (BundleWriter art, BundleWriter shop) = Writers();
        // The panel refers to art/icons, so without this even an undamaged shop would log a
        // missing picture.
        Open(art);
        byte[] good = shop.ToBytes();
        for (int place = 0; place < good.Length; place++)
        {
            byte[] damaged = [.. good];
            // Flips the highest and the lowest bit, so the byte is sure to change.
            damaged[place] ^= 0x81;
            Bundle? bundle = Bundle.FromBytes(damaged, Origin.Publisher);
            bundle?.Load<SceneObject>("Panel");
            // Unloading in each round keeps a damaged bundle from staying open beside the next
            // one.
            bundle?.Unload(withObjects: true);
            Assert.Null(Bundle.FromBytes(good[..place], Origin.Publisher));
        }

        // Without any logged line the check below would pass without testing anything. The text "
        // at " is how .NET begins a line of a stack trace.
        Assert.NotEmpty(Logged);
        Assert.All(Logged, entry => Assert.DoesNotContain("   at ", ExpectError(entry.Text).Text));
    }

    [Theory]
    [InlineData("'name': '../Coin', 'kind': 'text', 'file': 'a'", "would leave its folder")]
    [InlineData("'name': 'Coin', 'kind': 'text', 'file': '/etc/passwd'", "would leave its folder")]
    [InlineData("'name': 'Coin', 'kind': 'hologram', 'file': 'a'", "the kind \"hologram\" is unknown")]
    public void A_wrong_entry_is_left_out(string entry, string line)
    {
        // The wrong entry stands before a good one, so the test also shows that reading goes on
        // after it. Entries are counted from one in the message.
        Bundle bundle = Bundle.FromBytes(WithIndex(
            $"{{'format': 1, 'name': 'art', 'assets': [{{{entry}}}, {{'name': 'Gem', 'kind': 'text', 'file': 'b'}}]}}"), Origin.Publisher)!;

        Assert.Equal(["Gem"], bundle.Names);
        Assert.StartsWith("art/bundle.json: entry 1", ExpectError(line).Text);
    }

    [Fact]
    public void The_manifest_lists_each_dependency_before_those_it_needs_and_outlives_its_bundle()
    {
        var writer = new BundleWriter("StandaloneLinux");
        // The view and the kit need each other. The walk must end all the same, and must not list
        // view among its own dependencies.
        writer.Add(BundleManifest.AssetName, new BundleManifest(new Dictionary<string, string[]>
        {
            ["view"] = ["art", "kit"],
            ["kit"] = ["fonts", "art", "view"],
        }));
        Bundle bundle = Open(writer);
        BundleManifest manifest = bundle.Load<BundleManifest>("AssetBundleManifest")!;
        bundle.Unload(withObjects: false);

        // The kit needs art and fonts, so it has to come before both, although view names art
        // first.
        Assert.Equal("kit", manifest.AllDependencies("view")[0]);
        Assert.Equal(["art", "fonts", "kit"], manifest.AllDependencies("view").Order());
        Assert.Empty(manifest.AllDependencies("unknown"));
    }

    [Fact]
    public void Built_in_files_are_what_their_extension_says_and_no_path_leaves_their_folder()
    {
        Ship("UI/Logo.png", Picture(4));
        Ship("account.bytes", Json("guest"));
        File.WriteAllText(Path.Join(TempFolder, "secret.txt"), "outside");

        Assert.Equal(4, BuiltIn.Load<Sprite>("ui/logo")!.Texture.Width);
        Assert.Equal("guest", BuiltIn.Load<TextFile>("account")!.Text);
        Assert.Null(BuiltIn.Load<TextFile>("UI/Logo"));
        Assert.Null(BuiltIn.Load<TextFile>("../secret"));
    }

    [Fact]
    public void The_project_settings_name_the_layers()
    {
        // Layers are numbered by their place in the list, from zero, so Sky is 1. The settings
        // must be loaded before LayerName is set, since they bring the names.
        Ship("project.json", Json($"{{'format': 1, 'Layers': ['Default', 'Sky'], 'FirstScene': 'Main', 'Version': '{App.Version}'}}"));

        Assert.Equal("Main", ProjectSettings.Load().FirstScene);
        Assert.Equal(1, new SceneObject { LayerName = "Sky" }.Layer);
    }

    /// <summary>
    /// Kept out of line so that no local or register of the caller still holds the sprite or its
    /// texture, which would keep the weak reference alive.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference LoadAndDrop(Bundle bundle) => new(bundle.Load<Sprite>("Coin")!.Texture);

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static void DropHindrance(Gate gate) => _ = new Hindrance(gate);

    private static (BundleWriter Art, BundleWriter Shop) Writers()
    {
        (BundleWriter art, BundleWriter shop) = (new("art/icons"), new("ui/shop"));
        AssetAddress sheet = art.AddFile("Sheet", "texture", Picture());
        AssetAddress coin = art.AddPart("Coin", "sprite", sheet, new PictureSettings { Rect = new(0, 0, 4, 4) });

        using IDisposable authoring = SceneObject.Authoring();
        Sample panel = Make<Sample>(name: "Panel");
        // The fresh sprite only carries the address of Coin. It makes the shop write a reference
        // into the other bundle, and so depend on art/icons.
        panel.Picture = coin.GiveTo(new Sprite(Texture.White));
        // The arguments run inside out: Panel is added before its Table is set. That works because
        // the writer reads the values when it writes, not when they are added.
        panel.Table = shop.Add("Prices", new Table { Template = shop.Add("Panel", panel.Owner) });
        return (art, shop);
    }

    private sealed class CountingKind() : AssetKind("counted", typeof(Counted))
    {
        public List<bool> DecodedOnMainThread { get; } = [];

        public override object Decode(AssetFile file)
        {
            DecodedOnMainThread.Add(MainThread.IsCurrent);
            return file.ReadBytes();
        }

        public override EngineObject Create(AssetFile file, object decoded) => new Counted();
    }

    /// <summary>
    /// Derives from Table so that it fits the member Table.Next.
    /// </summary>
    private sealed class Counted : Table;

    private sealed class Gate
    {
        /// <summary>
        /// Volatile because the finalizer thread and the test's thread each wait for a value that
        /// the other sets.
        /// </summary>
        public volatile bool IsReached, IsOpen;
    }

    /// <summary>Its finalizer holds up the sweep that finds it.</summary>
    private sealed class Hindrance(Gate gate)
    {
        ~Hindrance()
        {
            gate.IsReached = true;
            // The time limit lets the finalizer thread go on even if the test fails before it
            // opens the gate.
            SpinWait.SpinUntil(() => gate.IsOpen, TimeSpan.FromSeconds(30));
        }
    }
}
