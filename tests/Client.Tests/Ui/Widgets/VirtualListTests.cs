/*
 * Lists are driven as a player or a screen would drive them, by scrolling, rebuilding, adding and
 * resizing, and then judged by the rows that exist and where their corners lie. NewList builds
 * each list on the canvas that the base class provides, and a callback sizes or counts the rows as
 * they are requested. Pass and Step let frames go by between an action and its check, because the
 * list settles over frames. With the template's height of 40 and a spacing of 10 a row takes 50,
 * and most of the expected numbers follow from that. The last test loads a placeholder from
 * shipped bundles instead.
 */
using System.Numerics;
using Engine;
using Engine.Input;
using Engine.Scene;
using Engine.UI;

namespace Client.Tests;

/// <summary>The virtual list, in a window 300 high, and the placeholder of an empty list.</summary>
public sealed class VirtualListTests() : WidgetTest("nomessage/nomessage", "nomessage/spine_fish")
{
    /// <summary>
    /// Rows take 40, 50 or 60 with their spacing, 50 on average, so about six fill the 300 of the
    /// window and the first index should lie near share * 50,000. The upper bound of 19 rows shows
    /// that a jump does not create the thousands it passes over.
    /// </summary>
    [Theory]
    [InlineData(0f)]
    [InlineData(0.30025f)]
    [InlineData(1f)]
    public void After_a_far_jump_a_few_measured_items_cover_the_window(float share)
    {
        VirtualList list = NewList(item => item.rectTransform.SizeDelta = new Vector2(200, 30 + item.Index % 3 * 10));
        list.Rebuild(50_000);
        Pass(1);

        // The position counts from the bottom: 1 is the top of the list and 0 its end, hence the
        // reversal.
        list.scrollRect.VerticalPosition = 1 - share;
        Pass(3);

        Image[] rows = list.GetAllBelow<Image>();
        Assert.InRange(rows.Length, 6, 19);
        Assert.Equal(Enumerable.Range(int.Parse(rows[0].Name), rows.Length), rows.Select(row => int.Parse(row.Name)));
        Assert.Equal(share * 50_000, int.Parse(rows[0].Name), 20f);
        // The first row must reach the window's top at 300 and the last its bottom, where up to 10
        // of trailing spacing may stay empty. Both bounds allow 1 for rounding.
        Assert.True(rows[0].RectTransform.WorldCorners[1].Y >= 299);
        Assert.True(rows[^1].RectTransform.WorldCorners[0].Y <= 11);
    }

    /// <summary>
    /// At 50 a row, a window of 1300 needs 26 rows. Filling it is half of the test; the other half
    /// is that the list then stops asking.
    /// </summary>
    [Theory]
    [InlineData(1f)]
    [InlineData(0.5f)]
    public void A_window_with_room_for_more_rows_than_the_cap_is_filled_and_comes_to_rest(float share)
    {
        int requests = 0;
        VirtualList list = NewList(_ => requests++, height: 1300);
        list.Rebuild(100);
        Pass(0.1);
        list.scrollRect.VerticalPosition = 1 - share;
        Pass(3);

        Image[] rows = list.GetAllBelow<Image>();
        Assert.True(rows[0].RectTransform.WorldCorners[1].Y >= 1299);
        Assert.True(rows[^1].RectTransform.WorldCorners[0].Y <= 11);

        // Counting starts again only after the list has had time to settle. A list that kept
        // releasing and requesting rows at the edges would look right in the checks above and fail
        // here.
        requests = 0;
        Pass(1);
        Assert.Equal(0, requests);
    }

    /// <summary>
    /// Scrolling up brings in rows that were never measured and are 20 to 95 taller than the
    /// template. Their extra height has to go above the view, so a row already in sight moves by
    /// the wheel's 90 and by nothing else.
    /// </summary>
    [Fact]
    public void Rows_that_turn_out_taller_push_none_that_is_in_view()
    {
        VirtualList list = NewList(GrowTall);
        list.Rebuild(250);
        Pass(0.1);
        list.scrollRect.VerticalPosition = 0.5f;
        Pass(2);

        // The wheel goes to what lies under the pointer, so the pointer must rest on the list
        // first.
        Mouse("move", 50, 30);
        for (int notch = 0; notch < 8; notch++)
        {
            // The row is picked anew for each notch, the first whose top edge is in view, since
            // the one before may have been scrolled out by then.
            Image seen = list.GetAllBelow<Image>().First(row => row.RectTransform.WorldCorners[1].Y <= 300);
            float top = seen.RectTransform.WorldCorners[1].Y;
            InputFeed.Scroll(Vector2.UnitY);
            Pass(1);
            Assert.Equal(top - 90, seen.RectTransform.WorldCorners[1].Y, 0.5f);
        }
    }

