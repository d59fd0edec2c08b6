/*
 * Checks which life cycle hooks run, and in what order, when objects are switched, moved or
 * destroyed. The tests are written as small scripts: Do carries out one step such as "b under x",
 * and When arms a probe to carry out a step from inside one of its hooks. Probes note their hooks
 * in a shared log, which Probe.Take returns and empties, so that only what happened since the last
 * call is compared.
 */
using Engine.Scene;
using Velquin.Testing;

namespace Engine.Tests;

/// <summary>Each test begins with the inactive object a, whose children are b and c, and the active top-level object x.</summary>
public sealed class LifeCycleTests : EngineTest
{
    private readonly Dictionary<string, Probe> _probes = [];

    public LifeCycleTests()
    {
        // Made inactive before the probe is added, so a, b and c have not run their created hooks
        // when a test begins.
        var root = new SceneObject("a") { Active = false };
        _probes["a"] = root.Add<Probe>();
        _probes["b"] = Make<Probe>(root.Transform, "b");
        _probes["c"] = Make<Probe>(root.Transform, "c");
        _probes["x"] = Make<Probe>(name: "x");
        // Lets x run its first hook, and the next line drops the notes, so neither shows up in a
        // test.
        Step();
        Probe.Take();
    }

    /// <summary>
    /// Created and enabled run object by object, parents before children. A disabled component is
    /// still created, while an inactive object is not. An object destroyed before it was created
    /// gets discarded in place of disabled and destroying. Destroy waits for the end of the frame,
    /// so a child moved away before then lives on, whereas now acts at once.
    /// </summary>
    [Theory]
    [InlineData("a on", "a.created a.enabled b.created b.enabled c.created c.enabled")]
    [InlineData("a on; a on", "")]
    [InlineData("a on; step", "a.first b.first c.first")]
    [InlineData("a on; step; a off; a on; step", "")]
    [InlineData("a on; a off", "a.disabled b.disabled c.disabled")]
    [InlineData("b disable; c off; a on", "a.created a.enabled b.created")]
    [InlineData("b disable; c off; a on; step; b enable; step", "b.first")]
    [InlineData("a on; b repeat", "b.enabled")]
    [InlineData("b repeat", "")]
    [InlineData("b under x", "b.created b.enabled")]
    [InlineData("x under a", "x.disabled")]
    [InlineData("a on; a destroy", "")]
    [InlineData("a on; a destroy; a destroy; step", "a.disabled a.destroying b.disabled b.destroying c.disabled c.destroying")]
    [InlineData("a on; a destroy; b under x; step", "b.first a.disabled a.destroying c.disabled c.destroying")]
    [InlineData("a on; a off; b now", "b.destroying")]
    [InlineData("a now", "a.discarded b.discarded c.discarded")]
    [InlineData("x remove", "x.disabled x.destroying")]
    [InlineData("x now; x off; x on; x disable; x under a", "")]
    public void The_last_step_runs_these_hooks(string steps, string hooks)
    {
        foreach (string step in steps.Split("; "))
        {
            // Forgets the notes of the earlier steps, as only those of the last are compared.
            Probe.Take();
            Do(step);
        }

        Assert.Equal(hooks, Probe.Take());
    }

    /// <summary>
    /// The hook named first carries out the second step while the third is running. Switching a off
    /// in its own created hook keeps it from being enabled and its children from being created. An
    /// object moved during the pass, such as c, still gets its hooks once, and destroying x again
    /// from its destroying hook adds nothing.
    /// </summary>
    [Theory]
    [InlineData("a.created", "a off", "a on", "a.created")]
    [InlineData("b.created", "b disable", "a on", "a.created a.enabled b.created c.created c.enabled")]
    [InlineData("b.created", "c now", "a on", "a.created a.enabled b.created c.discarded b.enabled")]
    [InlineData("b.created", "b now", "a on", "a.created a.enabled b.created b.destroying c.created c.enabled")]
    [InlineData("a.created", "c under x", "a on", "a.created a.enabled b.created b.enabled c.created c.enabled")]
    [InlineData("x.disabled", "x under a", "x off", "x.disabled")]
    [InlineData("x.destroying", "x now", "x now", "x.disabled x.destroying")]
    public void A_hook_may_change_the_tree(string hook, string inside, string step, string hooks)
    {
        When(hook, inside);
        Do(step);
        Assert.Equal(hooks, Probe.Take());
    }

