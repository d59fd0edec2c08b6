/*
 * Checks the order in which the services behind G come to life, the bounds of its random numbers
 * and the two kinds of component singleton. For the order, Watch places a static watcher in the
 * same replacement slot of every listed service, runs an action and returns the service types in
 * the order in which the slots fired. The watchers share the static list Seen, which Watch clears
 * before it starts. The slots outlive the action, so Watch empties them again even when it fails.
 */
using System.Reflection;
using Engine;
using Engine.Scene;
using glib;

namespace Client.Tests;

public sealed class ContextTests : ClientTest
{
    private static readonly List<Type> Seen = [];

    /// <summary>
    /// Serves both as the expected order and as the list of services to watch, so a service missing
    /// here would go unnoticed in both order tests.
    /// </summary>
    private static readonly Type[] CreationOrder =
    [
        typeof(GConfigManager), typeof(GSceneManager), typeof(GSessionManager), typeof(GEventBridge), typeof(GDataSystem),
        typeof(GHvmManager), typeof(GPluginSystem), typeof(GVersionSystem), typeof(GConfDataSystem), typeof(GRandomManager),
        typeof(GgenericityManager),
    ];

    [Fact]
    public void Services_are_created_in_their_order() =>
        Assert.Equal(CreationOrder, Watch("_c__Hotfix_ctor", nameof(OnCreated), () => GameLoop.Reset(Time)));

    /// <summary>
    /// This is not simply the creation order reversed: GgenericityManager is created last and
    /// started first, but GRandomManager, created just before it, is started last.
    /// </summary>
    [Fact]
    public void Services_are_started_in_another() => Assert.Equal(
        [
            typeof(GgenericityManager), typeof(GHvmManager), typeof(GDataSystem), typeof(GEventBridge), typeof(GSessionManager),
            typeof(GSceneManager), typeof(GConfigManager), typeof(GVersionSystem), typeof(GConfDataSystem), typeof(GPluginSystem),
            typeof(GRandomManager),
        ],
        Watch("__Hotfix_Initialize", nameof(OnStarted), G.Initialize));

    [Fact]
    public void Random_numbers_stay_within_their_bounds()
    {
        // The upper bound of Int is exclusive: 2 and 5 give 2, 3 or 4. With 200 draws, missing one
        // of the three by chance is practically impossible.
        int[] drawn = [.. Enumerable.Range(0, 200).Select(_ => G.RandomManager.Int(2, 5))];

        Assert.Equal([2, 3, 4], drawn.Distinct().Order());
        Assert.All(drawn, _ => Assert.InRange(G.RandomManager.Float(2, 4), 2, 4));
        // A manager that has only been constructed refuses to draw.
        Assert.Throws<InvalidOperationException>(() => new GRandomManager().Int());
    }

    [Fact]
    public void The_component_created_last_is_the_component_singleton()
    {
        Assert.Null(Registered.Instance);
        Make<Registered>();
        Registered later = Make<Registered>();
        Assert.Same(later, Registered.Instance);

        // The first component still exists here, yet Instance becomes null and does not fall back
        // to it.
        EngineObject.DestroyNow(later.Owner);
        Assert.Null(Registered.Instance);
    }

    [Fact]
    public void A_behaviour_singleton_makes_itself_and_suffers_no_second()
    {
        // Reading Instance is what creates the object. The second one made by hand is gone after a
        // frame, and the first even survives the unloading of the scene.
        SelfMade first = SelfMade.Instance;
        Make<SelfMade>();
        Step();
        Assert.Equal([first], SceneObject.FindAll<SelfMade>());

        UnloadScene();
        Assert.Same(first, SelfMade.Instance);
    }

    // Watches the services as a script would, through their replacement slots.
    private static Type[] Watch(string slot, string watcher, Action action)
    {
        MethodInfo method = typeof(ContextTests).GetMethod(watcher, BindingFlags.Static | BindingFlags.NonPublic)!;
        Seen.Clear();
        try
        {
            // Asserting the result of FixRaw makes a slot that cannot be filled fail here, rather
            // than show up as a missing type in the list.
            Assert.All(CreationOrder, service => Assert.True(Hotfixer.FixRaw(service.FullName!, slot, method)));
            action();
            return [.. Seen];
        }
        finally
        {
            Array.ForEach(CreationOrder, service => Hotfixer.FixRaw(service.FullName!, slot, null));
        }
    }

    private static void OnCreated(object service) => Seen.Add(service.GetType());

    private static void OnStarted(object service, object? context) => OnCreated(service);

    private sealed class Registered : ComponentSingleton<Registered>;

    private sealed class SelfMade : BehaviourSingleton<SelfMade>;
}
