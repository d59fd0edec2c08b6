/*
 * Drives a message bar whose lines rise in, scroll if they are too wide, stay a while and give way
 * to the next, until the bar hides after an idle wait. Messages enter through RunningTheLantern
 * with a text, a type and a flag to jump the queue. The tests then add up the phase lengths below
 * to land just before or after a change. Further cases switch the bar off, destroy it or mix both
 * at random, to show that lines are neither lost nor left behind. The last test covers the
 * alignment of a row by the height of its text.
 */
using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.Text;
using Engine.UI;

namespace Client.Tests;

public sealed class MarqueeTests : WidgetTest
{
    /// <summary>
    /// Lengths of the phases in seconds. Slack is the margin kept around a change, so that a frame
    /// more or less does not matter.
    /// </summary>
    private const double Rise = 0.4, Dwell = 3, IdleWait = 5, Slack = 0.1;

    private readonly HorseracelampManager _bar;

    public MarqueeTests()
    {
        _bar = Put<HorseracelampManager>(width: 420, height: 40);
        _bar.go = (RectTransform)Put<ClipMask>(width: 420, height: 40, parent: _bar).Transform;
        _bar.m_itemCountent = (RectTransform)Put<ClipMask>(0, -20, 0, 0, parent: _bar.go).Transform;
        // The template line sits beside the mask, not below it, so Lines does not count it.
        _bar.m_txtitem = Put<Text>(height: 40, parent: _bar);
        _bar.m_txtitem.Owner.Active = _bar.go.Owner.Active = false;
        _bar.m_txtitem.Owner.Add<Horseracelampitem>().text = _bar;
        (_bar.m_bgImg, _bar.m_countent) = (new SceneObject { Active = false }, new SceneObject { Active = false });
    }

    private Text[] Lines => _bar.go.GetAllBelow<Text>();

    private string Shown => string.Join(' ', Lines.Select(line => line.Content));

    /// <summary>
    /// Type 0 scrolls at once with 80 units a second, type 5 waits 5 s and scrolls with 40.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 80)]
    [InlineData(5, 5, 40)]
    public void A_wide_line_rises_in_scrolls_to_its_end_and_the_bar_hides_after_it(uint type, double delay, float speed)
    {
        _bar.RunningTheLantern(new string('W', 60), type, false);
        var line = (RectTransform)Lines.Single().Transform;
        float excess = line.Size.X - 420;
        // Makes sure the line is still scrolling one second later, even at 80 units a second.
        Assert.True(excess > 80);
        // 210 is half the width of the bar. The line starts further right by its excess width and
        // one bar height too low.
        Assert.Equal(new Vector3(210 + excess, -40, 0), line.LocalPosition);

        Pass(Rise + delay);
        Assert.Equal(0, line.LocalPosition.Y);
        Pass(1);
        Assert.Equal(210 + excess - speed, line.LocalPosition.X, tolerance: 2);
        Pass(excess / speed - 1 + Dwell + IdleWait - Slack);
        Assert.Equal((210, true), (line.LocalPosition.X, _bar.m_bgImg!.Active));

        Pass(2 * Slack);
        // The comparison holds for a destroyed object, although the variable still refers to it.
        Assert.True(line == null);
        Assert.Equal((false, false, false), (_bar.go.Owner.Active, _bar.m_bgImg.Active, _bar.isScrolling));
    }

    [Fact]
    public void Lines_take_turns_and_one_that_jumps_comes_before_those_that_wait()
    {
        foreach (string message in (string[])["a", "", "b", "c"])
            _bar.RunningTheLantern(message, 0, false);
        _bar.RunningTheLantern("urgent", 0, true);

        List<string> seen = [];
        // 15 s cover four lines of 3.4 s and part of the idle wait after "c". The bar is still
        // showing then, so no empty entry may appear in the list.
        for (int frame = 0; frame < 15 * 60; frame++, Step())
            seen.Add(Shown);
        // Pairs such as "a urgent" are frames in which one line leaves while the next comes in.
        // The empty message gets no turn.
        Assert.Equal(["a", "a urgent", "urgent", "urgent b", "b", "b c", "c"], seen.Distinct());
    }

    [Fact]
    public void A_message_that_comes_while_the_last_line_lingers_is_shown()
    {
        _bar.RunningTheLantern("first", 0, false);
        Pass(Rise + Dwell + 1);
        _bar.RunningTheLantern("late", 0, false);
        // Ends 0.5 s after the idle wait would have run out, enough for a rise of 0.4 s. A bar
        // that hid in spite of the message would show nothing here.
        Pass(IdleWait - 1 + Rise + Slack);
        Assert.Equal(("late", 0), (Shown, Lines[0].Transform.LocalPosition.Y));
    }

    [Fact]
    public void A_bar_that_hides_with_its_window_does_not_repeat_its_last_line()
    {
        // The part that hides is now the object of the manager itself, so hiding it also switches
        // the manager off.
        _bar.go = (RectTransform)_bar.Transform;
        _bar.RunningTheLantern("old", 0, false);
        Pass(Rise + Dwell + IdleWait + Slack);
        Assert.False(_bar.Owner.Active);

        _bar.RunningTheLantern("new", 0, false);
        Assert.Equal("new", Shown);
    }

