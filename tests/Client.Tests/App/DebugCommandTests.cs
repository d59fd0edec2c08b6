/*
 * Checks which typed lines the debugger accepts and what they switch on, and that a custom host
 * outlasts a restart except in a release build. Effects are read from the preferences, the
 * settings and the loop's wish to quit.
 */
using Engine;
using Engine.Platform;

namespace Client.Tests;

public sealed class DebugCommandTests : ClientTest
{
    [Theory]
    [InlineData("!@fps", true, "Debug.FPS")]
    [InlineData("!@LANG", true, "Debug.LanguageSelector")]
    [InlineData("!@Log", true, "Debug.Logger")]
    [InlineData("!@CGI reset", true, null)]
    [InlineData("!@CGI", false, null)]
    [InlineData("!@CHAT", false, null)]
    [InlineData("fps", false, null)]
    public void A_command_is_known_in_any_case_but_only_to_a_debugger_that_exists(string line, bool isKnown, string? switchedOn)
    {
        // Has to come before GetInstance: without a debugger even a valid line is refused.
        Assert.False(GameDebuger.ExcuteCommand(line));
        GameDebuger.GetInstance();

        Assert.Equal((isKnown, false), (GameDebuger.ExcuteCommand(line), GameLoop.IsQuitting));
        // Find returns null when no key is 1, which is what the rows without a key expect.
        Assert.Equal(switchedOn, Array.Find(["Debug.FPS", "Debug.LanguageSelector", "Debug.Logger"], key => Preferences.Get(key, 0) == 1));
    }

    [Theory]
    [InlineData(Platform.Default, true)]
    [InlineData(Platform.Release, false)]
    public void A_custom_host_holds_at_the_next_start_unless_the_build_is_a_release(Platform build, bool isTaken)
    {
        GameSettings.Instance.TargetPlatform = build;
        var version = Make<GameVersionDisplay>();
        GameDebuger.GetInstance().HandleDebugCMD("!@CGI custom Test.example:9");
        Assert.Equal((isTaken, isTaken), (GameLoop.IsQuitting, version._cgiDisplay.EndsWith(" @test.example:9")));

        // Takes the host out of the settings, so that it can only come back through the warm-up,
        // as after a restart.
        GameSettings.Instance.SetCustomServerHost("");
        PreGameStartWarmup.Instance.SetupDebugger();
        Assert.Equal(isTaken, GameSettings.Instance.GetInUseTcpServerHost() == "test.example:9");
    }
}
