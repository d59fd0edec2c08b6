/*
 * Checks widgets that hold a choice, by clicking or dragging them and comparing what they report
 * with what they show. RowsOf builds the rows under a select-all toggle, and Picker builds a date
 * picker with a single wheel. Picker leaves its column inactive, so each date test decides whether
 * the date is given before or after the column is shown. Several tests guard an order of events,
 * such as a listener that acts while the selection is still changing.
 */
using System.Globalization;
using Engine.Graphics;
using Engine.Scene;
using Engine.Time;
using Engine.UI;

namespace Client.Tests;

/// <summary>Tabs, toggles, and the date picker.</summary>
public sealed class ChoiceTests : WidgetTest
{
    [Fact]
    public void A_tab_reports_once_a_locked_one_only_answers_and_an_index_without_a_tab_selects_none()
    {
        List<int> heard = [];
        var tabs = Put<TabGroup>();
        tabs.Buttons = [.. Enumerable.Range(0, 3).Select(Tab)];
        tabs.Initialize();
        tabs.onChanged = heard.Add;
        // Tab 2 is locked and answers with 99 in place of its index. The tabs stand 100 apart, so
        // the clicks hit tab 1 twice and then tab 2: one report, no report, then 99. Index 5 has
        // no tab and is reported as -1.
        tabs.SetInteractable(2, enabled: false, () => heard.Add(99));

        foreach (int x in (int[])[150, 150, 250])
            Mouse("click", x);

        Assert.Equal([false, true, false], tabs.Buttons.Select(tab => tab!.selectedImage!.Owner.Active));
        tabs.SelectedIndex = 5;
        Assert.Equal([1, 99, -1], heard);

        TabButton Tab(int index)
        {
            var tab = Put<Image>(x: 100 * index).Owner.Add<TabButton>();
            tab.button = tab.Owner.Add<Button>();
            tab.selectedImage = Put<Image>(parent: tab).RectTransform;
            return tab;
        }
    }

    [Fact]
    public void The_toggle_for_all_follows_its_rows_and_never_swallows_a_click()
    {
        var all = Put<Toggle>().Owner.Add<SelectAllMainToggle>();
        all.SetSelect(true);
        SelectAllSubToggle[] rows = RowsOf(all, 3);
        Array.ForEach(rows, row => row.ChangeSelect());
        all.SetSelect(false);
        Assert.DoesNotContain(rows, row => row.IsSelect);

        Array.ForEach(rows, row => row.ChangeSelect());
        Assert.True(all.IsSelectAll());

        // Taking one row out is enough to end the state of all. A row's image is enabled just
        // while the row is selected, so the images read true, false, true.
        rows[1].ChangeSelect();
        Assert.Equal([false, true, false, true], [all.IsSelectAll(), .. rows.Select(row => row.Get<Image>()!.IsEnabled)]);
    }

    [Fact]
    public void A_listener_that_takes_the_selection_back_clears_every_row()
    {
        var all = Put<Toggle>().Owner.Add<SelectAllMainToggle>();
        SelectAllSubToggle[] rows = RowsOf(all, 3);
        // The listener runs inside the change that the last row causes and calls back into the
        // same toggle. The row being selected at that moment must end up cleared as well.
        all.Get<Toggle>()!.Changed.Add(_ => all.SetSelect(false));

        Array.ForEach(rows, row => row.ChangeSelect());

        Assert.False(all.IsSelectAll());
        Assert.DoesNotContain(rows, row => row.IsSelect);
    }

    [Fact]
    public void Rows_that_a_shorter_list_has_lost_do_not_count()
    {
        var all = Put<Toggle>().Owner.Add<SelectAllMainToggle>();
        SelectAllSubToggle[] rows = RowsOf(all, 5);
        // Rows 3 and 4 lie beyond the new length of 3, so their selection must no longer be seen.
        rows[3].ChangeSelect();
        rows[4].ChangeSelect();
        all.SetLength(3);
        Assert.False(all.IsSelectAny());

        rows[0].ChangeSelect();
        Assert.False(all.IsSelectAll());

        // Row 0 alone is selected. It makes up the whole of a list of 1, but not of 2 or 3, and an
        // empty list does not count as all selected.
        bool[] isAll = Array.ConvertAll([1, 2, 1, 0, 3], length =>
        {
            all.SetLength(length);
            return all.IsSelectAll();
        });
        Assert.Equal([true, false, true, false, false], isAll);
    }

