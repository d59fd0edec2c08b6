/*
 * Checks how portraits and pictures are loaded from addresses: built-in heads, downloads, the disk
 * cache with its index, failures, and thumbnails made from raw bytes. Most tests serve an answer
 * on the local _host, attach a loader to an image, step the game loop and then look at the sprite,
 * the number of requests and the callbacks. Show does the attaching for HeadImage and counts
 * callbacks in _callbacks. Restart drops the downloader but leaves the files under
 * App.PersistentPath, which is how the cache tests get from a first download to a read from disk.
 */
using System.Reflection;
using System.Text;
using Engine;
using Engine.Assets;
using Engine.Graphics;
using Engine.Platform;
using Engine.Scene;
using Engine.UI;
using Velquin.Testing;

namespace Client.Tests;

public sealed class PortraitTests : WidgetTest
{
    private const string Index = "img_cache/used_time_text/CacheTextureList";

    private readonly TestHttpServer _host = new();
    /// <summary>
    /// Five pixels wide, while the built-in heads are 101 to 130 wide, so a width of 5 proves that
    /// the downloaded picture is shown.
    /// </summary>
    private readonly byte[] _picture = Painted(5, (_, _) => Color.Red).EncodePng();
    private int _callbacks;

    public PortraitTests() =>
        Global.assets.heads = [.. Enumerable.Range(1, 30).Select(number => new Sprite(new Texture(100 + number, 1)))];

    public override void Dispose()
    {
        _host.Dispose();
        base.Dispose();
    }

    [Theory]
    [InlineData("", 1)]
    [InlineData("head/7", 7)]
    [InlineData("head/", 27)]
    [InlineData("file:///etc/passwd", 27)]
    public void Other_addresses_than_the_webs_name_built_in_heads(string address, int head)
    {
        Assert.Same(Global.GetHead(head), Show(address).Sprite);
        // No frame has run since Show, so a built-in head has to be set and reported within
        // SetHead itself.
        Assert.Equal(1, _callbacks);
    }

    [Fact]
    public void A_portrait_is_fetched_once_served_from_disk_after_a_restart_and_renewed_after_a_day()
    {
        string url = _host.Serve("/a.png", _picture);
        Image[] images = [Show(url), Show(url)];
        UnloadScene();
        // The array still holds references to the destroyed images. Their == operator is what
        // tells that they are gone; Assert.Null would look at the reference and fail.
        Assert.All(images, image => Assert.True(image == null));
        Step(5);
        Assert.Equal(0, _callbacks);

        // The times add up: the passes run at 0, 23 and 25 hours. The one request counted in the
        // first pass was made for the images that were unloaded above; only the last pass is
        // beyond a day and asks again.
        foreach ((double hoursLater, int requests) in new[] { (0.0, 1), (23, 1), (2, 2) })
        {
            Restart();
            Time.Advance(hoursLater * 3600);
            Image image = Show(url, Make<Canvas>());
            Step(5);
            Assert.Equal(5, image.Sprite!.Texture.Width);
            Assert.Equal(requests, _host.Requests.Count);
        }
        Assert.Equal(3, _callbacks);
        // Renewing the picture has to replace its line in the index, not add a second one.
        Assert.Single(File.ReadAllLines(PathOf(Index)));
    }

    [Theory]
    [InlineData("missing")]
    [InlineData("no picture")]
    [InlineData("too wide")]
    [InlineData("too long")]
    [InlineData("silent")]
    public void A_bad_answer_leaves_the_placeholder_and_the_next_request_tries_again(string fault)
    {
        string url = _host.On("/a.png", exchange => fault switch
        {
            "missing" => exchange.Answer("", 404),
            "no picture" => exchange.Answer("<html>"),
            "too wide" => exchange.Answer(new Texture(5000, 1).EncodePng()),
            "too long" => exchange.SendHead(1 << 29).ContinueWith(_ => exchange.Hang()).Unwrap(),
            _ => exchange.Hang(),
        });
        GameLoop.WaitsForWork = fault != "silent";
        Image image = Show(url);
        // The request must have reached the host before time is moved on, so that the 21 seconds
        // pass while it is open.
        StepWhileWorkRuns(until: () => _host.Requests.Count == 1);
        if (fault == "silent")
            Pass(21, longestFrame: 0.1);
        GameLoop.WaitsForWork = true;
        Step(5);
        Assert.Same(Global.GetHead(1), image.Sprite);

        _host.Serve("/a.png", _picture);
        Show(url);
        Step(5);
        // This looks at the first image, not the one just added: the second request for the same
        // address has to fill both. Two Show calls give two callbacks, whether the first came with
        // the failure or later.
        Assert.Equal(5, image.Sprite!.Texture.Width);
        Assert.Equal(2, _callbacks);
    }

