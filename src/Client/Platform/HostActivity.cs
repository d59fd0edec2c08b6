using Engine.Platform;

/// <summary>The activity of the Android app that hosts the game.</summary>
internal static class HostActivity
{
    public const string PlayerClass = "com.orvalis.engine.Player";

    /// <summary>Raises without a host.</summary>
    public static HostObject Current =>
        App.Host.GetStatic<HostObject>(PlayerClass, "currentActivity") ?? throw new HostMissingException(PlayerClass, "currentActivity");
}
