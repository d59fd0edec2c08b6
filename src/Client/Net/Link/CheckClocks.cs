using Engine;
using Engine.Routines;
using Engine.Scene;

/// <summary>The three clocks of a check stub. Its seconds are real ones: a link must live on while the game's time stands still.</summary>
internal sealed class CheckClocks<THost> where THost : Component
{
    private readonly List<Action<bool>> _pauseCallbacks = [];

    public CheckClocks()
    {
        var owner = new SceneObject("_CommunicationCheckStub");
        owner.KeepAcrossScenes();
        Host = owner.Add<THost>();
        PerFrame = new CheckLoop(Host, null);
        PerSecond = new CheckLoop(Host, Wait.RealSeconds(1));
    }

    public THost Host { get; }

    public CheckLoop PerFrame { get; }

    public CheckLoop PerSecond { get; }

    public void AddPauseCallback(Action<bool> callback)
    {
        if (!_pauseCallbacks.Contains(callback))
            _pauseCallbacks.Add(callback);
    }

    public void RemovePauseCallback(Action<bool> callback) => _pauseCallbacks.Remove(callback);

    public void ReportPause(bool pause) => Guarded.RunEach(_pauseCallbacks, pause);
}
