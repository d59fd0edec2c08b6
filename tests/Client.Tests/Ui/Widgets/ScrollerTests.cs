/*
 * Drives a TidalScroller through simulated wheel, pointer and frames, and compares the rows that
 * exist with what the list should show. The constructor builds scroller and list on an object that
 * is switched off; Fill, or Instead followed by a flush or load, then brings them to life. Tests
 * move the list by ScrollPosition, LinearVelocity, jumps or input, let frames pass with Step or
 * Pass, and read the result through Shown. AssertWindowIsRight holds the common rules for rows of
 * equal height, and reads the items from _list, so it does not fit tests that call Instead.
 */
using System.Numerics;
using Engine;
using Engine.Input;
using Engine.Scene;
using Engine.Time;
using Engine.UI;
using static TidalScroller;

namespace Client.Tests;

/// <summary>The recycling scroller and its list controls, in a window 300 high with rows of 40 and gaps of 10.</summary>
public sealed class ScrollerTests : WidgetTest
{
    /// <summary>
    /// From the top of one row to the top of the next: a template height of 40 plus the spacing of
    /// 10. Row n therefore starts at n * 50, and n rows are n * 50 - 10 long, as no gap follows the
    /// last.
    /// </summary>
    private const float Pitch = 50;

    private readonly TidalScroller _scroller;
    private readonly TidalLoopListControl _list;

    public ScrollerTests()
    {
        var view = Put<ScrollView>(width: 200, height: 300);
        // Off while the parts are wired together, so that the scroller first runs with its
        // spacing, list and template in place.
        view.Owner.Active = false;
        _scroller = view.Owner.Add<TidalScroller>();
        _scroller.spacing = 10;
        _list = view.Owner.Add<TidalLoopListControl>();
        _list.scroller = _scroller;
        _list.cellViewTemplate = Template<TidalCell>();
    }

    private RectTransform Window => (RectTransform)_scroller.Transform;

    /// <summary>
    /// Looked up afresh at each use, so an index into it holds only until the list moves again.
    /// Tests rely on the order running from the first row in view to the last.
    /// </summary>
    private TidalScrollerCellView[] Shown => _scroller.ScrollRect.Content!.GetAllBelow<TidalScrollerCellView>();

    [Fact]
    public void Wheel_drag_and_bar_move_a_long_list_of_which_only_the_rows_in_view_exist()
    {
        var bar = Put<ScrollBar>(x: 400);
        _scroller.ScrollRect.VerticalBar = bar;
        Fill(100_000);

        // The pointer has to be over the list for the wheel to reach it. Two notches move it by
        // 180, thus 90 each.
        Mouse("move", 50, 30);
        InputFeed.Scroll(new Vector2(0, -2));
        Pass(1);
        Assert.Equal(180, _scroller.ScrollPosition, 0.5f);
        AssertWindowIsRight();

        // The pressed row is recycled on the way.
        Pull([.. Enumerable.Range(0, 12).Select(step => new Vector2(50, 10 + 40 * step))]);
        // The pointer goes from 10 to 450 in steps of 40, so the list must follow by 440, even
        // though the pointer has left the window, which is 300 high.
        Assert.Equal(180 + 440, _scroller.ScrollPosition, 0.5f);
        Mouse("up");
        AssertWindowIsRight();

        // Zero is the far end of the bar, where the last row stands.
        bar.Value = 0;
        Step();
        Assert.Equal("99999", Shown[^1].Name);
        AssertWindowIsRight();
        // Counts the views that are switched off too: a window of six pitches needs seven or so,
        // however many of the 100,000 rows have been passed.
        Assert.InRange(_scroller.GetAllBelow<TidalCell>(inactive: true).Length, 7, 9);
    }

