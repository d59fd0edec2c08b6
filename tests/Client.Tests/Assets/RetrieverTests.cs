/*
 * Exercises the ways to fetch a resource: retrievers chosen by scheme or type, downloads with a
 * time limit, and the caches for files and pictures. Most tests start a routine, step frames until
 * it ends and compare what Record has put into _results, where a failure appears as text with the
 * prefix "failed: ". A local server scripts the faults, such as short bodies, stalls and vanishing
 * connections. Because the same list collects every answer, its length also shows whether a
 * callback came once, twice or not yet.
 */
using System.Collections;
using System.Text;
using Engine;
using Engine.Graphics;
using Engine.Platform;
using Velquin.Testing;

namespace Client.Tests;

public sealed class RetrieverTests : ClientTest
{
    private readonly TestHttpServer _server = new();
    private readonly List<string> _results = [];

    public override void Dispose()
    {
        _server.Dispose();
        base.Dispose();
    }

    [Theory]
    [InlineData("PersistentData://vsync/lc.json", "auto", typeof(FileRetriever_PersistentDataPath), "vsync/lc.json")]
    [InlineData("StreamingAssets://Confs/pdata.conf", "", typeof(FileRetriever_StreamingAssetsFolder), "Confs/pdata.conf")]
    [InlineData("Resources://a://b", null, typeof(FileRetriever_ResourcesFolder), "a://b")]
    [InlineData("https://host/a", null, typeof(FileRetriever_Web), "https://host/a")]
    [InlineData("PersistentData://a", "http", typeof(FileRetriever_Web), "PersistentData://a")]
    [InlineData("persistentdata://a", null, null, "persistentdata://a")]
    [InlineData("http://host/a", "carrier pigeon", null, "http://host/a")]
    public void The_scheme_or_the_type_picks_the_retriever(string url, string? type, Type? expected, string path)
    {
        Assert.Equal(expected, FileRetrieverFactory.GetRetriever(url, type, out string trimmed)?.GetType());
        Assert.Equal(path, trimmed);
    }

    /// <summary>
    /// The placeholder {0} becomes the temp folder, which makes the path absolute. Such a path, or
    /// one with "..", is accepted as long as it ends inside the scheme's own folder: the same d.txt
    /// is found through PersistentData and refused through StreamingAssets.
    /// </summary>
    [Theory]
    [InlineData("StreamingAssets://a/b.txt", "shipped")]
    [InlineData("Resources://Texts/c", "built in")]
    [InlineData("PersistentData://x/../d.txt", "kept")]
    [InlineData("PersistentData://{0}/Data/d.txt", "kept")]
    [InlineData("PersistentData://../Package/a/b.txt", "failed: file not exist")]
    [InlineData("StreamingAssets://{0}/Data/d.txt", "failed: file not exist")]
    [InlineData("gopher://a", "failed: unknown scheme")]
    public void Local_files_answer_inside_the_call_and_only_from_their_own_folder(string url, string expected)
    {
        Ship("a/b.txt", "shipped");
        Ship("BuiltIn/Texts/c.txt", "built in");
        File.WriteAllText(Path.Combine(App.PersistentPath, "d.txt"), "kept");

        // No frame is stepped before the results are compared, so a local retriever has to answer
        // during Start.
        RoutineProxy.Start(FileRetrieverFactory.LoadInRoutine(string.Format(url, TempFolder), Record));

        Assert.Equal([expected], _results);
        if (expected.StartsWith("failed"))
            ExpectError("retrive url failed:");
    }

    [Fact]
    public void A_download_takes_one_frame_and_is_then_served_from_the_cache()
    {
        Global.CdnUrl = _server.Url();
        string url = _server.Serve("/a", "content");
        Assert.Equal(1, Run(new FileRetriever_Http(0).RetriveResourceByPath("{CdnRoot}/a", true, Record)));
        // With the server gone, the second load can succeed only from the cache. It asks with the
        // full address, so the entry must have been stored under the URL with {CdnRoot} already
        // replaced.
        _server.Dispose();
        Run(FileRetrieverFactory.LoadInRoutine(url, Record));

        Assert.Equal(["content", "content"], _results);
    }

