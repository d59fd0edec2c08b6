using Engine.Time;

namespace Engine.Scene;

/// <summary>The objects that go at the end of a frame, and the way a tree goes.</summary>
internal static class Destruction
{
    private static readonly Queue<EngineObject> Marked = new();
    private static readonly PriorityQueue<EngineObject, (double Time, long Order)> Delayed = new();

    // Both are stacks: a hook may destroy another tree, and that call takes off what it has put on.
    private static readonly List<SceneObject> Ending = [];
    private static readonly List<Transform> ChildrenToVisit = [];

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

        int first = Ending.Count;
        root.IsEnding = true;
        Ending.Add(root);
        try
        {
            while (EndLivesFrom(first))
            {
            }
            for (int i = first; i < Ending.Count; i++)
                Ending[i].FinishDestruction();
        }
        finally
        {
            Ending.RemoveRange(first, Ending.Count - first);
        }
    }

    public static void Reset()
    {
        Marked.Clear();
        Delayed.Clear();
    }

    /// <summary>One walk of the root at that place, and of what was moved out of its tree. Answers whether it found anything new.</summary>
    private static bool EndLivesFrom(int first)
    {
        bool foundMore = false;
        for (int i = first; i < Ending.Count; i++)
        {
            if (i == first || Ending[i].Transform.Parent is not { Owner.IsEnding: true })
                foundMore |= EndLives(Ending[i]);
        }
        return foundMore;
    }

    private static bool EndLives(SceneObject target)
    {
        bool foundMore = !target.IsEnding;
        if (foundMore)
        {
            target.IsEnding = true;
            Ending.Add(target);
        }

        foreach (Component component in target.Components)
            foundMore |= component.EndLife();

        int first = ChildrenToVisit.Count, count = target.Transform.ChildCount;
        ChildrenToVisit.AddRange(target.Transform.Children);
        for (int i = first; i < first + count; i++)
        {
            // A hook may have moved the child away, or replaced either transform.
            SceneObject child = ChildrenToVisit[i].Owner;
            if (ReferenceEquals(child.Transform.Parent, target.Transform))
                foundMore |= EndLives(child);
        }

        ChildrenToVisit.RemoveRange(first, count);
        return foundMore;
    }
}
