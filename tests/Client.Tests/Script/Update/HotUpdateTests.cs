/*
 * Drives the version system through whole updates against a local test host and checks what is
 * asked, fetched, stored and served. Most tests change the offered files or the settings, publish,
 * and step the run with Check up to its question or outcome and with Answer beyond it. The
 * questions name the bytes still to be fetched, so their numbers follow from the lengths of the
 * offered texts. Other tests put a server of their own in the place of the version host, to see
 * how odd, slow or foreign answers are treated.
 */
using System.IO.Compression;
using System.Net;
using System.Text;
using Engine.Graphics;
using Engine.Platform;
using Engine.Scene;
using glib;
using Velquin.ContentPacker.Shipping;
using Velquin.Server;
using Velquin.Testing;

namespace Client.Tests;

public sealed class HotUpdateTests : UpdateTest
{
    [Fact]
    public void A_first_start_downloads_what_the_package_lacks_and_a_second_nothing()
    {
        // This consent comes before there is a question and must not count: the run still stops at
        // "download 18?", and five more frames fetch no file. The 18 bytes are "rows", "clouds"
        // and "old code", 4 + 6 + 8.
        Player.ConfirmHotUpdate(true);
        Assert.Equal("download 18?", Check());
        Step(5);
        Assert.DoesNotContain(Host.Requested, path => path.StartsWith("files/"));

        Assert.Equal("done", Answer());
        AssertCurrent();
        Assert.Equal(3, Host.Requested.Count);
        Assert.Equal(Progress.OrderBy(report => report.Int0), Progress);
        Assert.Equal(new ParamDataBusInt3(18, 18), Progress[^1]);
        // Publishing the same files again yields the same version, so the call can serve as the
        // expected value.
        Assert.Equal(Publish().Version, Preferences.Get(GVersionSystem.VERSION_KEY, ""));
        Assert.Equal("127.0.0.1:4321", ServerHostConfig.GetDevTcpServer());
        Assert.Equal("clouds", File.ReadAllText(Address.LocalPath(Versions.GetRealFilePath(@"hres\sa\art\sky"))!));

        Restart();
        Assert.Equal("done", Check());
        Assert.DoesNotContain(Host.Requested, path => path.StartsWith("files/"));
        AssertCurrent();
    }

    [Fact]
    public void A_changed_file_alone_is_fetched_and_what_is_no_longer_needed_goes()
    {
        StartAndAgree();
        Offered[Shipped] = "howdy";
        Offered[Table] = "more rows";
        Offered.Remove(Art);
        Publish();

        Assert.Equal("done", StartAndAgree());
        Assert.Equal([$"files/{DownloadPathOf(Table)}", $"files/{DownloadPathOf(Shipped)}"], Host.Requested.Order());
        AssertCurrent();

        // With its old text the file equals the packaged one again, so the start ends without a
        // question and the package's copy serves in place of the downloaded "howdy".
        Offered[Shipped] = "hello";
        Publish();
        Assert.Equal("done", Check());
        Assert.True(Versions.IsFileInPackage("hres/sa/" + Shipped) && Versions.IsFileInPackageOrDownloaded("hres/sa/" + Shipped));
        AssertCurrent();
    }

    /// <summary>The benchmark "update" measures the same in seconds, with hashing and writing.</summary>
    [Fact]
    public void The_run_takes_one_frame_a_file_and_fetches_nothing_twice()
    {
        for (int i = 0; i < 40; i++)
            Offered[$"art/{i}"] = $"picture {i}";
        Publish();
        // One file less than offered, because the package already has the shipped one.
        int files = Offered.Count - 1;
        WaitForHotUpdateConfirm? eager = null;
        // The callback consents at once, so no frame is lost to waiting. The variable is set to
        // null first because the lambda refers to it.
        eager = new((_, _, _) => eager!.ConfirmHotUpdate(true), null, null);

        RoutineProxy.StartWithoutStop(Versions.DetectLatestVersionInRoutine(eager));

        // Two frames are allowed on top of one per file, and three requests on top of one per
        // file. A file fetched twice would break the second count.
        Assert.InRange(StepUntil(() => Outcome == "done"), files, files + 2);
        Assert.Equal(files + 3, Host.Requested.Count);
    }

