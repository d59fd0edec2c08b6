using System.Globalization;
using glib;

// Dates, which are server time shown in the device's time zone, and durations. Both come as seconds unless named otherwise.
public static partial class Utils
{
    private const int Minute = NewDays.SecondPerMinute;
    private const int Hour = NewDays.SecondPerHour;
    private const int Day = NewDays.SecondPerDay;

    public static readonly DateTime Jan1St1970 = DateTime.UnixEpoch;

    private static readonly Dictionary<string, string> s_timeFormayDict = [];

    // Dates take the device's separators, but never another calendar's years and months.
    private static CultureInfo DateCulture =>
        CultureInfo.CurrentCulture.DateTimeFormat.Calendar is GregorianCalendar ? CultureInfo.CurrentCulture : CultureInfo.InvariantCulture;

    public static long ConvertUTCDateTimeMillisecond(DateTime utcTime) => (utcTime - Jan1St1970).Ticks / TimeSpan.TicksPerMillisecond;

    public static int ConvertUTCDateTimeInt(DateTime utcTime) => (int)GetUTCTimeStamp(utcTime);

    public static long GetUTCTimeStamp(DateTime utcTime) => (utcTime - Jan1St1970).Ticks / TimeSpan.TicksPerSecond;

    public static string FormatServerDate(long serverTime) => FormatServerDateTime(serverTime, "yyyy-MM-dd");

    public static string FormatServerDateTime(long serverTime) => FormatServerDateTime(serverTime, "yyyy/MM/dd");

    public static string FormatServerDateTimeAll(long serverTime) => FormatServerDateTime(serverTime, "yyyy年MM月dd日HH时mm分");

    public static string FormatServerTime(long serverTime) => FormatServerDateTime(serverTime, "HH:mm:ss");

    public static string FormatMMDDHHMMDate(long serverTime) => FormatServerDateTime(serverTime, "MM-dd HH:mm");

    public static string FormatHHMMData(long serverTime) => FormatServerDateTime(serverTime, "HH:mm");

    /// <summary>Despite its name, without seconds.</summary>
    public static string FormatHHMMSSData(long serverTime) => FormatHHMMData(serverTime);

    public static string FormatServerDateTimeGetDay(long serverTime) => FormatServerDateTime(serverTime, "dd");

    /// <param name="format">A date pattern; null for the general form.</param>
    public static string FormatServerDateTime(long serverTime, string? format) =>
        NewDays.ConvertIntDateTime(serverTime).ToString(format, DateCulture);

    public static string? FormatDateByFormat(long time, string? format) => format == null ? null : FormatServerDateTime(time, format);

    /// <summary>The server's current time.</summary>
    public static string GetDate(string? format) => FormatServerDateTime((long)(G.S.TimeService.GetCurrentServerMilli() / 1000), format);

    public static string GetTimeStringDHM(long time)
    {
        time = Math.Max(time, 0);
        return Localised("Common.Time.DHM", $"{time / Day:00}", $"{time % Day / Hour:00}", $"{time % Hour / Minute:00}");
    }

    /// <summary>Whole days are not shown.</summary>
    public static string GetTimeStringHMS(long time)
    {
        time = Math.Max(time, 0);
        return Localised("Common.Time.HMS", $"{time % Day / Hour:00}", $"{time % Hour / Minute:00}", $"{time % Minute:00}");
    }

    /// <summary>How long ago, in the largest unit that fits; one minute at the least.</summary>
    public static string GetTimeStringBeforeNow(long time) => time switch
    {
        >= Day => Localised("UI.msg.day", time / Day),
        >= Hour => Localised("UI.msg.hour", time / Hour),
        _ => Localised("UI.msg.minute", Math.Max(time / Minute, 1)),
    };

    /// <summary>How many game days ago, or "today".</summary>
    public static string GetTimeStringBeforeToday(int second) =>
        NewDays.GetDaysBeforeNow(second) is not 0 and int days ? Localised("UI.msg.day", days) : Language.GetText("UI.msg.Today");

    public static string GetLeftTimeStringRoughly(long leftSecond) => leftSecond switch
    {
        > Day => Localised("Common.LeftTime.Days", leftSecond / Day),
        > Hour => Localised("Common.LeftTime.Hours", leftSecond / Hour),
        _ => Language.GetText("Common.LeftTime.NotEnoughOneHour"),
    };

    public static string GetLeftTimeString(long leftSecond) => leftSecond switch
    {
        > Day => Localised("Common.LeftTimeStr.Days", leftSecond / Day),
        > Hour => Localised("Common.LeftTimeStr.Hours", leftSecond / Hour),
        _ => Localised("Common.LeftTimeStr.Minute", leftSecond / Minute),
    };

    /// <summary>Empty while more than a day is left.</summary>
    public static string GetLast24Hour(long leftSecond) => leftSecond switch
    {
        > Day => "",
        > Hour => Localised("Common.LeftTime.Hours", leftSecond / Hour),
        _ => Localised("Common.LeftTime.Minute", leftSecond / Minute),
    };

    /// <summary>Days, hours and minutes, each only where more than one whole unit is left.</summary>
    public static string GetCountDownLongString(long leftSecond)
    {
        return Take(Day, "Common.LeftTime.Days") + Take(Hour, "Common.LeftTime.Hours") + Take(Minute, "Common.LeftTime.Minute");

        string Take(int unit, string key)
        {
            if (leftSecond <= unit)
                return "";
            (long count, leftSecond) = long.DivRem(leftSecond, unit);
            return Localised(key, count);
        }
    }

    /// <summary>As in 01:02:05; the hours go on beyond a day.</summary>
    public static string SecondToHMS(long value) => GetCountdownString(value, "hh:mm:ss");

    /// <summary>Turns a pattern with "hh", "mm" and "ss" into a composite format of hours, minutes and seconds.</summary>
    public static string ConvertCountdownFormat(string format)
    {
        if (!s_timeFormayDict.TryGetValue(format, out string? composite))
        {
            composite = format.Replace("hh", "{0:00}").Replace("mm", "{1:00}").Replace("ss", "{2:00}");
            s_timeFormayDict[format] = composite;
        }
        return composite;
    }

    /// <summary>Where the pattern has no "hh", the minutes take in the hours.</summary>
    public static string GetCountdownString(long leftSecond, string format)
    {
        string composite = ConvertCountdownFormat(format);
        long hours = format.Contains("hh") ? leftSecond / Hour : 0;
        return StringUtils.Format(composite, hours, (leftSecond - hours * Hour) / Minute, leftSecond % Minute);
    }

    /// <summary>As in 01:05.432; whole hours are not shown.</summary>
    public static string GetMillisecondString(long milliSecond) =>
        $"{milliSecond / 1000 % Hour / Minute:00}:{milliSecond / 1000 % Minute:00}.{milliSecond % 1000:000}";

    private static string Localised(string key, params object[] values) => StringUtils.Format(Language.GetText(key), values);
}
