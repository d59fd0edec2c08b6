/*
 * Checks how a skeleton figure plays animations, reports events and poses its mesh. The
 * constructor gives the figure two bones, one attachment and two animations, "idle" of 1 s and
 * "attack" of 0.5 s with a "strike" halfway, and initializes it. Tests then start animations
 * through Player, let time pass and compare the names collected in `_heard`, or look at entries,
 * vertices or allocated bytes.
 */
using System.Numerics;
using Engine.Graphics;
using Engine.Skeletons;
using Engine.UI;
using Velquin.Testing;

namespace Engine.Tests;

public sealed class SkeletonTests : EngineTest
{
    private readonly SkeletonGraphic _figure;
    private readonly List<string> _heard = [];

    public SkeletonTests()
    {
        _figure = Make<SkeletonGraphic>(Make<Canvas>().Transform);
        _figure.Data = new SkeletonData
        {
            Picture = new Texture(8, 8),
            Bones = [new() { Name = "body", Position = new(10, 0) }, new() { Name = "arm", Parent = "body", Position = new(5, 0) }],
            Slots = [new() { Name = "hand", Bone = "arm", Attachment = "open" }],
            Skins = [new() { Attachments = [new() { Slot = "hand", Name = "open", Region = new(0, 0, 4, 4), Area = new(0, 0, 2, 2) }] }],
            Animations =
            [
                new() { Name = "idle", Length = 1 },
                new()
                {
                    Name = "attack",
                    Length = 0.5f,
                    Bones = [new() { Bone = "body", Rotation = Curve.Linear(0, 0, 0.5f, 90) }],
                    Events = [new() { Time = 0.25f, Name = "strike" }],
                },
            ],
        };
        // Data has to be set first, and the player must exist before the listeners below can be
        // attached to it.
        _figure.Initialize(overwrite: true);
        Player.Completed += entry => _heard.Add(entry.AnimationName);
        Player.Event += (_, name) => _heard.Add(name);
    }

    /// <summary>
    /// Read from the figure on each use, because another Initialize may leave it with a different
    /// player.
    /// </summary>
    private SkeletonPlayer Player => _figure.Player!;

    [Fact]
    public void Played_animations_share_entries_but_never_the_one_that_is_being_told_or_one_that_was_set()
    {
        // Set hands its entry to the caller, who may keep it; the check further down shows that it
        // still reads "idle" after others have been played.
        TrackEntry kept = Player.Set(0, "idle", loop: true);
        List<string> afterwards = [];
        Player.Completed += ended =>
        {
            // Two plays within the handler would overwrite `ended` if its entry were reused too
            // early; its name is therefore read only after them.
            Player.Play(0, "attack", loop: false);
            Player.Play(0, "idle", loop: true);
            afterwards.Add(ended.AnimationName);
        };
        Player.Play(0, "attack", loop: false);
        Pass(0.6);
        Assert.Equal(["attack"], afterwards);

        long before = GC.GetAllocatedBytesForCurrentThread();
        Player.Play(0, "idle", loop: true);
        Player.Play(0, "attack", loop: false);
        // By now enough retired entries exist for both plays to reuse, so not one byte may be
        // allocated.
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        Assert.True(kept is { AnimationName: "idle", IsDone: true });

        _heard.Clear();
        Pass(0.6);
        Assert.Equal(["strike", "attack"], _heard);
    }

    [Theory]
    [InlineData(false, 10)]
    [InlineData(true, -10)]
    public void Children_follow_their_bones_and_the_last_pose_is_held(bool flipped, float x)
    {
        (_figure.FlipX, _figure.StartAnimation) = (flipped, "attack");
        // Starts the "attack" set above. The listeners from the constructor do not carry over,
        // which is why nothing is heard at the end.
        _figure.Initialize(overwrite: true);
        Step(4, 0.25);
        // After 1 s the body has stopped at 90 degrees. That turns the arm's offset of (5, 0) into
        // (0, 5), so the hand's first corner lies at (10, 5); flipping mirrors x only.
        Assert.InRange(Vector3.Distance(new Vector3(x, 5, 0), _figure.CurrentMesh!.Vertices[0].Position), 0, 0.001f);
        Assert.Empty(_heard);
    }

    [Fact]
    public void A_queued_animation_starts_after_the_pass_and_its_delay()
    {
        Player.Set(0, "idle", loop: true);
        // The looping idle ends its first pass at 1 s, and the delay moves the start to 1.25 s.
        // The strike then falls at 1.5 s and the end at 1.75 s, the last of the seven steps.
        Player.Queue(0, "attack", loop: false, delay: 0.25f);
        Step(4, 0.25);
        Assert.Equal(["idle"], _heard);
        Step(3, 0.25);
        Assert.Equal(["idle", "strike", "attack"], _heard);
    }

    [Fact]
    public void An_unknown_animation_completes_without_disturbing_what_plays()
    {
        TrackEntry idle = Player.Set(0, "idle", loop: true);
        // The entry returned is already finished or becomes so in the next step, so code waiting
        // for it is not stuck, while idle stays current.
        TrackEntry unknown = Player.Set(0, "dance", loop: false);
        Step();
        ExpectWarning("dance");
        Assert.True(unknown.IsDone);
        Assert.Same(idle, Player.Current(0));
    }

    [Theory]
    [InlineData("set")]
    [InlineData("clear")]
    [InlineData("initialize")]
    [InlineData("destroy")]
    public void A_handler_may_pull_the_animation_from_under_the_update(string how)
    {
        int calls = 0;
        Player.Set(0, "idle", loop: true).Completed += _ =>
        {
            calls++;
            Action act = how switch
            {
                "set" => () => Player.Set(0, "attack", loop: false),
                "clear" => Player.ClearAll,
                "initialize" => () => _figure.Initialize(overwrite: true),
                _ => () => EngineObject.DestroyNow(_figure.Owner),
            };
            act();
        };
        // Each step covers three passes of the 1 s loop. Once the handler has replaced, cleared or
        // destroyed the animation, the passes left over must not be reported.
        Step(2, 3.5);
        Assert.Equal(1, calls);
    }

    [Fact]
    public void Deactivation_only_pauses()
    {
        TrackEntry attack = Player.Set(0, "attack", loop: false);
        _figure.Owner.Active = false;
        // Longer than the whole attack, so the entry would be done if time still counted while the
        // object is inactive.
        Step(1, 1);
        Assert.False(attack.IsDone);
        _figure.Owner.Active = true;
        Step(1, 1);
        Assert.Equal(["strike", "attack"], _heard);
    }

    [Fact]
    public void A_moving_figure_allocates_nothing()
    {
        // Rids the player of the constructor's listeners, whose list would grow with each event
        // and allocate.
        _figure.Initialize(overwrite: true);
        Player.Set(0, "attack", loop: true);
        // Lets buffers reach their final size before measuring; the looping attack keeps the pose
        // changing during the counted steps.
        Step(60);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Step(100);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
