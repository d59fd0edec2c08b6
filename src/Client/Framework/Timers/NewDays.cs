using System.Collections;
using Engine;
using Engine.Routines;
using glib;

/// <summary>
/// Knows when the game's day ends: at midnight of the game's time zone by the server's clock. The application shell polls
/// <see cref="UpdateRemainTime"/> and raises <see cref="EventNames.NewDays"/>. Stamps are seconds since 1970-01-01 UTC.
/// </summary>
public static class NewDays
{
    public const int SecondPerMinute = 60;
    public const int SecondPerHour = 3600;
    public const int SecondPerDay = 86400;

    /// <summary>Seconds until the day ends.</summary>
    public static long remainTime;

    private static readonly DateTime oldTime = DateTime.UnixEpoch;

    // The end of the day on the device's clock.
    private static long timeStampRefresh;
    private static int timeZone;
    private static int days;
    private static long _GameStartTimeStamp;
    private static RoutineHandle? _countdown;

    static NewDays() => GameLoop.Resetting += () =>
    {
        remainTime = 0;
        timeStampRefresh = 0;
        days = 0;
        _GameStartTimeStamp = 0;
    };

    public static long LocalTimeStamp => TimeHelper.ClientNowSeconds();

    /// <summary>When detection began. Only the first value counts; it fixes the end of the day by the server time of the login.</summary>
    public static long GameStartLocalTimeStamp
    {
        get => _GameStartTimeStamp;
        set
        {
            if (_GameStartTimeStamp != 0)
                return;
            _GameStartTimeStamp = value;
            ServerTimeStamp = Global.userData.LoginTimeStamp;
        }
    }

    /// <summary>Works the end of the day out anew from the server's current time.</summary>
    public static long ServerTimeStamp
    {
        set => TimeCanRefresh(value);
    }

    /// <summary>The second in which a day begins belongs to it.</summary>
    private static long SecondsIntoDay => Math.Max(1, SecondPerDay - (timeStampRefresh - LocalTimeStamp));

    public static void init()
    {
        remainTime = long.MaxValue;
        timeZone = Config.TimeZone;
        GameStartLocalTimeStamp = LocalTimeStamp;
        RoutineProxy.Stop(_countdown);
        _countdown = RoutineProxy.Start(CalculateTime());
        EventCenter.AddListener(EventNames.NewDays, OnNewDays);
    }

    /// <summary>The seconds until the day ends; before <see cref="init"/> the largest value.</summary>
    /// <param name="stamp">The server's current time, or 0 to keep the known end of the day.</param>
    public static long UpdateRemainTime(long stamp = 0)
    {
        if (_GameStartTimeStamp == 0)
            return long.MaxValue;
        if (stamp != 0)
            ServerTimeStamp = stamp;
        remainTime = timeStampRefresh - LocalTimeStamp;
        return remainTime;
    }

    /// <summary>How many game days ago that moment lies; 0 is today.</summary>
    public static int GetDaysBeforeNow(int secondBeforeNow)
    {
        long beforeToday = secondBeforeNow - SecondsIntoDay;
        return beforeToday < 0 ? 0 : (int)(beforeToday / SecondPerDay) + 1;
    }

    public static bool IsTodayForSecondBefore(int secondBeforeNow) => secondBeforeNow < SecondsIntoDay;

    public static bool IsTodayForTimestamp(long timestamp) => IsTodayForSecondBefore(int.CreateSaturating(LocalTimeStamp - timestamp));

    /// <summary>The stamp as a date in the device's time zone.</summary>
    public static DateTime ConvertIntDateTime(long stamp) => oldTime.AddSeconds(stamp).ToLocalTime();

    private static void TimeCanRefresh(long serverStampNow)
    {
        long sinceMidnight = (serverStampNow + timeZone * SecondPerHour) % SecondPerDay;
        timeStampRefresh = LocalTimeStamp + (SecondPerDay - sinceMidnight) % SecondPerDay;
    }

    private static IEnumerator CalculateTime()
    {
        while (true)
        {
            remainTime--;
            yield return Yielders.GetWaitForSeconds(1);
        }
    }

    private static void OnNewDays(object? args)
    {
        days++;
        timeStampRefresh += SecondPerDay;
    }
}
