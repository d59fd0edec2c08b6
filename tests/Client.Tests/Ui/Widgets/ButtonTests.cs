/*
 * Presses one button with a simulated mouse and checks the behaviours that can be added to it:
 * scaling, animation, click effects, long presses and cooldowns. The constructor puts an image and
 * a button on the same object, and each test adds the component it needs to that Owner. Time moves
 * on through Pass and Step, so the lengths passed there decide which timers have run out.
 * Callbacks count in _fired, which starts at 0 for each test because xUnit makes a new instance.
 */
using System.Numerics;
using Engine.Animation;
using Engine.Scene;
using Engine.Time;
using Engine.UI;

namespace Client.Tests;

public sealed class ButtonTests : WidgetTest
{
    private readonly OImage _face;
    private readonly Button _button;
    private int _fired;

    public ButtonTests() => _button = (_face = Put<OImage>()).Owner.Add<Button>();

    private SceneObject Owner => _face.Owner;

    private float Scale => _face.Transform.LocalScale.X;

    private bool IsGrey => _face.Material!.IsGrey();

    [Fact]
    public void A_press_shrinks_from_the_scale_at_rest_and_the_release_goes_to_the_present_one()
    {
        // At rest the scale is 2, and a press takes it to 98 percent of that, 1.96. The default
        // changes to 1.2 while the button is held, so a release that went back to the remembered 2
        // would fail.
        _face.Transform.LocalScale = new Vector3(2);
        var feedback = Owner.Add<UIButtonScale>();

        Mouse("down");
        Pass(0.1);
        Assert.Equal(1.96, Scale, 0.0001);

        feedback.SetDefaultScale(new Vector3(1.2f));
        Mouse("up");
        Pass(0.1);
        Assert.Equal(1.2, Scale, 0.0001);
    }

    [Fact]
    public void A_button_that_is_locked_in_the_middle_of_its_press_does_not_stay_small()
    {
        Owner.Add<UIButtonScale>();
        Mouse("down");

        // The lock falls between down and up, so the release reaches a button that is already
        // locked and must still undo the shrinking.
        Utils.SetButtonLocked(_button, isLocked: true);
        Mouse("up");
        Pass(0.3);

        Assert.Equal(1, Scale);
    }

    [Fact]
    public void The_animator_runs_only_from_a_press_until_it_is_at_rest()
    {
        var animator = Owner.Add<Animator>();
        animator.Plan = new AnimatorPlan
        {
            Name = "Button",
            DefaultState = "Normal",
            Parameters = [new() { Name = "Pressed" }],
            States = [new() { Name = "Normal" }, new() { Name = "Pressed" }],
            Transitions = [new() { From = "Normal", To = "Pressed", Conditions = [new() { Parameter = "Pressed" }] }],
        };
        Owner.Add<UIClickAudio>();
        // Two steps are enough for the animator to come to rest in its default state, where it is
        // switched off.
        Step(2);
        Assert.False(animator.IsEnabled);

        Mouse("down");
        Mouse("up");
        Assert.Equal((true, "Pressed"), (animator.IsEnabled, animator.CurrentState().Name));

        // The plan has no transition out of Pressed, so the test plays Normal itself. The odd
        // scale of 0.9 shows that coming to rest also puts the scale back to 1.
        _face.Transform.LocalScale = new Vector3(0.9f);
        animator.Play("Normal");
        Step(2);
        Assert.Equal((false, 1), (animator.IsEnabled, Scale));
    }

    [Fact]
    public void Click_effects_follow_the_event_and_show_again_when_disabled()
    {
        var effect = Owner.Add<UIClickEffect>();
        effect.canvasGroup = Owner.Add<CanvasGroup>();

        EventCenter.Invoke(EventNames.ControlClickEffect, false);
        EventCenter.Invoke(EventNames.ControlClickEffect);
        Assert.Equal(0, effect.canvasGroup.Alpha);

        effect.IsEnabled = false;
        EventCenter.Invoke(EventNames.ControlClickEffect, false);
        Assert.Equal(1, effect.canvasGroup.Alpha);
    }

