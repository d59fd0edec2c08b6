/*
 * Exercises asset loading from the view's side: a path leads to a shared, counted request, the
 * request to a bundle and its dependencies, and a stub or routine hands the result to a callback.
 * Whoever receives a request owns one reference and has to unload it; a request without users
 * lingers until a sweep takes it, and its bundles follow. Most tests therefore load, release or
 * break off, and finish with AssertNothingIsLeft. Errors that a test provokes are taken by
 * ExpectError or TakeErrors.
 */
using System.Runtime.CompilerServices;
using Engine;
using Engine.Assets;
using Engine.Graphics;
using Engine.Routines;
using Engine.Scene;
using Engine.Time;
using Engine.UI;
using Velquin.Testing;

namespace Client.Tests;

public sealed class AssetRequestTests : BundleTest
{
    [Fact]
    public void A_view_gets_its_template_and_sprites_by_path_from_enciphered_bundles()
    {
        List<string> calls = [];
        SceneObject? view = null;
        AssetLoadStub<SceneObject> stub = ObjectUtils.LoadGameAssets(Panel, (_, _, instance) => view = (SceneObject?)instance, false)!;
        // This call comes after the view has been made but before the stub counts as complete,
        // hence "False" in the expected text.
        stub.SetFinalFullSelfCall(done => calls.Add($"{view?.Name} {done.HasComplete}"));
        Finish(stub.WaitForComplete());

        Assert.Equal(["Panel(Clone) False"], calls);
        Assert.Same(Finish(GameAssets.LoadAsync<Sprite>(Coin)).asset, view!.Get<Image>()!.Sprite);
        // The finished stub has gone back to its pool, and the next Get for the path hands out the
        // same one.
        Assert.Same(stub, AssetLoadStub<SceneObject>.Get(Panel));
    }

    [Fact]
    public void Users_share_a_request_and_a_released_one_is_taken_back()
    {
        GameAssetRequest request = Finish(GameAssets.LoadAsync<Sprite>(Coin));
        // The request is found by its path, so asking for another type adds a second reference to
        // it.
        Assert.Same(request, GameAssets.LoadAsync<Texture>(Coin));
        // Three releases for two references: the surplus one must not take the count below zero,
        // or the load further down would not bring it back to 1.
        Array.ForEach([1, 2, 3], _ => request.Unload());
        // Four seconds are less than the five after which an unused request is swept, so the next
        // load still finds it.
        Pass(4);

        Assert.Same(request, GameAssets.LoadAsync<Sprite>(Coin));
        // This is longer than the time limit of a load, which must not strike a request that is
        // already done.
        Pass(70, longestFrame: 1);
        Assert.Equal((false, 1, null), (request.MoveNext(), request.ReferencedCount, request.ErrorWhenLoadFromWeb));
        Assert.True(request.asset is Sprite && request.asset != null);
    }

    [Fact]
    public void The_sweep_takes_the_oldest_of_four_at_once_and_the_others_after_five_seconds_but_not_while_loading()
    {
        // Loading in reverse makes the last of IconNames the oldest. It is gone after four seconds
        // because four are unused at once, while the other three stay for their five seconds.
        foreach (string icon in IconNames.Reverse())
            Finish(GameAssets.LoadAsync<Sprite>("Art/Icons/" + icon)).Unload();
        Pass(4);
        Assert.Equal(["Coin", "Gem", "Key"], GameAssets.Requests.Select(request => request.asset!.Name).Order());

        // While the game is loading the sweep rests, so even a long idle time takes none of the
        // three.
        Global.gameStatus = GameStatus.Loading;
        Idle();
        Assert.Equal(3, GameAssets.Requests.Count);

        Global.gameStatus = GameStatus.Login;
        AssertNothingIsLeft();
    }

