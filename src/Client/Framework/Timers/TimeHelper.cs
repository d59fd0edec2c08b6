using Engine.Time;

namespace glib;

/// <summary>The device's wall clock, counted from 1970-01-01 UTC. It jumps when the player sets the device's time.</summary>
public static class TimeHelper
{
    private static readonly long epoch = DateTime.UnixEpoch.Ticks;

    /// <summary>Milliseconds.</summary>
    public static long ClientNow() => (GameClock.UtcNow.Ticks - epoch) / TimeSpan.TicksPerMillisecond;

    public static long ClientNowSeconds() => (GameClock.UtcNow.Ticks - epoch) / TimeSpan.TicksPerSecond;

    /// <summary>Milliseconds.</summary>
    public static long Now() => ClientNow();
}
