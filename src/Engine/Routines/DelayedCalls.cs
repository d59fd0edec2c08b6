/*
 * Keeps delayed calls in Pending; RunDue gathers the due ones in Due, sorted by time, runs them,
 * then drops those that have ended. Cancelling only marks a call, so neither list changes under a
 * running loop.
 */
using Engine.Scene;
using Engine.Time;

namespace Engine.Routines;

/// <summary>The pending calls of <c>CallLater</c>. Those due in one frame run in the order of their times; a repeating one once.</summary>
internal static class DelayedCalls
{
    private static readonly List<Call> Pending = [];
    private static readonly List<Call> Due = new(8);

    public static void Add(Component host, Action action, float seconds, float repeatEvery) =>
        Pending.Add(new Call(host, action, repeatEvery) { Time = GameClock.NowAsDouble + (seconds > 0 ? seconds : 0) });

    public static void Cancel(Component host, Func<Action, bool> matches)
    {
        foreach (Call call in Pending)
            call.IsOver |= ReferenceEquals(call.Host, host) && matches(call.Action);
    }

    public static void RunDue()
    {
        // Gathered before any action runs, so an action may add calls; these wait for the next
        // RunDue.
        CollectDue();
        foreach (Call call in Due)
        {
            if (call.HasEnded)
                continue;

            // Settled before the action runs, so that a repeating call can cancel itself from
            // within.
            call.IsOver = !(call.RepeatEvery > 0);
            // Missed turns are not made up: due at 1.0, repeating every 0.5 and run at 3.2, it is
            // next due at 3.2, not 1.5.
            call.Time = Math.Max(call.Time + call.RepeatEvery, GameClock.NowAsDouble);
            Guarded.Run(call.Action, call.Host);
        }

        Due.Clear();
        Pending.RemoveAll(static call => call.HasEnded);
    }

    public static void Reset() => Pending.Clear();

    private static void CollectDue()
    {
        foreach (Call call in Pending)
        {
            if (GameClock.HasReached(call.Time))
            {
                int place = Due.Count;
                // Only strictly later calls are passed, so equal times keep their order in
                // Pending.
                while (place > 0 && Due[place - 1].Time > call.Time)
                    place--;

                Due.Insert(place, call);
            }
        }
    }

    private sealed class Call(Component host, Action action, float repeatEvery)
    {
        public Component Host => host;

        public Action Action => action;

        public float RepeatEvery => repeatEvery;

        public double Time { get; set; }

        public bool IsOver { get; set; }

        public bool HasEnded => IsOver || host.IsDestroyed;
    }
}