    [Fact]
    public void A_downloaded_bundle_serves_instead_of_the_packages_and_is_deciphered_under_its_own_name()
    {
        BundleTest.ShipBundle("art/icons", BundleTest.IconBundle(side: 8));
        // The package's icon is 8 pixels wide and the downloaded one 16, so the width below tells
        // which bundle was read. The key name is "icons", the last part of the path.
        OfferedBytes[$"AssetBundles/{Utils.GetPlatformFolder()}/art/icons"] = Cipher.Encipher(BundleTest.IconBundle(side: 16), "icons");
        Publish();
        Check();
        Answer();

        GameAssetRequest coin = BundleTest.Finish(GameAssets.LoadAsync<Sprite>("Art/Icons/Coin"));

        Assert.Equal(16, ((Sprite)coin.asset!).Texture.Width);
    }

    [Fact]
    public void A_player_who_declines_gets_nothing()
    {
        Check();

        Assert.Null(Answer(yes: false));
        Assert.Empty(Host.Requested);
        Assert.Empty(CachedFiles);
    }

    [Theory]
    [InlineData("-", false)]
    [InlineData("", true)]
    public void A_server_without_a_version_lets_the_game_start(string version, bool usesDownloads)
    {
        StartAndAgree();
        // An update is complete before the version disappears. With "-" the downloaded table is no
        // longer used, with an empty answer it stays in use, and in both cases the wait for the
        // update must end.
        File.WriteAllText(Path.Combine(HostFolder, "version.txt"), version);

        Assert.Equal("done", StartAndAgree());
        Assert.Equal(usesDownloads, Versions.IsFileInLocalData("hres/sa/" + Table));
        Run(Versions.WaitForUpdateComplete());
    }

    [Fact]
    public void Size_and_digest_may_stand_in_the_path_alone_and_the_package_list_may_be_enciphered()
    {
        // One entry loses its digest and another has the size 0. The question still says 18, so
        // the 6 bytes of the second must come from its path.
        EditEntry(Table, entry => entry.AsObject().Remove("M"), sign: true);
        EditEntry(Art, entry => entry["S"] = 0, sign: true);
        Ship("lc.json", Cipher.Encipher(File.ReadAllBytes(Path.Combine(App.PackagePath, "lc.json")), "lc.json"));

        Assert.Equal("download 18?", Check());
        Assert.Equal("done", Answer());
        AssertCurrent();
    }

    [Fact]
    public void An_unreachable_server_is_sought_under_its_aliases_and_then_on_the_mirror()
    {
        using var mirror = new TestHttpServer();
        WebSettings.Current.MirrorBaseUrl = mirror.Url("/m");
        UpdateSettings.Current.VersionHost = Host.Address.Replace("127.0.0.1", "localhost");
        // Of the aliases only d003 has an address, so the others cause no request to the host.
        DnsResolver.LookUp = name => Task.FromResult<IPAddress[]>(name == "d003.localhost" ? [IPAddress.Loopback] : []);
        Host.Faults = _ => FileFault.Error;
        Assert.Equal("can not retrieve version!", Check());
        Assert.Equal(4 + 1, Host.Requested.Count);
        Assert.Equal(2, mirror.Requests.Count);

        // The mirror now answers the path it was asked for first, and one more request to it is
        // enough.
        mirror.Serve(mirror.Requests[0].Path, """{"v":"-"}""");
        Assert.Equal("done", Check());
        Assert.Equal(3, mirror.Requests.Count);
        TakeErrors("Request Error");
    }

    [Theory]
    [InlineData("updates.test:81", "http://updates.test:81")]
    [InlineData("https://updates.test:443", "https://updates.test:443")]
    public void The_version_host_may_name_its_scheme(string setting, string root) =>
        Assert.Equal(root, new UpdateSettings { VersionHost = setting }.VersionRoot);

    [Fact]
    public void A_version_answer_from_the_open_web_does_not_choose_where_the_player_logs_in()
    {
        using var server = TestHttpServer.Elsewhere();
        server.Serve("/api/getver", """{"v":"-","game":"127.0.0.1:666"}""");
        UpdateSettings.Current.VersionHost = server.Url()["http://".Length..];

        Assert.Equal("done", Check());

        Assert.Equal(HostSettings.Current.DevelopmentGame, GameSettings.Instance.GetInUseTcpServerHost());
        Assert.DoesNotContain("666", HostSettings.Current.DevelopmentGame);
    }

    [Fact]
    public void An_alias_that_leads_to_this_machine_does_not_choose_where_the_player_logs_in()
    {
        using var server = new TestHttpServer();
        server.Serve("/api/getver", """{"v":"-","game":"127.0.0.1:666"}""");
        // The answer really comes from the loopback address, but by way of another host's name,
        // and that is not enough to let it name the game server.
        DnsResolver.LookUp = name => Task.FromResult<IPAddress[]>(name == "d003.updates.invalid" ? [IPAddress.Loopback] : []);
        UpdateSettings.Current.VersionHost = $"updates.invalid:{server.Port}";

        Assert.Equal("done", Check());

        Assert.DoesNotContain("666", HostSettings.Current.DevelopmentGame);
        TakeErrors("Request Error");
    }