    /// <summary>
    /// Held for 0.8 s, a press of 0.9 s has not fired yet. A loop of 0.5 s held for 1.6 s fires at
    /// 0.5, 1.0 and 1.5, and firing at once adds a fourth.
    /// </summary>
    [Theory]
    [InlineData(0.9f, false, false, 0.8, 0)]
    [InlineData(0.9f, false, false, 3, 1)]
    [InlineData(0.5f, true, false, 1.6, 3)]
    [InlineData(0.5f, true, true, 1.6, 4)]
    public void A_long_press_fires_by_its_settings(float duration, bool loops, bool atOnce, double held, int times)
    {
        LongPressMgr.Instance.RegesiterLongPress(Owner, duration, () => _fired++, loops, atOnce);

        Mouse("down");
        Pass(held);
        Mouse("up");
        // Waits on after the release, so that a loop which did not stop would raise the count.
        Pass(2);

        Assert.Equal(times, _fired);
    }

    [Theory]
    [InlineData("leave")]
    [InlineData("stop")]
    [InlineData("lock")]
    [InlineData("hide")]
    [InlineData("pause")]
    public void A_long_press_does_not_fire_after(string interruption)
    {
        int handle = LongPressMgr.Instance.RegesiterLongPress(Owner, 0.5f, () => _fired++, true, false);
        Mouse("down");
        // The loop has fired once, at 0.5 s. Without the interruption, the 2 s that follow would
        // bring four more.
        Pass(0.6);

        Action interrupt = interruption switch
        {
            "leave" => () => Mouse("move", 300, 300),
            "stop" => () => LongPressMgr.Instance.ActivePressBtnByIndex(true, handle),
            "lock" => () => Utils.SetLongPressBtnLocked(_button),
            "hide" => () => ObjectUtils.ReactivateSceneObject(Owner),
            _ => () => GameClock.Scale = 0,
        };
        interrupt();
        Pass(2);

        Assert.Equal(1, _fired);
    }

    [Fact]
    public void A_cooling_button_is_grey_and_takes_no_clicks()
    {
        var cooldown = Owner.Add<ButtonWithCd>();
        cooldown.OnButtonClickCallback += () => _fired++;

        Mouse("click");
        // The second click comes 1.8 s after the first, still inside the cooldown, and is lost.
        // The further 0.3 s bring the end, so the third click counts, and with ForbidAuto set it
        // starts no new cooldown.
        Pass(1.8);
        Mouse("click");
        Assert.Equal((1, true, false), (_fired, IsGrey, cooldown.IsEnable()));

        Pass(0.3);
        cooldown.ForbidAuto = true;
        Mouse("click");
        Assert.Equal((2, false, true), (_fired, IsGrey, cooldown.IsEnable()));
    }

    [Fact]
    public void A_cooldown_that_ends_while_the_button_is_hidden_gives_its_colour_back()
    {
        Owner.Add<ButtonWithCd>().SetClickCd(0.5f);
        Mouse("click");

        // The cooldown of 0.5 s runs out during the 0.6 s in which the object is inactive.
        Owner.Active = false;
        Pass(0.6);
        Owner.Active = true;

        Assert.Equal((true, false), (_button.IsEnabled, IsGrey));
    }

    [Fact]
    public void Enabling_by_hand_cancels_every_pending_end()
    {
        var cooldown = Owner.Add<ButtonWithCd>();
        cooldown.SetEnablerFunc(_ => _fired++, null);
        Mouse("click");
        Mouse("click");

        cooldown.EnableButtonByHand();
        // Three seconds outlast the default cooldown, so an end left pending by either click would
        // have run by now and raised the count above 1.
        Pass(3);

        Assert.Equal(1, _fired);
    }
}
