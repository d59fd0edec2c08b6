/*
 * Runs fades, head turns, key-driven tweens and the battle banner frame by frame and checks what
 * shows at chosen moments. A test puts up its own widgets, starts an effect, moves time on with
 * Pass or StepUntil, then compares activity, alpha, scale or callback counts. The number StepUntil
 * returns is a count of frames, 60 to the second, so it pins how long an effect lasts. Several
 * cases call again or destroy the object in mid-effect and then wait past its end, since a
 * leftover tween or timer would show itself there.
 */
using System.Numerics;
using Engine;
using Engine.Input;
using Engine.Scene;
using Engine.Skeletons;
using Engine.Time;
using Engine.Tweening;
using Engine.UI;
using glib;

namespace Client.Tests;

public sealed class FadeTests : WidgetTest
{
    [Fact]
    public void A_head_turns_in_after_its_delay_and_out_again()
    {
        var head = Put<HeadAnimation>();
        Assert.False(head.Owner.Active);

        head.Show(0.2f);
        Pass(0.15);
        // Arrives 0.05 s before the first delay ends. Its own five seconds must not count, or the
        // head could not be at full size 0.55 s later.
        head.Show(5);
        Assert.Equal((true, Vector3.Zero, 0.25f), (head.Owner.Active, head.Transform.LocalScale, head.rotation));
        // A rotation of 0.25 is a quarter of a turn, hence 90 degrees.
        Assert.Equal(90, head.Transform.LocalEulerAngles.Z, 0.01);
        Pass(0.55);
        Assert.Equal((Vector3.One, 0), (head.Transform.LocalScale, head.rotation));

        head.Hide();
        // 18 frames are 0.3 s. The hidden head rests at a scale of 0.1, not at the zero it had
        // while it waited to appear.
        Assert.Equal(18, StepUntil(() => !head.Owner.Active));
        Assert.Equal((new Vector3(0.1f), 0.25f), (head.Transform.LocalScale, head.rotation));
    }

    [Fact]
    public void A_head_obeys_the_last_call()
    {
        var head = Put<HeadAnimation>();
        head.Show(0);
        Pass(0.1);
        head.Hide();
        Pass(1);
        Assert.Equal((false, new Vector3(0.1f), 0.25f), (head.Owner.Active, head.Transform.LocalScale, head.rotation));

        // Three calls without a frame between them: the last one decides, and the Hide in the
        // middle must leave nothing running that switches the head off later.
        head.Show(0);
        head.Hide();
        head.Show(0);
        Pass(1);
        Assert.Equal((true, Vector3.One), (head.Owner.Active, head.Transform.LocalScale));
    }

    /// <summary>
    /// With autoActive the object goes inactive at the end of the fade, without it the image stays
    /// on at minAlpha, 0.2. Either interruption must bring alpha back to 1 and also cancel the
    /// pending switch-off.
    /// </summary>
    [Theory]
    [InlineData(true, "", false, 0.2f)]
    [InlineData(false, "", true, 0.2f)]
    [InlineData(true, "fade in", true, 1)]
    [InlineData(true, "show", true, 1)]
    public void A_fade_out_switches_the_image_off_unless_it_is_overruled(bool autoActive, string interruption, bool active, float alpha)
    {
        var image = Put<Image>();
        var fade = image.Owner.Add<FadeImage>();
        (fade.autoActive, fade.minAlpha, fade.visible) = (autoActive, 0.2f, true);
        fade.FadeOut();
        Pass(0.15);
        Assert.InRange(image.Color.A, 0.3, 0.9);

        if (interruption == "fade in")
            fade.FadeIn();
        else if (interruption == "show")
            fade.visible = true;
        Pass(0.3);
        Assert.Equal((active, alpha), (image.Owner.Active, image.Color.A));
    }