    [Fact]
    public void A_truncated_file_is_fetched_again_and_never_cached()
    {
        string url = _server.On("/a", async exchange =>
        {
            // The head promises five bytes, but the first two requests get only two. The count
            // includes the current request: the first retriever uses up one, and the second fails
            // once and gets "whole" on its retry, the third request.
            await exchange.SendHead(5);
            await exchange.Send(Encoding.UTF8.GetBytes(_server.Requests.Count < 3 ? "wh" : "whole"));
        });

        Run(new FileRetriever_Http(0).RetriveResourceByPath(url, true, Record));
        Assert.Null(I18NHttpCache.Instance.Retrieve(url));
        Run(new FileRetriever_Web(1).RetriveResourceByPath(url, true, Record));

        Assert.Matches("^failed: [^;]+;\nwhole$", string.Join('\n', _results));
        ExpectError($"fr:{url} Request Error: ");
        ExpectError($"frw:{url} Request Error: ");
    }

    /// <summary>
    /// The constructor argument counts retries, so 1 means two attempts, whose texts are joined in
    /// one report. RetryTimes of -1 leaves no attempt at all, which gives an error of its own and
    /// sends no request.
    /// </summary>
    [Fact]
    public void Only_the_last_failure_is_reported_with_the_texts_of_all()
    {
        Run(new FileRetriever_Http(1).RetriveResourceByPath(_server.Serve("/a", "gone", 404), false, Record));
        Run(new FileRetriever_Http(1) { RetryTimes = -1 }.RetriveResourceByPath(_server.Url("/a"), false, Record));

        Assert.Equal(["failed: unknown error:404,gone;unknown error:404,gone;", "failed: total download times insufficient"], _results);
        ExpectError("404");
        ExpectError("404");
    }

    [Fact]
    public void A_cache_that_cannot_be_written_does_not_fail_the_download()
    {
        // A file now occupies the place of the cache folder, so nothing can be stored there.
        File.WriteAllText(Path.Combine(App.PersistentPath, "wcache"), "in the way");
        Run(FileRetrieverFactory.LoadInRoutine(_server.Serve("/a", "content"), Record));

        Assert.Equal(["content"], _results);
        ExpectError("wcache");
        ExpectError("wcache");
    }

    [Fact]
    public void An_attempt_that_stands_still_for_twenty_seconds_is_given_up_also_while_the_game_is_halted()
    {
        // Game time stands still from here on, so the limit can run out only if it is measured in
        // unscaled time.
        Engine.Time.GameClock.Scale = 0;
        float progress = 0;
        var retriever = new FileRetriever_Http(0) { OnProgress = value => progress = value };
        RoutineProxy.Start(retriever.RetriveResourceByPath(_server.On("/a", SendHalf), false, Record));
        // Fifty of a hundred bytes have arrived at progress 0.5. The idle time counts from this
        // point, so the steps that follow measure it exactly.
        StepWhileWorkRuns(until: () => { Step(seconds: 0.1); return progress == 0.5f; });

        // At twenty seconds the attempt still lives; it takes one more step of 0.1 to go past the
        // limit.
        Pass(20, longestFrame: 0.1);
        Assert.Empty(_results);
        Step(seconds: 0.1);

        Assert.Equal(["failed: Download Interrupted;"], _results);
        ExpectError("Download Interrupted");
    }

    [Fact]
    public void A_server_that_vanishes_in_the_middle_ends_the_retrieval()
    {
        RoutineProxy.Start(new FileRetriever_Http(1).RetriveResourceByPath(_server.On("/a", SendHalf), false, Record));
        // The first attempt must have reached the server before it is taken down, or both attempts
        // would fail on connecting and no broken transfer would be tested.
        StepWhileWorkRuns(until: () => _server.Requests.Count == 1);
        _server.Dispose();
        StepWhileWorkRuns(until: () => _results.Count > 0);

        // Two texts, each closed by a semicolon, stand for the two attempts.
        Assert.Matches("^failed: [^;]+;[^;]+;$", Assert.Single(_results));
        ExpectError("Request Error");
        ExpectError("Request Error");
    }

