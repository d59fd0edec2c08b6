/*
 * Drives the clock component that writes running times into text labels. The constructor makes the
 * clock, one label and the unit words d and h; a test then registers labels as Timing or
 * Countdown, advances the frames and reads what the labels show. The units of the arguments
 * differ: AddTimeRunWithDistance takes milliseconds, AddTimeRunWithDistanceWithColorStr takes
 * seconds. Tests with an absolute end or a stamp set the server's time first, because they are
 * measured against it.
 */
using Engine;
using Engine.UI;
using glib;
using static TimeClockHelper;

namespace Client.Tests;

public sealed class CountDownTests : ClientTest
{
    private readonly TimeClockHelper _clock;
    private readonly Text _label;

    public CountDownTests()
    {
        _clock = Make<TimeClockHelper>();
        _label = Make<Text>();
        Translate("Time.Days = d", "Time.Hours = h");
    }

    /// <summary>
    /// HM does not wrap hours at a day: 90,061 s is 25:01. MS drops them: 90,062 s is 25 h 1 min 2
    /// s and shows 01:02. HMS changes to days and hours from 86,400 s on, leaves out zero hours and
    /// colours the numbers but not the units. Adaption shows 183,600 s, or 51 hours, as 2d3h and
    /// ignores the colour there.
    /// </summary>
    [Theory]
    [InlineData(TextType.HM, 90_061, "", "25:01")]
    [InlineData(TextType.MS, 90_062, "", "01:02")]
    [InlineData(TextType.HMS, 3723, "", "01:02:03")]
    [InlineData(TextType.HMS, 86_400, "", "1d")]
    [InlineData(TextType.HMS, 3723, "f00", "<color=#f00>01:02:03</color>")]
    [InlineData(TextType.HMS, 93_600, "f00", "<color=#f00>1</color>d<color=#f00>2</color>h")]
    [InlineData(TextType.DH, 1800, "", "0d00h")]
    [InlineData(TextType.DH, 18_000, "", "5h")]
    [InlineData(TextType.D, 200_000, "", "2")]
    [InlineData(TextType.Adaption, 183_600, "f00", "2d3h")]
    [InlineData(TextType.Adaption, 59, "", "00:00:59")]
    public void A_span_is_shown_in_its_form(TextType form, long seconds, string color, string expected)
    {
        _clock.AddTimeRunWithDistanceWithColorStr(TimeType.Timing, _label, seconds, color, form, first: "(", last: ")");
        Step();

        Assert.Equal($"({expected})", _label.Content);
    }

    [Fact]
    public void An_hour_of_uneven_frames_is_an_hour()
    {
        Step();
        long run = 0;
        _clock.AddTimeRunWithDistance(TimeType.Timing, _label, 0, TextType.HMS, span => run = span);

        // 108,000 frames of a thirtieth of a second make 3,600,000 ms. Cutting each frame to 33 ms
        // would lose 36 s, far beyond the 10 ms allowed here.
        Step(108_000, 1.0 / 30);

        Assert.InRange(run, 3_599_990, 3_600_010);
    }

    [Fact]
    public void An_end_is_announced_once_and_failing_callbacks_stop_no_other_label()
    {
        int ends = 0;
        // This callback throws whenever it is called, so a count of 1 shows that a failed end is
        // not announced again. The other label keeps running: 10 s less 11 frames of 0.25 s leaves
        // 7.25 s, shown as 00:07.
        _clock.AddTimeRunWithDistance(
            TimeType.Countdown, Make<Text>(), 1, TextType.MS, onEnd: () => throw new IOException($"end {++ends}"));
        _clock.AddTimeRunWithDistance(TimeType.Countdown, _label, 10_000, TextType.MS);

        Step(11, 0.25);

        ExpectError("CountdownDic.Count");
        ExpectError("end 1");
        Assert.Equal((1, "00:07"), (ends, _label.Content));
    }

    [Fact]
    public void A_count_down_to_an_end_that_has_passed_shows_zero_and_ends()
    {
        int ends = 0;
        G.S.TimeService.UpdateServerMilli(1_700_000_100_000);
        // The end lies 100 s before the server's time. The label stops at zero instead of going
        // negative, and three frames announce the end once.
        _clock.AddTimeRunWithEnd(TimeType.Countdown, _label, 1_700_000_000_000, TextType.HMS, onEnd: () => ends++);

        Step(3, 0.25);

        Assert.Equal(("00:00:00", 1), (_label.Content, ends));
    }

    [Fact]
    public void Callbacks_may_restart_and_remove_labels_and_a_destroyed_one_goes_silently()
    {
        G.S.TimeService.UpdateServerMilli(1_700_000_000_000);
        Text removed = Make<Text>(), destroyed = Make<Text>();
        // Three countdowns are due after half a second. The first to end restarts its own label
        // and removes another while the clock is still handling ends, and neither may disturb the
        // run.
        _clock.AddTimeRunWithEnd(TimeType.Countdown, _label, 1_700_000_000_500, TextType.MS, onEnd: () =>
        {
            _clock.AddTimeRunWithDistance(TimeType.Countdown, _label, 60_000, TextType.MS);
            _clock.RemoveTimeRun(TimeType.Countdown, removed);
        });
        foreach (Text other in new[] { removed, destroyed })
            _clock.AddTimeRunWithDistance(TimeType.Countdown, other, 500, TextType.MS, onEnd: () => Assert.Fail("not to end"));
        // The label is destroyed without being removed from the clock, which has to drop it
        // without calling its onEnd.
        EngineObject.Destroy(destroyed.Owner);

        Step(5, 0.25);

        // About 0.75 s of the 1.25 s remain after the restart, which leaves 59.25 of the 60 s.
        Assert.Equal("00:59", _label.Content);
    }

    [Fact]
    public void The_units_follow_a_change_of_language()
    {
        // 90,000 s is 25 hours, or 1d1h. The numbers stay the same over the next second, so the
        // text can differ only through the new units.
        _clock.AddTimeRunWithDistanceWithColorStr(TimeType.Timing, _label, 90_000, "", TextType.DH);
        Step();
        Translate("Time.Days = 天", "Time.Hours = 时");
        Language.RaiseChanged();
        Pass(1.1);
        Assert.Equal("1天1时", _label.Content);
    }

    [Fact]
    public void Stamps_of_any_unit_are_measured_against_the_servers_clock()
    {
        G.S.TimeService.UpdateServerMilli(1_700_000_001_500);

        // The unit is told from the size of the stamp: seconds, microseconds and milliseconds
        // here. Fractions are rounded up: -1.5 gives -1, 1.500456 gives 2 and 2,592,000.001 gives
        // 2,592,001.
        Assert.Equal(
            [-1, 2, 30 * 86_400 + 1],
            new[] { 1_700_000_000, 1_700_000_003_000_456, 1_702_592_001_501 }.Select(_clock.GetSecondDistanceWithServer));
        // The stamp falls at 22:13:20 UTC, so the expected time is eight hours ahead of UTC.
        Assert.Equal(new DateTime(2023, 11, 15, 6, 13, 20), _clock.GetDateTime(1_700_000_000));
    }
}
