/*
 * Plays the tween helpers of Utils and UIUtils on a scene object with an image and checks
 * position, scale, colour and callbacks at chosen moments. Time moves only when a test calls Step,
 * Pass or StepUntil, so a helper is started first and then carried to the instant of interest.
 * Callbacks are counted in one field through Complete, which shows both that an animation ended
 * and that it did not end twice.
 */
using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.Skeletons;
using Engine.UI;

namespace Client.Tests;

public sealed class TweenHelperTests : ClientTest
{
    private readonly Image _image;
    private int _completions;

    public TweenHelperTests() => _image = Make<Image>();

    /// <summary>
    /// Read anew through the image at each use; once the object is destroyed it compares equal to
    /// null.
    /// </summary>
    private SceneObject Thing => _image.Owner;

    private Vector3 Place => Thing.Transform.LocalPosition;

    [Fact]
    public void A_move_ignores_loops_unless_told_and_destroys_after_the_callback()
    {
        bool existedInCallback = false;
        // With isset false the loop count must have no effect, so the move ends after its single
        // second. The callback records whether the object still existed, as destroying it first
        // would leave callers with a dead object.
        Utils.TweenMove(Thing, Vector3.UnitX, 1, () => existedInCallback = Thing != null,
            isdelete: true, isset: false, loopTime: -1, easeType: 1);
        Step(2, 0.5);
        Assert.True(existedInCallback && Thing == null);
    }

    [Fact]
    public void A_press_bounces_out_and_back()
    {
        Utils.TweenPressedScale(Thing, Vector3.One, new Vector3(2), 0.2f, Complete);
        // The 0.2 seconds are the time of one direction: the full scale is reached after two
        // frames, the old scale and the callback after two more.
        Step(2, 0.1);
        Assert.Equal((2, 0), (Thing.Transform.LocalScale.X, _completions));
        Step(2, 0.1);
        Assert.Equal((1, 1), (Thing.Transform.LocalScale.X, _completions));
    }

    [Fact]
    public void A_path_is_timed_by_its_length_in_the_plane()
    {
        Thing.Transform.LocalPosition = new Vector3(0, 0, 5);
        // In the plane the legs measure 5 and 4, and the different depths 5, 0 and 9 add nothing.
        // At speed 2 that takes 4.5 seconds, or 45 frames of 0.1.
        Utils.TweenLocalPath(Thing, [new(3, 4, 0), new(3, 0, 9)], speed: 2, Complete, null);
        Assert.Equal(45, StepUntil(() => _completions > 0, seconds: 0.1));
    }

    [Fact]
    public void Two_hop_chains_do_not_disturb_each_other()
    {
        List<Vector3> points = [new(1, 0, 0), new(2, 0, 0), new(3, 0, 0)];
        Utils.TweenLocalJump(Thing, points, 1, Complete);
        Step(3, 0.5);
        // Starts midway through the first chain's three seconds and shares its list of points.
        // State common to both chains, or a list used up by one, would keep the first from ending
        // at points[2].
        Utils.TweenLocalJump(new SceneObject(), points, 1, null);
        Step(3, 0.5);
        Assert.Equal((points[2], 1), (Place, _completions));
    }

    [Fact]
    public void A_bob_outlives_a_kill_of_the_object_but_not_of_its_transform()
    {
        Utils.TweenToFloatUpOrDown(Thing, Vector3.Zero, 1, 10, isUp: true);
        Utils.DoKillAnima(Thing);
        // Three swings of one second end at the top; a fourth would bring the object back to 0,
        // which is how the second check tells a stopped bob from a running one.
        Step(3, 1);
        Assert.Equal(10, Place.Y);
        Utils.DoKillRectTransform((RectTransform)Thing.Transform);
        Step(1, 1);
        Assert.Equal(10, Place.Y);
    }

    [Fact]
    public void A_second_floating_number_leaves_the_first_where_it_is()
    {
        SceneObject second = Make<Image>().Owner;
        Utils.FloatShow(Vector3.Zero, Thing, 100, 1, 1, Complete);
        Pass(0.5);
        // Starting the second number stops the first halfway through its rise. The rise slows down
        // towards its end, so half the time has covered 1 - 0.5 * 0.5 = 0.75 of the 100. Only the
        // second number's callback comes, and that object is hidden and put back.
        Utils.FloatShow(Vector3.Zero, second, 100, 1, 1, Complete);
        Pass(2.2);
        Assert.Equal((true, false, 1), (Thing.Active, second.Active, _completions));
        Assert.Equal(75, Place.Y, 0.01f);
        Assert.Equal(Vector3.Zero, second.Transform.LocalPosition);
    }