    [Fact]
    public void Rows_come_and_go_and_the_window_is_resized_without_stopping_a_fling()
    {
        Fill(200);
        _scroller.LinearVelocity = 3000;
        // A fixed seed makes each run remove the same rows and choose the same heights.
        var chance = new Random(5);
        for (int frame = 0; frame < 60; frame++)
        {
            // Twenty rows are added and forty removed in the 60 frames, so 180 are left. Removals
            // fall before EndDataIndex, at or above the rows in view, where they shift what is
            // shown.
            if (frame % 3 == 0)
                _list.AddData(1000 + frame, Label);
            else
                _list.RemoveData(chance.Next(_scroller.EndDataIndex));

            _scroller.ReloadTest();
            if (frame % 7 == 0)
                Window.SizeDelta = new Vector2(200, chance.Next(200, 500));

            Step();
            AssertWindowIsRight();
        }

        // Sixty frames are one second, in which a glide keeps a tenth of its speed: 3000 becomes
        // about 300. A reload or a resize that stopped the fling would leave 0.
        Assert.InRange(_scroller.LinearVelocity, 250, 350);

        // Two rows are shorter than the window, so the list has to give up its old position as
        // well as its old rows.
        _list.SetDatas([1, 2]);
        _scroller.ReloadTest();
        Step();
        Assert.Equal(["1", "2"], Shown.Select(view => view.Name));
        AssertWindowIsRight();
    }

    [Fact]
    public void A_window_that_grows_at_rest_is_filled()
    {
        Fill(50);
        // Nothing scrolls here, so the change of size alone must bring the seven or so further
        // rows.
        Window.SizeDelta = new Vector2(200, 700);
        Step();
        AssertWindowIsRight();
    }

    [Fact]
    public void Rows_that_arrive_while_the_list_is_pulled_beyond_its_end_are_there_once_it_has_sprung_back()
    {
        Fill(20);
        // Twenty rows are 990 long, which puts the end at 690. Pulling up from there by 280
        // stretches the list beyond it.
        _scroller.ScrollPosition = _scroller.ScrollSize;
        Pull(new(50, 10), new(50, 110), new(50, 290));

        // Added while the pointer still holds the list, so the end moves from 690 to 740 before it
        // springs back.
        _list.AddData(20, Label);
        _scroller.ReloadTest();
        Mouse("up", 50, 290);
        Pass(1);

        Assert.Equal("20", Shown[^1].Name);
        AssertWindowIsRight();
    }

    [Fact]
    public void Scrolling_allocates_nothing()
    {
        // The setter does nothing because Label builds a string for each row, which would count as
        // an allocation.
        Fill(5000, _ => { });
        // The first glide is a rehearsal: views made and code compiled on first use must not be
        // counted in the second.
        Glide();
        long before = GC.GetAllocatedBytesForCurrentThread();
        Glide();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        // Shows that rows really were recycled. A glide of 100 frames covers about 6000 * 0.98 /
        // ln 10 = 2550, or 51 rows, and two of them about 102.
        Assert.True(_scroller.StartDataIndex > 80);

        void Glide()
        {
            _scroller.LinearVelocity = 6000;
            Step(100);
        }
    }

    [Fact]
    public void A_cell_of_a_scrolled_list_removes_exactly_itself_and_the_setters_move_with_their_items()
    {
        Fill(0);
        foreach (int number in Enumerable.Range(0, 30))
        {
            // All the items are equal, so a removal that searched by value would take the first
            // one instead of row 12. The name comes from the setter, which shows whether setters
            // stay with their items.
            _list.AddData("same", cell =>
            {
                cell.Name = $"{number}";
                // isAnimator serves as a switch: it is off while the rows are first filled, and
                // row 12 removes itself only at the refresh after it is set.
                if (number != 12 || !cell.isAnimator)
                    return;

                _list.RemoveData(cell.dataIndex);
                cell.data = null;
                cell.RemoveData();
            });
        }

        _list.FlushData();
        // At 505 row 10 is cut by 5 and row 16, at 800, is the last to start above the lower edge
        // at 805. With 12 gone, 17 moves up into view.
        _scroller.ScrollPosition = 10 * Pitch + 5;
        Array.ForEach(Shown, view => ((TidalCell)view).isAnimator = true);
        _scroller.RefreshActiveCellView();

        Assert.Equal(["10", "11", "13", "14", "15", "16", "17"], Shown.Select(view => view.Name));
    }

