/*
 * Compares the texts made from time stamps and durations with fixed expectations. Dates are
 * formatted under an Abroad that sets both culture and time zone. The duration tests first
 * register short translations as "key=pattern" through Translate, so the expected strings show
 * which unit and pattern a helper chose.
 */
namespace Client.Tests;

public sealed class TimeTextTests : ClientTest
{
    // 2023-11-14 22:13:20 UTC
    private const long Stamp = 1_700_000_000;

    /// <summary>
    /// The separators follow the culture, but the year stays 2023 under th-TH too, whose own
    /// calendar would give 2566.
    /// </summary>
    [Theory]
    [InlineData("en-US", "America/New_York", "2023/11/14 17:13:20 2023年11月14日17时13分")]
    [InlineData("de-DE", "Europe/Berlin", "2023.11.14 23:13:20 2023年11月14日23时13分")]
    [InlineData("zh-CN", "Asia/Shanghai", "2023/11/15 06:13:20 2023年11月15日06时13分")]
    [InlineData("th-TH", "Asia/Bangkok", "2023/11/15 05:13:20 2023年11月15日05时13分")]
    public void Dates_are_shown_in_the_devices_zone_with_its_separators(string culture, string zone, string expected)
    {
        using var abroad = new Abroad(culture, zone);

        Assert.Equal(
            expected, $"{Utils.FormatServerDateTime(Stamp)} {Utils.FormatServerTime(Stamp)} {Utils.FormatServerDateTimeAll(Stamp)}");
    }

    /// <summary>
    /// The rows sit on the thresholds. Exactly 3600 seconds still count as 60 minutes, and 86,400
    /// as 24 hours, except in the "ago" text, which changes unit at the threshold itself. 90,061 is
    /// one day, hour, minute and second.
    /// </summary>
    [Theory]
    [InlineData(59, "<1h", "0 min", "0m", "", "1' ago")]
    [InlineData(3600, "<1h", "60 min", "60m", "60m", "1h ago")]
    [InlineData(3660, "1h", "1 hrs", "1h", "1h", "1h ago")]
    [InlineData(86_400, "24h", "24 hrs", "24h", "24h", "1d ago")]
    [InlineData(90_061, "1d", "1 days", "", "1d1h1m", "1d ago")]
    public void Durations_change_their_unit_at_the_thresholds(
        int seconds, string roughly, string left, string last, string full, string ago)
    {
        Translate(
            "Common.LeftTime.Days={0}d", "Common.LeftTime.Hours={0}h", "Common.LeftTime.Minute={0}m",
            "Common.LeftTime.NotEnoughOneHour=<1h",
            "Common.LeftTimeStr.Days={0} days", "Common.LeftTimeStr.Hours={0} hrs", "Common.LeftTimeStr.Minute={0} min",
            "UI.msg.day={0}d ago", "UI.msg.hour={0}h ago", "UI.msg.minute={0}' ago");

        Assert.Equal(
            (roughly, left, last, full, ago),
            (Utils.GetLeftTimeStringRoughly(seconds), Utils.GetLeftTimeString(seconds), Utils.GetLast24Hour(seconds),
                Utils.GetCountDownLongString(seconds), Utils.GetTimeStringBeforeNow(seconds)));
    }

    [Fact]
    public void Count_downs_follow_their_pattern()
    {
        Translate("Common.Time.DHM={0}d{1}h{2}m", "Common.Time.HMS={0}h{1}m{2}s");

        // 93,784 seconds are 1 day, 2 hours, 3 minutes and 4 seconds; the HMS form drops the day
        // instead of showing 26 hours.
        Assert.Equal(("01d02h03m", "02h03m04s"), (Utils.GetTimeStringDHM(93_784), Utils.GetTimeStringHMS(93_784)));
        // Here nothing is dropped: 3725 seconds give 62 minutes, and 360,125 give 100 hours.
        Assert.Equal(("62:05", "100:02:05"), (Utils.GetCountdownString(3725, "mm:ss"), Utils.SecondToHMS(360_125)));
        // The argument is in milliseconds, and the full hour in it is left out.
        Assert.Equal("01:05.032", Utils.GetMillisecondString(3_665_032));
    }
}