    [Fact]
    public void A_floating_number_may_start_the_next_one_from_its_callback()
    {
        SceneObject second = Make<Image>().Owner;
        // The second number begins inside the first one's callback, so whatever the first does to
        // finish must not stop or hide its successor. Two runs of 1 + 0.5 seconds fill the three
        // seconds passed.
        Utils.FloatShow(Vector3.Zero, Thing, 100, 1, 0.5f, () => Utils.FloatShow(Vector3.Zero, second, 100, 1, 0.5f, Complete));
        Pass(3);

        Assert.Equal((1, false), (_completions, second.Active));
    }

    [Fact]
    public void A_pulse_swings_between_two_whites_and_ends_with_its_image()
    {
        _image.Color = Color.Red;
        var pulse = Utils.Respiratoryeffect(Thing, 255, 0, 1);
        Step(3, 1);
        // The red is replaced by white rather than faded, and after three swings the alpha is at
        // its low end.
        Assert.Equal(Color.White.WithAlpha(0), _image.Color);
        EngineObject.DestroyNow(Thing);
        Step(2, 1);
        Assert.True(pulse.IsDone);
    }

    [Fact]
    public void A_fade_in_and_out_prefers_the_canvas_group()
    {
        var group = Thing.Add<CanvasGroup>();
        Utils.DoFadeWaitAndOut(Thing, 1, 1, 0.5f, 1, 1, 0, Complete);
        Step(5, 0.5);
        // The object has both an image and a group; the image's alpha must stay 1, or the two
        // fades would multiply.
        Assert.Equal((0.5f, 1), (group.Alpha, _image.Color.A));
        Step(3, 0.5);
        Assert.Equal((0, 1), (group.Alpha, _completions));
    }

    [Fact]
    public void Free_moves_and_sequences_end_with_their_object()
    {
        // The item is the parent of the new group, so there is one group on the item itself and
        // one below it for the helpers to use.
        SceneObject item = Make<CanvasGroup>(Make<RectTransform>()).Transform.Parent!.Owner;
        item.Add<CanvasGroup>();
        Utils.TweenRectTransFromMove(item, Vector2.One, 1, 1, 1, Complete);
        Utils.TweenCanvasGroupMove(item.GetBelow<CanvasGroup>()!, 0, 1, 1, 1, Complete);
        Utils.DoScaleAndWaitFadeComplete(item, Vector3.One, 1, 1, Complete, 1, Complete, 1);
        Utils.DoFadeWaitAndOut(item, 1, 1, 1, 1, 1, 0, Complete);
        UIUtils.LoginSuccessControll((RectTransform)item.Transform, Vector3.One, 1, 1, 1, Complete);
        UIUtils.DoBattleResultRewardOrTip(item, Vector3.One, Complete);
        UIUtils.DoTextActiveSequence(Make<Text>().Owner, item.Transform, [default], [1], [1], ["Hello"], Complete);
        UIUtils.PlayConsumeMovement(item, Thing, Complete);
        item.Add<GraphicControlls>().ProcessGraphics(0, 1, 1, 1, Complete);
        // Destroyed before any time has passed, with all these animations begun. They share one
        // counter, so a single late callback within the six seconds fails the test, though it does
        // not tell which helper made it.
        EngineObject.Destroy(item);
        Pass(6);
        Assert.Equal(0, _completions);
    }

    [Fact]
    public void A_fade_group_reaches_figures_and_announced_children_and_a_new_fade_replaces_the_old()
    {
        // The figure is there before the group is added, the image comes after it. The group does
        // not reach the image until HadNewChild announces it, hence the alpha of 1 in the first
        // check.
        var figure = Make<SkeletonGraphic>(Thing.Transform);
        var group = Thing.Add<OCanvasGroup>();
        var late = Make<Image>(Thing.Transform);
        Utils.DOFadeToOCanvasGroup(Thing, 1, 1, Complete, easeType: 1, loopTime: 1);
        Step(3, 0.25);
        Assert.Equal((0.5f, 1), (figure.Color.A, late.Color.A));

        group.HadNewChild = true;
        // Begun while the first fade is still running. The count stays 0 because the replaced fade
        // must not call back.
        group.DoFade(0.25f, 1, 1, null, 1);
        Step(3, 0.5);
        Assert.Equal((0.25f, 0.25f, 0), (figure.Color.A, late.Color.A, _completions));
    }

    private void Complete() => _completions++;
}