    [Fact]
    public void A_portrait_may_come_slowly_while_it_comes()
    {
        using var more = new SemaphoreSlim(0);
        string url = _host.On("/a.png", async exchange =>
        {
            await exchange.SendHead(_picture.Length);
            // Half the length plus one cuts the picture into exactly two pieces, each sent after
            // one Release. The 20 seconds keep the handler from waiting forever when a test fails
            // early.
            foreach (byte[] piece in _picture.Chunk(_picture.Length / 2 + 1))
            {
                await more.WaitAsync(TimeSpan.FromSeconds(20));
                await exchange.Send(piece);
            }
        });
        GameLoop.WaitsForWork = false;
        Image image = Show(url);
        // The two waits make 30 seconds, more than the 21 that end a silent request in the test
        // above. The picture can only arrive if the time-out starts again with the data received,
        // hence the wait for Progress between them.
        Pass(15, longestFrame: 0.1);
        more.Release();
        StepWhileWorkRuns(until: () => RunningRequest().Progress > 0);

        Pass(15, longestFrame: 0.1);
        more.Release();
        StepWhileWorkRuns(until: () => image.Sprite?.Texture.Width == 5);
    }

    [Fact]
    public void A_portrait_far_larger_than_any_head_is_made_smaller_beside_the_game()
    {
        string url = _host.Serve("/a.jpg", new Texture(4096, 1024).EncodeJpeg());
        long before = GC.GetAllocatedBytesForCurrentThread();
        Image image = Show(url);
        Step(5);

        Assert.Equal((512, 128), (image.Sprite!.Texture.Width, image.Sprite.Texture.Height));
        // The counter covers the calling thread alone. The full picture has 4,194,304 pixels,
        // which even at one byte each would exceed the 1 MiB allowed here, so decoding it into
        // managed memory on the game's thread would show.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1 << 20);
        // The cached file must hold the reduced picture, so that a later read has no large one to
        // decode.
        Assert.Equal(new Int2(512, 128), Texture.SizeOf(File.ReadAllBytes(PathOf($"img_cache/{Utils.StringToMD5(url)}.bytes"))));
    }

    [Theory]
    [InlineData("picture")]
    [InlineData("index")]
    public void A_damaged_cache_ends_in_a_new_download_and_one_callback(string what)
    {
        string url = _host.Serve("/a.png", _picture);
        Show(url);
        Step(5);
        Restart();
        // The same text serves as a broken picture and as a broken index, with a nameless entry, a
        // name that leads out of the folder, and zero characters.
        File.WriteAllText(PathOf(what == "index" ? Index : $"img_cache/{Utils.StringToMD5(url)}.bytes"), "=\n../../x=1\n\0\0");

        Image image = Show(url);
        Step(8);
        Assert.Equal(5, image.Sprite!.Texture.Width);
        Assert.Equal(2, _callbacks);
        Assert.Equal(2, _host.Requests.Count);
    }

    [Fact]
    public void A_damaged_file_of_a_head_that_was_replaced_meanwhile_changes_nothing()
    {
        string url = _host.Serve("/a.png", _picture);
        Show(url);
        Step(5);
        Restart();
        File.WriteAllText(PathOf($"img_cache/{Utils.StringToMD5(url)}.bytes"), "damaged");

        Image image = Show(url);
        // One step lets the load from disk begin. The head is then changed before the damage is
        // dealt with, and the late failure may neither replace head 7 nor cause a second request.
        Step();
        image.Get<HeadImage>()!.SetHead("head/7", null);
        Step(8);
        Assert.Same(Global.GetHead(7), image.Sprite);
        Assert.Single(_host.Requests);
    }

    [Fact]
    public void A_damaged_file_is_not_replaced_for_a_head_that_is_to_stay_off_the_disk()
    {
        string url = _host.Serve("/a.png", _picture);
        string file = PathOf($"img_cache/{Utils.StringToMD5(url)}.bytes");
        Show(url);
        Step(5);
        Restart();
        File.WriteAllText(file, "damaged");

        HeadImageDownload.instance.GetImageFromUrl(url, dontCache: true, null, _ => _callbacks++);
        Step(8);
        // The damaged file has to be deleted although nothing is written in its place.
        Assert.Equal((2, false), (_callbacks, File.Exists(file)));
    }

