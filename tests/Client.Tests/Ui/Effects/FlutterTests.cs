/*
 * Flies an icon from x 100 to x 500, bent with PlayAnima or straight with PlayDirectAnima, and
 * checks its path, scale, callbacks and cleanup. The constructor prepares the icon with linear
 * curves and callbacks that write to a shared list, whose order shows which event came first.
 * xUnit builds a new instance for each test case, so that list starts empty. The last test covers
 * a different effect, which slides an element to its anchor.
 */
using System.Numerics;
using Engine;
using Engine.Scene;
using Engine.UI;

namespace Client.Tests;

public sealed class FlutterTests : WidgetTest
{
    private readonly UIFlutterEffect _icon;
    private readonly List<string> _calls = [];

    public FlutterTests()
    {
        _icon = Make<UIFlutterEffect>();
        (_icon.currentPos, _icon.targetPos, _icon.posCirve) = (new(100, 0, 0), new(500, 0, 0), Curve.Linear(0, 0, 1, 1));
        _icon.SetNormalPos(new Vector3(7, 8, 0));
        _icon.SetEndEventCallBack(() => _calls.Add("end"));
        // Null must leave the callback before it in place, as the tests still expect "end". A
        // callback that is not null replaces it.
        _icon.SetEndEventCallBack(null);
        _icon.SetTriggerEventCallBack(() => _calls.Add("trigger"));
    }

    [Fact]
    public void A_bent_flight_lasts_its_drawn_time_ignores_a_second_start_and_ends_at_rest()
    {
        _icon.PlayAnima();
        (float seconds, Vector3 bend) = (_icon.animaTime, _icon.point1);
        Assert.InRange(seconds, 1, 1.31);
        Assert.InRange(bend.X, 90, 110);
        Assert.InRange(bend.Y, -10, 10);

        // Stops 0.01 s short of the end, so the single Step below, about 0.017 s long, must finish
        // the flight. The second start may change neither time nor bend.
        Pass(seconds - 0.01);
        _icon.PlayAnima();
        Assert.Equal((seconds, bend, true), (_icon.animaTime, _icon.point1, _icon.GetPlayingState()));
        Assert.InRange(_icon.Transform.LocalPosition.X, 490, 500);
        Assert.Empty(_calls);

        Step();
        Assert.Equal(["end", "trigger"], _calls);
        Assert.Equal((new Vector3(7, 8, 0), false), (_icon.Transform.Position, _icon.GetPlayingState()));
    }

    [Fact]
    public void The_scale_follows_the_time_flown_also_over_uneven_frames()
    {
        _icon.scaleCirve = Curve.Linear(0, 2, 1, 3);
        _icon.PlayAnima();
        Step(30, 0.01);
        Step(1, 0.2);
        // 30 steps of 0.01 s and one of 0.2 s make 0.5 s, where the curve reads 2.5; the expected
        // scale is twice that. The curve is read at seconds flown, not at a share of the flight,
        // whose length varies.
        Assert.Equal(2 * 2.5, _icon.Transform.LocalScale.X, 0.001);
    }

    [Fact]
    public void A_straight_flight_scales_on_its_way_and_leaves_no_children()
    {
        Make<Image>(_icon.Transform);
        (_icon.itemScalCurve, _icon.animaTimeMax) = (Curve.Linear(0, 2, 1, 1), 1);
        _icon.PlayDirectAnima();
        Pass(0.5);
        Assert.Equal(300, _icon.Transform.LocalPosition.X, 0.01);
        Assert.Equal(1.5, _icon.Transform.LocalScale.X, 0.001);

        Pass(0.5);
        Assert.Equal(["end", "trigger"], _calls);
        // The scale is back at 2, the value at the start of the curve, and the image that flew
        // along is gone.
        Assert.Equal((0, 2), (_icon.Transform.ChildCount, _icon.Transform.LocalScale.X));
    }

    [Fact]
    public void The_end_of_a_straight_flight_finds_what_has_flown_and_may_put_on_the_next_and_let_it_fly()
    {
        Image first = Make<Image>(_icon.Transform);
        Image? next = null;
        _icon.SetEndEventCallBack(() =>
        {
            // The image that has flown must still be there when this runs. The cleanup that
            // follows may remove that one but not the image added here, and must not stop the new
            // flight.
            _calls.Add($"{_icon.Transform.ChildCount} there");
            next = Make<Image>(_icon.Transform);
            _icon.PlayDirectAnima();
        });

        _icon.PlayDirectAnima();
        Pass(1.6);

        Assert.Equal(["1 there", "trigger"], _calls);
        Assert.Equal((true, 1), (first == null, _icon.Transform.ChildCount));
        Assert.Same(next, _icon.GetBelow<Image>());
    }

    [Fact]
    public void An_icon_that_is_destroyed_in_flight_never_arrives()
    {
        _icon.PlayAnima();
        Pass(0.5);
        EngineObject.Destroy(_icon.Owner);
        // Ends 1.5 s after the start, beyond the longest flight of 1.31 s.
        Pass(1);
        Assert.Empty(_calls);
    }

    [Fact]
    public void An_element_slides_home_in_half_a_second()
    {
        var element = Put<UIMazeFlutterEffect>();
        element.PlayAnima(() => _calls.Add("home"));
        Assert.Equal(30, StepUntil(() => _calls.Count > 0));
        Assert.Equal(Vector2.Zero, ((RectTransform)element.Transform).AnchoredPosition);
    }
}
