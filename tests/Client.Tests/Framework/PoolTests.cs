/*
 * Exercises the pools for scene objects, plain objects and mesh records, and compares the ring and
 * the small list with plain lists. Scene pools come from PoolOf; copies are taken with Retrive and
 * go back through Recycle, or by being deactivated once RecycleOnDeactive watches them. A Step
 * follows where destruction, creation or the return of a copy needs a frame.
 */
using Engine.Scene;

namespace Client.Tests;

public sealed class PoolTests : ClientTest
{
    [Fact]
    public void A_full_pool_destroys_the_surplus_but_never_an_idle_copy_given_back_twice()
    {
        using ObjectPool pool = PoolOf(2);
        SceneObject[] copies = [pool.Retrive()!, pool.Retrive()!, pool.Retrive()!];
        // The pool holds two, so the third copy is surplus. The first is then given back again
        // while the pool is full, and must not be destroyed as surplus, since it is already idle
        // inside.
        Array.ForEach([.. copies, copies[0]], pool.Recycle);
        Step();

        // A destroyed object compares equal to null although the reference is still set.
        Assert.Equal([true, true, false], copies.Select(copy => copy != null));
        Assert.Same(copies[0], pool.Retrive());
        Assert.Same(copies[1], pool.Retrive());

        // Neither has left the pool's root in the meantime.
        pool.Recycle(copies[1]);
        Assert.Same(copies[1], pool.Retrive());
    }

    [Fact]
    public void An_automatic_pool_takes_back_everything_and_nothing_singly()
    {
        using ObjectPool pool = PoolOf(5, autoRecycle: true);
        SceneObject[] copies = [pool.Retrive()!, pool.Retrive()!];

        pool.Recycle(copies[0]);
        ExpectError("This pool is Auto Recycle.");
        Assert.True(copies[0].Active);

        SceneObject? next = null;
        // The callback takes a copy while the pool is still collecting. As both old copies must
        // end inactive and the new one active, it has to be a third one, which the running sweep
        // leaves alone.
        pool.OnRecycle = _ => next ??= pool.Retrive();
        pool.Recycle();
        Assert.All(copies, copy => Assert.False(copy.Active));
        Assert.True(next!.Active);
    }

    [Fact]
    public void A_callback_that_fails_for_one_copy_does_not_keep_the_others()
    {
        using ObjectPool pool = PoolOf(5, autoRecycle: true);
        SceneObject[] copies = [pool.Retrive()!, pool.Retrive()!, pool.Retrive()!];
        // The callback removes itself before it throws, so it fails for one copy only. The second
        // Recycle must then still find the copies that the first did not reach.
        pool.OnRecycle = _ =>
        {
            pool.OnRecycle = null;
            throw new InvalidOperationException();
        };

        Assert.Throws<InvalidOperationException>(pool.Recycle);
        pool.Recycle();
        Assert.All(copies[1..], copy => Assert.False(copy.Active));
    }

    [Fact]
    public void Copies_are_made_one_a_frame_come_back_when_deactivated_and_go_with_the_scene()
    {
        using ObjectPool pool = PoolOf(3);
        SceneObject used = pool.Retrive()!;
        pool.RecycleOnDeactive(used);
        RoutineProxy.Start(pool.Instantiate(5));
        // The root's children are the idle copies. The first is made at once; after more frames
        // there are only two, although five were asked for, because the copy in use counts towards
        // the size of three.
        Assert.Equal(1, pool.pool!.Transform.ChildCount);
        Step(5);
        Assert.Equal(2, pool.pool.Transform.ChildCount);

        used.Active = false;
        Step();
        Assert.Equal(3, pool.pool.Transform.ChildCount);

        UnloadScene();
        // The idle copies went with the scene, so the pool has to make a new one from its
        // template.
        Assert.True(pool.Retrive(out bool isNew) != null && isNew);
    }

    [Fact]
    public void A_copy_given_back_by_hand_is_no_longer_watched_for_its_first_user()
    {
        using ObjectPool pool = PoolOf(3);
        SceneObject copy = pool.Retrive()!;
        pool.RecycleOnDeactive(copy);
        // Giving the copy back by hand has to end the watch. Otherwise its next user, who merely
        // deactivates it, would lose it to the pool, and the last Retrive would hand it out a
        // second time.
        pool.Recycle(copy);

        SceneObject second = pool.Retrive()!;
        second.Active = false;
        Step(2);

        Assert.Same(copy, second);
        Assert.NotSame(copy, pool.Retrive());
    }

    [Fact]
    public void An_object_released_twice_is_handed_out_once()
    {
        var pool = new ObjectPool<object>(null, null);
        object element = pool.Get();
        pool.Release(element);
        pool.Release(element);

        ExpectError("already released");
        // Had the pool stored the element twice, these two calls would return the same object.
        Assert.NotSame(pool.Get(), pool.Get());
    }

    [Fact]
    public void A_reused_mesh_record_shares_no_list()
    {
        MeshInfo mesh = Pool<MeshInfo>.Get();
        mesh.Triangles.Add(1);
        mesh.Release();
        // If the released record and the list pool shared a list, this 7 would turn up in the
        // triangles of the next record.
        ListPool<int>.Get().Add(7);

        Assert.Empty(Pool<MeshInfo>.Get().Triangles);
    }

    [Fact]
    public void The_ring_and_the_small_list_agree_with_a_plain_list()
    {
        // The fixed seed repeats the same 500 steps in each run, so a failure can be reproduced.
        var random = new Random(1);
        using var ring = new CircularList<int>(5);
        var small = new SmallList<int>();
        List<int> ringModel = [], smallModel = [];
        for (int i = 0; i < 500; i++)
        {
            ring.Add(i);
            // The ring holds five: a new element pushes out the oldest when it is full, which the
            // model copies by keeping its last four and adding one.
            ringModel = [.. ringModel.TakeLast(4), i];
            int place = random.Next(small.Count + 1);
            small.Insert(i, place);
            smallModel.Insert(place, i);
            if (random.Next(3) == 0)
            {
                int victim = ringModel[random.Next(ringModel.Count)];
                Assert.Equal(ringModel.Remove(victim), ring.Remove(victim));
                // Remove of the small list returns the removed element, or 0 when there is none,
                // where the plain list returns a bool.
                Assert.Equal(smallModel.Remove(victim) ? victim : 0, small.Remove(victim));
            }

            // Copying starts at index 2, so the two leading zeros show that nothing is written
            // before it.
            int[] copied = new int[ring.Count + 2];
            ring.CopyTo(copied, 2);
            Assert.Equal([0, 0, .. ringModel], copied);
        }
        // The array behind the small list may be longer than its content; only the first Count
        // elements are valid.
        Assert.Equal(smallModel, small.data![..small.Count]);
    }

    private static ObjectPool PoolOf(int size, bool autoRecycle = false)
    {
        var template = new SceneObject("Tip");
        // The template has to survive UnloadScene, or the pool could make no copies afterwards.
        template.KeepAcrossScenes();
        return new ObjectPool(template, size, autoRecycle);
    }
}
