/*
 * Exercises the helpers that put bundled objects into a scene: the proxy that loads on demand, the
 * setter that fills a parent, and the small utilities for showing, centring, placing and waiting.
 * Loads take frames, so the tests start one, interrupt it or step the loop, and then look at the
 * scene. Those that interrupt or release a load end in AssertNothingIsLeft, which only holds if
 * the helper gave its request back. Copies counts the images in the scene and so stands for the
 * number of panels made.
 */
using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Routines;
using Engine.Scene;
using Engine.Tweening;
using Engine.UI;

namespace Client.Tests;

public sealed class SceneObjectHelperTests : BundleTest
{
    private const string Missing = "UI/Shop/Nothing";

    private static int Copies => SceneObject.FindAll<Image>().Length;

    [Fact]
    public void A_proxy_loads_when_it_is_shown_and_then_takes_the_place_that_it_was_given()
    {
        var (proxy, parent) = (new SceneObjectProxy(Panel), new SceneObject().Transform);
        (parent.Position, proxy.position) = (new Vector3(10, 0, 0), new Vector3(1, 0, 0));
        // With false the position is kept as a local one, though nothing is loaded yet: the object
        // made later stands at 10 + 1 = 11 on x.
        proxy.SetParent(parent, false);
        proxy.SetActive(false);
        Assert.Empty(GameAssets.Requests);

        proxy.SetActive(true);
        Finish(proxy.WaitforForLoad());
        Assert.Equal((parent, new Vector3(11, 0, 0)), (proxy.sceneObject!.Transform.Parent, proxy.sceneObject.Transform.Position));

        proxy.Destroy();
        AssertNothingIsLeft();
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 1)]
    public void A_load_that_the_proxys_destruction_cut_short_makes_no_object(bool loadsAgain, int copies)
    {
        var proxy = new SceneObjectProxy(Panel);
        proxy.SetActive(true);
        proxy.Destroy();
        // The destruction must cancel the first load without spoiling this one: with it there is
        // one copy, not none and not two.
        if (loadsAgain)
            proxy.Load();
        Pass(1);
        Assert.Equal(copies, Copies);

        proxy.Destroy();
        AssertNothingIsLeft();
    }

    [Fact]
    public void A_proxy_whose_load_ended_with_the_scene_can_load_again()
    {
        var proxy = new SceneObjectProxy(Panel);
        proxy.SetActive(true);
        // This kills the routine in the middle of the load, so the proxy never hears of an end.
        // The wait that follows must start a new load and not hang on the dead one.
        RoutineProxy.behaviour.EndRoutines();
        Finish(proxy.WaitforForLoad());
        Assert.Equal(1, Copies);
    }

    [Fact]
    public void A_failed_load_ends_the_wait_and_is_not_repeated()
    {
        var proxy = new SceneObjectProxy(Missing);
        Finish(proxy.WaitforForLoad());
        // The failure is remembered, so the second wait ends without another request, and a single
        // error is logged for both.
        Finish(proxy.WaitforForLoad());
        Assert.Equal(1, TakeErrors("Load assets failed. Path:" + Missing));
    }

    [Fact]
    public void A_setter_keeps_only_what_it_loaded_last()
    {
        Transform parent = new SceneObject().Transform;
        List<SceneObject?> loaded = [];
        // The seconds become frames, 60 to the second. The first request gets no frame and is
        // replaced before it arrives, so it is never called back; the second and third arrive.
        // That makes two callbacks for three requests, and one child, because the third panel
        // takes the place of the second.
        foreach (double seconds in (double[])[0, 1, 1])
        {
            SceneObjectLoadSetter.LoadSceneObjectBySetter(Panel, parent, loaded.Add);
            Step((int)(seconds * 60));
        }

        Assert.Equal((2, 1, parent.Child(0).Owner), (loaded.Count, parent.ChildCount, loaded[1]));

        SceneObjectLoadSetter.LoadSceneObjectBySetter(Missing, parent, loaded.Add);
        Pass(1);
        // A failed load is called back with null and still clears away the panel that stood there.
        Assert.Equal((null, 0), (loaded[2], parent.ChildCount));
        SceneObjectLoadSetter.UnLoadSetter(parent.Owner);
        AssertNothingIsLeft();
    }

    [Fact]
    public void A_setter_that_outlasts_its_scene_finishes_its_load()
    {
        var parent = new SceneObject();
        // The parent outlives the scene, so the load must not depend on anything that goes with
        // UnloadScene.
        parent.KeepAcrossScenes();
        SceneObject? loaded = null;
        SceneObjectLoadSetter.LoadSceneObjectBySetter(Panel, parent.Transform, panel => loaded = panel);
        UnloadScene();
        StepUntil(() => loaded != null);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_setter_that_is_destroyed_while_it_loads_leaves_nothing(bool wasActive)
    {
        // A parent that is inactive has to give its load back just as an active one does.
        var parent = new SceneObject { Active = wasActive };
        SceneObjectLoadSetter.LoadSceneObjectBySetter(Panel, parent.Transform, _ => Assert.Fail("It was called back."));
        EngineObject.DestroyNow(parent);
        AssertNothingIsLeft();
    }

    [Theory]
    [InlineData(2, false, true)]
    [InlineData(-1, true, false)]
    [InlineData(3, true, false)]
    public void One_object_of_a_list_is_shown_alone(int index, bool first, bool last)
    {
        var setter = Make<SceneObjectSetter>();
        // The list starts as shown, empty slot, hidden. Index 2 swaps the two objects, while -1
        // and 3 lie outside the list and leave both as they were. The null in the middle must be
        // passed over.
        setter.objs = [new SceneObject(), null, new SceneObject { Active = false }];
        setter.EnableSceneObjectDisOther(index);
        Assert.Equal((first, last), (setter.objs[0]!.Active, setter.objs[2]!.Active));
    }

    [Fact]
    public void The_centre_of_an_object_is_the_mean_of_its_meshes()
    {
        var root = new SceneObject();
        Assert.Equal(Vector3.Zero, SceneObjectUtils.GetCenter(root));

        Make<MeshDrawer>(root.Transform).Transform.Position = new Vector3(0, 2, 0);
        Make<SkinnedMeshDrawer>(root.Transform).Transform.Position = new Vector3(2, 0, 0);
        // A line is not counted as a mesh. The mean of (0, 2, 0) and (2, 0, 0) is (1, 1, 0), and
        // the line at 50 would pull it far off.
        Make<LineDrawer>(root.Transform).Transform.Position = new Vector3(50);
        Assert.Equal(new Vector3(1, 1, 0), SceneObjectUtils.GetCenter(root));
    }

    [Fact]
    public void An_object_is_placed_as_if_it_had_a_parent()
    {
        Transform target = new SceneObject().Transform;
        target.LocalPosition = Vector3.UnitX;
        // The three vectors act as position, rotation and scale of a parent: the local (1, 0, 0)
        // is doubled to (2, 0, 0), turned by 90 degrees to (0, 2, 0) and moved to (10, 2, 0). The
        // object's own scale is divided by the given one, 1 / 2 = 0.5.
        SceneObjectUtils.AsLocalToWorld(target, new Vector3(10, 0, 0), new Vector3(0, 0, 90), new Vector3(2));
        Assert.Equal(0, Vector3.Distance(new Vector3(10, 2, 0), target.Position), 0.001);
        Assert.Equal(90, target.EulerAngles.Z, 0.01);
        Assert.Equal(0.5, target.LocalScale.X, 0.001);
    }

    [Fact]
    public void Waits_for_a_state_end_with_it_or_with_their_host()
    {
        Assert.True(GameStateUtils.ActiveLoadingUntil(() => true)!.IsDone);

        var host = Make<GameStateUtils>();
        RoutineHandle endless = GameStateUtils.ActiveLoadingUntil(() => false)!;
        RoutineHandle timed = host.RunRoutine(GameStateUtils.KeepStateUntil(true, 1f))!;
        RoutineHandle tweened = host.RunRoutine(GameStateUtils.KeepStateUntil(true, Tween.After(2, null)))!;
        Assert.Equal(104, StepUntil(() => timed.IsDone, seconds: 0.01));
        // Both waits run side by side, so this count goes on from the 104 frames above: 104 + 96 =
        // 200 frames of 0.01 seconds are the two seconds of the tween.
        Assert.InRange(StepUntil(() => tweened.IsDone, seconds: 0.01), 96, 97);

        Assert.False(endless.IsDone);
        // The static call gave no host, yet its routine ends when this component is disabled.
        host.IsEnabled = false;
        Assert.True(endless.IsDone);
    }
}
