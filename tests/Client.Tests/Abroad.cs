/*
 * Saves the current culture and the TZ variable in field initialisers, which run before the
 * constructor changes either, and puts both back on disposal.
 */
using System.Globalization;

namespace Client.Tests;

/// <summary>Gives the device another culture and time zone until it is disposed.</summary>
public sealed class Abroad : IDisposable
{
    private readonly CultureInfo _cultureBefore = CultureInfo.CurrentCulture;
    private readonly string? _zoneBefore = Environment.GetEnvironmentVariable("TZ");

    public Abroad(string culture, string? zone = null)
    {
        Assert.SkipWhen(zone != null && OperatingSystem.IsWindows(), "A process on Windows cannot choose its time zone.");
        Enter(CultureInfo.GetCultureInfo(culture), zone ?? _zoneBefore);
    }

    public void Dispose() => Enter(_cultureBefore, _zoneBefore);

    private static void Enter(CultureInfo culture, string? zone)
    {
        CultureInfo.CurrentCulture = culture;
        Environment.SetEnvironmentVariable("TZ", zone);
        // The runtime remembers the local time zone once it has read it, so a changed TZ would
        // otherwise go unnoticed.
        TimeZoneInfo.ClearCachedData();
    }
}
