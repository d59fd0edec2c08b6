using System.Collections;

/// <summary>Calls the game's channels once a frame, once a second, and when the application pauses or resumes. Main thread only.</summary>
public sealed class CommunicationCheckStub : Singleton<CommunicationCheckStub>
{
    private readonly CheckClocks<CommunicationCheckBehaviour> _clocks = new();

    public CommunicationCheckStub() => _clocks.Host.OnApplicationPauseEvent += _clocks.ReportPause;

    public void RegPerFrameCallback(Action callback) => _clocks.PerFrame.Add(callback, StartPerFrameChecker);

    public void UnregPerFrameCallback(Action callback) => _clocks.PerFrame.Remove(callback, StopPerFrameChecker);

    public void RegPerSecondCallback(Action callback) => _clocks.PerSecond.Add(callback, StartPerSecondChecker);

    public void UnregPerSecondCallback(Action callback) => _clocks.PerSecond.Remove(callback, StopPerSecondChecker);

    public void RegApplicationPauseCallback(Action<bool> callback) => _clocks.AddPauseCallback(callback);

    public void UnregApplicationPauseCallback(Action<bool> callback) => _clocks.RemovePauseCallback(callback);

    // Scripts replace these by class and name, so each of the two stubs has its own.
    private void StartPerFrameChecker() => _clocks.PerFrame.Start(DoCheckPerFrame());

    private void StopPerFrameChecker() => _clocks.PerFrame.Stop();

    private IEnumerator DoCheckPerFrame() => _clocks.PerFrame.Run();

    private void StartPerSecondChecker() => _clocks.PerSecond.Start(DoCheckPerSecond());

    private void StopPerSecondChecker() => _clocks.PerSecond.Stop();

    private IEnumerator DoCheckPerSecond() => _clocks.PerSecond.Run();
}
