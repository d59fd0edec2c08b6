using System.Collections;
using Engine.Routines;
using Engine.Scene;

/// <summary>Calls its callbacks again and again, in a routine that runs only while there are any.</summary>
/// <param name="interval">Null for every frame.</param>
internal sealed class CheckLoop(Component host, Wait? interval)
{
    private readonly List<Action> _callbacks = [];
    private RoutineHandle? _routine;

    public void Add(Action callback)
    {
        if (_callbacks.Contains(callback))
            return;
        _callbacks.Add(callback);
        _routine ??= host.RunRoutine(Run());
    }

    public void Remove(Action callback)
    {
        if (!_callbacks.Remove(callback) || _callbacks.Count > 0)
            return;
        _routine?.Stop();
        _routine = null;
    }

    private IEnumerator Run()
    {
        while (true)
        {
            yield return interval;

            // By position, since a callback may change the list.
            for (int i = 0; i < _callbacks.Count; i++)
            {
                try
                {
                    _callbacks[i]();
                }
                catch (Exception error)
                {
                    NetLog.CallbackFailure(error);
                }
            }
        }
    }
}
