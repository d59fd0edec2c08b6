/*
 * Runs movements, scale animations and clips over set amounts of time, then checks where things
 * ended and which callbacks were heard. Most tests start an effect through a static helper, let
 * time pass with Pass, StepUntil or Step, and compare the pose with the one before. Results that
 * last only for a moment, such as the place of landing, are recorded inside the callback, because
 * the effect resets its object afterwards. The Bezier and schedule tests are plain calculations
 * without frames.
 */
using System.Numerics;
using Engine.Animation;
using Engine.Scene;
using Engine.UI;

namespace Client.Tests;

public sealed class MotionTests : ClientTest
{
    [Theory]
    [InlineData(0.5f, new[] { 0, 5, 10, 20, 30f })]
    [InlineData(0, new[] { 0f })]
    [InlineData(-1, new[] { 0f })]
    public void A_walk_along_a_map_blends_its_positions_and_always_ends(float speed, float[] expected)
    {
        Transform walker = new SceneObject().Transform;
        // Each step covers the given share of a stretch between two points: 0.5 gives 0, 5, 10,
        // then 20, 30. A speed of zero or less ends after the first point. One rotation is given
        // for three positions, and it has to hold to the end.
        var walk = new MoveByMap(walker, [new(0), new(10), new(30)], [new(0, 0, 90)], isLocal: true) { Speed = speed };
        List<float> places = [];
        // The limit of nine keeps a walk that never ends from hanging the test.
        while (places.Count < 9 && walk.MoveNext())
            places.Add(walker.LocalPosition.X);

        Assert.Equal(expected, places);
        Assert.Equal(90, walker.LocalEulerAngles.Z, 0.01);
    }

    [Fact]
    public void A_consumed_icon_reaches_its_target_and_ends_hidden_in_its_first_pose()
    {
        Transform icon = Make<RectTransform>(Make<RectTransform>()), target = Make<RectTransform>();
        (icon.LocalPosition, target.LocalPosition) = (new Vector3(10, 0, 0), new Vector3(200, 50, 0));
        Vector3 landedAt = default;

        // The position is taken at the landing, since the icon is put back at (10, 0, 0) and
        // hidden right after.
        UIUtils.PlayConsumeMovement(icon.Owner, target.Owner, () => landedAt = icon.Position);
        Pass(0.3);

        Assert.Equal((target.Position, false), (landedAt, icon.Owner.Active));
        Assert.Equal((new Vector3(10, 0, 0), Vector3.One, Quaternion.Identity), (icon.LocalPosition, icon.LocalScale, icon.LocalRotation));
    }

    [Fact]
    public void An_icon_whose_landing_sends_it_off_again_is_seen_to_fly_from_its_place()
    {
        Transform icon = Make<RectTransform>(Make<RectTransform>()), target = Make<RectTransform>();
        target.LocalPosition = new Vector3(200, 0, 0);
        int landed = 0;
        // The second flight starts inside the first one's callback. The first must not hide or
        // reset the icon after that, or the new flight would go unseen.
        UIUtils.PlayConsumeMovement(icon.Owner, target.Owner, () =>
        {
            landed++;
            UIUtils.PlayConsumeMovement(icon.Owner, target.Owner, () => landed++);
        });
        StepUntil(() => landed == 1);
        Step();

        Assert.True(icon.Owner.Active);
        // One frame after the restart the icon must still be near its own place at 0, not near the
        // target at 200.
        Assert.InRange(icon.LocalPosition.X, 0, 50);
        Assert.InRange(icon.LocalScale.X, 0.9, 1.3);
        Pass(0.3);
        Assert.Equal((2, false, Vector3.Zero, Vector3.One), (landed, icon.Owner.Active, icon.LocalPosition, icon.LocalScale));
    }

    [Fact]
    public void What_flew_or_shook_comes_to_rest_in_a_window_of_another_shape()
    {
        RectTransform screen = Make<RectTransform>(), target = Make<RectTransform>(screen);
        screen.SizeDelta = new Vector2(1334, 750);
        RectTransform flown = InCorner(), shaken = InCorner();
        UIUtils.PlayConsumeMovement(flown.Owner, target.Owner, null);
        Shaker shaker = shaken.Owner.Add<Shaker>();
        shaker.Shake();
        Pass(0.3);

        // An icon pinned to the top right corner keeps its anchored -40 while its local position
        // shifts with the screen's size. An effect that put back a local position from before the
        // resize would leave it in the wrong place.
        screen.SizeDelta = new Vector2(1024, 768);
        Vector3 landedAt = default;
        UIUtils.PlayConsumeMovement(flown.Owner, target.Owner, () => landedAt = flown.Position);
        Pass(0.3);
        shaker.Stop();
        Assert.Equal([new Vector2(-40), new Vector2(-40)], new[] { flown.AnchoredPosition, shaken.AnchoredPosition });
        Assert.Equal(target.Position, landedAt);

        RectTransform InCorner()
        {
            RectTransform icon = Make<RectTransform>(screen);
            icon.AnchorMin = icon.AnchorMax = Vector2.One;
            icon.AnchoredPosition = new Vector2(-40);
            return icon;
        }
    }