    /// <summary>
    /// Row 10 covers 500 to 540 from the top of the content and row 11 starts at 550. Scrolled by
    /// 541 or 549, the window begins in the gap between them, so the growth of 60 must not move row
    /// 11. Scrolled by 539, one unit of row 10 still shows and row 11 goes down by the full 60.
    /// </summary>
    [Theory]
    [InlineData(41, 0)]
    [InlineData(49, 0)]
    [InlineData(39, 60)]
    public void A_row_that_grows_pushes_the_rows_below_only_while_it_is_in_view(float scrolled, float pushed)
    {
        VirtualList list = NewList(_ => { });
        list.Rebuild(50);
        Pass(1);
        // The content hangs from its top edge, so a larger Y is the distance scrolled down.
        // Setting it directly gives an exact place, which a share of the height would not.
        list.scrollRect.Content!.AnchoredPosition += new Vector2(0, 500 + scrolled);
        Pass(1);
        Image[] rows = list.GetAllBelow<Image>();
        Image above = rows.First(row => row.Name == "10"), below = rows.First(row => row.Name == "11");
        float top = below.RectTransform.WorldCorners[1].Y;

        above.RectTransform.SizeDelta += new Vector2(0, 60);
        list.NotifyItemSizeChanged(10);
        Pass(1);

        Assert.Equal(top - pushed, below.RectTransform.WorldCorners[1].Y, 0.1f);
    }

    /// <summary>
    /// Each row measured on the way makes the content taller and moves its end, so the list has to
    /// follow the end until row 249 is there. Its bottom stays at 10 because the spacing after the
    /// last row counts as content.
    /// </summary>
    [Fact]
    public void A_list_that_is_sent_to_its_end_arrives_there_whatever_the_rows_measure()
    {
        VirtualList list = NewList(GrowTall);
        list.Rebuild(250);
        Pass(0.1);

        list.scrollRect.VerticalPosition = 0;
        Pass(2);

        Image last = list.GetAllBelow<Image>()[^1];
        Assert.Equal("249", last.Name);
        Assert.Equal(10, last.RectTransform.WorldCorners[0].Y, 1f);

        // Added rows go below the end. The view must stay with row 249 and not follow the new end.
        list.AddItems(50);
        Pass(1);
        Assert.Equal(10, last.RectTransform.WorldCorners[0].Y, 1f);
    }

    /// <summary>
    /// The list stands near row 500 when it shrinks. Three rows take 150, so the content ends 150
    /// above the window's bottom; twenty take 1000, more than the window, so the content's bottom
    /// must meet the window's at 0. This has to hold after one step, and also when vertical
    /// scrolling is switched off and dragging could not bring the content back.
    /// </summary>
    [Theory]
    [InlineData(3, false)]
    [InlineData(3, true)]
    [InlineData(20, false)]
    [InlineData(20, true)]
    public void A_list_that_is_rebuilt_with_fewer_rows_than_were_scrolled_away_shows_them_at_once(int count, bool isLocked)
    {
        VirtualList list = NewList(_ => { });
        list.Rebuild(1000);
        Pass(0.1);
        list.scrollRect.VerticalPosition = 0.5f;
        Pass(1);
        list.scrollRect.Vertical = !isLocked;

        list.Rebuild(count);
        Step();
        Assert.Equal(Math.Max(0, 300 - 50 * count), list.scrollRect.Content!.WorldCorners[0].Y, 0.1f);

        Pass(1);
        Assert.Equal($"{count - 1}", list.GetAllBelow<Image>()[^1].Name);
    }

    /// <summary>
    /// Between clearing and adding the list has no rows at all, yet the scrolled place must survive
    /// if the new rows still reach that far. With three rows it cannot, and the content ends at 300
    /// - 3 * 50 = 150.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_list_that_is_emptied_and_filled_anew_shows_a_few_rows_and_stays_in_place_among_many(bool isLocked)
    {
        VirtualList list = NewList(_ => { });
        Refill(1000);
        list.scrollRect.VerticalPosition = 0.5f;
        Pass(1);
        float bottom = list.scrollRect.Content!.WorldCorners[0].Y;
        list.scrollRect.Vertical = !isLocked;

        Refill(1000);
        Assert.Equal(bottom, list.scrollRect.Content.WorldCorners[0].Y, 0.1f);
        Refill(3);
        Assert.Equal(150, list.scrollRect.Content.WorldCorners[0].Y, 0.1f);

        void Refill(int count)
        {
            list.ClearList();
            list.AddItems(count);
            Pass(1);
        }
    }

