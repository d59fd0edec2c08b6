/// <summary>Calls the game's channels once a frame, once a second, and when the application pauses or resumes. Main thread only.</summary>
public sealed class CommunicationCheckStub : Singleton<CommunicationCheckStub>
{
    private readonly CheckClocks<CommunicationCheckBehaviour> _clocks = new();

    public CommunicationCheckStub() => _clocks.Host.OnApplicationPauseEvent += _clocks.ReportPause;

    public void RegPerFrameCallback(Action callback) => _clocks.PerFrame.Add(callback);

    public void UnregPerFrameCallback(Action callback) => _clocks.PerFrame.Remove(callback);

    public void RegPerSecondCallback(Action callback) => _clocks.PerSecond.Add(callback);

    public void UnregPerSecondCallback(Action callback) => _clocks.PerSecond.Remove(callback);

    public void RegApplicationPauseCallback(Action<bool> callback) => _clocks.AddPauseCallback(callback);

    public void UnregApplicationPauseCallback(Action<bool> callback) => _clocks.RemovePauseCallback(callback);
}
