/*
 * Drives clips and animators frame by frame and reads the effect from a Puppet, a component with
 * fields to animate and methods for events to call. Most tests use the same clip, which moves the
 * object from 0 to 10 along X in one second, so X divided by 10 is the clip's time. Play starts a
 * clip through a ClipPlayer, while MakeAnimator builds a plan of two states. Step then advances a
 * number of frames of a given length, and the choice between one long frame and several short ones
 * is often the point of the test.
 */
using Engine.Animation;
using Engine.Scene;
using Velquin.Testing;

namespace Engine.Tests;

public sealed class AnimationTests : EngineTest
{
    private readonly Puppet _puppet;

    public AnimationTests() => _puppet = Make<Puppet>();

    private float X => _puppet.Transform.LocalPosition.X;

    [Fact]
    public void A_clip_sets_fields_parts_of_vectors_and_active_flags_below_its_object()
    {
        Puppet hand = Make<Puppet>(_puppet.Transform, "Hand");
        Play(Slide("wave")
            .Animate<Puppet>("Hand", "Glow", Curve.Linear(0, 0, 1, 4))
            .Animate<Puppet>("Hand", "Tint.A", Curve.Linear(0, 1, 1, 0))
            .Animate<SceneObject>("Hand", "Active", Curve.Through((0, 1), (0.75f, 0))));
        Step(1, 0.5);
        // At half time Glow is halfway to 4, and only the alpha of Tint has changed, the red
        // staying as it was. The active flag holds until its curve reaches 0 at 0.75.
        Assert.Equal((5, 2, new Color(1, 0, 0, 0.5f), true), (X, hand.Glow, hand.Tint, hand.Owner.Active));
        Step(1, 0.25);
        Assert.False(hand.Owner.Active);
    }

