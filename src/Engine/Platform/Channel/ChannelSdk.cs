namespace Engine.Platform;

/// <summary>
/// Stands in for the SDK through which stores and other channels log players in and take their payments. No channel is behind it:
/// it keeps the state that the game gives it, and only leaving the game has an effect.
/// </summary>
public sealed class ChannelSdk
{
    public bool isCloseLogin;
    public bool isInited;
    public ChannelUser? userInfo;

    /// <summary>The role in play, once the game has named one.</summary>
    public ChannelRole? roleInfo;

    static ChannelSdk() => GameLoop.Resetting += () => Instance = new ChannelSdk();

    private ChannelSdk()
    {
    }

    public static ChannelSdk Instance { get; private set; } = new();

    public ChannelSdkListener? Listener { get; set; }

    /// <summary>The number of the channel that the build is published through.</summary>
    public int ChannelType { get; set; }

    public void Init()
    {
    }

    public void ReInit()
    {
    }

    public void ReportLevel(long level)
    {
    }

    /// <summary>Asks the channel to let the player leave, which it does at once.</summary>
    public void Exit()
    {
        if (Listener != null)
            Listener.onExitSuccess();
        else
            ExitGame();
    }

    public void ExitGame() => App.Quit();
}