    [Fact]
    public void A_second_animation_ends_the_first_without_its_callback()
    {
        Transform target = new SceneObject().Transform;
        List<string> ended = [];
        UIUtils.DoUIAnimation(target, new Vector3(3), 1, UIUtils.DoAnimationType.Scale, true, () => ended.Add("first"));
        Pass(0.5);
        // This replaces the first animation half-way. The scale must go back to 1 first, or x and
        // z would keep part of the growth towards 3.
        UIUtils.DoUIAnimation(
            target, UIUtils.DoAnimationAxisType.y, 2, 1, UIUtils.DoAnimationType.Scale, true, () => ended.Add("second"),
            2, UIUtils.DoAnimationLoopType.Incremental);
        Pass(2.1);

        Assert.Equal(["second"], ended);
        // Each of the two rounds adds the same step to y: 1 to 2, then 2 to 3.
        Assert.Equal(new Vector3(1, 3, 1), target.LocalScale);
    }

    [Fact]
    public void Floating_texts_come_and_go_each_in_its_own_time()
    {
        Transform parent = Make<RectTransform>();
        SceneObject template = Make<Text>().Owner;
        template.Active = false;
        List<string> seen = [];
        // The first text starts at 0 and lasts 2 seconds, the second starts at 1 and lasts 0.5.
        // The readings are at 0.5, 1.2, 1.8 and 2.3 seconds, hence "a", "ab", "a" and nothing. The
        // callback comes between the second and third reading, when the second text has ended but
        // the first still shows.
        UIUtils.DoTextActiveSequence(template, parent, [default, default], [2, 0.5f], [0, 1], ["a", "b"], () => seen.Add("done"));

        foreach (double seconds in new[] { 0.5, 0.7, 0.6, 0.5 })
        {
            Pass(seconds);
            // Inactive texts are counted too, so an empty reading means more than that the copies
            // were hidden.
            seen.Add(string.Concat(parent.GetAllBelow<Text>(inactive: true).Select(text => text.Content)));
        }

        Assert.Equal(["a", "ab", "done", "a", ""], seen);
    }

    [Fact]
    public void A_clip_stops_and_continues_and_calls_the_slots_that_were_bound_last()
    {
        ClipPlayer player = Make<ClipPlayer>();
        player.Owner.Add<CommonAniationComplete>();
        player.Clips.Add(new Clip { Name = "wave", Length = 1 }.Call(0.2f, "OnAniationEvent1").Call(1, "OnAniationEnd"));
        List<string> heard = [];
        AnimationUtils.PlayAnima(player.Owner, "wave", () => heard.Add("old end"), () => heard.Add("event"));
        // This binds a new end callback but leaves the event slot alone, so the event bound by the
        // earlier call is still heard.
        AnimationUtils.PlayAnimaNormal(player.Owner, "wave", () => heard.Add("end"));
        Pass(0.5);

        float time = AnimationUtils.StopAnima(player.Owner, "wave");
        Pass(2);
        // Going on from 0.5, the clip reaches its end after another 0.5 seconds. The event at 0.2
        // lies behind that point and must not sound twice.
        AnimationUtils.Continueplaying(player.Owner, "wave", time);
        Pass(0.55);

        Assert.Equal(0.5, time, 0.02);
        Assert.Equal(["event", "end"], heard);
    }

    [Fact]
    public void A_trigger_leaves_an_inactive_object_alone_and_a_parameter_wakes_it()
    {
        SceneObject effect = Make<Animator>().Owner;
        CommonAniationComplete relay = effect.Add<CommonAniationComplete>();
        effect.Active = false;

        AnimationUtils.PlayAnimatorByTrigger(effect, null, 2);
        // The trigger found the object inactive and bound nothing to the relay.
        Assert.Null(relay.OnAnimationComplete);
        AnimationUtils.PlayAnimator(effect, null, true);
        // The same call now takes effect, because the call before it has activated the object.
        AnimationUtils.PlayAnimatorByTrigger(effect, null, 2);
        Assert.Equal(2, effect.Get<Animator>()!.Speed);

        relay.OnAniationEnd();
        Assert.False(effect.Active);
    }

    /// <summary>
    /// A point is held to the range 0 to 1, so -1 gives the start and 2 the end. The slope is not:
    /// for these points it is 4t, which gives -4, 2 and 8.
    /// </summary>
    [Theory]
    [InlineData(-1, 0, -4)]
    [InlineData(0.5f, 1, 2)]
    [InlineData(2, 2, 8)]
    public void Bezier_points_stay_between_the_ends_and_the_quadratic_slope_runs_on(float t, float cubic, float slope)
    {
        Assert.Equal(cubic, Bezier.GetPoint(new(0), new(0), new(2), new(2), t).X);
        Assert.Equal(slope, Bezier.GetFirstDerivative(new(0), new(0), new(2), t).X);
    }

    [Fact]
    public void A_schedule_is_read_field_by_field()
    {
        Translate("Date.Week_1 = Mon", "Date.Week_3 = Wed", "Date.Week_7 = Sun");

        Assert.Equal("08:30:00", UIUtils.DescCorn("0 30 8 * 6 1,3,0/2", UIUtils.CornType.Corn_Time));
        // The last field lists weekdays. In "0/2" the part after the slash is dropped, and 0 is
        // looked up as Week_7, Sunday.
        Assert.Equal(["Mon", "Wed", "Sun"], (string[])UIUtils.DescCorn("0 30 8 * 6 1,3,0/2", UIUtils.CornType.Corn_Week));
        // Five fields are one too few: the answer is empty and an error is logged, which the next
        // line expects.
        Assert.Equal("", UIUtils.DescCorn("0 30 8 * 6", UIUtils.CornType.Corn_Month));
        ExpectError("cron");
    }
}