    [Theory]
    [InlineData(Shop, "missing", "Request Error")]
    [InlineData(Shop, "cut", "damaged")]
    [InlineData(Shop, "no bundle", "ui/shop cannot be read as a bundle")]
    [InlineData(Icons, "missing", "Request Error")]
    [InlineData(Icons, "plain and cut", "art/icons cannot be read as a bundle")]
    public void A_bad_bundle_ends_in_one_error_and_a_callback_and_the_next_load_tries_again(string bundle, string fault, string error)
    {
        byte[] good = File.ReadAllBytes(FileOf(bundle));
        // "cut" loses nine bytes of the enciphered file, "no bundle" deciphers to 99 bytes that
        // are no bundle, and "plain and cut" is never enciphered. "missing" falls into the last
        // branch too, but its file is deleted right after.
        ShipBundle(bundle, fault switch { "cut" => good[..^9], "no bundle" => Enciphered(bundle, new byte[99]), _ => IconBundle()[..99] });
        if (fault == "missing")
            File.Delete(FileOf(bundle));

        GameAssetRequest? failed = null;
        Finish(ObjectUtils.LoadGameAssetsEnumerator(Panel, (request, instance) => failed = instance is null ? request : null));
        // Icons is a bundle that the shop needs, so a fault there must fail the panel with the
        // same message as a fault in the shop itself.
        Assert.Equal("AssetBundle is null", failed!.ErrorWhenLoadFromWeb);
        ExpectError(error);

        ShipBundle(bundle, good);
        Assert.NotNull(Finish(GameAssets.LoadAsync<SceneObject>(Panel)).asset);
        // The failed request is released twice, and the second release must not touch the count of
        // the good one that was loaded since.
        failed.Unload();
        failed.Unload();
        AssertNothingIsLeft();
    }

    [Theory]
    [InlineData("Art/Icons/Unknown", 1)]
    [InlineData("Art/Icons/", 0)]
    public void A_name_that_the_bundle_lacks_ends_every_wait_with_one_warning(string path, int warnings)
    {
        List<Sprite?> results = [];
        // Both calls wait on the same request, so two callbacks with null go with one warning. A
        // path that ends in a slash asks for an empty name, which gives null without the warning.
        ObjectUtils.LoadSpriteRes(path, (_, sprite) => results.Add(sprite), false);
        ObjectUtils.LoadSpriteRes(path, (_, sprite) => results.Add(sprite), false);
        Step(10);

        Assert.Equal([null, null], results);
        Assert.Equal(warnings, Logged.Count(entry => entry.Text.Contains("art/icons gives no Sprite \"Unknown\"")));
    }

    [Fact]
    public void A_bundles_name_cannot_lead_out_of_its_folder()
    {
        // A readable bundle is shipped first, so that the null answers come from the refused name
        // and not from a missing file.
        Ship("private", IconBundle());

        Assert.Null(Finish(AssetBundleManager.Load("../../private")).assetBundle);
        Assert.Null(AssetBundleManager.LoadSync("../../private"));
        Assert.Equal(2, TakeErrors("is no name of a bundle"));
    }

    [Fact]
    public void A_load_that_never_ends_is_reported_as_slow_and_then_times_out_without_the_stubs_callback()
    {
        using var server = new TestHttpServer();
        // The exchange never ends, so the loop must not wait for outstanding work between its
        // frames.
        GameLoop.WaitsForWork = false;
        // With the game's time standing still, the time limit can only be reached if it is counted
        // in unscaled time.
        GameClock.Scale = 0;
        Loader.SetURL(Icons, server.On("/icons", exchange => exchange.Hang()));
        AssetLoadStub<Sprite> stub = ObjectUtils.LoadSpriteRes(Coin, (_, _) => Assert.Fail("called"), false)!;
        GameAssetRequest request = stub.AssetRequest!;

        // At one second a frame the load is given up in frame 61. The stub has then given back its
        // reference, and its callback, which would fail the test, is left out.
        Assert.Equal(61, StepUntil(() => stub.HasComplete, seconds: 1));
        Assert.Equal(("Load Timeout", 0), (request.ErrorWhenLoadFromWeb, request.ReferencedCount));
        ExpectError("Beyond MaxTime:" + Coin);
        ExpectError("Timeout:" + Coin);
    }

    [Theory]
    [InlineData("host destroyed")]
    [InlineData("stub abandoned")]
    [InlineData("routine stopped")]
    [InlineData("holder destroyed")]
    [InlineData("image destroyed")]
    public void A_view_that_closes_in_any_frame_of_its_load_leaves_nothing(string how)
    {
        // Closing after 0 to 8 frames meets the load in its different stages: not begun, under
        // way, and already called back.
        for (int frames = 0; frames < 9; frames++)
        {
            GameAssetRequest? received = null;
            Action close = Open(how, request => received = request);
            Step(frames);
            close();
            received?.Unload();
            // Cleared so that a callback which comes after the closing would be noticed: it would
            // set the variable again while AssertNothingIsLeft runs the loop.
            received = null;
            AssertNothingIsLeft();
            Assert.Null(received);
        }
    }