    /// <summary>
    /// The moments fall into the rise (up to 0.4 s), the stay (up to 3.4 s) and the idle wait (up
    /// to 8.4 s).
    /// </summary>
    [Theory]
    [InlineData(0.2)]
    [InlineData(2)]
    [InlineData(6)]
    public void Lines_wait_while_the_bar_is_switched_off(double seconds)
    {
        _bar.RunningTheLantern("shown", 0, false);
        Pass(seconds);
        _bar.Owner.Active = false;
        _bar.RunningTheLantern("late", 0, false);
        Pass(20);
        Assert.Equal("", Shown);

        _bar.Owner.Active = true;
        // The interrupted line begins again with a full rise, even if it had already been shown to
        // its end.
        Pass(Rise + Slack);
        Assert.Equal(("shown", 0), (Shown, Lines[0].Transform.LocalPosition.Y));
        Pass(Dwell + Rise);
        Assert.Equal("late", Shown);
        Pass(Dwell + IdleWait);
        Assert.False(_bar.go.Owner.Active);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void No_line_stays_behind_whatever_is_switched_off_and_when(int seed)
    {
        // A fixed seed repeats the same order of calls, so a failure can be replayed.
        var random = new Random(seed);
        Action<bool>[] switches =
        [
            on => _bar.Owner.Active = on,
            on => _bar.IsEnabled = on,
            on => _bar.go.Owner.Active = on,
            on => Canvas.Owner.Active = on,
        ];

        for (int frame = 0; frame < 3000; frame++)
        {
            // Types 4 to 6 come up, as the upper bound of Next is exclusive; type 5 brings in the
            // lines that wait before they scroll.
            if (random.Next(15) == 0)
                _bar.RunningTheLantern(new string('W', random.Next(1, 40)), (uint)random.Next(4, 7), random.Next(2) == 0);
            while (random.Next(5) == 0)
                switches[random.Next(switches.Length)](random.Next(3) > 0);

            // One may rise out while the next one rises in.
            Step(seconds: 0.2);
            // Counts inactive lines too, since a line forgotten while something was off would be
            // missed otherwise.
            Assert.InRange(_bar.go.GetAllBelow<Text>(inactive: true).Length, 0, 2);
        }

        Array.ForEach(switches, turn => turn(true));
        // About 200 messages may have queued up, hence the high limit: 20,000 frames of 0.2 s are
        // 4,000 s.
        StepUntil(() => !_bar.isScrolling, mostFrames: 20_000, seconds: 0.2);
        Assert.Empty(_bar.go.GetAllBelow<Text>(inactive: true));
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(7, false)]
    public void The_decoration_outlasts_its_message_until_it_is_stopped(uint nextType, bool staysForThatLine)
    {
        foreach (uint type in (uint[])[5, nextType, 0])
            _bar.RunningTheLantern($"type {type}", type, false);
        // The first line takes 0.4 + 5 + 3 s, so this is one second into the second line.
        Pass(Rise + 5 + Dwell + 1);
        Assert.True(_bar.m_countent!.Active);

        // With type 0 the decoration stays until the current line is over; with type 7 it goes at
        // once.
        _bar.Stop();
        Assert.Equal(staysForThatLine, _bar.m_countent.Active);
        Pass(Dwell);
        Assert.False(_bar.m_countent.Active);
    }

    [Theory]
    [InlineData(0.2)]
    [InlineData(2)]
    [InlineData(6)]
    public void A_destroyed_bar_does_nothing_more(double seconds)
    {
        _bar.RunningTheLantern("first", 0, false);
        Pass(seconds);
        _bar.RunningTheLantern("second", 5, false);
        EngineObject.Destroy(_bar.Owner);
        Pass(15);
        // Both are separate objects that survive the bar. A routine still running would have
        // hidden the background or switched on the decoration for the second message.
        Assert.Equal((true, false), (_bar.m_bgImg!.Active, _bar.m_countent!.Active));
    }

    [Theory]
    [InlineData(20, Anchor.MiddleLeft)]
    [InlineData(40, Anchor.UpperLeft)]
    public void A_row_is_aligned_by_the_height_of_its_text_once_that_has_content(float textHeight, Anchor expected)
    {
        var row = Put<RowLayout>(height: 40);
        (row.ChildAlignment, row.ExpandHeight, row.UsePreferredSizes) = (Anchor.LowerRight, false, false);
        var text = Put<Text>(height: textHeight, parent: row);
        row.Owner.Add<HorizontalLayoutContent>();
        // While the text is empty the row must keep the alignment it was given, however many
        // frames pass.
        Step(3);
        Assert.Equal(Anchor.LowerRight, row.ChildAlignment);

        text.Content = "news";
        Step();
        // A text of 20 in a row of 40 is centred; one that fills the row goes to the top.
        Assert.Equal(expected, row.ChildAlignment);
    }
}