    [Fact]
    public void The_listeners_of_a_button_of_two_faces_find_its_new_state()
    {
        Image face = Put<Image>();
        var swap = face.Owner.Add<Button>().Owner.Add<SwapToggle>();
        swap.onSprite = new Sprite(new Texture(1, 1));
        swap.notOnSprite = new Sprite(new Texture(2, 2));
        List<(bool, Sprite?)> seen = [];
        // Records flag and sprite together at the moment of the call, so a listener called before
        // either had changed would be noticed. The swap begins in the on state, hence false comes
        // first.
        swap.AddListener(() => seen.Add((swap.isOn, face.Sprite)));

        Mouse("click");
        Mouse("click");

        Assert.Equal([(false, swap.notOnSprite), (true, swap.onSprite)], seen);
    }

    /// <summary>
    /// A row is 50 high. A travel of 75 makes one step, and January 31 becomes February 29 because
    /// the day is cut to the length of the month. A travel of 45 is short of a row and changes
    /// nothing. The year 1949 is the first in range, so the two rows above it are empty and
    /// dragging further back has no effect.
    /// </summary>
    [Theory]
    [InlineData("2024-01-31", DateType._month, 75, "2024-02-29", "11 12 1 2 3|12 1 2 3 4")]
    [InlineData("2024-01-31", DateType._day, -45, "2024-01-31", "29 30 31 1 2|29 30 31 1 2")]
    [InlineData("1949-06-01", DateType._year, -75, "1949-06-01", "  1949 1950 1951|  1949 1950 1951")]
    public void A_wheel_steps_one_unit_for_a_rows_height_and_stays_in_range(string from, DateType type, int travel, string to, string rows)
    {
        DatePickerGroup group = Picker(type);
        group.Owner.Active = true;
        group.Init(DateTime.Parse(from, CultureInfo.InvariantCulture));
        string before = Rows();

        Drag(new(50, 150), new(50, 150 + travel));

        Assert.Equal((to, rows), ($"{group._selectDate:yyyy-MM-dd}", $"{before}|{Rows()}"));

        string Rows() => string.Join(' ', group.GetAllBelow<Text>().Select(label => label.Content));
    }

    /// <summary>
    /// The range ends at midnight of March 5, yet 15:30 on that day still counts. December 31, 9999
    /// is the last day a DateTime can hold, where adding a day would throw.
    /// </summary>
    [Theory]
    [InlineData("2024-03-05 15:30", "5")]
    [InlineData("2024-03-06", "")]
    [InlineData("9999-12-31", "")]
    public void A_date_that_is_given_before_the_picker_is_shown_stays_and_counts_up_to_the_last_day(string given, string day)
    {
        DatePickerGroup group = Picker(DateType._day);
        group._maxDate = new DateTime(2024, 3, 5);
        group.Init(DateTime.Parse(given, CultureInfo.InvariantCulture));

        group.Owner.Active = true;

        Assert.Equal(day, group.D);
    }

    /// <summary>
    /// Today is taken when it lies in the range. Otherwise the nearer bound is taken: -3 when the
    /// range ended three days ago, 3 when it begins in three days.
    /// </summary>
    [Theory]
    [InlineData(-400, 400, 0)]
    [InlineData(-400, -3, -3)]
    [InlineData(3, 400, 3)]
    public void A_date_that_was_never_entered_begins_at_today_or_at_the_nearest_day_of_the_range(int min, int max, int expected)
    {
        DateTime today = GameClock.LocalNow;
        DatePickerGroup group = Picker(DateType._day);
        (group._minDate, group._maxDate) = (today.AddDays(min), today.AddDays(max));
        group.Owner.Active = true;

        // The default date and the overload without a date must lead to the same start.
        foreach (Action begin in (Action[])[() => group.Init(default), group.Init])
        {
            begin();
            Assert.Equal((today.AddDays(expected).Date, $"{today.AddDays(expected).Day}"), (group._selectDate.Date, group.D));
        }
    }

    private SelectAllSubToggle[] RowsOf(SelectAllMainToggle all, int length)
    {
        SelectAllSubToggle[] rows = [.. Enumerable.Range(0, length).Select(_ => Put<Image>().Owner.Add<SelectAllSubToggle>())];
        all.SetLength(length);
        foreach ((int index, SelectAllSubToggle row) in rows.Index())
            row.Init(index, all);

        return rows;
    }

    /// <summary>One wheel, which is not shown yet.</summary>
    private DatePickerGroup Picker(DateType type)
    {
        SceneObject column = Put<Image>(height: 300).Owner;
        // Kept inactive while the wheel and the group get their fields, so that these are complete
        // when a test shows the column.
        column.Active = false;
        var wheel = column.Add<DatePicker>();
        wheel._dateType = type;
        wheel._itemParent = column.Transform;
        wheel._itemObj = Put<Image>(height: 50).Owner;
        Make<Text>(wheel._itemObj.Transform, "Text");
        var group = column.Add<DatePickerGroup>();
        group._datePickerList = [wheel];
        return group;
    }
}