    [Fact]
    public void A_setter_that_fails_costs_only_its_own_row()
    {
        Fill(60, cell =>
        {
            // The label comes before the failure, so the failing row still has the name that
            // AssertWindowIsRight looks for.
            Label(cell);
            ArgumentOutOfRangeException.ThrowIfEqual(cell.dataIndex, 3);
        });
        // Row 3 is in view at the start, so its error must have been reported by now, and the rows
        // after it must stand all the same.
        ExpectError(nameof(ArgumentOutOfRangeException));
        AssertWindowIsRight();

        _scroller.ScrollPosition = 20 * Pitch;
        Step();
        AssertWindowIsRight();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_row_that_takes_itself_off_the_list_while_it_is_filled_is_gone(bool destroysItsView)
    {
        Fill(30, cell =>
        {
            Label(cell);
            // Compares the item and not the index, since the indices shift once the row is gone.
            // Clearing data below makes a further run of the setter on this cell stop here.
            if (cell.data is not 12)
                return;

            _list.RemoveData(cell.dataIndex);
            cell.data = null;
            // Both ways out change the list in the middle of a fill: one takes away the very view
            // being filled, the other starts a reload from within.
            if (destroysItsView)
                cell.RemoveData();
            else
                _scroller.ReloadTest();
        });

        _scroller.RefreshActiveCellView();
        // Item 12 is outside the first seven rows, so its setter first runs here, as the scroller
        // brings it in.
        _scroller.ScrollPosition = 10 * Pitch + 5;
        Step();

        Assert.Equal(["10", "11", "13", "14", "15", "16", "17"], Shown.Select(view => view.Name));
        AssertWindowIsRight();
    }

    [Fact]
    public void A_listener_to_recycling_may_refresh_rows_of_which_one_removes_itself()
    {
        Fill(40, cell =>
        {
            Label(cell);
            // Item 6 leaves only once its view is flagged, thus not before the listener refreshes
            // it.
            if (cell.data is not 6 || !cell.isAnimator)
                return;

            _list.RemoveData(cell.dataIndex);
            cell.data = null;
            cell.RemoveData();
        });
        _scroller.ScrollPosition = 5 * Pitch;
        Array.ForEach(Shown, view => ((TidalCell)view).isAnimator = true);
        // The refresh runs while the scroller is still recycling, so row 6 removes itself in the
        // middle of that work.
        _scroller.cellViewWillRecycle = _ => _scroller.RefreshActiveCellView();

        // Going from 250 back to 150 pushes rows off the lower end, which calls the listener,
        // while row 6 stays in view.
        _scroller.ScrollPosition = 3 * Pitch;
        Step(2);

        Assert.DoesNotContain(6, _list.GetDatas());
        AssertWindowIsRight();
    }

    /// <summary>
    /// Two rows make a loop of only 100, so the window needs several copies of each. The second
    /// case runs backwards over the seam.
    /// </summary>
    [Theory]
    [InlineData(2, 9000)]
    [InlineData(20, -9000)]
    public void A_loop_wraps_without_a_seam_or_a_loss_of_speed(int count, float speed)
    {
        _scroller.loop = true;
        Fill(count);
        _scroller.LinearVelocity = speed;
        float start = _scroller.ScrollPosition;

        Step(120);

        // After two seconds a hundredth of the speed is left.
        float glided = speed * 0.99f / MathF.Log(10);
        // The remainder drops whole laps. With two rows 3870 is 39 laps of 100 less 30, and only
        // that rest can be compared, as the position is set back at each wrap.
        Assert.Equal(0, MathF.IEEERemainder(_scroller.ScrollPosition - start - glided, count * Pitch), 2f);
        Assert.Equal(speed / 100, _scroller.LinearVelocity, 2f);
        AssertWindowIsRight();
    }

    [Fact]
    public void Delayed_cells_come_one_by_one_and_never_twice_however_the_list_is_moved_meanwhile()
    {
        _scroller.delayed_Seconds = 0.1f;
        Fill(100);
        // The first cell comes without a wait, and the list cannot be scrolled by hand until the
        // others have followed.
        Assert.Single(Shown);
        Assert.False(_scroller.ScrollRect.Vertical);

        // The jumps go far, near and back, 0.15 s apart, so each finds cells of the place before
        // still due at 0.1 s apiece.
        foreach (float position in (float[])[60, 2000, 1900, 2050, 0, 120])
        {
            _scroller.ScrollPosition = position;
            Pass(0.15);
        }

        _scroller.Owner.Active = false;
        _scroller.Owner.Active = true;
        // Switching off and on interrupts the wait. At 120 rows 2 to 8 are in view, seven cells of
        // 0.1 s, which fit into this second.
        Pass(1);
        Assert.True(_scroller.ScrollRect.Vertical);
        AssertWindowIsRight();
    }

    [Fact]
    public void A_snap_waits_for_the_wheel_and_ends_with_its_cell_in_the_middle()
    {
        List<int> snapped = [];
        _scroller.snapping = true;
        // The three offsets are fractions: the cell looked for is the one at half the window, and
        // it is aligned by half its own height.
        _scroller.snapWatchOffset = _scroller.snapJumpToOffset = _scroller.snapCellCenterOffset = 0.5f;
        _scroller.snapTweenType = TweenType.easeOutQuad;
        _scroller.snapTweenTime = 0.2f;
        _scroller.scrollerSnapped = (_, _, index) => snapped.Add(index);
        Fill(100);

        Mouse("move", 50, 30);
        // Four notches of 90 reach 360, where the middle of the window is at 510, within row 10
        // (500 to 540).
        InputFeed.Scroll(new Vector2(0, -4));
        Pass(2);

        Assert.Equal([10], snapped);
        // A jump without spacing counts from the gap before the row, 490; half a row added and
        // half the window taken off make 360.
        Assert.Equal(10 * Pitch - 10 + 20 - 150, _scroller.ScrollPosition, 0.1f);
        Assert.True(_scroller.ScrollRect.Inertia);
    }

    [Fact]
    public void A_jump_in_a_loop_takes_the_nearest_copy_in_real_time()
    {
        _scroller.loop = true;
        Fill(20);
        // Game time stands still, so the jump can arrive only by the real clock.
        GameClock.Scale = 0;
        bool hasArrived = false;

        _scroller.JumpToDataIndex(18, 0, 0, useSpacing: false, TweenType.linear, 0.5f, () => hasArrived = true);

        Assert.Equal(0.5, SecondsUntil(() => hasArrived), 0.04);
        // Copies of row 18 lie 1000 apart, so the exact position 890 also tells which of them was
        // taken.
        Assert.Equal(18 * Pitch - 10, _scroller.ScrollPosition, 0.1f);
    }

    [Fact]
    public void A_jump_that_is_overtaken_is_complete_when_the_later_one_arrives()
    {
        List<string> arrived = [];
        Fill(100);
        _scroller.JumpToDataIndex(80, 0, 0, useSpacing: false, TweenType.linear, 0.5f, () => arrived.Add("first"));
        Pass(0.2);
        _scroller.JumpToDataIndex(20, 0, 0, useSpacing: false, TweenType.linear, 0.5f, () => arrived.Add("second"));
        // It is 0.6 s since the first jump began, past its own 0.5 s, yet it must not report while
        // the second, due at 0.7 s, is under way.
        Pass(0.4);
        Assert.Empty(arrived);

        Pass(0.2);
        Assert.Equal(["first", "second"], arrived);
        Assert.Equal(20 * Pitch - 10, _scroller.ScrollPosition, 0.1f);
    }

    /// <summary>
    /// The curves that ease in and out are read at a quarter, as at half they all give 0.5. Spring,
    /// back and elastic leave the range from 0 to 1: easeInBack gives 0.25 * (2.70158 * 0.5 -
    /// 1.70158) = -0.0877.
    /// </summary>
    [Theory]
    [InlineData(TweenType.spring, 0.5f, 1.0510f)]
    [InlineData(TweenType.easeInQuad, 0.5f, 0.25f)]
    [InlineData(TweenType.easeOutQuint, 0.5f, 0.96875f)]
    [InlineData(TweenType.easeInSine, 0.5f, 0.2929f)]
    [InlineData(TweenType.easeInOutExpo, 0.25f, 0.0156f)]
    [InlineData(TweenType.easeOutCirc, 0.5f, 0.8660f)]
    [InlineData(TweenType.easeOutBounce, 0.5f, 0.7656f)]
    [InlineData(TweenType.easeInBack, 0.5f, -0.0877f)]
    [InlineData(TweenType.easeInOutBack, 0.25f, -0.0997f)]
    [InlineData(TweenType.easeOutElastic, 0.5f, 1.0156f)]
    public void Each_curve_of_a_jump_has_its_own_shape(TweenType type, float t, float expected) =>
        Assert.Equal(expected, ScrollerEasing.Evaluate(type, t), 0.001f);

    [Fact]
    public void Chat_rows_have_their_own_heights_also_in_reused_views()
    {
        var chat = Instead<ChatLoopListControll>();
        chat.scroller = _scroller;
        chat.cellViewTemplate = Template<CellView>();
        // Heights run 30, 50, 70, 90, 110 and over again, so a reused view nearly always has to
        // change its height.
        foreach (int row in Enumerable.Range(0, 60))
            chat.AddNewRow(new Data { cellSize = 30 + row % 5 * 20 }, null);

        chat.FlushData();
        _scroller.ScrollPosition = 1234;
        Step();

        // Row 0 has to be out of view, or no view would have been reused.
        Assert.NotEqual(0, Shown[0].dataIndex);
        Assert.All(Shown, row => Assert.Equal(30 + row.dataIndex % 5 * 20, ((RectTransform)row.Transform).Rect.Height));
    }

    [Fact]
    public void Loading_a_chat_lets_every_row_measure_itself_and_ends_with_only_those_in_view()
    {
        var chat = Instead<ChatLoopListControll>();
        chat.scroller = _scroller;
        chat.cellViewTemplate = Template<CellView>();
        Data[] records = [.. Enumerable.Range(0, 30).Select(_ => new Data { cellSize = 100 })];
        // Each record claims 100 until its setter runs and corrects it to 40. A row that was never
        // filled would keep its 100 and make the list too long.
        foreach (Data record in records)
            chat.AddNewRow(record, _ => record.cellSize = 40);

        chat.LoadData();
        Step(2);

        Assert.Equal(30 * Pitch - 10 - 300, _scroller.ScrollSize);
        // The row that starts exactly on the lower edge, at 300, still counts as in view.
        Assert.Equal([0, 50, 100, 150, 200, 250, 300], Shown.Select(TopOf));
    }

    [Fact]
    public void Reused_rows_of_a_grid_come_back_into_view()
    {
        var grid = Instead<TidalGridListControl>();
        grid.scroller = _scroller;
        grid.cellViewTemplate = Template<TidalGridCell>();
        foreach (int row in Enumerable.Range(0, 60))
            grid.AddData(row, cell => cell.Name = $"{cell.data}");

        grid.FlushData();
        // No step follows, so setting the position must itself recycle and fill the rows.
        _scroller.ScrollPosition = 20 * Pitch;

        Assert.Equal(["20", "21", "22", "23", "24", "25", "26"], Shown.Select(row => row.Name));
    }

    [Theory]
    [InlineData("has a height of its own")]
    [InlineData("is left out")]
    [InlineData("is destroyed")]
    public void The_other_rows_keep_their_heights_when_one(string happens)
    {
        Fill(100);
        var source = new Omitting(_list);
        _scroller.Delegate = source;
        if (happens is "is left out")
            source.Omitted = 2;
        Step();
        if (happens is "has a height of its own")
            ((TidalCell)Shown[2]).SetMinHeight(20);
        if (happens is "is destroyed")
            _scroller.ClearActiveData(2);
        Step();

        // Only the row with its own height may be called 2. In the other two cases a row 2 that
        // came back at 40 would fail here.
        Assert.All(Shown, row => Assert.Equal(row.Name == "2" ? 20 : 40, ((RectTransform)row.Transform).Rect.Height));
    }

    [Theory]
    [InlineData(ScrollDirectionEnum.Vertical)]
    [InlineData(ScrollDirectionEnum.Horizontal)]
    public void Spacing_padding_and_direction_count_from_the_next_reload_on(ScrollDirectionEnum direction)
    {
        Fill(100);
        Window.SizeDelta = new Vector2(700, 300);
        _scroller.spacing = 30;
        _scroller.padding = new Insets(25);
        _scroller.scrollDirection = direction;
        // The new spacing, padding and direction are taken up by this reload.
        _list.FlushData();
        Step();
        // The template is 200 wide and 40 high, so the direction decides which of the two is the
        // length of a row.
        float length = direction == ScrollDirectionEnum.Vertical ? 40 : 200;
        Assert.Equal(25, StartOf(Shown[0]));
        Assert.Equal(25 + length + 30, StartOf(Shown[1]));

        _scroller.ScrollPosition = 50 * (length + 30);
        Step();
        // The position is 50 whole pitches, so row 50 stands at the padding of 25, where row 0
        // stood.
        Assert.All(Shown, row => Assert.Equal(25 + (row.dataIndex - 50) * (length + 30), StartOf(row), 0.1f));
        // Scroll range plus window is the whole content: 100 rows, 99 gaps and both paddings, 7020
        // when vertical and 23020 when horizontal.
        Assert.Equal(25 + 100 * length + 99 * 30 + 25, _scroller.ScrollSize + _scroller.ScrollRectSize, 0.1f);

        float StartOf(Component row) => direction == ScrollDirectionEnum.Vertical
            ? TopOf(row)
            : ((RectTransform)row.Transform).WorldCorners[1].X - Window.WorldCorners[1].X;
    }

    [Fact]
    public void The_rows_of_a_list_that_is_turned_fit_a_window_lower_than_they_were()
    {
        Fill(10);
        // The window is 30 high and the template 40, so rows that kept the template's height would
        // stick out.
        Window.SizeDelta = new Vector2(700, 30);
        _scroller.scrollDirection = ScrollDirectionEnum.Horizontal;
        _list.FlushData();
        Step();

        Assert.All(Shown, row => Assert.Equal(30, ((RectTransform)row.Transform).Rect.Height));
    }

    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 0)]
    [InlineData(true, 0.1f)]
    [InlineData(false, 0.1f)]
    public void A_few_rows_are_in_view_as_soon_as_they_replace_many_that_were_scrolled_away(bool isLocked, float delay)
    {
        Fill(100);
        _scroller.ScrollPosition = 50 * Pitch;
        Step();
        // A lock on scrolling by hand must not keep the list from returning to its start.
        _scroller.ScrollRect.Vertical = !isLocked;
        _scroller.delayed_Seconds = delay;

        _list.SetDatas([1, 2, 3]);
        _list.FlushData();
        Step();
        // The old position of 2500 is far beyond three rows. The first row must be at the top
        // after one frame, even with a delay.
        Assert.Equal(0, TopOf(Shown[0]));
        // With a delay of 0.1 s the other two rows come at 0.1 and 0.2 s, within these 0.25 s.
        Pass(2.5 * delay);

        Assert.Equal(["1", "2", "3"], Shown.Select(row => row.Name));
        AssertWindowIsRight();
    }

    private static void Label(TidalCell cell) => cell.Name = $"{cell.data}";

    private T Template<T>() where T : TidalScrollerCellView
    {
        var row = Put<Image>(width: 200, height: 40);
        row.Owner.Active = false;
        row.Owner.Add<Button>();
        return row.Owner.Add<T>();
    }

    /// <summary>
    /// Destroys _list at once so that it no longer feeds the scroller. The caller must set scroller
    /// and template on the new control and then flush or load; Fill and _list are of no use
    /// afterwards.
    /// </summary>
    private T Instead<T>() where T : Component
    {
        EngineObject.DestroyNow(_list);
        _scroller.Owner.Active = true;
        return _scroller.Owner.Add<T>();
    }

    private void Fill(int count, Action<TidalCell>? setter = null)
    {
        foreach (int number in Enumerable.Range(0, count))
            _list.AddData(number, setter ?? Label);

        // The items are in the list before the object is switched on, so no flush is needed. Items
        // added later need FlushData or ReloadTest.
        _scroller.Owner.Active = true;
        Step();
    }

    /// <summary>The rows follow one another, show their items, stand where they belong and leave no hole.</summary>
    private void AssertWindowIsRight()
    {
        List<object?> items = _list.GetDatas();
        foreach ((int place, TidalScrollerCellView view) in Shown.Index())
        {
            Assert.Equal(Shown[0].cellIndex + place, view.cellIndex);
            // In a loop cellIndex runs on through the copies, hence the remainder. With 20 items
            // cell 23 shows item 3.
            Assert.Equal($"{items[view.cellIndex % items.Count]}", view.Name);
            Assert.Equal(view.cellIndex * Pitch - _scroller.ScrollPosition, TopOf(view), 1f);
        }

        // The first row may be just out of view with its gap, at -50, or leave one gap above it,
        // at 10. No row at all fails too, as Shown[0] throws.
        Assert.InRange(TopOf(Shown[0]), -Pitch, 10);
        // A list shorter than the window need not reach the lower edge. Otherwise the last row
        // starts between 250 and 310 in a window of 300.
        if (_scroller.ScrollSize > 0)
            Assert.InRange(TopOf(Shown[^1]), Window.Rect.Height - Pitch, Window.Rect.Height + 10);
    }

    /// <summary>
    /// Corner 1 is the upper left one and Y grows upwards, so the result grows downwards from the
    /// window's top edge.
    /// </summary>
    private float TopOf(Component row) => Window.WorldCorners[1].Y - ((RectTransform)row.Transform).WorldCorners[1].Y;

    /// <summary>The list's source, but for one row.</summary>
    private sealed class Omitting(ITidalScrollerDelegate source) : ITidalScrollerDelegate
    {
        public int Omitted { get; set; } = -1;

        public int GetNumberOfCells(TidalScroller scroller) => source.GetNumberOfCells(scroller);

        public float GetCellViewSize(TidalScroller scroller, int dataIndex) => source.GetCellViewSize(scroller, dataIndex);

        /// <summary>
        /// Null stands for a row without a view. The count and the sizes still include it, so the
        /// other rows keep their indices.
        /// </summary>
        public TidalScrollerCellView? GetCellView(TidalScroller scroller, int dataIndex, int cellIndex, Transform parent) =>
            dataIndex == Omitted ? null : source.GetCellView(scroller, dataIndex, cellIndex, parent);
    }
}
