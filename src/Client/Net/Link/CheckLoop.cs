using System.Collections;
using Engine;
using Engine.Routines;
using Engine.Scene;

/// <summary>Calls its callbacks again and again, in a routine that its check stub runs only while there are any.</summary>
/// <param name="interval">Null for every frame.</param>
internal sealed class CheckLoop(Component host, Wait? interval)
{
    private readonly List<Action> _callbacks = [];
    private RoutineHandle? _routine;

    public void Add(Action callback, Action start)
    {
        if (_callbacks.Contains(callback))
            return;
        _callbacks.Add(callback);
        start();
    }

    public void Remove(Action callback, Action stop)
    {
        if (_callbacks.Remove(callback) && _callbacks.Count == 0)
            stop();
    }

    public void Start(IEnumerator routine) => _routine ??= host.RunRoutine(routine);

    public void Stop()
    {
        _routine?.Stop();
        _routine = null;
    }

    public IEnumerator Run()
    {
        while (true)
        {
            yield return interval;
            Guarded.RunEach(_callbacks);
        }
    }
}
