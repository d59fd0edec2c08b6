using System.Collections;
using Engine.Routines;
using Engine.Scene;

/// <summary>Deactivates its object some seconds after it was enabled; a script can begin the wait anew.</summary>
public sealed class AutoDisableObject : Component
{
    public float delayTime = 5;

    private RoutineHandle? _waiting;

    public override void Enabled() => ReProcess();

    public override void Disabled() => EndRoutine(_waiting);

    public void ReProcess()
    {
        EndRoutine(_waiting);
        _waiting = RunRoutine(WaitShowComplete());
    }

    public IEnumerator WaitShowComplete()
    {
        yield return Yielders.GetWaitForSeconds(delayTime);
        Owner.Active = false;
    }
}
