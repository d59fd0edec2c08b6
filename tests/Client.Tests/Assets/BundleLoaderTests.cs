/*
 * Exercises the layer below the assets: the manager that counts the users of each bundle and its
 * dependencies, the loaders for disk, server and raw copies, and the holders and standalone
 * managers built beside it. A load answers an operation that is finished by stepping the loop, and
 * every load needs its own Unload or ReturnBack. InMemory lists the bundles alive at the moment,
 * so the tests compare it before and after a release. Bundles are shipped enciphered unless a test
 * needs a plain one.
 */
using Engine;
using Engine.Assets;
using Engine.Graphics;
using Engine.Platform;
using Engine.Scene;
using Engine.Time;
using glib;
using Velquin.Testing;

namespace Client.Tests;

public sealed class BundleLoaderTests : BundleTest
{
    [Fact]
    public void Loads_share_one_bundle_that_leaves_with_its_last_user_and_its_dependencies_later()
    {
        (AssetBundleOperation first, AssetBundleOperation second) = (AssetBundleManager.Load(Shop), AssetBundleManager.Load(Shop));
        Finish(first);
        SceneObject panel = first.assetBundle!.Load<SceneObject>("Panel")!;
        Assert.Same(first.assetBundle, second.assetBundle);
        // Each load of the shop also counts on the icons that it depends on, hence two.
        Assert.Equal(2, Loader.GetReferencedCount(Icons));

        AssetBundleManager.Unload(Shop);
        Assert.Equal([Icons, Shop], InMemory);

        // The last user is gone: the shop leaves within this call and its panel is destroyed with
        // it. The icons lost their last user too, but wait for their turn, which comes within 23
        // frames.
        AssetBundleManager.Unload(Shop);
        Assert.Equal([Icons], InMemory);
        Assert.True(panel == null);
        Assert.InRange(StepUntil(() => InMemory.Length == 0), 1, 23);
    }