    [Fact]
    public void A_track_without_its_object_is_reported_and_the_others_play()
    {
        Play(Slide("wave").Animate<Puppet>("Nobody", "Glow", Curve.Constant(1)));
        // The track for "Nobody" finds no object; the slide beside it must still reach 5 after
        // half a second.
        Step(2, 0.25);
        ExpectWarning("Nobody");
        Assert.Equal(5, X);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_child_that_was_made_anew_moves_once_the_clip_starts_again(bool byAnimator)
    {
        Clip clip = new Clip { Name = "wave" }.Animate<Puppet>("Hand", "Glow", Curve.Linear(0, 0, 1, 4));
        Puppet hand = Make<Puppet>(_puppet.Transform, "Hand");
        if (byAnimator)
            _puppet.Owner.Add<Animator>().Plan = new AnimatorPlan { States = [new() { Name = "wave", Clip = clip }] };
        else
            Play(clip).PlaysWhenEnabled = "wave";
        Step(1, 0.25);
        EngineObject.Destroy(hand.Owner);
        hand = Make<Puppet>(_puppet.Transform, "Hand");
        // Switching off and on restarts the clip and makes it look up "Hand" again. A Glow of 2
        // means half a second from the start; going on from the old time would give 3, and keeping
        // the destroyed child would leave 0.
        _puppet.Owner.Active = false;
        _puppet.Owner.Active = true;
        Step(2, 0.25);
        Assert.Equal(2, hand.Glow);
    }

    [Theory]
    [InlineData(false, "abc")]
    [InlineData(true, "abcabca")]
    public void Events_come_once_a_pass_and_in_order_when_a_frame_jumps_over_them(bool loops, string expected)
    {
        // Added out of order on purpose, so the expected text also proves that events are called
        // by their time.
        Clip clip = Slide("wave").Call(1, nameof(Puppet.Say), "c").Call(0, nameof(Puppet.Say), "a").Call(0.5f, nameof(Puppet.Say), "b");
        clip.Loops = loops;
        ClipPlayer player = Play(clip);
        // One frame covers two passes and a quarter: a looping clip says "abc" twice and then the
        // "a" at the start of the third, the other stops after one pass.
        Step(1, 2.25);
        Assert.Equal((expected, loops), (_puppet.Said, player.IsPlaying));
    }

    [Fact]
    public void A_clip_can_be_played_again_by_the_event_at_its_end()
    {
        ClipPlayer player = Play(Slide("wave").Call(1, nameof(Puppet.Wave)));
        // The clip ends after two frames and its last event plays it again. Finishing the old pass
        // must not stop the new one, which is at 0.5 after the third frame.
        Step(3, 0.5);
        Assert.Equal((5, true), (X, player.IsPlaying));
    }

    [Fact]
    public void A_clip_goes_on_when_an_event_before_its_end_asks_for_it_in_a_long_frame()
    {
        ClipPlayer player = Play(Slide("wave").Call(0.5f, nameof(Puppet.Wave)));
        // Play is called at 0.5, while the clip is still running, and must not rewind it. The
        // frame therefore carries it to its end at 10.
        Step(1, 1);
        Assert.Equal((10, false), (X, player.IsPlaying));
    }

    [Fact]
    public void A_clip_plays_backwards_from_a_written_time()
    {
        ClipPlayer player = Play(Slide("wave"));
        (player["wave"]!.Time, player["wave"]!.Speed) = (1, -1);
        // A frame of no length, with the time standing at the clip's end. Played backwards that is
        // where it begins, so it must not count as finished.
        Step(1, 0);
        Step(1, 0.25);
        Assert.Equal(7.5f, X, 0.001f);
    }

    [Fact]
    public void Repeating_enabled_does_not_double_the_speed()
    {
        Play(Slide("wave"));
        // Were the player entered twice for updates, half a second would move the object to 10.
        _puppet.Owner.RepeatEnabled();
        Step(1, 0.5);
        Assert.Equal(5, X);
    }

    [Fact]
    public void A_trigger_waits_for_its_transition_and_is_used_up_by_it()
    {
        Animator animator = MakeAnimator();
        animator.SetTrigger("go");
        // A name that is no parameter must neither throw nor disturb the trigger set before it.
        animator.SetTrigger("unknown");
        Step(1, 0.5);
        Assert.Equal("walk", animator.CurrentState().Name);
        // No transition out of "walk" asks for "go", so the trigger stays set. When the clip has
        // run out the animator passes through "rest", where the trigger is used up and leads back
        // to "walk".
        animator.SetTrigger("go");
        Step(2, 0.5);
        Assert.Equal(("walk", false), (animator.CurrentState().Name, animator.GetBool("go")));
        Step(2, 0.5);
        Assert.Equal("rest", animator.CurrentState().Name);
    }

    [Fact]
    public void Disabling_holds_the_animator_and_activating_starts_it_afresh()
    {
        Animator animator = MakeAnimator();
        animator.Play("walk");
        Step(1, 0.25);
        animator.IsEnabled = false;
        Step(1, 0.25);
        // The time while disabled does not count: 0.25 before and 0.25 after make 0.5, hence X =
        // 5.
        animator.IsEnabled = true;
        Step(1, 0.25);
        Assert.Equal(5, X, 0.001f);

        animator.SetTrigger("go");
        _puppet.Owner.Active = false;
        // Unlike IsEnabled, this drops the state and the waiting trigger, and does so at once: no
        // frame is stepped before the check.
        _puppet.Owner.Active = true;
        Assert.Equal(("rest", false), (animator.CurrentState().Name, animator.GetBool("go")));
    }

    /// <summary>
    /// The empty path means the object that carries the player or animator.
    /// </summary>
    private static Clip Slide(string name) => new Clip { Name = name }.Animate<Transform>("", "LocalPosition.X", Curve.Linear(0, 0, 1, 10));

    private ClipPlayer Play(Clip clip)
    {
        var player = _puppet.Owner.Add<ClipPlayer>();
        player.Clips.Add(clip);
        // A clip is played by name, so it has to be in Clips first; a refused start fails here
        // rather than in a later check.
        Assert.True(player.Play(clip.Name));
        return player;
    }

    private Animator MakeAnimator()
    {
        var animator = _puppet.Owner.Add<Animator>();
        // "rest" has no clip and is left only by the trigger "go"; "walk" has no condition and is
        // left when its clip is through, at exit time 1.
        animator.Plan = new AnimatorPlan
        {
            Parameters = [new() { Name = "go" }],
            States = [new() { Name = "rest" }, new() { Name = "walk", Clip = Slide("walk") }],
            Transitions =
            [
                new() { From = "rest", To = "walk", Conditions = [new() { Parameter = "go" }] },
                new() { From = "walk", To = "rest", ExitTime = 1 },
            ],
        };
        return animator;
    }

    /// <summary>
    /// Clips reach the fields by name in a string and the methods through nameof, so renaming a
    /// field means changing the tracks too.
    /// </summary>
    private sealed class Puppet : Component
    {
        public float Glow = 0;
        public Color Tint = Color.Red;
        public string Said = "";

        public void Say(string word) => Said += word;

        /// <summary>
        /// Asks the player on its own object for "wave", which lets an event restart the clip that
        /// raised it.
        /// </summary>
        public void Wave() => this.Get<ClipPlayer>()!.Play("wave");
    }
}
