/*
 * Checks how the language manager starts, looks up texts and is torn down, with tables and bundles
 * that are mostly served over HTTP. A test fills the shared Offered entry through Offer or
 * OfferAt, starts the manager and reads the outcome through its queries. Start destroys the
 * manager before it initialises; tests that need the callbacks or flags in between initialise it
 * themselves and advance the frames by hand. Errors that a test provokes are taken or expected in
 * that same test.
 */
using System.Diagnostics;
using Engine.Assets;
using Engine.Platform;
using Pbdef;

namespace Client.Tests;

public sealed class I18NManagerTests : LocalisationTest
{
    /// <summary>
    /// The plain version 1.2 serves a client of 1.20.7…, because that begins with it, and 1.3 does
    /// not. After RegEx| comes a pattern: ^1\.2\. misses since a 0 follows the 2, and one that
    /// cannot be parsed counts as not serving instead of failing the start.
    /// </summary>
    [Theory]
    [InlineData("1.2", true)]
    [InlineData("1.3", false)]
    [InlineData(@"RegEx|^1\.20\.", true)]
    [InlineData(@"RegEx|^1\.2\.", false)]
    [InlineData("RegEx|(", false)]
    [InlineData(@"RegEx|^(\d|\d\d|\.)*(\d+)*\1x", false)]
    public void The_first_entry_that_serves_the_version_is_taken(string version, bool serves)
    {
        // The long run of digits makes the last pattern, with its nested repeats, backtrack until
        // its time is up, which also counts as not serving.
        App.Version = "1.20." + new string('7', 60);
        Offer("Chinese", Pack("Language", "/general.txt", Utf8("k = general")));
        Ship("special.xml", """<a><b name="Language" resourcePath="StreamingAssets://special.txt"/></a>""");
        Ship("special.txt", "k = special");
        var special = new I18NVersionLocalConfig { Version = version };
        special.Ary.Add(new Pbdef.I18NLocalConfig { Name = "Chinese", RetrieverType = "streaming_assets", ResourcePath = "special.xml" });

        // The patterns share one second, however many there are.
        long began = Stopwatch.GetTimestamp();
        // Start puts these ten entries ahead of Offered. If each pattern had a second of its own,
        // the last case would take about ten seconds and miss the bound of five.
        Assert.True(Start([.. Enumerable.Repeat(special, 10)]));
        Assert.InRange(Stopwatch.GetElapsedTime(began).TotalSeconds, 0, 5);

        Assert.Equal(serves ? "special" : "general", Manager.QueryLanguageText("k"));
    }

    [Fact]
    public void A_failed_start_leaves_the_manager_idle_for_another_try()
    {
        List<bool> events = [];
        Manager.onInitializeComplete += events.Add;
        string url = Server.Serve("/c.json", "", 503);
        string root = $$"""[{ "ary": [{ "name": "Chinese", "retrieverType": "http", "resourcePath": "{{url}}" }] }]""";

        Manager.InitializeByJson(JsonUtils.ToArray(JsonUtils.Parse(root)));
        StepUntil(() => events.Count == 1);
        Assert.Equal((false, false, 3), (Manager.Initialized, Manager.Initializing, TakeErrors("unknown error:503")));
        Array.ForEach(["resourceRawBytes = null", "InitializeByJson Failed!", "Default Local Load Error"], text => ExpectError(text));

        // The same address now answers an empty table, which is valid, so the retry can succeed
        // with the configuration remembered from the failed start.
        Server.Serve("/c.json", "[]");
        Manager.InitializeByLastValidConf();
        StepUntil(() => Manager.Initialized);
        Assert.Equal([false, true], events);
        Assert.Equal("Chinese", Manager.GetDefaultLocalName());
    }