    [Fact]
    public void A_full_cache_gives_up_its_oldest_picture()
    {
        string[] names = [.. Enumerable.Range(0, 100).Select(number => $"{number:x32}")];
        // The values are the distances from position 40, so the smallest, 0, stands in the middle
        // of the list. Dropping simply the first or the last line would fail the test.
        FileEx.WriteAllText(PathOf(Index), string.Concat(names.Select((name, at) => $"{name}={Math.Abs(at - 40)}\n")), Encoding.UTF8);
        File.WriteAllText(PathOf($"img_cache/{names[40]}.bytes"), "");
        Show(_host.Serve("/a.png", _picture));
        Step(5);

        Assert.Equal([names[40]], names.Except(File.ReadAllLines(PathOf(Index)).Select(line => line[..32])));
        Assert.False(File.Exists(PathOf($"img_cache/{names[40]}.bytes")));
    }

    [Fact]
    public void A_picture_by_address_reports_only_what_it_shows()
    {
        List<bool> reports = [];
        var picture = Put<Image>().Owner.Add<UICdnImage>();
        picture.SetDownloadCompleteCallback(reports.Add);
        picture.url = _host.Serve("/a.png", _picture);
        Step(5);
        picture.url = _host.Url("/b.png");
        // Setting the same address twice may report its failure only once, as the list of reports
        // below shows.
        picture.url = _host.Url("/b.png");
        Step(5);
        Assert.False(picture.Owner.Active);

        // The object was switched off by the failure, and a new address must still load and be
        // reported.
        picture.url = _host.Url("/a.png");
        Step(5);
        Assert.Equal([true, false, true], reports);
        Assert.True(TakeErrors("404") > 0);
    }

    [Fact]
    public void A_picture_that_stands_in_for_a_missing_one_gives_way_to_the_next_address()
    {
        List<bool> reports = [];
        var picture = Put<Image>().Owner.Add<UICdnImage>();
        string standIn = _host.Serve("/a.png", _picture);
        picture.SetDownloadCompleteCallback(isShown =>
        {
            reports.Add(isShown);
            if (!isShown)
                picture.url = standIn;
        });
        picture.url = "";
        picture.url = _host.Serve("/b.png", _picture);
        Step(10);
        Assert.Equal([false, true], reports);
    }

    /// <summary>
    /// An ASTC block takes 16 bytes. At 8 by 8 pixels a block, 16 by 8 needs 32 bytes and fits,
    /// while 16 by 16 needs 64 and gives no texture. The name with 2048 asks for 4096 bytes, so the
    /// header's width of 24 counts; that takes three blocks, 48 bytes, and 47 are too few.
    /// </summary>
    [Theory]
    [InlineData("a.b.16.8", 32, 0, 16)]
    [InlineData("a.b.16.16", 32, 0, null)]
    [InlineData("a.b.2048.8", 48, 8, 24)]
    [InlineData("plain", 48, 6, null)]
    [InlineData("plain", 47, 8, null)]
    public void A_thumbnail_takes_its_size_from_name_or_header_when_the_bytes_suffice(string name, int length, byte block, int? width)
    {
        Texture.SetSupported(TextureFormat.Astc8x8, true);
        byte[] header = block == 0 ? [] : [0x13, 0xAB, 0xA1, 0x5C, block, block, 1, 24, 0, 0, 8, 0, 0, 1, 0, 0];
        var holder = new SceneObject { Active = false }.Add<ImageThumbHolder>();
        // Switched off here so that IsEnabled being true at the end must be the holder's doing,
        // also where no texture results.
        holder.IsEnabled = false;
        holder._imageData = new TextFile([.. header, .. new byte[length]]) { Name = name };
        holder.Owner.Active = true;
        // Support is a static setting. It is put back before the assertions, so a failed one can't
        // leave it on for other tests.
        Texture.SetSupported(TextureFormat.Astc8x8, false);

        Assert.Equal(width, holder.Texture?.Width);
        Assert.True(holder.IsEnabled);
    }

    private static string PathOf(string file) => Path.Combine(App.PersistentPath, file);

    private static HttpRequest RunningRequest()
    {
        // The field is private and found by its name, so renaming it breaks this at run time, not
        // at compile time. Single also demands that exactly one request is running.
        FieldInfo running = typeof(HttpRequest).GetField("Running", BindingFlags.Static | BindingFlags.NonPublic)!;
        return ((HashSet<HttpRequest>)running.GetValue(null)!).Single();
    }

    private static void Restart() => EngineObject.DestroyNow(HeadImageDownload.instance.Owner);

    private Image Show(string address, Component? parent = null)
    {
        Image image = Put<Image>(parent: parent);
        image.Owner.Add<HeadImage>().SetHead(address, () => _callbacks++);
        return image;
    }
}
