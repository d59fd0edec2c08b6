/*
 * Runs the updater of loose files against a local HTTP server that plays the file host. A test
 * puts files and their list on the server with Entry and Offer, lets Update step the client until
 * the download has finished, and then reads the player's folder with Stored. Covered are the
 * fetching of changes, the retry after a wrong digest, forbidden paths and the version check that
 * comes before a download.
 */
using System.Text.Json;
using Engine.Platform;
using Velquin.Testing;

namespace Client.Tests;

public sealed class LooseFileTests : ClientTest
{
    private readonly TestHttpServer _server = new();
    private readonly UpdateVersion _updater;

    public LooseFileTests()
    {
        UpdateSettings.Current.PluginFileServer = _server.Url("/");
        _updater = Make<UpdateVersion>();
    }

    public override void Dispose()
    {
        _server.Dispose();
        base.Dispose();
    }

    [Fact]
    public void Only_what_changed_is_fetched_and_the_list_survives_any_name()
    {
        // The first name holds Chinese characters and a quotation mark, which a list written
        // without escaping would not survive.
        Offer(Entry(@"voice\Android", "语音\".bin", "v1", "hello"), Entry("", "map.bin", "m1", "hills"));
        Update();
        Assert.Equal("hello", Stored(PluginPathControl.GetPluginPath("v1")!));

        // Only the content of map.bin differs, and with it the MD5 in the list; the names stay, so
        // the digest alone must reveal the change. Hence one file is counted, not two.
        Offer(Entry(@"voice\Android", "语音\".bin", "v1", "hello"), Entry("", "map.bin", "m1", "lakes"));
        Update();
        Assert.Equal((1, 1), (_updater.GetProgressInfo().Count, _updater.GetProgressInfo().Done));
        Assert.Equal(("hello", "lakes"), (Stored(PluginPathControl.GetPluginPath("v1")!), Stored("map.bin")));

        // With the local list deleted and an empty one offered, the path of v1 must still be
        // known.
        File.Delete(Path.Join(App.PersistentPath, "config.txt"));
        Offer();
        Update();
        Assert.NotNull(PluginPathControl.GetPluginPath("v1"));
    }

    [Fact]
    public void A_wrong_file_is_not_written_but_asked_for_again_ever_more_rarely()
    {
        Offer(Entry("maps", "map.bin", "m1", "hills"));
        // Entry has already put the digest of "hills" into the list, so this answer can't match
        // it.
        _server.Serve("/tavrel/maps/m1", "forged");
        _updater.StartCheckUpdate();
        Pass(60, 0.25);
        // Sixty seconds bring only five to nine attempts, because the waits between them grow.
        Assert.InRange(TakeErrors("wrong MD5"), 5, 9);
        Assert.False(Directory.Exists(Path.Combine(App.PersistentPath, "maps")));

        _server.Serve("/tavrel/maps/m1", "hills");
        // No new check is started; the retries still pending pick up the right content.
        StepUntil(_updater.GetDownloadFinish, seconds: 0.25);
        Assert.Equal("hills", Stored("maps/map.bin"));
    }

    /// <summary>
    /// The last name ends in a dot and a space, which Windows drops from file names, so it would
    /// hit Preferences.json there.
    /// </summary>
    [Theory]
    [InlineData("..", "diary")]
    [InlineData("./vsync", "lc.json")]
    [InlineData("wcache", "0123")]
    [InlineData("", "secrets.json")]
    [InlineData(".", "Preferences.json. ")]
    public void Files_stay_in_the_players_folder_and_away_from_the_clients_own(string folder, string name)
    {
        Offer(Entry(folder, name, "x", "evil"));
        Update();

        ExpectError("is not allowed");
        // The single request is the one for the list; the forbidden file isn't even asked for, and
        // the update still finishes.
        Assert.Single(_server.Requests);
    }

    /// <summary>
    /// In both cases the files under res_path are downloaded; only the opening of the page depends
    /// on the server that answered. The file: address is not opened in either.
    /// </summary>
    [Theory]
    [InlineData(true, new[] { "https://store.example/app" })]
    [InlineData(false, new string[0])]
    public void The_version_check_starts_the_download_and_opens_only_web_pages_that_somebody_vouches_for(bool isOwn, string[] pages)
    {
        using TestHttpServer versions = isOwn ? new() : TestHttpServer.Elsewhere();
        List<string> opened = [];
        App.UrlOpened += opened.Add;
        Offer(Entry("maps", "map.bin", "m1", "hills"));
        UpdateSettings.Current.AppCheckUrl = versions.Serve("/check", JsonSerializer.Serialize(
            new { android_path = "https://store.example/app", ios_path = "file:///bin/sh", res_path = _server.Url("/tavrel/") }));

        _updater.RunRoutine(_updater.CheckVersion());
        StepUntil(_updater.GetDownloadFinish);
        _updater.RunRoutine(_updater.CheckVersion());
        // A repeated check takes back the finished state at once, before any frame is stepped.
        Assert.False(_updater.GetDownloadFinish());

        Assert.Equal(pages, opened);
        Assert.Contains("\"res_ver\":\"0.0.0.1\"", versions.Requests[0].Text);
        Assert.Equal("hills", Stored("maps/map.bin"));
    }

    private static string Stored(string path) => File.ReadAllText(Path.Join(App.PersistentPath, path));

    /// <summary>
    /// Serves the content under its fake name and returns the matching list entry, whose property
    /// names become the JSON keys. Backslashes turn into slashes in the URL only; the list keeps
    /// the path as given.
    /// </summary>
    private object Entry(string path, string real_name, string fake_name, string content)
    {
        _server.Serve($"/tavrel/{path.Replace('\\', '/')}/{fake_name}", content);
        return new { path, real_name, fake_name, md5 = Utils.StringToMD5(content) };
    }

    /// <summary>
    /// Each call replaces the list served before, so a test can change the offer between two
    /// updates.
    /// </summary>
    private void Offer(params object[] list) => _server.Serve("/tavrel/config.txt", JsonSerializer.Serialize(new { list }));

    private void Update()
    {
        _updater.StartCheckUpdate();
        StepUntil(_updater.GetDownloadFinish);
    }
}
