using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Engine.Time;

/// <summary>Where all clocks and the timers of worker threads come from: the system, or a <see cref="ManualTimeSource"/>.</summary>
public class TimeSource : TimeProvider
{
    // The runtime's own stopwatch stands still on Linux and macOS while the machine sleeps; these clocks do not.
    private const int LinuxBootTime = 7;
    private const int MacMonotonic = 6;

    private static volatile TimeSource _current = new();

    /// <summary>The source in use; any thread may read it. The monotonic clocks go on without a leap when it is replaced.</summary>
    public static TimeSource Current
    {
        get => _current;
        set
        {
            if (value != _current)
            {
                value.Origin = value.GetTimestamp() - _current.ElapsedTicks;
                _current = value;
            }
        }
    }

    public TimeSource() => Origin = SystemTicks();

    public sealed override long TimestampFrequency => TimeSpan.TicksPerSecond;

    /// <summary>The timestamp that counts as the program's start.</summary>
    internal long Origin { get; set; }

    internal long ElapsedTicks => GetTimestamp() - Origin;

    public override long GetTimestamp() => SystemTicks();

    private static long SystemTicks()
    {
        int clock = OperatingSystem.IsLinux() ? LinuxBootTime : MacMonotonic;
        if (!OperatingSystem.IsWindows() && ReadClock(clock, out ClockValue time) == 0)
            return time.Seconds * TimeSpan.TicksPerSecond + time.Nanoseconds / TimeSpan.NanosecondsPerTick;

        return Stopwatch.GetElapsedTime(0).Ticks;
    }

    [DllImport("libc", EntryPoint = "clock_gettime")]
    private static extern int ReadClock(int clock, out ClockValue time);

    [StructLayout(LayoutKind.Sequential)]
    private readonly record struct ClockValue(nint Seconds, nint Nanoseconds);
}