    [Fact]
    public void A_load_that_nobody_asks_back_from_leaves_nothing()
    {
        // Without a callback no one receives the request, so the loader has to give back the
        // reference itself.
        Finish(ObjectUtils.LoadGameAssetsTemplate(Panel, null, false)!.WaitForComplete());
        Finish(ObjectUtils.LoadGameAssetsTemplateEnumerator(Panel, null));
        Finish(ObjectUtils.LoadTextureRes(Coin, null, null));
        Assert.NotEmpty(GameAssets.Requests);

        AssertNothingIsLeft();
    }

    [Fact]
    public void A_view_opened_and_closed_a_thousand_times_leaves_no_bundle_texture_or_request()
    {
        HashSet<int> templates = [];
        List<WeakReference> made = [];
        for (int round = 0; round < 1000; round++)
        {
            templates.Add(OpenAndClose(made));

            // Pauses of every length meet the request and its bundles in every stage of leaving.
            Step(round % 90, seconds: 0.1);
        }

        AssertNothingIsLeft();
        GC.Collect();
        // Each reload makes a template with a new id. Fewer than 1000 ids prove that some rounds
        // took back a lingering request, and at least 100 prove that others had to load anew.
        Assert.InRange(templates.Count, 100, 900);

        // The idle stub remembers its last template, which names its texture; both are destroyed.
        object[] remembered = [.. made.Select(reference => reference.Target).OfType<object>().Distinct()];
        Assert.InRange(remembered.Length, 0, 2);
        Assert.All(remembered, target => Assert.True(EngineObject.Missing(target)));
    }

    [Fact]
    public void A_stub_survives_a_callback_that_fails_or_abandons_it_for_another_load()
    {
        Sprite? gem = null;
        AssetLoadStub<Sprite>? stub = null;
        stub = ObjectUtils.LoadSpriteRes(Coin, (_, _) =>
        {
            // Inside its own callback the stub is given up, taken from the pool again for Gem, and
            // then left by an exception. The cleanup after the first callback must not end the
            // second load.
            stub!.DestroyForce();
            Assert.Same(stub, ObjectUtils.LoadSpriteRes("Art/Icons/Gem", 1, 2, (_, sprite, _, p2) => gem = p2 is 2 ? sprite : null, false));
            throw new InvalidOperationException("from the view");
        }, false);
        StepUntil(() => gem is not null);

        ExpectError("from the view");
    }

    [Fact]
    public void A_batch_stays_done()
    {
        GameAssetRequest? batch = null;
        // One request stands for the three names. The unknown one answers null and does not keep
        // the batch from being done.
        Finish(ObjectUtils.LoadTextureResBatch("Art/Icons", request => batch = request, "Coin", "Unknown", "Gem"));

        Assert.Equal((true, false), (batch!.isDone, batch.MoveNext()));
        Assert.Equal(("Gem", null), (batch.getBatchAssetByName("Gem")!.Name, batch.getBatchAssetByName("Unknown")));
    }

    [Fact]
    public void A_synchronous_load_is_counted_and_reads_only_plain_bundles()
    {
        // The shipped icons are enciphered, which the synchronous way does not read. After the
        // plain bundle has replaced them the same call works.
        Assert.Null(GameAssets.Load<Sprite>(Coin));
        ExpectError("cannot be read as a bundle");

        ShipBundle(Icons, IconBundle());
        Sprite coin = GameAssets.Load<Sprite>(Coin)!;
        Assert.Same(coin, GameAssets.Load<Sprite>(Coin));
        // Two loads made two references. The release by path leaves one, so the sprite outlives
        // the idle time; the release by object below drops the last.
        GameAssets.Unload(Coin);
        Idle();
        Assert.True(coin != null);

        GameAssets.Unload(coin);
        GameAssets.UnloadUnusedAssets();
        Assert.Empty(InMemory);
    }

