using Engine.Time;

namespace Engine.Tweening;

/// <summary>All tweens in the order of their making, and their step of the frame.</summary>
internal static class TweenRunner
{
    private static readonly List<Tween> All = [];

    static TweenRunner() => GameLoop.Resetting += Reset;

    public static int LiveCount => All.Count(tween => !tween.IsDone);

    public static void Add(Tween tween) => All.Add(tween);

    public static T? Find<T>(object? target, Predicate<T>? fits = null) where T : Tween
    {
        if (target is null)
            return null;
        foreach (Tween tween in All)
        {
            if (tween is T found && tween.ActsOn(target) && fits?.Invoke(found) != false)
                return found;
        }
        return null;
    }

    public static void KillAllOn(object? target, bool complete)
    {
        if (target is null)
            return;
        for (int i = 0, count = All.Count; i < count; i++)
        {
            if (All[i].ActsOn(target))
                All[i].Kill(complete);
        }
    }

    public static void PauseAllOn(object? target, bool isPaused)
    {
        if (target is null)
            return;
        foreach (Tween tween in All)
        {
            if (!tween.ActsOn(target))
                continue;
            if (isPaused)
                tween.Pause();
            else
                tween.Resume();
        }
    }

    // All move before any calls back, and a tween made by a callback waits for the next frame: chains keep exact time.
    internal static void Step()
    {
        int count = All.Count;
        for (int i = 0; i < count; i++)
            All[i].Advance(GameClock.Step, GameClock.RealStep);
        for (int i = 0; i < count; i++)
            All[i].Report();
        All.RemoveAll(static tween => tween.IsDone);
    }

    private static void Reset()
    {
        All.ForEach(static tween => tween.End());
        All.Clear();
    }
}