    /// <summary>
    /// A row now takes 40 + 30 = 70 and the first starts 20 below the top, which gives tops at 280,
    /// 210, 140 and 70. The height is 320 with both paddings, and the width left for rows is 200 -
    /// 20 - 20 = 160.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Spacing_and_padding_count_from_the_next_rebuild_on_also_in_a_copy(bool isCopied)
    {
        VirtualList list = NewList(_ => { });
        list.Rebuild(10);
        Pass(1);
        if (isCopied)
            list = EngineObject.Copy(list, Canvas.Transform);

        // The layout is fetched after the list may have been replaced, so in the second case it
        // belongs to the copy and not to the source.
        var column = list.scrollRect.Content!.Get<ColumnLayout>()!;
        column.Spacing = 30;
        column.Padding = new Insets(20);
        list.Rebuild(4);
        Pass(1);

        Assert.Equal([280, 210, 140, 70], list.GetAllBelow<Image>().Select(row => row.RectTransform.WorldCorners[1].Y));
        Assert.Equal(20 + 4 * 70 + 20, column.RectTransform.Rect.Height);
        Assert.Equal(160, ((RectTransform)list.GetBelow<Image>()!.Transform.Parent!).Rect.Width);
    }

    /// <summary>
    /// The source has rows on show when it is copied. None of them may remain in the copy, where no
    /// index would belong to them.
    /// </summary>
    [Fact]
    public void The_copy_of_a_list_is_empty_until_it_gets_items_of_its_own()
    {
        VirtualList list = NewList(_ => { });
        list.Rebuild(10);
        Pass(1);

        VirtualList copy = EngineObject.Copy(list, Canvas.Transform);
        copy.Rebuild(0);
        Pass(1);

        Assert.Empty(copy.GetAllBelow<Image>());
    }

    /// <summary>
    /// Fill creates the rows while the canvas is switched off. Switching it on must neither drop
    /// them nor add a second set.
    /// </summary>
    [Fact]
    public void A_list_that_is_filled_before_it_is_first_shown_keeps_its_rows()
    {
        Canvas.Owner.Active = false;
        VirtualList list = NewList(_ => { });
        list.Rebuild(3);
        list.Fill();

        Canvas.Owner.Active = true;
        Step();

        Assert.Equal(3, list.GetAllBelow<Image>().Length);
    }

    /// <summary>
    /// Row 2 grows from 40 to 140 and five rows join before a single frame has passed. Both changes
    /// must reach the content in that one step: 15 * 50 + 100 = 850.
    /// </summary>
    [Fact]
    public void The_content_follows_items_that_grow_or_are_added()
    {
        VirtualList list = NewList(_ => { });
        list.Rebuild(10);
        Pass(1);

        list.GetAllBelow<Image>()[2].RectTransform.SizeDelta = new Vector2(200, 140);
        list.NotifyItemSizeChanged(2);
        list.AddItems(5);
        Step();

        Assert.Equal(15 * 50 + 100, list.scrollRect.Content!.Rect.Height);
    }

    /// <summary>
    /// The jump makes the list request rows near 500, and the first request replaces the whole
    /// content from inside that loop. The outer loop must not go on with its old indices, or rows
    /// beyond 2 would appear.
    /// </summary>
    [Fact]
    public void A_row_that_is_asked_for_may_refill_the_list()
    {
        VirtualList list = NewList(_ => { });
        list.Rebuild(1000);
        Pass(1);

        list.OnRequestItem = _ =>
        {
            // The callback is taken off first, because Fill requests rows too and would otherwise
            // enter it again without end.
            list.OnRequestItem = null;
            list.Rebuild(3);
            list.Fill();
        };
        list.scrollRect.VerticalPosition = 0.5f;
        Pass(1);

        Assert.Equal(["0", "1", "2"], list.GetAllBelow<Image>().Select(row => row.Name));
    }

    /// <summary>
    /// Row 2 exists when its callback throws, so rows 0, 1 and 2 remain and rows 3 and 4 are never
    /// requested. The error is reported once rather than in every frame, and Rebuild starts the
    /// list again.
    /// </summary>
    [Fact]
    public void A_callback_that_fails_stops_the_list_until_it_is_rebuilt()
    {
        VirtualList list = NewList(item => ArgumentOutOfRangeException.ThrowIfEqual(item.Index, 2));
        list.Rebuild(5);
        Pass(1);
        ExpectError(nameof(ArgumentOutOfRangeException));
        Assert.Equal(3, list.GetAllBelow<Image>().Length);

        list.OnRequestItem = null;
        list.Rebuild(5);
        Pass(1);
        Assert.Equal(5, list.GetAllBelow<Image>().Length);
    }

