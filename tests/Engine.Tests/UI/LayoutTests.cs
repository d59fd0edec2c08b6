/*
 * Checks where layout groups put their children and how they follow changes. Tests build groups
 * with Box, let Step run the layout, and compare sizes or the string that Places makes of the
 * children. Where a later change is tested, a Step comes before it too, so that the next one has
 * to notice it. Characters are 10 by 10 units.
 */
using System.Numerics;
using Engine.Scene;
using Engine.Text;
using Engine.UI;

namespace Engine.Tests;

public sealed class LayoutTests : ControlTest
{
    /// <summary>Children of 20 x 10: plain, preferring 30, at least 10, inactive. Results: x,y,width,height.</summary>
    [Theory]
    [InlineData(Anchor.UpperLeft, false, "2,1,20,10 27,1,30,10 62,1,10,10")]
    [InlineData(Anchor.LowerRight, false, "32,31,20,10 57,31,30,10 92,31,10,10")]
    [InlineData(Anchor.MiddleCenter, true, "7,16,20,10 37,1,40,40 82,1,20,40")]
    public void A_row_sizes_children_with_elements_and_only_places_the_others(Anchor alignment, bool expands, string places)
    {
        // The insets are left, right, top, bottom and leave 100 by 40. Widths of 20, 30 and 10
        // with two gaps of 5 take 70, so the lower right alignment starts at 2 + 30 = 32.
        var row = Box<RowLayout>(0, 0, 106, 44);
        (row.Padding, row.Spacing, row.ChildAlignment) = (new Insets(2, 4, 1, 3), 5, alignment);
        // Expanding gives each child a third of the spare 30. The plain image keeps its size in
        // the middle of a cell of 30 by 40, while those with elements fill theirs.
        row.ExpandWidth = row.ExpandHeight = expands;
        Box<Image>(0, 0, 20, 10, row);
        Box<LayoutElement>(0, 0, 20, 10, row).PreferredWidth = 30;
        Box<LayoutElement>(0, 0, 20, 10, row).MinWidth = 10;
        Box<Image>(0, 0, 20, 10, row).Owner.Active = false;

        Step();

        Assert.Equal(places, Places(row));
    }

    /// <summary>
    /// With neither count set the width decides: three cells and two gaps take 60 of 70, a fourth
    /// would need 85. A row count fills downwards first, and three rows need 3 * 10 + 2 * 2 = 34.
    /// </summary>
    [Theory]
    [InlineData(0, 0, "0,0 25,0 50,0 0,12", 22)]
    [InlineData(2, 0, "0,0 25,0 0,12 25,12", 22)]
    [InlineData(0, 3, "0,0 0,12 0,24 25,0", 34)]
    public void A_grid_fills_its_lines(int columns, int rows, string places, float height)
    {
        var grid = Box<GridLayout>(0, 0, 70, 100);
        (grid.CellSize, grid.Spacing, grid.Columns, grid.Rows) = (new(20, 10), new(5, 2), columns, rows);
        for (int i = 0; i < 4; i++)
            Box<Image>(0, 0, 1, 1, grid);

        Step();

        // Only the proper cell size is cut out, so a child with another size would fail the
        // comparison.
        Assert.Equal(places, Places(grid).Replace(",20,10", ""));
        Assert.Equal(height, grid.PreferredHeight);
    }

    [Fact]
    public void A_wrapped_text_grows_every_group_above_it_in_one_frame()
    {
        var column = Box<ColumnLayout>(0, 0, 70, 1);
        column.UsePreferredSizes = column.Owner.Add<FitToContent>().FitsHeight = true;
        var row = Box<RowLayout>(0, 0, 1, 1, column);
        row.UsePreferredSizes = true;
        Box<LayoutElement>(0, 0, 20, 5, row).PreferredWidth = 20;
        var text = Label("ab", 1, 1, row);
        Box<RectTransform>(0, 0, 8, 8, column);
        Step();
        Assert.Equal("0,0,40,10 0,10,8,8", Places(column));

        // The column holds the row to 70 and the element takes 20, so the text wraps at 50 into
        // three lines. Their height of 30 has to reach both groups in one Step; the plain child's
        // 8 makes 38.
        text.Content = "abcd efgh ab";
        Step();

        Assert.Equal("0,0,20,5 20,0,50,30", Places(row));
        Assert.Equal("0,0,70,30 0,30,8,8", Places(column));
        Assert.Equal(38, column.RectTransform.Size.Y);
    }