    [Fact]
    public void A_dynamic_sprite_hides_its_image_while_it_loads_and_uses_its_cache_at_once()
    {
        Image image = Make<Image>();
        GameAssetRequest? cache = null;
        RoutineHandle loading = RoutineProxy.Start(Utils.SetDynamicSprite(image, Coin, null, request => cache = request))!;
        Assert.False(image.Owner.Active);
        StepUntil(() => loading.IsDone);
        Assert.Equal((true, 8f), (image.Owner.Active, ((RectTransform)image.Transform).Size.X));

        Image other = Make<Image>();
        // With the cached request the sprite is set within this call, before any frame passes, and
        // the callback stays out because nothing was loaded.
        RoutineProxy.Start(Utils.SetDynamicSprite(other, Coin, cache, _ => Assert.Fail("loaded again")));
        Assert.Same(image.Sprite, other.Sprite);
    }

    [Fact]
    public void The_preloads_fill_what_they_find_and_leave_the_rest_empty()
    {
        var common = new BundleWriter("preload/common");
        using (SceneObject.Authoring())
            common.Add("GlobalCanvas", new SceneObject("GlobalCanvas"));
        // "TopTip" is left out of this bundle on purpose, and its absence must cost one error and
        // not the rest of the preload.
        common.Add("UIGrey", new Material(Shader.Default));
        ShipBundle(common.Name, Enciphered(common.Name, common.ToBytes()));
        ShipBundle("artres/bufficon", IconBundle("artres/bufficon"));
        // The loader in use is destroyed before the new manifest is shipped, so that the preloads
        // meet the bundles named there. "effects/enterstage" is listed without a file and must
        // fail alone.
        EngineObject.DestroyNow(Loader.Owner);
        ShipManifest(("artres/bufficon", []), ("effects/enterstage", []));
        Finish(Global.assets.PreLoadAssets());
        Finish(Global.assets.LoadPreBundles());

        Assert.True(Global.assets.globalCanvasTemplate!.IsTemplate);
        Assert.Equal("UIGrey", Global.assets.GetImageGreyMaterial(Make<Image>())!.Name);
        Assert.True(Global.assets.bundleBuffAssetBundle!.Contains("Gem"));
        ExpectError("TopTip");
        ExpectError("enterstage");
    }

    /// <summary>Starts a load in one of the ways that views have, and answers how that view closes.</summary>
    private static Action Open(string how, Action<GameAssetRequest> receive)
    {
        Image host = Make<Image>();
        // The cases that break off the switch close by destroying the host, as the last line
        // shows. The two that return early close through the stub or the holder and leave the host
        // alone.
        switch (how)
        {
            case "host destroyed":
                ObjectUtils.LoadGameAssetsTemplate(Panel, (request, _) => receive(request), false)!.SetHostObject(host);
                break;
            case "stub abandoned":
                return ObjectUtils.LoadGameAssetsTemplate(Panel, (request, _) => receive(request), false)!.DestroyForce;
            case "routine stopped":
                host.RunRoutine(ObjectUtils.LoadGameAssetsTemplateEnumerator(Panel, (request, _) => receive(request)));
                break;
            case "holder destroyed":
                var holder = new GameAssetsRequestHolder();
                RoutineProxy.Start(holder.LoadAsync(Panel));
                // The same path is loaded twice, so the holder has to release two references when
                // it is destroyed.
                RoutineProxy.Start(holder.LoadAsync(Panel));
                return holder.Destroy;
            default:
                RoutineProxy.Start(Utils.SetDynamicSprite(host, Coin, null, receive));
                break;
        }

        return () => EngineObject.DestroyNow(host.Owner);
    }

    /// <summary>
    /// Kept out of line so that its locals, which hold the view, texture and request, are gone with
    /// its frame. Inlined into the loop they could stay reachable, and the weak references of the
    /// caller would prove nothing.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static int OpenAndClose(List<WeakReference> made)
    {
        (GameAssetRequest? request, SceneObject? view) = (null, null);
        ObjectUtils.LoadGameAssets(Panel, (loaded, _, instance) => (request, view) = (loaded, (SceneObject?)instance), false);
        StepUntil(() => view is not null);
        Texture texture = view!.Get<Image>()!.Sprite!.Texture;
        Assert.True(texture != null);
        made.AddRange([new(view), new(texture), new(request), new(request!.asset)]);
        ObjectUtils.DisposeGameAssetAndObj(request, view);
        // The request has been released but not yet swept, so it still has its template. The same
        // id in two rounds means that the request was taken back.
        return request.asset!.InstanceId;
    }
}
