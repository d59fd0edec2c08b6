namespace Engine.Routines;

/// <summary>The waiting routines, each list in the order in which the waits began.</summary>
internal static class RoutineScheduler
{
    private const int MostStartedInOneStep = 10_000;

    private static readonly List<RoutineHandle> Waiting = [];
    private static readonly List<RoutineHandle> ForFixedStep = [];
    private static readonly List<RoutineHandle> ForEndOfFrame = [];
    private static readonly Queue<RoutineHandle> Woken = new();

    public static void Park(RoutineHandle routine, WaitKind kind)
    {
        List<RoutineHandle> list = kind switch
        {
            WaitKind.FixedStep => ForFixedStep,
            WaitKind.EndOfFrame => ForEndOfFrame,
            _ => Waiting,
        };
        list.Add(routine);
    }

    /// <summary>
    /// The routine that this one waited for has ended. It goes on in the same step, but not inside the call that ended it.
    /// </summary>
    public static void Wake(RoutineHandle routine) => Woken.Enqueue(routine);

    public static void ResumeWoken()
    {
        while (Woken.TryDequeue(out RoutineHandle? routine))
            routine.Resume();
    }

    public static void ResumeDue()
    {
        // The list grows meanwhile; a routine that was started in this step and is ready goes on in it.
        int kept = 0, present = Waiting.Count, started = 0;
        for (int i = 0; i < Waiting.Count; i++)
        {
            RoutineHandle routine = Waiting[i];
            if (!routine.IsDone && (!IsDue(routine) || (i >= present && ++started > MostStartedInOneStep)))
            {
                Waiting[kept++] = routine;
                continue;
            }

            routine.Resume();
            ResumeWoken();
        }

        Waiting.RemoveRange(kept, Waiting.Count - kept);
        if (started > MostStartedInOneStep)
            GameConsole.Warning("Routines keep starting others that never really wait; the rest is held until the next frame.");
    }

    public static void ResumeAfterFixedStep() => ResumePresent(ForFixedStep);

    public static void ResumeAtEndOfFrame() => ResumePresent(ForEndOfFrame);

    public static void Reset()
    {
        Waiting.Clear();
        ForFixedStep.Clear();
        ForEndOfFrame.Clear();
        Woken.Clear();
    }

    private static bool IsDue(RoutineHandle routine)
    {
        try
        {
            return routine.IsDue;
        }
        catch (Exception exception)
        {
            GameConsole.Exception(exception, routine.Host);
            routine.Stop();
            return true;
        }
    }

    private static void ResumePresent(List<RoutineHandle> list)
    {
        int count = list.Count;
        for (int i = 0; i < count; i++)
        {
            list[i].Resume();
            ResumeWoken();
        }

        list.RemoveRange(0, count);
    }
}