    [Theory]
    [InlineData(false, "")]
    [InlineData(true, "Chinese")]
    public void A_start_ends_when_it_is_destroyed_in_its_own_callback(bool beginsAnew, string language)
    {
        var root = new I18NVersionLocalConfigAry();
        root.Ary.Add(Offered);
        Offer("Chinese", Pack("Language", "/texts.txt", Utf8("k = v")));
        List<string> reports = [];
        Manager.Initialize(succ => reports.Add($"first {succ}"), _ =>
        {
            // Destroying here ends the very start that is calling back, so its other callback must
            // stay silent even when a new start follows at once.
            Manager.DestroyForce();
            if (beginsAnew)
                Manager.Initialize(succ => reports.Add($"second {succ}"), null, root);
        }, root);
        // A fixed number of frames passes because without a new start there is no event to wait
        // for, only a silence to confirm.
        Step(20);

        Assert.Equal(beginsAnew ? ["second True"] : [], reports);
        Assert.Equal((beginsAnew, language), (Manager.Initialized, Manager.GetDefaultLocalName()));
    }

    [Fact]
    public void A_listener_can_try_again_when_a_start_has_failed()
    {
        Manager.onInitializeComplete += succ =>
        {
            // The success of the retry reaches this listener as well; without the return it would
            // destroy the manager that has just started.
            if (succ)
                return;
            Server.Serve("/c.json", "[]");
            Manager.DestroyForce();
            Manager.InitializeByLastValidConf();
        };
        string url = Server.Serve("/c.json", "", 404);
        string root = $$"""[{ "ary": [{ "name": "Chinese", "retrieverType": "http", "resourcePath": "{{url}}" }] }]""";

        Manager.InitializeByJson(JsonUtils.ToArray(JsonUtils.Parse(root)));
        Step(30);

        Assert.Equal((true, "Chinese"), (Manager.Initialized, Manager.GetDefaultLocalName()));
        TakeErrors("");
    }

    [Fact]
    public void Patches_come_by_priority_then_the_bundle_then_the_default_language()
    {
        object Patch(int priority, string url) => new { priority, patchTo = "Language", resourcePath = url };
        Offer("Chinese", Pack("Language", "/zh.txt", Utf8("a=zh\nb=zh\nc=zh\nd=zh\nlist0=zh\nlist1=zh")));
        // The patches are listed as 5, 20, 10, so taking the first one listed would give a=5. The
        // one of priority 20 does not exist and must not block those below it.
        Offer("English",
            Pack("Language", "/en.txt", Utf8("a=en\nb=en\nc=en\nlist0=")),
            Patch(5, Server.Serve("/5.txt", "a=5\nb=5")),
            Patch(20, "StreamingAssets://missing.txt"),
            Patch(10, Server.Serve("/10.txt", "a=10")));
        Assert.True(Start());

        Manager.SwitchLocal("English", null);
        StepUntil(() => Manager.Contains("a", "Language", localName: "English"));

        // Both patches have a and the higher priority wins; b is left to patch 5, c to the English
        // bundle, d to Chinese as the default language, and e is nowhere.
        Assert.Equal(["10", "5", "en", "zh", null], "abcde".Select(key => Manager.QueryLanguageText($"{key}")));
        // An empty value counts as found, so list0 stays empty, while list1 is missing in English
        // and comes from Chinese.
        Assert.Equal(["", "zh"], Manager.QueryLanguageTextArray("list")!);
        Assert.Null(Manager.QueryLanguageText("d", localName: "Chinese"));
        TakeErrors("missing.txt");
        ExpectError("resourceRawBytes = null");
    }

    [Theory]
    [InlineData("Deferred", true)]
    [InlineData("OnUse", false)]
    public void A_later_bundle_is_fetched_once_however_many_lookups_miss_it(string policy, bool comesUnasked)
    {
        Offer("Chinese", Pack("Language", "/late.txt", Utf8("k = v"), policy));
        Assert.True(Start());
        // An OnUse bundle must still be absent after five frames in which nobody asked for it. A
        // Deferred one comes by itself, so its lookups have to miss before a frame passes.
        Step(comesUnasked ? 0 : 5);

        Assert.Equal([null, null], [Manager.QueryLanguageText("k"), Manager.QueryLanguageText("k")]);
        Step(5);

        Assert.Equal(("v", 1), (Manager.QueryLanguageText("k"), RequestsFor("/late.txt")));
    }

