/*
 * Measures how banners and scrolling tips appear, wait and leave. Times are simulated seconds with
 * a tolerance of 0.06, and each SecondsUntil starts where the one before it ended, so the order of
 * the asserts matters.
 */
using System.Numerics;
using Engine.Scene;
using Engine.UI;

namespace Client.Tests;

public sealed class TipTests : WindowTest
{
    private static string[] Banners => [.. SceneObject.FindAll<TopTip>().Select(TextOf)];

    [Fact]
    public void Banners_queue_without_doubles_and_a_new_one_hurries_the_earlier()
    {
        TopTip.ShowTopTip("first", 2);
        TopTip.ShowTopTip("first", 2);
        TopTip.ShowTopTip("second", 2);

        Assert.Equal(["first"], Banners);
        // The waiting second banner cuts the first one's stay from 2 to 0.5 seconds, between 0.25
        // each for coming and going. The second has no follower and lasts its full 2.5.
        Assert.Equal(0.25 + 0.5 + 0.25, SecondsUntil(() => Banners is ["second"]), 0.06);
        Assert.Equal(0.25 + 2 + 0.25, SecondsUntil(() => Banners is []), 0.06);
    }

    [Fact]
    public void A_long_banner_scrolls_to_its_end_at_an_even_speed()
    {
        TopTip.ShowTopTip(new string('m', 60), 1);
        Text text = SceneObject.FindFirst<TopTip>()!.GetBelow<Text>()!;
        // The mask is 200 wide, so this is the part of the text that lies outside it. Dividing it
        // by 200 below gives the scrolling time at 200 units a second.
        float hidden = text.PreferredWidth - 200;

        Assert.Equal(0.25 + 0.5, SecondsUntil(() => text.RectTransform.AnchoredPosition.X < 0), 0.06);
        Assert.Equal(hidden / 200, SecondsUntil(() => text.RectTransform.AnchoredPosition.X <= 0.01 - hidden), 0.06);
    }

    [Fact]
    public void A_banner_that_is_told_to_hide_leaves_once_and_takes_no_later_one_along()
    {
        TopTip.ShowTopTip("first", 2);
        TopTip first = SceneObject.FindFirst<TopTip>()!;
        first.Hide();
        first.Hide();
        StepUntil(() => Banners is []);

        TopTip.ShowTopTip("second", 2);
        // A leftover of the doubled Hide would end this banner before its full 0.25 + 2 + 0.25
        // seconds.
        Assert.Equal(2.5, SecondsUntil(() => Banners is []), 0.06);
    }

    [Fact]
    public void A_lasting_banner_stays_until_it_is_hidden()
    {
        TopTip tip = TopTip.ShowForever("offline")!;
        Pass(10, 0.5);
        Assert.Equal(-5, tip.panel.AnchoredPosition.Y);

        tip.Hide();
        Assert.Equal(0.25, SecondsUntil(() => Banners is []), 0.06);
    }

    [Fact]
    public void A_flood_of_tips_leaves_the_last_three_whole_until_their_time_is_up()
    {
        TopTip.Show("before the bar");
        LoadTips();
        UnloadScene();
        for (int i = 1; i <= 20; i++)
        {
            TopTip.Show($"{i}");
            // Waits 1, 2, 3, 4 or 0 frames in turn, so some tips arrive in the same frame and
            // others while earlier ones still move.
            Step(i % 5);
        }

        Pass(0.3);
        Assert.Equal(["20", "19", "18"], Tips);
        Assert.All(
            SceneObject.FindAll<CommonScrollingTipsItem>(),
            item => Assert.Equal((1, Vector3.One), (item.Get<CanvasGroup>()!.Alpha, item.Transform.LocalScale)));
        // Together with the 0.3 seconds already passed, this makes a life of three seconds.
        Assert.Equal(2.7, SecondsUntil(() => Tips is []), 0.06);
    }
}
