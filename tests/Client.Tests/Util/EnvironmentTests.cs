/*
 * Helpers that touch the machine are checked here: files, the data folder, the screen, opened
 * addresses, build settings and the frame rate. Each test sets the platform, folder or setting it
 * needs, calls the helper and compares what came of it. File tests work below TempFolder, and
 * failures that the helpers log instead of throwing are collected with ExpectError.
 */
using System.Text;
using Engine.Platform;
using Engine.Routines;
using Engine.Time;

namespace Client.Tests;

public sealed class EnvironmentTests : ClientTest
{
    /// <summary>
    /// Neither folder exists beforehand, so the write has to create both. UTF-8 puts its three-byte
    /// mark before the text, and ReadAllText takes it off again.
    /// </summary>
    [Fact]
    public void A_text_file_gets_its_folder_and_mark_and_survives_a_failed_write()
    {
        string path = Path.Combine(TempFolder, "new", "folder", "file");
        FileEx.WriteAllText(path, "a", Encoding.UTF8);

        // Five bytes from offset 1 are more than an array of two holds. The write fails with a
        // logged error and must leave the old content whole.
        FileEx.WriteBytes(path, new byte[2], 1, 5);

        ExpectError();
        Assert.Equal([0xEF, 0xBB, 0xBF, (byte)'a'], FileEx.ReadAllBytes(path));
        Assert.Equal("a", FileEx.ReadAllText(path));
    }

    /// <summary>
    /// Offset 1 and count 2 select the bytes 2 and 3. Without ensureDir the missing folder makes
    /// the write fail, and the routine still ends, with an error that names the path.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_background_write_ends_with_the_whole_file_or_with_an_error(bool ensureDir)
    {
        string path = Path.Combine(TempFolder, "new", "file");

        RoutineHandle write = RoutineProxy.Start(FileEx.WriteAllBytesByCountAsync(path, [1, 2, 3, 4], 1, 2, false, ensureDir))!;
        StepUntil(() => write.IsDone, mostFrames: 1);

        if (ensureDir)
            Assert.Equal([2, 3], File.ReadAllBytes(path));
        else
            ExpectError("WriteAllBytesByCountAsync:Faulted@" + path);
    }

    /// <summary>
    /// Root stands in for the top of the file system, so the Android folders can be made inside
    /// TempFolder. While none exists the engine's own path is given.
    /// </summary>
    [Fact]
    public void The_data_folder_is_the_first_android_place_that_exists_else_the_engines()
    {
        PersistentDataPathUtil.Root = TempFolder;
        Assert.Equal(App.PersistentPath, PersistentDataPathUtil.persistentDataPath);

        string card = Directory.CreateDirectory(Path.Combine(TempFolder, "mnt/sdcard/Android/data", App.Identifier)).FullName;
        Assert.Equal(Path.Combine(card, "files"), PersistentDataPathUtil.persistentDataPathExternal);
        // Looking for a usable place must not leave trial files behind.
        Assert.Empty(Directory.GetFiles(card, "*", SearchOption.AllDirectories));
    }

    /// <summary>
    /// 1024 by 768 is 4:3 and counts as a tablet, but on Android only. Its scale of 0.7496 equals
    /// 1024 / 1366.
    /// </summary>
    [Theory]
    [InlineData(PlatformKind.Android, 1024, true, 0.7496)]
    [InlineData(PlatformKind.Android, 1366, false, 1)]
    [InlineData(PlatformKind.Linux, 1024, false, 1)]
    public void Only_squat_phone_screens_are_tablets(PlatformKind kind, int width, bool isTablet, double scale)
    {
        (int widthBefore, int heightBefore) = (Screen.Width, Screen.Height);
        App.Kind = kind;
        Screen.SetSize(width, 768);
        (bool, double) seen = (Utils.IsPadResolution(), Math.Round(Utils.GetMainSceneScale(), 4));
        // The size is shared by all tests, so it is put back before the assertion, which might
        // throw.
        Screen.SetSize(widthBefore, heightBefore);

        Assert.Equal((isTablet, scale), seen);
    }

    /// <summary>
    /// A file path, a program name and an empty text are dropped without a call. What is opened has
    /// its special characters escaped: the space becomes %20 and the &amp; in the store's id %26.
    /// </summary>
    [Fact]
    public void Only_web_addresses_are_opened()
    {
        List<string> opened = [];
        App.UrlOpened += opened.Add;
        Array.ForEach(["file:///etc/passwd", "calc.exe", "", "https://game.example/a b"], Utils.OpenUrl);
        App.Kind = PlatformKind.Android;
        Utils.ToAppStoreWithAnotherApp("a&b");
        // A delegate made anew from the same list and method equals the one added, so this really
        // removes it.
        App.UrlOpened -= opened.Add;

        Assert.Equal(["https://game.example/a%20b", "https://play.store.example/store/apps/details?id=a%26b"], opened);
    }

    /// <summary>
    /// With no sandbox set the mark vanishes together with its dot. "Dev" is put in as "dev.", in
    /// lower case.
    /// </summary>
    [Fact]
    public void The_build_settings_reach_version_and_addresses()
    {
        Assert.Equal("https://host", Utils.ComposeSandboxUrl("https://[#SandBox]host", "", "."));
        GameSettings.Instance.SandBox = "Dev";
        GameSettings.Instance.versionCode = 57;

        Assert.Equal("https://dev.host", Utils.ComposeSandboxUrl("https://[#SandBox]host", "", "."));
        Assert.Equal(App.Version + ".57", Global.fullVersion);
    }

    /// <summary>
    /// The long write is still under way when the short one is asked for. If it finished last, the
    /// file would have 30,000,000 bytes instead of 1, so writes to one path must keep their order,
    /// also when the second is not a background write.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_later_of_two_writes_to_one_file_wins_although_the_first_is_long_and_in_the_background(bool isSecondToo)
    {
        string path = Path.Combine(TempFolder, "raced");
        RoutineProxy.Start(FileEx.WriteAllBytesByCountAsync(path, new byte[30_000_000], 0, 30_000_000));
        if (isSecondToo)
            RoutineProxy.Start(FileEx.WriteAllBytesByCountAsync(path, [7], 0, 1));
        else
            FileEx.WriteAllBytes(path, [7]);
        Step(3);

        Assert.Equal(1, new FileInfo(path).Length);
    }

    /// <summary>
    /// A rate of 0 changes neither the clock nor the stored preference; both stay at 45.
    /// </summary>
    [Fact]
    public void A_chosen_frame_rate_is_used_and_kept()
    {
        Utils.SetTagetFrameRate(45);
        Utils.SetTagetFrameRate(0);

        Assert.Equal((45, 45), (GameClock.TargetFrameRate, Preferences.Get(Config.FRAME_RATE_KEY, 0)));
    }
}