    /// <summary>
    /// The release callback changes the list while the list is in the middle of letting rows go. It
    /// takes itself off first, so the change happens once.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_list_may_be_added_to_or_cleared_while_its_rows_are_released(bool clears)
    {
        VirtualList list = NewList(_ => { });
        list.Rebuild(200);
        Pass(1);
        list.OnReleaseItem = _ =>
        {
            list.OnReleaseItem = null;
            if (clears)
                list.ClearList();
            else
                list.AddItems(50);
        };

        // A jump releases all rows as well.
        if (clears)
            list.scrollRect.VerticalPosition = 0;
        Pass(1);
        // Without the jump it is this rebuild that releases rows, and the 50 added from within
        // must not survive it: the count is 6, not 56.
        list.Rebuild(6);
        Pass(1);

        Assert.Equal(6, list.ItemCount);
        Assert.Equal(["0", "1", "2", "3", "4", "5"], list.GetAllBelow<Image>().Select(row => row.Name));
    }

    /// <summary>
    /// Showing, hiding and showing again interrupts the loading and resumes it. Single and the
    /// child count of 1 prove that the interrupted attempt leaves no second bubble or picture.
    /// </summary>
    [Fact]
    public void A_placeholder_that_is_hidden_while_it_loads_still_comes_once_and_its_bubble_grows_in_steps()
    {
        ShipAsset(NoMessageWrapper.PicturePath + "Fish", () => Make<Image>().Owner);
        ShipAsset(NoMessageWrapper.BubblePath, Bubble);
        var placeholder = Put<NoMessageWrapper>();
        placeholder.pictureType = NoMessageWrapper.PictureType.Fish;
        placeholder.SetText("Quiet");
        Assert.False(placeholder.Owner.Active);

        foreach (bool isShown in (bool[])[true, false, true])
        {
            placeholder.Owner.Active = isShown;
            Step(2);
        }

        // The placeholder disables itself when its loading is over, which serves as the signal
        // here.
        StepWhileWorkRuns(until: () => !placeholder.IsEnabled);
        NoMessage bubble = placeholder.GetAllBelow<NoMessage>().Single();
        Assert.Equal((258, 1), (bubble.textFrame.SizeDelta.X, bubble.spine.ChildCount));

        // No frame passes before the check: SetText resizes a loaded bubble at once.
        placeholder.SetText("<quad size=10 width=20.3 />");
        Assert.Equal(272, bubble.textFrame.SizeDelta.X);

        // The source already holds a bubble when it is copied. The copy must still end up with
        // exactly one, and with the source's text, as the width of 272 shows.
        NoMessageWrapper copy = EngineObject.Copy(placeholder, Canvas.Transform);
        copy.Owner.Active = true;
        StepWhileWorkRuns(until: () => !copy.IsEnabled);
        RectTransform itsFrame = copy.GetAllBelow<NoMessage>().Single().textFrame;
        Assert.Equal(272, itsFrame.SizeDelta.X);
        copy.SetText("Quiet");
        Assert.Equal(258, itsFrame.SizeDelta.X);

        // The smallest bubble the placeholder can work with. The spine begins without children, so
        // its child count later tells how many pictures were put in.
        static SceneObject Bubble()
        {
            var bubble = Make<NoMessage>();
            bubble.textFrame = Make<RectTransform>(bubble.Transform);
            bubble.spine = Make<RectTransform>(bubble.Transform);
            bubble.text = Make<Text>(bubble.textFrame);
            bubble.darkBg = bubble.lightBg = bubble.text.Owner;
            return bubble.Owner;
        }
    }

    /// <summary>
    /// Heights run through 60, 85, 110 and 135, all above the template's 40, so any place worked
    /// out from the template alone is wrong.
    /// </summary>
    private static void GrowTall(VirtualListItem item) => item.rectTransform.SizeDelta = new Vector2(200, 60 + item.Index % 4 * 25);

    /// <summary>
    /// Builds a scroll view with a column as its content and a list on top, with the origin at the
    /// window's lower left. The content is set before the list is added, and the height changes
    /// only the window, never the rows.
    /// </summary>
    private VirtualList NewList(Action<VirtualListItem> fill, float height = 300)
    {
        // The picture takes the wheel between two rows.
        var view = Put<RawImage>(width: 200, height: height).Owner.Add<ScrollView>();
        var column = Put<ColumnLayout>(width: 200, height: 300, parent: view);
        column.Spacing = 10;
        column.Owner.Add<FitToContent>().FitsHeight = true;
        view.Content = column.RectTransform;
        // With the pivot at the top edge the content grows downwards and the first row keeps its
        // place.
        view.Content.Pivot = new Vector2(0.5f, 1);

        var list = view.Owner.Add<VirtualList>();
        // The template lies on the canvas beside the window, not below the list, so GetAllBelow
        // finds rows only.
        list.SetItemTemplates([Put<Image>(x: 500, width: 200, height: 40).Owner]);
        list.OnRequestItem = fill;
        return list;
    }
}
