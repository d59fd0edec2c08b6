using System.Numerics;
using Engine.Scene;
using Engine.UI;

namespace Client.Tests;

/// <summary>The virtual list, in a window 300 high, and the placeholder of an empty list.</summary>
public sealed class VirtualListTests() : WidgetTest("nomessage/nomessage", "nomessage/spine_fish")
{
    [Theory]
    [InlineData(0f)]
    [InlineData(0.30025f)]
    [InlineData(1f)]
    public void After_a_far_jump_a_few_measured_items_cover_the_window(float share)
    {
        VirtualList list = NewList(item => item.rectTransform.SizeDelta = new Vector2(200, 30 + item.Index % 3 * 10));
        list.Rebuild(50_000);
        Pass(1);

        list.scrollRect.VerticalPosition = 1 - share;
        Pass(3);

        Image[] rows = list.GetAllBelow<Image>();
        Assert.InRange(rows.Length, 6, 19);
        Assert.Equal(Enumerable.Range(int.Parse(rows[0].Name), rows.Length), rows.Select(row => int.Parse(row.Name)));
        Assert.Equal(share * 50_000, int.Parse(rows[0].Name), 20f);
        Assert.True(rows[0].RectTransform.WorldCorners[1].Y >= 299);
        Assert.True(rows[^1].RectTransform.WorldCorners[0].Y <= 11);
    }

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

        StepWhileWorkRuns(until: () => !placeholder.IsEnabled);
        NoMessage bubble = placeholder.GetAllBelow<NoMessage>().Single();
        Assert.Equal((258, 1), (bubble.textFrame.SizeDelta.X, bubble.spine.ChildCount));

        placeholder.SetText("<quad size=10 width=20.3 />");
        Assert.Equal(272, bubble.textFrame.SizeDelta.X);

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

    private VirtualList NewList(Action<VirtualListItem> fill)
    {
        var view = Put<ScrollView>(width: 200, height: 300);
        var column = Put<ColumnLayout>(width: 200, height: 300, parent: view);
        column.Spacing = 10;
        column.Owner.Add<FitToContent>().FitsHeight = true;
        view.Content = column.RectTransform;
        view.Content.Pivot = new Vector2(0.5f, 1);

        var list = view.Owner.Add<VirtualList>();
        list.SetItemTemplates([Put<Image>(x: 500, width: 200, height: 40).Owner]);
        list.OnRequestItem = fill;
        return list;
    }
}
