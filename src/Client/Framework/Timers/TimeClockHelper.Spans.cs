using System.Globalization;
using glib;

// Between server time stamps, spans and their texts.
public sealed partial class TimeClockHelper
{
    private const int StampDigits = 13;

    // The epoch as the clocks of the game's home show it.
    private static readonly DateTime RuleTime = new(1970, 1, 1, 8, 0, 0);

    private static long ServerMilliseconds => (long)G.S.TimeService.GetCurrentServerMilli();

    /// <summary>A stamp in milliseconds, whether it came in seconds or in a finer unit; its length tells which.</summary>
    public long GetFormatStamp(long stamp)
    {
        string digits = stamp.ToString(CultureInfo.InvariantCulture);
        return digits.Length < StampDigits ? stamp * 1000 : long.Parse(digits[..StampDigits], CultureInfo.InvariantCulture);
    }

    /// <summary>The stamp's date at UTC+8.</summary>
    public DateTime GetRealTime(long stamp) => RuleTime.AddMilliseconds(GetFormatStamp(stamp));

    /// <inheritdoc cref="GetRealTime"/>
    public DateTime GetDateTime(long stamp) => GetRealTime(stamp);

    /// <summary>The milliseconds until that server time.</summary>
    public long GetStampDistanceWithServer(long end) => GetFormatStamp(end) - ServerMilliseconds;

    public int GetSecondDistanceWithServer(long end) => (int)Math.Ceiling(GetStampDistanceWithServer(end) / 1000.0);

    public int GetMinuteDistanceWithServer(long end) => (int)Math.Ceiling(GetSecondDistanceWithServer(end) / 60.0);

    public int GetHourDistanceWithServer(long end) => (int)Math.Ceiling(GetMinuteDistanceWithServer(end) / 60.0);

    public float GetDayDistanceWithServer(long end) => GetHourDistanceWithServer(end) / 24f;

    public int GetHourToSecond(int hour) => hour * NewDays.SecondPerHour;

    /// <summary>As in 01:02:03, or with days 1.01:02:03.</summary>
    public string GetSecondToHMS(int second) => TimeSpan.FromSeconds(second).ToString();

    /// <summary>The same for milliseconds, with their fraction of a second.</summary>
    public string GetStampToHMS(int stamp) => TimeSpan.FromMilliseconds(stamp).ToString();

    private void ForgetUnitWords()
    {
        dayStr = "";
        hourStr = "";
    }

    private void LoadUnitWords()
    {
        if (string.IsNullOrEmpty(dayStr))
            dayStr = Language.GetText("Time.Days");
        if (string.IsNullOrEmpty(hourStr))
            hourStr = Language.GetText("Time.Hours");
    }

    private string CompareTimeToString(TimeClockData entry)
    {
        LoadUnitWords();
        long seconds = entry.distance / 1000;
        long days = entry.distance / ONE_DAY;
        long hours = seconds / NewDays.SecondPerHour;
        long hoursOfDay = hours % 24;
        long minutes = seconds / 60 % 60;

        string? time = entry.tType switch
        {
            TextType.HM => $"{hours:00}:{minutes:00}",
            TextType.MS => $"{minutes:00}:{seconds % 60:00}",
            TextType.D => $"{days}",
            TextType.DH when days == 0 => hours == 0 ? $"0{dayStr}00{hourStr}" : $"{hours}{hourStr}",
            TextType.HMS or TextType.Adaption when days == 0 => Tinted($"{hours:00}:{minutes:00}:{seconds % 60:00}"),
            TextType.HMS or TextType.Adaption or TextType.DH =>
                Tinted($"{days}") + dayStr + (hoursOfDay == 0 ? "" : Tinted($"{hoursOfDay}") + hourStr),
            _ => null,
        };
        return time == null ? "" : entry.first + time + entry.last;

        string Tinted(string digits) =>
            entry is { isSetColor: true, tType: TextType.HMS } ? $"<color=#{entry.colorStr}>{digits}</color>" : digits;
    }
}