    [Fact]
    public void Disposal_at_any_moment_of_the_start_leaves_no_bundle_behind()
    {
        var root = new I18NVersionLocalConfigAry();
        root.Ary.Add(Offered);
        byte[] bundle = new BundleWriter("empty").ToBytes();
        Offer("Chinese",
            Pack("A", "/a.assetbundle", bundle), Pack("B", "/b.assetbundle", bundle), Pack("C", "/c.assetbundle", bundle, "Deferred"));
        // The highest count keeps the loop from proving nothing: 3 shows that some round got as
        // far as having all the bundles loaded, the deferred one included.
        int most = 0;
        for (int frames = 0; frames < 10; frames++)
        {
            Manager.Initialize(null, null, root);
            Step(frames);
            most = Math.Max(most, AssetStore.Bundles.Count);
            Manager.DestroyForce();
            // Loads that were under way at the destruction get three frames to finish, and what
            // they bring must not stay either.
            Step(3);
            Assert.Equal((0, false), (AssetStore.Bundles.Count, Manager.Initialized));
        }
        Assert.Equal(3, most);
    }

    [Theory]
    [InlineData("/Chinese.json")]
    [InlineData("/s.zip")]
    public void A_damaged_copy_in_the_cache_is_fetched_anew_and_a_good_one_is_not(string path)
    {
        Offer("Chinese", Pack("Sprite.Localized", "/s.zip", Zip(("a.png", Png(3)))));
        // The text is neither whole JSON nor a zip archive, so it is a damaged copy for both
        // paths.
        I18NHttpCache.Instance.SaveToCache(Server.Url(path), Utf8("{ half"));

        // The first start replaces the bad copy with one request and the second lives on the
        // cache, so the count stays at 1.
        Assert.True(Start() && Start());

        Assert.NotNull(Manager.QueryLocalizedSprite("a"));
        Assert.Equal((1, 1), (RequestsFor(path), TakeErrors("")));
    }

    [Theory]
    [InlineData("http", "{server}/broken.xml", "config is damaged")]
    [InlineData("http", "{server}/broken.xml?v=1.2", "extension not support:2")]
    [InlineData("http", "{folder}/secret.json", "resourceRawBytes = null")]
    [InlineData("http", "file://{folder}/secret.json", "resourceRawBytes = null")]
    [InlineData("StreamingAssets", "../secret.json", "resourceRawBytes = null")]
    [InlineData("StreamingAssets", "{CdnRoot}/secret.json", "resourceRawBytes = null")]
    [InlineData("Resources", "../../secret.json", "resourceRawBytes = null")]
    [InlineData("data_folder", "settings.json", "resourceRawBytes = null")]
    [InlineData("auto", "{server}/broken.xml", "resourceRetriever config incorrect:auto")]
    public void A_table_of_bundles_that_is_damaged_or_out_of_bounds_fails_the_language(string retriever, string path, string reason)
    {
        Server.Serve("/broken.xml", "<a><b");
        // This is a valid empty table, so a path that reached it would let the start succeed and
        // the test fail.
        File.WriteAllText(Path.Combine(TempFolder, "secret.json"), "[]");
        Global.CdnUrl = "..";
        OfferAt("Chinese", path.Replace("{server}", Server.Url()).Replace("{folder}", TempFolder), retriever);

        Assert.False(Start());

        Assert.Contains(reason, Manager.InitializeError);
        // A damaged table must not be kept, or the next start would read the damage from the
        // cache.
        Assert.Null(I18NHttpCache.Instance.Retrieve(Server.Url("/broken.xml")));
        TakeErrors("");
    }

    [Fact]
    public void The_platforms_own_path_comes_before_the_general_one()
    {
        // A dictionary is needed because the name of the platform's key is only known at run time.
        // Both addresses answer, so the text shows which path was chosen.
        Offer("Chinese", new Dictionary<string, string>
        {
            ["name"] = "Language",
            ["resourcePath"] = Server.Serve("/any.txt", "k = any"),
            [$"resourcePath_{Utils.GetPlatformFolder()}"] = Server.Serve("/own.txt", "k = own"),
        });

        Assert.True(Start());

        Assert.Equal("own", Manager.QueryLanguageText("k"));
    }
}
