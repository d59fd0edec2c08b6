/*
 * Checks the scale, drop and jitter animations that UIShaker, ButtonShaker and Shaker play on an
 * interface element. The constructor makes the element with an Animator, and a child that serves
 * as red point or as the falling item. Add attaches a component and sets it up before it starts;
 * the tests then let time pass and compare scale, position or rotation. Many also watch the
 * Animator, which is expected to be off while a breath or pop runs and on again afterwards, so
 * that the two don't both drive the element.
 */
using System.Numerics;
using Engine;
using Engine.Animation;
using Engine.Scene;
using Engine.Tweening;
using Engine.UI;
using static UIShaker.ShakeType;

namespace Client.Tests;

public sealed class ShakerTests : WidgetTest
{
    private readonly Animator _element;
    private readonly Image _child;

    public ShakerTests()
    {
        _element = Put<Animator>();
        _child = Put<Image>(height: 70, parent: _element);
    }

    private Vector3 Scale => _element.Transform.LocalScale;

    [Theory]
    [InlineData(gapScaleWithRedPoint, 5)]
    [InlineData(UIMainAppear, 5)]
    [InlineData(ButtonBreathAnimation, 0.5)]
    public void A_breath_lasts_half_a_second_and_returns_after_five(UIShaker.ShakeType type, double first)
    {
        Add<UIShaker>(shaker => shaker.shakeType = type);
        Assert.Equal(first, SecondsUntil(() => Scale != Vector3.One), 0.04);
        Assert.False(_element.IsEnabled);
        Assert.Equal(0.5, SecondsUntil(() => Scale == Vector3.One), 0.04);
        Assert.True(_element.IsEnabled);
        // Counted from the end of the first breath, so five seconds of rest lie between two
        // breaths.
        Assert.Equal(5, SecondsUntil(() => Scale != Vector3.One), 0.04);
    }

    [Fact]
    public void A_red_point_that_goes_in_mid_breath_ends_it_at_full_size_and_none_follows()
    {
        Add<UIShaker>(shaker => shaker.shakeType = ButtonBreathAnimation);
        // The breath begins at 0.5 and lasts until 1.0, so 0.65 falls in its midst.
        Pass(0.65);
        Assert.NotEqual(Vector3.One, Scale);

        _child.Owner.Active = false;
        // 720 frames, 12 seconds at 60 a second, cover more than two of the five-second pauses.
        // The very first frame must already show full size.
        for (int frame = 0; frame < 12 * 60; frame++)
        {
            Step();
            Assert.Equal((Vector3.One, true), (Scale, _element.IsEnabled));
        }
    }

    [Fact]
    public void No_breath_begins_while_a_tween_moves_the_element()
    {
        Add<UIShaker>(shaker => shaker.shakeType = ButtonBreathAnimation);
        _element.Transform.TweenLocalPosition(Vector3.Zero, 2);
        // Without the tween a breath would be under way by now, as in the test above.
        Pass(0.65);
        Assert.Equal(Vector3.One, Scale);
    }

    [Theory]
    [InlineData(listItemAppearScale, 0.6, 0.4, 1)]
    [InlineData(WheelEnergyText, 0.9, 0.4, 1.5)]
    [InlineData(ActiveButtonEffect, 0.5, 0.2, 1)]
    public void A_pop_grows_past_its_size_and_settles_with_the_animator_off_meanwhile(
        UIShaker.ShakeType type, float from, double seconds, float to)
    {
        Add<UIShaker>(shaker => shaker.shakeType = type);
        // Read before any frame, so the starting size has to be set on activation; otherwise the
        // element would flash at full size first.
        Assert.Equal(from, Scale.X, 0.001);

        float largest = 0;
        // The condition runs on every frame and records the largest scale on the way. Its
        // comparison with 0 holds for any visible size, so the Animator alone decides when to
        // stop.
        Assert.Equal(seconds, SecondsUntil(() => (largest = Math.Max(largest, Scale.X)) > 0 && _element.IsEnabled), 0.02);
        Assert.True(largest > to);
        Assert.Equal(new Vector3(to), Scale);
    }

    [Fact]
    public void A_drop_that_is_started_again_in_mid_fall_still_ends_in_the_childs_place()
    {
        Global.assets.curves = Make<CurveRecord>();
        Global.assets.curves._curves = [new() { Name = "itemDrop", Curve = Curve.Linear(0, 0, 1, 3.5f) }];
        Vector2 rest = _child.RectTransform.AnchoredPosition;
        Add<UIShaker>(shaker => shaker.shakeType = listItemAppearDrop);
        Pass(0.15);
        // The fall starts 70 above the place of rest and takes 0.3 seconds, so half of it is left
        // after 0.15.
        Assert.Equal(rest.Y + 35, _child.RectTransform.AnchoredPosition.Y, 0.01);

        // Starts the drop again while the child hangs 35 too high. If that were taken as its
        // place, it would start at 105 and end at 35.
        ObjectUtils.ReactivateSceneObject(_element.Owner);
        Assert.Equal(rest.Y + 70, _child.RectTransform.AnchoredPosition.Y, 0.01);
        Pass(0.3);
        Assert.Equal(rest, _child.RectTransform.AnchoredPosition);
    }

