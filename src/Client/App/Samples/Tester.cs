/*
 * Turns button clicks and typed text into command strings for GameDebuger, with the server choices
 * going through UseServers. Created puts the panel away and keeps the object across scenes,
 * FirstFrame settles the platform prefix, and EachFrame ties the opening button to the game
 * status.
 */
using Engine.Assets;
using Engine.Platform;
using Engine.Scene;
using Engine.Time;
using Engine.UI;

/// <summary>A development aid: a panel whose buttons run the debug commands. Its own button is hidden while the game is played.</summary>
[BuiltInOnly]
public sealed class Tester : Component
{
    private const int FramesBetweenChecks = 58;

    public SceneObject button = null!, panel = null!;
    public InputField inputField = null!;

    /// <summary>
    /// The state last wanted by the game status, not the button's real one: OnOpen hides the button
    /// without touching this, so EachFrame does not bring it back over the open panel.
    /// </summary>
    private bool currentActive = true;
    private string _platformPrefix = "";

    public override void Created()
    {
        // Shows the button, which agrees with the initial value of currentActive.
        OnClose();
        Owner.KeepAcrossScenes();
    }

    public override void FirstFrame()
    {
        Transform.FindChild("Panel/Layout/Platform")?.Get<Text>()?.Content = "当前平台：" + Global.platform;
        if (Global.platform == Platform.Default)
            _platformPrefix = "wg";
    }

    public override void EachFrame()
    {
        bool isWanted = Global.gameStatus != GameStatus.Playing;
        // Looks only at frames 58, 116 and so on, so a change of status can take up to 58 frames
        // to show.
        if (GameClock.Frame % FramesBetweenChecks == 0 && isWanted != currentActive)
            button.Active = currentActive = isWanted;
    }

    public void OnOpen() => (button.Active, panel.Active) = (false, true);

    public void OnClose() => (button.Active, panel.Active) = (true, false);

    public void OnLog()
    {
        GameDebuger.ExcuteCommand("!@LOG");
        Preferences.Set("Reporter_show", 1);
    }

    public void OnFps() => GameDebuger.ExcuteCommand("!@FPS");

    public void OnTestEnv() => UseServers("-inner testenv");

    public void OnQcEnv() => UseServers("-qc");

    public void OnStdEnv() => UseServers("-std");

    public void OnPreEnv() => UseServers("-pre");

    public void OnReleaseEnv() => UseServers("release");

    public void OnSimulateAppStoreVerify() => GameDebuger.ExcuteCommand("!@__IOS_APPSTORE_VERIFY__");

    public void OnEndEdit()
    {
        GameDebuger.ExcuteCommand(inputField.Content);
        inputField.Content = "";
    }

    public void OnCleanPrefs() => Preferences.DeleteAll();

    /// <summary>Does nothing: the engine keeps no cache of downloaded bundles.</summary>
    public void OnCleanCache()
    {
    }

    private void UseServers(string environment) => GameDebuger.ExcuteCommand($"!@CGI {_platformPrefix}{environment}");
}
