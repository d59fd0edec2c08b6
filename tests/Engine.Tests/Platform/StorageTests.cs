/*
 * Checks that preferences and secrets reach the disk, survive a restart and withstand damaged or
 * locked files, and that paths and addresses from outside are confined. GameLoop.Reset plays the
 * part of a restart: after it, values must come from the files again. Changes are written on
 * quitting, on Save or about a second after they were made, so the tests pass time or end the loop
 * before they look at a file.
 */
using Engine.Platform;
using Velquin.Testing;

namespace Engine.Tests;

public sealed class StorageTests : EngineTest
{
    private static string PreferenceFile => Path.Combine(App.PersistentPath, "preferences.json");

    [Fact]
    public void Preferences_outlast_the_run_and_keep_their_kind()
    {
        Preferences.Set("name", "灯");
        Preferences.Set("level", 3);
        Preferences.Set("volume", 0.25f);
        Preferences.Set("gone", 1);
        Preferences.Delete("gone");
        App.Quit();
        GameLoop.Run();
        Assert.True(File.Exists(PreferenceFile));

        GameLoop.Reset(Time);
        Assert.Equal(("灯", 3, 0.25f), (Preferences.Get("name", ""), Preferences.Get("level", 0), Preferences.Get("volume", 1f)));
        // A value is only given back as the kind it was stored as: the int 3 is neither a string
        // nor a float here, so the fallbacks return.
        Assert.Equal(("none", 9f, false), (Preferences.Get("level", "none"), Preferences.Get("level", 9f), Preferences.Has("gone")));
    }

    [Fact]
    public void A_change_is_written_a_second_later_for_the_user_alone()
    {
        Preferences.Set("level", 3);
        SecretStore.Set("token", "sesame");
        Pass(0.9);
        Assert.False(File.Exists(PreferenceFile));
        Pass(0.2);

        Assert.DoesNotContain("sesame", File.ReadAllText(PreferenceFile));
        Assert.Equal("sesame", SecretStore.Get("token"));
        // Covers the secrets' file as well; on Windows the check passes without looking, as there
        // are no Unix modes.
        foreach (string file in Directory.GetFiles(App.PersistentPath))
            Assert.True(OperatingSystem.IsWindows() || File.GetUnixFileMode(file) == (UnixFileMode.UserRead | UnixFileMode.UserWrite));
    }

    [Fact]
    public void A_damaged_file_is_set_aside()
    {
        // The JSON breaks off before its braces close. Reading falls back to the default and moves
        // the file aside under a new name.
        File.WriteAllText(PreferenceFile, "{\"level\": {\"int\": 3");

        Assert.Equal(0, Preferences.Get("level", 0));
        ExpectWarning("damaged");
        Assert.True(File.Exists(PreferenceFile + ".damaged"));
    }

    [Fact]
    public void A_file_that_cannot_be_read_for_a_moment_is_not_lost()
    {
        Preferences.Set("kept", 1);
        Preferences.Set("changed", 1);
        Preferences.Set("deleted", 1);
        SecretStore.Set("token", "sesame");
        // Neither Save nor a second's wait comes before this, yet kept is expected at the end, so
        // pending changes must survive the reset.
        GameLoop.Reset(Time);

        string[] files = Directory.GetFiles(App.PersistentPath);
        // Opened without sharing, so the stores cannot read their files until the locks are
        // disposed.
        FileStream[] locks = [.. files.Select(file => new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.None))];
        Preferences.Set("changed", 2);
        Preferences.Delete("deleted");
        Preferences.Save();
        string fresh = "fresh";
        // A store that cannot read its file must refuse, not begin an empty one: GetOrSet returns
        // false and leaves the caller's value alone.
        Assert.Equal((false, false, "fresh"), (SecretStore.Set("other", ""), SecretStore.GetOrSet("token", ref fresh), fresh));
        Array.ForEach(locks, held => held.Dispose());
        Assert.True(TakeErrors("could not be read") > 0);

        Assert.True(SecretStore.GetOrSet("token", ref fresh));
        Assert.Equal("sesame", fresh);
        GameLoop.Reset(Time);
        // The changes made under the lock are merged into the old content: kept is still there,
        // changed is new and deleted is gone.
        Assert.Equal((1, 2, false), (Preferences.Get("kept", 0), Preferences.Get("changed", 0), Preferences.Has("deleted")));
    }

    [Fact]
    public void The_first_question_waits_for_a_program_that_holds_the_file()
    {
        File.WriteAllText(PreferenceFile, """{"level": {"int": 3}}""");
        var held = new FileStream(PreferenceFile, FileMode.Open, FileAccess.Read, FileShare.None);
        // Lets go from another thread after half a second, while Get is still blocking this one.
        using var release = new Timer(_ => held.Dispose(), null, TimeSpan.FromSeconds(0.5), Timeout.InfiniteTimeSpan);

        Assert.Equal(3, Preferences.Get("level", 0));
    }

    /// <summary>
    /// Besides plain climbing, this covers a step up hidden in the middle, one with a trailing
    /// space, which Windows may trim, and backslashes and drive letters, which are refused on other
    /// systems too.
    /// </summary>
    [Theory]
    [InlineData("../up")]
    [InlineData("a/../../up")]
    [InlineData("a/.. /up")]
    [InlineData("/etc/passwd")]
    [InlineData("a\\b")]
    [InlineData("C:x")]
    [InlineData("")]
    public void An_outside_path_cannot_leave_its_folder(string path) => Assert.Throws<ArgumentException>(() => App.Inside("root", path));

    [Theory]
    [InlineData("https://example.org/a b", "https://example.org/a%20b")]
    [InlineData("file:///bin/sh", null)]
    [InlineData("/bin/sh", null)]
    public void Only_web_addresses_are_opened(string url, string? expected)
    {
        string? opened = null;
        App.UrlOpened += address => opened = address;
        App.OpenUrl(url);
        Assert.Equal(expected, opened);
    }
}