    [Fact]
    public void Disposing_ends_the_retrieval_without_another_attempt()
    {
        var retriever = new FileRetriever_Http(3);
        RoutineProxy.Start(retriever.RetriveResourceByPath(_server.On("/a", SendHalf), false, Record));
        retriever.Dispose();
        Step(3);

        // One text despite three permitted retries shows that disposal also ends the attempts
        // still to come.
        Assert.Equal(["failed: Request aborted;"], _results);
    }

    /// <summary>
    /// Without any data the cut comes in the first step past 10 seconds, at 10.5. With data until 9
    /// the download outlives its time and is cut at 12.5, after 3.5 idle seconds. Constant data
    /// helps only up to twice the time, so the cut falls at 20.5.
    /// </summary>
    [Theory]
    [InlineData(10, 0, 10.5)]
    [InlineData(10, 9, 12.5)]
    [InlineData(10, 30, 20.5)]
    public void A_timed_download_is_cut_when_idle_past_its_time_or_at_twice_its_time(float timeout, double busyUntil, double cutAt)
    {
        GameLoop.WaitsForWork = false;
        using var more = new SemaphoreSlim(0);
        var web = new MyWeb(_server.On("/a", Trickle), timeout, isNoCache: true);
        RoutineProxy.Start(web.WaitForFinish((_, isFailed) => _results.Add($"{isFailed}")));

        double now = 0;
        // When the loop ends, now is the time that has passed including the step that brought the
        // result. The bound of 40 keeps a cut that never comes from looping forever.
        for (; _results.Count == 0 && now < 40; now += 0.5)
        {
            Step(seconds: 0.5);
            if (now + 0.5 <= busyUntil && web.CurWeb is { Progress: var before } loader)
            {
                // One release lets the server send one byte. The test waits until the loader has
                // seen it, then steps zero seconds so that the client notices the progress without
                // any time passing.
                more.Release();
                StepWhileWorkRuns(until: () => loader.Progress > before);
                Step(seconds: 0);
            }
        }

        Assert.Equal((cutAt, "True"), (now, Assert.Single(_results)));
        ExpectError("Download timeout");

        async Task Trickle(HttpExchange exchange)
        {
            // A thousand bytes are promised and at most one comes per step, so the download can't
            // complete before the loop's bound.
            await exchange.SendHead(1000);
            while (await more.WaitAsync(TimeSpan.FromSeconds(20)))
                await exchange.Send(new byte[1]);
        }
    }

    [Fact]
    public void Failed_downloads_give_nothing_and_good_ones_pass_every_cache()
    {
        DownloadHelper.Instance.DownloadText(_server.Serve("/a", "content"), _results.Add, 5);
        Step();
        DownloadHelper.Instance.DownloadText(_server.Url("/b"), _results.Add, 5);
        var adapter = new WebAdpater(_server.Url("/b"));
        // The headers can't be read before the request has ended.
        Assert.Throws<InvalidOperationException>(() => adapter.responseHeaders);
        Step();

        // Nothing is served at /b, and the callback still comes, with an empty text.
        Assert.Equal(["content", ""], _results);
        Assert.Equal(("no-cache", "error code:4"), (_server.Requests[0].Headers["Cache-Control"], adapter.error));
        ExpectError("Download error, url = ");
    }