    [Fact]
    public void What_a_destruction_hook_moves_out_lives_and_what_it_moves_in_goes()
    {
        Do("a on");
        // No probe is called none, so b gets no parent and becomes a top-level object, out of
        // reach of the destruction going on.
        When("a.destroying", "b under none");
        When("c.destroying", "x under a");
        Probe.Take();
        Do("a now");

        Assert.Equal("a.disabled a.destroying c.disabled c.destroying x.disabled x.destroying", Probe.Take());
        Assert.Equal(["b"], SceneLoader.Active.Roots.Select(root => root.Name));
    }

    [Fact]
    public void A_failing_hook_ends_only_itself()
    {
        _probes["b"].During = (_, hook) => throw new InvalidOperationException(hook);
        Do("a on");

        // The hooks of b throw after being noted, yet b is still enabled after its failed
        // creation, and c has its turn.
        Assert.Equal("a.created a.enabled b.created b.enabled c.created c.enabled", Probe.Take());
        ExpectError("created");
        ExpectError("enabled");
        _probes["b"].During = null;
    }

    [Fact]
    public void A_destroyed_object_is_found_until_the_frame_ends_and_then_equals_null_but_still_answers()
    {
        Probe x = _probes["x"];
        x.Transform.LocalPosition = new(1, 2, 3);
        // The delay counts in game time: after 0.09 seconds x is still found, and the next 0.01
        // brings its end.
        EngineObject.Destroy(x.Owner, 0.1f);
        Pass(0.09);
        Assert.Same(x.Owner, SceneObject.Find("x"));

        Pass(0.01);
        x.Transform.LocalPosition = default;
        // The comparison operators treat a destroyed object as null although the reference is
        // still there. The pattern "is null" ignores such operators, so it shows that OrNull
        // returns a real null.
        Assert.True(x == null && x!.Owner == null && EngineObject.Missing(x.Transform) && x.OrNull() is null && x != _probes["a"]);
        Assert.Null(SceneObject.Find("x"));
        // The position set after the destruction was ignored: y is still 2.
        Assert.Equal(("x", 2f), (x!.Name, x.Transform.Position.Y));
    }

    [Fact]
    public void Searches_pass_over_inactive_objects_unless_asked()
    {
        Probe a = _probes["a"];
        Do("c off");
        Assert.Null(SceneObject.Find("a/b"));
        // FindChild does return the inactive c, unlike the search by path above.
        Assert.Same(_probes["c"].Transform, a.Transform.FindChild("c"));

        Do("a on");
        Assert.Same(_probes["b"].Owner, SceneObject.Find("a/b"));
        Assert.Equal(["a", "b", "x"], SceneObject.FindAll<Probe>().Select(probe => probe.Name));
        // The count of 3 includes the probe on a itself and the one on the inactive c.
        Assert.Equal(3, a.GetAllBelow<Probe>(inactive: true).Length);
        Assert.Same(a, _probes["c"].GetAbove<Probe>());
    }

    [Fact]
    public void Host_messages_reach_only_marked_methods_in_a_later_frame()
    {
        Make<Listener>(name: "Host");
        HostMessages.Deliver("Host", "Paid", "7");
        HostMessages.Deliver("Host", "Secret");
        // Delivering only queues the message; the method is called within a later frame.
        Assert.Equal("", Probe.Take());

        Step();
        Assert.Equal("paid 7", Probe.Take());
        ExpectWarning("Secret");
    }

    /// <summary>
    /// A probe holds one such action, so a second call for the same probe replaces the first.
    /// </summary>
    private void When(string hook, string step)
    {
        string[] parts = hook.Split('.');
        _probes[parts[0]].During = (_, running) =>
        {
            if (running == parts[1])
                Do(step);
        };
    }

    private void Do(string step)
    {
        string[] words = step.Split(' ');
        // Null for the word step, which names no probe; its branch below does not use it.
        Probe probe = _probes.GetValueOrDefault(words[0])!;
        // The words after the name choose the action, and a single word just steps a frame. Both
        // now and remove destroy at once, the first the whole object, the second only its probe.
        Action act = words[1..] switch
        {
            [] => () => Step(),
            ["on" or "off"] => () => probe.Owner.Active = words[1] == "on",
            ["enable" or "disable"] => () => probe.IsEnabled = words[1] == "enable",
            ["repeat"] => probe.Owner.RepeatEnabled,
            ["destroy"] => () => EngineObject.Destroy(probe.Owner),
            ["now"] => () => EngineObject.DestroyNow(probe.Owner),
            ["remove"] => () => EngineObject.DestroyNow(probe),
            ["under", var parent] => () => probe.Transform.Parent = _probes.GetValueOrDefault(parent)?.Transform,
            _ => throw new ArgumentException(step),
        };
        act();
    }

    private sealed class Listener : Component
    {
        [HostMessage]
        public void Paid(string text) => Probe.Note("paid " + text);

        public void Secret() => Probe.Note("secret");
    }
}
