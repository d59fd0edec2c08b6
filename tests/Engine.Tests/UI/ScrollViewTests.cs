/*
 * Checks how a scroll view moves its content by writes, drags, wheel, glides and a linked bar. The
 * window of 200 on 1,200 leaves 1,000 units to scroll, with position 1 at the top and 0 at the
 * end. Tests act through Play or properties and read Scrolled; the constructor's handler collects
 * the reported positions in _reports.
 */
using System.Globalization;
using System.Numerics;
using Engine.Graphics;
using Engine.Input;
using Engine.Scene;
using Engine.UI;

namespace Engine.Tests;

public sealed class ScrollViewTests : ControlTest
{
    private readonly ScrollView _view;
    private readonly RectTransform _content;
    private readonly List<float> _reports = [];

    /// <summary>A window of 200 on a content of 1,200, at its top.</summary>
    public ScrollViewTests()
    {
        _view = Control<ScrollView>(0, 0, 200, 200);
        _view.Owner.Add<ClipMask>();
        _view.Content = _content = Box<RectTransform>(0, 0, 200, 1200, _view);
        // Anchors and pivot in the upper left corner make AnchoredPosition.Y the distance
        // scrolled, negative when pulled beyond the top.
        _content.AnchorMin = _content.AnchorMax = _content.Pivot = Vector2.UnitY;
        _view.Changed.Add(position => _reports.Add(position.Y));
        Step();
    }

    private float Scrolled => _content.AnchoredPosition.Y;

    private string Reports => string.Join(' ', _reports.Select(y => y.ToString(CultureInfo.InvariantCulture)));

    /// <summary>
    /// Scrolled is (1 - position) * 1000, so 0.25 gives 750. Values outside 0 to 1 are clamped
    /// before they are reported, NaN changes nothing, and 0.999995 would move by 0.005, too little
    /// to count.
    /// </summary>
    [Theory]
    [InlineData(1200, 0.25f, 750, "0.25")]
    [InlineData(1200, 0.999995f, 0, "")]
    [InlineData(1200, -3, 1000, "0")]
    [InlineData(1200, 2, 0, "1")]
    [InlineData(1200, float.NaN, 0, "")]
    [InlineData(150, 0.25f, 0, "")]
    public void A_write_moves_and_reports_inside_the_call_and_only_there(float height, float position, float scrolled, string reports)
    {
        _content.SizeDelta = new(200, height);
        // At scale 0 the write cannot rely on sizes on the screen.
        _view.Transform.LocalScale = Vector3.Zero;

        _view.VerticalPosition = position;

        Assert.Equal((scrolled, reports), (Scrolled, Reports));
        Step(3);
        Assert.Equal((scrolled, reports), (Scrolled, Reports));
    }

    /// <summary>
    /// Without inertia the content rests where the finger left it, 65 - 20 = 45. Holding still
    /// before the release leaves no speed to glide with, and a click stops a glide. Three wheel
    /// notches make 270, 90 each.
    /// </summary>
    [Theory]
    [InlineData("down 50 20; move 90 70; move 90 120; ; ; ; ; ; ; ; ; ; ; ; ; ; ; ; ; ; ; ; ; ; ; ; ; up 90 120", true, 100, 100)]
    [InlineData("down 50 20; move 50 35; move 50 50; up 50 65", true, 250, 400)]
    [InlineData("down 50 20; move 50 35; move 50 50; up 50 65", false, 45, 45)]
    [InlineData("down 50 20; move 50 35; move 50 50; up 50 65; click 50 65", true, 45, 45)]
    [InlineData("down 50 20; move 50 300; up 50 590", true, 1000, 1000)]
    [InlineData("down 50 190; move 50 10; up 50 10", true, 0, 0)]
    [InlineData("move 50 50, wheel 0 -2; wheel 0 -1", true, 270, 270)]
    [InlineData("move 50 50, wheel 0 5", true, 0, 0)]
    public void It_comes_to_rest_within_its_ends(string script, bool inertia, float least, float most)
    {
        _view.Inertia = inertia;
        Vector2 lastReported = default;
        _view.Changed.Add(_ => lastReported = _view.Velocity);

        Play(script);
        Pass(5);

        Assert.InRange(Scrolled, least - 0.01f, most + 0.01f);
        Assert.Equal((0, Vector2.Zero), (_content.AnchoredPosition.X, _view.Velocity));
        // The value 400 picks out the case that glides to a stop between the ends.
        Assert.True(most != 400 || lastReported == Vector2.Zero, "The end of a glide is reported at rest.");
    }

    [Theory]
    [InlineData(true, -60, -50)]
    [InlineData(false, 0, 0)]
    public void Beyond_the_end_the_content_lags_behind_the_finger(bool elastic, float least, float most)
    {
        _view.Elastic = elastic;

        // The finger goes 160 beyond the top; elastic content follows by 50 to 60 of that.
        Play("down 50 190; move 50 100; move 50 30");

        Assert.InRange(Scrolled, least, most);
    }

    [Theory]
    [InlineData(1200, 0, 1000)]
    [InlineData(1200, 500, 1000)]
    [InlineData(150, 0, 0)]
    public void A_content_that_shrinks_while_the_window_is_far_down_is_back_in_view_at_once(float height, float speed, float scrolled)
    {
        // The end of this content is 49,800 down. After it shrinks, one Step has to reach the new
        // end, 1,200 - 200, even with speed left.
        _content.SizeDelta = new(200, 50_000);
        _view.VerticalPosition = 0;
        _view.Velocity = new(0, speed);

        _content.SizeDelta = new(200, height);
        Step();

        Assert.Equal(scrolled, Scrolled, 0.01f);
    }