    /// <summary>
    /// A preferred height of 0 counts as a size, not as unset. An ignored child keeps its place
    /// while its neighbour moves up to the same spot.
    /// </summary>
    [Theory]
    [InlineData("resize", "0,0,10,25 0,25,20,10")]
    [InlineData("reorder", "0,0,20,10 0,10,10,10")]
    [InlineData("hide", "0,0,20,10")]
    [InlineData("destroy", "0,0,20,10")]
    [InlineData("size 0", "0,0,10,0 0,0,20,10")]
    [InlineData("ignore", "0,0,10,10 0,0,20,10")]
    public void Every_change_of_a_child_is_followed(string change, string places)
    {
        var column = Box<ColumnLayout>(0, 0, 100, 100);
        var first = Box<RectTransform>(0, 0, 10, 10, column);
        Box<RectTransform>(0, 0, 20, 10, column);
        Step();

        Action act = change switch
        {
            "resize" => () => first.SizeDelta = new(10, 25),
            "reorder" => first.MoveLast,
            "hide" => () => first.Owner.Active = false,
            "destroy" => () => EngineObject.DestroyNow(first.Owner),
            "size 0" => () => first.Owner.Add<LayoutElement>().PreferredHeight = 0,
            _ => () => first.Owner.Add<LayoutElement>().IgnoresLayout = true,
        };
        act();
        Step();

        Assert.Equal(places, Places(column));
    }

    [Theory]
    [InlineData("the text leaves")]
    [InlineData("the row leaves")]
    [InlineData("the column is switched off")]
    [InlineData("the column is destroyed")]
    public void A_change_is_laid_out_whatever_becomes_of_the_groups_above_in_that_frame(string meanwhile)
    {
        var column = Box<ColumnLayout>(0, 0, 100, 100);
        var row = Box<RowLayout>(0, 0, 100, 10, column);
        column.UsePreferredSizes = row.UsePreferredSizes = true;
        var text = Label("a", 1, 1, row);
        text.Owner.Add<FitToContent>().FitsWidth = true;
        Step();

        // The text changes first and the groups above it after that, with no Step between, so the
        // pending layout must survive their change.
        text.Content = "abcd";
        if (meanwhile == "the column is switched off")
            column.IsEnabled = false;
        else if (meanwhile == "the column is destroyed")
            EngineObject.DestroyNow(column);
        else
            (meanwhile == "the row leaves" ? row.Transform : text.Transform).SetParent(Canvas.Transform);
        Step();

        Assert.Equal(40, text.RectTransform.Size.X);
    }

    [Fact]
    public void What_is_no_longer_fitted_to_its_content_gets_its_size_from_the_group()
    {
        var grid = Box<GridLayout>(0, 0, 100, 100);
        grid.CellSize = new Vector2(20, 10);
        var text = Label("abcd", 1, 1, grid);
        var fit = text.Owner.Add<FitToContent>();
        fit.FitsWidth = true;
        Step();
        Assert.Equal(40, text.RectTransform.Size.X);

        // Without the fitter the cell's 20 has to replace the text's own 40.
        fit.IsEnabled = false;
        Step();

        Assert.Equal(20, text.RectTransform.Size.X);
    }

    [Fact]
    public void A_grid_that_follows_its_group_widens_again()
    {
        var column = Box<ColumnLayout>(0, 0, 70, 100);
        column.UsePreferredSizes = true;
        var grid = Box<GridLayout>(0, 0, 1, 1, column);
        grid.CellSize = new Vector2(20, 10);
        for (int i = 0; i < 4; i++)
            Box<Image>(0, 0, 1, 1, grid);
        Step();
        Assert.Equal(new Vector2(70, 20), grid.RectTransform.Size);

        column.RectTransform.SizeDelta = new Vector2(200, 100);
        Step();

        // Four cells side by side prefer 80. Had the grid derived its wish from its present 70, it
        // would stay at three columns.
        Assert.Equal(new Vector2(80, 10), grid.RectTransform.Size);
    }

    [Fact]
    public void Rebuild_now_reaches_below_plain_and_hidden_objects()
    {
        var window = Box<RectTransform>(0, 0, 100, 100);
        window.Owner.Active = false;
        var text = Label("abc", 1, 1, Box<RectTransform>(0, 0, 1, 1, window));
        var fitter = text.Owner.Add<FitToContent>();
        fitter.FitsWidth = fitter.FitsHeight = true;

        // No Step follows, so the call itself has to pass the inactive window and the plain
        // rectangle to reach the fitter.
        LayoutGroup.RebuildNow(window);

        Assert.Equal(new Vector2(30, 10), text.RectTransform.Size);
    }

    /// <summary>
    /// Gives x, y, width and height of each active child, with y counted down from the top. Writing
    /// 0 - y instead of -y keeps a zero from being printed as -0.
    /// </summary>
    private static string Places(LayoutGroup layout) => string.Join(
        ' ',
        from index in Enumerable.Range(0, layout.Transform.ChildCount)
        let child = (RectTransform)layout.Transform.Child(index)
        where child.Owner.Active
        select $"{child.OffsetMin.X},{0 - child.OffsetMax.Y},{child.Size.X},{child.Size.Y}");
}