    /// <summary>
    /// A missing texture is recorded as an empty string and a good one as its width, 3. Three
    /// requests reach the server: for the HTML, for the picture, and again after the cached copy
    /// has been spoilt. The local path sends none, and the second good download comes from the
    /// cache.
    /// </summary>
    [Fact]
    public void Only_a_picture_that_decodes_is_cached_and_a_damaged_copy_is_fetched_anew()
    {
        byte[] picture = new Texture(3, 2).EncodePng();
        string url = _server.Serve("/a", "<html>"), local = Path.Combine(TempFolder, "private.png");
        File.WriteAllBytes(local, picture);
        Download(local);
        Download(url);
        Assert.False(DownloadHelper.Instance.IsHasCacheUrl(url));

        _server.Serve("/a", picture);
        Download(url);
        Download(url);
        File.WriteAllText(DownloadHelper.GetLocalCachePath(url), "rot");
        Download(url);

        Assert.Equal(["", "", "3", "3", "3"], _results);
        Assert.Equal(3, _server.Requests.Count);
        ExpectError("not one of the web");
        ExpectError("not a picture");

        void Download(string address)
        {
            int before = _results.Count;
            DownloadHelper.Instance.DownloadTexture(address, texture => _results.Add($"{texture?.Width}"), 5);
            StepUntil(() => _results.Count > before);
        }
    }

    [Fact]
    public void A_picture_with_a_long_tail_is_refused()
    {
        // The picture at the front would decode, but the tail alone has the permitted size, so the
        // whole exceeds it by the length of the picture.
        string url = _server.Serve("/a", [.. new Texture(3, 2).EncodePng(), .. new byte[WebPictures.MostBytes]]);

        DownloadHelper.Instance.DownloadTexture(url, texture => _results.Add($"{texture?.Width}"), 5);
        StepUntil(() => _results.Count == 1);

        Assert.Equal(("", false), (_results[0], DownloadHelper.Instance.IsHasCacheUrl(url)));
        ExpectError("too large");
    }

    /// <summary>
    /// With an empty CdnRoot the first path turns into "../diary". The second becomes the first
    /// after one replacement, so a single check before or between replacements would miss it.
    /// </summary>
    [Theory]
    [InlineData(".{CdnRoot}./diary")]
    [InlineData(".{Cdn{CdnRoot}Root}./diary")]
    public void An_empty_placeholder_leads_no_read_out_of_the_package(string path)
    {
        Ship("anything", "");
        File.WriteAllText(Path.Combine(App.PackagePath, "..", "diary"), "secret");
        Global.CdnUrl = "";
        List<byte[]?> read = [];

        RoutineProxy.Start(FileRetrieverFactory.LoadInRoutine("StreamingAssets://" + path, (_, _, bytes) => read.Add(bytes)));
        RoutineProxy.Start(
            new I18NResourceRetriever_StreamingAssets(0).RetriveResourceByPath(path, false, (_, _, bytes) => read.Add(bytes)));
        StepUntil(() => read.Count == 2);

        TakeErrors("");
        Assert.All(read, Assert.Null);
    }

    [Fact]
    public void Cache_names_are_digests_that_tell_all_characters_apart_in_a_folder_that_is_there()
    {
        // The write creates no folder, so it works only if the cache folder exists already. The
        // file counts as cached although no download put it there.
        File.WriteAllText(DownloadHelper.ConvertUrlToLocalPath("http://a"), "put there by a script");
        Assert.True(DownloadHelper.Instance.IsHasCacheUrl("http://a"));
        Assert.Equal("900150983CD24FB0D6963F7D28E17F72", DownloadHelper.MD5String("abc"));
        // An encoding that turns unknown characters into a question mark would give both addresses
        // the same digest, and one would be served the other's file.
        Assert.NotEqual(DownloadHelper.MD5String("http://a/猫"), DownloadHelper.MD5String("http://a/狗"));
    }

    /// <summary>
    /// Returns what StepUntil counts, which the cache test uses to hold a download to one frame.
    /// </summary>
    private static int Run(IEnumerator routine)
    {
        var handle = RoutineProxy.Start(routine)!;
        return StepUntil(() => handle.IsDone);
    }

    /// <summary>
    /// Promises 100 bytes, sends 50 and keeps the connection open, so the client sees progress 0.5
    /// and then neither data nor an end.
    /// </summary>
    private static async Task SendHalf(HttpExchange exchange)
    {
        await exchange.SendHead(100);
        await exchange.Send(new byte[50]);
        await exchange.Hang();
    }

    private void Record(bool succeeded, string? error, byte[]? bytes) =>
        _results.Add(succeeded ? Encoding.UTF8.GetString(bytes!) : $"failed: {error}");
}