    [Fact]
    public void However_hard_it_is_flung_the_content_stays_in_view_and_springs_back_from_its_end()
    {
        _view.VerticalPosition = 0;
        _view.Velocity = new(0, 20_000);
        float furthest = 0, longestWayBack = 0;

        for (int frame = 0; frame < 120; frame++)
        {
            float last = Scrolled;
            Step();
            furthest = Math.Max(furthest, Scrolled);
            longestWayBack = Math.Max(longestWayBack, last - Scrolled);
        }

        Assert.Equal(1000, Scrolled, 0.01f);
        // Overshooting by at most 200, the height of the window, keeps the content from leaving
        // it.
        Assert.InRange(furthest, 1100, 1200);
        // The way back must be spread over frames, not done in one jump.
        Assert.InRange(longestWayBack, 1, 50);
    }

    [Fact]
    public void A_write_while_the_view_is_locked_brings_back_what_was_scrolled_away_and_leaves_what_is_in_view()
    {
        // At x 25 the content lies inside the window and stays; at y 500 it is out of view and has
        // to return.
        _content.SizeDelta = new(150, 150);
        _content.AnchoredPosition = new(25, 500);
        _view.Horizontal = _view.Vertical = false;

        _view.Position = Vector2.UnitY;

        Assert.Equal(new Vector2(25, 0), _content.AnchoredPosition);
    }

    [Fact]
    public void Repeating_enabled_does_not_make_it_glide_twice_a_frame()
    {
        // A speed of 600 makes 10 in a frame of a sixtieth of a second; gliding twice would make
        // 20.
        _view.Owner.RepeatEnabled();
        _view.Velocity = new Vector2(0, 600);

        Step();

        Assert.Equal(10, Scrolled, 0.5f);
    }

    [Fact]
    public void On_a_scaled_camera_canvas_the_content_stays_under_the_finger()
    {
        var camera = Make<Camera>();
        camera.Orthographic = true;
        (Canvas.Mode, Canvas.Camera, Canvas.ScaleFactor) = (CanvasMode.Camera, camera, 2);

        // Scale 2 makes the view 400 pixels wide, so 390 still hits it, and 100 pixels of movement
        // become 50 units.
        Play("down 390 20; move 390 120");

        Assert.Equal(50, Scrolled, 2);
    }

    [Fact]
    public void A_handler_can_wrap_the_content_during_a_drag_without_recursion()
    {
        // The first move scrolls by 60 to position 0.94, and the handler turns that into 0.5. The
        // next 10 have to go on from there to 510. The handler's own writes must not be reported
        // again.
        _view.Changed.Add(position => _view.VerticalPosition = position.Y < 0.95f && position.Y > 0.9f ? 0.5f : position.Y);

        Play("down 50 20; move 50 80; move 50 90");

        Assert.Equal(510, Scrolled, 2);
        Assert.Equal(2, _reports.Count);
    }

    [Fact]
    public void An_idle_bar_can_hide_until_the_content_outgrows_the_view()
    {
        var bar = Control<ScrollBar>(300, 0, 20, 120);
        (_view.VerticalBar, _view.HidesIdleBars) = (bar, true);
        foreach (var (height, isShown) in ((float, bool)[])[(50, false), (5000, true)])
        {
            _view.Content!.SizeDelta = _view.Content.SizeDelta with { Y = height };
            Step();
            Assert.Equal(isShown, bar.Owner.Active);
        }
    }

    [Fact]
    public void The_bar_and_the_view_follow_each_other()
    {
        var bar = Control<ScrollBar>(300, 0, 20, 120);
        (bar.Direction, bar.Handle) = (TrackDirection.BottomToTop, Box<RectTransform>(0, 0, 20, 0, bar));
        _view.VerticalBar = bar;
        Play("");
        // The handle takes 200 / 1200 of the track's 120, which is 20. That leaves 100 to travel,
        // so the drag by 50 below scrolls half of the 1,000.
        Assert.Equal((1, 20), (bar.Value, MathF.Round(bar.Handle.Size.Y)));

        Play("down 310 115; move 310 65; up 310 65");
        Assert.Equal(500, Scrolled, 2);

        // A chat shows its end after each new line, although the bar is at its end already and the line not yet laid out.
        _content.Owner.Add<ColumnLayout>();
        _content.Owner.Add<FitToContent>().FitsHeight = true;
        // No Step runs in this loop, so the write itself has to bring the layout up to date: 300 -
        // 200 = 100 for one line, 400 for two.
        for (int lines = 1; lines <= 2; lines++)
        {
            Box<RectTransform>(0, 0, 200, 300, _content);
            bar.Value = 0;
            Assert.Equal(300 * lines - 200, Scrolled, 2);
        }
    }

    [Fact]
    public void A_thousand_rows_scroll_without_allocating()
    {
        _content.Owner.Add<ColumnLayout>();
        _content.Owner.Add<FitToContent>().FitsHeight = true;
        for (int i = 0; i < 1000; i++)
            Label($"a{i}", 200, 20, Control<Button>(0, 0, 200, 20, _content));
        // The constructor's handler would allocate whenever _reports grows.
        _view.Changed.RemoveAll();
        // The press is not released, so both runs are part of one drag, and the second starts by
        // pulling the content back up.
        Play("down 50 0");

        // Whatever grows with the rows on the way has grown after the first time.
        GoTheWay();
        long before = GC.GetAllocatedBytesForCurrentThread();
        GoTheWay();

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.Equal(3000, Scrolled, 1);

        static void GoTheWay()
        {
            for (int frame = 1; frame <= 200; frame++)
            {
                InputFeed.MouseMove(new(50, 15 * frame));
                Step();
            }
        }
    }
}