    [Fact]
    public void Released_bundles_leave_one_in_23_frames_and_come_back_without_their_file_until_then()
    {
        string[] names = ShipMany(3);
        Array.ForEach(names, name => Finish(AssetBundleManager.Load(name)));
        Array.ForEach(names, AssetBundleManager.Unload);
        StepUntil(() => InMemory.Length == 2);
        // Without its file the bundle can only come back from memory, where it waits to be
        // unloaded.
        File.Delete(FileOf(names[1]));

        AssetBundleOperation revived = AssetBundleManager.Load(names[1]);
        Assert.False(revived.isDone);
        // The revived bundle has left the queue, so the next to go is the third, 23 frames after
        // the first.
        Assert.Equal(23, StepUntil(() => InMemory.Length == 1));
        Assert.True(revived.assetBundle != null);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_bundle_that_is_not_needed_when_it_arrives_is_unloaded(bool loadedSynchronouslyMeanwhile)
    {
        // The synchronous load reads plain bundles only, so the icons are shipped as one for both
        // rows.
        ShipBundle(Icons, IconBundle());
        AssetBundleManager.Load(Icons);
        if (loadedSynchronouslyMeanwhile)
            AssetBundleManager.LoadSync(Icons);
        // This drops one reference. Alone it was the only one, and the arriving bundle is
        // unloaded; after the synchronous load one remains, and the bundle must be there once, not
        // twice.
        AssetBundleManager.Unload(Icons);
        Step(10);

        Assert.Equal(loadedSynchronouslyMeanwhile ? [Icons] : [], InMemory);
        Assert.Equal(loadedSynchronouslyMeanwhile, AssetBundleManager.GetLoaded(Icons) != null);
    }

    [Fact]
    public void The_ninth_file_waits_for_one_of_eight()
    {
        AssetBundleOperation[] loads = Array.ConvertAll(ShipMany(9), AssetBundleManager.Load);
        Finish(loads[0]);
        // The eight that started together end in the same frame as the first, and the ninth has
        // only now got its place.
        Assert.Equal(8, loads.Count(load => load.isDone));
        Assert.NotNull(Finish(loads[8]).assetBundle);
    }

    [Theory]
    [InlineData(200, true)]
    [InlineData(404, false)]
    public void A_bundle_with_an_address_comes_from_the_server(int status, bool arrives)
    {
        using var server = new TestHttpServer();
        // The file is enciphered under its full name with the "-7", while the game asks for the
        // bundle without it. SetUrlByFileName connects the two.
        server.Serve($"/AssetBundles/{Utils.GetPlatformFolder()}/art/new-icons-7", Enciphered("new-icons-7", IconBundle()), status);
        Global.AssetBundleBaseUrl = server.Url("/");
        Assert.Equal("art/new-icons", AssetBundleManager.SetUrlByFileName("art/new-icons-7"));

        AssetBundleOperation load = Finish(AssetBundleManager.Load("art/new-icons"));
        // A single request is made in both rows, so a 404 is final and is not tried again.
        Assert.Equal((arrives, arrives, 1), (load.assetBundle != null, load.error is null, server.Requests.Count));
        if (!arrives)
            ExpectError("404");
    }

    [Fact]
    public void A_load_that_stalls_four_times_is_given_up()
    {
        using var server = new TestHttpServer();
        GameLoop.WaitsForWork = false;
        Loader.SetURL(Icons, server.On("/icons", exchange => exchange.Hang()));
        AssetBundleOperation load = AssetBundleManager.Load(Icons);
        float began = GameClock.Now;
        StepUntil(() => load.isDone, seconds: 0.1);

        Assert.Equal(("Load Idle", null), (load.error, load.assetBundle));
        // Four tries of 20.5 to 21 seconds without progress make 82 to 84 seconds in all, with one
        // error for each try.
        Assert.InRange(GameClock.Now - began, 4 * 20.5, 4 * 21);
        for (int tries = 0; tries < 4; tries++)
            ExpectError("idle while loading ab");
    }

    [Fact]
    public void The_web_variant_without_a_disk_deciphers_in_memory()
    {
        using var server = new TestHttpServer();
        using var variant = new WebGLEngineWebRequestABLoader(Icons, server.Serve("/file", Enciphered(Icons, IconBundle())), 0);
        Finish(variant.Start());
        StepUntil(() => variant.isDone);

        Assert.NotNull(variant.assetBundle!.Load<Sprite>("Gem"));
    }

    [Fact]
    public void A_holder_releases_only_its_own_references()
    {
        (AssetsBundleRequestHolder one, AssetsBundleRequestHolder other) = (new(), new());
        string? made = null;
        Finish(one.LoadBundleAndObject(Shop, "Panel", (instance, param) => made = $"{instance.Name} {param}", 7));
        Finish(one.LoadBundle(Shop));
        Finish(other.LoadBundle(Shop));

        Assert.Equal("Panel(Clone) 7", made);
        // The holder has two references to the shop: the first return leaves one and answers
        // false, the second drops the last and answers true, and a return with nothing left
        // answers true as well.
        Assert.Equal([false, true, true], [one.ReturnBack(Shop), one.ReturnBack(Shop), one.ReturnBack(Shop)]);
        one.DestroyAll();
        // The other holder still has its reference, which DestroyAll of the first must not take.
        Assert.Contains(Shop, InMemory);

        other.DestroyAll();
        AssertNothingIsLeft();
    }

    [Fact]
    public void Standalone_loaders_go_by_the_spelling_and_unload_only_when_asked()
    {
        var manager = new StandaloneAssetsBundleManager();
        // The two spellings get a loader each, so the same bundle is in memory twice.
        Finish(manager.LoadBundle("Art/Icons"));
        Finish(manager.LoadBundle(Icons));
        // This drops the last reference but is told not to unload, so it answers false and the
        // bundle stays. The next return finds no reference left and unloads it.
        Assert.False(manager.ReturnBack(Icons, unloadOnNoRef: false));
        Assert.Equal([Icons, Icons], InMemory);

        Assert.True(manager.ReturnBack(Icons, unloadOnNoRef: true));
        manager.DestroyAll();
        Assert.Empty(InMemory);
    }

    [Fact]
    public void A_failed_standalone_load_calls_every_waiter_back_and_is_tried_again()
    {
        var manager = new StandaloneAssetsBundleManager();
        List<SceneObject?> results = [];
        // This loader expects an enciphered file, so the plain one makes it fail.
        ShipBundle(Icons, IconBundle());
        RoutineProxy.Start(manager.LoadObjFromBundle(Icons, "Panel", (template, _) => results.Add(template), null));
        Finish(manager.LoadObjFromBundle(Icons, "Panel", (template, _) => results.Add(template), null));
        Assert.Equal([null, null], results);
        // Failed loads count as well: two references give false and then true, and a third return
        // finds nothing and answers false. Only after that does the load below start afresh.
        Assert.Equal([false, true, false], [ReturnBack(), ReturnBack(), ReturnBack()]);
        ExpectError("Load Failed");

        ShipBundle(Icons, Enciphered(Icons, IconBundle()));
        Finish(manager.LoadBundle(Icons));
        Assert.Equal([Icons], InMemory);

        bool ReturnBack() => manager.ReturnBack(Icons, unloadOnNoRef: true);
    }

    [Fact]
    public void A_standalone_loader_destroyed_in_any_frame_leaves_nothing()
    {
        for (int frames = 0; frames < 6; frames++)
        {
            var loader = new StandaloneAssetBundleLoader(Icons);
            RoutineProxy.Start(loader.Load());
            Step(frames);
            loader.Destroy();
            // Time for a load that was under way to arrive: a bundle that the destroyed loader
            // failed to drop would show up now.
            Step(6);
            Assert.Empty(InMemory);
        }
    }

    [Fact]
    public void A_bundle_cannot_bring_a_service_or_a_developers_tool()
    {
        var writer = new BundleWriter("evil");
        SceneObject trap = new("Trap") { Active = false };
        trap.Add<GameDebuger>();
        trap.Add<SplashComponent>();
        writer.Add("Trap", trap);

        SceneObject loaded = Bundle.FromBytes(writer.ToBytes(), Origin.Publisher, "evil")!.Load<SceneObject>("Trap")!;
        ExpectError("may not carry GameDebuger");
        // The debugger component is dropped with an error while the splash component is kept, so
        // the check goes by type and does not reject the whole object.
        Assert.Equal((false, true), (loaded.Get<GameDebuger>() != null, loaded.Get<SplashComponent>() != null));
    }

    [Theory]
    [InlineData(null, 8)]
    [InlineData("downloaded", 4)]
    [InlineData("deleted", 8)]
    public void The_raw_loader_prefers_the_remembered_copy(string? remembered, int side)
    {
        // The side of the texture tells the copies apart: 4 for the remembered one, 8 for the
        // shipped one. The row "deleted" remembers a path where no file was written.
        File.WriteAllBytes(Path.Join(TempFolder, "downloaded"), Enciphered(Icons, IconBundle(side: 4)));
        Preferences.Set("_local_path_art/icons", remembered is null ? "" : "file://" + Path.Join(TempFolder, remembered));
        GRawVersionBundleLoader? loader = null;
        GRawVersionBundleLoader.LoadRawVersionRes("Art/Icons", "Background", (done, _) => loader = done);
        StepUntil(() => loader is not null);

        Assert.Equal(side, loader!.LoadedAssetBundle!.Load<Texture>("Coin")!.Width);
        // The remembered path is empty after the load in each row, even where the copy could be
        // used.
        Assert.Equal("", GRawVersionBundleLoader.LoadBundlePathFromPref(Icons));
        if (remembered == "deleted")
        {
            ExpectError("deleted");
            ExpectError("try load by default");
        }
    }

    private static string[] ShipMany(int count)
    {
        string[] names = [.. Enumerable.Range(0, count).Select(number => $"art/set{number}")];
        // Each bundle is enciphered under its own name, so one file cannot stand in for another.
        Array.ForEach(names, name => ShipBundle(name, Enciphered(name, IconBundle(name))));
        return names;
    }
}