    [Fact]
    public void A_version_server_that_dribbles_is_given_up_like_a_silent_one()
    {
        using var server = new TestHttpServer();
        server.On("/api/getver", async exchange =>
        {
            await exchange.SendHead(length: 60_000);
            // Each byte arrives soon after the last, so a limit on silence alone would never
            // strike. At one byte per millisecond or slower the answer takes a minute at least,
            // and the time limit has to cover the whole of it.
            for (int sent = 0; sent < 60_000; sent++)
            {
                await exchange.Send(new byte[1]);
                await Task.Delay(1);
            }
        });
        UpdateSettings.Current.VersionHost = server.Url()["http://".Length..];
        Begin();

        StepWhileWorkRuns(() =>
        {
            // Each step advances the game's clock by half a second, so the test need not wait for
            // the limit in real time.
            Step(1, seconds: 0.5);
            return Outcome != null;
        });

        Assert.Equal("can not retrieve version!", Outcome);
        Assert.Equal(server.Requests.Count, TakeErrors("Request timeout"));
    }

    [Fact]
    public void A_few_bytes_that_unpack_to_an_absurd_answer_are_refused()
    {
        using var server = new TestHttpServer();
        // A megabyte of spaces packs into very little, so the limit has to count unpacked bytes.
        // Spaces after the object are valid JSON, which leaves the size as the only reason to
        // refuse.
        byte[] answer = Compress($$"""{"v":"-"}{{new string(' ', 1 << 20)}}""");
        UpdateSettings.Current.VersionHost = server.Url()["http://".Length..];
        server.On("/api/getver", exchange => exchange.Answer(answer, 200, "Content-Encoding: gzip"));

        Assert.Equal("can not retrieve version!", Check());
        Assert.Equal(server.Requests.Count, TakeErrors("too large"));
    }

    [Theory]
    [InlineData("127.0.0.1:7183", true)]
    [InlineData("https://127.0.0.1", true)]
    [InlineData("updates.example", false)]
    public void Without_a_network_only_a_version_server_on_this_machine_is_asked(string host, bool isAsked)
    {
        App.Reachability = Reachability.None;
        UpdateSettings.Current.VersionHost = host;
        UIHotUpdatePanel panel = Make<UIHotUpdatePanel>();
        panel._objNetworkUnReachableIndicator = new SceneObject("No network");

        // The first MoveNext tells the cases apart: true means that the routine goes on to ask the
        // server, false that it ended at once, and then the indicator must show.
        Assert.Equal(isAsked, panel.SyncVersionOnGameStart().MoveNext());

        Assert.Equal(!isAsked, panel._objNetworkUnReachableIndicator.Active);
    }

    [Fact]
    public void A_single_file_is_checked_before_it_is_handed_out_or_kept()
    {
        const string Wanted = "hres/sa/" + Art;
        Check();
        Answer(yes: false);
        List<string?> got = [];
        void Take(byte[]? bytes) => got.Add(bytes is null ? null : Encoding.UTF8.GetString(bytes));

        // Three downloads follow but only two results: one of the failing ones hands over null and
        // the other does not call Take at all. The damaged bytes never reach it.
        Host.Faults = _ => FileFault.Corrupted;
        Run(Versions.DownloadDynamicResFile(Wanted, Take));
        ExpectError("arrived damaged");
        Assert.True(Versions.IsFileNeedDownload(Wanted));

        Host.Faults = null;
        Run(Versions.DownloadDynamicResFile("hres/sa/unknown", Take));
        Run(Versions.DownloadDynamicResFile(Wanted, Take));
        Assert.Equal([null, "clouds"], got);
        Assert.False(Versions.IsFileNeedDownload(Wanted));

        Restart();
        // The single file was kept, so its 6 bytes are missing from the 18 that a first start asks
        // for.
        Assert.Equal("download 12?", Check());
    }

    private static byte[] Compress(string text)
    {
        var bytes = new MemoryStream();
        // The braceless using closes the packer before the bytes are taken. GZipStream writes its
        // last block and trailer only then, and ToArray still works on the closed stream.
        using (var packing = new GZipStream(bytes, CompressionLevel.Optimal))
            packing.Write(Encoding.UTF8.GetBytes(text));
        return bytes.ToArray();
    }
}