    [Fact]
    public void A_group_calls_back_once_in_real_time_and_loops_until_its_alpha_is_set()
    {
        var (controls, image, group) = (Put<GraphicControlls>(), Put<Image>(), Put<CanvasGroup>());
        // This group is an inactive child, so the search below group.Owner has to include inactive
        // objects. The null among the graphics must be passed over.
        var added = Put<OCanvasGroup>(parent: group);
        (added.alpha, added.Owner.Active) = (1, false);
        (controls.graphics, controls.groupGraphics) = ([null, image], [group]);
        controls.AddOCanvasGroupToDynLists(group.Owner);
        int calls = 0;

        GameClock.Scale = 0.5f;
        controls.ProcessGraphics(0, 1, (int)Ease.Linear, -1, () => calls++);
        // 60 frames are one real second but only half a second at scale 0.5, so the callback does
        // not wait for the scaled clock.
        Assert.Equal(60, StepUntil(() => calls > 0));
        Pass(2);
        Assert.Equal(1, calls);
        // The fades do follow the scaled clock: three real seconds at half speed are one and a
        // half fades of one second, which leaves the alphas at 0.5 while the loop goes on.
        Assert.All([image.Color.A, group.Alpha, added.alpha], alpha => Assert.Equal(0.5, alpha, 0.01));

        controls.SetGraphicAlpha(0.9f);
        // A loop that was still running would move the alphas away from 0.9 in this time.
        Pass(0.5);
        Assert.Equal([0.9f, 0.9f, 0.9f], [image.Color.A, group.Alpha, added.alpha]);
    }

    [Fact]
    public void A_group_that_is_destroyed_in_mid_fade_does_not_call_back()
    {
        // The second round fades a group that is inactive when the fade starts, so stopping the
        // fade must not depend on the group being shown.
        foreach (bool wasShown in new[] { true, false })
        {
            var group = Put<CanvasGroup>();
            group.Owner.Active = wasShown;
            group.Owner.Add<OCanvasGroup>().DoFade(1, 0.2f, (int)Ease.Linear, () => Assert.Fail("called back"), 1);
            EngineObject.Destroy(group.Owner);
        }
        Pass(0.5);
    }

    [Fact]
    public void The_key_P_plays_authored_tweens_side_by_side()
    {
        var (moved, faded) = (new SceneObject().Transform, Put<Image>());
        var group = faded.Owner.Add<CanvasGroup>();
        Make<UIAnimator>().animatorPropertys =
        [
            new() { target = [null, moved], animatorMoveEndValue = new(100, 0, 0), animatorTime = 1, animatorEaseType = Ease.Linear },
            new()
            {
                target = [moved, faded.Transform], animatorType = AnimatorType.Alpha, animatorTime = 1, startAnimatorDelayTime = 0.25f,
                animatorCurveType = AnimatorCurveType.KeyedCurve, animatorCurve = Curve.Linear(0, 0, 1, 2),
            },
        ];
        // Nothing may play before the key: a tween that started by itself would be at its end,
        // 100, when the position is checked.
        Pass(1);
        InputFeed.KeyPress(Key.P);
        Pass(0.5);
        // One frame moves the target by 100 / 60, about 1.7, so the tolerance of 2 allows for a
        // single frame.
        Assert.Equal(50, moved.LocalPosition.X, 2f);
        // After the delay of 0.25 s a quarter of the tween has run, and the curve from 0 to 2
        // reads 0.5 there. The alpha goes to the CanvasGroup, and the image beside it keeps its
        // own colour.
        Assert.Equal(0.5, group.Alpha, 0.04);
        Assert.Equal(1, faded.Color.A);
    }

    [Theory]
    [InlineData("", 1)]
    [InlineData("goes", 0)]
    [InlineData("is opened again by the battle", 2)]
    public void The_battle_begins_after_its_banner_unless_the_window_has_gone(string window, int expected)
    {
        var start = Put<UIBattleStart>();
        var banner = start.startGraphic = Put<SkeletonGraphic>(parent: start);
        banner.Data = new SkeletonData { Animations = [new() { Name = "animation", Length = 1 }] };
        banner.Owner.Active = false;
        int calls = 0;
        var parameters = new ParamDataBusFull();
        parameters.ExtendedData0 = new Action(() =>
        {
            // Counts first and then compares: with 2 expected, the first call opens the window
            // again and the second does not, so the chain ends.
            if (++calls < expected)
                start.OnOpen(parameters);
        });

        start.OnOpen(parameters);
        Pass(0.9);
        Assert.Equal((0, true), (calls, banner.Owner.Active));
        if (window == "goes")
            EngineObject.Destroy(start.Owner);
        // Together with the 0.9 s before, this leaves room for two banners of one second in a row.
        Pass(2);
        Assert.Equal((expected, false), (calls, banner.IsLive));
    }
}
