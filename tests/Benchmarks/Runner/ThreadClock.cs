/*
 * Asks the C library for the calling thread's processor clock and joins its two parts into
 * microseconds: 2 s and 500 ns give 2,000,000.5. Time that the thread spends asleep does not
 * count; a failed call raises.
 */
using System.Runtime.InteropServices;

namespace Velquin.Benchmarks;

/// <summary>The processor time that the calling thread has used. Linux only.</summary>
internal static class ThreadClock
{
    private const int ThreadProcessorClock = 3;

    public static double Microseconds => ReadClock(ThreadProcessorClock, out ClockValue time) == 0
        ? time.Seconds * 1e6 + time.Nanoseconds / 1e3
        : throw new PlatformNotSupportedException("The thread's processor clock cannot be read.");

    [DllImport("libc", EntryPoint = "clock_gettime")]
    private static extern int ReadClock(int clock, out ClockValue time);

    [StructLayout(LayoutKind.Sequential)]
    private readonly record struct ClockValue(nint Seconds, nint Nanoseconds);
}