    [Theory]
    [InlineData(listItemAppearDrop, "there must be a child when using drop")]
    [InlineData(ButtonBreathAnimation, "needs a child")]
    public void A_missing_child_is_reported_once(UIShaker.ShakeType type, string error)
    {
        // Destroyed before the shaker starts, so the child is missing from the outset. Two seconds
        // give a check that is repeated each frame time to report more than once.
        EngineObject.DestroyNow(_child.Owner);
        Add<UIShaker>(shaker => shaker.shakeType = type);
        Pass(2);
        Assert.Equal(1, TakeErrors(error));
    }

    [Fact]
    public void A_destroyed_shaker_lets_go_of_its_element()
    {
        var shaker = Add<UIShaker>(shaker => shaker.shakeType = listItemAppearScale);
        // One frame into the pop, which starts at 0.6, the element is still off its size.
        // Destroying the shaker has to restore it, as nothing else will.
        Step();
        EngineObject.DestroyNow(shaker);
        Step();
        Assert.Equal(Vector3.One, Scale);
    }

    [Fact]
    public void A_button_breathes_after_two_seconds_without_any_red_point()
    {
        // Disables the image but leaves its object active. The breath must come all the same,
        // first after 2 seconds and not after the 5 of UIShaker's type of the same name.
        _child.IsEnabled = false;
        Add<ButtonShaker>(shaker => shaker.shakeType = ButtonShaker.ShakeType.gapScaleWithRedPoint);
        Assert.Equal(2, SecondsUntil(() => Scale != Vector3.One), 0.04);
        Assert.Equal(0.5, SecondsUntil(() => _element.IsEnabled), 0.04);
        Assert.Equal(Vector3.One, Scale);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_button_that_popped_in_keeps_its_size_when_it_is_pressed(bool isSmallForm)
    {
        _element.Owner.Active = false;
        // Added while the element is inactive, so it starts together with the shaker, when the pop
        // has the element at a reduced size such as 0.6. If it took that for the normal size, the
        // press would end there.
        UIButtonScale answer = _element.Owner.Add<UIButtonScale>();
        if (isSmallForm)
            Add<ButtonShaker>(shaker => shaker.shakeType = ButtonShaker.ShakeType.listItemAppearScale);
        else
            Add<UIShaker>(shaker => shaker.shakeType = listItemAppearScale);
        Pass(0.6);

        answer.ShowPressEffect();
        Pass(0.3);
        Assert.Equal(Vector3.One, Scale);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_row_that_was_put_away_in_mid_breath_comes_back_whole(bool isSmallForm)
    {
        UIShaker? shaker = isSmallForm ? null : Add<UIShaker>(shaker => shaker.shakeType = gapScaleWithRedPoint);
        ButtonShaker? small = isSmallForm ? Add<ButtonShaker>(shaker => shaker.shakeType = ButtonShaker.ShakeType.gapScaleWithRedPoint) : null;
        StepUntil(() => Scale != Vector3.One);
        Pass(0.1);

        _element.Owner.Active = false;
        // The type is cleared while the row is hidden, so no new breath can repair the scale when
        // it returns. The one cut short must have been undone by then.
        shaker?.SetShakeType(None);
        small?.SetShakeType(ButtonShaker.ShakeType.None);
        _element.Owner.Active = true;
        Step();
        Assert.Equal((Vector3.One, true), (Scale, _element.IsEnabled));
    }

    [Fact]
    public void A_jitter_that_is_stopped_before_its_element_was_shown_leaves_it_there()
    {
        _element.Owner.Active = false;
        Vector3 place = _element.Transform.LocalPosition;
        // The jitter has not run yet and has no pose to go back to, so Stop may not write one.
        _element.Owner.Add<Shaker>().Stop();
        Assert.Equal(place, _element.Transform.LocalPosition);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void A_jitter_stays_in_its_range_and_restores_the_pose_even_when_it_was_started_twice(float duration)
    {
        Transform body = _element.Transform;
        body.LocalEulerAngles = new Vector3(10, 20, 30);
        var rest = (body.LocalPosition, body.LocalRotation);
        var shaker = Add<Shaker>(shaker => (shaker.positionRange, shaker.eulerAnglesRange) = (new(5, 5, 0), new(0, 0, 9)));
        shaker.duration = duration;
        // Add has started the jitter already. Stop has to restore the exact pose before the test
        // begins its own two runs.
        shaker.Stop();
        Step();
        Assert.Equal(rest, (body.LocalPosition, body.LocalRotation));

        shaker.Shake();
        Pass(0.5);
        // Started again in mid-shake. The shaken pose must not become the one to return to, and
        // the duration counts anew: 0.9 seconds later a duration of 1 is still running, although
        // 1.4 have passed since the first start.
        shaker.Shake();
        Pass(0.9);
        // float.Epsilon as the lower bound demands that the element has moved at all.
        Assert.InRange(Vector3.Distance(rest.LocalPosition, body.LocalPosition), float.Epsilon, 5);
        Assert.NotEqual(rest.LocalRotation, body.LocalRotation);

        Pass(0.2);
        // 1.1 seconds after the second start a duration of 1 is over and the shaker has disabled
        // itself, while 0 means no end.
        Assert.Equal(duration == 0, shaker.IsEnabled);
        shaker.Stop();
        Assert.Equal(rest, (body.LocalPosition, body.LocalRotation));
    }

    /// <summary>
    /// Adds the component while the element is inactive, so that author can set its fields before
    /// activation starts it. Anything else added to the inactive element beforehand starts at the
    /// same moment.
    /// </summary>
    private T Add<T>(Action<T> author) where T : Component
    {
        _element.Owner.Active = false;
        T shaker = _element.Owner.Add<T>();
        author(shaker);
        _element.Owner.Active = true;
        return shaker;
    }
}
