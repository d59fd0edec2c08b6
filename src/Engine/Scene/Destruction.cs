using Engine.Time;

namespace Engine.Scene;

/// <summary>The objects that go at the end of a frame, and the way a tree goes.</summary>
internal static class Destruction
{
    private static readonly Queue<EngineObject> Marked = new();
    private static readonly PriorityQueue<EngineObject, (double Time, long Order)> Delayed = new();

    private static long _delayedCount;

    public static void Schedule(EngineObject target, float seconds)
    {
        if (seconds > 0)
        {
            Delayed.Enqueue(target, (GameClock.NowAsDouble + seconds, _delayedCount++));
        }
        else if (!target.IsMarkedForDestruction)
        {
            target.IsMarkedForDestruction = true;
            Marked.Enqueue(target);
        }
    }

    /// <summary>Whether the component, its object or one above that is marked.</summary>
    public static bool IsDoomed(Component component)
    {
        for (Transform? above = component.Transform; above is not null; above = above.Parent)
        {
            if (above.Owner.IsMarkedForDestruction)
                return true;
        }

        return component.IsMarkedForDestruction;
    }

    public static void DestroyMarked()
    {
        while (Delayed.TryPeek(out _, out (double Time, long) due) && GameClock.HasReached(due.Time))
            Schedule(Delayed.Dequeue(), 0);

        while (Marked.TryDequeue(out EngineObject? target))
            Guarded.Run(EngineObject.DestroyNow, target, target);
    }

    /// <summary>
    /// Runs the last hooks of a tree, then takes it away. Hooks may move objects in and out, so it is walked until nothing new turns up;
    /// an object whose own hooks have begun goes wherever it is moved.
    /// </summary>
    public static void DestroyTree(SceneObject root)
    {
        if (root.IsEnding)
            return;

        root.IsEnding = true;
        List<SceneObject> ending = [root];
        bool foundMore = true;
        while (foundMore)
        {
            foundMore = false;
            for (int i = 0; i < ending.Count; i++)
            {
                if (i == 0 || ending[i].Transform.Parent is not { Owner.IsEnding: true })
                    foundMore |= EndLives(ending[i], ending);
            }
        }

        foreach (SceneObject target in ending)
            target.FinishDestruction();
    }

    public static void Reset()
    {
        Marked.Clear();
        Delayed.Clear();
    }

    private static bool EndLives(SceneObject target, List<SceneObject> ending)
    {
        bool foundMore = !target.IsEnding;
        if (foundMore)
        {
            target.IsEnding = true;
            ending.Add(target);
        }

        foreach (Component component in target.Components)
            foundMore |= component.EndLife();

        foreach (Transform child in target.Transform.Children.ToArray())
        {
            // A hook may have moved the child away, or replaced either transform.
            if (ReferenceEquals(child.Owner.Transform.Parent, target.Transform))
                foundMore |= EndLives(child.Owner, ending);
        }

        return foundMore;
    }
}
